#include "quest/navi/navi_map.h"

#include <algorithm>
#include <utility>

#include "base/code_page.h"

namespace {

template <class T>
bool AddToList(std::vector<std::unique_ptr<T>>& list, std::unique_ptr<T> object) {
  if (!object) return false;
  list.push_back(std::move(object));
  return true;
}

// By whole characters: the second byte of one and the first of the next are no match.
bool HasWord(std::string_view text, std::string_view word) {
  for (; text.size() >= word.size() && !text.empty(); text.remove_prefix(CharLength(text))) {
    if (text.starts_with(word)) return true;
  }
  return false;
}

}  // namespace

bool CNaviMap::AddNpc(std::unique_ptr<CNavi_Object> npc) { return AddToList(m_npcs, std::move(npc)); }
bool CNaviMap::AddMonster(std::unique_ptr<CNavi_Object> monster) { return AddToList(m_monsters, std::move(monster)); }
bool CNaviMap::AddLink(std::unique_ptr<CNavi_Link> link) { return AddToList(m_links, std::move(link)); }

CNavi_Object* CNaviMap::FindNpc(int key, bool isId) const { return FindNaviObjectByKey(m_npcs, key, isId); }
CNavi_Object* CNaviMap::FindMonster(int key, bool isId) const { return FindNaviObjectByKey(m_monsters, key, isId); }
CNavi_Link* CNaviMap::FindLink(int key, bool isId) const { return FindNaviObjectByKey(m_links, key, isId); }

CNavi_Object* CNaviMap::FindNpcAt(int x, int y) const {
  return FindNaviObject(m_npcs, &CNavi_Object::GetPos, Point{x, y});
}

CNavi_Object* CNaviMap::FindMonsterByName(std::string_view name) const {
  return FindNaviObject(m_monsters, &CNavi_Object::GetName, name);
}

CNavi_Object* CNaviMap::FindMonsterByValue(int value) const {
  return FindNaviObject(m_monsters, &CNavi_Object::GetValue, value);
}

void CNaviMap::CollectMatches(int filter, std::span<const std::string> words, std::vector<NaviSearchResult>& results) {
  std::vector<std::string_view> open;  // the words that the map's own names don't have
  for (const std::string& word : words) {
    if (!HasWord(m_name, word) && !HasWord(m_displayName, word)) open.push_back(word);
  }
  const auto isWanted = [=](int kind) { return filter == kEverything || filter == kind; };
  const auto collect = [&](int kind, const std::vector<std::unique_ptr<CNavi_Object>>& list) {
    if (!isWanted(kind)) return;
    for (const auto& object : list) {
      if (std::ranges::all_of(open, [&](std::string_view word) { return HasWord(object->GetName(), word); })) {
        results.emplace_back(kind, object.get());
      }
    }
  };
  const bool isInterior = m_name.find("_in") != m_name.npos;
  if (isWanted(NaviEntry::kMap) && !isInterior && open.empty()) results.emplace_back(NaviEntry::kMap, this);
  collect(NaviEntry::kNpc, m_npcs);
  collect(NaviEntry::kMonster, m_monsters);
}

void CNaviMap::CollectMonstersByLevel(int low, int high, std::vector<NaviSearchResult>& results) const {
  for (const auto& monster : m_monsters) {
    const int level = monster->GetPos().x;
    if (level >= low && level <= high) results.emplace_back(NaviEntry::kMonster, monster.get());
  }
}
