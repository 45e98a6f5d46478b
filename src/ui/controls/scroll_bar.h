#pragma once

#include <algorithm>

#include "ui/window.h"

// Tells its parent by message how far to scroll; the parent moves its contents, sets the bar's position and answers how
// far it went. A bar without a range isn't there for the mouse either: its parent gets what hits it.
class UIScrollBar : public UIWindow {
 public:
  enum Orientation { kHorizontal, kVertical };
  enum Part { kNoPart = -1, kFirstButton, kBeforeThumb, kThumb, kBehindThumb, kSecondButton };

  void Resize(int cx, int cy) override;
  bool IsPassThrough() const override;
  void OnDraw() override;
  void OnLBtnDown(int x, int y) override;
  void OnLBtnDblClk(int x, int y) override;
  void OnMouseMove(int x, int y) override;
  void OnSetCursor(int x, int y) override;
  void OnLBtnUp(int x, int y) override;
  void OnRBtnUp(int x, int y) override;
  void OnWheel(int delta) override;
  virtual int GetThumbSize() const;

  using UIWindow::Create;
  void Create(int x, int y, int orientation, int length);
  void SetRange(int range, int visible, int total);
  void SetRows(int total, int visible) { SetRange(std::max(total - visible, 0), visible, total); }  // GetPos: the top
  void SetPos(int pos) { m_pos = pos; }
  int GetPos() const { return m_pos; }
  int GetThumbPos() const;    // from the end of the first button
  int GetTrackSpace() const;  // what the thumb leaves free
  int HitTestPart(int x, int y) const;

  int m_hoverPart = 0;  // 1 first button, 2 second button, 3 thumb
  int m_range = 0;      // the last position; 0: nothing to scroll
  int m_pos = 0;
  int m_orientation = kVertical;
  int m_dragX = 0, m_dragY = 0, m_dragSteps = 0;
  int m_total = 0, m_visible = 0;
  int m_buttonLen = 13, m_thickness = 13;
  bool m_minThumb = true;

 private:
  int GetLength() const { return m_orientation == kVertical ? m_h : m_w; }
  MsgArg TellParent(int verticalMessage, int steps = 0);
};

// Narrow bars, upright only.
class UIScrollBar2 : public UIScrollBar {
 public:
  UIScrollBar2() { m_buttonLen = 10; }
  void OnDraw() override;
};

class UIScrollBar3 : public UIScrollBar {
 public:
  UIScrollBar3() { m_buttonLen = 9; }
  void OnDraw() override;
};

// A thin lying bar with a thumb of one size.
class UIScrollBar4 : public UIScrollBar {
 public:
  UIScrollBar4() {
    m_buttonLen = 0;
    m_thickness = 6;
  }
  void OnDraw() override;
  int GetThumbSize() const override { return m_thumbLen; }
  int m_thumbLen = 12;
};
