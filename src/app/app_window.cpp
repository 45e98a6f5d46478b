#include "app/app_window.h"

#include <algorithm>

#include "app/modes/frame_timer.h"
#include "app/mouse_device.h"
#include "app/options.h"
#include "app/service_page.h"
#include "app/window_input.h"
#include "base/code_page.h"
#include "base/errors.h"
#include "platform/files.h"
#include "platform/window/window.h"

namespace {

using Kind = platform::Event::Kind;

constexpr Size kLeastInterface{640, 480};

bool isAppActive = true;

// Where the player left the window, when it still fits on the desktop there.
int ChoosePlace(int wanted, int desktop, int size) {
  const int middle = (desktop - size) / 2;
  if (wanted == -1 || wanted > desktop - size) wanted = middle;
  return std::max(wanted, 0);
}

void MoveCursor(int x, int y) {
  CMouseDevice& mouse = CMouseDevice::GetInstance();
  if (mouse.IsExclusive()) return;
  mouse.m_x = x;
  mouse.m_y = y;
}

void OnFocus(bool isGained) {
  ActivateApp(isGained);
  if (isGained) {
    ResetFrameTimer();
    g_isRedrawRequested = 1;
  } else if (g_options.isFullscreen) {
    platform::MinimizeWindow();
  }
}

void ProcessEvent(const platform::Event& event) {
  if (ProcessInputEvent(event)) return;
  switch (event.kind) {
    case Kind::FocusGained:
      return OnFocus(true);
    case Kind::FocusLost:
      return OnFocus(false);
    case Kind::Close:
      return RequestQuit();
    case Kind::PointerMoved:
      return MoveCursor(event.x, event.y);
    case Kind::PointerLeft:
      return MoveCursor(-100, -100);  // the game's cursor isn't drawn while the desktop shows its own
    default:
      return;
  }
}

}  // namespace

bool CreateMainWindow() {
  const Size desktop = platform::GetDesktopSize();
  const bool isFullscreen = g_options.isFullscreen != 0;
  const int width = isFullscreen ? g_options.width : g_windowWidth;
  const int height = isFullscreen ? g_options.height : g_windowHeight;
  const bool isOpen = platform::OpenWindow({.title = "Quorvane",
                                            .x = ChoosePlace(g_options.windowX, desktop.width, width),
                                            .y = ChoosePlace(g_options.windowY, desktop.height, height),
                                            .width = width,
                                            .height = height,
                                            .isFullscreen = isFullscreen,
                                            .leastSize = kLeastInterface});
  if (!isOpen) {
    ShowBox("Window Creation Failed\n" + FromUtf8(platform::GetWindowFault()), "ERROR");
    return false;
  }
  platform::ShowSystemCursor(false);
  g_programFolder = platform::CurrentFolder();
  return true;
}

void DestroyMainWindow() {
  ShowQueuedBoxes();
  while (platform::NextEvent()) {  // nobody is left to answer them
  }
  platform::CloseWindow();
}

int ProcessMessages() {
  ShowQueuedBoxes();
  while (const std::optional<platform::Event> event = platform::NextEvent()) ProcessEvent(*event);
  return 0;
}

void ActivateApp(bool isActive) {
  isAppActive = isActive;
  CMouseDevice::GetInstance().SetAcquire(isActive);
}

bool IsAppActive() { return isAppActive; }

void RequestQuit() {
  g_isQuitRequested = 1;
  OpenServicePage();
}
