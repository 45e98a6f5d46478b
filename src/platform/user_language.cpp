#include "platform/user_language.h"

#include <cstdlib>
#include <string_view>

namespace platform {
namespace {

struct Language {
  std::string_view locale;  // how its name begins
  int id, region = 1;
};

constexpr Language kLanguages[] = {
    {"zh_TW", 4, 1}, {"zh_HK", 4, 1}, {"zh", 4, 2}, {"ar", 1},  {"bg", 2},  {"cs", 5},  {"de", 7},
    {"el", 8},       {"en", 9},       {"es", 10},   {"fr", 12}, {"he", 13}, {"hu", 14}, {"it", 16},
    {"ja", 17},      {"ko", 18},      {"pl", 21},   {"pt", 22}, {"ro", 24}, {"ru", 25}, {"hr", 26},
    {"sr", 26},      {"sk", 27},      {"th", 30},   {"tr", 31}, {"id", 33}, {"uk", 34}, {"be", 35},
    {"sl", 36},      {"et", 37},      {"lv", 38},   {"lt", 39}, {"vi", 42}, {"mk", 47},
};
constexpr int kEnglish = 9;

std::string_view GetLocale() {
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(name);
    if (value && *value) return value;
  }
  return {};
}

}  // namespace

std::uint16_t GetUserLanguage() {
  const std::string_view locale = GetLocale();
  for (const Language& language : kLanguages) {
    if (locale.starts_with(language.locale)) return static_cast<std::uint16_t>(language.region << 10 | language.id);
  }
  return 1 << 10 | kEnglish;
}

}  // namespace platform
