// A player's character from tick to tick, and his states.
#include "actors/pc/pc.h"

#include <algorithm>

#include "actors/actor/actor_scene.h"
#include "actors/objects/msg_effect.h"
#include "actors/pc/figure_scripts.h"
#include "base/clock.h"
#include "base/random.h"
#include "base/trunc_int.h"
#include "data/client_context.h"
#include "data/id_list.h"
#include "data/jobs/job_rules.h"
#include "data/jobs/player_sprite.h"
#include "game/game_mode.h"
#include "ui/signs/gage.h"
#include "world/view.h"
#include "world/world.h"

namespace {

constexpr int kSitAction = 16, kReadyAction = 32, kSkillAction = 96;
constexpr int kBowType = 11;

// They have one picture for a skill. So have the men of the posing jobs.
constexpr IdRange kOnePoseJobs[] = {4015, 4020, 4021, 4066, 4073};

}  // namespace

CPc::CPc() : m_scripts(FigureScripts::Share()) { m_isPc = 1; }

CPc::~CPc() { HideHpGauge(); }

void CPc::HideHpGauge() { CloseActorWindow(m_hpGauge); }

// ---- Each tick ----

bool CPc::OnProcess() {
  ProcessStatusTimers();
  ProcessDelayedMsgs();
  UpdateAttachedWindows();
  UpdateGaugePos();
  RecoverColor();
  return ProcessFigure();
}

bool CPc::ProcessFigure() {
  const bool isAlive = ProcessState();
  PlayMotionSounds();
  if (std::exchange(m_playEventSound, 0) && !m_eventSoundName.empty()) PlayWaveHere(m_eventSoundName);
  UpdateCostumeSprite(GetJobOverride() > 0);
  return isAlive;
}

void CPc::UpdateCostumeSprite(bool isOverridden) {
  if (!isOverridden || IsConcealed()) {
    if (CMsgEffect* costume = std::exchange(m_costumeSprite, {})) costume->SendMsg(this, AM_REMOVE);
  } else if (!m_costumeSprite) {
    m_costumeSprite = AttachSprite(kAttachCostume);
  }
}

bool CPc::ProcessState() {
  constexpr int kAimPause = 34;  // frames
  if (HasPassed(m_freezeEndTick + 1)) EndHeldPose();
  if (!UpdateVanish()) return false;
  switch (m_stateId) {
    case kStateAttack:
    case kStateSkill:
    case kStateBorrowedPose:
      ProcessMotion();
      if (m_isMotionFinished) SetState(kStateStand);
      break;
    case kStateDead:
      m_isSeqRange = m_isSeqList = m_isMotionFreezed = 0;
      [[fallthrough]];
    case kStateSit:
      ProcessMotion();
      break;
    case kStateAim:
      ProcessMotion();
      if (m_targetGid == 0 || TruncInt(GetElapsedFrames()) % kAimPause != 0) break;
      if (const CGameActor* target = CWorld::GetInstance()->FindActorById(m_targetGid))
        TurnTo(target->m_pos.x, target->m_pos.z);
      break;
    default:
      return CGameActor::ProcessState();
  }
  // A walk that follows measures its first step from here.
  m_lastProcessTick = NowMs();
  m_lastServerTime = CClientContext::GetInstance().GetServerTime();
  return true;
}

// ---- Entering a state ----

int CPc::GetPcStateAction(int state) const {
  constexpr IdRange kReadyInSkill[] = {14, 19, 20, 24, 4037, 4042, 4043, {4046, 4048}};
  if (state == kStateStand) return kReadyAction;
  if (state == kStateSit) return kSitAction;
  if (state == kStateAim) return kSkillAction;
  if (state != kStateSkill) return 0;
  const int job = GetEffectiveJob();
  if (IsPosingJob(job)) return m_sex == 1 ? kSkillAction : kReadyAction;
  return IsListed(kReadyInSkill, job) ? kReadyAction : kSkillAction;
}

