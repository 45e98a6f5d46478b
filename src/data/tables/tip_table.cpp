#include "data/tables/tip_table.h"

#include <utility>

#include "app/client_info.h"
#include "app/language/language.h"
#include "fs/data_file.h"
#include "platform/files.h"

CTipTable& CTipTable::GetTipsOfTheDay() {
  static CTipTable table(&CTipTable::LoadTipOfTheDay);
  return table;
}

CTipTable& CTipTable::GetGuildTips() {
  static CTipTable table(&CTipTable::LoadGuildTip);
  return table;
}

const std::vector<CTipTable::Tip>& CTipTable::GetAllTips() {
  if (!m_isLoaded) (this->*m_load)();
  return m_tips;
}

CTipTable::Tip CTipTable::GetTip(int index) {
  if (GetCount() == 0) return {};
  return m_tips[index >= 0 && index < GetCount() ? index : 0];
}

bool CTipTable::LoadTipOfTheDay() {
  if (g_serviceType == kServiceKorea) return LoadLooseFile("tipOfTheday.txt");
  if (g_serviceType != kServiceUae) return LoadDataFile("tipofday.txt");
  const bool isArabic = GetLanguage()->GetLanguageFolder() == "uae\\";
  return LoadLooseFile(isArabic ? "tipoftheday.txt" : "tipOfTheday_Eng.txt");
}

bool CTipTable::LoadGuildTip() {
  return g_serviceType == kServiceKorea ? LoadLooseFile("GuildTip.txt") : LoadDataFile("GuildTip.txt");
}

bool CTipTable::LoadLooseFile(std::string_view path) {
  m_isLoaded = true;
  const std::optional<Bytes> file = platform::ReadFile(path);
  if (file) Parse({reinterpret_cast<const char*>(file->data()), file->size()});
  return file.has_value();
}

bool CTipTable::LoadDataFile(std::string_view path) {
  m_isLoaded = true;
  CDataFile file;
  if (!file.Open(GetLanguage()->LocalizePath(path))) return false;
  Parse(file.Text());
  return true;
}

// A "#" ends a tip. What stands between it and the line's end begins the next one.
void CTipTable::Parse(std::string_view text) {
  Tip tip;
  std::string line;
  for (const char c : text) {
    if (c == '\r') continue;
    if (c != '\n' && c != '#') {
      line += c;
      continue;
    }
    tip.push_back(std::exchange(line, {}));
    if (c == '#') m_tips.push_back(std::exchange(tip, {}));
  }
}
