// What a player types goes where he means it: where the caret is, and the letters before.
#include "app/client_info.h"
#include "app/language/language.h"
#include "base/clock.h"
#include "base/keys.h"
#include "ui/chat_wnd.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/window_mgr.h"

// A map that loads hides the chat, but not from who is writing there.
bool UIWindowMgr::HasCaret() const {
  const UIWindow* window = m_focusEdit ? m_focusEdit->GetRoot() : nullptr;
  return window && (window->m_show || GetWindow(kWndLoading)) && !IsGoing(window);
}

// Somebody else has closed the window in which he was typing, or laid a box over it, and he can't know yet.
bool UIWindowMgr::IsWordCut() const {
  constexpr std::uint32_t kPause = 1000;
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
  if (m_focusEdit) DeleteWindow(kWndComboBox);  // a list that was only looked at
  return true;
}

// Any other key ends the word. The Enter that belongs to one that was cut short would answer whatever lies there now,
// and while a map loads nobody hears a line.
bool UIWindowMgr::TakeCommandKey(int key) {
  const bool isCut = IsWordCut();
  m_typing.isInWord = false;
  if (key == kKeyEnter) return !isCut && !GetWindow(kWndLoading);
  if (m_focusEdit) m_typing.field = GetPlaceOf(m_focusEdit);  // a line may also be pasted, or brought back
  return true;
}

// What a window offers when it opens isn't begun yet.
bool UIWindowMgr::IsTyping() const {
  const bool isBegun = HasCaret() && m_typing.field && *m_typing.field == m_focusEdit;
  return isBegun && GetLanguage() && !GetLanguage()->GetDisplayText().empty();
}
