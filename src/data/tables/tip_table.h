#pragma once

#include <string>
#include <string_view>
#include <vector>

// Short texts that help the player, each of some lines. A table is read when it is first asked for.
class CTipTable {
 public:
  using Tip = std::vector<std::string>;

  static CTipTable& GetTipsOfTheDay();
  static CTipTable& GetGuildTips();

  int GetCount() { return static_cast<int>(GetAllTips().size()); }
  Tip GetTip(int index);  // the first for an index outside the table, no lines for an empty table
  const std::vector<Tip>& GetAllTips();

  // False when there is no file.
  bool LoadTipOfTheDay();
  bool LoadGuildTip();

 private:
  explicit CTipTable(bool (CTipTable::*load)()) : m_load(load) {}
  bool LoadLooseFile(std::string_view path);
  bool LoadDataFile(std::string_view path);
  void Parse(std::string_view text);

  bool (CTipTable::*m_load)();
  bool m_isLoaded = false;
  std::vector<Tip> m_tips;
};
