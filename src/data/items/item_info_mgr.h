#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/single.h"
#include "data/items/item_table.h"

// Names, pictures and descriptions of items from a script. They count where the data has no item files.
class CItemInfoMgr : public Single<CItemInfoMgr> {
 public:
  struct lcData {
    std::string m_unidentifiedName, m_unidentifiedResName;
    std::vector<std::string> m_unidentifiedDesc;
    std::string m_identifiedName, m_identifiedResName;
    std::vector<std::string> m_identifiedDesc;
    int m_slotCount = 0, m_viewId = 0;
  };

  bool Load();
  void FillItemTable(std::map<int, ItemTableEntry>& items) const;
  // For items that a text table has named: it tells neither, and nobody would be seen with a weapon.
  void FillSlotsAndViews(std::map<int, ItemTableEntry>& items) const;

  std::map<int, lcData> m_itemInfo;
};
