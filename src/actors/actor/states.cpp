// How an actor enters each state, and what he does there in a tick.
#include <algorithm>

#include "actors/actor/actor_scene.h"
#include "app/messages.h"
#include "base/clock.h"
#include "base/random.h"
#include "data/client_context.h"
#include "data/id_list.h"
#include "data/jobs/job_rules.h"

namespace {

constexpr int kLooping = 0, kOnce = 1;  // motion types

struct StateAction {
  std::string_view states;
  int action;
};
constexpr StateAction kStateActionRows[] = {{"1", 8},
                                            {"5, 20, 25", 24},
                                            {"11", 32},
                                            {"12, 19, 28, 40, 42", 40},
                                            {"4", 48},
                                            {"3", 64},
                                            {"2, 43, 44", 80},
                                            {"9, 18, 32", 88},
                                            {"16, 17, 21 to 24, 27, 30, 33 to 39, 41, 45", 96}};
constexpr auto kStateActions = [] {
  std::array<int, kStateBorrowedPose + 1> actions{};
  for (const StateAction& row : kStateActionRows) {
    ForEachIdRange(row.states,
                   [&](int first, int last) { std::fill(&actions[first], &actions[last] + 1, row.action); });
  }
  return actions;
}();

constexpr IdRange kShootingJobs[] = {1016, 1189,         1253, 1258, 1276, 1282, 1285, 1410,        1412,
                                     1420, 1453,         1455, 1473, 1495, 1498, 1500, 1531,        1550,
                                     1555, {1664, 1667}, 1688, 1865, 2021, 2364, 2475, {6017, 6026}};
constexpr IdRange kFarStrikingJobs[] = {1020, 1068, 1704, 1709, 1781, 1884, 1886, {1957, 1961}, 1988};

void TurnToActor(CGameActor& actor, const CGameActor* other) {
  if (other) actor.TurnTo(other->m_pos.x, other->m_pos.z);
}

void EndSpecialMotion(CGameActor& actor) {
  actor.m_isSeqRange = actor.m_isSeqList = 0;
  actor.m_isMotionFreezed = 0;
}

void EnterAttack(CGameActor& actor, int action) {
  constexpr int kShootingJob = 1285;
  actor.SetAction(action, 3, kOnce);
  const bool isAtHimself = actor.IsPlayer() && actor.m_targetGid == actor.m_gid;
  if (!isAtHimself) TurnToActor(actor, FindActorInSight(actor.m_targetGid));
  if (actor.GetEffectiveJob() == kShootingJob) actor.ShootProjectile(actor.m_targetGid, 28);
  actor.m_attackMotion = static_cast<float>(actor.FindAttackAction());
  actor.ReportPosition();
}

void EnterDeath(CGameActor& actor, int action) {
  EndSpecialMotion(actor);
  actor.m_isStateLocked = 0;
  if (actor.m_bodyState == kBodyFrozen) {
    actor.SendMsg(nullptr, AM_HIDE_FREEZE);
    actor.SendMsg(nullptr, AM_SHOW_FREEZE_BREAK);
  }
  actor.m_isLieOnGround = 1;
  actor.SetAction(action, 4, kOnce);
}

// False: he stays in the state that he is in.
bool EnterState(CGameActor& actor, int state, int action) {
  switch (state) {
    case kStateStand:
      actor.SetAction(action, 4, kLooping);
      if (!IsSecondOperatorAccount(actor.m_gid)) actor.m_isMotionFinished = 1;
      actor.ReportPosition();
      return true;
    case kStateWalk:
      if (!actor.m_isPoseMove) actor.SetAction(action, 6, kLooping);
      actor.ReportRemoval();
      return true;
    case kStateSkill:
      if (actor.m_stateId == kStateSit) return false;
      [[fallthrough]];
    case kStateAttack:
    case kStateAttack2:
      EnterAttack(actor, action);
      return true;
    case kStateDead:
      EnterDeath(actor, action);
      return true;
    case kStatePushed:
      if (CGameActor* target = FindActorInSight(actor.m_targetGid)) target->SendMsg(nullptr, AM_END_SLOT_EFFECT_B);
      actor.SetAction(action, 5, kOnce);
      actor.ReportPosition();
      return true;
    case kStatePickUp:
      actor.m_isCastPoseSet = 0;
      actor.m_isMotionFreezed = 0;
      actor.SetAction(action, 6, kOnce);
      return true;
    case kStateOnGuard:
      actor.SetAction(action, 6, kOnce);
      return true;
    case kStateReady:
      actor.SetAction(action, 3, kOnce);
      actor.ReportPosition();
      return true;
    case kStateCast:
      actor.SetAction(CGameActor::IsPcJob(actor.GetEffectiveJob()) ? action : 16, 4, kOnce);
      actor.m_isMotionFreezed = 1;
      return true;
    case kStateBorrowedPose:
      actor.SetAction(action, 3, kOnce);
      return true;
  }
  StartStatePose(actor, state, action);
  return true;
}

// Covers the share of the way that the tick has of the time that was left.
void MoveTowards(Vec3& position, float x, float z, std::uint32_t passed, std::uint32_t left) {
  if (static_cast<std::int32_t>(passed) <= 0 || static_cast<std::int32_t>(left) <= 0) return;
  const float part = std::min(static_cast<float>(passed) / static_cast<float>(left), 1.f);
  position.x += (x - position.x) * part;
  position.z += (z - position.z) * part;
}

void Arrive(CGameActor& actor, CGameMode& mode) {
  actor.SetState(kStateStand);
  actor.m_isLockRotation = actor.m_isMotionFreezed = 0;
  if (actor.m_isPoseMove) {
    actor.m_isPoseMove = 0;
    actor.SetMotionRange(96, 2, 2, 96, 2, true, 3000, false);
  }
  mode.SetFollowTimes(0, 0);
}

void StepWalk(CGameActor& actor, std::uint32_t serverTime) {
  CGameMode* mode = GetPlayedMode();
  std::uint32_t arrival = 0;
  Point cell{-1, -1};  // stays so for a path without cells
  actor.m_pathIndex = actor.m_path.GetNextCell(serverTime, arrival, cell.x, cell.y);
  if (!mode || cell.x < 0) return actor.SetState(kStateStand);
  const Vec3 before = actor.m_pos, next = mode->GetWorldPos(cell.x, cell.y);
  MoveTowards(actor.m_pos, next.x, next.z, serverTime - actor.m_lastServerTime, arrival - actor.m_lastServerTime);
  actor.AddWalkDistance(before);
  if (!actor.m_isLockRotation) {
    if (actor.m_pos != before) actor.m_roty = GetRotationDeg(before.x, before.z, actor.m_pos.x, actor.m_pos.z);
    actor.UpdateCurAction();
    actor.SetRandomStartFrame();
  }
  const bool isThere = actor.m_pathIndex == -1 && static_cast<std::int32_t>(serverTime - arrival) >= 0;
  if (!isThere) return SetOnGround(actor.m_pos);
  actor.m_pos = next;
  Arrive(actor, *mode);
}

void StepPush(CGameActor& actor) {
  constexpr std::uint32_t kPushTime = 200;
  actor.ProcessMotion();
  MoveTowards(actor.m_pos, actor.m_slideToX, actor.m_slideToZ, ElapsedMs(actor.m_lastProcessTick),
              actor.m_stateStartTick + kPushTime - NowMs());
  if (!actor.m_isMotionFinished) return SetOnGround(actor.m_pos);
  actor.SetState(kStateStand);
}

// Once for each time that he comes to stand, the player's own pet may say something.
void LetPetTalk(CGameActor& actor) {
  constexpr int kIdleEvent = 4;
  CClientContext& context = CClientContext::GetInstance();
  if (actor.m_clevel != CGameActor::kPetLevel || !context.IsPetId(static_cast<int>(actor.m_gid))) return;
  const int job = actor.GetEffectiveJob();
  if (!IsBeastJob(job) || actor.m_standStartTick == 0 || ElapsedMs(actor.m_standStartTick) <= 3000) return;
  actor.m_standStartTick = 0;
  if (GameRand() % 100 >= 25) return;
  const int hunger = CClientContext::GetPetHungerGrade(context.m_petHunger);
  const int intimacy = CClientContext::GetPetIntimacyGrade(context.m_petIntimacy);
  const int emotion = context.GetPetEmotionCode(hunger, intimacy, kIdleEvent);
  TellPlayedMode(MM_PET_ACT, context.MakePetTalkId(job, kIdleEvent, hunger));
  TellPlayedMode(MM_PET_ACT, emotion);
}

void StepStand(CGameActor& actor) {
  if (actor.m_motionType == kOnce && actor.m_isMotionFinished) {
    actor.SetState(kStateStand);
  } else {
    LetPetTalk(actor);
  }
  actor.ProcessMotion();
}

// False: a corpse has taken his place.
bool StepDeath(CGameActor& actor) {
  EndSpecialMotion(actor);
  actor.m_isCastPoseSet = 0;
  actor.ProcessMotion();
  if (!actor.m_isMotionFinished || !actor.m_delayedMsgs.empty()) return true;
  TellPlayedMode(MM_CLEAR_ACTOR_CELL, actor.m_gid);
  const int job = actor.GetEffectiveJob();
  const bool isBeast = (job >= 29 && job <= 3999) || CClientContext::IsHomunJob(job);
  if (!isBeast && actor.m_objectType != kTypeMercenary) return true;
  actor.MakeCorpse();
  return false;
}

void StepAim(CGameActor& actor) {
  actor.m_isCastPoseSet = 0;
  actor.ProcessMotion();
  if (actor.m_targetGid != 0 && TruncInt(actor.GetElapsedFrames()) % 34 == 0) {
    TurnToActor(actor, CClientContext::GetInstance().FindActor(actor.m_targetGid));
  }
}

void StepCast(CGameActor& actor) {
  if (!actor.m_isCastPoseSet) {
    actor.m_isCastPoseSet = 1;
    actor.SetAction(CGameActor::IsPcJob(actor.GetEffectiveJob()) ? actor.GetStateAction(kStateCast) : 16, 4, kOnce);
    actor.m_isMotionFreezed = 1;
  }
  if (HasPassed(actor.m_castEndTick)) {
    actor.m_isCastPoseSet = 0;
    actor.m_isMotionFreezed = 0;
    actor.SetState(kStateStand);
    actor.SendMsg(nullptr, AM_HIDE_CAST_GAUGE);
  }
  actor.ProcessMotion();
}

bool StepState(CGameActor& actor, std::uint32_t serverTime) {
  switch (const int state = actor.m_stateId) {
    case kStateStand:
      StepStand(actor);
      break;
    case kStateWalk:
      StepWalk(actor, serverTime);
      break;
    case kStateDead:
      return StepDeath(actor);
    case kStatePushed:
      StepPush(actor);
      break;
    case kStateAim:
      StepAim(actor);
      break;
    case kStateCast:
      StepCast(actor);
      break;
    case kStateOnGuard:
      if (!HasPassed(actor.m_castEndTick)) break;
      [[fallthrough]];
    case kStatePickUp:
    case kStateSkill:
    case kStateBorrowedPose:
      actor.m_isCastPoseSet = 0;
      [[fallthrough]];
    case kStateAttack:
    case kStateAttack2:
    case kStateReady:
      actor.ProcessMotion();
      if (actor.m_isMotionFinished) actor.SetState(kStateStand);
      break;
    default:
      if (state != kStateSleep && (state < kFirstStatePose || state > kLastStatePose || state == 29)) break;
      actor.m_isCastPoseSet = 0;
      actor.ProcessMotion();
  }
  return true;
}

}  // namespace

