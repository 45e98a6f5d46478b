#include "app/service_table.h"

#include "app/client_info.h"
#include "app/language/language.h"
#include "app/language/language_arb.h"
#include "app/language/language_tc.h"
#include "app/language/language_th.h"

namespace {

template <class Language>
CLanguage* Get() {
  static Language language;
  return &language;
}

constexpr auto kPlain = Get<CLanguage>, kChinese = Get<CLanguageTC>, kThai = Get<CLanguageTH>,
               kArabic = Get<CLanguageARB>;
constexpr int kKeep = kKeepTagMode;

// clang-format off
constexpr ServiceRow kServices[] = {
    // number            name          language page  object   tags  loading names may change first states
    {kServiceKorea,      "korea",       0,  949, kPlain,   kKeep,  7, 1, true,  {0, 0, 0}},
    {kServiceAmerica,    "america",     1, 1252, kPlain,   kKeep, 12, 0, false, {2, 2, 0}},
    {kServiceJapan,      "japan",       2,  932, kPlain,   kKeep,  1, 0, false, {2, 2, 2}},
    {kServiceChina,      "china",       3,  936, kChinese, kKeep,  4, 0, false, {2, 2, 2}},
    {kServiceTaiwan,     "taiwan",      4,  950, kChinese, kKeep,  1, 0, false, {1, 1, 1}},
    {kServiceThai,       "thai",        5,  874, kThai,    kKeep,  8, 0, false, {2, 2, 0}},
    {kServiceIndonesia,  "indonesia",   1, 1252, kPlain,   kKeep,  9, 1, true,  {1, 2, 0}},
    {kServicePhilippine, "philippine",  1, 1252, kPlain,   kKeep,  6, 0, false, {2, 2, 0}},
    {kServiceMalaysia,   "malaysia",    1, 1252, kPlain,   kKeep,  1, 0, false, {1, 1, 1}},
    {kServiceSingapore,  "singapore",   1, 1252, kPlain,   kKeep,  1, 0, false, {1, 1, 1}},
    {kServiceGermany,    "germany",     1, 1252, kPlain,       1,  1, 0, true,  {2, 2, 0}},
    {kServiceIndia,      "india",       1, 1252, kPlain,       0,  1, 0, false, {2, 2, 0}},
    {kServiceBrazil,     "brazil",      6, 1252, kPlain,       0,  1, 0, true,  {1, 1, 1}},
    {kServiceAustralia,  "australia",   1, 1252, kPlain,   kKeep,  1, 0, false, {2, 2, 0}},
    {kServiceRussia,     "russia",      1, 1251, kPlain,       0,  1, 0, false, {2, 2, 0}},
    {kServiceVietnam,    "vietnam",     7, 1258, kPlain,       0,  1, 0, false, {2, 2, 0}},
    {kServiceChile,      "chile",       1, 1252, kPlain,       0,  1, 0, false, {2, 2, 0}},
    {kServiceFrance,     "france",      6, 1252, kPlain,       0,  1, 0, false, {2, 2, 0}},
    {kServiceUae,        "uae",        11, 1256, kArabic,  kKeep,  1, 0, false, {2, 2, 2}},
};
// clang-format on

template <class Matches>
const ServiceRow* Find(Matches matches) {
  for (const ServiceRow& row : kServices) {
    if (matches(row)) return &row;
  }
  return nullptr;
}

}  // namespace

const ServiceRow* FindService(int type) {
  return Find([=](const ServiceRow& row) { return row.type == type; });
}

const ServiceRow* FindService(std::string_view name) {
  return Find([=](const ServiceRow& row) { return row.name == name; });
}
