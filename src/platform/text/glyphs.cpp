#include "platform/text/glyphs.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>

#include "base/code_page.h"
#include "platform/text/font_map.h"
#include "platform/text/glyph_face.h"

namespace platform {
namespace {

constexpr std::size_t kRunsKept = 2048;

int ToPixels(int pangoUnits) { return static_cast<int>(std::lround(static_cast<double>(pangoUnits) / PANGO_SCALE)); }

// Control characters have no letter; carriage returns travel inside chat lines.
bool IsControl(std::string_view character) {
  const auto byte = static_cast<unsigned char>(character[0]);
  return byte < 0x20 || byte == 0x7F;
}

int GetCharLength(std::string_view text, int codePage) {
  if (codePage != kUtf8) return CharLength(text, codePage);
  const auto isFollower = [](char byte) { return (byte & 0xC0) == 0x80; };
  return static_cast<int>(std::find_if_not(text.begin() + 1, text.end(), isFollower) - text.begin());
}

// The text in UTF-8, and for each of its characters where it starts there and in the original.
struct Unicode {
  struct Character {
    int utf8, byte;
  };
  std::string text;
  std::vector<Character> characters;

  Unicode(std::string_view original, int codePage) {
    // One conversion for all, with line feeds between the characters to find them again.
    std::string lines;
    for (std::size_t at = 0; at < original.size();) {
      const std::string_view character = original.substr(at, GetCharLength(original.substr(at), codePage));
      if (!IsControl(character)) {
        characters.push_back({0, static_cast<int>(at)});
        (lines += character) += '\n';
      }
      at += character.size();
    }
    std::size_t next = 0;
    for (char byte : codePage == kUtf8 ? lines : ToUtf8(lines, codePage)) {
      if (byte != '\n') {
        text += byte;
      } else if (++next < characters.size()) {
        characters[next].utf8 = static_cast<int>(text.size());
      }
    }
  }

  int ToByte(int utf8) const {
    const auto at = std::lower_bound(characters.begin(), characters.end(), utf8,
                                     [](const Character& character, int place) { return character.utf8 < place; });
    return at == characters.end() ? characters.back().byte : at->byte;
  }
};

}  // namespace

struct Font::Machine {
  std::shared_ptr<FontMap> map = GetFontMap();
  PangoLayout* layout = pango_layout_new(map->context);
  std::map<PangoFont*, GlyphFace> faces;
  int baseLine = 0;
  bool isBold;

  explicit Machine(const FontRequest& request) : isBold(request.isBold) {
    PangoFontDescription* description = pango_font_description_new();
    const std::string family = FindFamily(request.faces);
    pango_font_description_set_family(description, family.empty() ? "sans-serif" : family.c_str());
    pango_font_description_set_absolute_size(description, std::max(request.emSize, 1) * PANGO_SCALE);
    pango_layout_set_font_description(layout, description);

    PangoLanguage* language = pango_language_from_string(request.language.c_str());
    PangoAttrList* attributes = pango_attr_list_new();
    pango_attr_list_insert(attributes, pango_attr_font_features_new("kern=0,liga=0,clig=0"));
    pango_attr_list_insert(attributes, pango_attr_language_new(language));
    pango_layout_set_attributes(layout, attributes);
    pango_attr_list_unref(attributes);
    pango_layout_set_single_paragraph_mode(layout, TRUE);

    PangoFont* font = pango_font_map_load_font(map->pango, map->context, description);
    baseLine = request.cellHeight;
    if (font) {
      baseLine = static_cast<int>(std::lround(request.cellHeight * GetFace(font).GetAscent()));
      g_object_unref(font);
    }
    pango_font_description_free(description);
  }
  ~Machine() {
    for (const auto& [font, face] : faces) g_object_unref(font);
    g_object_unref(layout);
  }
  Machine(const Machine&) = delete;
  Machine& operator=(const Machine&) = delete;

  GlyphFace& GetFace(PangoFont* font) {
    const auto [place, isNew] = faces.try_emplace(font, map->freetype, font, isBold);
    if (isNew) g_object_ref(font);
    return place->second;
  }
};

Font::Font(const FontRequest& request)
    : machine_(std::make_unique<Machine>(request)), codePage_(request.codePage), height_(request.cellHeight) {}

Font::~Font() = default;

const TextRun& Font::LayOut(std::string_view text) {
  if (const auto found = recent_.find(text); found != recent_.end()) return found->second;
  if (recent_.size() >= kRunsKept) older_ = std::exchange(recent_, {});
  if (const auto found = older_.find(text); found != older_.end()) {
    return recent_.insert(older_.extract(found)).position->second;
  }
  return recent_.emplace(text, Make(text)).first->second;
}

TextRun Font::Make(std::string_view text) const {
  TextRun run;
  const Unicode unicode(text, codePage_);
  struct Placed {
    const Glyph* glyph;
    int x, y;
  };
  std::vector<Placed> placed;
  std::size_t spanCount = 0;
  std::map<int, int> widths;  // of clusters, by where they start in the UTF-8 text
  int pen = 0;

  pango_layout_set_text(machine_->layout, unicode.text.data(), static_cast<int>(unicode.text.size()));
  const PangoLayoutLine* line = pango_layout_get_line_readonly(machine_->layout, 0);
  for (const GSList* item = line ? line->runs : nullptr; item; item = item->next) {
    const auto* piece = static_cast<const PangoGlyphItem*>(item->data);
    const PangoGlyphString& glyphs = *piece->glyphs;
    GlyphFace& face = machine_->GetFace(piece->item->analysis.font);
    for (int i = 0; i < glyphs.num_glyphs;) {
      const int cluster = glyphs.log_clusters[i], start = pen;
      int shaped = 0;  // the same pen as the shaper has it, in fractions: marks are placed by it
      for (; i < glyphs.num_glyphs && glyphs.log_clusters[i] == cluster; ++i) {
        const PangoGlyphInfo& info = glyphs.glyphs[i];
        const Glyph& glyph = face.GetGlyph(info.glyph);
        const bool isMark = info.geometry.width == 0;
        const int x = isMark ? start + ToPixels(shaped + info.geometry.x_offset) : pen;
        const int y = machine_->baseLine + ToPixels(info.geometry.y_offset);
        placed.push_back({&glyph, x, y});
        spanCount += glyph.rows.size();
        shaped += info.geometry.width;
        if (!isMark) pen += glyph.advance;
      }
      widths[piece->item->offset + cluster] += pen - start;
    }
  }

  run.spans_.reserve(spanCount);
  for (const Placed& at : placed) {
    for (const Glyph::Row& row : at.glyph->rows) run.AddSpan(at.x + row.x, at.y + row.y, row.length);
  }
  run.places_.push_back({0, 0});
  for (const auto& [utf8, width] : widths) {
    if (utf8 > 0) run.places_.push_back({unicode.ToByte(utf8), run.width_});
    run.width_ += width;
  }
  run.places_.push_back({static_cast<int>(text.size()), run.width_});
  return run;
}

}  // namespace platform
