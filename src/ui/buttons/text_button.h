#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ui/buttons/button.h"

// A text that can be clicked. Tells its parent UM_BTNCLICK and UM_BTNRCLICK with its id and the click value.
class UITextButton : public UIButton {
 public:
  void OnDraw() override;
  void OnMouseMove(int x, int y) override;
  void OnMouseHover(int x, int y) override;
  void OnLBtnUp(int x, int y) override;
  void OnRBtnDown(int x, int y) override;
  void OnRBtnUp(int x, int y) override;
  void OnWheel(int delta) override;

  // About as large as the text; m_hoverColor may be set afterwards.
  void SetText(std::string_view text, ColorRef color, int fontKind, int fontSize, bool hasOutline, bool isUnderlined);
  void FitToText();
  void SetSizeEllipsis(int w, int h);  // cuts the text where it is wider
  void AddParam(std::string_view text) { m_params.emplace_back(text); }
  std::string GetParam(std::size_t index) const { return index < m_params.size() ? m_params[index] : std::string(); }
  int GetParamCount() const { return static_cast<int>(m_params.size()); }

  ColorRef m_color, m_normalColor, m_hoverColor, m_outlineColor{0xFFFFFF};
  bool m_outline = false, m_underline = false;
  int m_fontSize = 0, m_fontKind = 0;
  int m_clickValue = 0;
  std::string m_shownText;
  std::vector<std::string> m_params;

 private:
  void Click(int message);
};
