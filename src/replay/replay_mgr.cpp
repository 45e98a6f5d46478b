#include "replay/replay_mgr.h"

#include <algorithm>

#include "base/clock.h"
#include "net/packet_length_table.h"

namespace {

struct SpeedStep {
  float speed, motionDelayScale;
};
constexpr SpeedStep kSpeedSteps[] = {{0.25f, 1.4f}, {0.5f, 1.2f}, {1, 1}, {2, 0.8f}, {4, 0.6f}, {8, 0.4f}, {16, 0.2f}};
constexpr int kSlowestStep = 1, kFastestStep = 5;  // that the controls reach

}  // namespace

CReplayMgr& CReplayMgr::GetInstance() {
  static CReplayMgr instance;
  return instance;
}

CReplayMgr::CReplayMgr() : m_lastTime(NowMs()) { m_options.fill(1); }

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

void CReplayMgr::SetOptions(ByteSpan options) {
  std::copy_n(options.begin(), std::min(options.size(), m_options.size()), m_options.begin());
}

// ---- The clock ----

void CReplayMgr::RestartClock() {
  if (IsChangingMap()) return;
  m_startFrame = m_frameCount;
  m_startTime = m_lastTime = NowMs();
}

void CReplayMgr::StopClock() { m_totalTime = static_cast<int>(ElapsedMs(m_startTime)); }

int CReplayMgr::AdvanceClock() {
  if (g_isReplayPlayback && m_state == kPaused) {
    m_lastTime = NowMs();
    return 1;
  }
  ++m_frameCount;
  if (!g_isReplayPlayback || m_seekPending) return 1;
  const bool wasAtEnd = m_playTime >= m_totalTime;  // so the last records have had their frame
  const auto step = static_cast<std::int64_t>(static_cast<double>(ElapsedMs(m_lastTime)) * m_speed);
  m_playTime = static_cast<int>(std::min<std::int64_t>(m_playTime + step, m_totalTime));
  m_lastTime = NowMs();
  // A mode that began paused would take itself for the first one of the replay.
  if (!wasAtEnd || IsChangingMap()) return 1;
  SetState(kPaused);
  return 0;
}

void CReplayMgr::ResetPlayback() {
  if (IsChangingMap()) return;
  m_recordIndex = 0;
  m_frameCount = m_playTime = 0;
  m_recordTime = 0;
}

void CReplayMgr::SetSeekTarget(int time) {
  m_playTime = m_seekTarget = time;
  m_seekPending = true;
}

// A seek that leads to another map is held until that has loaded.
void CReplayMgr::ApplySeek() {
  if (!m_seekPending || IsChangingMap()) return;
  m_playTime = m_seekTarget;
  m_lastTime = NowMs();
  m_seekPending = false;
}

std::uint32_t CReplayMgr::GetTotalTimeHms() const {
  const auto seconds = static_cast<std::uint32_t>(m_totalTime) / 1000;
  return seconds / 3600 | seconds / 60 % 60 << 16 | seconds % 60 << 24;
}

std::uint32_t GameNow() { return g_isReplayPlayback ? CReplayMgr::GetInstance().m_playTime : NowMs(); }

// ---- Speeds ----

int CReplayMgr::GetSpeedIndex() const {
  const auto step = std::ranges::find(kSpeedSteps, m_speed, &SpeedStep::speed);
  return step == std::end(kSpeedSteps) ? 0 : static_cast<int>(step - kSpeedSteps) + 1;
}

void CReplayMgr::SpeedUp() {
  if (const int index = GetSpeedIndex(); index >= kSlowestStep && index < kFastestStep) m_speed *= 2;
}

void CReplayMgr::SpeedDown() {
  if (const int index = GetSpeedIndex(); index > kSlowestStep && index <= kFastestStep) m_speed /= 2;
}

float CReplayMgr::GetTimeScale() const { return GetSpeedIndex() != 0 ? 1 / m_speed : 1; }

float CReplayMgr::GetMotionDelayScale() const {
  const int index = GetSpeedIndex();
  return index != 0 ? kSpeedSteps[index - 1].motionDelayScale : 1;
}
