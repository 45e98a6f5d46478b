#pragma once

#include "base/math3d.h"

class CGameObject;

// Particle effects, made by effect id.
class CEffectMgr {
 public:
  static bool CreateInstance();  // false when there is one already
  static void DestroyInstance();
  static CEffectMgr* GetInstance();

  bool IsRegistered(int /*effectId*/) const { return false; }
  CGameObject* SpawnEffect(CGameObject* /*owner*/, int /*effectId*/, const Vec3& /*position*/, int /*value*/ = 0) {
    return nullptr;
  }
  void LoadEmitterInfo(int /*value*/) {}
  void Render() {}
  void ReleaseDead() {}
  void DeleteAll() {}
};
