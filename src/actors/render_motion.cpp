// Which frame of which action an object shows.
#include <algorithm>

#include "actors/game_actor.h"
#include "actors/render_object.h"
#include "app/playback.h"
#include "base/clock.h"
#include "base/trunc_int.h"
#include "replay/replay_mgr.h"

namespace {

constexpr int kPlayOnce = 1;
constexpr int kEndStep = 4;  // of a motion list

// In this state every figure takes its frame counts from one file.
constexpr std::string_view kBorrowedFrames = "인간족\\몸통\\여\\아크비숍_여2.Act";

float GetReplayDelayScale() { return g_isReplayPlayback ? CReplayMgr::GetInstance().GetMotionDelayScale() : 1; }

float GetActionDelay(const CActRes* actions, int action) {
  constexpr float kUsualDelay = 4;
  return actions ? actions->GetDelay(action) : kUsualDelay;
}

}  // namespace

float CRenderObject::GetElapsedFrames() const { return static_cast<float>(ElapsedMs(m_stateStartTick)) / 24; }

void CRenderObject::ChangeMotionSpeed(float value) {
  const float frameLength = value * GetReplayDelayScale();
  if (frameLength > 0) m_motionSpeed = frameLength;
}

void CRenderObject::ScaleMotionSpeed(float factor) {
  ChangeMotionSpeed(GetActionDelay(m_actRes.get(), m_baseAction) * factor);
}

void CRenderObject::SetAction(int action, int /*speed*/, int motionType) {
  ChangeMotionSpeed(GetActionDelay(m_actRes.get(), action));
  if (m_motionSpeed < 1) ChangeMotionSpeed(1);
  ChangeMotionSpeed(m_modifyFactorOfMotion * m_motionSpeed);
  m_baseAction = m_curAction = action;
  m_loopCountOfAction = m_modifyFactorOfMotion = 1;
  m_curMotion = 0;
  m_isMotionFinished = 0;
  m_isSeqRange = m_isSeqList = 0;
  m_motionType = motionType;
}

void CRenderObject::ProcessMotion() {
  const int direction = Get8Dir(m_roty);
  m_curAction = m_baseAction + direction;
  const CActRes* actions =
      m_stateId == kStateBorrowedPose ? CResourceCache::GetInstance().Get<CActRes>(kBorrowedFrames) : m_actRes.get();
  if (!actions) return;
  if (m_isSeqList || m_isSeqRange) return ProcessSpecialMotion(direction);

  const int count = actions->GetMotionCount(m_curAction);
  if (m_isMotionFinished || m_isMotionFreezed) {
    m_curMotion = std::min(m_curMotion, count - 1);
    return;
  }
  const float frames = GetElapsedFrames() / m_motionSpeed, plays = frames / static_cast<float>(count);
  m_curMotion = TruncInt(frames) % count;
  if (m_motionType == kPlayOnce && plays >= 1) {
    m_curMotion = count - 1;
    if (plays >= m_loopCountOfAction) m_isMotionFinished = 1;
  }
}

void CRenderObject::SetMotionRange(int action, int first, int last, int endAction, int endMotion, bool isTimed,
                                   int duration, bool isRepeated) {
  m_seqAct = static_cast<std::uint8_t>(action);
  m_seqMotion = m_seqStep = static_cast<std::uint8_t>(first);
  m_seqLast = static_cast<std::uint8_t>(last);
  m_seqEndAct = static_cast<std::uint8_t>(endAction);
  m_seqEndMotion = static_cast<std::uint8_t>(endMotion);
  m_isSeqRange = 1;
  m_isSeqList = 0;
  StartSpecialMotion(isTimed, duration, isRepeated);
}

