#include "world/world.h"

#include <algorithm>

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

}  // namespace

CWorld::CWorld() : m_nextObject(m_objects.end()) {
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

  // An object may remove others, or all of them, while it is processed.
  m_nextObject = m_objects.begin();
  while (m_nextObject != m_objects.end()) {
    CGameObject* object = (m_nextObject++)->get();
    if (object->OnProcess()) continue;
    m_actors.remove_if([=](const CGameActor* actor) { return actor == object; });
    RemoveGameObject(object);
  }
}

void CWorld::ClearObjects() {
  m_player = nullptr;
  m_actors.clear();
  m_items.clear();
  m_skills.clear();
  m_nextObject = m_objects.end();
  while (!m_objects.empty()) {
    const std::unique_ptr<CGameObject> object = std::move(m_objects.front());
    m_objects.pop_front();
  }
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

void CWorld::RemoveGameObject(CGameObject* object) {
  const auto found = std::ranges::find(m_objects, object, &std::unique_ptr<CGameObject>::get);
  if (found == m_objects.end()) return;
  if (found == m_nextObject) ++m_nextObject;
  const std::unique_ptr<CGameObject> removed = std::move(*found);
  m_objects.erase(found);
}

template <class T>
bool CWorld::RemoveFrom(std::list<T*>& list, T* object) {
  if (!object) return false;
  list.remove(object);
  RemoveGameObject(object);
  return true;
}

bool CWorld::RemoveActor(std::uint32_t id) { return RemoveFrom(m_actors, FindActorById(id)); }

bool CWorld::RemoveItem(std::uint32_t id) { return RemoveFrom(m_items, FindItemById(id)); }

bool CWorld::RemoveSkill(std::uint32_t id) { return RemoveFrom(m_skills, FindSkillById(id)); }
