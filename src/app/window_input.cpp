#include "app/window_input.h"

#include <algorithm>
#include <string>
#include <vector>

#include "app/app_window.h"
#include "app/client_info.h"
#include "app/language/language.h"
#include "app/movie.h"
#include "base/keys.h"
#include "data/client_context.h"
#include "platform/window/window.h"
#include "ui/messages.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

namespace {

using Kind = platform::Event::Kind;

constexpr int kCandidatesOnPage = 9, kKeyUsed = 3;
constexpr int kF4 = 0x73, kPrintScreen = 0x2C;

bool isComposing = false;

std::uint32_t GetKeyData(const platform::Event& event) { return static_cast<std::uint32_t>(event.scanCode) << 16 | 1; }

// A page of the input method's suggestions, and what Chinese players have typed for the next letter.
void UpdateInputWindows(CLanguage& language) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const int count = language.m_candidateCount, selection = language.m_candidateSelection;
  if (count == 0) {
    windows.DeleteWindow(kWndCandidate);
  } else if (UIWindow* window = windows.MakeWindow(kWndCandidate)) {
    const int start = selection / kCandidatesOnPage * kCandidatesOnPage;
    const int length = std::min(start + kCandidatesOnPage, count) - start;
    std::vector<std::string> texts;
    texts.reserve(kCandidatesOnPage);
    for (int i = 0; i < length; ++i) texts.push_back(language.GetCandidate(start + i));
    const CandidatePage page{selection - start, selection / kCandidatesOnPage + 1,
                             (count + kCandidatesOnPage - 1) / kCandidatesOnPage, length};
    window->SendMsg(nullptr, UM_IME_CANDIDATES, ToMsgArg(&texts), ToMsgArg(&page));
  }
  if (language.GetCompositionLength() == 0) {
    windows.DeleteWindow(kWndKeyStroke);
  } else if (UIWindow* window = windows.MakeWindow(kWndKeyStroke)) {
    window->Invalidate();
  }
}

// Those that write, and take back. Ctrl and V write what was copied.
bool IsLetterKey(int key) {
  constexpr int kFirstOnPad = 96, kLastOnPad = 111, kFirstSign = 186;
  if (platform::IsKeyDown(kKeyAlt)) return false;
  if (platform::IsKeyDown(kKeyCtrl)) return key == 'V';
  return key == kKeyBackspace || key == ' ' || (key >= '0' && key <= 'Z') ||
         (key >= kFirstOnPad && key <= kLastOnPad) || key >= kFirstSign;
}

// These only change what another key means.
bool IsModifierKey(int key) { return key >= kKeyShift && key < kKeyEsc; }

// Where the player has no place for it, a letter stops here.
bool MayGoOn(const platform::Event& event) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  switch (event.kind) {
    case Kind::KeyDown:
      if (IsModifierKey(event.key)) return true;
      return IsLetterKey(event.key) ? windows.TakeLetter() : windows.TakeCommandKey(event.key);
    case Kind::Char:
      return event.character < ' ' || !windows.m_keyToText || windows.TakeLetter();
    case Kind::HeldKey:
    case Kind::CompositionStart:
    case Kind::CompositionResult:
      return windows.TakeLetter();
    case Kind::CompositionChange:
      if (windows.TakeLetter()) return true;
      platform::CancelComposition();
      return false;
    default:
      return true;
  }
}

// Alt and a key.
void OnSystemKeyDown(const platform::Event& event) {
  const bool isUsed = UIWindowMgr::GetInstance().ProcessKeyDown(event.key, GetKeyData(event), !event.isRepeat);
  if (!isUsed && event.key == kF4) RequestQuit();
}

void OnKeyDown(const platform::Event& event) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const CClientContext& context = CClientContext::GetInstance();
  const std::uint32_t keyData = GetKeyData(event);
  if (CMovie::GetInstance().OnKeyDown(event.key) == 0) return;
  if (windows.ProcessKeyDown(event.key, keyData, !event.isRepeat)) return;
  if (!windows.m_keyToText) {
    windows.ResetChatInput();
    return;
  }
  if (windows.IsChatInputFocused() && g_serviceType != kServiceVietnam &&
      windows.LetterKeyShortcut(event.key, keyData)) {
    return;
  }
  UIWindow* edit = windows.GetFocusEdit();
  const bool isUsed = edit && edit->SendMsg(nullptr, UM_KEYDOWN, event.key, keyData) == kKeyUsed;
  if (CLanguage* language = GetLanguage(); language && !isUsed) language->OnKeyDown(event.key);
  if (context.m_isLetterKeyMode && !context.m_isLetterKeySuspended) windows.ResetChatInput();
}

// Where nobody types, a letter is a hot key all the same.
void OnHeldKeyDown(platform::Event event) {
  event.key = kKeyInputMethod;
  OnKeyDown(event);
}

}  // namespace

bool ProcessInputEvent(const platform::Event& event) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  CLanguage* language = GetLanguage();
  if (event.kind == Kind::CompositionStart) isComposing = true;
  if (event.kind == Kind::CompositionEnd) isComposing = false;
  // A letter beyond ASCII that was typed goes where the other letters go.
  if (event.kind == Kind::CompositionResult && !isComposing && !windows.m_keyToText) return true;
  if (!MayGoOn(event)) return true;
  if (language) language->FollowKeyboard(event.text);
  if (language && language->OnImeMessage(event)) {
    UpdateInputWindows(*language);
    if (event.kind == Kind::HeldKey) OnHeldKeyDown(event);
    return true;
  }
  switch (event.kind) {
    case Kind::KeyDown:
      if (event.key == kPrintScreen) return true;  // counts when it is let go
      if (event.isAlt) {
        OnSystemKeyDown(event);
      } else {
        OnKeyDown(event);
      }
      return true;
    case Kind::KeyUp:
      if (event.key == kPrintScreen) windows.ProcessKeyDown(event.key, GetKeyData(event), true);
      return true;
    case Kind::Char:
      if (language && windows.m_keyToText) language->OnChar(event.character);
      return true;
    default:
      return false;
  }
}
