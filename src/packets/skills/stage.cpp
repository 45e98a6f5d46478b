#include "packets/skills/stage.h"

#include "data/client_context.h"
#include "effects/qrv_effect.h"

namespace stage {
namespace {

struct MonsterAction {
  int action = -1, loopType = 0;  // actions count from 1; 0 is a faulty entry
};

MonsterAction FindMonsterAction(const CGameActor& actor, int skillId) {
  const CClientContext& context = CClientContext::GetInstance();
  MonsterAction found;
  context.GetMonsterSkillInfo(context.GetJobName(actor.GetEffectiveJob()), skillId, found.action, found.loopType);
  return found;
}

}  // namespace

CQrvEffect* Launch(CGameActor* actor, int effectId) { return actor ? actor->LaunchEffect(effectId) : nullptr; }

void Launch(CGameActor* actor, std::initializer_list<int> effectIds) {
  for (const int effectId : effectIds) Launch(actor, effectId);
}

void Relaunch(CGameActor& actor, int effectId) {
  actor.SendMsg(nullptr, AM_STOP_EFFECT, effectId);
  actor.LaunchEffect(effectId);
}

CQrvEffect* LaunchAt(CGameActor* actor, int effectId, const Vec3& point) {
  CQrvEffect* effect = Launch(actor, effectId);
  if (effect) effect->SetPoint(point);
  return effect;
}

void LaunchCounted(CGameActor& actor, int effectId, int count) {
  LaunchAt(&actor, effectId, {static_cast<float>(count), 0, 0});
}

void LaunchLinked(CGameActor& actor, int effectId, std::uint32_t targetId) {
  if (CQrvEffect* effect = actor.LaunchEffect(effectId)) effect->SetLink(actor.m_gid, targetId);
}

void ShowNumber(CGameActor& actor, int number, std::uint32_t argb) {
  constexpr int kRecovery = 114;
  actor.SendMsg(nullptr, AM_SHOW_NUMBER, number, argb, kRecovery);
}

void Shake() {
  if (CGameMode* mode = GetGameMode()) mode->SendMsg(MM_SHAKE_VIEW);
}

void Pose(CGameActor& actor, int action, int first, int last, int milliseconds) {
  actor.SetMotionRange(action, first, last, action, last, true, milliseconds, false);
}

void Shout(CGameMode& mode, int skillId, const CGameActor* source, MsgArg value) {
  mode.SendMsg(MM_SHOUT_SKILL_NAME, skillId, ToMsgArg(source), value);
}

bool PlayMonsterAction(CGameActor& actor, int skillId) {
  const MonsterAction found = FindMonsterAction(actor, skillId);
  if (found.action >= 1) actor.SetAction(found.action * 8 - 8, 1, found.loopType == 0);
  return found.action != -1;
}

void CheckMonsterAction(const CGameActor& actor, int skillId) { FindMonsterAction(actor, skillId); }

}  // namespace stage
