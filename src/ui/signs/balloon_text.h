#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ui/window.h"

class UIBalloonText : public UIWindow {
 public:
  bool CanHitTest() const override { return false; }
  void OnProcess() override { ++m_frameCount; }
  void OnDraw() override;

  std::vector<std::string> m_lines;
  int m_fontHeight = 12;
  ColorRef m_textColor{0xFFFFFF}, m_shadowColor;
};

// Wrapped text over a translucent box: what people say, and what hovering explains.
class UITransBalloonText : public UIBalloonText {
 public:
  void Resize(int cx, int cy) override;
  void Move(int x, int y) override;
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  bool GetTransBox(TransBox& box) override;

  void SetText(std::string_view text, int maxBytes = 35);
  void AddLine(std::string_view text);
  void SetColorText(std::string_view text, ColorRef color);
  void AddColorText(std::string_view text, ColorRef color);
  void ReplaceLine(std::string_view text, int index);  // -1: the last one
  void SetFontSize(int height);
  void SetTransColor(Argb color) { m_transBox.color = color; }

  int m_fontStyle = 0;  // as players choose it for what they say
  TransBox m_transBox;
  std::vector<ColorRef> m_lineColors;  // 0 or none: m_textColor
  ColorRef m_frameColor{0x5C5C5C};

 protected:
  virtual int Measure(const std::string& line) const;

 private:
  void Layout();
};

// With colour codes, which hold from line to line.
class UIColorTransBalloonText : public UITransBalloonText {
 public:
  void OnDraw() override;

 protected:
  int Measure(const std::string& line) const override;
};

int GetStyleFont(int fontStyle);  // the font type of a style that players choose
