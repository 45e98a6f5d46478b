#include <algorithm>
#include <bitset>
#include <deque>
#include <utility>

#include "base/keys.h"
#include "platform/end_signals.h"
#include "platform/window/input_method.h"
#include "platform/window/key_codes.h"
#include "platform/window/sdl_window.h"
#include "platform/window/window.h"

namespace platform {

namespace {

// A quick chord is over before a slow frame reads it, so a key takes along what was held with it.
struct QueuedEvent : Event {
  QueuedEvent(Event event, std::optional<int> held = {}) : Event(std::move(event)), modifiers(held) {}
  std::optional<int> modifiers;
};

std::deque<QueuedEvent> events;
std::optional<int> eventModifiers;  // of the key that was handed out last
int lastKeyModifiers = 0;           // of the key that the next text comes from
std::bitset<256> heldKeys;          // by HoldKey
bool isComposing = false;
bool isCompositionShown = false;  // as the game knows it, which may have to catch up
bool isThirdLetter = false;
std::size_t heldKeyPlace = 0;  // before the texts that the input method makes of the key

void Add(Event::Kind kind, std::string text = {}, int caret = 0) {
  Event event;
  event.kind = kind;
  event.text = std::move(text);
  event.caret = caret;
  events.push_back(std::move(event));
}

void AddChar(std::uint8_t character) {
  Event event;
  event.kind = Event::Kind::Char;
  event.character = character;
  events.push_back(event);
}

KeyCode CodeOf(const SDL_Keysym& key) { return GetKeyCode(key.scancode, key.sym, key.mod & KMOD_NUM); }

// On many layouts the right Alt picks a third letter from a key. Then another letter comes along than the key's own.
void NoteThirdLetters(const SDL_Keysym& key) {
  SDL_Event next;
  const bool hasText = SDL_PeepEvents(&next, 1, SDL_PEEKEVENT, SDL_TEXTINPUT, SDL_TEXTINPUT) > 0;
  if (!(key.mod & KMOD_RALT))
    isThirdLetter = false;
  else if (hasText)
    isThirdLetter = SDL_tolower(next.text.text[0]) != key.sym;
}

// Alt turns a key into a command.
bool IsAltDown(int modifiers) { return (modifiers & KMOD_LALT) || ((modifiers & KMOD_RALT) && !isThirdLetter); }

void OnKey(const SDL_KeyboardEvent& key) {
  const KeyCode code = CodeOf(key.keysym);
  lastKeyModifiers = key.keysym.mod;
  if (!code.virtualKey) return;
  if (key.type == SDL_KEYDOWN) NoteThirdLetters(key.keysym);
  Event event;
  event.kind = key.type == SDL_KEYDOWN ? Event::Kind::KeyDown : Event::Kind::KeyUp;
  event.key = code.virtualKey;
  event.scanCode = code.scanCode;
  event.isRepeat = key.repeat != 0;
  event.isAlt = IsAltDown(key.keysym.mod) && !(key.keysym.mod & KMOD_CTRL);
  events.emplace_back(event, lastKeyModifiers);
  const bool isControl = code.virtualKey == kKeyBackspace || code.virtualKey == kKeyTab ||
                         code.virtualKey == kKeyEnter || code.virtualKey == kKeyEsc;
  if (key.type == SDL_KEYDOWN && isControl && !event.isAlt) AddChar(static_cast<std::uint8_t>(code.virtualKey));
}

void OfferKey(const SDL_SysWMmsg& message) {
  heldKeyPlace = events.size();
  OfferToInputMethod(message);
}

void OnHeldKey(const SDL_KeyboardEvent& key) {
  const KeyCode code = CodeOf(key.keysym);
  Event event;
  event.kind = Event::Kind::HeldKey;
  event.key = code.virtualKey;
  event.scanCode = code.scanCode;
  event.isRepeat = key.repeat != 0;
  const std::size_t place = std::min(heldKeyPlace, events.size());
  events.emplace(events.begin() + static_cast<std::ptrdiff_t>(place), event, key.keysym.mod);
}

// With Alt and Ctrl a key is a command, for which layouts without Latin letters give a letter all the same. It may also
// end a composition, whose text counts.
void OnTextOfKey(std::string_view text) {
  const bool isCommand = IsAltDown(lastKeyModifiers) || (lastKeyModifiers & KMOD_CTRL);
  if (!HasInputMethodTakenKey() && (isComposing || !isCommand)) OnText(text);
}

}  // namespace

void OnText(std::string_view text) {
  const bool isAscii = std::all_of(text.begin(), text.end(), [](char c) { return (c & 0x80) == 0; });
  if (isAscii && !isComposing) {
    for (const char c : text) AddChar(static_cast<std::uint8_t>(c));
    return;
  }
  Add(Event::Kind::CompositionResult, std::string(text));
  if (isComposing) Add(Event::Kind::CompositionEnd);
  isComposing = false;
}

void OnComposition(std::string_view text, int caretLetters) {
  if (text.empty()) {
    if (isComposing) Add(Event::Kind::CompositionEnd);
    isComposing = false;
    return;
  }
  if (!isComposing) Add(Event::Kind::CompositionStart);
  isComposing = true;
  std::size_t caret = 0;
  for (; caret < text.size(); ++caret) {
    const bool isLetterStart = (text[caret] & 0xC0) != 0x80;
    if (isLetterStart && caretLetters-- <= 0) break;
  }
  Add(Event::Kind::CompositionChange, std::string(text), static_cast<int>(caret));
}

namespace {

void OnPointer(int x, int y) {
  if (events.empty() || events.back().kind != Event::Kind::PointerMoved) Add(Event::Kind::PointerMoved);
  const Point point = ToClient(x, y);
  events.back().x = point.x;
  events.back().y = point.y;
}

void OnWindowEvent(int event) {
  switch (event) {
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      // Another window had it for a moment: that is no reason to leave the full screen.
      std::erase_if(events, [](const Event& event) { return event.kind == Event::Kind::FocusLost; });
      FocusInputMethod(true);
      return Add(Event::Kind::FocusGained);
    case SDL_WINDOWEVENT_FOCUS_LOST:
      FocusInputMethod(false);
      TakeMouseAway();
      return Add(Event::Kind::FocusLost);
    case SDL_WINDOWEVENT_LEAVE:
      return Add(Event::Kind::PointerLeft);
  }
}

void OnDesktopEvent(SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT:
      return Add(Event::Kind::Close);
    case SDL_WINDOWEVENT:
      return OnWindowEvent(event.window.event);
    case SDL_SYSWMEVENT:
      return OfferKey(*event.syswm.msg);
    case SDL_KEYDOWN:
      return HasInputMethodTakenKey() ? OnHeldKey(event.key) : OnKey(event.key);
    case SDL_KEYUP:
      return OnKey(event.key);
    case SDL_TEXTINPUT:
      return OnTextOfKey(event.text.text);
    case SDL_TEXTEDITING:
      return OnComposition(event.edit.text, event.edit.start);
    case SDL_TEXTEDITING_EXT:
      OnComposition(event.editExt.text, event.editExt.start);
      SDL_free(event.editExt.text);
      return;
    case SDL_MOUSEMOTION:
      OnPointer(event.motion.x, event.motion.y);
      return OnMouseEvent(event);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
    case SDL_MOUSEWHEEL:
      return OnMouseEvent(event);
  }
}

}  // namespace

