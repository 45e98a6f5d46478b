#include "particles/effect_mgr.h"

#include <algorithm>

#include "actors/game_actor.h"
#include "data/client_context.h"
#include "effects/effect_id.h"
#include "particles/emitter_effect.h"
#include "particles/makers.h"

namespace {

struct EffectAllocator {
  fx::EffectPtr (*create)();
  std::initializer_list<int> effectIds;
};
const EffectAllocator kAllocators[] = {
    {fx::MakeLevel99Effect, {kEffectLevelAura}},
    {fx::MakeLevel99Orb1Effect, {kEffectHighAuraCore}},
    {fx::MakeLevel99Orb2Effect, {kEffectPlainAuraCore}},
    {fx::MakeSmokeEffect, {44}},
    {fx::MakeEmitterEffect, {974}},
    {fx::MakeLevel150Effect, {kEffectHighestAura}},
    {fx::MakeLevel150SubEffect, {kEffectHighestAuraRings}},
    {fx::MakeEZ2STREffect, {204, 205,  206,  207,  208,  209,  210, 211, 996, 997, kEffectRedCross,
                            999, 1008, 1009, 1010, 1001, 1011, 992, 995, 994, 993}},
    {fx::MakeThrowItemEffect,
     {298, kEffectThrownPotion, 308, kEffectFireAndAcidBottles, kEffectAcidBottle, kEffectThrownBerserkPotion, 600, 613,
      614, 615, 616, kEffectThrownMushroom, 983, 981, 982, 989}},
    {fx::MakeRotateItemEffect, {984}},
    {fx::MakeRotateLineEffect, {986, 1000}},
    {fx::MakeEnergyOrbEffect,
     {kEffectSpiritSpheres, kEffectWaterOrb, kEffectStoneOrb, kEffectFireOrb, kEffectLightningOrb, kEffectFogRing}},
    {fx::MakeSpriteEffect, {990}},
    {fx::MakeSquareRangeEffect, {991}},
    {fx::MakeScatterEffect, {1002}},
    {fx::MakeCellRangeEffect, {1007}},
    {fx::MakeCherryBlossomEffect, {kEffectCherryBlossoms}},
};

const EffectAllocator* FindAllocator(int effectId) {
  for (const EffectAllocator& allocator : kAllocators) {
    if (std::ranges::count(allocator.effectIds, effectId)) return &allocator;
  }
  return nullptr;
}

}  // namespace

bool CEffectMgr::IsRegistered(int effectId) const { return FindAllocator(effectId); }

bool CEffectMgr::CanSpawn(std::uint32_t ownerId, int effectId) const {
  if ((effectId == kEffectHighestAura || effectId == kEffectHighestAuraRings) && HasEffect(ownerId, kEffectLevelAura))
    return false;
  return IsRegistered(effectId);
}

CEffect* CEffectMgr::SpawnEffect(std::uint32_t ownerId, int effectId, const Vec3& position, std::uint32_t targetId) {
  if (!CanSpawn(ownerId, effectId)) return nullptr;
  if (CEffect* same = ownerId != 0 ? FindEffect(ownerId, effectId) : nullptr) return same;
  fx::EffectPtr effect = FindAllocator(effectId)->create();
  effect->SetOwnerId(ownerId);
  effect->SetTarget(targetId);
  effect->m_pos = position;
  effect->m_effectId = effectId;
  effect->Init();
  return AddEffect(ownerId, std::move(effect));
}

CEffect* CEffectMgr::SpawnAnew(std::uint32_t ownerId, int effectId, const Vec3& position, std::uint32_t targetId) {
  if (ownerId != 0) RemoveEffect(ownerId, effectId);  // without an owner there are many of a kind
  return SpawnEffect(ownerId, effectId, position, targetId);
}

CEffect* CEffectMgr::AddEffect(std::uint32_t ownerId, std::unique_ptr<CEffect> effect) {
  if (auto* emitter = dynamic_cast<CEmitterEffect*>(effect.get())) m_emitters.push_back(emitter);
  return m_owners[ownerId].emplace_back(std::move(effect)).get();
}

CEffect* CEffectMgr::FindEffect(std::uint32_t ownerId, int effectId) const {
  const auto owner = m_owners.find(ownerId);
  if (owner == m_owners.end()) return nullptr;
  const auto found = std::ranges::find(owner->second, effectId, &CEffect::m_effectId);
  return found == owner->second.end() ? nullptr : found->get();
}

void CEffectMgr::RemoveEffect(std::uint32_t ownerId, int effectId) {
  if (!HasEffect(ownerId, effectId)) return;
  Effects& effects = m_owners[ownerId];
  RetireEffect(*std::ranges::find(effects, effectId, &CEffect::m_effectId));
  std::erase(effects, nullptr);
}

void CEffectMgr::RetireEffect(std::unique_ptr<CEffect>& effect) {
  std::ranges::replace(m_emitters, effect.get(), nullptr);
  m_dying.push_back(std::move(effect));
}

void CEffectMgr::RetireOwner(std::uint32_t ownerId) {
  const auto owner = m_owners.find(ownerId);
  if (owner == m_owners.end()) return;
  for (auto& effect : owner->second) RetireEffect(effect);
  owner->second.clear();
}

void CEffectMgr::ShowLevelAura(CGameActor* actor, bool isShown, int suppress) {
  if (!actor || suppress != 0) return;
  actor->StopStatusEffects();
  if (CEffect* aura = isShown ? SpawnEffect(actor->m_gid, kEffectLevelAura, actor->m_pos) : nullptr) {
    aura->SetParticleTexture("effect\\번개3.bmp");
    aura->SetParticleColor(80, 80, 255);
  }
}

void CEffectMgr::Process() {
  for (auto& [ownerId, effects] : m_owners) {
    for (auto& effect : effects) {
      if (effect->IsFinished()) RetireEffect(effect);
    }
    std::erase(effects, nullptr);
    for (const auto& effect : effects) effect->Process();
  }
  std::erase_if(m_owners, [](const auto& owner) { return owner.second.empty(); });
}

void CEffectMgr::Render() {
  if (!CClientContext::GetInstance().m_isEffectOn) return;
  for (const auto& [ownerId, effects] : m_owners) {
    for (const auto& effect : effects) effect->Render();
  }
}

void CEffectMgr::FreeDeadParticles() {
  for (const auto& [ownerId, effects] : m_owners) {
    for (const auto& effect : effects) effect->FreeDeadParticles();
  }
}

void CEffectMgr::ReleaseDead() {
  FreeDeadParticles();
  m_dying.clear();
}

void CEffectMgr::DeleteAll() {
  m_emitters.clear();
  for (const auto& [ownerId, effects] : m_owners) RetireOwner(ownerId);
  m_owners.clear();
  ReleaseDead();
}
