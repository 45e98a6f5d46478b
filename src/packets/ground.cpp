// What lies on the ground: items, and the units that skills leave there.
#include <algorithm>

#include "actors/objects/graffiti.h"
#include "actors/objects/item.h"
#include "data/client_context.h"
#include "packets/routes.h"
#include "world/world.h"

namespace {

// `place` begins with the mark of an identified item; the cell follows.
GroundItemInfo ReadGroundItem(Packet packet, std::size_t place) {
  return {.itemId = packet.U16(6),
          .objectId = packet.U32(2),
          .x = packet.I16(place + 1),
          .y = packet.I16(place + 3),
          .isIdentified = packet.U8(place) != 0};
}

void ShowGroundItem(CWorld& world, const GroundItemInfo& info) {
  CItem* item = world.FindItemById(info.objectId);
  if (!item) item = world.AddItem(std::make_unique<CItem>());
  item->SendMsg(nullptr, AM_APPEAR, ToMsgArg(&info));
}

void OnItemLies(CGameMode& mode, Packet packet) {
  GroundItemInfo info = ReadGroundItem(packet, 8);
  info.amount = packet.I16(13);
  info.subX = packet.U8(15);
  info.subY = packet.U8(16);
  ShowGroundItem(*mode.m_world, info);
}

void OnItemFalls(CGameMode& mode, Packet packet) {
  const bool hasType = packet.Id() == 0x084B;
  const std::size_t place = hasType ? 10 : 8;
  GroundItemInfo info = ReadGroundItem(packet, place);
  info.subX = packet.U8(place + 5);
  info.subY = packet.U8(place + 6);
  info.amount = packet.I16(place + 7);
  info.isFalling = true;
  if (hasType) info.extra = packet.I16(8);
  ShowGroundItem(*mode.m_world, info);
}

SkillUnitInfo ReadSkillUnit(Packet record) {
  return {record.U32(0), record.U32(4), record.U8(12), record.I16(8), record.I16(10), true};
}

void ShowSkillUnit(CWorld& world, const SkillUnitInfo& info) {
  constexpr int kFirstUnitKind = 45;
  CSkill* unit = world.FindSkillById(info.unitGid);
  if (!unit && info.kind < kFirstUnitKind) return;
  if (!unit) unit = world.AddSkill(std::make_unique<CSkill>(info.unitGid));
  unit->m_creatorGid = info.creatorGid;
  unit->SendMsg(nullptr, AM_SKILL_UNIT_45, ToMsgArg(&info));
}

void ShowGraffiti(CWorld& world, const SkillUnitInfo& info, const std::string& text) {
  CSkill* unit = world.AddSkill(std::make_unique<CGraffiSkill>());
  unit->SendMsg(nullptr, AM_SET_KIND, info.unitGid);
  unit->SendMsg(nullptr, AM_SET_CONTENT, ToMsgArg(text.c_str()), info.x, info.y);
}

// In the older packets every unit is visible, whatever they say.
void OnSkillUnit(CGameMode& mode, Packet packet) {
  const SkillUnitInfo info = ReadSkillUnit(packet.Slice(2));
  if (packet.Id() == 0x01C9 && packet.U8(16) == 1)
    return ShowGraffiti(*mode.m_world, info, packet.Text(17, CGraffiSkill::kTextField));
  mode.m_skillUnitIds.push_back(info.unitGid);
  ShowSkillUnit(*mode.m_world, info);
}

void OnSkillUnitWithRange(CGameMode& mode, Packet packet) {
  constexpr std::size_t kText = 19;
  SkillUnitInfo info = ReadSkillUnit(packet.Slice(4));
  if (info.kind == CSkill::kGraffitiKind) {
    if (packet.Size() > kText) ShowGraffiti(*mode.m_world, info, packet.Text(kText));
    return;
  }
  info.range = packet.U8(17);
  info.isVisible = packet.U8(18) != 0;
  std::vector<std::uint32_t>& ids = mode.m_skillUnitIds;
  if (info.isVisible) {
    ids.push_back(info.unitGid);
  } else if (info.creatorGid != CClientContext::GetInstance().m_accountId) {
    if (const auto listed = std::ranges::find(ids, info.unitGid); listed != ids.end()) ids.erase(listed);
  }
  ShowSkillUnit(*mode.m_world, info);
}

void OnSkillUnitGone(CGameMode& mode, Packet packet) { mode.m_world->RemoveSkill(packet.U32(2)); }

void OnTrapSprung(CGameMode& mode, Packet packet) {
  constexpr int kFirstTrap = 139, kLastTrap = 153;
  CSkill* unit = mode.m_world->FindSkillById(packet.U32(2));
  if (unit && unit->m_job >= kFirstTrap && unit->m_job <= kLastTrap) unit->SendMsg(nullptr, AM_SKILL_UNIT_119);
}

constexpr Route kGroundRoutes[] = {
    {0x009D, OnItemLies},  {0x009E, OnItemFalls},          {0x011F, OnSkillUnit},     {0x01C9, OnSkillUnit},
    {0x084B, OnItemFalls}, {0x08C7, OnSkillUnitWithRange}, {0x0120, OnSkillUnitGone}, {0x01AC, OnTrapSprung},
};

}  // namespace

Routes GetGroundRoutes() { return kGroundRoutes; }
