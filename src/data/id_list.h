#pragma once

#include <string_view>

// Ids as tables list them: "28, 34, 51 to 53". Calls back with the first and last id of each entry.
template <class Visit>
constexpr void ForEachIdRange(std::string_view ids, Visit visit) {
  std::size_t at = 0;
  const auto readNumber = [&] {
    while (at < ids.size() && (ids[at] < '0' || ids[at] > '9')) ++at;
    int number = 0;
    for (; at < ids.size() && ids[at] >= '0' && ids[at] <= '9'; ++at) number = number * 10 + (ids[at] - '0');
    return number;
  };
  while (at < ids.size()) {
    const int first = readNumber();
    const bool isRange = ids.substr(at).starts_with(" to ");
    visit(first, isRange ? readNumber() : first);
  }
}

constexpr bool IsListed(std::string_view ids, int id) {
  bool isListed = false;
  ForEachIdRange(ids, [&](int first, int last) { isListed |= id >= first && id <= last; });
  return isListed;
}