void CGameActor::SetState(int state, int endsPush) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_homunPendingCommand = context.m_merPendingCommand = 0;
  if (RefusesState(state)) return;
  LeaveState(endsPush);
  if (!EnterState(*this, state, GetJobOverride() < 1 ? GetStateAction(state) : GetMonsterAction(state))) return;
  UpdateCurAction();
  m_stateId = state;
  m_stateStartTick = NowMs();
}

bool CGameActor::RefusesState(int state) const {
  if (state == -1 || m_stateId == kStateDead) return true;
  if (state == kStatePushed && (m_isSeqRange || m_isSeqList)) return true;  // no blow breaks a pose
  return m_isStateLocked && state != kStateDead;                            // who only plays dead can die
}

// What is still on its way is there at once, and what was held still moves again.
void CGameActor::LeaveState(int endsPush) {
  const bool isPetrified = m_bodyState == kBodyStone || m_bodyState == kBodyFrozen;
  const bool isHeld = m_stateId == kStateCast || m_stateId == kStateSleep || (m_stateId == kStateWalk && m_isStopping);
  if (isHeld && !isPetrified) m_isMotionFreezed = (m_holds & kHeldStill) != 0;
  if (m_stateId == kStateCast) m_isCastPoseSet = 0;
  if (endsPush && IsCarried()) {
    m_pos.x = m_slideToX;
    m_pos.z = m_slideToZ;
    SetOnGround(m_pos);
  }
  if (m_stateId != kStateSleep) m_oldStateId = m_stateId == kStateSit ? kStateSit : kStateStand;
}

