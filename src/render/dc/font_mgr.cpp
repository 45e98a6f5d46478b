#include "render/dc/font_mgr.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "app/client_info.h"
#include "app/language/language.h"

namespace {

constexpr int kKorean = 129, kJapanese = 128, kSimplifiedChinese = 134, kTraditionalChinese = 136;

// The faces are those that the game was made for, then what this machine has in their place.
struct Kind {
  const char8_t* faces[2];
  int charset;
};
constexpr Kind kKinds[] = {
    {{u8"굴림", u8"Gulim"}, kKorean},
    {{u8"Arial"}, 0},
    {{u8"ＭＳ Ｐゴシック", u8"MS Gothic"}, kJapanese},
    {{u8"宋体", u8"SimSun"}, kSimplifiedChinese},
    {{u8"細明體", u8"MingLiU"}, kTraditionalChinese},
    {{u8"Tahoma"}, 222},
    {{u8"Arial"}, 162},
    {{u8"Verdana"}, 0},
    {{u8"Verdana"}, 0},
    {{u8"Arial"}, 204},
    {{u8"Arial"}, 163},
    {{u8"Tahoma"}, 178},
};

struct Script {
  int charset;
  const char* language;
  const char* face;
};
constexpr Script kScripts[] = {
    {kKorean, "ko", "NanumGothic"},
    {kJapanese, "ja", "Mona"},
    {kSimplifiedChinese, "zh-cn", "AR PL UMing CN"},
    {kTraditionalChinese, "zh-tw", "AR PL UMing TW"},
    {222, "th", "Loma"},
    {178, "ar", "DejaVu Sans"},
    {0, "en", "Liberation Sans"},
};

constexpr const char* kEmbeddedFonts[kEmbeddedFontCount] = {
    "RixSquirrel_10.eot", "RixLoveangel_10.eot", "RixNHCgogo_10.eot", "RixDiary_10.eot",  "RixMiniHeart_10.eot",
    "RixFreshman_10.eot", "RixKid_10.eot",       "RixMagic_10.eot",   "RixJJangu_10.eot",
};
constexpr int kEmbeddedFontSize = 13;

const Script& GetScript(int charset) {
  const auto* found = std::find_if(std::begin(kScripts), std::end(kScripts) - 1,
                                   [=](const Script& script) { return script.charset == charset; });
  return *found;
}

platform::FontRequest MakeRequest(int kind, int size, int charset, bool isBold) {
  platform::FontRequest request;
  const Script& script = GetScript(charset);
  request.language = script.language;
  request.codePage = CharsetToCodePage(charset);
  if (const char* name = GetEmbeddedFontName(kind)) {
    request.faces = {name, script.face};
    request.emSize = request.cellHeight = kEmbeddedFontSize;
    return request;
  }
  if (kind >= 0 && kind < static_cast<int>(std::size(kKinds)) && kKinds[kind].charset == charset) {
    for (const char8_t* face : kKinds[kind].faces) {
      if (face) request.faces.emplace_back(reinterpret_cast<const char*>(face));
    }
  }
  request.faces.emplace_back(script.face);
  // East Asian faces fill their line, the others leave room above and below.
  const bool isFilled = kind == 0 || (kind >= 2 && kind <= 4);
  request.emSize = isFilled ? size : static_cast<int>(std::lround(size / 1.2));
  request.cellHeight = size;
  request.isBold = isBold;
  return request;
}

}  // namespace

CFontMgr& CFontMgr::GetInstance() {
  static CFontMgr instance;
  return instance;
}

platform::Font& CFontMgr::GetFont(int kind, int size, int charset, bool isBold) {
  // Players' texts name any of 256 charsets; most of them are unknown, and look like Latin.
  if (CharsetToCodePage(charset) == CharsetToCodePage(0)) charset = 0;
  const auto key = std::tuple(kind, size, charset);
  auto keyOf = [](const Entry& entry) { return std::tuple(entry.kind, entry.size, entry.charset); };
  auto at = std::lower_bound(m_fonts.begin(), m_fonts.end(), key,
                             [&](const Entry& entry, const auto& wanted) { return keyOf(entry) < wanted; });
  for (; at != m_fonts.end() && keyOf(*at) == key; ++at) {
    if (at->isBold == isBold) return *at->font;
  }
  auto font = std::make_unique<platform::Font>(MakeRequest(kind, size, charset, isBold));
  return *m_fonts.insert(at, {kind, size, charset, isBold, std::move(font)})->font;
}

const char* GetEmbeddedFontName(int kind) {
  const int index = kind - kFirstEmbeddedFont;
  return index >= 0 && index < kEmbeddedFontCount ? kEmbeddedFonts[index] : nullptr;
}

int GetFontCharset(int kind) {
  if (kind >= kFirstEmbeddedFont) return g_languageType == 0 ? kKorean : 0;
  return kind >= 0 && kind < static_cast<int>(std::size(kKinds)) ? kKinds[kind].charset : 0;
}
