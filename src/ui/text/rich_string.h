#pragma once

#include <string>
#include <string_view>

#include "ui/window.h"

// A piece of a rich text: a word, a link to a monster, or an item with its icon. "\n" breaks the line.
class UIString : public UIWindow {
 public:
  void OnDraw() override;
  void OnSetCursor(int x, int y) override;
  void OnLBtnDown(int x, int y) override;
  void OnLBtnUp(int x, int y) override;
  void OnWheel(int delta) override;
  using UIWindow::Create;
  virtual void Create(int cx, int cy, std::string_view text);  // then as large as the text
  void CreateWord(std::string_view word);                      // never a tag, whatever it begins with

  // A tag block is <key = value ...>text. Values of image, link and font stand in double quotes; those of color and
  // size begin behind a blank.
  void ParseTag(std::string_view text);
  void SetColor(int red, int green, int blue) {
    m_red = red;
    m_green = green;
    m_blue = blue;
  }
  bool IsLineBreak() const { return m_text == "\n"; }

  std::string m_link;  // the monster to show
  int m_red = 0, m_green = 0, m_blue = 0;
  int m_size = 0;
  std::string m_image;  // an item's id
  std::string m_font;
  std::string m_text;
  bool m_isGlued = false;  // to the piece before it

 private:
  void FitToText();
};
