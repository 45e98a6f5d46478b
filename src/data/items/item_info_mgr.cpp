#include "data/items/item_info_mgr.h"

#include "data/scripts/info_script.h"

namespace {

CItemInfoMgr::lcData& GetItem(int id) { return CItemInfoMgr::GetInstance()->m_itemInfo[id]; }

void AddItem(int id, std::string_view unidentifiedName, std::string_view unidentifiedResName,
             std::string_view identifiedName, std::string_view identifiedResName, int slotCount, int viewId) {
  CItemInfoMgr::lcData& item = GetItem(id);
  item.m_unidentifiedName = unidentifiedName;
  item.m_unidentifiedResName = unidentifiedResName;
  item.m_identifiedName = identifiedName;
  item.m_identifiedResName = identifiedResName;
  item.m_slotCount = slotCount;
  item.m_viewId = viewId;
}

void AddItemUnidentifiedDesc(int id, std::string_view line) { GetItem(id).m_unidentifiedDesc.emplace_back(line); }
void AddItemIdentifiedDesc(int id, std::string_view line) { GetItem(id).m_identifiedDesc.emplace_back(line); }

constexpr NativeFunction kFunctions[] = {
    {"AddItem", CallInfoFunction<AddItem>},
    {"AddItemUnidentifiedDesc", CallInfoFunction<AddItemUnidentifiedDesc>},
    {"AddItemIdentifiedDesc", CallInfoFunction<AddItemIdentifiedDesc>},
};

}  // namespace

bool CItemInfoMgr::Load() { return RunInfoScript("System/iteminfo.lub", "CItemInfoMgr", kFunctions); }

void CItemInfoMgr::FillItemTable(std::map<int, ItemTableEntry>& items) const {
  for (const auto& [id, info] : m_itemInfo) {
    ItemTableEntry& item = items[id];
    item.m_identifiedName = info.m_identifiedName;
    item.m_identifiedResName = info.m_identifiedResName;
    item.m_identifiedDesc.insert(item.m_identifiedDesc.end(), info.m_identifiedDesc.begin(),
                                 info.m_identifiedDesc.end());
    item.m_unidentifiedName = info.m_unidentifiedName;
    item.m_unidentifiedResName = info.m_unidentifiedResName;
    item.m_unidentifiedDesc.insert(item.m_unidentifiedDesc.end(), info.m_unidentifiedDesc.begin(),
                                   info.m_unidentifiedDesc.end());
    item.m_slotCount = info.m_slotCount;
    item.m_viewId = info.m_viewId;
  }
}

void CItemInfoMgr::FillSlotsAndViews(std::map<int, ItemTableEntry>& items) const {
  for (auto& [id, item] : items) {
    const auto info = m_itemInfo.find(id);
    if (info == m_itemInfo.end()) continue;
    item.m_slotCount = info->second.m_slotCount;
    item.m_viewId = info->second.m_viewId;
  }
}
