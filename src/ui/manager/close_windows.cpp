#include <algorithm>
#include <utility>

#include "ui/frame_window.h"
#include "ui/window_mgr.h"

bool UIWindowMgr::DeleteWindow(int id) {
  RememberWindowRect(id);
  const WindowSpec* spec = FindSpec(id);
  if (!spec || spec->flags & WindowSpec::kClosesItself) return false;
  if (spec->closeOther) return spec->closeOther();
  for (const WindowId other : spec->closeFirst) DeleteWindow(other);
  UIWindow* window = GetWindow(id);
  if (!window) return false;
  // Whoever waits for the box may still use the window, so it closes when the box has been answered.
  if (m_modalWnd) {
    m_closeAfterBox.emplace_back(id, window);
    return false;
  }
  if (spec->beforeClose) spec->beforeClose(window);
  DeferDelete(window);
  if (spec->flags & WindowSpec::kSetsShow) m_wndInfo[spec->info].show = 0;
  for (const WindowId other : spec->closeAfter) DeleteWindow(other);
  if (spec->afterClose) spec->afterClose();
  return true;
}

bool UIWindowMgr::DismissWindow(int id) {
  if (auto* frame = Get<UIFrameWnd>(id)) frame->m_isAnswered = true;
  return DeleteWindow(id);
}

void UIWindowMgr::Close(UIWindow* window) {
  const WindowSpec* spec = GetWindow(window->m_id) == window ? FindSpec(window->m_id) : nullptr;
  if (spec && !(spec->flags & (WindowSpec::kClosesItself | WindowSpec::kAlwaysNew))) {
    DeleteWindow(window->m_id);
  } else {
    DeferDelete(window);
  }
}

void UIWindowMgr::CloseAfterBox() {
  for (const auto& [id, window] : std::exchange(m_closeAfterBox, {})) {
    CutTalk(window);
    if (GetWindow(id) == window) {
      DeleteWindow(id);
    } else {
      DeferDelete(window);
    }
  }
}

void UIWindowMgr::RememberWindowRect(int id) {
  if (const UIWindow* window = GetWindow(id)) {
    m_scriptedRects[id] = {window->m_x, window->m_y, window->m_x + window->m_w, window->m_y + window->m_h};
  }
}

// ---- The windows that Esc closes, the last one first ----

void UIWindowMgr::PushRecentWindow(int id) {
  if (RemoveRecentId(id)) return;
  m_recentIds.push_front(id);
}

bool UIWindowMgr::RemoveRecentId(int id) {
  if (IsUntrackedWindowId(id)) return true;
  m_recentIds.remove(id);
  return false;
}

int UIWindowMgr::GetRecentWindowId() const { return m_recentIds.empty() ? -1 : m_recentIds.front(); }

// Notices, bars, and windows that wait for an answer.
bool UIWindowMgr::IsUntrackedWindowId(int id) const {
  static constexpr std::pair<int, int> kRanges[] = {
      {0, 7},     {9, 9},     {11, 11},   {14, 18},   {20, 21},   {23, 23},   {26, 26},   {28, 29},   {31, 36},
      {39, 39},   {42, 42},   {45, 45},   {49, 50},   {56, 56},   {60, 66},   {70, 70},   {73, 74},   {79, 82},
      {90, 91},   {94, 95},   {99, 101},  {104, 105}, {107, 107}, {109, 109}, {111, 111}, {115, 116}, {123, 124},
      {127, 128}, {130, 131}, {133, 133}, {136, 136}, {138, 138}, {142, 142}, {144, 145}, {154, 154}, {156, 156},
      {158, 159}, {164, 164}, {174, 179}, {182, 183}, {186, 187}, {190, 190}, {196, 196}, {198, 200}, {202, 202},
      {204, 204}, {206, 206}, {208, 209}, {232, 232}};
  return std::ranges::any_of(kRanges, [=](const auto& range) { return id >= range.first && id <= range.second; });
}
