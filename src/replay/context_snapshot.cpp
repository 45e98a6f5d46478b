// What the client knows of the character when a recording begins, and the server will not say again.
#include <algorithm>

#include "data/client_context.h"
#include "fs/archive_set.h"
#include "net/packet.h"
#include "replay/replay_mgr.h"
#include "replay/section.h"
#include "res/resource.h"

namespace {

// ---- Lists of records, each a section of its own ----

template <class Record>
std::vector<Record> ReadRecords(ByteSpan bytes) {
  std::vector<Record> records;
  while (!bytes.empty()) {
    Record record;
    const int size = record.ReadReplayTags(bytes);
    if (size <= 0) break;
    records.push_back(std::move(record));
    bytes = bytes.subspan(size);
  }
  return records;
}

template <class Items>
Bytes WriteItemList(const Items& items) {
  Bytes bytes;
  for (const ITEM_INFO& item : items) item.WriteReplayTags(bytes);
  return bytes;
}

void ReadItemList(ByteSpan bytes, ItemList& list) {
  for (const ITEM_INFO& item : ReadRecords<ITEM_INFO>(bytes)) list.Add(item);
}

Bytes WriteItemArray(const ClientItems::ItemArray& slots) { return WriteItemList(slots); }

void ReadItemArray(ByteSpan bytes, ClientItems::ItemArray& slots) {
  const std::vector<ITEM_INFO> items = ReadRecords<ITEM_INFO>(bytes);
  std::copy_n(items.begin(), std::min(items.size(), slots.size()), slots.begin());
}

Bytes WriteMemberList(const std::list<FriendInfo>& members) {
  ByteWriter bytes;
  for (const FriendInfo& member : members) bytes.Span(member.WriteReplayTags());
  return bytes.Take();
}

void ReadMemberList(ByteSpan bytes, std::list<FriendInfo>& members) {
  for (const FriendInfo& member : ReadRecords<FriendInfo>(bytes)) members.push_back(member);
}

template <class Shortcuts>
Bytes WriteShortcutSlots(const Shortcuts& slots) {
  ByteWriter bytes;
  for (const SHORTCUT_SLOT& slot : slots) bytes.U8(slot.kind).U32(slot.id).U16(slot.count);
  return bytes.Take();
}

// What the bytes lack reads as an empty slot.
template <class Shortcuts>
void ReadShortcutSlots(ByteSpan bytes, Shortcuts& slots) {
  ByteReader reader(bytes);
  for (SHORTCUT_SLOT& slot : slots) slot = {reader.U8(), reader.U32(), reader.U16()};
}

template <class List, class Write>
void AddList(Section& section, std::uint16_t tag, List& list, Write write, void (*read)(ByteSpan, List&)) {
  section.Field(
      tag, [&list, write] { return write(list); }, [&list, read](const TaggedChunk& chunk) { read(chunk.data, list); });
}

// ---- A quest: 204 bytes ----

constexpr std::size_t kHuntNameField = 48;

Bytes WriteQuestRecord(const PlayerQuest& quest) {
  const DateRecord& end = quest.end;
  ByteWriter out;
  out.U32(quest.id).U8(quest.isActive).U8(0).U16(end.year).U16(end.month).U16(end.day).U16(end.hour).U16(end.minute);
  out.U32(0).U8(quest.huntCount).U8(0).U16(0);
  for (const auto& hunt : quest.hunts) out.U32(hunt.monsterId);
  for (const auto& hunt : quest.hunts) out.U16(hunt.count);
  for (const auto& hunt : quest.hunts) out.Text(hunt.monsterName, kHuntNameField).U16(0).U8(0);
  out.U8(0);
  for (const auto& hunt : quest.hunts) out.U16(hunt.goal);
  return out.U16(0).Take();
}

PlayerQuest ReadQuestRecord(ByteReader in) {
  PlayerQuest quest;
  quest.id = in.U32();
  quest.isActive = in.U8();
  in.Skip(1);
  quest.end = {in.U16(), in.U16(), in.U16(), in.U16(), in.U16()};
  in.Skip(4);
  quest.huntCount = std::clamp<int>(in.Get<std::int8_t>(), 0, std::ssize(quest.hunts));
  in.Skip(3);
  for (auto& hunt : quest.hunts) hunt.monsterId = in.U32();
  for (auto& hunt : quest.hunts) hunt.count = in.I16();
  for (auto& hunt : quest.hunts) {
    hunt.monsterName = in.Text(kHuntNameField);
    in.Skip(3);
  }
  in.Skip(1);
  for (auto& hunt : quest.hunts) hunt.goal = in.I16();
  return quest;
}

// ---- The tables ----

constexpr std::uint16_t kQuestSection = 3500, kQuestTag = 3510;

Section DescribeMember(FriendInfo& member) {
  return Section(251)
      .Words(253, member.m_recordKind, member.m_accountId, member.m_charId)
      .Text(256, member.m_name)
      .Text(257, member.m_mapName)
      .Words(258, member.m_role, member.m_state, member.m_color.value);
}

// Zeros stand where the format has room for words that this client doesn't keep.
Section DescribeStatus(CClientContext& c) {
  auto& other = c.m_otherPlayer;
  return Section(1000)
      .Words(1010, c.m_accountId, c.m_charId)
      .Zeros(1012)
      .Zeros(1013)
      .Words(1014, c.m_job, c.m_baseExp, c.m_baseLevel, c.m_statusPoint, c.m_nextBaseExp, c.m_jobLevel)
      .Words(1020, c.m_skillPoint, c.m_guildSkillPoint, c.m_homunSkillPoint, c.m_merSkillPoint)
      .Words(1024, c.m_attr)
      .Words(1030, c.m_attrRaiseCost)
      .Words(1036, c.m_combatValues)
      .Words(1050, c.m_ammoIndex, c.m_money, c.m_speed, c.m_param4, c.m_nextJobExp, c.m_jobExp, c.m_param3)
      .Words(1057, c.m_monsterSnapOn_NoSkill, c.m_clockBase, c.m_hairColor)
      .Words(1060, c.m_headStyle, c.m_weapon, c.m_shield, c.m_bodyPalette, c.m_headPalette)
      .Words(1065, c.m_accessory1, c.m_accessory2, c.m_accessory3)
      .Words(1068, c.m_bodyState, c.m_healthState, c.m_option, c.m_robe)
      .Words(1072, other.job, other.sex, other.headStyle, other.accessory1, other.accessory2, other.accessory3)
      .Words(1078, other.bodyPalette, other.headPalette, other.robe)
      .Text(1081, other.name, 24)
      .Byte(1082, c.m_battleSide)
      .Zeros(1083)
      .Zeros(1084)
      .Byte(1085, c.m_balloonStyle)
      .Words(1086, c.m_cartCount, c.m_cartMaxCount, c.m_cartWeight, c.m_cartMaxWeight)
      .Words(1090, c.m_vendingSlotCount, c.m_buyingStoreSlotCount)
      .Words(1092, c.m_chatMode, c.m_isBattleChatOn)
      .Words(1094, c.m_partyOptions)
      .Text(1097, c.m_shopTitle)
      .Byte(1098, c.m_isShowNameOn)
      .Words(1099, c.m_cartState);
}

Section DescribeStatusExtra(CClientContext& c) {
  return Section(2000)
      .Words(2010, c.m_attrBonus)
      .Words(2016, c.m_attackRange, c.m_weight, c.m_maxWeight)
      .Words(2029, c.m_hp, c.m_maxHp, c.m_sp, c.m_maxSp, c.m_isExchanging)
      .Zeros(2034)
      .Zeros(2035)
      .Zeros(2036)
      .Zeros(2037);
}

Section DescribeParty(CClientContext& c) {
  Section section(4000);
  section.Byte(4010, c.m_isPartyInviteRefused).Words(4011, c.m_isPartyForbidden, c.m_isPartyLeader);
  section.Text(4013, c.m_newPartyName).Text(4014, c.m_partyName);
  AddList(section, 4015, c.m_partyList, WriteMemberList, ReadMemberList);
  AddList(section, 4016, c.m_friendList, WriteMemberList, ReadMemberList);
  return section;
}

auto GetItemLists(ClientItems& c) {
  return std::array{&c.m_invenItemList,          &c.m_shopItemList,         &c.m_purchaseItemList,
                    &c.m_spareItemList,          &c.m_sellItemList,         &c.m_storeItemList,
                    &c.m_cartItemList,           &c.m_merchantShopItemList, &c.m_merchantMirrorItemList,
                    &c.m_merchantMyShopItemList, &c.m_merchantItemList,     &c.m_merchantShopMakeItemList,
                    &c.m_merchantItemListCopy};
}

auto GetItemArrays(ClientItems& c) {
  return std::array{&c.m_equipItems,    &c.m_otherEquipItems,     &c.m_costumeEquipItems, &c.m_otherCostumeEquipItems,
                    &c.m_exchangeItems, &c.m_partnerExchangeItems};
}

Section DescribeItems(CClientContext& c) {
  Section section(4500);
  section.Words(4701, c.m_exchangeMoney, c.m_partnerExchangeMoney);
  for (std::uint16_t tag = 4510; ItemList * list : GetItemLists(c)) {
    AddList(section, tag++, *list, WriteItemList<ItemList>, ReadItemList);
  }
  for (std::uint16_t tag = 4601; auto* slots : GetItemArrays(c)) {
    AddList(section, tag++, *slots, WriteItemArray, ReadItemArray);
  }
  return section;
}

Section DescribeCompanions(CClientContext& c) {
  auto &homun = c.m_homunChoice, &mer = c.m_merChoice;
  return Section(5000)
      .Words(5101, c.m_homunKnown)
      .Text(5102, c.m_homunName, 32)
      .Words(5103, c.m_homunStats)
      .Words(5111, c.m_homunActorValue, c.m_homunLevel, c.m_homunHp, c.m_homunMaxHp, c.m_homunSp, c.m_homunMaxSp)
      .Words(5117, c.m_homunIntimacy, c.m_homunAccessory, c.m_homunExp, c.m_homunNextExp)
      .Words(5121, c.m_homunHunger, c.m_homunMaxHunger, c.m_homunRenamed)
      .Words(5124, homun.targetId, homun.x, homun.y, homun.isMoveSet, homun.isClickUsed, homun.isTargetChosen)
      .Words(5130, c.m_homunId, c.m_homunPendingCommand, c.m_homunHungerShown)
      .Words(5133, c.m_homunSkillPoint, c.m_homunAttackRange)
      .Words(5201, c.m_merKnown)
      .Text(5202, c.m_merName, 32)
      .Words(5203, c.m_merStats)
      .Words(5211, c.m_merHp, c.m_merMaxHp, c.m_merActorValue, c.m_merLevel, c.m_merSp, c.m_merMaxSp)
      .Words(5217, c.m_merLoyalty, c.m_merSummons, c.m_merKills, c.m_merAttackRange, c.m_merExpireTime)
      .Words(5222, mer.targetId, mer.x, mer.y, mer.isMoveSet, mer.isClickUsed, mer.isTargetChosen)
      .Words(5228, c.m_merId, c.m_merPendingCommand)
      .Words(5301, c.m_petAccessory, c.m_petNameChanged)
      .Text(5303, c.m_petName, 32)
      .Words(5304, c.m_petId, c.m_petClass, c.m_petLevel, c.m_petHunger, c.m_petIntimacy, c.m_petEggIndex)
      .Words(5310, c.m_petLastHunger)
      .Words(5401, c.m_fourthCompanionId, c.m_fourthCompanionHp, c.m_fourthCompanionMaxHp)
      .Words(5404, c.m_fourthCompanionSp, c.m_fourthCompanionMaxSp);
}

Section DescribeDungeon(CClientContext::MemorialDungeon& dungeon) {
  return Section(5500)
      .Words(5510, dungeon.isWndShown, dungeon.wndX, dungeon.wndY, dungeon.state, dungeon.waitingNumber)
      .Text(5515, dungeon.name)
      .Words(5516, dungeon.firstTime, dungeon.secondTime)
      .Zeros(5518);
}

Section DescribeShortcuts(CClientContext& c) {
  Section section(7000);
  AddList(section, 7100, c.m_shortcutSlot, WriteShortcutSlots<decltype(c.m_shortcutSlot)>, ReadShortcutSlots);
  AddList(section, 7101, c.m_extraShortcutSlot, WriteShortcutSlots<decltype(c.m_extraShortcutSlot)>, ReadShortcutSlots);
  return section;
}

// A file has 32 bits for what the server can only say in 16.
template <class... Values>
void NarrowToShort(Values&... values) {
  ((values = static_cast<std::int16_t>(values)), ...);
}

}  // namespace

