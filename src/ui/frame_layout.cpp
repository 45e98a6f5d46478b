#include <algorithm>
#include <utility>

#include "ui/controls/resizer.h"
#include "ui/frame_window.h"
#include "ui/interface_bitmap.h"
#include "ui/manager/snap_mgr.h"
#include "ui/window_mgr.h"

// ---- The layout record ----

void UIFrameWnd::TakeLayout(WndInfo& info) {
  m_wndInfo = &info;
  if (!info.IsValid()) {  // some defaults are made for larger screens
    const UIWindowMgr& screen = UIWindowMgr::GetInstance();
    info.SetDefault();
    info.x = std::max(std::min(info.x, screen.m_screenWidth - info.w), 0);
    info.y = std::max(std::min(info.y, screen.m_screenHeight - info.h), 0);
  }
  const bool wasFolded = info.h == kTitleBarHeight;
  if (IsFolded()) ToggleFolded();
  ResizeWithinLimits(info.w, wasFolded ? info.orgHeight : info.h);
  if (wasFolded) ToggleFolded();
  Move(info.x, info.y);
  OnTakeLayout(info);
}

// A size that the player can't change stays as the record has it: some forms of a window are larger than their record
// allows, and would lose their place with it.
void UIFrameWnd::StoreInfo() {
  if (!m_wndInfo) return;
  WndInfo& info = *m_wndInfo;
  info.x = m_x;
  info.y = m_y;
  if (IsResizable()) {
    info.w = m_w;
    info.orgHeight = IsFolded() ? m_unfoldedHeight : m_h;
  }
  if (info.orgHeight != 0) info.h = IsFolded() ? kTitleBarHeight : info.orgHeight;
  OnStoreLayout(info);
}

// ---- Size ----

void UIFrameWnd::Resize(int cx, int cy) {
  const int dx = cx - m_w, dy = cy - (IsFolded() ? m_unfoldedHeight : m_h);
  m_unfoldedHeight = 0;
  UIWindow::Resize(cx, cy);
  for (UIWindow* child : m_children) {
    const auto change = [child](Pin pin, int by) { return child->m_pins & pin ? by : 0; };
    const Point move{change(kMovesRight, dx), change(kMovesDown, dy)},
        growth{change(kWidens, dx), change(kLengthens, dy)};
    if (move != Point()) child->Move(child->m_x + move.x, child->m_y + move.y);
    if (growth != Point()) child->Resize(child->m_w + growth.x, child->m_h + growth.y);
  }
}

void UIFrameWnd::ResizeWithinLimits(int cx, int cy) {
  if (!IsResizable()) return;
  const auto fit = [](int wanted, int least, int greatest, int step) {
    return least + (std::clamp(wanted, least, greatest) - least) / step * step;
  };
  cx = fit(cx, m_leastSize.width, m_greatestSize.width, m_sizeStep.width);
  cy = fit(cy, m_leastSize.height, m_greatestSize.height, m_sizeStep.height);
  if (cx != m_w || cy != m_h) Resize(cx, cy);
}

UIResizer* UIFrameWnd::MakeResizer(Size least, Size greatest, Size step) {
  constexpr int kSide = 13;
  m_leastSize = least;
  m_greatestSize = greatest;
  m_sizeStep = step;
  auto* resizer = MakeChild<UIResizer>(0, 0, kSide, kSide);
  resizer->SetType(UIResizer::kBottomRight);
  resizer->SetBitmap(GetPicturePath("btn_resize"));
  resizer->Resize(resizer->m_w, resizer->m_h);
  resizer->Move(m_w - resizer->m_w - 1, m_h - resizer->m_h - 1);
  resizer->m_pins = kMovesRight | kMovesDown;
  return resizer;
}

// The controls stay where they are, beyond the edge.
void UIFrameWnd::ToggleFolded() {
  const int before = m_h;
  UIWindow::Resize(m_w, IsFolded() ? m_unfoldedHeight : kTitleBarHeight);
  m_unfoldedHeight = IsFolded() ? 0 : before;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.SaveWndRect(this);
  windows.BringToFront(this);
  if (m_h != before) CSnapMgr::GetInstance().MoveChain(this, 0, m_h - before, SnapObject::kBottom);
}
