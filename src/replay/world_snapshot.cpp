// The world when a recording begins, mostly as the packets that would bring it about: playback hands them to their
// usual handlers.
#include <algorithm>
#include <initializer_list>

#include "actors/objects/graffiti.h"
#include "actors/objects/item.h"
#include "actors/objects/skill.h"
#include "actors/pc/pc.h"
#include "base/clock.h"
#include "base/tagged_chunk.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "net/packed_pos.h"
#include "ui/controls/static_text.h"
#include "ui/signs/chat_room_title.h"
#include "ui/signs/gage.h"
#include "ui/signs/merchant_shop_title.h"
#include "windows/hud/cooltimer_mgr.h"
#include "world/world.h"

namespace {

enum WorldTag : std::uint16_t {
  kRoomSign = 201,
  kStallSign,
  kProgressBar,
  kBuyingStallSign,
  kSkillUnit,
  kSkillUnitWithText,
  kGroundItem,
  kWalkingActor,
  kStandingActor = 210,
  kActorSection = 10000,
  kEmptySection = 13000,
  kNpcSection = 14000,
  kNpcInteraction = 14011,
  kItemSection = 15000,
  kSkillUnitSection = 17000,
  kStatusSection = 19000,
  kActiveStatus = 19011,
};

struct PacketTag {
  std::uint16_t tag, packetId;
};

void DispatchChunk(CGameMode& mode, const TaggedChunk& chunk, std::initializer_list<PacketTag> rows) {
  const Packet packet(chunk.data);
  for (const PacketTag& row : rows) {
    if (row.tag == chunk.tag && row.packetId == packet.Id()) mode.DispatchPacket(packet);
  }
}

// The packets have one word for the items of both hands. Of a shield the actor keeps only the look: one that looks the
// same stands for it.
int DescribeHands(const CPc& pc) {
  if (pc.m_weapon >> 16 != 0 || pc.m_shield <= 0) return pc.m_weapon;
  for (int item = kFirstShieldId; item <= kLastShieldId; ++item) {
    if (CClientContext::GetItemTableViewId(item) == pc.m_shield) return pc.m_weapon | item << 16;
  }
  return pc.m_weapon;
}

ActorLook DescribeLook(const CGameActor& actor) {
  ActorLook look;
  if (const auto* pc = dynamic_cast<const CPc*>(&actor)) {
    look.head = pc->m_head;
    look.weapon = DescribeHands(*pc);
    look.robe = std::max(pc->m_robe, 0);
    look.accessory1 = pc->m_accessory1;
    look.accessory2 = pc->m_accessory2;
    look.accessory3 = pc->m_accessory3;
    look.headPalette = pc->m_headPalette;
    look.bodyPalette = pc->m_isPalette;
    look.headDir = pc->m_headDir;
    look.lookValue1 = pc->m_lookValue39;
    look.lookValue2 = pc->m_lookValue40;
  } else {
    // Guards and flags carry their guild where players carry their hats.
    look.head = actor.m_clevel;
    look.accessory2 = actor.GetLookId1() >> 16;
    look.accessory3 = actor.GetLookId1();
  }
  return look;
}

Bytes MakeRoomSignPacket(std::uint32_t ownerId, const ChatRoomInfo& room) {
  constexpr std::size_t kFixedPart = 17;
  ByteWriter packet;
  packet.U16(0x00D7).U16(kFixedPart + room.title.size()).U32(ownerId).I32(room.roomId);
  return packet.U16(room.memberLimit).U16(room.memberCount).U8(room.type).Raw(room.title).Take();
}

Bytes MakeStallSignPacket(std::uint16_t packetId, std::uint32_t ownerId, const UIMerchantShopTitle& sign) {
  constexpr std::size_t kTitleField = 80;
  return ByteWriter().U16(packetId).U32(ownerId).Text(sign.m_label->GetText(), kTitleField).Take();
}

Bytes MakeGraffitiPacket(const CGraffiSkill& graffiti) {
  constexpr int kIsVisible = 1, kHasText = 1;
  ByteWriter packet;
  packet.U16(0x01C9).U32(graffiti.m_unitGid).U32(graffiti.m_creatorGid).U16(graffiti.m_cellX).U16(graffiti.m_cellY);
  packet.U8(CSkill::kGraffitiKind).U8(kIsVisible).U8(kHasText);
  return packet.Text(graffiti.m_text, CGraffiSkill::kTextField).Take();
}

}  // namespace

