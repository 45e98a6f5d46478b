#include <algorithm>

#include "app/language/language.h"
#include "base/code_page.h"
#include "platform/user_language.h"

namespace {

struct Pair {
  int from, to;
};

template <std::size_t N>
int Find(const Pair (&table)[N], int from, int missing) {
  for (const Pair& row : table) {
    if (row.from == from) return row.to;
  }
  return missing;
}

constexpr Pair kCharsetOfLanguage[] = {
    {1, 178},  {2, 204},  {25, 204}, {34, 204}, {35, 204}, {5, 238},  {14, 238}, {21, 238},
    {24, 238}, {26, 238}, {27, 238}, {36, 238}, {47, 238}, {8, 161},  {13, 177}, {17, 128},
    {18, 129}, {30, 222}, {31, 162}, {37, 186}, {38, 186}, {39, 186}, {42, 163},
};

constexpr Pair kCodePageOfCharset[] = {
    {128, 932},  {129, 949},  {134, 936},  {136, 950},  {161, 1253}, {162, 1254}, {163, 1258},
    {177, 1255}, {178, 1256}, {186, 1257}, {204, 1251}, {222, 874},  {238, 1250},
};

constexpr int kChinese = 4, kTraditional = 1, kSimplified = 2;

// One for each code page. Those of East Asia come last, because they know the letters of many others.
constexpr int kInputLanguages[] = {
    9, 25, 8, 5, 31, 37, 13, 1, 30, 42, 17, 18, kSimplified << 10 | kChinese, kTraditional << 10 | kChinese};

}  // namespace

int LangIdToCharset(int languageId) {
  const int language = languageId & 0x3FF, region = languageId >> 10;
  if (language == kChinese) return region == kTraditional ? 136 : region == kSimplified ? 134 : 0;
  return Find(kCharsetOfLanguage, language, 0);
}

int CharsetToCodePage(int charset) { return Find(kCodePageOfCharset, charset, 1252); }

int LangIdToCodePage(int languageId) { return CharsetToCodePage(LangIdToCharset(languageId)); }

bool CanWrite(std::string_view utf8, int codePage) {
  return std::ranges::count(FromUtf8(utf8, codePage), '?') == std::ranges::count(utf8, '?');
}

int GuessInputLanguage(std::string_view utf8, int current) {
  std::vector<int> languages{current, platform::GetUserLanguage()};
  languages.insert(languages.end(), std::begin(kInputLanguages), std::end(kInputLanguages));
  return *std::ranges::min_element(
      languages, {}, [=](int language) { return std::ranges::count(FromUtf8(utf8, LangIdToCodePage(language)), '?'); });
}