Bytes FriendInfo::WriteReplayTags() const {
  FriendInfo copy = *this;
  return DescribeMember(copy).Write();
}

int FriendInfo::ReadReplayTags(ByteSpan bytes) { return DescribeMember(*this).Read(bytes); }

Bytes CClientContext::WriteReplayStatus() { return DescribeStatus(*this).Write(); }

int CClientContext::ReadReplayStatus(ByteSpan chunk) {
  const int end = DescribeStatus(*this).Read(chunk);
  if (end == -1) return end;
  NarrowToShort(m_job, m_speed, m_headStyle, m_bodyPalette, m_headPalette, m_accessory1, m_accessory2, m_accessory3,
                m_robe, m_otherPlayer.job, m_otherPlayer.headStyle);
  m_vendingSlotCount = std::clamp(m_vendingSlotCount, 3, 13);
  m_buyingStoreSlotCount = std::clamp(m_buyingStoreSlotCount, 2, 5);
  m_chatMode = std::clamp(m_chatMode, 0, 2);
  SetJob(m_job);
  SetAmmoIndex(m_ammoIndex);
  return end;
}

Bytes CClientContext::WriteReplayStatusExtra() { return DescribeStatusExtra(*this).Write(); }
int CClientContext::ReadReplayStatusExtra(ByteSpan chunk) { return DescribeStatusExtra(*this).Read(chunk); }

