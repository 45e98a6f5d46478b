#include "actors/able_to_make_effect.h"

#include <algorithm>

#include "actors/actor_messages.h"
#include "data/client_context.h"
#include "effects/qrv_effect.h"
#include "world/world.h"

namespace {

constexpr int kLastEffect = 60000;

// Shown even when the player has switched effects off.
constexpr int kAlwaysShown[] = {35,  36,  60,  114, 137, 138, 154, 155, 159, 160, 164, 295, 296, 334,
                                338, 357, 371, 419, 424, 426, 445, 446, 449, 475, 476, 477, 478, 479,
                                480, 481, 482, 483, 484, 542, 544, 548, 549, 582, 655, 656, 718};

}  // namespace

CAbleToMakeEffect::~CAbleToMakeEffect() {
  for (CQrvEffect* effect : m_effectList) effect->m_master = nullptr;
}

MsgArg CAbleToMakeEffect::SendMsg(CGameObject* sender, int message, MsgArg /*a*/, MsgArg /*b*/, MsgArg /*c*/,
                                  MsgArg /*d*/) {
  if (message != AM_EFFECT_ENDED) return 0;
  m_effectList.remove_if([=](const CQrvEffect* effect) { return effect == sender; });
  if (m_slotEffectA == sender) m_slotEffectA = nullptr;
  if (m_slotEffectB == sender) m_slotEffectB = nullptr;
  return 0;
}

CQrvEffect* CAbleToMakeEffect::LaunchEffect(int effectId, float x, float y, float z, float angle) {
  CWorld* world = CWorld::GetInstance();
  const bool isAllowed = std::ranges::binary_search(kAlwaysShown, effectId) ||
                         (CClientContext::GetInstance().m_isEffectOn && effectId >= 0 && effectId <= kLastEffect);
  if (!world || !isAllowed) return nullptr;
  const float sine = GetSinByDeg(static_cast<int>(angle)), cosine = GetCosByDeg(static_cast<int>(angle));
  auto effect = std::make_unique<CQrvEffect>();
  effect->Init(this, effectId, x * cosine - z * sine, y, x * sine + z * cosine);
  m_effectList.push_back(effect.get());
  world->AddObject(std::move(effect));
  return m_effectList.back();
}

bool CAbleToMakeEffect::HasEffect(int effectId) const {
  return std::ranges::any_of(m_effectList, [=](const CQrvEffect* effect) { return effect->m_effectId == effectId; });
}

bool CAbleToMakeEffect::IsOwnedEffect(const CQrvEffect* effect) const {
  return std::ranges::find(m_effectList, effect) != m_effectList.end();
}
