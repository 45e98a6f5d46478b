#pragma once

#include <memory>

#include "base/math3d.h"

class CGameObject;

// Particle effects, made by effect id.
class CEffectMgr {
 public:
  static bool CreateInstance();
  static void DestroyInstance();
  static CEffectMgr* GetInstance();

  bool IsRegistered(int effectId) const;
  CGameObject* SpawnEffect(CGameObject* owner, int effectId, const Vec3& position, int value = 0);
  void LoadEmitterInfo(int value);
  void Render();
  void ReleaseDead();
  void DeleteAll();
};
