// What shines around an actor for long: the aura of his level, orbs, the mark of the party.
#include <algorithm>
#include <utility>

#include "actors/actor/actor_scene.h"
#include "data/client_context.h"
#include "data/id_list.h"
#include "data/jobs/job_rules.h"
#include "effects/effect_id.h"
#include "effects/qrv_effect.h"
#include "particles/effect_mgr.h"

namespace {

struct LevelAura {
  int halo = 0, core = 0;  // the halo only for who wants full auras
};

LevelAura GetLevelAura(int job, int level, bool isFull) {
  constexpr LevelAura kHighest{kEffectHighestAura, kEffectHighestAuraRings};
  constexpr LevelAura kHigh{kEffectLevelAura, kEffectHighAuraCore}, kPlain{kEffectLevelAura, kEffectPlainAuraCore};
  constexpr IdRange kWithoutAura[] = {{1324, 1363}, 1732, {1938, 1955}};
  constexpr int kFirstHighMonster = 1638, kLastWithoutHalo = 1663;
  if (CClientContext::IsThirdJob(job) || CClientContext::IsExSuperNoviceJob(job) ||
      CClientContext::IsHakuzenKasenJob(job)) {
    return kHighest;
  }
  if (isFull && CClientContext::IsHomunJobEx(job) && level > 99) return kHighest;
  if (job > 4000 || IsSuperNoviceJobEx(job)) return kHigh;
  if (IsListed(kWithoutAura, job)) return {};
  if (job < kFirstHighMonster) return kPlain;
  return job <= kLastWithoutHalo ? LevelAura{0, kHigh.core} : kHigh;
}

}  // namespace

void ShowLevelAura(CGameActor& actor) {
  constexpr int kShown = 99;
  if (actor.m_auraKind == kShown) return;
  actor.m_hasLevelAura = 1;
  if (actor.IsConcealed()) return;  // it shines when he is seen again
  actor.m_auraKind = kShown;
  CEffectMgr* particles = CEffectMgr::GetInstance();
  if (!particles) return;
  const bool isFull = CClientContext::GetInstance().m_isAuraOn == 1;
  const LevelAura aura = GetLevelAura(actor.GetEffectiveJob(), actor.m_level, isFull);
  if (isFull && aura.halo) particles->SpawnEffect(actor.m_gid, aura.halo, actor.m_pos);
  if (aura.core) particles->SpawnEffect(actor.m_gid, aura.core, actor.m_pos);
}

// With a sender the message reaches particle effects too.
void CGameActor::StopStatusEffects() {
  m_auraKind = 0;
  for (const int effect :
       {kEffectLevelAura, kEffectHighAuraCore, kEffectPlainAuraCore, kEffectHighestAura, kEffectHighestAuraRings})
    SendMsg(this, AM_STOP_EFFECT, effect);
  constexpr int kEffects[] = {
      kEffectDoubleShockPulse, kEffectBubbleRings,      kEffectPulsingBlueCircles, kEffectLevelAura,      397, 398,
      kEffectRisingBlueSpecks, kEffectRisingBlueSpecks, kEffectPulsingSparkle,     kEffectRisingIceSpecks};
  for (const int effect : kEffects) StopEffect(effect);
}

// A skill may have taken an orb away before its status ends.
void CGameActor::SetOrbEffect(int slot, int isOn, int kind) {
  if (slot < 0 || slot >= std::ssize(m_orbs) || (isOn == 1 && kind == 0)) return;
  const auto countMissing = [this](int orb) {
    return std::ranges::count(m_orbs, orb) - std::ranges::count(m_effectList, orb, &CQrvEffect::m_effectId);
  };
  const int orb = isOn == 1 ? kEffectFireOrb + (kind & 3) : 0, before = std::exchange(m_orbs[slot], orb);
  if (before && countMissing(before) < 0) StopEffect(before);
  if (!orb || countMissing(orb) <= 0) return;
  if (CQrvEffect* effect = LaunchEffect(orb)) effect->SetPoint({1, 0, 0});
}

void CGameActor::ResetOrbs(int kind) {
  constexpr int kOrbs[] = {kEffectFireOrb, kEffectWaterOrb, kEffectLightningOrb, kEffectStoneOrb};
  if (kind >= kEffectRedWhirl && kind <= kEffectGreenWhirl) StopEffect(kOrbs[kind - kEffectRedWhirl]);
}

void CGameActor::SetOrbAura(int kind, int count) {
  constexpr int kAuraEffects[] = {kEffectWaterOrb, kEffectStoneOrb, kEffectFireOrb, kEffectLightningOrb,
                                  kEffectSpiritSpheres};
  for (const int effect : kAuraEffects) SendMsg(this, AM_STOP_EFFECT, effect);
  if (count < 1 || IsBodyOptionBit1(m_effectState) || IsBodyOptionBit2(m_effectState)) return;
  m_auraOrbKind = kind;
  m_auraOrbLevel = count;
  const bool isKnown = kind >= 1 && kind <= std::ssize(kAuraEffects);
  const int effectId = isKnown ? kAuraEffects[kind - 1] : kEffectSpiritSpheres;
  CEffectMgr* particles = CEffectMgr::GetInstance();
  if (particles && particles->IsRegistered(kEffectSpiritSpheres)) {
    if (CEffect* orbs = isKnown ? particles->SpawnEffect(m_gid, effectId, m_pos) : nullptr) orbs->SetOrbCount(count);
  } else if (CQrvEffect* orbs = LaunchEffect(effectId)) {
    orbs->SetPoint({static_cast<float>(count), 0, 0});
  }
}

void CGameActor::ShowPartyAura(std::uint32_t accountId) {
  const CWorld* world = CWorld::GetInstance();
  if (!world || !world->IsPlayerFightMap() || !CClientContext::GetInstance().IsPartyMember(accountId, false)) {
    StopEffect(kEffectPartyRing);
  } else if (!HasEffect(kEffectPartyRing)) {
    LaunchEffect(kEffectPartyRing);
  }
}
