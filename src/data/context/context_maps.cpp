// Tables of maps: names, music, camera, fog, properties.
#include <algorithm>
#include <cstdlib>

#include "app/client_info.h"
#include "app/messages.h"
#include "base/errors.h"
#include "data/client_context.h"
#include "data/records.h"
#include "data/tables/text_table_reader.h"
#include "fs/data_file.h"

namespace {

constexpr int kUnknownMap = 187;  // message
constexpr std::size_t kViewPointValues = 9, kFogValues = 4;

// Instances of a map share its entry: 0026@tower is 6@tower in the tables.
std::string GetTableKey(std::string_view mapName) {
  std::string key(mapName);
  const std::size_t at = key.rfind('@');
  if (at != key.npos && at > 3) key.erase(at - 4, 3);
  return key;
}

constexpr auto kKey = [](const auto& entry) -> const std::string& { return entry.first; };

// The value of a map in a table that is sorted by names; null without one.
template <class Value>
const Value* Find(const std::vector<std::pair<std::string, Value>>& table, const std::string& key) {
  const auto entry = std::ranges::lower_bound(table, key, {}, kKey);
  return entry != table.end() && entry->first == key ? &entry->second : nullptr;
}

std::vector<std::pair<std::string, std::string>> LoadPairs(std::string_view fileName) {
  std::vector<std::string> tokens;
  CTextTableReader::LoadFile(tokens, fileName);
  std::vector<std::pair<std::string, std::string>> table;
  for (std::size_t i = 0; i + 1 < tokens.size(); i += 2) table.emplace_back(tokens[i], tokens[i + 1]);
  std::ranges::stable_sort(table, {}, kKey);
  return table;
}

Records LoadRecords(std::string_view fileName, std::size_t valueCount) {
  CDataFile file;
  if (!file.Open(fileName)) return {};
  Records table = ReadRecords(file.Text(), valueCount);
  std::ranges::stable_sort(table, {}, kKey);
  return table;
}

const std::vector<std::string>& GetValues(const Records& table, std::string_view mapName, bool& isFound,
                                          const std::vector<std::string>& none) {
  const std::vector<std::string>* values = Find(table, GetTableKey(mapName));
  isFound = values != nullptr;
  return isFound ? *values : none;
}

// Takes the next number off a text with comments in the manner of C. False at its end.
bool TakeNumber(std::string_view& text, int& number) {
  constexpr std::string_view kBlanks = " \t\r\n";
  constexpr std::size_t kLongestNumber = 15;
  const auto skip = [&](std::size_t length) { text.remove_prefix(std::min(length, text.size())); };
  const auto skipPast = [&](std::string_view end) {
    const std::size_t at = text.find(end, 2);
    skip(at == text.npos ? at : at + end.size());
  };
  while (!text.empty()) {
    if (text.starts_with("//")) {
      skipPast("\n");
    } else if (text.starts_with("/*")) {
      skipPast("*/");
    } else if (text[0] == '/' || kBlanks.find(text[0]) != kBlanks.npos) {
      skip(1);
    } else {
      const std::string_view token = text.substr(0, text.find_first_of(kBlanks));
      number = std::atoi(std::string(token.substr(0, kLongestNumber)).c_str());
      skip(token.size());
      return true;
    }
  }
  return false;
}

}  // namespace

void CClientContext::LoadMapNameTable() { m_mapNameTable = LoadPairs("mapNameTable.txt"); }

void CClientContext::LoadMp3NameTable() { m_mp3NameTable = LoadPairs("mp3NameTable.txt"); }

void CClientContext::LoadIndoorRswTable() {
  CTextTableReader::LoadFile(m_indoorRswTable, "indoorRswTable.txt");
  std::ranges::sort(m_indoorRswTable);
}

void CClientContext::LoadViewPointTable() { m_viewPointTable = LoadRecords("ViewPointTable.txt", kViewPointValues); }

void CClientContext::LoadFogParameterTable() { m_fogParameterTable = LoadRecords("fogParameterTable.txt", kFogValues); }

void CClientContext::LoadMapObjLightTable() {
  m_mapObjLightTable.clear();
  for (const auto& [name, value] : LoadPairs("mapObjLightTable.txt"))
    m_mapObjLightTable.emplace_back(name, value != "off");
}

void CClientContext::LoadBuyingStoreItemList() {
  std::vector<std::string> tokens;
  CTextTableReader::LoadFile(tokens, "BuyingStoreItemList.txt");
  m_buyingStoreItemIds.clear();
  for (const std::string& token : tokens) m_buyingStoreItemIds.push_back(std::atoi(token.c_str()));
}

void CClientContext::LoadMapInfoTable() {
  CDataFile file;
  if (!file.Open("MapInfoTable.scp")) {
    if (g_serviceType == kServiceKorea) {
      ShowErrorMessage("Load MapInfoTable Failed!");
    } else {
      m_mapProperty = {};
    }
    return;
  }
  std::string_view text = file.Text();
  for (auto& record : m_mapProperty)
    for (int& word : record)
      if (!TakeNumber(text, word)) return;
}

std::string CClientContext::GetMapDisplayName(std::string_view mapName) const {
  const std::string* name = Find(m_mapNameTable, GetTableKey(mapName));
  return name ? *name : GetMsgString(kUnknownMap);
}

std::string CClientContext::GetBgmFileName(std::string_view mapName) const {
  const std::string* name = Find(m_mp3NameTable, GetTableKey(mapName));
  return name ? *name : "bgm\\01.mp3";
}

bool CClientContext::IsIndoorMap(std::string_view mapName) const {
  return std::ranges::binary_search(m_indoorRswTable, GetTableKey(mapName));
}

const std::vector<std::string>& CClientContext::GetViewPointValues(std::string_view mapName, bool& isFound) const {
  static const std::vector<std::string> kNone(kViewPointValues);
  return GetValues(m_viewPointTable, mapName, isFound, kNone);
}

const std::vector<std::string>& CClientContext::GetFogParameterValues(std::string_view mapName, bool& isFound) const {
  static const std::vector<std::string> kNone(kFogValues);
  return GetValues(m_fogParameterTable, mapName, isFound, kNone);
}

bool CClientContext::IsMapObjLightOn(std::string_view mapName) const {
  const std::uint8_t* isOn = Find(m_mapObjLightTable, std::string(mapName));
  return !isOn || *isOn;
}
