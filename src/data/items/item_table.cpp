#include "data/items/item_table.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <set>
#include <span>

#include "app/client_info.h"
#include "app/home_text.h"
#include "app/messages.h"
#include "base/errors.h"
#include "data/client_context.h"
#include "data/items/item_info_mgr.h"
#include "data/tables/text_table_reader.h"

namespace {

struct Tables {
  std::map<int, ItemTableEntry> items;
  std::map<int, CardNameEntry> cards;
  std::set<int> books;
  std::map<int, QuestDisplayEntry> quests;
  std::map<int, std::vector<std::string>> metals;
};
Tables tables;

const std::string kUnknown = "Unknown Item";
const ItemTableEntry kUnknownItem{kUnknown, "사과", {kUnknown}, kUnknown, "사과", {kUnknown}, 0, 0, {}, 0};
const CardNameEntry kUnknownCard{"sorry", "", ""};

std::string MakeName(std::string_view text) { return CClientContext::ReplaceUnderscores(text); }

// ---- Whole items: "id#name#description#other name#other description#" ----

// Walks over a file's tokens. A record that needs more than there is, or a text where none stands, is incomplete.
class ItemReader {
 public:
  explicit ItemReader(std::vector<std::string> tokens) : tokens_(std::move(tokens)) {}
  bool IsAtEnd() const { return next_ >= tokens_.size(); }
  bool IsComplete() const { return !failed_; }

  std::string TakeField() {
    const std::vector<std::string> group = TakeGroup();
    failed_ |= group.empty();
    return group.empty() ? std::string() : group.back();
  }

  std::vector<std::string> TakeGroup() {
    const auto first = tokens_.begin() + next_;
    const auto end = std::find(first, tokens_.end(), CTextTableReader::kGroupEnd);
    failed_ |= end == tokens_.end();
    next_ = end - tokens_.begin() + (end != tokens_.end());
    return {first, end};
  }

 private:
  std::vector<std::string> tokens_;
  std::size_t next_ = 0;
  bool failed_ = false;
};

void Append(std::vector<std::string>& lines, std::vector<std::string> more) {
  std::ranges::move(more, std::back_inserter(lines));
}

bool ReadItem(ItemReader& reader) {
  const int id = std::atoi(reader.TakeField().c_str());
  const auto known = tables.items.find(id);
  ItemTableEntry item = known != tables.items.end() ? known->second : ItemTableEntry();
  item.m_identifiedName = MakeName(reader.TakeField());
  Append(item.m_identifiedDesc, reader.TakeGroup());
  const std::string otherName = reader.TakeField();
  if (otherName.find("idenitfied equal unidentified") != otherName.npos) {
    item.m_unidentifiedName = item.m_identifiedName;
    item.m_unidentifiedDesc = item.m_identifiedDesc;
  } else {
    item.m_unidentifiedName = MakeName(otherName);
    Append(item.m_unidentifiedDesc, reader.TakeGroup());
  }
  if (reader.IsComplete()) tables.items[id] = std::move(item);
  return reader.IsComplete();
}

bool LoadItemFile(const char* name) {
  std::vector<std::string> tokens;
  if (!CTextTableReader::LoadFile(tokens, name, 2)) return false;
  ItemReader reader(std::move(tokens));
  while (!reader.IsAtEnd()) {
    if (ReadItem(reader)) continue;
    ShowErrorMessage(HomeText("item.txt 스크립트를 확인해주세요.", "Please check the script item.txt."));
    break;
  }
  return true;
}

// ---- Single fields: "id#field#...#" ----

using Fields = std::span<const std::string>;

struct FieldFile {
  const char* name;
  std::size_t fields;
  void (*add)(int id, Fields fields);
};

constexpr FieldFile kNameFiles[] = {
    {"EventNum2ItemDisplayNameTable.txt", 1,
     [](int id, Fields f) { tables.items[id].m_unidentifiedName = MakeName(f[0]); }},
    {"EventIdNum2ItemDisplayNameTable.txt", 1,
     [](int id, Fields f) { tables.items[id].m_identifiedName = MakeName(f[0]); }},
};

constexpr FieldFile kFieldFiles[] = {
    {"EventNum2ItemResNameTable.txt", 1, [](int id, Fields f) { tables.items[id].m_unidentifiedResName = f[0]; }},
    {"EventIdNum2ItemResNameTable.txt", 1, [](int id, Fields f) { tables.items[id].m_identifiedResName = f[0]; }},
    {"itemSlotTable.txt", 1, [](int id, Fields f) { tables.items[id].m_locationMask = std::atoi(f[0].c_str()); }},
    {"itemParamTable.txt", 2,
     [](int id, Fields f) {
       for (const std::string& value : f) tables.items[id].m_params.push_back(std::atoi(value.c_str()));
     }},
    {"CardItemNameTable.txt", 0, [](int id, Fields) { tables.cards[id]; }},
    {"Num2CardIllustNameTable.txt", 1, [](int id, Fields f) { tables.cards[id].m_illustName = f[0]; }},
    {"CardPrefixNameTable.txt", 1, [](int id, Fields f) { tables.cards[id].m_prefixName = f[0]; }},
    // Those named here stand behind the item's name.
    {"CardPostfixNameTable.txt", 0,
     [](int id, Fields) {
       CardNameEntry& card = tables.cards[id];
       card.m_postfixName = std::exchange(card.m_prefixName, {});
     }},
    {"BookItemNameTable.txt", 0, [](int id, Fields) { tables.books.insert(id); }},
};

constexpr FieldFile kQuestFile = {"questID2display.txt", 5, [](int id, Fields f) {
                                    tables.quests[id] = {f[0], f[1], f[2], f[3], f[4]};
                                  }};

void Load(const FieldFile& file) {
  std::vector<std::string> tokens;
  CTextTableReader::LoadFile(tokens, file.name);
  for (Fields rest = tokens; rest.size() > file.fields; rest = rest.subspan(1 + file.fields)) {
    file.add(std::atoi(rest[0].c_str()), rest.subspan(1, file.fields));
  }
}

// ---- Lines below an id ----

struct LineFile {
  const char* name;
  void (*add)(int id, const std::string& line);
};

std::string Unscramble(std::string line) {
  ScrambleTableKey(line);
  return line;
}

constexpr LineFile kDescFiles[] = {
    {"EventNum2itemDescTable.txt",
     [](int id, const std::string& line) { tables.items[id].m_unidentifiedDesc.push_back(Unscramble(line)); }},
    {"EventIdNum2itemDescTable.txt",
     [](int id, const std::string& line) { tables.items[id].m_identifiedDesc.push_back(Unscramble(line)); }},
};

constexpr LineFile kMetalFile = {"MetalProcessItemList.txt",
                                 [](int id, const std::string& line) { tables.metals[id].push_back(line); }};

void Load(const LineFile& file) {
  std::vector<std::string> tokens;
  CTextTableReader::LoadFile(tokens, file.name, 1);
  int id = 0;
  for (const std::string& token : tokens) {
    if (token.empty()) continue;
    if (IsAllDigits(token)) {
      id = std::atoi(token.c_str());
    } else {
      file.add(id, token);
    }
  }
}

template <class Map>
const typename Map::mapped_type& Find(const Map& map, int id, const typename Map::mapped_type& missing) {
  const auto entry = map.find(id);
  return entry != map.end() ? entry->second : missing;
}

}  // namespace

