// What a player types goes where he means it: where the caret is, and the letters before.
#include "app/client_info.h"
#include "app/language/language.h"
#include "base/clock.h"
#include "base/keys.h"
#include "ui/chat_wnd.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/window_mgr.h"

namespace {

constexpr std::uint32_t kPause = 1000;  // after which he has seen what has changed

}  // namespace

bool UIWindowMgr::HasCaret() const {
  const UIWindow* window = m_focusEdit ? m_focusEdit->GetRoot() : nullptr;
  return window && window->m_show && !IsGoing(window);
}

// ---- Letters and keys ----

// Somebody else has closed the window in which he was typing, or laid a box over it, and he can't know yet.
bool UIWindowMgr::IsWordCut() const {
  const bool isInWord = m_typing.isInWord && ElapsedMs(m_typing.time) < kPause;
  return isInWord && (!HasCaret() || !m_typing.field || *m_typing.field != m_focusEdit);
}

// The rest of a word that was cut short goes nowhere, until he pauses. Who writes where no caret is means the chat: its
// line goes on, or begins.
bool UIWindowMgr::TakeLetter() {
  const bool isCut = IsWordCut();
  m_typing.time = NowMs();
  if (isCut) return false;
  if (!HasCaret() && !m_modalWnd && !GetWindow(kWndHotKey)) FocusChatEdit();
  m_typing.field = GetPlaceOf(m_focusEdit);
  m_typing.isInWord = m_focusEdit || m_modalWnd;
  m_typing.isAtWork = m_focusEdit != nullptr;
  if (m_focusEdit) DeleteWindow(kWndComboBox);  // a list that was only looked at
  return true;
}

// Any other key ends the word. The Enter that belongs to one that was cut short would answer whatever lies there now,
// and while a map loads a line may only begin: nobody hears it.
bool UIWindowMgr::TakeCommandKey(int key) {
  const bool isCut = IsWordCut();
  m_typing.isInWord = false;
  if (key == kKeyEnter) {
    m_typing.isAtWork = IsTyping();  // without a line it answers something else
    m_typing.time = NowMs();
    return !isCut && !(GetWindow(kWndLoading) && m_chatInputShown);
  }
  m_typing.isAtWork = key == kKeyTab || (m_typing.isAtWork && key != kKeyEsc);
  if (m_focusEdit) m_typing.field = GetPlaceOf(m_focusEdit);  // a line may also be pasted, or brought back
  return true;
}

// He turns to what lies there: to his line again, or away from it. While a question is open, not just a list, he turns
// to nobody else. Behind the words of the talk may stand a person.
void UIWindowMgr::OnPress(UIWindow* hit) {
  m_typing.isInWord = false;
  const UIWindow* pressed = hit && !hit->IsPassThrough() ? hit->GetRoot() : nullptr;
  const UIWindow* question = FindWaitingWnd(nullptr);
  if (pressed && m_focusEdit && pressed == m_focusEdit->GetRoot()) {
    m_typing.isAtWork = true;
  } else if (!question || pressed == question || question->m_id == kWndComboBox) {
    m_typing.isAtWork = false;
  }
}

// Whatever is written there already, he goes on with it.
void UIWindowMgr::ClickIntoEdit(UIWindow* edit) {
  SetFocusEdit(edit);
  m_typing.field = GetPlaceOf(m_focusEdit);
  m_typing.isAtWork = true;
}

// ---- Who has the caret ----

// What a window offers when it opens isn't begun yet, nor is a line by a blank, with which he may have meant to go on
// in a talk. Beside the chat's line stands to whom it goes. Who has turned elsewhere isn't at it any more: a letter may
// be left in the chat, a search in its form.
bool UIWindowMgr::IsTyping() const {
  if (!m_typing.isAtWork || !HasCaret() || !m_typing.field) return false;
  const auto* chat = IsChatInputFocused() ? Get<UIChatWnd>(kWndNewChat) : nullptr;
  if (chat && m_focusEdit != chat->GetInputEdit() && chat->GetInputEdit()->GetTextSize() > 0) return true;
  return *m_typing.field == m_focusEdit && GetLanguage() &&
         GetLanguage()->GetDisplayText().find_first_not_of(' ') != std::string::npos;
}

// By a line, or between two: the next field of a form, the next words of a talk. In the chat only for a moment. Who has
// turned to a person with the mouse gives it to what that one asks, also when a line is left.
bool UIWindowMgr::IsCaretHeld() const {
  UIWindow* field = m_typing.field ? *m_typing.field : nullptr;
  const bool isAtWork = m_typing.isAtWork && field && HasCaret() && field->GetRoot() == m_focusEdit->GetRoot();
  return isAtWork && (!IsChatInputFocused() || IsTyping() || ElapsedMs(m_typing.time) < kPause);
}

// For what nobody has asked for, a stranger's whisper say: only from the chat's empty line. Where that is put away,
// letters are hot keys, of which it robs no fighter.
void UIWindowMgr::OfferFocus(UIWindow* edit) {
  const auto* chat = Get<UIChatWnd>(kWndNewChat);
  const UIEditCtrl* line = chat ? chat->GetInputEdit() : nullptr;
  const bool isNeeded = HasCaret() && (m_focusEdit != line || line->GetTextSize() > 0);
  if (m_modalWnd || isNeeded || IsCaretHeld() || (m_isServersTurn && m_inputLineToggle)) return;
  SetFocusEdit(edit);
}
