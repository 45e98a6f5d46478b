#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "data/id_list.h"
#include "data/scripts/lua_host.h"

// A name and the ids that carry it: "7, 13, 4054 to 4060".
struct NameRow {
  std::string_view name, ids;
};

// The table grows as far as the rows need, with the usual name in its gaps: the one that GetNameAt gives beyond it.
inline void AddNames(
    std::vector<std::string>& table, std::span<const NameRow> rows, const std::string& usual,
    int (*toIndex)(int id) = [](int id) { return id; }) {
  for (const NameRow& row : rows) {
    ForEachIdRange(row.ids, [&](int first, int last) {
      if (toIndex(last) >= std::ssize(table)) table.resize(toIndex(last) + 1, usual);
      for (int id = first; id <= last; ++id) table[toIndex(id)] = row.name;
    });
  }
}

// Replaces the names that a script function has for its ids.
inline void AskNames(CLuaHost* host, std::string_view function, std::vector<std::string>& table, int first, int last) {
  for (int id = first; host && id <= last; ++id) host->CallFunc(function, "d>s", id, &table[id]);
}

inline const std::string kNoName;

inline const std::string& GetNameAt(const std::vector<std::string>& table, int index, const std::string& fallback) {
  return index >= 0 && index < static_cast<int>(table.size()) ? table[index] : fallback;
}
