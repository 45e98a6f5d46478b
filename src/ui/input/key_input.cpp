#include <algorithm>

#include "app/modes/mode.h"
#include "app/modes/mode_messages.h"
#include "platform/window/window.h"
#include "ui/control_id.h"
#include "ui/input/keys.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

namespace {

bool IsHeld(int key) { return platform::IsKeyDown(key); }

// A key that makes another one mean something else.
int FindModifier(int key) {
  constexpr int kModifiers[] = {kKeyAlt, kKeyShift, kKeyCtrl, kKeyTab};
  const auto held = std::ranges::find_if(kModifiers, [=](int modifier) { return modifier != key && IsHeld(modifier); });
  return held != std::end(kModifiers) ? *held : 0;
}

}  // namespace

// Keys that type nothing.
bool UIWindowMgr::IsHotKeyWhileTyping(int key) {
  return key == kKeyTab || key == kKeyEnter || (key >= kKeyShift && key <= kKeyAlt) || key == kKeyCapsLock ||
         key == kKeyInsert || (key >= kKeyF1 && key <= kKeyF12);
}

UIWindowMgr::KeyState UIWindowMgr::ReadKeyState(int key, std::uint32_t keyData) {
  if (m_modalWnd && GetWindow(kWndHotKey)) return kForBox;
  if (key == kKeyInputMethod) {
    if (const auto letter = FindLetterKey(keyData)) key = letter->key;
  }
  m_lastKey = key;
  m_lastModifier = 0;
  if (key == kKeyEsc) return kEscape;
  const int modifier = m_lastModifier = FindModifier(key);
  if (!modifier) return key == kKeyTab || (key >= kKeyShift && key <= kKeyAlt) ? kModifierAlone : kMayBeHotKey;
  if (key == kKeyTab && modifier != kKeyCtrl) return kIgnored;
  if (modifier == kKeyTab && (key == kKeyAlt || key == kKeyShift)) return kIgnored;
  // The one that was pressed last is the modifier, too.
  const bool isSwapped = (key == kKeyAlt && (modifier == kKeyCtrl || modifier == kKeyShift)) ||
                         (key == kKeyCtrl && (modifier == kKeyTab || modifier == kKeyShift));
  if (isSwapped) std::swap(m_lastKey, m_lastModifier);
  return kMayBeHotKey;
}

// Whoever types keeps the letters and capitals; with Ctrl and Alt they are hot keys there too.
bool UIWindowMgr::MayBeHotKey() const {
  if (m_modalWnd) return false;
  const bool isCapital = m_lastModifier == kKeyShift && (m_chatInputShown || !IsHotKeyWhileTyping(m_lastKey));
  const bool isTyping = (!m_lastModifier || isCapital) && (m_chatInputShown || IsWindowEditFocused());
  return !isTyping || (!m_lastModifier && IsHotKeyWhileTyping(m_lastKey));
}

bool UIWindowMgr::ProcessKeyDown(int key, std::uint32_t keyData, bool isFirst) {
  m_keyToText = 1;
  if (!CModeController::GetInstance().GetGameMode()) {
    ProcessDefaultKey(key, isFirst);
    return false;
  }
  UIWindow* hotKeyWnd = GetWindow(kWndHotKey);
  if (hotKeyWnd || (!m_chatInputShown && !IsWindowEditFocused())) m_keyToText = 0;
  const KeyState state = ReadKeyState(key, keyData);
  if (hotKeyWnd && state != kForBox) {
    hotKeyWnd->SendMsg(nullptr, UM_HOTKEY, state);
    return false;
  }
  if (MayBeHotKey() && isFirst) {
    if (key == kKeyEnter && PressEnter()) return true;
    if (RunHotKeyBehavior(state)) {
      if (IsChatInputFocused() || IsWindowEditFocused()) m_keyToText = 0;
      return true;
    }
    if (key == kKeyEnter) return false;
  }
  ProcessDefaultKey(key, isFirst);
  return false;
}

// What keys do that no hot key has taken. While a box waits, only Enter and Esc do anything.
void UIWindowMgr::ProcessDefaultKey(int key, bool isFirst) {
  if (key == kKeyEnter && isFirst) PressEnter();
  if (key == kKeyEsc && isFirst) PressEscape();
  if (m_modalWnd) return;
  const auto press = [this](int id, int button) {
    const bool isOpen = GetWindow(id) != nullptr;
    Tell(id, UM_COMMAND, button);
    return isOpen;
  };
  switch (key) {
    case kKeyTab:
      if (IsHeld(kKeyCtrl)) break;
      if (FindModifier(key) || !(press(kWndQvMap, kCmdMapTab) || press(kWndNewSkillList, kCmdSkillTab))) {
        MoveFocus(IsHeld(kKeyShift));
      }
      break;
    case kKeyAlt:
      if (!FindModifier(key)) press(kWndQvMap, kCmdMapAlt);
      break;
    case kKeyPageUp:
    case kKeyPageDown:
      if (m_chatInputShown && IsChatInputFocused()) BroadcastMsg(key == kKeyPageUp ? UM_KEYPAGEUP : UM_KEYPAGEDOWN);
      break;
    case kKeyLeft:
      BroadcastMsg(UM_ARROWLEFT);
      break;
    case kKeyUp:
      BroadcastMsg(UM_ARROWUP);
      break;
    case kKeyRight:
      BroadcastMsg(UM_ARROWRIGHT);
      break;
    case kKeyDown:
      BroadcastMsg(UM_ARROWDOWN);
      break;
    case kKeyPrintScreen:
    case kKeyScrollLock:
      if (CMode* mode = CModeController::GetInstance().GetMode(); mode && isFirst) mode->SendMsg(MM_SCREENSHOT);
      break;
    default:
      break;
  }
}

// Tab goes round within a window.
void UIWindowMgr::MoveFocus(bool isBackwards) {
  if (!m_focusEdit) return FocusFirstEdit();
  if (isBackwards) return IsFirstFocusable(m_focusEdit) ? FocusLastSibling() : FocusPrev();
  return IsLastFocusable(m_focusEdit) ? FocusFirstSibling() : FocusNext();
}
