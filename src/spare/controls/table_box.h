#pragma once

#include "ui/window.h"

// A cell of a table: one colour inside a frame of one pixel.
class TableBox : public UIWindow {
 public:
  void OnDraw() override { ClearDCRect(m_color, {1, 1, m_w - 1, m_h - 1}); }

  ColorRef m_color{0xFFFFFF};
};

// The ground of a table: black, so that the cells' frames show.
class UITableBox : public UIWindow {
 public:
  void OnDraw() override { ClearDC({}); }
};

// Fills a window with cells, row by row.
inline void MakeTableGrid(UIWindow& window, int columns, int rows) {
  if (columns <= 0 || rows <= 0) return;
  const int w = window.m_w / columns, h = window.m_h / rows;
  for (int i = 0; i < columns * rows; ++i) window.MakeChild<TableBox>(i % columns * w, i / columns * h, w, h);
  window.Invalidate();
}
