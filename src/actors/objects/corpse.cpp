#include "actors/objects/corpse.h"

#include "base/clock.h"

CCorpse::CCorpse() {
  m_isLieOnGround = 1;
  m_stateStartTick = NowMs();
}

bool CCorpse::OnProcess() {
  const float age = GetElapsedFrames();
  m_curAction = m_baseAction + Get8Dir(m_roty);
  m_curMotion = GetMotionCount() - 1;
  SetAlpha(255 - age);
  return age < 255;
}
