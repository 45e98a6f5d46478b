// Values of the character and its companions, and the windows that show them.
#include <utility>

#include "app/modes/mode.h"
#include "data/client_context.h"
#include "data/context/tell_window.h"
#include "game/game_mode.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

namespace {

bool IsGameRunning() { return CModeController::GetInstance().GetGameMode(); }

}  // namespace

void CClientContext::SetHp(int value) {
  if (std::exchange(m_hp, value) != value) RefreshBasicInfoWnd();
}

void CClientContext::SetMaxHp(int value) {
  if (std::exchange(m_maxHp, value) != value) RefreshBasicInfoWnd();
}

void CClientContext::SetSp(int value) {
  if (std::exchange(m_sp, value) != value) RefreshBasicInfoWnd();
}

void CClientContext::SetMaxSp(int value) {
  if (std::exchange(m_maxSp, value) != value) RefreshBasicInfoWnd();
}

void CClientContext::RefreshBasicInfoWnd() {
  if (!IsGameRunning()) return;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (windows.GetWindow(kWndBasicInfo)) {
    if (m_hp > m_maxHp || m_sp > m_maxSp) return;  // the other value of the pair is still to come
    RedrawWindow(kWndBasicInfo);
  }
  GetGameMode()->RefreshPlayerGauge();
}

void CClientContext::InvalidateAllWindows() { UIWindowMgr::GetInstance().RefreshAutoWindows(); }

void CClientContext::RefreshHomunInfoWnd() {
  if (IsGameRunning()) RedrawWindow(kWndHomunInfo);
}

void CClientContext::RefreshMerInfoWnd() {
  if (IsGameRunning()) RedrawWindow(kWndMerInfo);
}

void CClientContext::SetEquipWndFlag(int value) {
  m_cartState = value;
  TellWindow(kWndEquip, UM_REFRESH);
}

void CClientContext::SetJob(int job) {
  m_job = job;
  InvalidateAllWindows();
  OnJobChanged();
}

void CClientContext::OnJobChanged() {
  InitSkillTree();
  TellWindow(kWndNewSkillList, UM_REFRESH);
  TellWindow(kWndBasicInfo, UM_LAYOUT);  // the experience gauges go at a job's last level
}
