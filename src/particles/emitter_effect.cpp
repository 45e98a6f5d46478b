#include "particles/emitter_effect.h"

#include <algorithm>
#include <utility>

#include "particles/makers.h"
#include "particles/particle.h"
#include "particles/placement.h"

void CEmitterEffect::Init() {
  for (int i = 0; i < m_particleCount; ++i) {
    if (CParticle* p = AddParticle(AllocParticle(m_pos, -1))) p->m_speed = 1;
  }
}

void CEmitterEffect::SetParticleCount(int count) {
  count = std::clamp(count, 0, kMostParticles);
  if (std::exchange(m_particleCount, count) == count) return;
  ReleaseParticles();
  Init();
}

// Whoever comes near finds it running already.
void CEmitterEffect::UpdateParticles() {
  const int ticks = std::exchange(m_prewarm, false) ? 601 : 1;
  for (int i = 0; i < ticks; ++i) CEffect::UpdateParticles();
}

int CEmitterEffect::EmitCount() {
  const float due = kTimeStep * TruncInt(RandRange(m_rateMin, m_rateMax));
  const int count = TruncInt(due);
  m_emitCarry += due - count;
  const int carried = m_emitCarry > 1 ? TruncInt(m_emitCarry) : 0;
  m_emitCarry -= carried;
  return count + carried;
}

void CEmitterEffect::InitParticle(CParticle& p) {
  const Vec3 &low = m_velocityMin, &high = m_velocityMax, &box = m_spawnBox;
  p.SetTexture(m_textureName);
  p.m_life = RandRange(m_lifeMin, m_lifeMax);
  p.m_size = RandRange(m_sizeMin, m_sizeMax);
  p.m_velocity = {RandRange(low.x, high.x), RandRange(low.y, high.y), RandRange(low.z, high.z)};
  p.m_offset = {RandRange(-box.x, box.x), RandRange(-box.y, box.y) - 10, RandRange(-box.z, box.z)};
  p.m_age = 0;
}

void CEmitterEffect::OnParticleUpdate(CParticle& p) {
  p.SetColor(m_color[0], m_color[1], m_color[2]);
  const bool isFading = p.m_life * 60 - p.m_age < 60;
  p.m_alpha = isFading ? std::max(TruncInt(p.m_alpha - kTimeStep * 255), 0) : m_color[3];
  p.m_localMatrix = fx::Placement().Size(p.m_size).TiltToCamera();
  p.m_offset.Add(p.m_velocity * (kTimeStep * p.m_speed));
  p.m_pos.Add(p.m_offset);
  p.m_velocity.Add(m_accel * kTimeStep);
}

fx::EffectPtr fx::MakeEmitterEffect() { return std::make_unique<CEmitterEffect>(); }