Bytes CClientContext::WriteReplayQuests() {
  ChunkWriter section(kQuestSection);
  for (const PlayerQuest& quest : m_questList) section.Span(kQuestTag, WriteQuestRecord(quest));
  return section.Take();
}

int CClientContext::ReadReplayQuests(ByteSpan chunk) {
  if (ChunkReader(chunk, kQuestSection).IsSection()) ClearQuestList();
  return WalkSection(chunk, kQuestSection, [this](const TaggedChunk& quest) {
    if (quest.tag == kQuestTag) m_questList.push_back(ReadQuestRecord(quest.Reader()));
  });
}

Bytes CClientContext::WriteReplayParty() { return DescribeParty(*this).Write(); }
int CClientContext::ReadReplayParty(ByteSpan chunk) { return DescribeParty(*this).Read(chunk); }

Bytes CClientContext::WriteReplayItems() { return DescribeItems(*this).Write(); }
int CClientContext::ReadReplayItems(ByteSpan chunk) { return DescribeItems(*this).Read(chunk); }

Bytes CClientContext::WriteReplayCompanions() { return DescribeCompanions(*this).Write(); }
int CClientContext::ReadReplayCompanions(ByteSpan chunk) { return DescribeCompanions(*this).Read(chunk); }

Bytes CClientContext::WriteReplayMemorialDungeon() { return DescribeDungeon(m_memorialDungeon).Write(); }
int CClientContext::ReadReplayMemorialDungeon(ByteSpan chunk) { return DescribeDungeon(m_memorialDungeon).Read(chunk); }

