// What the player types into the guide's window: words, or a keyword that lists everything or monsters by level.
#include "app/messages.h"
#include "quest/navi_mgr.h"
#include "ui/text/tag_text.h"
#include "windows/hud/navigation_wnd.h"

void CNaviMgr::RunSearch() {
  UINavigationWnd* window = GetWindow();
  if (window && SearchNames(m_queryText, m_searchKind, m_searchResults)) window->FillResultList();
}

bool CNaviMgr::SearchNames(std::string_view text, int filter, std::vector<NaviSearchResult>& results) const {
  std::vector<std::string> words;
  for (std::size_t start = 0, end = 0; (start = text.find_first_not_of(' ', end)) != text.npos;) {
    end = text.find(' ', start);
    words.emplace_back(text.substr(start, end - start));
  }
  if (words.empty()) return false;
  const int mode = ClassifyKeywords(words);
  results.clear();
  for (const auto& map : m_maps) {
    if (mode == kListAll) {
      map->CollectAll(filter, results);
    } else if (mode == kListLevels) {
      map->CollectMonstersByLevel(ParseNumber(words[0]), ParseNumber(words[1]), results);
    } else {
      map->CollectMatches(filter, words, results);
    }
  }
  return true;
}

int CNaviMgr::ClassifyKeywords(std::vector<std::string>& words) {
  constexpr int kPrefix = 2322, kLevelKeyword = 2323, kRangeSeparator = 2324, kAllKeyword = 2325;
  constexpr int kHighestLevel = 200;
  if (words.empty() || !words[0].starts_with(GetMsgString(kPrefix))) return kPlainWords;
  const std::string_view level = GetMsgString(kLevelKeyword), separator = GetMsgString(kRangeSeparator);
  if (words[0].size() <= level.size() || !words[0].starts_with(level)) {
    return words[0].starts_with(GetMsgString(kAllKeyword)) ? kListAll : kBadKeyword;
  }
  const std::string range = words[0].substr(level.size());
  const std::size_t middle = range.find(separator);
  const std::string low = range.substr(0, middle);
  std::string high = middle == range.npos ? low : range.substr(middle + separator.size());
  if (high.empty()) high = "199";
  if (ParseNumber(low) < 1 || ParseNumber(high) < ParseNumber(low) || ParseNumber(high) > kHighestLevel) {
    return kBadKeyword;
  }
  words = {low, high};
  return kListLevels;
}

NaviSearchResult CNaviMgr::GetSearchResult(int index) const {
  return index >= 0 && index < GetSearchResultCount() ? m_searchResults[index] : NaviSearchResult(NaviEntry::kNone);
}

bool CNaviMgr::SelectSearchResult(int index) {
  const NaviSearchResult result = GetSearchResult(index);
  if (!result) return false;
  m_shown = result;
  return BuildTargetInfo();
}
