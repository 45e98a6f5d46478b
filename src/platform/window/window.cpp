#include "platform/window/window.h"

#include <SDL_syswm.h>

#include <algorithm>
#include <cstdlib>
#include <optional>
#include <string>
#include <string_view>

#include "base/log.h"
#include "base/text.h"
#include "platform/window/input_method.h"
#include "platform/window/sdl_window.h"

namespace platform {

namespace {

SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;
Size size;
int swapInterval = -1;
bool hasVideo = false;
std::string fault;

// The player's session has ended. Nothing can be drawn or taken down any more, in the middle of whatever ran.
int EndWithoutDisplay(Display* /*display*/) {
  LogLine("The display is gone");
  std::_Exit(1);
}

// Unless told otherwise, the library ends the program in the middle of a frame.
int LogDisplayError(Display* /*display*/, XErrorEvent* error) {
  LogOnce(FormatToString("The display refused request %d.%d: error %d", int{error->request_code},
                         int{error->minor_code}, int{error->error_code}));
  return 0;
}

// A variable of the environment that has another value for a while.
class Disguise {
 public:
  Disguise(const char* name, const char* value) : name_(name) {
    if (const char* old = std::getenv(name)) old_ = old;
    setenv(name, value, 1);
  }
  ~Disguise() {
    if (old_) {
      setenv(name_, old_->c_str(), 1);
    } else {
      unsetenv(name_);
    }
  }
  Disguise(const Disguise&) = delete;

 private:
  const char* name_;
  std::optional<std::string> old_;
};

// SDL has no switch for its own clients of input methods: it is sent to where nobody listens.
bool StartX11() {
  const Disguise driver("SDL_VIDEODRIVER", "x11"), module("SDL_IM_MODULE", "none"),
      address("IBUS_ADDRESS", "/dev/null");
  return SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
}

bool HoldVideo() {
  if (!hasVideo) hasVideo = StartVideo();
  return hasVideo;
}

// Wayland tells nobody how much room there is, but gives all of it to a window that fills the desktop. This one is
// never drawn, and so never seen.
void AskWaylandForRoom(SDL_Rect& room) {
  SDL_Window* probe = SDL_CreateWindow("", 0, 0, 1, 1, SDL_WINDOW_RESIZABLE);
  SDL_MaximizeWindow(probe);
  int width = 1, height = 1;
  for (int rests = 50; rests > 0 && height <= 1; --rests) {
    SDL_Delay(10);
    SDL_PumpEvents();
    SDL_GetWindowSize(probe, &width, &height);
  }
  SDL_DestroyWindow(probe);
  if (height > 1) room = {0, 0, width, height};
}

bool HasWindowManager() {
  SDL_SysWMinfo info;
  SDL_VERSION(&info.version);
  if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11) return false;
  XWindowAttributes desktop{};
  XGetWindowAttributes(info.info.x11.display, DefaultRootWindow(info.info.x11.display), &desktop);
  return desktop.all_event_masks & SubstructureRedirectMask;
}

// The window's frame needs some of the room. Some window managers take a moment to make it. Who doesn't tell its size
// after a second, as Wayland's compositors, doesn't tell of panels either.
void LeaveRoomForFrame(SDL_Rect& room) {
  constexpr int kUsualTitleAndPanel = 64;
  if (!HasWindowManager()) return;
  int top = 0, left = 0, bottom = 0, right = 0;
  for (int rests = 100; rests > 0 && top == 0; --rests) {
    SDL_PumpEvents();
    SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
    if (top == 0) SDL_Delay(10);
  }
  if (top == 0) top = kUsualTitleAndPanel;
  room = {room.x + left, room.y + top, room.w - left - right, room.h - top - bottom};
}

// No panel hides any of the picture.
void FitToDesktop(const Size& least) {
  SDL_Rect room{};
  if (SDL_GetDisplayUsableBounds(std::max(SDL_GetWindowDisplayIndex(window), 0), &room) != 0) return;
  if (SDL_GetCurrentVideoDriver() == std::string_view("wayland")) {
    AskWaylandForRoom(room);
  } else {
    LeaveRoomForFrame(room);
  }
  const Size wanted = size;
  size = {std::min(wanted.width, std::max(room.w, least.width)),
          std::min(wanted.height, std::max(room.h, least.height))};
  if (size != wanted) SDL_SetWindowSize(window, size.width, size.height);
  Point place;
  SDL_GetWindowPosition(window, &place.x, &place.y);
  const Point seen{std::max(std::min(place.x, room.x + room.w - size.width), room.x),
                   std::max(std::min(place.y, room.y + room.h - size.height), room.y)};
  if (seen != place) SDL_SetWindowPosition(window, seen.x, seen.y);
  SDL_PumpEvents();
  SDL_GetWindowSize(window, &size.width, &size.height);  // a tiling desktop gives what it likes
}

bool Fail(const char* what) {
  fault = std::string(what) + ": " + SDL_GetError();
  LogLine(fault);
  CloseWindow();
  return false;
}

}  // namespace

SDL_Window* GetSdlWindow() { return window; }

