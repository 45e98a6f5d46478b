#pragma once

#include <array>
#include <deque>
#include <memory>

#include "base/math3d.h"
#include "base/single.h"

class CParticle;

// A particle that is let go returns to its pool.
void FreeParticle(CParticle* particle);
struct ParticleReturn {
  void operator()(CParticle* particle) const { FreeParticle(particle); }
};
using ParticlePtr = std::unique_ptr<CParticle, ParticleReturn>;

// Null when the pool has no more to give.
ParticlePtr AllocParticle(const Vec3& position, int renderFlags);
ParticlePtr AllocSpriteParticle(const Vec3& position, int renderFlags);
ParticlePtr AllocStrParticle(const Vec3& position, int renderFlags);

// Keeps particles that have ended, for the next ones: a pool for each class.
class CEffectMemoryMgr : public Single<CEffectMemoryMgr> {
 public:
  static constexpr int kMostOfAKind = 65536;

  CEffectMemoryMgr();
  ~CEffectMemoryMgr();

  ParticlePtr Alloc(int kind);
  void Free(int kind, std::unique_ptr<CParticle> particle);
  int CountLent() const;

 private:
  struct Pool {
    std::unique_ptr<CParticle> (*make)() = nullptr;
    std::deque<std::unique_ptr<CParticle>> free;
    int lent = 0;
  };
  std::array<Pool, 3> m_pools;
};
