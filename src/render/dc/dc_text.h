#pragma once

#include <string_view>
#include <vector>

#include "base/color.h"
#include "base/rect.h"
#include "platform/text/glyphs.h"
#include "render/dc/dc.h"

// One drawing or measuring job on a drawing context. Widths are those of the laid-out run, never sums of characters.
// Without a context it only measures.
class CDCText {
 public:
  explicit CDCText(CDC* dc);
  ~CDCText();
  CDCText(const CDCText&) = delete;
  CDCText& operator=(const CDCText&) = delete;

  void SetFont(int kind, int size, bool isBold = false);
  void SetColor(ColorRef color) { m_color = color; }

  void TextOutRun(int x, int y, std::string_view text, int charset);
  Size GetTextExtent(std::string_view text, int charset) const;
  Size GetTextExtent(std::string_view text) const { return GetTextExtent(text, m_charset); }
  void TextOut(int x, int y, std::string_view text);        // at most one charset tag
  void TextOutTagged(int x, int y, std::string_view text);  // any number of tags
  Size GetTaggedTextExtent(std::string_view text) const;    // likewise

  // How many bytes of whole characters fit into the width.
  int GetFittingLength(std::string_view text, int width) const;
  // Where its letters are drawn, tags left out. Letters that join are as wide as they are within the whole text.
  std::vector<platform::Letter> GetLetters(std::string_view text) const;

  CDC* m_dc = nullptr;
  int m_fontKind = 0, m_fontSize = 12, m_charset = 0;
  bool m_bold = false;

 private:
  void TextOutPieces(int x, int y, std::string_view text, int maxTags);
  platform::Font& GetFont(int charset) const;

  PixelCanvas m_canvas;
  ColorRef m_color;
};
