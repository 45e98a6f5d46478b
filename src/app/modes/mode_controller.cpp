#include "app/app_window.h"
#include "app/modes/mode.h"
#include "app/service_page.h"
#include "game/game_mode.h"
#include "login/login_mode.h"

CModeController& CModeController::GetInstance() {
  static CModeController instance;
  return instance;
}

void CModeController::Run(int modeType, std::string_view name) {
  m_nextModeType = modeType;
  m_nextName = name;
  while (m_isRunning && !g_isQuitRequested) {
    EnterNextMode();
    m_mode->OnRun();
    LeaveMode();
  }
}

void CModeController::EnterMode(int modeType, std::string_view name) {
  m_modeType = modeType;
  m_name = name;
  m_mode = m_makers[m_modeType]();
  m_mode->OnInit(m_name);
}

void CModeController::LeaveMode() {
  m_mode->OnExit();
  m_mode.reset();
}

void CModeController::ChangeMode(int modeType, std::string_view name) {
  if (m_mode) m_mode->m_loopCond = 0;
  m_nextName = name;
  m_nextModeType = modeType;
}

void CModeController::Quit() {
  if (m_mode) m_mode->m_loopCond = 0;
  OpenServicePage();
  m_isRunning = 0;
}

CGameMode* CModeController::GetGameMode() const {
  return m_modeType == kGameMode ? reinterpret_cast<CGameMode*>(m_mode.get()) : nullptr;
}

CLoginMode* CModeController::GetLoginMode() const {
  return m_modeType == kLoginMode ? reinterpret_cast<CLoginMode*>(m_mode.get()) : nullptr;
}
