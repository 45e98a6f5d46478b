#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/rect.h"

// The one window of the client, its keyboard and what the desktop tells it.
namespace platform {

struct Event {
  enum class Kind {
    KeyDown,  // followed by the Char events of the same key
    KeyUp,
    Char,  // ASCII; backspace, tab, enter and escape too
    CompositionStart,
    CompositionChange,  // text: what the input method shows so far
    CompositionResult,  // text: what it has decided on; outside a composition a typed letter beyond ASCII
    CompositionEnd,
    HeldKey,  // key: one that the input method keeps for itself, before what it makes of it; few desktops tell
    CandidatesOpen,
    CandidatesChange,
    CandidatesClose,
    InputLanguage,  // value: language identifier of the keyboard
    FocusGained,
    FocusLost,
    Close,
    PointerMoved,  // x, y in client pixels
    PointerLeft,
  };
  Kind kind{};
  int key = 0;       // KeyDown, KeyUp, HeldKey: virtual key code (8, 13, 65, 112, 0xBA...)
  int scanCode = 0;  // PC set 1
  bool isRepeat = false, isAlt = false;
  std::uint8_t character = 0;
  std::string text;  // UTF-8, the candidates too
  int caret = 0;     // within the composition, in bytes
  std::vector<std::string> candidates;
  int selection = 0, pageSize = 0;
  int value = 0;
  int x = 0, y = 0;
};

struct WindowOptions {
  std::string title;   // UTF-8
  int x = -1, y = -1;  // negative: centred
  int width = 640, height = 480;
  bool isFullscreen = false;
  Size leastSize{};  // it opens smaller than wanted where the desktop has less room, but not smaller than this
};

bool OpenWindow(const WindowOptions& options);  // with its OpenGL context
const std::string& GetWindowFault();            // why it could not be opened; UTF-8
void CloseWindow();
bool HasWindow();
Size GetDesktopSize();
Rect GetWindowRect();      // the client area on the desktop
Point GetFramePosition();  // with title and frame: where the window opens again at the same place
// Where the frame belongs in the default framebuffer: all of it in a window; in full screen the largest place that
// keeps its shape. The frame is stretched there when it is copied. Rows may count from either side.
Rect GetPictureRect();

// The next thing that has happened; empty when nothing is left.
std::optional<Event> NextEvent();
void PushEvent(const Event& event);  // as if the desktop had sent it: for tests

void SwapBuffers(bool waitForBlank);
void MinimizeWindow();
bool IsIconified();
void ShowSystemCursor(bool isShown);

// Sampled at the moment of the call. Virtual key codes: 16 Shift, 17 Ctrl, 18 Alt, either side.
bool IsKeyDown(int key);
void HoldKey(int key, bool isDown);  // for tests

void CancelComposition();
void SetTextInputRect(const Rect& rect);  // the input method puts its list there

std::string GetClipboardText();  // UTF-8
bool SetClipboardText(const std::string& text);

// What the mouse has done since the last poll: at most one change a button, so that short clicks are not lost.
struct MouseSample {
  int x = 0, y = 0;  // the pointer, in client pixels
  int dx = 0, dy = 0;
  int wheel = 0;  // 120 a notch
  bool isLeftDown = false, isRightDown = false;
  // By another window, in the middle of whatever the buttons did: they count as never pressed.
  bool isTakenAway = false;
};
MouseSample PollMouse();
void SetMouseGrab(bool isRelative);                        // the pointer stays where it is and only motion counts
void HoldMouseButtons(bool isLeftDown, bool isRightDown);  // for tests
void PushMouse(const MouseSample& sample);                 // for tests: what the next poll gives

}  // namespace platform
