#include "app/modes/mode.h"

#include "base/clock.h"

CMode::CMode() : m_balloonTime(NowMs()), m_cursorTime(m_balloonTime) {}

CMode::~CMode() = default;

MsgArg CMode::SendMsg(int message, MsgArg a, MsgArg, MsgArg, MsgArg) {
  if (message == kQuit) CModeController::GetInstance().Quit();
  if (message == kScreenShot) {
    m_screenShotReq = 1;
    if (a) m_screenShotName = FromMsgArg<const char>(a);
  }
  return 0;
}
