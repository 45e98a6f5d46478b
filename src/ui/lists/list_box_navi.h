#pragma once

#include <string_view>
#include <vector>

#include "ui/lists/list_box.h"

// The route guide's list: some lines stand out in a colour, and one click is enough to choose.
class UIListBoxNavi : public UIListBox {
 public:
  void OnLBtnDown(int x, int y) override;
  void AddItem(std::string_view text) override;
  void ClearItems() override;

  void SetHighlightColor(ColorRef color);
  void SetFlagBase(int base) { m_flagBase = base; }
  int GetFlagBase() const { return m_flagBase; }
  void SetLineFlag(int index, int flag);  // 1: stands out; counted from the base
  void ClearLineFlags();

  ColorRef m_highlightColor{0xD2D2D2};
  std::vector<int> m_lineFlags;
  int m_flagBase = -1;

 protected:
  void DrawLine(int line, ColorRef& color) override;
};
