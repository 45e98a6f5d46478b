#include "effects/qrv_effect.h"

#include <algorithm>

#include "actors/able_to_make_effect.h"
#include "actors/actor_messages.h"
#include "effects/effect_duration.h"

CQrvEffect::~CQrvEffect() {
  if (m_master) m_master->SendMsg(this, AM_EFFECT_ENDED);
}

void CQrvEffect::Init(CAbleToMakeEffect* owner, int effectId, float x, float y, float z) {
  m_master = owner;
  m_effectId = effectId;
  m_pos = owner->m_pos;
  m_launchArg = {x, y, z};
  m_duration = GetEffectDuration(effectId);
}

bool CQrvEffect::OnProcess() { return m_master && ++m_stateCnt < m_duration; }

void CQrvEffect::OnMsg(CGameObject* /*sender*/, int message, MsgArg a, MsgArg /*b*/, MsgArg /*c*/) {
  if (message == EM_END) m_master = nullptr;
  if (message == EM_SET_POINT && a) m_launchArg = *FromMsgArg<const Vec3>(a);
  if (message == EM_SET_VALUE) m_repeatCount = std::min(static_cast<int>(a), 50);
  if (message == EM_SET_PARAMS) std::copy_n(FromMsgArg<const float>(a), std::size(m_makerParam), m_makerParam);
  if (message == EM_SET_DURATION) m_duration = static_cast<int>(a);
}