Bytes CGameMode::MakeActorAppearPacket(const CGameActor& actor) const {
  constexpr std::size_t kLengthOffset = 2;
  const bool isWalking = actor.m_stateId == kStateWalk;
  const ActorLook look = DescribeLook(actor);
  const SubCell place = GetCellAndSubCell(actor.m_pos.x, actor.m_pos.z);
  ByteWriter packet;
  packet.U16(isWalking ? 0x0856 : 0x0857).U16(0);
  packet.U8(dynamic_cast<const CPc*>(&actor) ? 0 : actor.m_objectType).U32(actor.m_gid).U16(actor.m_speed);
  packet.U16(actor.m_bodyState).U16(actor.m_healthState).I32(actor.m_effectState).U16(actor.GetEffectiveJob());
  packet.U16(look.head).I32(look.weapon).U16(look.accessory1);
  if (isWalking) packet.U32(CClientContext::GetInstance().GetServerTime());  // from where he is, he starts now
  packet.U16(look.accessory2).U16(look.accessory3).U16(look.headPalette).U16(look.bodyPalette).U16(look.headDir);
  packet.U16(look.robe).I32(actor.GetLookId1()).U16(actor.GetLookId2()).U16(look.lookValue1).I32(look.lookValue2);
  packet.U8(actor.m_petActKind).U8(actor.m_sex);
  if (isWalking) {
    packet.Span(EncodeMoveData({place.x, place.y, actor.m_moveDestX, actor.m_moveDestY, place.subX, place.subY}));
  } else {
    const Point cell = GetCellPos(actor.m_pos.x, actor.m_pos.z);
    packet.Span(EncodeMovePos(cell.x, cell.y, GetDirFromRotation(actor.m_roty)));
  }
  packet.U8(actor.m_xSize).U8(actor.m_ySize);
  if (!isWalking) packet.U8(actor.m_stateId == kStateDead ? 1 : actor.m_stateId == kStateSit ? 2 : 0);
  packet.U16(actor.m_level).U16(actor.m_actorValue).Raw(GetCachedName(actor.m_gid));
  packet.PutAt(kLengthOffset, static_cast<std::uint16_t>(packet.Size()));
  return packet.Take();
}

Bytes CGameMode::WriteActorSnapshot() const {
  ChunkWriter section(kActorSection);
  for (const CGameActor* actor : m_world->m_actors) {
    const std::uint32_t id = actor->m_gid;
    if (id == CGameActor::kNoId) continue;  // he is fading away
    section.Span(actor->m_stateId == kStateWalk ? kWalkingActor : kStandingActor, MakeActorAppearPacket(*actor));
    if (actor->m_chatTitle) section.Span(kRoomSign, MakeRoomSignPacket(id, actor->m_chatTitle->m_room));
    if (const UIMerchantShopTitle* sign = actor->m_shopTitle) {
      section.Span(kStallSign, MakeStallSignPacket(0x0131, id, *sign));
    }
    if (actor->m_castGage) {
      const std::uint32_t seconds = (actor->m_castEndTick - actor->m_castStartTick) / 1000;
      section.Span(kProgressBar, ByteWriter().U16(0x02F0).U32(0).U32(seconds).Data());
    }
    if (const UIMerchantShopTitle* sign = actor->m_buyingShopTitle) {
      section.Span(kBuyingStallSign, MakeStallSignPacket(0x0814, id, *sign));
    }
  }
  return section.Take();
}

// A bar's packet names nobody, and its handler would put it over the player: it belongs to the actor before it.
int CGameMode::ReadActorSnapshot(ByteSpan chunk) {
  std::uint32_t lastId = CGameActor::kNoId;
  return WalkSection(chunk, kActorSection, [&](const TaggedChunk& part) {
    const Packet packet(part.data);
    if (part.tag == kWalkingActor || part.tag == kStandingActor) lastId = packet.U32(5);
    CGameActor* caster = part.tag == kProgressBar ? m_world->FindActorById(lastId) : nullptr;
    if (caster) caster->SendMsg(nullptr, AM_SHOW_CAST_GAUGE, packet.U32(6) * 1000);
    DispatchChunk(*this, part,
                  {{kWalkingActor, 0x0856},
                   {kStandingActor, 0x0857},
                   {kRoomSign, 0x00D7},
                   {kStallSign, 0x0131},
                   {kBuyingStallSign, 0x0814}});
  });
}

