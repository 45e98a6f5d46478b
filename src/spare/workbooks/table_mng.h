#pragma once

#include <map>
#include <memory>
#include <string_view>

#include "data/tables/entry_queue_info.h"

// The table of instanced battles as tools keep it: in a workbook, and in a binary file made of it.
class CTableMng {
 public:
  static bool CreateInstance();  // anew, filled from the binary file
  static void DestroyInstance() { s_instance.reset(); }
  static CTableMng* GetInstance() { return s_instance.get(); }
  static bool Reload();
  static const EntryQueueInfo* Find(int queueId);
  static bool Insert(int queueId, EntryQueueInfo record);  // false when the id is taken
  static bool SaveXls();                                   // keeps the workbook's three rows of headers

  void Clear() { m_records.clear(); }
  bool LoadFromBex();
  bool LoadFromXls();

  static inline bool s_isBexUsed = true;

 private:
  static inline std::unique_ptr<CTableMng> s_instance;
  std::map<int, EntryQueueInfo> m_records;
};