// What else keeps him still goes on.
void CGameActor::EndHeldPose() {
  if (std::exchange(m_freezeEndTick, 0) == 0) return;
  m_isMotionFreezed = (m_holds & kHeldStill) != 0;
  FreezeIfPetrified();
}

bool CGameActor::IsCarried() const { return m_stateId == kStatePushed || (m_stateId == kStateWalk && m_isStopping); }

bool CGameActor::ProcessState() {
  if (HasPassed(m_freezeEndTick + 1)) EndHeldPose();
  if (!UpdateVanish()) return false;
  const std::uint32_t serverTime = CClientContext::GetInstance().GetServerTime();
  if (!StepState(*this, serverTime)) return false;
  m_lastProcessTick = NowMs();
  m_lastServerTime = serverTime;
  return true;
}

int CGameActor::GetStateAction(int state) const {
  if (state == kStateCast) return CClientContext::IsSecondAttackMotion(GetEffectiveJob(), m_sex, GetWeapon()) ? 88 : 80;
  if (state == 26) return GetEffectiveJob() == 4049 ? 88 : 40;
  return state >= 0 && state < std::ssize(kStateActions) ? kStateActions[state] : 0;
}

int CGameActor::GetMonsterAction(int state) {
  switch (state) {
    case kStateStand:
      return 0;
    case kStateWalk:
      return 8;
    case kStateDead:
      return 32;
    case kStatePushed:
      return 24;
  }
  return 16;
}

