#include "replay/replay_mgr.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

// The window that waits for an answer gets it; what was typed there goes into the recording first. True when somebody
// took the key.
bool UIWindowMgr::PressEnter() {
  if (g_isReplayPlayback) return false;
  if (m_modalWnd) {
    m_modalWnd->SendMsg(nullptr, UM_ENTER);
    return true;
  }
  for (const WindowId id : {kWndQuit, kWndNpcEditDialog, kWndNpcTextEditDialog, kWndChoose, kWndSayDialog, kWndComboBox,
                            kWndChooseWarp, kWndMakeTargetList, kWndMakeTargetProcess}) {
    UIWindow* window = GetWindow(id);
    if (!window) continue;
    if (id == kWndNpcEditDialog || id == kWndNpcTextEditDialog) window->RecordEditTexts();
    window->SendMsg(nullptr, UM_ENTER);
    return true;
  }
  if (m_focusEdit && !IsGoing(m_focusEdit->GetRoot())) {
    const UIWindow* root = m_focusEdit->GetRoot();
    const bool isChat = root == GetWindow(kWndNewChat);
    if (!isChat) root->RecordEditTexts();
    m_focusEdit->SendMsg(nullptr, UM_ENTER);
    return !isChat || !m_inputLineToggle;  // the hot key that closes the input line may follow
  }
  ForEachWindow([](UIWindow* window) {
    if (!window->IsFrameWnd()) return;
    window->RecordEditTexts();
    window->SendMsg(nullptr, UM_ENTER);
  });
  return false;
}
