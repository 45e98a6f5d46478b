#include "app/client_info.h"
#include "app/language/language.h"
#include "ui/chat_wnd.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/window_mgr.h"

void UIWindowMgr::FocusChatEdit() {
  const auto* chat = Get<UIChatWnd>(kWndNewChat);
  GoOnIn(chat ? chat->GetInputEdit() : nullptr);
}

// What was begun there stays: the next letter doesn't replace it.
void UIWindowMgr::GoOnIn(UIWindow* line) {
  if (!CanTypeIn(line) || line == m_focusEdit) return;
  SetFocusEdit(line);
  CLanguage* language = GetLanguage();
  if (!language) return;
  const int end = static_cast<int>(language->GetText().size());
  language->SetSelection(end, end);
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
