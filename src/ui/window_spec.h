#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "base/rect.h"
#include "ui/messages.h"
#include "ui/window_id.h"
#include "ui/wnd_info.h"

class UIWindow;

// How UIWindowMgr makes and closes the window of an id. Each window's row stands beside its class; the rooms hand
// their rows over at start-up (AddWindowSpec). An id without a row makes nothing.
//
//   {.id = kWndItem, .make = New<UIItemWnd>, .place = PlaceAt(0, 120), .info = kItemInfo, .flags = kSnaps | kSetsShow}
struct WindowSpec {
  enum Flag : std::uint32_t {
    kAlwaysNew = 1,      // a new window each time
    kRefuseIfOpen = 2,   // nothing while there is one
    kKeepsShow = 4,      // an open one stays shown or hidden as it is
    kHidden = 8,         // made and found again hidden
    kSnaps = 16,         // moves with the anchor when it touches it
    kAnchor = 32,        // the window that they move with
    kSetsShow = 64,      // open again next time: WndInfo::show
    kScripted = 128,     // size and place come from the scripts
    kBottom = 256,       // below all other frames, above the signs over actors
    kClosesItself = 512  // DeleteWindow leaves it alone
  };
  WindowId id{};
  std::function<UIWindow*()> make{};
  Size size{280, 120};
  std::function<Size(Size screen)> chooseSize{};           // in place of size
  std::function<Point(Size screen, Size window)> place{};  // none: stays at (0, 0) or its record's place
  WndInfoId info = kNoWndInfo;                             // its layout record, handed over when it is made
  int infoMessage = UM_SETINFO;
  std::uint32_t flags = 0;
  std::vector<WindowId> closeWhenMade{};         // before it's made or shown again
  std::vector<WindowId> closeFirst{};            // before it closes, and also when it isn't open
  std::vector<WindowId> closeAfter{};            // with it
  std::function<bool()> mayOpen{};               // none: always
  std::function<void(UIWindow*)> afterMake{};    // also when an open one is shown again
  std::function<void(UIWindow*)> beforeClose{};  // by DeleteWindow
  std::function<void()> afterClose{};
  // Draws onto the frame before the window's picture, or in place of it: then true.
  std::function<bool(UIWindow*)> drawOnFrame{};
  // Ids that stand for other windows have only these two.
  std::function<UIWindow*()> makeOther{};
  std::function<bool()> closeOther{};
};

void AddWindowSpec(const WindowSpec& spec);

// New<UICreateGuildWnd, 1> hands the 1 to the constructor.
template <class T, auto... kArgs>
UIWindow* New() {
  return new T(kArgs...);
}

// Places that many windows share.
Point PlaceDialog(Size screen, Size window);     // 185, 300 of 640 x 480
Point PlaceLowDialog(Size screen, Size window);  // 200, 200
Point PlaceCentre(Size screen, Size window);
std::function<Point(Size, Size)> PlaceAt(int x, int y);
// Places on a screen of 640 x 480. On a larger one x keeps its distance from the middle; y is scaled, or does as x.
std::function<Point(Size, Size)> PlaceScaled(int x, int y, int dy = 0);
std::function<Point(Size, Size)> PlaceShifted(int x, int y);
std::function<Point(Size, Size)> PlaceFromRight(int right, int y);
Point PlaceKeypad(Size screen, Size window);  // elsewhere each time, so that nobody learns where the digits lie