void CPc::SetState(int state, int endsPush) {
  if (RefusesState(state)) return;
  LeaveState(endsPush);
  const int action = GetJobOverride() > 0 ? GetMonsterAction(state) : GetPcStateAction(state);
  switch (state) {
    case kStateStand:
      EnterStand(action, endsPush);
      break;
    case kStateWalk:
      ThawUnlessPetrified();
      m_headDir = 0;
      CGameActor::SetState(kStateWalk, endsPush);
      break;
    case kStateAttack:
    case kStateAttack2:
      EnterAttack(state, endsPush);
      break;
    case kStateSit:
      ReportPosition();
      SetAction(action, 4, 1);
      m_isMotionFinished = 1;
      m_curMotion = m_headDir;
      break;
    case kStateSkill:
      if (m_stateId == kStateSit) return;
      EnterSkill(action);
      break;
    case kStateAim:
      ReportPosition();
      SetAction(action, 6, 1);
      m_isMotionFinished = 1;
      break;
    default:
      return CGameActor::SetState(state, endsPush);
  }
  UpdateCurAction();
  m_stateId = state;
  m_stateStartTick = NowMs();
}

void CPc::ThawUnlessPetrified() {
  m_isCastPoseSet = 0;
  if (m_bodyState != kBodyStone && m_bodyState != kBodyFrozen) m_isMotionFreezed = 0;
}

void CPc::EnterStand(int action, int endsPush) {
  constexpr float kWidestView = 400;
  const bool wasFighting = m_stateId == kStateAttack || m_stateId == kStatePushed || m_stateId == kStateAim;
  CGameActor::SetState(kStateStand, endsPush);
  m_curMotion = m_headDir;
  if (wasFighting || m_petActKind != 0) SetAction(action, 4, 0);
  AllowItemUse();
  const CGameMode* mode = GetPlayedMode();
  if (mode && IsPlayer() && GetEffectiveJob() == kFarSightedJob)
    mode->m_view->m_destDistance = std::min(mode->m_view->m_destDistance, kWidestView);
}

void CPc::EnterAttack(int state, int endsPush) {
  const int job = GetEffectiveJob(), type = GetWeaponType(job, m_weapon);
  ThawUnlessPetrified();
  const bool isSecondMotion = state == kStateAttack && IsKickerJob(job)
                                  ? GameRand() % 10 < 7
                                  : CClientContext::IsSecondAttackMotion(job, m_sex, m_weapon);
  CGameActor::SetState(isSecondMotion ? kStateAttack2 : kStateAttack, endsPush);
  m_attackMotion = CClientContext::GetAttackMotionFactor(job, m_sex, type, isSecondMotion);
  if (state == kStateAttack ? type != kBowType : m_weapon != 13 && m_weapon != 14) return;
  GetGameMode()->ShootArrowEffect(m_pos, static_cast<int>(m_targetGid), m_attackMotion * m_motionSpeed, job);
  m_attackMotion += 8 / m_motionSpeed;  // the flight
}

void CPc::EnterSkill(int action) {
  const auto show = [this](int first, int last, int duration) {
    SetSeqStepTicks(4);
    SetMotionRange(kSkillAction, first, last, kSkillAction, last, true, duration, false);
  };
  const int job = GetEffectiveJob();
  SetAction(action, 6, 1);
  m_attackMotion = 6;
  if (job == 25) show(2, 5, 1000);
  if (job == 24) show(0, 3, 1000);
  if (IsListed(kOnePoseJobs, job) || (m_sex == 1 && IsPosingJob(job))) show(0, 0, 400);
}

// A bow is drawn as slowly as the server says.
void CPc::SetMotionSpeed(int attackMotionTime) {
  if (GetWeaponType(GetEffectiveJob(), m_weapon) != kBowType)
    attackMotionTime = std::min(attackMotionTime, kUsualAttackTime);
  m_modifyFactorOfMotion = static_cast<float>(attackMotionTime) / kUsualAttackTime;
}
