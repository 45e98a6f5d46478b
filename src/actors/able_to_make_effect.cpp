#include "actors/able_to_make_effect.h"

#include <algorithm>

#include "actors/actor_messages.h"
#include "actors/game_actor.h"
#include "base/trunc_int.h"
#include "data/client_context.h"
#include "effects/effect_id.h"
#include "effects/qrv_effect.h"
#include "particles/effect_mgr.h"
#include "world/world.h"

namespace {

constexpr int kLastEffect = 60000;

// Shown even when the player has switched effects off.
constexpr int kAlwaysShown[] = {35,  36,  60,  114, 137, 138, 154, 155, 159, 160, 164, 295, 296, 334,
                                338, 357, 371, 419, 424, 426, 445, 446, 449, 475, 476, 477, 478, 479,
                                480, 481, 482, 483, 484, 542, 544, 548, 549, 582, 655, 656, 718};

// Particle effects aren't in an object's list: their manager knows them by an actor's id.
const CGameActor* GetParticleOwner(const CGameObject* sender, int effectId) {
  const CEffectMgr* particles = CEffectMgr::GetInstance();
  return particles && particles->IsRegistered(effectId) ? dynamic_cast<const CGameActor*>(sender) : nullptr;
}

}  // namespace

CAbleToMakeEffect::~CAbleToMakeEffect() {
  while (!m_effectList.empty()) EndEffect(m_effectList.front());
}

MsgArg CAbleToMakeEffect::SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg /*c*/, MsgArg /*d*/) {
  const int effectId = static_cast<int>(a);
  switch (message) {
    case AM_EFFECT_ENDED:
      ForgetEffect(sender);
      break;
    case AM_START_SLOT_EFFECT_A:
      if (!m_slotEffectA) m_slotEffectA = LaunchEffect(effectId);
      if (m_slotEffectA && effectId > 0) {
        StopEffect(effectId);
        m_slotEffectA = LaunchEffect(effectId);
      }
      if (m_slotEffectA) m_slotEffectA->OnMsg(this, EM_SET_DURATION, b);
      break;
    case AM_START_SLOT_EFFECT_B:
      if (!m_slotEffectB) m_slotEffectB = LaunchEffect(effectId);
      if (m_slotEffectB) m_slotEffectB->OnMsg(this, EM_SET_DURATION, b);
      break;
    case AM_END_SLOT_EFFECT_A:
      if (m_slotEffectA) EndEffect(m_slotEffectA);
      break;
    case AM_END_SLOT_EFFECT_B:
      if (m_slotEffectB) EndEffect(m_slotEffectB);
      break;
    case AM_STOP_EFFECT:
      if (const CGameActor* owner = GetParticleOwner(sender, effectId)) {
        CEffectMgr::GetInstance()->RemoveEffect(owner->m_gid, effectId);
      } else {
        StopEffect(effectId);
      }
      break;
    case AM_QUERY_EFFECT: {
      int& asked = *FromMsgArg<int>(a);
      const CGameActor* owner = GetParticleOwner(sender, asked);
      if (owner ? CEffectMgr::GetInstance()->HasEffect(owner->m_gid, asked) : HasEffect(asked)) asked = -1;
      break;
    }
    case AM_FORWARD_TO_EFFECT:
      for (CQrvEffect* effect : m_effectList) {
        if (effect->m_effectId == effectId) effect->OnMsg(this, EM_FORWARDED, a, b);
      }
      break;
  }
  return 0;
}

CQrvEffect* CAbleToMakeEffect::LaunchEffect(int effectId, float x, float y, float z, float angle) {
  CWorld* world = CWorld::GetInstance();
  const bool isAllowed = std::ranges::binary_search(kAlwaysShown, effectId) ||
                         (CClientContext::GetInstance().m_isEffectOn && effectId >= 0 && effectId <= kLastEffect);
  if (!world || !isAllowed || (effectId == kEffectAfterImages && !m_isPc)) return nullptr;
  if (effectId == kEffectPoisonReaction) m_isEffect127Launched = 1;
  const float sine = GetSinByDeg(TruncInt(angle)), cosine = GetCosByDeg(TruncInt(angle));
  auto effect = std::make_unique<CQrvEffect>();
  effect->Init(this, effectId, x * cosine - z * sine, y, x * sine + z * cosine);
  m_effectList.push_back(effect.get());
  world->AddObject(std::move(effect));
  return m_effectList.back();
}

void CAbleToMakeEffect::StopEffect(int effectId) {
  const auto found = std::ranges::find(m_effectList, effectId, &CQrvEffect::m_effectId);
  if (found != m_effectList.end()) EndEffect(*found);
}

void CAbleToMakeEffect::RemoveEffect(int effectId) {
  while (HasEffect(effectId)) StopEffect(effectId);
}

// A stopped effect stays in the world until its next step, and no longer reports back.
void CAbleToMakeEffect::EndEffect(CQrvEffect* effect) {
  ForgetEffect(effect);
  effect->OnMsg(this, EM_END);
}

void CAbleToMakeEffect::ForgetEffect(const CGameObject* effect) {
  m_effectList.remove_if([=](const CQrvEffect* own) { return own == effect; });
  if (m_slotEffectA == effect) m_slotEffectA = nullptr;
  if (m_slotEffectB == effect) m_slotEffectB = nullptr;
}

bool CAbleToMakeEffect::HasEffect(int effectId) const {
  return std::ranges::any_of(m_effectList, [=](const CQrvEffect* effect) { return effect->m_effectId == effectId; });
}

bool CAbleToMakeEffect::IsOwnedEffect(const CQrvEffect* effect) const {
  return std::ranges::find(m_effectList, effect) != m_effectList.end();
}
