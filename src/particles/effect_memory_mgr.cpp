#include "particles/effect_memory_mgr.h"

#include "particles/particle.h"

namespace {

template <class T>
std::unique_ptr<CParticle> NewParticle() {
  return std::make_unique<T>();
}

ParticlePtr AllocOfKind(int kind, const Vec3& position, int renderFlags) {
  CEffectMemoryMgr* memory = CEffectMemoryMgr::GetInstance();
  ParticlePtr particle = memory ? memory->Alloc(kind) : nullptr;
  if (particle) {
    particle->m_pos = position;
    particle->m_renderFlags = renderFlags;
  }
  return particle;
}

}  // namespace

CEffectMemoryMgr::CEffectMemoryMgr() {
  m_pools[CParticle::kPoolKind].make = NewParticle<CParticle>;
  m_pools[CSpriteParticle::kPoolKind].make = NewParticle<CSpriteParticle>;
  m_pools[CEZ2STRParticle::kPoolKind].make = NewParticle<CEZ2STRParticle>;
}

CEffectMemoryMgr::~CEffectMemoryMgr() = default;

ParticlePtr CEffectMemoryMgr::Alloc(int kind) {
  Pool& pool = m_pools[kind];
  if (pool.lent >= kMostOfAKind) return nullptr;
  if (pool.free.empty()) pool.free.push_back(pool.make());
  ParticlePtr particle(pool.free.front().release());
  pool.free.pop_front();
  ++pool.lent;
  particle->m_poolKind = kind;
  return particle;
}

// Reset on return, so that a waiting particle holds neither textures nor files.
void CEffectMemoryMgr::Free(int kind, std::unique_ptr<CParticle> particle) {
  particle->Reset();
  m_pools[kind].free.push_back(std::move(particle));
  --m_pools[kind].lent;
}

int CEffectMemoryMgr::CountLent() const {
  int count = 0;
  for (const Pool& pool : m_pools) count += pool.lent;
  return count;
}

ParticlePtr AllocParticle(const Vec3& position, int renderFlags) {
  return AllocOfKind(CParticle::kPoolKind, position, renderFlags);
}

ParticlePtr AllocSpriteParticle(const Vec3& position, int renderFlags) {
  return AllocOfKind(CSpriteParticle::kPoolKind, position, renderFlags);
}

ParticlePtr AllocStrParticle(const Vec3& position, int renderFlags) {
  return AllocOfKind(CEZ2STRParticle::kPoolKind, position, renderFlags);
}

// At shut-down the pools go before the effects.
void FreeParticle(CParticle* particle) {
  std::unique_ptr<CParticle> owned(particle);
  if (CEffectMemoryMgr* memory = CEffectMemoryMgr::GetInstance()) memory->Free(particle->m_poolKind, std::move(owned));
}
