#include "actors/objects/effect_maker.h"

#include <algorithm>

#include "actors/actor_messages.h"
#include "actors/pc/player.h"
#include "base/random.h"
#include "effects/qrv_effect.h"
#include "res/world_res.h"
#include "world/world.h"

namespace {

constexpr float kReach = 130;
constexpr int kUnsteadyEffect = 45;

}  // namespace

MsgArg CEffectMaker::SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  if (message != AM_INIT) return CAbleToMakeEffect::SendMsg(sender, message, a, b, c, d);
  const auto& record = *FromMsgArg<const RswEffect>(a);
  m_effectId = record.effectId;
  m_pos = record.position;
  std::ranges::copy(record.param, m_params);
  if (m_effectId == kUnsteadyEffect) {
    const int spread = static_cast<int>(record.interval / 10), start = static_cast<int>(record.interval + 1);
    const int late = spread > 0 ? GameRand() % spread : 0;
    m_period = static_cast<int>(static_cast<float>(late) + record.interval - record.interval / 20);
    m_counter = start > 0 ? GameRand() % start : 0;
  } else {
    m_period = static_cast<int>(record.interval);
    m_counter = static_cast<int>(record.interval - static_cast<float>(GameRand() % 24));
  }
  return 0;
}

bool CEffectMaker::OnProcess() {
  const CPlayer* player = CWorld::GetInstance()->m_player;
  const bool isDue = static_cast<std::uint32_t>(m_counter) >= static_cast<std::uint32_t>(m_period);
  if (isDue && player && GetDistanceTo(player->m_pos.x, player->m_pos.z) < kReach) {
    m_counter = 0;
    if (CQrvEffect* effect = LaunchEffect(m_effectId)) std::ranges::copy(m_params, effect->m_makerParam);
  }
  ++m_counter;
  return true;
}
