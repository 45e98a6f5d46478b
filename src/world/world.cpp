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
  object->m_worldPlace.reset();
  if (object.get() == m_player) m_player = nullptr;
  if (auto listed = m_actorEntries.extract(object.get())) {
    FileActor(listed.mapped(), CGameActor::kNoId);
    m_actors.erase(listed.mapped().place);
  }
  Unlist(m_items, object.get());
  Unlist(m_skills, object.get());
}

void CWorld::ClearObjects() {
  m_player = nullptr;
  m_actors.clear();
  m_actorEntries.clear();
  m_actorsById.clear();
  m_items.clear();
  m_skills.clear();
  while (!m_objects.empty()) DeleteObject(m_objects.begin());
  if (CEffectMgr* effects = CEffectMgr::GetInstance()) effects->DeleteAll();
}

void CWorld::CreatePlayer() {
  AddObject(g_objectMakers.player());
  m_player = static_cast<CPlayer*>(m_objects.back().get());
}

void CWorld::AddObject(std::unique_ptr<CGameObject> object) {
  const ObjectPlace place = m_objects.insert(m_objects.end(), std::move(object));
  (*place)->m_worldPlace = place;
}

CGameActor* CWorld::AddActor(std::unique_ptr<CGameActor> actor) {
  CGameActor* added = actor.get();
  AddObject(std::move(actor));
  m_actorEntries[added] = {m_actors.insert(m_actors.end(), added), CGameActor::kNoId};
  IndexActor(*added);
  return added;
}

CItem* CWorld::AddItem(std::unique_ptr<CItem> item) {
  m_items.push_back(item.get());
  AddObject(std::move(item));
  return m_items.back();
}

CSkill* CWorld::AddSkill(std::unique_ptr<CSkill> skill) {
  m_skills.push_back(skill.get());
  AddObject(std::move(skill));
  return m_skills.back();
}

void CWorld::IndexActor(CGameActor& actor) {
  const auto listed = m_actorEntries.find(&actor);
  if (listed != m_actorEntries.end()) FileActor(listed->second, actor.m_gid);
}

void CWorld::FileActor(ActorEntry& entry, std::uint32_t id) {
  if (id == entry.id) return;
  if (const auto bearers = m_actorsById.find(entry.id); bearers != m_actorsById.end()) {
    std::erase(bearers->second, *entry.place);
    if (bearers->second.empty()) m_actorsById.erase(bearers);
  }
  entry.id = id;
  if (id != CGameActor::kNoId) m_actorsById[id].push_back(*entry.place);
}

CGameActor* CWorld::FindActorById(std::uint32_t id) const {
  const auto bearers = m_actorsById.find(id);
  return bearers == m_actorsById.end() ? nullptr : bearers->second.front();
}

CItem* CWorld::FindItemById(std::uint32_t id) const { return FindById(m_items, &CItem::m_objectId, id); }

CSkill* CWorld::FindSkillById(std::uint32_t id) const { return FindById(m_skills, &CSkill::m_unitGid, id); }

bool CWorld::RemoveGameObject(CGameObject* object) {
  if (!object || !object->m_worldPlace) return false;
  DeleteObject(*object->m_worldPlace);
  return true;
}

bool CWorld::RemoveActor(std::uint32_t id) { return RemoveGameObject(FindActorById(id)); }

bool CWorld::RemoveItem(std::uint32_t id) { return RemoveGameObject(FindItemById(id)); }

bool CWorld::RemoveSkill(std::uint32_t id) { return RemoveGameObject(FindSkillById(id)); }
