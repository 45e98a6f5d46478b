#include "replay/replay_mgr.h"

#include <algorithm>

#include "base/clock.h"
#include "net/packet_length_table.h"

CReplayMgr& CReplayMgr::GetInstance() {
  static CReplayMgr instance;
  return instance;
}

bool CReplayMgr::SetState(int state) {
  if (state >= kIdle && state <= kRecordingMapChange) {
    m_state = state;
    g_isReplayPlayback = 0;
  } else if (state >= kPaused && state <= kPlayingMapChange) {
    m_state = state;
    g_isReplayPlayback = 1;
  } else {
    m_state = state == 5 ? kPaused : kIdle;
  }
  return true;
}

bool CReplayMgr::FilterPacket(int id) const {
  constexpr int kChatPackets[] = {0x008D, 0x008E, 0x0097, 0x0109, 0x017F, 0x02DC};
  if (id == kEventRecord) return true;
  if (!CPacketLengthTable::GetInstance().GetFlag(id)) return false;
  const bool isChat = std::find(std::begin(kChatPackets), std::end(kChatPackets), id) != std::end(kChatPackets);
  return !isChat || m_options[kChattingOption];
}

std::uint32_t GameNow() { return g_isReplayPlayback ? CReplayMgr::GetInstance().m_playTime : NowMs(); }
