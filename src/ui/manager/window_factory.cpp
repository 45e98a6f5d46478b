#include <algorithm>
#include <cstdint>

#include "app/playback.h"
#include "base/random.h"
#include "data/client_context.h"
#include "ui/control_id.h"
#include "ui/frame_window.h"
#include "ui/manager/snap_mgr.h"
#include "ui/window_mgr.h"

namespace {

constexpr Size kScriptScreen{1024, 768};  // what the scripts measure in
constexpr int kGripWidth = 32;

bool Has(const WindowSpec& spec, WindowSpec::Flag flag) { return (spec.flags & flag) != 0; }

}  // namespace

// ---- Places ----

Point PlaceDialog(Size screen, Size /*window*/) { return {185 + (screen.width - 640) / 2, 300 * screen.height / 480}; }

Point PlaceLowDialog(Size screen, Size /*window*/) {
  return {200 + (screen.width - 640) / 2, 200 * screen.height / 480};
}

Point PlaceCentre(Size screen, Size window) {
  return {(screen.width - window.width) / 2, (screen.height - window.height) / 2};
}

std::function<Point(Size, Size)> PlaceAt(int x, int y) {
  return [=](Size, Size) { return Point{x, y}; };
}

std::function<Point(Size, Size)> PlaceScaled(int x, int y, int dy) {
  return [=](Size screen, Size) { return Point{x + (screen.width - 640) / 2, y * screen.height / 480 + dy}; };
}

std::function<Point(Size, Size)> PlaceShifted(int x, int y) {
  return [=](Size screen, Size) { return Point{x + (screen.width - 640) / 2, y + (screen.height - 480) / 2}; };
}

std::function<Point(Size, Size)> PlaceFromRight(int right, int y) {
  return [=](Size screen, Size) { return Point{screen.width - right, y}; };
}

// Anywhere in the lower right quarter of what the keypad leaves free. The player has to find it anew.
Point PlaceKeypad(Size screen, Size window) {
  const int width = screen.width - window.width, height = screen.height - window.height;
  if (width < 3 || height < 3) return PlaceCentre(screen, window);
  for (;;) {
    const int x = GameRand() % width;
    const int y = GameRand() % height;
    if (x > width / 2 && y > height / 2) return {x, y};
  }
}

// A record may come from a larger screen. What the player can still grab by its title stays where it was.
void UIWindowMgr::PutWithinReach(UIWindow& window) const {
  const int grip = std::min(window.m_w, kGripWidth);
  const int seen = std::min(window.m_x + window.m_w, m_screenWidth) - std::max(window.m_x, 0);
  if (seen >= grip && window.m_y >= 0 && window.m_y + UIFrameWnd::kTitleBarHeight <= m_screenHeight) return;
  window.Move(std::clamp(window.m_x, 0, std::max(m_screenWidth - window.m_w, 0)),
              std::clamp(window.m_y, 0, std::max(m_screenHeight - window.m_h, 0)));
}

// ---- Making ----

void UIWindowMgr::AddWindowSpecs(const std::vector<WindowSpec>& specs) {
  for (const WindowSpec& spec : specs) m_specs[spec.id] = spec;
}

void AddWindowSpec(const WindowSpec& spec) { UIWindowMgr::GetInstance().AddWindowSpecs({spec}); }

const WindowSpec* UIWindowMgr::FindSpec(int id) const {
  const auto spec = m_specs.find(id);
  return spec != m_specs.end() ? &spec->second : nullptr;
}

