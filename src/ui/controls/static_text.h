#pragma once

#include <string>
#include <string_view>

#include "ui/window.h"

// A label of one line. The mouse goes through it to the parent.
class UIStaticText : public UIWindow {
 public:
  void OnDraw() override;
  void OnLBtnDown(int x, int y) override;
  void OnLBtnDblClk(int x, int y) override;
  void OnLBtnUp(int x, int y) override;
  void OnRBtnDown(int x, int y) override;
  void OnRBtnUp(int x, int y) override;
  void OnMouseMove(int x, int y) override;
  void OnMouseHover(int x, int y) override;
  void OnSetCursor(int x, int y) override;
  void OnWheel(int delta) override;
  void SetText(std::string_view text, int outline = 0);
  void SetTextNumber(int number);
  void SetTextAndFit(std::string_view text);        // the label grows with its text
  void SetTextWithEllipsis(std::string_view text);  // the text is cut to the label
  void SetTextFitted(std::string_view text, int outline = 0);
  void SetTextColor(int r, int g, int b);
  void SetFont(int font, int size) {
    m_fontType = font;
    m_fontHeight = size;
  }
  const std::string& GetText() const { return m_fullText; }

  int m_useBackColor = 0;
  int m_backColor[3] = {255, 255, 255}, m_textColor[3] = {};
  int m_shadow = 0, m_outline = 0;
  int m_fontHeight = 12, m_fontType = 0;
  int m_isCut = 0;  // hovering shows the full text
  std::string m_text, m_fullText;
};
