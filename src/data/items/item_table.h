#pragma once

#include <string>
#include <string_view>
#include <vector>

struct ItemTableEntry {
  std::string m_identifiedName, m_identifiedResName;
  std::vector<std::string> m_identifiedDesc;
  std::string m_unidentifiedName, m_unidentifiedResName;
  std::vector<std::string> m_unidentifiedDesc;
  int m_locationMask = 0, m_slotCount = 0;
  std::vector<int> m_params;
  int m_viewId = 0;
};

struct CardNameEntry {
  std::string m_illustName, m_prefixName, m_postfixName;
};

struct QuestDisplayEntry {
  std::string m_title, m_iconName, m_imageName, m_description, m_summary;
};

void LoadItemTables();
// Look-ups never fail: an unknown id gives an entry of its own.
const ItemTableEntry& GetItemTableEntry(int itemId);
const CardNameEntry& GetCardNameEntry(int cardId);
bool IsCardId(int id);
bool IsBookItem(int itemId);
const QuestDisplayEntry& GetQuestDisplayInfo(int questId);
const std::vector<std::string>& GetMetalProcessList(int itemId);
std::vector<int> SearchItemIdsByName(std::string_view text, bool cardsOnly, bool isPartial);
bool IsAllDigits(std::string_view text);
