#include <algorithm>

#include "app/playback.h"
#include "ui/chat_wnd.h"
#include "ui/control_id.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/frame_window.h"
#include "ui/window_mgr.h"

namespace {

bool HasEnterButton(const UIWindow& window) {
  const auto* frame = dynamic_cast<const UIFrameWnd*>(&window);
  return frame && frame->m_enterId != kNoControl;
}

bool HasField(const UIWindow& window) { return std::ranges::any_of(window.m_children, &UIWindow::CanFocus); }

void PassEnter(UIWindow& window) {
  window.RecordEditTexts();
  window.SendMsg(nullptr, UM_ENTER);
}

}  // namespace

UIWindow* UIWindowMgr::FindWaitingWnd(const UIWindow* begun) const {
  for (const WindowId id : {kWndQuit, kWndNpcEditDialog, kWndNpcTextEditDialog, kWndChoose, kWndSayDialog, kWndComboBox,
                            kWndChooseWarp, kWndMakeTargetList, kWndMakeTargetProcess}) {
    UIWindow* window = GetWindow(id);
    if (window && window->m_show && (!begun || window == begun || id == kWndComboBox)) return window;
  }
  return nullptr;
}

// Who has begun a line means that. Else the window that waits for an answer gets it; what was typed there goes into the
// recording first. True when somebody took the key.
bool UIWindowMgr::PressEnter() {
  if (g_isReplayPlayback) return false;
  if (m_modalWnd) {
    m_modalWnd->SendMsg(nullptr, UM_ENTER);
    return true;
  }
  if (m_focusEdit && m_focusEdit->GetRoot() == GetWindow(kWndItemDropCnt)) {
    PassEnter(*m_focusEdit->GetRoot());
    return true;
  }
  if (UIWindow* window = FindWaitingWnd(FindBegunWnd())) {
    if (window->m_id == kWndNpcEditDialog || window->m_id == kWndNpcTextEditDialog) window->RecordEditTexts();
    window->SendMsg(nullptr, UM_ENTER);
    return true;
  }
  if (m_focusEdit) {
    const UIWindow* root = m_focusEdit->GetRoot();
    const bool isInLine = IsChatInputFocused();
    // As it puts the chat's line away.
    if (m_inputLineToggle && IsTalk(m_focusEdit) && static_cast<UIEditCtrl*>(m_focusEdit)->GetTextSize() == 0) {
      LeaveTalk();
      return true;
    }
    if (root != GetWindow(kWndNewChat)) root->RecordEditTexts();
    m_focusEdit->SendMsg(nullptr, UM_ENTER);
    return !isInLine || !m_inputLineToggle;  // the hot key that closes the input line may follow
  }
  // Who has left a line that he had begun, by Esc say, goes back to it first.
  const auto* chat = Get<UIChatWnd>(kWndNewChat);
  if (chat && chat->m_show && m_chatInputShown && chat->GetInputEdit()->GetTextSize() > 0) {
    FocusChatEdit();
    return true;
  }
  // Of several questions the topmost: the player hasn't read what lies below. What is written somewhere goes only where
  // the caret is.
  const UIWindow* question = nullptr;
  ForEachWindow([&](const UIWindow* window) {
    if (window->m_show && HasEnterButton(*window) && !HasField(*window)) question = window;
  });
  ForEachWindow([=](UIWindow* window) {
    if (window->IsFrameWnd() && (window == question || !HasEnterButton(*window))) PassEnter(*window);
  });
  return false;
}
