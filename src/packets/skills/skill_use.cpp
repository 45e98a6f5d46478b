// Somebody has used a skill that does no damage: he calls its name, takes its pose and turns to what he meant.
#include "actors/objects/skill.h"
#include "data/client_context.h"
#include "data/id_list.h"
#include "packets/routes.h"
#include "packets/skills/skill_show.h"
#include "packets/skills/stage.h"
#include "ui/window_mgr.h"
#include "world/world.h"

namespace {

void TakeBeginMotion(CGameActor& source, int skillId) {
  constexpr IdRange kWithoutBeginMotion[] = {263, 272, 273, 371, {2327, 2329}};
  if (IsListed(kWithoutBeginMotion, skillId)) return;
  int effect = 0, state = 0;
  CClientContext::GetInstance().GetSkillBeginEffect(skillId, effect, state);
  source.SetState(state == kStateWalk && source.m_stateId != kStateWalk ? kStateSkill : state);
}

void BeginSkillUse(CGameMode& mode, const SkillShow& show) {
  constexpr int kUsedSilently = 9;
  CGameActor* source = mode.FindActorOrPlayer(show.sourceId);
  if (!source) return;
  if (show.skillId == 249 || show.skillId == 8220) source->SetState(kStateAttack);
  if (!CClientContext::IsMonsterActor(source) && show.skillId != kUsedSilently) {
    stage::Shout(mode, show.skillId, source, stage::IsPartnerSkill(show.skillId) ? MsgArg{show.targetId} : show.amount);
  } else if (stage::PlayMonsterAction(*source, show.skillId)) {
    return;
  }
  TakeBeginMotion(*source, show.skillId);
}

void SendHomunToRest() {
  CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr::GetInstance().DeleteWindow(kWndHomunInfo);
  UIWindowMgr::GetInstance().DeleteWindow(kWndSkillListHomun);
  context.ClearHomunInfo();
  context.m_homunKnown = 0;
}

// The target's field holds a cell, a unit on the ground or an actor. Only the last is the show's target.
void FaceTarget(const CGameMode& mode, SkillShow& show) {
  constexpr IdRange kSkillsOnCells[] = {12, 18, 21, 70, 79, 83, 85, 89, 110, 478};
  const auto turnTo = [&](const Vec3& place) {
    if (show.source) show.source->TurnTo(place.x, place.z);
  };
  if (IsListed(kSkillsOnCells, show.skillId)) {
    turnTo(mode.GetWorldPos(show.targetId >> 16, show.targetId & 0xFFFF));
  } else if (show.skillId == 124 || show.skillId == 131) {
    if (const CSkill* unit = mode.m_world->FindSkillById(show.targetId)) turnTo(unit->m_pos);
  } else {
    show.target = mode.FindActorOrPlayer(show.targetId);
    if (show.target && show.target != show.source) turnTo(show.target->m_pos);
  }
}

constexpr Route kSkillShowRoutes[] = {
    {0x0114, ModeHandler<&CGameMode::OnSkillDamage>},  {0x0115, ModeHandler<&CGameMode::OnSkillDamagePos>},
    {0x0117, ModeHandler<&CGameMode::OnGroundSkill>},  {0x011A, ModeHandler<&CGameMode::OnSkillUse>},
    {0x013E, ModeHandler<&CGameMode::OnSkillCasting>}, {0x01DE, ModeHandler<&CGameMode::OnSkillDamage2>},
    {0x07FB, ModeHandler<&CGameMode::OnSkillCasting>},
};

}  // namespace

void CGameMode::OnSkillUse(Packet packet) {
  constexpr int kSendsHomunToRest = 244;
  SkillShow show{
      .skillId = packet.U16(2), .amount = packet.I16(4), .sourceId = packet.U32(10), .targetId = packet.U32(6)};
  BeginSkillUse(*this, show);
  if (show.skillId == kSendsHomunToRest && show.sourceId == CClientContext::GetInstance().m_accountId)
    SendHomunToRest();
  show.source = FindActorOrPlayer(show.sourceId);
  FaceTarget(*this, show);
  const bool hasWorked = packet.U8(14) != 0;
  if (!hasWorked) return;
  PlayPlainShow(show);
  PlaySpecialShow(*this, show);
}

Routes GetSkillShowRoutes() { return kSkillShowRoutes; }
