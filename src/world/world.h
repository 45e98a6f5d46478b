#pragma once

#include <atomic>
#include <cstdint>
#include <list>
#include <memory>
#include <thread>
#include <unordered_map>
#include <vector>

#include "base/math3d.h"
#include "res/attr.h"
#include "res/world_res.h"
#include "world/quad_tree.h"

class C3dGround15;
class C3dModelInstance;
class CGameActor;
class CGameMode;
class CGameObject;
class CItem;
class CPlayer;
class CSkill;

// The map's light, and the player's place when the map was loaded.
inline Vec3 g_worldLightDir, g_worldDiffuse, g_worldAmbient, g_playerRefPos;

// A map: its ground, the models that stand on it and everything that lives there.
class CWorld {
 public:
  static CWorld* GetInstance() { return s_current; }  // the map that is played; null without one
  CWorld();
  virtual ~CWorld();

  bool LoadWorld();                                                 // the map that the current mode names
  bool LoadWorld(std::string_view mapName);                         // false, after a message: it can't be shown
  void AddLoadedModel(std::unique_ptr<C3dModelInstance> instance);  // from the loader thread
  void Process();
  void Clear();
  void ClearObjects();
  void CreatePlayer();
  void CreateMapObjects();

  void AddObject(std::unique_ptr<CGameObject> object);
  CGameActor* AddActor(std::unique_ptr<CGameActor> actor);  // the player isn't among them
  CItem* AddItem(std::unique_ptr<CItem> item);
  CSkill* AddSkill(std::unique_ptr<CSkill> skill);
  void IndexActor(CGameActor& actor);                 // his id has changed
  CGameActor* FindActorById(std::uint32_t id) const;  // of several, the one who has had it longest
  CItem* FindItemById(std::uint32_t id) const;
  CSkill* FindSkillById(std::uint32_t id) const;
  bool RemoveGameObject(CGameObject* object);  // deletes it and takes it out of every list; false: it isn't here
  bool RemoveActor(std::uint32_t id);
  bool RemoveItem(std::uint32_t id);
  bool RemoveSkill(std::uint32_t id);

  int GetPointState(const Vec3& point);
  int GetPointStateNoCell(const Vec3& point);
  void PushOutOfModels(Vec3& point);
  float GetHeight(const Vec3& point);
  void NudgeOffBlockedCell(Vec3& point);
  void WorldToCell(float x, float z, int& cellX, int& cellZ) const;
  void CellToWorld(int cellX, int cellZ, float& x, float& z) const;
  void CellToWorldF(float cellX, float cellZ, float& x, float& z) const;
  void SetCellType(int type, int x, int z);
  bool IsPlayerFightMap() const { return m_mapFlags[kRankingMap] || m_mapFlags[kFourthMapFlag]; }

  CGameMode* m_mode = nullptr;
  std::list<std::unique_ptr<CGameObject>> m_objects;
  std::list<CGameActor*> m_actors;  // these three are indexes into m_objects, which only the world changes
  std::list<CItem*> m_items;
  std::list<CSkill*> m_skills;
  std::unique_ptr<C3dGround15> m_ground;
  CPlayer* m_player = nullptr;
  C3dAttr* m_attr = nullptr;
  // There is room for all models of the map from the start: the loader thread appends while others read.
  std::vector<std::unique_ptr<C3dModelInstance>> m_models;
  int m_insertedCount = 0;              // of them, in the tree
  std::atomic<int> m_pendingCount = 0;  // appended since
  enum MapFlag { kRankingMap, kPvpMap, kBattlefieldMap, kFourthMapFlag };
  int m_mapFlags[4] = {}, m_ownMapFlags[4] = {};  // now, and without a siege
  CQuadTreeNode m_quadRoot;

 private:
  struct FarModel {
    float distance;
    const RswModel* record;
  };
  bool LoadGround();
  void LoadModels();
  std::unique_ptr<C3dModelInstance> MakeModel(const RswModel& record) const;
  void LoadFarModels();
  void WaitForLoader();
  void BuildQuadTree();
  void InsertLoadedModels();
  using ObjectPlace = std::list<std::unique_ptr<CGameObject>>::iterator;
  void DeleteObject(ObjectPlace place);
  struct ActorEntry {
    std::list<CGameActor*>::iterator place;
    std::uint32_t id;  // under which he is found
  };
  void FileActor(ActorEntry& entry, std::uint32_t id);

  static inline CWorld* s_current = nullptr;
  ResRef<C3dWorldRes> m_worldRes;
  std::vector<FarModel> m_farModels;
  std::thread m_loader;
  std::atomic<bool> m_isLeaving = false;
  std::unordered_map<const CGameObject*, ActorEntry> m_actorEntries;
  std::unordered_map<std::uint32_t, std::vector<CGameActor*>> m_actorsById;
  ObjectPlace m_reached;  // the last object that this tick has come to; the list's end before the first
};
