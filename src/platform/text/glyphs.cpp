#include "platform/text/glyphs.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <map>

#include "base/code_page.h"
#include "platform/text/font_map.h"
#include "platform/text/glyph_face.h"
#include "platform/text/run_store.h"

namespace platform {
namespace {

int ToPixels(int pangoUnits) { return static_cast<int>(std::lround(static_cast<double>(pangoUnits) / PANGO_SCALE)); }

// Control characters have no letter; carriage returns travel inside chat lines.
bool IsControl(std::string_view character) {
  const auto byte = static_cast<unsigned char>(character[0]);
  return byte < 0x20 || byte == 0x7F;
}

int GetLetterLength(std::string_view text, int codePage) {
  return codePage == kUtf8 ? Utf8CharLength(text) : LetterLength(text, codePage);
}

// The text in UTF-8, and for each of its letters where it starts there and in the original.
struct Unicode {
  struct Start {
    int utf8, byte;
  };
  std::string text;
  std::vector<Start> letters;

  Unicode(std::string_view original, int codePage) {
    // One conversion for all, with line feeds between the letters to find them again.
    std::string lines;
    for (std::size_t at = 0; at < original.size();) {
      const std::string_view letter = original.substr(at, GetLetterLength(original.substr(at), codePage));
      if (!IsControl(letter)) {
        letters.push_back({0, static_cast<int>(at)});
        (lines += letter) += '\n';
      }
      at += letter.size();
    }
    std::size_t next = 0;
    for (char byte : codePage == kUtf8 ? lines : ToUtf8(lines, codePage)) {
      if (byte != '\n') {
        text += byte;
      } else if (++next < letters.size()) {
        letters[next].utf8 = static_cast<int>(text.size());
      }
    }
  }
};

// What the shaper draws as one: mostly a letter.
struct Cluster {
  int left = 0, width = 0;
  bool isFromRight = false;
};
using Clusters = std::map<int, Cluster>;  // by where they start in the UTF-8 text

// Letters that make one shape together share its width.
std::vector<Letter> ShareOut(const Clusters& clusters, const std::vector<Unicode::Start>& starts) {
  std::vector<Letter> letters;
  auto next = starts.begin();
  for (auto at = clusters.begin(); at != clusters.end();) {
    const auto& [left, width, isFromRight] = at->second;
    const int end = ++at == clusters.end() ? INT_MAX : at->first;
    const auto first = next;
    next = std::find_if(next, starts.end(), [=](const Unicode::Start& start) { return start.utf8 >= end; });
    const int count = static_cast<int>(next - first);
    for (int i = 0; i < count; ++i) {
      const int from = width * i / count, to = width * (i + 1) / count;
      letters.push_back({.byte = first[i].byte,
                         .left = left + (isFromRight ? width - to : from),
                         .right = left + (isFromRight ? width - from : to),
                         .isFromRight = isFromRight,
                         .isJoined = i > 0});
    }
    // A mark that the shaper keeps apart belongs to the letter before it all the same.
    if (count == 0 && !letters.empty()) {
      letters.back().left = std::min(letters.back().left, left);
      letters.back().right = std::max(letters.back().right, left + width);
    }
  }
  return letters;
}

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
    : machine_(std::make_unique<Machine>(request)), codePage_(request.codePage), height_(request.cellHeight) {
  static int count = 0;
  id_ = ++count;
}

Font::~Font() = default;

const TextRun& Font::LayOut(std::string_view text) {
  RunStore& store = RunStore::GetInstance();
  const TextRun* run = store.Find(id_, text);
  return run ? *run : store.Keep(id_, text, Make(text));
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
  Clusters clusters;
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
      const bool isFromRight = piece->item->analysis.level % 2 != 0;
      clusters.try_emplace(piece->item->offset + cluster, Cluster{start, 0, isFromRight}).first->second.width +=
          pen - start;
    }
  }

  run.spans_.reserve(spanCount);
  for (const Placed& at : placed) {
    for (const Glyph::Row& row : at.glyph->rows) run.AddSpan(at.x + row.x, at.y + row.y, row.length);
  }
  run.letters_ = ShareOut(clusters, unicode.letters);
  run.length_ = static_cast<int>(text.size());
  run.width_ = pen;
  return run;
}

}  // namespace platform
