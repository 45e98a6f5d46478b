#pragma once

#include <string_view>
#include <vector>

#include "ui/lists/list_box.h"

// Each line begins in its own colour.
class UIListBoxEx : public UIListBox {
 public:
  struct Line {
    std::string text;
    ColorRef color;
  };

  void Resize(int cx, int cy) override;  // stays at its line
  void AddItem(std::string_view text) override { AddItem(text, {}); }
  virtual void AddItem(std::string_view text, ColorRef color);
  void ClearItems() override;
  Line GetLine(int index) const;  // empty when there is none

  std::vector<ColorRef> m_lineColors;

 protected:
  void DrawLine(int line, ColorRef& color) override;
  void InvalidateScrolled(UIScrollBar& bar) override;
};