Bytes CGameMode::WriteItemSnapshot() const {
  ChunkWriter section(kItemSection);
  for (const CItem* item : m_world->m_items) {
    const SubCell place = GetCellAndSubCell(item->m_pos.x, item->m_pos.z);
    ByteWriter packet;
    packet.U16(0x009D).U32(item->m_objectId).U16(item->m_itemId16).U8(item->m_isIdentified).U16(place.x).U16(place.y);
    section.Span(kGroundItem, packet.U16(item->m_amount).U8(place.subX).U8(place.subY).Data());
  }
  return section.Take();
}

int CGameMode::ReadItemSnapshot(ByteSpan chunk) {
  return WalkSection(chunk, kItemSection, [this](const TaggedChunk& part) {
    DispatchChunk(*this, part, {{kGroundItem, 0x009D}});
  });
}

Bytes CGameMode::WriteSkillUnitSnapshot() const {
  ChunkWriter section(kSkillUnitSection);
  for (const CSkill* unit : m_world->m_skills) {
    const Point cell = GetCellPos(unit->m_pos.x, unit->m_pos.z);
    if (const auto* graffiti = dynamic_cast<const CGraffiSkill*>(unit)) {
      section.Span(kSkillUnitWithText, MakeGraffitiPacket(*graffiti));
      continue;
    }
    ByteWriter packet;
    packet.U16(0x011F).U32(unit->m_unitGid).U32(unit->m_creatorGid).U16(cell.x).U16(cell.y).U8(unit->m_job).U8(1);
    section.Span(kSkillUnit, packet.Data());
  }
  return section.Take();
}

int CGameMode::ReadSkillUnitSnapshot(ByteSpan chunk) {
  return WalkSection(chunk, kSkillUnitSection, [this](const TaggedChunk& part) {
    DispatchChunk(*this, part, {{kSkillUnit, 0x011F}, {kSkillUnitWithText, 0x01C9}});
  });
}

// The replay's clock starts at 0, so the time that is left is the time of the end there.
Bytes CGameMode::WriteStatusSnapshot() const {
  ChunkWriter section(kStatusSection);
  for (const ActiveStatus& status : CClientContext::GetInstance().m_statusIconList) {
    const bool hasEnd = status.endTime != 0 && status.endTime != ActiveStatus::kForever;
    const std::uint32_t end = static_cast<std::uint32_t>(status.endTime) - (hasEnd ? NowMs() : 0);
    ByteWriter record;
    record.I32(status.id).U32(end).I32(status.value).I32(status.duration).I32(status.timeLeft);
    section.Span(kActiveStatus, record.Data());
  }
  return section.Take();
}

int CGameMode::ReadStatusSnapshot(ByteSpan chunk) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_statusIconList.clear();
  const int end = WalkSection(chunk, kStatusSection, [&](const TaggedChunk& part) {
    if (part.tag != kActiveStatus) return;
    const Packet record(part.data);
    const ActiveStatus status{record.I32(0), record.I32(4), record.I32(8), record.I32(12), record.I32(16)};
    if (status.endTime != ActiveStatus::kForever) {
      const std::uint32_t endTime = status.endTime, duration = status.duration, left = status.timeLeft;
      CCooltimerMgr::GetInstance()->StartTimer(status.id, duration, endTime - left, duration - left);
    }
    context.m_statusIconList.push_back(status);
  });
  if (end != -1) context.m_statusRestartCount = CClientContext::kStatusesKnown;
  return end;
}

Bytes CGameMode::WriteSection13000() const { return ChunkWriter(kEmptySection).Take(); }

int CGameMode::ReadSection13000(ByteSpan chunk) {
  return WalkSection(chunk, kEmptySection, [](const TaggedChunk&) {});
}

Bytes CGameMode::WriteNpcStateSnapshot() const {
  return ChunkWriter(kNpcSection).I32(kNpcInteraction, m_npcInteraction).Take();
}

int CGameMode::ReadNpcStateSnapshot(ByteSpan chunk) {
  return WalkSection(chunk, kNpcSection, [this](const TaggedChunk& part) {
    if (part.tag == kNpcInteraction) m_npcInteraction = part.Reader().I32();
  });
}
