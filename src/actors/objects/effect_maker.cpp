#include "actors/objects/effect_maker.h"

#include <algorithm>

#include "actors/actor_messages.h"
#include "actors/pc/player.h"
#include "base/random.h"
#include "base/trunc_int.h"
#include "effects/effect_id.h"
#include "effects/qrv_effect.h"
#include "res/world_res.h"
#include "world/world.h"

namespace {

constexpr float kReach = 130;

}  // namespace

MsgArg CEffectMaker::SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  if (message != AM_INIT) return CAbleToMakeEffect::SendMsg(sender, message, a, b, c, d);
  const auto& record = *FromMsgArg<const RswEffect>(a);
  m_effectId = record.effectId;
  m_pos = record.position;
  std::ranges::copy(record.param, m_params);
  if (m_effectId == kEffectFirefly) {
    const int spread = TruncInt(record.interval / 10), start = TruncInt(record.interval + 1);
    const int late = spread > 0 ? GameRand() % spread : 0;
    m_period = TruncInt(static_cast<float>(late) + record.interval - record.interval / 20);
    m_counter = start > 0 ? GameRand() % start : 0;
  } else {
    m_period = TruncInt(record.interval);
    m_counter = TruncInt(record.interval - static_cast<float>(GameRand() % 24));
  }
  return 0;
}

bool CEffectMaker::OnProcess() {
  const CPlayer* player = CWorld::GetInstance()->m_player;
  const bool isDue = static_cast<std::uint32_t>(m_counter) >= static_cast<std::uint32_t>(m_period);
  if (isDue && player && GetDistanceTo(player->m_pos.x, player->m_pos.z) < kReach) {
    if (CQrvEffect* effect = LaunchEffect(m_effectId)) {  // else the player has switched effects off
      m_counter = 0;
      effect->OnMsg(this, EM_SET_PARAMS, ToMsgArg(m_params));
    }
  }
  ++m_counter;
  return true;
}
