#pragma once

#include <ft2build.h>
#include FT_FREETYPE_H
#include <pango/pango.h>

#include <map>
#include <vector>

// Private to the folder.
namespace platform {

struct Glyph {
  struct Row {
    int x, y, length;
  };
  std::vector<Row> rows;  // from the pen's place on the base line
  int advance = 0;
};

// One face in one size. Bold letters are drawn twice, a pixel apart: at these sizes bold faces are as thin as others.
class GlyphFace {
 public:
  GlyphFace(FT_Library library, PangoFont* font, bool isBold);
  ~GlyphFace();
  GlyphFace(const GlyphFace&) = delete;
  GlyphFace& operator=(const GlyphFace&) = delete;

  // The share of a line's height that lies above the base line.
  double GetAscent() const;
  const Glyph& GetGlyph(PangoGlyph code);

 private:
  Glyph Draw(PangoGlyph code) const;

  FT_Face face_ = nullptr;
  bool isBold_;
  std::map<PangoGlyph, Glyph> glyphs_;
};

}  // namespace platform
