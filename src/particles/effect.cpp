#include "particles/effect.h"

#include <algorithm>
#include <cmath>

#include "actors/pc/player.h"
#include "data/client_context.h"
#include "effects/words.h"
#include "game/game_mode.h"
#include "particles/particle.h"
#include "render/primitives.h"
#include "world/world.h"

void CEffect::SetTarget(std::uint32_t actorId) {
  if (const CGameActor* target = FindEffectActor(actorId)) {
    m_targetId = actorId;
    m_targetPos = target->m_pos;
  }
}

bool CEffect::IsFinished() const {
  // Out of sight time stands still, so what has lost its owner there would never end by itself.
  if ((m_lifeMode == kWithOwner || m_culled) && m_ownerId != 0 && !FindEffectActor(m_ownerId)) return true;
  if (m_lifeMode == kWithParticles) return m_particles.empty();
  return m_lifeMode == kTimed && m_frame >= m_lifetime;
}

void CEffect::Process() {
  constexpr float kSight = 130;
  if (const CGameActor* owner = FindEffectActor(m_ownerId)) m_pos = owner->m_pos;
  m_culled = !((m_pos - GetEffectViewerPos()).Length() < kSight);
  if (!m_culled) UpdateParticles();
}

// Before the first update particles have neither picture nor place.
void CEffect::Render() {
  if (!m_culled && m_frame > 0) RenderParticles();
}

void CEffect::UpdateParticles() {
  EmitParticles();
  RetireExpired();
  for (const ParticlePtr& p : m_particles) {
    p->m_pos = m_pos;
    ++p->m_age;
    OnParticleUpdate(*p);
  }
  ++m_frame;
}

void CEffect::EmitParticles() {
  int count = EmitCount();
  for (const ParticlePtr& p : m_particles) {
    if (p->m_isActive) continue;
    if (count-- <= 0) break;
    p->m_isActive = true;
    InitParticle(*p);
  }
}

void CEffect::RetireExpired() {
  for (ParticlePtr& p : m_particles) {
    if (!p->m_isActive || p->m_life == 0 || p->m_life * 60 > p->m_age) continue;
    p->m_isActive = false;
    if (m_lifeMode == kWithParticles) m_deadParticles.push_back(std::move(p));
  }
  if (m_lifeMode == kWithParticles) std::erase(m_particles, nullptr);
}

void CEffect::RenderParticles() {
  for (const ParticlePtr& p : m_particles) OnParticleRender(*p);
}

void CEffect::OnParticleRender(CParticle& p) { p.Render({}); }

CParticle* CEffect::AddParticle(ParticlePtr particle, int index, int subIndex) {
  if (!particle) return nullptr;
  particle->m_index = index, particle->m_subIndex = subIndex;
  particle->SetUnitCorners();
  return m_particles.emplace_back(std::move(particle)).get();
}

CParticle* CEffect::AddParticle(int index, int subIndex) {
  return AddParticle(AllocParticle(m_pos, kRenderBlend | kRenderEffect), index, subIndex);
}

void CEffect::ReleaseParticles() {
  m_particles.clear();
  FreeDeadParticles();
}

void CEffect::SetParticleColor(int red, int green, int blue) {
  for (const ParticlePtr& p : m_particles) p->SetColor(red, green, blue);
}

void CEffect::SetParticleSrcBlend(int blend) {
  if (blend == -1) return;
  for (const ParticlePtr& p : m_particles) p->m_srcBlend = blend;
}

void CEffect::SetParticleDestBlend(int blend) {
  if (blend == -1) return;
  for (const ParticlePtr& p : m_particles) p->m_destBlend = blend;
}

void CEffect::SetParticleTexture(std::string_view name) {
  for (const ParticlePtr& p : m_particles) p->SetTexture(name);
}

void CEffect::SetParticleSpeed(float speed) {
  for (const ParticlePtr& p : m_particles) p->m_speed = speed;
}

float CEffect::GetParticleSpeed() const { return m_particles.empty() ? 1 : m_particles.front()->m_speed; }

void CEffect::RestartParticles() {
  for (const ParticlePtr& p : m_particles) {
    p->m_pos = m_pos;
    p->m_isActive = false;
  }
}

Vec3 GetEffectViewerPos() {
  if (const CPlayer* player = CWorld::GetInstance()->m_player) return player->m_pos;
  const CClientContext& context = CClientContext::GetInstance();
  return GetGameMode()->GetWorldPos(context.m_cellX, context.m_cellY);
}

float RandRange(float a, float b) {
  if (a == b) return a;
  const int low = TruncInt(10 * a), high = TruncInt(10 * b);
  return static_cast<float>((low + fx::Rand(std::abs(high - low) + 1)) * 0.1);
}

float GetVectorAngle(float x, float y) {
  const float length = std::sqrt(x * x + y * y);
  if (!(length > 0)) return 0;
  const float degrees = std::acos(std::clamp(x / length, -1.f, 1.f)) * 180 / 3.141592f;
  return y < 0 ? 360 - degrees : degrees;
}