void LoadItemTables() {
  tables = {};
  const bool hasItems = LoadItemFile("item.txt"), hasEventItems = LoadItemFile("eventItem.txt");
  if (!hasItems && !hasEventItems) {
    for (const FieldFile& file : kNameFiles) Load(file);
    for (const LineFile& file : kDescFiles) Load(file);
    if (const CItemInfoMgr* itemInfo = CItemInfoMgr::GetInstance()) itemInfo->FillItemTable(tables.items);
  } else if (const CItemInfoMgr* itemInfo = CItemInfoMgr::GetInstance()) {
    itemInfo->FillSlotsAndViews(tables.items);
  }
  for (const FieldFile& file : kFieldFiles) Load(file);
  if (g_serviceType == kServiceKorea) Load(kQuestFile);
  Load(kMetalFile);
  tables.items.erase(0);  // what stands before a file's first id belongs to no item
  tables.cards.erase(0);
}

const ItemTableEntry& GetItemTableEntry(int itemId) { return Find(tables.items, itemId, kUnknownItem); }
const CardNameEntry& GetCardNameEntry(int cardId) { return Find(tables.cards, cardId, kUnknownCard); }
bool IsCardId(int id) { return tables.cards.contains(id); }
bool IsBookItem(int itemId) { return tables.books.contains(itemId); }

const QuestDisplayEntry& GetQuestDisplayInfo(int questId) {
  static const QuestDisplayEntry kNone;
  return Find(tables.quests, questId, kNone);
}

const std::vector<std::string>& GetMetalProcessList(int itemId) {
  static const std::vector<std::string> kNone;
  return Find(tables.metals, itemId, kNone);
}

std::vector<int> SearchItemIdsByName(std::string_view text, bool cardsOnly, bool isPartial) {
  const auto matches = [&](const std::string& name) {
    return !name.empty() && (isPartial ? name.find(text) != name.npos : name == text);
  };
  std::vector<int> ids;
  for (const auto& [id, item] : tables.items) {
    const auto card = tables.cards.find(id);
    const bool isCard = card != tables.cards.end();
    if ((cardsOnly && !isCard) || item.m_identifiedName.empty()) continue;
    if (matches(item.m_identifiedName) ||
        (isCard && (matches(card->second.m_prefixName) || matches(card->second.m_postfixName)))) {
      ids.push_back(id);
    }
  }
  return ids;
}

bool IsAllDigits(std::string_view text) {
  return std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
}
