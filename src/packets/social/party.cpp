// The player's party: who is in it, where they are, how it shares.
#include <array>
#include <string>
#include <string_view>
#include <utility>

#include "actors/game_actor.h"
#include "data/client_context.h"
#include "packets/item_layouts.h"
#include "packets/open_window.h"
#include "packets/result_lines.h"
#include "packets/routes.h"
#include "ui/control_id.h"
#include "world/world.h"

namespace {

constexpr int kLeaderRole = 0, kMemberRole = 1, kMemberAway = 1;

// ---- Forming and inviting ----

void OnPartyFormed(CGameMode&, Packet packet) {
  constexpr int kFormed = 0;
  constexpr ResultLine kLines[] = {{kFormed, kTextPartyFormed, kChatCyan},
                                   {1, kTextPartyNameTaken},
                                   {2, kTextInPartyAlready},
                                   {3, kTextNoPartiesHere}};
  UIWindowMgr::GetInstance().SendMsg(kShowChat);
  ShowResult(kLines, packet.U8(2));
  if (packet.U8(2) == kFormed) UIWindowMgr::GetInstance().MakeWindow(kWndMessengerGroup);
}

void OnPartyInviteAnswer(CGameMode&, Packet packet) {
  constexpr int kRefused = 1, kAccepted = 2;
  constexpr ResultLine kLines[] = {
      {0, kTextOtherIsInParty}, {3, kTextPartyIsFull},      {4, kTextCantJoinThisParty}, {5, kTextAcceptsNoInvitations},
      {7, kTextPlayerNotFound}, {8, kTextCantJoinPartyNow}, {9, kTextNoInvitationsHere}};
  const std::string name = packet.Text(2, 24);
  const int result = packet.Id() == 0x00FD ? packet.U8(26) : packet.I32(26);
  UIWindowMgr::GetInstance().SendMsg(kShowChat);
  if (result == kRefused) Chat(name + GetMsgString(kTextDeclinedPartyInvite), kChatRed);
  if (result == kAccepted) Chat(name + GetMsgString(kTextAcceptedPartyInvite), kChatCyan);
  ShowResult(kLines, result, name);
}

void OnPartyInvite(CGameMode&, Packet packet) {
  const std::string name = packet.Text(6, 24);
  CClientContext::GetInstance().m_partyName = name;
  OpenAndTell(kWndJoinPartyAccept, UM_PARTYINVITE, packet.U32(2), ToMsgArg(name.c_str()));
}

// ---- Members ----

// The server and the client give a map's name different endings.
bool IsThisMap(const CGameMode& mode, std::string_view name) {
  const auto stem = [](std::string_view file) { return file.size() > 4 ? file.substr(0, file.size() - 3) : file; };
  return stem(name) == stem(mode.m_rswName);
}

void MarkAsMember(CGameMode& mode, std::uint32_t accountId, bool isMember) {
  if (CGameActor* actor = mode.m_world->FindActorById(accountId)) actor->SetEntryValue(isMember);
}

void HideMemberHp(CGameMode& mode, std::uint32_t accountId) {
  if (CGameActor* actor = mode.m_world->FindActorById(accountId)) actor->SendMsg(nullptr, AM_HIDE_HP_GAUGE);
}

void ShowPartyRings(CGameMode& mode) {
  for (CGameActor* actor : mode.m_world->m_actors) actor->ShowPartyAura(actor->m_gid);
}

// The colours follow from the places in the list.
void ShowChangedParty(CGameMode& mode) {
  CClientContext& context = CClientContext::GetInstance();
  ShowPartyRings(mode);
  for (auto& [id, mark] : mode.m_partyMarks) mark.color = context.GetPartyMemberById(id).m_color;
  context.RefreshMessengerWndForParty();
}

void TakePartyMember(const FriendInfo& member) {
  CClientContext& context = CClientContext::GetInstance();
  context.AddOrUpdatePartyMember(member);
  if (member.m_accountId == context.m_accountId && member.m_role == kLeaderRole) context.m_isPartyLeader = 1;
}

FriendInfo MakePartyMember(std::uint32_t accountId, std::string name, std::string mapName, int role, int state) {
  return {1, accountId, 0, std::move(name), std::move(mapName), role, state, {}};
}

void OnPartyList(CGameMode& mode, Packet packet) {
  constexpr std::size_t kHeader = 28;
  CClientContext& context = CClientContext::GetInstance();
  if (context.GetPartyMemberCount() != 0) context.m_partyLoss = {.isLost = true};  // counts only if this one is empty
  context.ClearPartyList();
  context.m_partyName = packet.Text(4, 24);
  if (packet.Size() == kHeader) return ShowPartyRings(mode);
  for (const Packet member : packet.Records(kHeader, 46)) {
    TakePartyMember(
        MakePartyMember(member.U32(0), member.Text(4, 24), member.Text(28, 16), member.U8(44), member.U8(45)));
  }
  ShowChangedParty(mode);
}

void OnPartyMember(CGameMode& mode, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  const FriendInfo member =
      MakePartyMember(packet.U32(2), packet.Text(39, 24), packet.Text(63, 16), packet.I32(6), packet.U8(14));
  context.m_partyName = packet.Text(15, 24);
  const bool isHere = member.m_state != kMemberAway && IsThisMap(mode, member.m_mapName);
  if (member.m_accountId != context.m_accountId && !isHere) mode.SendMsg(MM_REMOVE_PARTY_MARK, member.m_accountId);
  TakePartyMember(member);
  ShowChangedParty(mode);
}

// Who can be seen is marked, whatever the server says of his map.
void OnPartyMemberWithRules(CGameMode& mode, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_partyOptions[1] = packet.U8(79) != 0;
  context.m_partyOptions[2] = packet.U8(80) != 0;
  OnPartyMember(mode, packet);
  MarkAsMember(mode, packet.U32(2), true);
}

void OnPartyMemberGone(CGameMode& mode, Packet packet) {
  constexpr int kLeft = 0, kExpelled = 1;
  constexpr ResultLine kRefusals[] = {{2, kTextCantLeavePartyHere, kChatRed, ResultLine::kRaised},
                                      {3, kTextCantExpelHere, kChatRed, ResultLine::kRaised}};
  CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const std::string name = packet.Text(6, 24);
  const int result = packet.U8(30);
  if (ShowResult(kRefusals, result)) return;
  if (result == kLeft || result == kExpelled) {
    mode.SendMsg(MM_REMOVE_PARTY_MARK, context.GetPartyMemberIdByName(name));
    context.RemovePartyMember(name);
    HideMemberHp(mode, packet.U32(2));
  }
  if (name == context.GetCharName()) {
    for (const FriendInfo& member : context.m_partyList) HideMemberHp(mode, member.m_accountId);
    context.ClearPartyList();
    context.m_partyLoss = {.isLost = true};
    context.m_partyOptions = {};
    ChatRaised(GetMsgString(kTextLeftParty), kChatCyan);
    windows.DeleteWindow(kWndPartySetting);
    mode.SendMsg(MM_CLEAR_PARTY_MARKS);
    if (windows.GetWindow(kWndMemorialDun)) windows.DeleteWindow(kWndMemorialDun);
  }
  ShowChangedParty(mode);
  MarkAsMember(mode, packet.U32(2), false);
}

void OnPartyLeader(CGameMode& mode, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  const std::uint32_t leader = packet.U32(6);
  if (!context.IsPartyMember(leader, false)) return;
  context.SetPartyMemberRole(packet.U32(2), kMemberRole);
  context.SetPartyMemberRole(leader, kLeaderRole);
  context.m_isPartyLeader = leader == context.m_accountId;
  Chat(FormatMsg(kTextLeadsTheParty, context.GetPartyMemberById(leader).m_name), kChatYellow, kChatPartySettings);
  ShowChangedParty(mode);
}

void ShowMemberHp(CGameMode& mode, std::uint32_t accountId, int hp, int maxHp) {
  if (CGameActor* actor = mode.m_world->FindActorById(accountId)) actor->SendMsg(nullptr, AM_SHOW_HP_GAUGE, hp, maxHp);
  UIWindowMgr::GetInstance().Tell(kWndMessengerGroup, UM_COMMAND, kCmdMemberHp, accountId, hp, maxHp);
}

void OnOldMemberHp(CGameMode& mode, Packet packet) {
  if (CClientContext::GetInstance().IsMerId(packet.I32(2))) return;
  ShowMemberHp(mode, packet.U32(2), packet.I16(6), packet.I16(8));
}

void OnMemberHp(CGameMode& mode, Packet packet) {
  if (CClientContext::GetInstance().IsMyCompanionId(packet.I32(2))) return;
  ShowMemberHp(mode, packet.U32(2), packet.I32(6), packet.I32(10));
}

// ---- Where they are ----

void OnPartyMemberPlace(CGameMode& mode, Packet packet) {
  mode.SendMsg(MM_SET_PARTY_MARK, packet.U32(2), packet.I16(6), packet.I16(8));
}

template <ModeMessage kSetMark, std::size_t kCell>
void OnOthersPlace(CGameMode& mode, Packet packet) {
  if (packet.U32(2) == CClientContext::GetInstance().m_accountId) return;
  mode.SendMsg(kSetMark, packet.U32(2), packet.I16(kCell), packet.I16(kCell + 2));
}

void OnMemberMap(CGameMode& mode, Packet packet) {
  const std::string mapName = packet.Text(10, 16);
  const bool isHere = mapName == CClientContext::GetInstance().m_mapName || IsThisMap(mode, mapName);
  if (!isHere) mode.SendMsg(MM_REMOVE_GUILD_MARK, packet.U32(6));
  MarkAsMember(mode, packet.U32(6), isHere);
}

// ---- Sharing ----

constexpr int kShareExperience = 292, kSharePickUp = 293, kShareItems = 738;
constexpr int kEachHisOwn = 287, kEvenly = 288, kByAll = 290, kCannotShare = 2;

std::string DescribeRule(int rule, int choice) {
  return FormatToString("%s - %s : %s", GetMsgString(kTextPartySettings), GetMsgString(rule), GetMsgString(choice));
}

void TellRule(int rule, int value, int sharedChoice) {
  if (value == 0 || value == 1) {
    Chat(DescribeRule(rule, value == 0 ? kEachHisOwn : sharedChoice), kChatYellow, kChatPartySettings);
  }
}

void OnPartyShare(CGameMode&, Packet packet) {
  CClientContext::GetInstance().m_partyOptions[0] = packet.I32(2);
  UIWindowMgr::GetInstance().Tell(kWndPartySetting, UM_REFRESH);
  UIWindowMgr::GetInstance().SendMsg(kShowChat);
  TellRule(kShareExperience, packet.I32(2), kEvenly);
  if (packet.I32(2) == kCannotShare) Chat(GetMsgString(kTextExperienceSharingKept), kChatYellow, kChatPartySettings);
}

void OnPartyRules(CGameMode&, Packet packet) {
  CClientContext::GetInstance().m_partyOptions = {packet.I32(2), packet.U8(6), packet.U8(7)};
  UIWindowMgr::GetInstance().Tell(kWndPartySetting, UM_REFRESH);
  UIWindowMgr::GetInstance().SendMsg(kShowChat);
  TellRule(kShareExperience, packet.I32(2), kEvenly);
  if (packet.I32(2) == kCannotShare) {
    Chat(DescribeRule(kShareExperience, kEachHisOwn) + '(' + GetMsgString(kTextSharingIsFixed) + ')', kChatYellow,
         kChatPartySettings);
  }
  TellRule(kSharePickUp, packet.U8(6), kByAll);
  TellRule(kShareItems, packet.U8(7), kEvenly);
}

// ---- What befalls them ----

void OnExperienceGained(CGameMode&, Packet packet) {
  constexpr int kBase = 1, kJob = 2;
  const int amount = packet.I32(6), kind = packet.U16(10);
  if (packet.U32(2) != CClientContext::GetInstance().m_accountId || (kind != kBase && kind != kJob)) return;
  Chat(FormatMsg(kind == kBase ? kTextBaseExperience : kTextJobExperience, amount) +
           GetMsgString(amount >= 0 ? kTextGained : kTextLost),
       packet.U16(12) == 1 ? kMarkedExperienceColor : kChatYellow, kChatExperience);
}

void OnMemberFoundItem(CGameMode&, Packet packet) {
  const CClientContext& context = CClientContext::GetInstance();
  const std::uint32_t finder = packet.U32(2);
  if (finder == context.m_accountId || !context.IsPartyMember(finder, false)) return;
  const std::string item = item_layout::kFoundByMember.Read(packet).GetDisplayName();
  Chat(FormatMsg(kTextHasFound, context.GetPartyMemberById(finder).m_name, item), kChatCyan, kChatPartyItems);
}

std::string DescribeDamage(std::uint32_t accountId, int location) {
  constexpr int kRightHand = 2, kBody = 16, kLeftHand = 32;
  const CClientContext& context = CClientContext::GetInstance();
  if (accountId == context.m_accountId) {
    std::array<int, 3> slots{};
    if (location == 0 || CClientContext::GetEquipSlotsFromLocation(location, slots) <= 0) return {};
    const ITEM_INFO item = context.GetEquipItem(slots[0]);
    return item.m_itemIndex == 0 ? "" : FormatMsg(kTextItemDamaged, item.GetDisplayName());
  }
  if (location != kRightHand && location != kLeftHand && location != kBody) return {};
  if (!context.IsPartyMember(accountId, false)) return {};
  return FormatMsg(kTextMembersThingDamaged, context.GetPartyMemberById(accountId).m_name,
                   GetMsgString(location == kBody ? kTextTheArmour : kTextTheWeapon));
}

void OnEquipmentDamaged(CGameMode&, Packet packet) {
  const std::string text = DescribeDamage(packet.U32(4), packet.U16(2));
  if (!text.empty()) ChatRaised(text, kChatRed, kChatDamagedEquipment);
}

constexpr Route kPartyRoutes[] = {
    {0x00FA, OnPartyFormed},
    {0x00FD, OnPartyInviteAnswer},
    {0x02C5, OnPartyInviteAnswer},
    {0x00FE, OnPartyInvite},
    {0x02C6, OnPartyInvite},
    {0x00FB, OnPartyList},
    {0x0104, OnPartyMember},
    {0x01E9, OnPartyMemberWithRules},
    {0x0105, OnPartyMemberGone},
    {0x07FC, OnPartyLeader},
    {0x0106, OnOldMemberHp},
    {0x080E, OnMemberHp},
    {0x0107, OnPartyMemberPlace},
    {0x02DF, OnOthersPlace<MM_SET_PARTY_MARK, 32>},
    {0x01EB, OnOthersPlace<MM_SET_GUILD_MARK, 6>},
    {0x01EC, OnMemberMap},
    {0x0101, OnPartyShare},
    {0x07D8, OnPartyRules},
    {0x07F6, OnExperienceGained},
    {0x02B8, OnMemberFoundItem},
    {0x02BB, OnEquipmentDamaged},
};

}  // namespace

Routes GetPartyRoutes() { return kPartyRoutes; }
