// The client's estimate of the server's clock. It jumps ahead at once when it lags, and goes back in small steps only,
// since actors walk along timed paths.
#include <chrono>

#include "app/playback.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "replay/replay_mgr.h"

namespace {

constexpr std::uint32_t kDelayOfWay = 72;  // a packet's usual time on its way
constexpr int kWindow = 2 * kDelayOfWay;
constexpr int kStrikesToStepBack = 4;

// When the server's word came. A replay repeats it by its own clock, and after a jump many at once.
std::uint32_t GetArrivalTime() { return g_isReplayPlayback ? CReplayMgr::GetInstance().m_recordTime : NowMs(); }

}  // namespace

void CClientContext::SetServerTime(std::uint32_t serverTime) {
  m_serverTimeOffset = GetArrivalTime() - serverTime;
  m_serverTimeStrikes = 0;
  m_isServerTimeKnown = true;
}

std::uint32_t CClientContext::GetServerTime() const { return GameNow() - m_serverTimeOffset - kDelayOfWay; }

void CClientContext::AdjustServerTime(std::uint32_t serverTime) {
  const auto lead = static_cast<std::int32_t>(GetArrivalTime() - m_serverTimeOffset - serverTime);
  if (lead < 0 || !m_isServerTimeKnown) {
    SetServerTime(serverTime);
  } else if (lead <= kWindow) {
    m_serverTimeStrikes = 0;
  } else if (++m_serverTimeStrikes >= kStrikesToStepBack) {
    m_serverTimeOffset += kWindow;
    m_serverTimeStrikes = 0;
  }
}

std::uint32_t CClientContext::GetWallClockMs() {
  using namespace std::chrono;
  const auto now = system_clock::now();
  const auto today = floor<days>(now);
  const year_month_day date{today};
  const auto year = static_cast<std::uint8_t>(static_cast<int>(date.year()));
  const std::uint32_t day = year * 372u + static_cast<unsigned>(date.month()) * 31 + static_cast<unsigned>(date.day());
  const auto ofDay = static_cast<std::uint32_t>(duration_cast<milliseconds>(now - today).count());
  return (day * 24 + 9) * 3600'000 + ofDay;  // the hours are those of the service's home
}
