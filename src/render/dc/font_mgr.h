#pragma once

#include <memory>
#include <vector>

#include "platform/text/glyphs.h"

// The fonts that texts have asked for, each made once and kept for the whole run.
class CFontMgr {
 public:
  static CFontMgr& GetInstance();

  platform::Font& GetFont(int kind, int size, int charset, bool isBold);

 private:
  struct Entry {
    int kind, size, charset;
    bool isBold;
    std::unique_ptr<platform::Font> font;
  };
  std::vector<Entry> m_fonts;  // ascending by kind, size and charset
};

// Kinds 0 to 11 are the faces of the services' languages, 20 to 28 the decorative ones.
inline constexpr int kFirstEmbeddedFont = 20, kEmbeddedFontCount = 9;
const char* GetEmbeddedFontName(int kind);
int GetFontCharset(int kind);
