#include "ui/controls/scroll_bar.h"

#include <algorithm>

#include "ui/controls/control_mouse.h"
#include "ui/window_mgr.h"
#include "ui/window_ref.h"

void UIScrollBar::Create(int x, int y, int orientation, int length) {
  m_orientation = orientation;
  const Size size = orientation == kVertical ? Size{m_thickness, length} : Size{length, m_thickness};
  UIWindow::Create(size.width, size.height);
  Move(x, y);
}

void UIScrollBar::Resize(int cx, int cy) {
  if (m_orientation == kVertical) {
    UIWindow::Resize(m_thickness, cy);
  } else {
    UIWindow::Resize(cx, m_thickness);
  }
}

void UIScrollBar::SetRange(int range, int visible, int total) {
  m_range = range;
  m_visible = visible;
  m_total = total;
  m_pos = std::min(m_pos, range);
  Invalidate();
}

// ---- Where its parts are ----

int UIScrollBar::GetThumbSize() const {
  constexpr int kLeast = 8;
  int size = GetLength() - 2 * m_buttonLen;
  if (m_total != 0) size = size * m_visible / m_total;
  return m_minThumb ? std::max(size, kLeast) : size;
}

int UIScrollBar::GetTrackSpace() const { return std::max(GetLength() - 2 * m_buttonLen - GetThumbSize(), 0); }

int UIScrollBar::GetThumbPos() const { return m_range != 0 ? GetTrackSpace() * m_pos / m_range : 0; }

int UIScrollBar::HitTestPart(int x, int y) const {
  if (m_range == 0 || !Rect{0, 0, m_w, m_h}.Contains(x, y)) return kNoPart;
  const int place = m_orientation == kVertical ? y : x, thumb = m_buttonLen + GetThumbPos();
  if (place < m_buttonLen) return kFirstButton;
  if (place < thumb) return kBeforeThumb;
  if (place < thumb + GetThumbSize()) return kThumb;
  return place < GetLength() - m_buttonLen ? kBehindThumb : kSecondButton;
}

// ---- The mouse ----

// Each message about lines has its twin about columns.
MsgArg UIScrollBar::TellParent(int verticalMessage, int steps) {
  const bool isVertical = m_orientation == kVertical;
  const int message = isVertical                      ? verticalMessage
                      : verticalMessage == UM_VSCROLL ? UM_HSCROLL
                      : verticalMessage == UM_PAGEUP  ? UM_PAGELEFT
                                                      : UM_PAGERIGHT;
  return m_parent ? m_parent->SendMsg(this, message, steps) : 0;
}

bool UIScrollBar::IsPassThrough() const { return m_range == 0 && m_parent && m_parent->IsPassThrough(); }

void UIScrollBar::OnLBtnDown(int x, int y) {
  if (m_range == 0) {
    PassToParent(*this, &UIWindow::OnLBtnDown, x, y);
    return;
  }
  m_dragX = x;
  m_dragY = y;
  m_dragSteps = 0;
  switch (HitTestPart(x, y)) {
    case kFirstButton:
      TellParent(UM_VSCROLL, -1);
      break;
    case kBeforeThumb:
      TellParent(UM_PAGEUP);
      break;
    case kThumb:
      UIWindowMgr::GetInstance().SetCapture(this);
      break;
    case kBehindThumb:
      TellParent(UM_PAGEDOWN);
      break;
    case kSecondButton:
      TellParent(UM_VSCROLL, 1);
      break;
  }
}

void UIScrollBar::OnLBtnDblClk(int x, int y) {
  const WindowRef self(this);
  OnLBtnDown(x, y);
  if (self && m_range == 0) PassToParent(*this, &UIWindow::OnLBtnDblClk, x, y);
}

void UIScrollBar::OnMouseMove(int x, int y) {
  if (m_range == 0) {
    PassToParent(*this, &UIWindow::OnMouseMove, x, y);
    return;
  }
  const int space = GetTrackSpace();
  if (space == 0) return;

  const int part = HitTestPart(x, y);
  const int hoverPart = part == kFirstButton ? 1 : part == kSecondButton ? 2 : part == kThumb ? 3 : 0;
  if (hoverPart != m_hoverPart) {
    m_hoverPart = hoverPart;
    Invalidate();
  }

  if (UIWindowMgr::GetInstance().GetCapture() != this) return;
  const int distance = m_orientation == kVertical ? y - m_dragY : x - m_dragX;
  const int steps = distance * (m_range + 1) / space - m_dragSteps;
  if (steps == 0) return;
  const WindowRef self(this);
  const int moved = static_cast<int>(TellParent(UM_VSCROLL, steps));
  if (self) m_dragSteps += moved;
}

void UIScrollBar::OnSetCursor(int /*x*/, int /*y*/) { SetHandCursor(m_range != 0); }

void UIScrollBar::OnLBtnUp(int x, int y) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (windows.GetCapture() == this) windows.ReleaseCapture();
  if (m_range == 0) PassToParent(*this, &UIWindow::OnLBtnUp, x, y);
}

void UIScrollBar::OnRBtnUp(int x, int y) {
  if (m_range == 0) PassToParent(*this, &UIWindow::OnRBtnUp, x, y);
}

void UIScrollBar::OnWheel(int delta) {
  if (m_parent) m_parent->OnWheel(delta);
}