void CRenderObject::SetMotionList(const std::array<std::array<int, 2>, 4>& steps, int endAction, int endMotion,
                                  bool isTimed, int duration, bool isRepeated) {
  for (int step = 0; step <= kEndStep; ++step) {
    const auto [action, motion] = step < kEndStep ? steps[step] : std::array{endAction, endMotion};
    m_seqActs[step] = static_cast<std::uint8_t>(action);
    m_seqMotions[step] = static_cast<std::uint8_t>(motion);
  }
  m_seqAct = m_seqActs[0];
  m_seqMotion = m_seqMotions[0];
  m_seqStep = 0;
  m_seqLast = kEndStep;
  m_isSeqList = 1;
  m_isSeqRange = 0;
  StartSpecialMotion(isTimed, duration, isRepeated);
}

void CRenderObject::StartSpecialMotion(bool isTimed, int duration, bool isRepeated) {
  m_seqTimed = isTimed;
  m_seqRepeat = isRepeated;
  m_seqEnded = 0;
  m_seqTick = 1;
  m_seqEndTick = isTimed ? NowMs() + duration : 0;
}

void CRenderObject::SetSeqEndDelay(int milliseconds) { m_seqEndTick = NowMs() + milliseconds; }

void CRenderObject::ProcessSpecialMotion(int direction) {
  const bool isList = m_isSeqList;
  if (isList) {
    const int step = m_seqEnded ? kEndStep : m_seqStep;
    m_seqAct = m_seqActs[step];
    m_seqMotion = m_seqMotions[step];
  }
  const bool isRangeOver = !isList && m_seqEnded;
  m_baseAction = isRangeOver ? m_seqEndAct : m_seqAct;
  m_curAction = m_baseAction + direction;
  m_curMotion = isRangeOver ? m_seqEndMotion : m_seqMotion;

  const bool isTimeUp = m_seqTimed && HasPassed(m_seqEndTick);
  if (isTimeUp || (m_seqEnded && m_seqEndTick == 0)) {
    m_isSeqList = m_isSeqRange = 0;
    m_motionType = kPlayOnce;
  }
  if (isTimeUp) {
    m_seqEndTick = 0;
    m_isMotionFinished = 1;
  }
  if (!m_seqTimed) return;
  if (!m_seqEnded && m_seqTick % std::max<int>(m_seqStepTicks, 1) == 0) {
    if (isList) {
      StepMotionList();
    } else {
      StepMotionRange();
    }
  }
  ++m_seqTick;
}

void CRenderObject::StepMotionList() {
  if (m_seqStep < m_seqLast) {
    ++m_seqStep;
  } else if (m_seqRepeat) {
    m_seqStep = 0;
  } else {
    m_seqEnded = 1;
  }
}

// A repeated range without an end action swings to and fro: its end motion then marks the step back.
void CRenderObject::StepMotionRange() {
  const bool isSwinging = m_seqRepeat && m_seqEndAct == 0;
  if (isSwinging && m_seqEndMotion != 0) {
    --m_seqMotion;
    m_seqEndMotion = 0;
  } else {
    ++m_seqMotion;
  }
  if (m_seqMotion <= m_seqLast) return;
  if (isSwinging) {
    m_seqMotion = m_seqStep + 1;
    m_seqEndMotion = 1;
  } else if (m_seqRepeat) {
    m_seqMotion = m_seqStep;
  } else {
    m_seqMotion = m_seqLast;
    m_seqEnded = 1;
  }
}

void CRenderObject::PlayMotionSounds() {
  const int before = m_baseAction == m_oldBaseAction ? m_oldMotion : 0;
  m_oldMotion = m_curMotion;
  m_oldBaseAction = m_baseAction;
  if (!m_actRes || before == m_curMotion) return;
  const CActAction& motions = m_actRes->GetAction(m_curAction);
  const int count = static_cast<int>(motions.size());
  const auto play = [&](int first, int last) {
    for (int i = std::max(first, 0); i <= last && i < count; ++i) {
      const std::string& event = m_actRes->GetEventName(motions[i].event);
      if (event.find(".wav") != event.npos) PlayWaveHere(event);
    }
  };
  if (before < m_curMotion) return play(before + 1, m_curMotion);
  play(before + 1, count - 1);
  play(0, m_curMotion);
}
