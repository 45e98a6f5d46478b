#include "app/app_window.h"
#include "app/modes/mode.h"
#include "ui/window_mgr.h"

bool CMode::BeginFrame() {
  if (!m_loopCond || g_isQuitRequested) return false;
  if (m_nextState != -1 && !UIWindowMgr::GetInstance().m_modalWnd) {
    m_state = m_nextState;
    m_stateCnt = 0;
    m_nextState = -1;
    OnChangeState(m_state);
  }
  return true;
}