UIWindow* UIWindowMgr::MakeWindow(int id) {
  PushRecentWindow(id);
  const WindowSpec* spec = FindSpec(id);
  if (!spec || (spec->mayOpen && !spec->mayOpen())) return nullptr;
  for (const WindowId other : spec->closeWhenMade) DeleteWindow(other);
  UIWindow* window = Has(*spec, WindowSpec::kAlwaysNew) ? nullptr : GetWindow(id);
  if (window && Has(*spec, WindowSpec::kRefuseIfOpen)) return nullptr;
  if (spec->makeOther) {
    window = spec->makeOther();
  } else if (!window) {
    window = MakeNewWindow(*spec);
    if (window) window->SetShow(!Has(*spec, WindowSpec::kHidden));
  } else if (!Has(*spec, WindowSpec::kKeepsShow)) {
    window->SetShow(!Has(*spec, WindowSpec::kHidden));
  }
  if (!window || IsGoing(window)) return nullptr;  // it may close itself while it is made
  if (auto* frame = dynamic_cast<UIFrameWnd*>(window)) {
    frame->m_isAnswered = false;
    frame->m_isServers |= m_isServersTurn;
  }
  std::erase_if(m_closeAfterBox, [=](const auto& entry) { return entry.second == window; });
  window->m_id = id;
  m_windowById[id] = window;
  if (Has(*spec, WindowSpec::kSetsShow)) m_wndInfo[spec->info].show = 1;
  if (spec->afterMake) spec->afterMake(window);
  if (id == kWndNewChat) SayPendingChatLines();
  return window;
}

UIWindow* UIWindowMgr::MakeNewWindow(const WindowSpec& spec) {
  const Size screen{m_screenWidth, m_screenHeight};
  Size size = spec.chooseSize ? spec.chooseSize(screen) : spec.size;
  Point at = spec.place ? spec.place(screen, size) : Point();
  if (Has(spec, WindowSpec::kScripted) && !ReadScriptedPlace(spec.id, size, at)) return nullptr;
  UIWindow* window = spec.make();
  window->m_id = spec.id;
  window->Create(size.width, size.height);
  window->Move(at.x, at.y);
  if (Has(spec, WindowSpec::kBottom)) {
    m_windowList.insert(std::ranges::find_if(m_windowList, &UIWindow::IsFrameWnd), window);
  } else {
    AddWindow(window);
  }
  if (spec.info != kNoWndInfo) {
    WndInfo& info = m_wndInfo[spec.info];
    const auto followed = m_followedPlaces.find(info.id);
    const bool isFollowed =
        followed != m_followedPlaces.end() && followed->second.shown == Point{info.x, info.y} && info.IsValid();
    window->SendMsg(nullptr, spec.infoMessage, ToMsgArg(&info));
    PutWithinReach(*window);
    if (isFollowed) followed->second.shown = {window->m_x, window->m_y};  // it may make room for what hangs below
  }
  if (auto* frame = dynamic_cast<UIFrameWnd*>(window)) {
    if (Has(spec, WindowSpec::kAnchor)) CSnapMgr::GetInstance().AddAnchor(frame);
    if (Has(spec, WindowSpec::kSnaps)) CSnapMgr::GetInstance().Add(frame);
  }
  return window;
}

// A window that was closed before opens where it stood, unless the screen has become too small.
bool UIWindowMgr::ReadScriptedPlace(int id, Size& size, Point& at) const {
  CLuaHost* scripts = CClientContext::GetInstance().m_luaHost;
  int width = 0, height = 0, x = 0, y = 0;
  if (!scripts || !scripts->CallFunc("GetWindowInfo", "d>dddd", id, &width, &height, &x, &y)) return false;
  // A player's own script may say anything.
  width = std::clamp(width, 0, m_screenWidth);
  height = std::clamp(height, 0, m_screenHeight);
  const auto scale = [](int screen, int place, int scriptScreen, int length) {
    return static_cast<int>(std::clamp<std::int64_t>(std::int64_t{screen} * place / scriptScreen, 0, screen - length));
  };
  size = {width, height};
  at = {scale(m_screenWidth, x, kScriptScreen.width, width), scale(m_screenHeight, y, kScriptScreen.height, height)};
  const auto last = m_scriptedRects.find(id);
  if (last == m_scriptedRects.end()) return true;
  const auto [left, top, right, bottom] = last->second;
  if (left >= 0 && left <= m_screenWidth - width && top >= 0 && top <= m_screenHeight - height) at = {left, top};
  return true;
}

// A recording names boxes by the id of windows that have none.
UIWindow* UIWindowMgr::GetWindow(int id) const {
  if (id == kNoControl && g_isReplayPlayback) return m_openMsgBox;
  const auto window = m_windowById.find(id);
  return window != m_windowById.end() ? window->second : nullptr;
}
