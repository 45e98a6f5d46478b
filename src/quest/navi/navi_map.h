#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "quest/navi/navi_object.h"

// What the guide leads to or shows: a map, or something on it.
struct NaviEntry {
  enum Kind : int { kNone = -1, kCell, kMap, kNpc, kMonster, kStep = 6 };

  NaviEntry() = default;
  NaviEntry(int kind, CNaviMap* map) : m_kind(kind), m_map(map) {}
  NaviEntry(int kind, CNavi_Object* object)
      : m_kind(kind), m_map(object ? object->GetMap() : nullptr), m_object(object) {}
  explicit NaviEntry(int kind) : m_kind(kind) {}
  explicit operator bool() const { return m_map || m_object; }
  bool operator==(const NaviEntry&) const = default;
  bool HasCell() const { return m_kind == kCell || m_kind == kNpc; }  // for the others, the map is the goal

  int m_kind = kCell;
  CNaviMap* m_map = nullptr;
  CNavi_Object* m_object = nullptr;  // of a step: its link
};
using NaviSearchResult = NaviEntry;

struct CNaviMap {
  static constexpr int kOutdoor = 5001;  // the type that has a picture
  static constexpr int kEverything = 0;  // a filter; the others are the kinds of NaviEntry

  const std::string& GetDisplayName() const { return m_displayName; }
  int GetType() const { return m_type; }
  int GetWidth() const { return m_width; }
  int GetHeight() const { return m_height; }
  int GetLinkCount() const { return static_cast<int>(m_links.size()); }

  bool AddNpc(std::unique_ptr<CNavi_Object> npc);
  bool AddMonster(std::unique_ptr<CNavi_Object> monster);
  bool AddLink(std::unique_ptr<CNavi_Link> link);
  // The key is an id or an index.
  CNavi_Object* FindNpc(int key, bool isId) const;
  CNavi_Object* FindMonster(int key, bool isId) const;
  CNavi_Link* FindLink(int key, bool isId) const;
  CNavi_Object* FindNpcAt(int x, int y) const;
  CNavi_Object* FindMonsterByName(std::string_view name) const;
  CNavi_Object* FindMonsterByValue(int value) const;

  void CollectMatches(int filter, std::span<const std::string> words, std::vector<NaviSearchResult>& results);
  void CollectAll(int filter, std::vector<NaviSearchResult>& results) { CollectMatches(filter, {}, results); }
  void CollectMonstersByLevel(int low, int high, std::vector<NaviSearchResult>& results) const;

  int m_index = 0;
  int m_type = kOutdoor;
  std::string m_name{}, m_displayName{};
  int m_width = 0, m_height = 0;
  std::vector<std::unique_ptr<CNavi_Object>> m_npcs{}, m_monsters{};
  std::vector<std::unique_ptr<CNavi_Link>> m_links{};
};

inline std::string_view GetNaviMapName(const CNaviMap* map) { return map ? map->m_name : std::string_view(); }

// The first of a list for which the getter gives what is wanted, or null.
template <class T, class Getter, class Value>
T* FindNaviObject(const std::vector<std::unique_ptr<T>>& list, Getter get, const Value& wanted) {
  for (const std::unique_ptr<T>& object : list) {
    if (((*object).*get)() == wanted) return object.get();
  }
  return nullptr;
}

template <class T>
T* FindNaviObjectByKey(const std::vector<std::unique_ptr<T>>& list, int key, bool isId) {
  if (isId) return FindNaviObject(list, &T::GetId, key);
  return key >= 0 && key < std::ssize(list) ? list[key].get() : nullptr;
}
