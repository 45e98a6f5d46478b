#include "actors/objects/sound_maker.h"

#include <cmath>

#include "actors/actor_messages.h"
#include "actors/pc/player.h"
#include "base/clock.h"
#include "base/trunc_int.h"
#include "res/wave.h"
#include "res/world_res.h"
#include "world/world.h"

CSoundMaker::CSoundMaker() : m_diagonal(std::sqrt(18.f)), m_lastPlayTick(NowMs() - 4000) {}

MsgArg CSoundMaker::SendMsg(CGameObject* /*sender*/, int message, MsgArg a, MsgArg /*b*/, MsgArg /*c*/, MsgArg /*d*/) {
  if (message != AM_INIT) return 0;
  const auto& record = *FromMsgArg<const RswSound>(a);
  m_waveName = record.waveFile;
  m_volume = record.volume;
  m_width = record.width;
  m_height = record.height;
  m_range = record.range;
  m_pos = record.position;
  m_diagonal = std::hypot(static_cast<float>(m_width), static_cast<float>(m_height));
  m_cycleMs = static_cast<std::uint32_t>(TruncInt(record.cycle * 1000));
  m_lastPlayTick = NowMs() - m_cycleMs;
  return 0;
}

// Where the way from the middle to the player leaves the rectangle.
Vec3 CSoundMaker::GetNearestEdge(const Vec3& player) const {
  const float dx = player.x - m_pos.x, dz = player.z - m_pos.z, slope = dz / dx;
  // Without a width this is infinite, or no number at all.
  const float steepest = static_cast<float>(m_height) / static_cast<float>(m_width);
  if (dx != 0 && std::abs(slope) <= steepest) {
    const float x = std::copysign(static_cast<float>(m_width) / 2, dx);
    return {m_pos.x + x, 0, m_pos.z + slope * x};
  }
  const float z = std::copysign(static_cast<float>(m_height) / 2, dz);
  return {dz != 0 ? m_pos.x + z / slope : m_pos.x, 0, m_pos.z + z};
}

bool CSoundMaker::OnProcess() {
  const CPlayer* player = CWorld::GetInstance()->m_player;
  if (!player || m_waveName.empty()) return true;
  const Vec3& ear = player->m_pos;
  if (GetDistanceTo(ear.x, ear.z) - (m_diagonal + m_range) > 130) return true;
  const Vec3 source = GetNearestEdge(ear);
  if (player->GetDistanceTo(source.x, source.z) - m_range > 75) return true;
  if (ElapsedMs(m_lastPlayTick) <= m_cycleMs) return true;
  m_lastPlayTick = NowMs();
  PlayWave(m_waveName, source.x - ear.x, 0, source.z - ear.z, TruncInt(m_range), TruncInt(m_range / 6), m_volume);
  return true;
}
