#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "base/math3d.h"
#include "particles/effect_memory_mgr.h"

// An effect made of particles. A class says which it has, how each starts, moves and is drawn.
class CEffect {
 public:
  enum LifeMode { kWithOwner, kWithParticles, kTimed };

  explicit CEffect(LifeMode lifeMode = kWithOwner, int effectId = -1) : m_effectId(effectId), m_lifeMode(lifeMode) {}
  virtual ~CEffect() = default;

  virtual void Init() {}
  void SetOwnerId(std::uint32_t actorId) { m_ownerId = actorId; }
  void SetTarget(std::uint32_t actorId);
  bool IsFinished() const;
  void Process();
  void Render();
  void FreeDeadParticles() { m_deadParticles.clear(); }

  virtual void SetOrbCount(int /*count*/) {}  // only orbs have one
  // -1 leaves a component or a blend as it is.
  void SetParticleColor(int red, int green, int blue);
  void SetParticleSrcBlend(int blend);
  void SetParticleDestBlend(int blend);
  void SetParticleTexture(std::string_view name);
  void SetParticleSpeed(float speed);
  float GetParticleSpeed() const;
  void RestartParticles();

  std::vector<ParticlePtr> m_particles;
  int m_effectId;
  LifeMode m_lifeMode;
  Vec3 m_pos, m_targetPos;
  std::uint32_t m_ownerId = 0, m_targetId = 0;
  int m_frame = 0, m_lifetime = 60;
  int m_param = 1;  // the launcher's: which variant
  bool m_culled = false;

 protected:
  virtual void InitParticle(CParticle& /*p*/) {}
  virtual void UpdateParticles();
  virtual void RenderParticles();
  virtual int EmitCount() { return static_cast<int>(m_particles.size()); }  // all that wait
  // Both are called for waiting particles too.
  virtual void OnParticleUpdate(CParticle& /*p*/) {}
  virtual void OnParticleRender(CParticle& p);

  // Null for null. Without a particle: a plain one with blend factors of its own, at the effect's place.
  CParticle* AddParticle(ParticlePtr particle, int index = 0, int subIndex = 0);
  CParticle* AddParticle(int index, int subIndex);
  void ReleaseParticles();

 private:
  void EmitParticles();
  void RetireExpired();

  std::vector<ParticlePtr> m_deadParticles;  // until the frame is drawn
};

Vec3 GetEffectViewerPos();
// In tenths, from `a` upwards by as much as `b` is away from it, on whichever side.
float RandRange(float a, float b);
float GetVectorAngle(float x, float y);  // degrees; 0 where there is no direction
