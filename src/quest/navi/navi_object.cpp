#include "quest/navi/navi_object.h"

#include <algorithm>
#include <string_view>
#include <utility>

#include "quest/navi/navi_map.h"

CNavi_Object::CNavi_Object(int kind, int value, std::string name, std::string name2, Point pos, CNaviMap* map)
    : m_kind(kind),
      m_value(value),
      m_name(std::move(name)),
      m_name2(std::move(name2)),
      m_map(map),
      m_x(pos.x),
      m_y(pos.y) {}

bool CNavi_Object::SetId(int id) {
  if (m_id != -1) return false;
  m_id = id;
  return true;
}

const NaviDistance* CNavi_Object::FindDistanceByPos(int x, int y) const {
  const auto found = std::ranges::find_if(m_distances, [=](const NaviDistance& entry) {
    return entry.m_target->GetPos() == Point{x, y};
  });
  return found != m_distances.end() ? &*found : nullptr;
}

const NaviDistance* CNavi_Object::FindDistanceByArrival(int x, int y) const {
  const auto found = std::ranges::find_if(m_distances, [=](const NaviDistance& entry) {
    return entry.m_target->GetArrival() == Point{x, y};
  });
  return found != m_distances.end() ? &*found : nullptr;
}

CNavi_Link::CNavi_Link(const CNavi_Object& entrance, CNaviMap* destMap, Point arrival)
    : CNavi_Object(entrance), m_destMap(destMap), m_destX(arrival.x), m_destY(arrival.y) {}

bool CNavi_Link::operator==(const CNavi_Link& other) const {
  return GetPos() == other.GetPos() && GetArrival() == other.GetArrival() &&
         GetNaviMapName(GetMap()) == GetNaviMapName(other.GetMap()) && GetDestMapName() == other.GetDestMapName();
}

std::string_view CNavi_Link::GetDestMapName() const { return GetNaviMapName(m_destMap); }
