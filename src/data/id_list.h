#pragma once

#include <algorithm>
#include <initializer_list>
#include <span>
#include <string_view>

// Ids that the code asks for by name: `constexpr IdRange kTraps[] = {11, 12, {51, 53}};`
struct IdRange {
  constexpr IdRange(int id) : first(id), last(id) {}
  constexpr IdRange(int firstId, int lastId) : first(firstId), last(lastId) {}
  int first, last;
};

constexpr bool IsListed(std::span<const IdRange> ids, int id) {
  return std::ranges::any_of(ids, [id](const IdRange& range) { return id >= range.first && id <= range.last; });
}
constexpr bool IsListed(std::initializer_list<IdRange> ids, int id) {
  return IsListed(std::span(ids.begin(), ids.size()), id);
}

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
