#include "actors/objects/effect_launcher.h"

#include "actors/actor_messages.h"
#include "base/clock.h"
#include "effects/qrv_effect.h"

MsgArg CDummyEffectLauncher::SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  constexpr int kUsualLifetime = 300;
  if (message != AM_INIT) return CAbleToMakeEffect::SendMsg(sender, message, a, b, c, d);
  m_pos = *FromMsgArg<const Vec3>(a);
  m_isVisible = 0;
  m_stateStartTick = NowMs();
  CQrvEffect* effect = LaunchEffect(static_cast<int>(b));
  m_lifetime = c != 0 ? static_cast<int>(c) : kUsualLifetime;
  if (effect && c == kLifetimeWithValue) effect->SetPoint({static_cast<float>(d), 0, 0});
  return 0;
}
