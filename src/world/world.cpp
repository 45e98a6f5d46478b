#include "world/world.h"

#include <algorithm>
#include <iterator>

#include "actors/objects/item.h"
#include "actors/objects/skill.h"
#include "actors/pc/player.h"
#include "particles/effect_mgr.h"
#include "render/renderer.h"
#include "world/ground.h"
#include "world/model_instance.h"
#include "world/object_makers.h"

namespace {

template <class T, class Id>
T* FindById(const std::list<T*>& list, Id T::*member, std::uint32_t id) {
  const auto found =
      std::ranges::find_if(list, [=](const T* object) { return static_cast<std::uint32_t>(object->*member) == id; });
  return found == list.end() ? nullptr : *found;
}

// Most objects that end are primitives of effects: for them no list is searched.
template <class T>
void Unlist(std::list<T*>& list, CGameObject* object) {
  if (T* member = dynamic_cast<T*>(object)) list.remove(member);
}

}  // namespace

CWorld::CWorld() : m_reached(m_objects.end()) {
  s_current = this;
  g_battleScoreA = g_battleScoreB = -1;
}

CWorld::~CWorld() {
  WaitForLoader();
  ClearObjects();
  if (s_current == this) s_current = nullptr;
}

void CWorld::Process() {
  InsertLoadedModels();

  // While it is processed an object may remove any, and append others, which get their first step in this tick.
  for (m_reached = m_objects.end();;) {
    const ObjectPlace next = m_reached == m_objects.end() ? m_objects.begin() : std::next(m_reached);
    if (next == m_objects.end()) return;
    m_reached = next;
    CGameObject* object = next->get();
    if (!object->OnProcess() && m_reached != m_objects.end() && m_reached->get() == object) DeleteObject(m_reached);
  }
}

// The one way out of the world. The destructor runs last and finds all lists in order.
void CWorld::DeleteObject(ObjectPlace place) {
  const std::unique_ptr<CGameObject> object = std::move(*place);
  if (place == m_reached) m_reached = place == m_objects.begin() ? m_objects.end() : std::prev(place);
  m_objects.erase(place);
  if (object.get() == m_player) m_player = nullptr;
  Unlist(m_actors, object.get());
  Unlist(m_items, object.get());
  Unlist(m_skills, object.get());
}

void CWorld::ClearObjects() {
  m_player = nullptr;
  m_actors.clear();
  m_items.clear();
  m_skills.clear();
  while (!m_objects.empty()) DeleteObject(m_objects.begin());
  if (CEffectMgr* effects = CEffectMgr::GetInstance()) effects->DeleteAll();
}

void CWorld::CreatePlayer() {
  m_objects.push_back(g_objectMakers.player());
  m_player = static_cast<CPlayer*>(m_objects.back().get());
}

void CWorld::AddObject(std::unique_ptr<CGameObject> object) { m_objects.push_back(std::move(object)); }

CGameActor* CWorld::FindActorById(std::uint32_t id) const { return FindById(m_actors, &CGameActor::m_gid, id); }

CItem* CWorld::FindItemById(std::uint32_t id) const { return FindById(m_items, &CItem::m_objectId, id); }

CSkill* CWorld::FindSkillById(std::uint32_t id) const { return FindById(m_skills, &CSkill::m_unitGid, id); }

bool CWorld::RemoveGameObject(CGameObject* object) {
  if (!object) return false;
  const auto found = std::ranges::find(m_objects, object, &std::unique_ptr<CGameObject>::get);
  if (found == m_objects.end()) return false;
  DeleteObject(found);
  return true;
}

bool CWorld::RemoveActor(std::uint32_t id) { return RemoveGameObject(FindActorById(id)); }

bool CWorld::RemoveItem(std::uint32_t id) {
  CItem* item = FindItemById(id);
  if (!RemoveGameObject(item)) m_items.remove(item);
  return item != nullptr;
}

bool CWorld::RemoveSkill(std::uint32_t id) { return RemoveGameObject(FindSkillById(id)); }
