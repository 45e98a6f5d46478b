#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "base/math3d.h"
#include "base/single.h"
#include "particles/effect.h"

class CEmitterEffect;
class CGameActor;

// Particle effects, made by effect id. Owners and targets are actors' ids; what the map places has owner 0.
class CEffectMgr : public Single<CEffectMgr> {
 public:
  bool IsRegistered(int effectId) const;
  // An actor has each effect once: asking again gives the one that it has, as it is.
  CEffect* SpawnEffect(std::uint32_t ownerId, int effectId, const Vec3& position, std::uint32_t targetId = 0);
  // For what he does again: his last one ends, so that this one is seen from its beginning.
  CEffect* SpawnAnew(std::uint32_t ownerId, int effectId, const Vec3& position, std::uint32_t targetId = 0);
  CEffect* FindEffect(std::uint32_t ownerId, int effectId) const;
  bool HasEffect(std::uint32_t ownerId, int effectId) const { return FindEffect(ownerId, effectId); }
  void RemoveEffect(std::uint32_t ownerId, int effectId);
  void ShowLevelAura(CGameActor* actor, bool isShown, int suppress);

  void Process();  // once a tick
  void Render();
  void ReleaseDead();  // when the frame is drawn
  void DeleteAll();

  CEmitterEffect* GetEmitter(unsigned index) const { return index < m_emitters.size() ? m_emitters[index] : nullptr; }
  void LoadEmitterInfo(bool checkOpened);

 private:
  using Effects = std::vector<std::unique_ptr<CEffect>>;

  bool CanSpawn(std::uint32_t ownerId, int effectId) const;
  CEffect* AddEffect(std::uint32_t ownerId, std::unique_ptr<CEffect> effect);
  void RetireEffect(std::unique_ptr<CEffect>& effect);  // leaves null behind
  void RetireOwner(std::uint32_t ownerId);
  void FreeDeadParticles();

  std::map<std::uint32_t, Effects> m_owners;
  Effects m_dying;
  std::vector<CEmitterEffect*> m_emitters;  // by the scripts' numbers; null where one has ended
};