void PumpDesktopEvents() {
  if (!GetSdlWindow()) return;
  if (TakeEndWish()) Add(Event::Kind::Close);
  SDL_Event event;
  while (SDL_PollEvent(&event)) OnDesktopEvent(event);
  PumpInputMethod();
}

std::optional<Event> NextEvent() {
  if (events.empty()) PumpDesktopEvents();
  eventModifiers = events.empty() ? std::nullopt : events.front().modifiers;
  if (events.empty()) return {};
  Event event = std::move(events.front());
  events.pop_front();
  // Not with its start: whoever begins to write may get his edit line only then.
  if (event.kind == Event::Kind::CompositionChange) isCompositionShown = true;
  if (event.kind == Event::Kind::CompositionEnd) isCompositionShown = false;
  return event;
}

void PushEvent(const Event& event) { events.push_back(event); }

bool IsKeyDown(int key) {
  if (key < 0 || key >= static_cast<int>(heldKeys.size())) return false;
  if (heldKeys[key]) return true;
  const int modifiers = eventModifiers.value_or(SDL_GetModState());
  if (key == kKeyShift) return modifiers & KMOD_SHIFT;
  if (key == kKeyCtrl) return modifiers & KMOD_CTRL;
  if (key == kKeyAlt) return IsAltDown(modifiers);
  if (!GetSdlWindow()) return false;
  int count = 0;
  const Uint8* keys = SDL_GetKeyboardState(&count);
  for (int i = 0; i < count; ++i) {
    const auto place = static_cast<SDL_Scancode>(i);
    if (keys[i] && GetKeyCode(i, SDL_GetKeyFromScancode(place), modifiers & KMOD_NUM).virtualKey == key) return true;
  }
  return false;
}

void HoldKey(int key, bool isDown) { heldKeys.set(key, isDown); }

void CancelComposition() {
  const auto isEnd = [](const Event& event) { return event.kind == Event::Kind::CompositionEnd; };
  const auto isText = [](const Event& event) {
    return event.kind == Event::Kind::CompositionChange || event.kind == Event::Kind::CompositionResult;
  };
  if (!isCompositionShown) return;
  if (std::ranges::none_of(events, isEnd)) {
    ResetInputMethod();
    if (GetSdlWindow()) {
      SDL_StopTextInput();  // resets SDL's own clients, which SDL_ClearComposition does only on some desktops
      SDL_StartTextInput();
    }
    OnComposition("", 0);
  }
  const auto end = std::ranges::find_if(events, isEnd);
  events.erase(std::remove_if(events.begin(), end, isText), end);
}

}  // namespace platform
