#pragma once

#include <string>
#include <string_view>

#include "ui/buttons/button.h"

struct TVItem;

// The name of a tree's item. It doesn't keep the mouse while it's pressed, so that the item can be dragged to others.
class UITVTextButton : public UIButton {
 public:
  void OnDraw() override;
  void OnLBtnDown(int x, int y) override;
  void OnLBtnDblClk(int x, int y) override;
  void OnLBtnUp(int x, int y) override;
  void OnRBtnDown(int x, int y) override;
  void OnRBtnUp(int x, int y) override;
  void OnMouseMove(int x, int y) override;
  void SetText(std::string_view text);
  void FitText();
  void FitWidth(int w, int h);  // cuts the text where it is wider
  // The tree decides at each drawing.
  void Mark(bool isSelected, bool isHighlighted, ColorRef highlight);

  bool m_selected = false, m_highlighted = false, m_pressing = false, m_hasBorder = false, m_hasFill = false;
  bool m_outlined = false;
  ColorRef m_borderColor, m_fillColor{0xFFFFFF}, m_textColor, m_outlineColor{0xFFFFFF}, m_highlightTextColor;
  int m_fontSize = 12, m_fontKind = 0;
  std::string m_fullText;
  TVItem* m_item = nullptr;

 private:
  void Tell(int message, int x = 0, int y = 0);
  void SetSize(int w, int h);
};

// Opens and closes an item.
class UITVBitmapButton : public UIBitmapButton {
 public:
  void OnLBtnUp(int x, int y) override;
  void OnRBtnDown(int x, int y) override;
  void OnRBtnUp(int x, int y) override;

  TVItem* m_item = nullptr;
};