bool StartVideo() {
  // SDL tries X11 first too, unless it is told otherwise.
  const char* const wanted = std::getenv("SDL_VIDEODRIVER");
  const bool mayBeX11 = !SDL_WasInit(SDL_INIT_VIDEO) && (!wanted || std::string_view(wanted) == "x11");
  const bool isX11 = mayBeX11 && StartX11();
  const bool isStarted = isX11 || SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
  XSetErrorHandler(LogDisplayError);
  XSetIOErrorHandler(EndWithoutDisplay);
  if (isX11) {
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
    ConnectInputMethod();
  }
  return isStarted;
}

bool HasScreen() {
  const std::string_view driver = SDL_GetCurrentVideoDriver();
  return driver != "offscreen" && driver != "dummy";
}

bool OpenWindow(const WindowOptions& options) {
  if (window) CloseWindow();
  SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
  SDL_SetHint(SDL_HINT_VIDEO_MINIMIZE_ON_FOCUS_LOSS, "0");  // the game decides
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  if (!HoldVideo()) return Fail("No display");
  // Finding no desktop, SDL would let the game run unseen. That is only for who asks for it.
  if (!HasScreen() && !std::getenv("SDL_VIDEODRIVER")) {
    SDL_SetError("neither X11 nor Wayland answers");
    return Fail("No desktop");
  }

  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
  const int x = options.x < 0 ? SDL_WINDOWPOS_CENTERED : options.x;
  const int y = options.y < 0 ? SDL_WINDOWPOS_CENTERED : options.y;
  const Uint32 flags = SDL_WINDOW_OPENGL | (options.isFullscreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
  size = {options.width, options.height};
  window = SDL_CreateWindow(options.title.c_str(), x, y, size.width, size.height, flags);
  if (!window) return Fail("No window");
  if (!options.isFullscreen && HasScreen()) FitToDesktop(options.leastSize);
  context = SDL_GL_CreateContext(window);
  if (!context) return Fail("No OpenGL 3.3");
  swapInterval = -1;
  SDL_StartTextInput();
  return true;
}

void CloseWindow() {
  if (context) SDL_GL_DeleteContext(context);
  if (window) SDL_DestroyWindow(window);
  context = nullptr;
  window = nullptr;
  if (hasVideo) SDL_QuitSubSystem(SDL_INIT_VIDEO);
  hasVideo = false;
}

const std::string& GetWindowFault() { return fault; }

bool HasWindow() { return window != nullptr; }

Size GetDesktopSize() {
  SDL_DisplayMode mode{};
  if (HoldVideo()) SDL_GetDesktopDisplayMode(0, &mode);
  return {mode.w, mode.h};
}

Rect GetWindowRect() {
  if (!window) return {};
  Rect rect;
  int width = 0, height = 0;
  SDL_GetWindowPosition(window, &rect.left, &rect.top);
  SDL_GetWindowSize(window, &width, &height);
  rect.right = rect.left + width;
  rect.bottom = rect.top + height;
  return rect;
}

Point GetFramePosition() {
  const Rect rect = GetWindowRect();
  int top = 0, left = 0;
  if (window) SDL_GetWindowBordersSize(window, &top, &left, nullptr, nullptr);
  return {rect.left - left, rect.top - top};
}

Rect GetPictureRect() {
  if (!window || size.width <= 0 || size.height <= 0) return {};
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(window, &width, &height);
  const int pictureWidth = std::min(width, height * size.width / size.height);
  const int pictureHeight = std::min(height, width * size.height / size.width);
  const int left = (width - pictureWidth) / 2, top = (height - pictureHeight) / 2;
  return {left, top, left + pictureWidth, top + pictureHeight};
}

Point ToClient(int x, int y) {
  const Rect picture = GetPictureRect();
  if (picture.Width() <= 0 || picture.Height() <= 0) return {x, y};
  return {(x - picture.left) * size.width / picture.Width(), (y - picture.top) * size.height / picture.Height()};
}

void SwapBuffers(bool waitForBlank) {
  if (!window) return;
  if (swapInterval != waitForBlank) SDL_GL_SetSwapInterval(swapInterval = waitForBlank);
  SDL_GL_SwapWindow(window);
}

void MinimizeWindow() {
  if (window) SDL_MinimizeWindow(window);
}

bool IsIconified() { return window && (SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED); }

void ShowSystemCursor(bool isShown) {
  if (window) SDL_ShowCursor(isShown ? SDL_ENABLE : SDL_DISABLE);
}

void SetTextInputRect(const Rect& rect) {
  if (!window || size.width <= 0 || size.height <= 0) return;
  const Rect picture = GetPictureRect();
  const SDL_Rect place = {picture.left + rect.left * picture.Width() / size.width,
                          picture.top + rect.top * picture.Height() / size.height,
                          rect.Width() * picture.Width() / size.width, rect.Height() * picture.Height() / size.height};
  SDL_SetTextInputRect(&place);
  const Rect client = GetWindowRect();
  PlaceInputMethod({client.left + place.x, client.top + place.y, place.w, place.h});
}

std::string GetClipboardText() {
  if (!window) return {};
  char* text = SDL_GetClipboardText();
  std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

bool SetClipboardText(const std::string& text) { return window && SDL_SetClipboardText(text.c_str()) == 0; }

}  // namespace platform
