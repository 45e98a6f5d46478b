#include "ui/chat_wnd.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/window_mgr.h"

// While its line is away the keys are hot keys.
void UIWindowMgr::FocusChatEdit() {
  const auto* chat = Get<UIChatWnd>(kWndNewChat);
  const bool canType = chat && chat->m_show && chat->GetInputEdit()->CanFocus();
  SetFocusEdit(canType ? chat->GetInputEdit() : nullptr);
}

bool UIWindowMgr::IsChatInputFocused() const {
  const auto* chat = m_focusEdit ? Get<UIChatWnd>(kWndNewChat) : nullptr;
  return chat && (m_focusEdit == chat->GetInputEdit() || m_focusEdit == chat->GetWhisperNameBox());
}

// Letters that were typed while they stand for shortcuts are taken back out of the edit line.
void UIWindowMgr::ResetChatInput() {
  if (!IsChatInputFocused()) return;
  const auto* chat = Get<UIChatWnd>(kWndNewChat);
  if (m_focusEdit == chat->GetInputEdit()) {
    chat->GetInputEdit()->SetText("");
  } else {
    UIEditCtrl* names = chat->GetWhisperNameBox();
    names->SetText(names->GetText());
  }
}
