#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/rect.h"

class CNavi_Link;
struct CNaviMap;

struct NaviDistance {
  CNavi_Link* m_target = nullptr;
  int m_distance = 0;  // in cells, on foot
};

// A person or a monster of the route guide's tables, and the base of its links.
class CNavi_Object {
 public:
  enum Kind : int { kFirstNpc = 100, kNpc = 101, kLastNpc = 104, kBoss = 301 };
  using DistanceIterator = std::vector<NaviDistance>::const_iterator;

  CNavi_Object() = default;
  CNavi_Object(int kind, int value, std::string name, std::string name2, Point pos, CNaviMap* map);
  CNavi_Object(const CNavi_Object&) = default;
  CNavi_Object& operator=(const CNavi_Object&) = default;
  virtual ~CNavi_Object() = default;

  int GetId() const { return m_id; }
  int GetKind() const { return m_kind; }
  int GetValue() const { return m_value; }  // the job that names its sprite
  const std::string& GetName() const { return m_name; }
  const std::string& GetName2() const { return m_name2; }
  // A monster has no place. Its x is its level, the bytes of its y are race, size and element.
  Point GetPos() const { return {m_x, m_y}; }
  CNaviMap* GetMap() const { return m_map; }  // a scroll has none
  bool SetId(int id);                         // only once
  virtual void SetKind(int kind) { m_kind = kind; }

  // Of a person: the links from whose arrival one can walk there. Of a link: the others of its map.
  DistanceIterator DistancesBegin() const { return m_distances.begin(); }
  DistanceIterator DistancesEnd() const { return m_distances.end(); }
  int DistanceCount() const { return static_cast<int>(m_distances.size()); }
  void AddDistance(const NaviDistance& distance) { m_distances.push_back(distance); }
  DistanceIterator EraseDistance(DistanceIterator entry) { return m_distances.erase(entry); }
  void ClearDistances() { m_distances.clear(); }
  const NaviDistance* FindDistanceByPos(int x, int y) const;
  const NaviDistance* FindDistanceByArrival(int x, int y) const;

 private:
  int m_id = -1, m_kind = kNpc, m_value = 0;
  std::string m_name, m_name2;
  CNaviMap* m_map = nullptr;
  int m_x = 0, m_y = 0;
  std::vector<NaviDistance> m_distances;
};

// A way from one map into another.
class CNavi_Link : public CNavi_Object {
 public:
  enum LinkKind : int {
    kWarp = 200,
    kCarrier,       // a person who takes the player to one map
    kServiceMode2,  // three services on which the player chooses the map
    kServiceMode1,
    kService,
    kAirship,
    kOtherWarp,
    kScroll = 400,  // an item that works anywhere
  };

  CNavi_Link() { SetKind(kWarp); }
  CNavi_Link(const CNavi_Object& entrance, CNaviMap* destMap, Point arrival);
  bool operator==(const CNavi_Link& other) const;  // by its two ends

  void SetKind(int kind) final { CNavi_Object::SetKind(kind >= kWarp && kind <= kOtherWarp ? kind : kWarp); }
  bool IsScroll() const { return GetKind() == kScroll; }
  bool IsService() const { return GetKind() >= kServiceMode2 && GetKind() <= kService; }
  CNaviMap* GetDestMap() const { return m_destMap; }
  std::string_view GetDestMapName() const;
  Point GetArrival() const { return {m_destX, m_destY}; }
  int GetVisitDepth() const { return m_visitDepth; }
  void SetVisitDepth(int depth) { m_visitDepth = depth; }
  void AddArrivalDistance(const NaviDistance& distance) { m_arrivalDistances.push_back(distance); }

  std::vector<NaviDistance> m_arrivalDistances;  // the links that one can walk to from the arrival
  int m_visitNode = 0;                           // its node in a search, once it has a depth

 private:
  CNaviMap* m_destMap = nullptr;
  int m_destX = 0, m_destY = 0;
  int m_visitDepth = 0;
};
