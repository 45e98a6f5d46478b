#include "app/modes/mode.h"

#include "app/app_window.h"
#include "app/modes/frame_timer.h"
#include "app/modes/mode_messages.h"
#include "base/clock.h"
#include "ui/window_mgr.h"

CMode::CMode() : m_balloonTime(NowMs()), m_cursorTime(m_balloonTime) {}

CMode::~CMode() = default;

MsgArg CMode::SendMsg(int message, MsgArg a, MsgArg, MsgArg, MsgArg) {
  if (message == MM_QUIT) CModeController::GetInstance().Quit();
  if (message == MM_SCREENSHOT) {
    m_screenShotReq = 1;
    if (a) m_screenShotName = FromMsgArg<const char>(a);
  }
  return 0;
}

bool CMode::BeginFrame() {
  if (!m_loopCond || g_isQuitRequested) return false;
  PaceFrame();
  if (m_nextState != -1 && !UIWindowMgr::GetInstance().m_modalWnd) {
    m_state = m_nextState;
    m_stateCnt = 0;
    m_nextState = -1;
    OnChangeState(m_state);
  }
  return true;
}
