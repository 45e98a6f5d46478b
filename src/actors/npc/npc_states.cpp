// Which of his actions a person, a monster or a companion shows in each state.
#include <algorithm>

#include "actors/npc/npc.h"
#include "base/clock.h"
#include "base/random.h"
#include "data/client_context.h"
#include "effects/effect_id.h"
#include "game/game_mode.h"

namespace {

constexpr int kLooped = 0, kOnce = 1;  // how an action is played

void ClearMoveChoice(CClientContext::CompanionChoice& choice) {
  if (choice.isMoveSet) choice.x = choice.y = choice.isMoveSet = 0;
}

}  // namespace

void CNpc::SetState(int state, int /*endsPush*/) {
  constexpr int kLeastPortal = 10;
  if (state == -1 || (m_stateId == kStateDead && m_hasFreedId)) return;
  const int job = GetEffectiveJob();
  if (job == kPortalJob) {
    m_xSize = std::max(m_xSize, kLeastPortal);
    m_ySize = std::max(m_ySize, kLeastPortal);
    LightPortal();
  } else if (job >= 1000 || job == kFightingNpcJob) {
    LeaveState(true);
    if (!EnterCreatureState(state, job)) return;
  } else if (!IsArea(job)) {
    SetAction(0, 4, kLooped);
    ReportPosition();
  }
  UpdateCurAction();
  m_stateId = state;
  m_stateStartTick = NowMs();
}

bool CNpc::EnterCreatureState(int state, int job) {
  const bool isHuman = IsHuman(job);
  const bool canMove = m_bodyState != kBodyStone && m_bodyState != kBodyFrozen;
  switch (state) {
    case kStateStand:
      StartStanding(job);
      break;
    case kStateWalk:
      if (canMove) m_isMotionFreezed = 0;
      SetAction(8, isHuman ? 6 : 4, kLooped);
      ReportRemoval();
      break;
    case kStateAttack:
      if (canMove) m_isMotionFreezed = 0;
      StartAttack(job);
      break;
    case kStateDead:
      m_isSeqRange = m_isSeqList = m_isMotionFreezed = 0;
      BreakIce();
      m_isLieOnGround = 1;
      m_isPickable = 0;
      if (isHuman) {
        SetAction(64, 4, kOnce);
      } else {
        SetAction(32, 8, kOnce);
      }
      ReportRemoval();
      break;
    case kStatePushed:
      if (m_isSeqRange || m_isSeqList) return false;
      if (isHuman) {
        SetAction(48, 5, kOnce);
      } else if (m_curAction >= 40) {  // a performance goes on
        ProcessMotion();
        return false;
      } else {
        SetAction(24, 4, kOnce);
        ReportPosition();
      }
      break;
    case kStateSkill:
      if (m_objectType == kTypeMercenary) SetAction(16, 4, kOnce);
      if (m_objectType == kTypeHomun || m_objectType == kTypeElemental) SetAction(40, 4, kOnce);
      if (isHuman) SetAction(96, 6, kOnce);
      break;
    case kStateSleep:
      BreakIce();
      m_isLieOnGround = 0;
      m_isMotionFinished = m_isMotionFreezed = 1;
      SetAction(0, 8, kOnce);
      break;
  }
  return true;
}

void CNpc::StartStanding(int job) {
  m_isLieOnGround = 0;
  m_isPickable = 1;
  SetAction(0, 4, kLooped);
  if (m_petActKind != 0) {
    PerformAsPet(job);
  } else {
    if (m_stateId != kStateStand) m_standStartTick = NowMs();
    ClearMoveChoice(CClientContext::GetInstance().m_homunChoice);
    ClearMoveChoice(CClientContext::GetInstance().m_merChoice);
  }
  ReportPosition();
}

void CNpc::PerformAsPet(int job) {
  constexpr int kTalks[] = {7, 8, 9, 5};
  CClientContext& context = CClientContext::GetInstance();
  const bool isKnown = m_petActKind >= 1 && m_petActKind <= std::ssize(kTalks);
  const int number = isKnown ? m_petActKind - 1 : 0;
  SetAction(40 + 8 * number, 4, kOnce);
  m_petActKind = m_isMotionFinished = 0;
  CGameMode* mode = GetGameMode();
  if (!mode || !context.IsPetId(static_cast<int>(m_gid))) return;
  const int hunger = CClientContext::GetPetHungerGrade(context.m_petHunger);
  mode->SendMsg(MM_PET_ACT, isKnown ? context.MakePetTalkId(job, kTalks[number], hunger) : 0);
}

void CNpc::StartAttack(int job) {
  constexpr int kOneBlowHomun = 6052;
  if (m_objectType == kTypeHomun) {
    SetAction(job != kOneBlowHomun && GameRand() % 2 == 0 ? 48 : 16, 4, kOnce);
  } else {
    if (IsHuman(job)) {
      SetAction(80, 3, kOnce);
    } else {
      SetAction(16, 4, kOnce);
    }
  }
  m_attackMotion = static_cast<float>(FindAttackAction());
  ReportPosition();
  ShootProjectile(m_targetGid, m_motionSpeed * m_attackMotion);
}

void CNpc::BreakIce() {
  if (m_bodyState != kBodyFrozen) return;
  SendMsg(nullptr, AM_HIDE_FREEZE);
  SendMsg(nullptr, AM_SHOW_FREEZE_BREAK);
}