Bytes CClientContext::WriteReplayShortcuts() { return DescribeShortcuts(*this).Write(); }
int CClientContext::ReadReplayShortcuts(ByteSpan chunk) { return DescribeShortcuts(*this).Read(chunk); }

Bytes WriteReplayEmpty() { return {}; }
int ReadReplayEmpty(ByteSpan /*chunk*/) { return -1; }

// The readers add to the lists, and the replay before this one has left its own there.
void CClientContext::ResetForPlayback() {
  m_charSelectData.isFirstMap = true;
  m_petId = m_petClass = -1;
  m_isServerTimeKnown = false;
  m_isExchanging = m_isTimerShown = 0;
  m_firstPlaceTime = 0;
  m_memorialDungeon = {};
  m_skillDelayList.clear();
  m_sentWhispers.Clear();
  m_sentWhisperSettings.Clear();
  CArchiveSet::GetInstance().ForgetMemoryFiles();  // its emblems
  CResourceCache::GetInstance().UnloadUnlockedByExt("ebm");
  for (ItemList* list : GetItemLists(*this)) list->Clear();
  for (auto* slots : GetItemArrays(*this)) slots->fill({});
  for (auto* skills : {&m_guildSkillList, &m_homunSkillList, &m_merSkillList, &m_addedSkillList}) skills->clear();
  ClearTradeAndPartyLists();
  ClearQuestList();
}

// ---- The packets with which every recording begins ----

Bytes MakeMapPropertyRecord() {
  return ByteWriter().U16(0x01D6).U16(CClientContext::GetInstance().m_mapPropertyIndex).Take();
}

Bytes CClientContext::MakeSkillListPacket(int packetId) const {
  constexpr std::size_t kEntrySize = 37;
  const auto* skills = packetId == 0x010F   ? &m_skillList
                       : packetId == 0x0235 ? &m_homunSkillList
                       : packetId == 0x029D ? &m_merSkillList
                                            : nullptr;
  if (!skills) return {};
  ByteWriter packet;
  packet.U16(packetId).U16(4 + kEntrySize * skills->size());
  for (const SKILL_INFO& skill : *skills) {
    packet.U16(skill.m_skillId).U32(skill.m_targetType).U16(skill.m_level).U16(skill.m_spCost);
    packet.U16(skill.m_attackRange).Text(skill.m_idName, kNameField).U8(skill.m_upgradable != 0);
  }
  return packet.Take();
}
