#pragma once

#include <string>
#include <string_view>

#include "ui/window.h"

// A handle on an edge or a corner. Dragging it asks the parent for a new size by UM_RESIZE.
class UIResizer : public UIWindow {
 public:
  enum Type { kLeft, kRight, kTop, kBottom, kTopLeft, kTopRight, kBottomLeft, kBottomRight };

  void OnDraw() override;
  void OnLBtnDown(int x, int y) override;
  void OnMouseMove(int x, int y) override;
  void OnLBtnUp(int x, int y) override;
  void OnSetCursor(int x, int y) override;
  void SetType(int type) { m_type = type; }
  void SetBitmap(std::string_view name);  // takes its size
  void SetColor(ColorRef line, ColorRef back);

  std::string m_bitmapName;  // none: a line along the upper edge
  int m_type = kLeft;
  ColorRef m_lineColor = ToColorRef(kColorKey), m_backColor = ToColorRef(kColorKey);

 private:
  bool IsDragged() const;

  Point m_grab;  // on the screen
  Size m_grabSize;
};