void CGameActor::SetAction(int action, int speed, int motionType) {
  CRenderObject::SetAction(action, speed, motionType);
  m_attackMotion = -1;
  m_isLockRotation = 0;
}

void CGameActor::UpdateCurAction() { m_curAction = m_baseAction + Get8Dir(m_roty); }

int CGameActor::FindAttackAction() {
  const int count = GetMotionCount();
  for (int i = 0; m_actRes && i < count; ++i) {
    if (m_actRes->GetEventName(m_actRes->GetMotion(m_curAction, i).event) == "atk") return i;
  }
  return count == 1 ? 0 : count - 2;
}

void CGameActor::SetMotionSpeed(int attackMotionTime) {
  m_modifyFactorOfMotion = m_attackMotionFactor =
      static_cast<float>(std::min(attackMotionTime, kUsualAttackTime)) / kUsualAttackTime;
}

void CGameActor::ShootProjectile(std::uint32_t targetId, float delay) {
  CGameMode* mode = GetPlayedMode();
  if (!mode) return;
  const int job = GetEffectiveJob(), target = static_cast<int>(targetId);
  if (IsListed(kShootingJobs, job)) mode->ShootArrowEffect(m_pos, target, delay, job);
  if (IsListed(kFarStrikingJobs, job)) mode->CreateMandraAttack(target, job, 0);
}

void CGameActor::MakeCorpse() {
  CGameMode* mode = GetPlayedMode();
  if (!mode || !m_sprRes || !m_actRes) return;
  mode->CreateCorpse(m_pos, m_sprRes->GetName(), m_actRes->GetName(), m_baseAction, m_curMotion, m_roty);
}
