#include <algorithm>
#include <bitset>
#include <deque>

#include "base/code_page.h"
#include "platform/key_codes.h"
#include "platform/sdl_window.h"
#include "platform/window.h"

namespace platform {

namespace {

std::deque<Event> events;
std::bitset<256> heldKeys;  // by HoldKey
bool isComposing = false;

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

// Alt turns a key into a command. The right one with Ctrl, or as AltGr, picks a third letter instead.
bool IsCommand(int modifiers) { return (modifiers & KMOD_ALT) && !(modifiers & (KMOD_CTRL | KMOD_MODE)); }

void OnKey(const SDL_KeyboardEvent& key) {
  const KeyCode code = CodeOf(key.keysym);
  if (!code.virtualKey) return;
  Event event;
  event.kind = key.type == SDL_KEYDOWN ? Event::Kind::KeyDown : Event::Kind::KeyUp;
  event.key = code.virtualKey;
  event.scanCode = code.scanCode;
  event.isRepeat = key.repeat != 0;
  event.isAlt = IsCommand(key.keysym.mod);
  events.push_back(event);
  const bool isControl = code.virtualKey == 8 || code.virtualKey == 9 || code.virtualKey == 13 || code.virtualKey == 27;
  if (key.type == SDL_KEYDOWN && isControl && !event.isAlt) AddChar(static_cast<std::uint8_t>(code.virtualKey));
}

void OnText(const char* utf8) {
  if (SDL_GetModState() & KMOD_LALT) return;
  const std::string text = FromUtf8(utf8);
  const bool isTyped = !isComposing && std::none_of(text.begin(), text.end(), [](char c) {
    return IsLeadByte(g_codePage, static_cast<unsigned char>(c));
  });
  if (isTyped) {
    for (const char c : text) AddChar(static_cast<std::uint8_t>(c));
    return;
  }
  Add(Event::Kind::CompositionResult, text);
  if (isComposing) Add(Event::Kind::CompositionEnd);
  isComposing = false;
}

void OnComposition(const char* utf8, int caretLetters) {
  const std::string_view text = utf8;
  if (text.empty()) {
    if (isComposing) Add(Event::Kind::CompositionEnd);
    isComposing = false;
    return;
  }
  if (!isComposing) Add(Event::Kind::CompositionStart);
  isComposing = true;
  std::size_t end = 0;
  for (; end < text.size(); ++end) {
    const bool isLetterStart = (text[end] & 0xC0) != 0x80;
    if (isLetterStart && caretLetters-- <= 0) break;
  }
  Add(Event::Kind::CompositionChange, FromUtf8(text), static_cast<int>(FromUtf8(text.substr(0, end)).size()));
}

void OnPointer(int x, int y) {
  if (events.empty() || events.back().kind != Event::Kind::PointerMoved) Add(Event::Kind::PointerMoved);
  const Point point = ToClient(x, y);
  events.back().x = point.x;
  events.back().y = point.y;
}

void OnWindowEvent(int event) {
  switch (event) {
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      return Add(Event::Kind::FocusGained);
    case SDL_WINDOWEVENT_FOCUS_LOST:
      ReleaseMouseButtons();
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
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      return OnKey(event.key);
    case SDL_TEXTINPUT:
      return OnText(event.text.text);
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
  SDL_Event event;
  while (SDL_PollEvent(&event)) OnDesktopEvent(event);
}

std::optional<Event> NextEvent() {
  if (events.empty()) PumpDesktopEvents();
  if (events.empty()) return {};
  Event event = std::move(events.front());
  events.pop_front();
  return event;
}

void PushEvent(const Event& event) { events.push_back(event); }

bool IsKeyDown(int key) {
  if (key < 0 || key >= static_cast<int>(heldKeys.size())) return false;
  if (heldKeys[key]) return true;
  const SDL_Keymod modifiers = SDL_GetModState();
  if (key == 16) return modifiers & KMOD_SHIFT;
  if (key == 17) return modifiers & KMOD_CTRL;
  if (key == 18) return modifiers & KMOD_ALT;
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
  if (GetSdlWindow()) {
    SDL_StopTextInput();  // resets the input method, which SDL_ClearComposition does only on some desktops
    SDL_StartTextInput();
  }
  if (isComposing) Add(Event::Kind::CompositionEnd);
  isComposing = false;
}

}  // namespace platform
