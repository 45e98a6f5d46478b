#include "platform/text/font_map.h"

#include <fontconfig/fontconfig.h>
#include <pango/pangofc-fontmap.h>
#include <pango/pangoft2.h>

#include <map>

#include "platform/text/embedded_font.h"
#include "platform/text/glyphs.h"

namespace platform {
namespace {

// Embedded faces by the names that the game gives them; their files call them something else.
std::map<std::string, std::string, std::less<>>& EmbeddedFamilies() {
  static std::map<std::string, std::string, std::less<>> families;
  return families;
}

bool IsInstalled(const std::string& family) {
  FcPattern* pattern = FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, family.c_str(), nullptr);
  FcObjectSet* fields = FcObjectSetBuild(FC_FAMILY, nullptr);
  FcFontSet* fonts = FcFontList(nullptr, pattern, fields);
  const bool isFound = fonts && fonts->nfont > 0;
  if (fonts) FcFontSetDestroy(fonts);
  FcObjectSetDestroy(fields);
  FcPatternDestroy(pattern);
  return isFound;
}

std::string ReadFamily(const std::string& path) {
  int count = 0;
  FcPattern* pattern = FcFreeTypeQuery(reinterpret_cast<const FcChar8*>(path.c_str()), 0, nullptr, &count);
  if (!pattern) return {};
  FcChar8* family = nullptr;
  std::string result;
  if (FcPatternGetString(pattern, FC_FAMILY, 0, &family) == FcResultMatch) result = reinterpret_cast<char*>(family);
  FcPatternDestroy(pattern);
  return result;
}

}  // namespace

FontMap::FontMap() {
  FT_Init_FreeType(&freetype);
  pango = pango_ft2_font_map_new();
  context = pango_font_map_create_context(pango);
  // Whole pixels come from the glyphs themselves.
  pango_context_set_round_glyph_positions(context, FALSE);
}

FontMap::~FontMap() {
  g_object_unref(context);
  g_object_unref(pango);
  FT_Done_FreeType(freetype);
}

std::shared_ptr<FontMap> GetFontMap() {
  static const auto map = std::make_shared<FontMap>();
  return map;
}

std::string FindFamily(const std::vector<std::string>& names) {
  for (const std::string& name : names) {
    const auto embedded = EmbeddedFamilies().find(name);
    if (embedded != EmbeddedFamilies().end()) return embedded->second;
    if (IsInstalled(name)) return name;
  }
  return {};
}

bool AddEmbeddedFont(const std::string& name, std::string_view path) {
  const std::string file = UnpackEmbeddedFont(path);
  if (file.empty()) return false;
  const std::string family = ReadFamily(file);
  if (family.empty() || !FcConfigAppFontAddFile(nullptr, reinterpret_cast<const FcChar8*>(file.c_str()))) return false;
  pango_fc_font_map_config_changed(PANGO_FC_FONT_MAP(GetFontMap()->pango));
  EmbeddedFamilies()[name] = family;
  return true;
}

void RemoveEmbeddedFont(const std::string& name) { EmbeddedFamilies().erase(name); }

}  // namespace platform
