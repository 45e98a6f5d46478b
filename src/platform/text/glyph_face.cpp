#include "platform/text/glyph_face.h"

#include <fontconfig/fontconfig.h>
#include <pango/pangofc-font.h>

#include <cmath>
#include <cstdint>
#include <string_view>

namespace platform {
namespace {

constexpr FT_Int32 kPixels = FT_LOAD_TARGET_MONO | FT_LOAD_RENDER;

// Without shades of grey, this face's own hints give its zero a spur on each side, as if it were struck through.
bool HasSpoiltHints(FT_Face face, FT_UInt index) {
  return index == FT_Get_Char_Index(face, '0') && face->family_name &&
         std::string_view(face->family_name) == "Liberation Sans";
}

}  // namespace

GlyphFace::GlyphFace(FT_Library library, PangoFont* font, bool isBold) : isBold_(isBold) {
  FcPattern* pattern = pango_fc_font_get_pattern(PANGO_FC_FONT(font));
  FcChar8* file = nullptr;
  int index = 0;
  double size = 12;
  if (FcPatternGetString(pattern, FC_FILE, 0, &file) != FcResultMatch) return;
  FcPatternGetInteger(pattern, FC_INDEX, 0, &index);
  FcPatternGetDouble(pattern, FC_PIXEL_SIZE, 0, &size);
  if (FT_New_Face(library, reinterpret_cast<const char*>(file), index, &face_) != 0) face_ = nullptr;
  if (face_) FT_Set_Pixel_Sizes(face_, 0, static_cast<FT_UInt>(std::lround(size)));
}

GlyphFace::~GlyphFace() {
  if (face_) FT_Done_Face(face_);
}

double GlyphFace::GetAscent() const {
  if (!face_ || face_->ascender <= face_->descender) return 0.8;
  return static_cast<double>(face_->ascender) / (face_->ascender - face_->descender);
}

const Glyph& GlyphFace::GetGlyph(PangoGlyph code) {
  const auto found = glyphs_.find(code);
  return found != glyphs_.end() ? found->second : glyphs_.emplace(code, Draw(code)).first->second;
}

Glyph GlyphFace::Draw(PangoGlyph code) const {
  Glyph glyph;
  if (!face_ || code == PANGO_GLYPH_EMPTY) return glyph;
  const FT_UInt index = code & PANGO_GLYPH_UNKNOWN_FLAG ? 0 : code;
  if (FT_Load_Glyph(face_, index, kPixels) != 0) return glyph;
  const FT_GlyphSlot slot = face_->glyph;
  const int bold = isBold_ ? 1 : 0;
  glyph.advance = static_cast<int>((slot->advance.x + 32) >> 6) + bold;
  if (HasSpoiltHints(face_, index) && FT_Load_Glyph(face_, index, kPixels | FT_LOAD_FORCE_AUTOHINT) != 0) return glyph;
  const FT_Bitmap& bitmap = slot->bitmap;
  if (bitmap.pixel_mode != FT_PIXEL_MODE_MONO) return glyph;
  const int width = static_cast<int>(bitmap.width);
  for (int y = 0; y < static_cast<int>(bitmap.rows); ++y) {
    const std::uint8_t* bits = bitmap.buffer + static_cast<std::ptrdiff_t>(y) * bitmap.pitch;
    const auto isSet = [&](int x) { return x >= 0 && x < width && (bits[x >> 3] >> (7 - (x & 7)) & 1); };
    for (int x = 0; x < width + bold; ++x) {
      const int start = x;
      while (isSet(x) || (bold && isSet(x - 1))) ++x;
      if (x > start) glyph.rows.push_back({slot->bitmap_left + start, y - slot->bitmap_top, x - start});
    }
  }
  return glyph;
}

}  // namespace platform
