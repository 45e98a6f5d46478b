#include "ui/controls/resizer.h"

#include "ui/controls/control_mouse.h"
#include "ui/interface_bitmap.h"
#include "ui/window_mgr.h"

bool UIResizer::IsDragged() const { return m_parent && UIWindowMgr::GetInstance().GetCapture() == this; }

void UIResizer::SetBitmap(std::string_view name) {
  m_bitmapName = name;
  TakeSizeOf(name);
}

void UIResizer::SetColor(ColorRef line, ColorRef back) {
  m_lineColor = line;
  m_backColor = back;
  Invalidate();
}

void UIResizer::OnLBtnDown(int x, int y) {
  if (!m_parent) return;
  UIWindowMgr::GetInstance().SetCapture(this);
  GetGlobalPos(x, y);
  m_grab = {x, y};
  m_grabSize = {m_parent->m_w, m_parent->m_h};
}

void UIResizer::OnMouseMove(int x, int y) {
  if (!IsDragged()) return;
  constexpr Point kWays[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}, {-1, -1}, {1, -1}, {-1, 1}, {1, 1}};
  const Point way = kWays[m_type];
  GetGlobalPos(x, y);
  m_parent->SendMsg(this, UM_RESIZE, m_type, m_grabSize.width + way.x * (x - m_grab.x),
                    m_grabSize.height + way.y * (y - m_grab.y));
}

void UIResizer::OnLBtnUp(int /*x*/, int /*y*/) {
  if (!IsDragged()) return;
  m_parent->OnMove();
  UIWindowMgr::GetInstance().ReleaseCapture();
}

void UIResizer::OnSetCursor(int x, int y) {
  if (IsDragged()) {
    SetHandCursor();
  } else {
    SetHandCursorInside(*this, x, y);
  }
}

void UIResizer::OnDraw() {
  constexpr int kLine = 2;
  if (!m_bitmapName.empty()) return DrawBitmap(0, 0, GetInterfaceBitmap(m_bitmapName), false);
  ClearDC(m_backColor);
  DrawBox(0, 0, m_w, kLine, m_lineColor);
}
