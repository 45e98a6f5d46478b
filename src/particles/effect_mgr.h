#pragma once

#include <cstdint>

#include "base/math3d.h"

class CGameActor;

// An effect made of particles.
class CEffect {
 public:
  virtual ~CEffect() = default;
  virtual void SetOrbCount(int /*count*/) {}  // only orbs have one

  int m_param = 0;
};

// Particle effects, made by effect id. Owners and targets are actors' ids; 0 is nobody.
class CEffectMgr {
 public:
  static bool CreateInstance();  // false when there is one already
  static void DestroyInstance();
  static CEffectMgr* GetInstance();

  bool IsRegistered(int /*effectId*/) const { return false; }
  CEffect* SpawnEffect(std::uint32_t /*ownerId*/, int /*effectId*/, const Vec3& /*position*/,
                       std::uint32_t /*targetId*/ = 0) {
    return nullptr;
  }
  bool HasEffect(std::uint32_t /*ownerId*/, int /*effectId*/) const { return false; }
  void RemoveEffect(std::uint32_t /*ownerId*/, int /*effectId*/) {}
  void ShowLevelAura(CGameActor* /*actor*/, bool /*isShown*/, int /*suppress*/) {}
  void LoadEmitterInfo(int /*value*/) {}
  void Process() {}
  void Render() {}
  void ReleaseDead() {}
  void DeleteAll() {}
};
