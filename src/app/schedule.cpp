#include "app/schedule.h"

#include "base/random.h"

void CSchedule::Run(std::time_t now) {
  if (m_kind == kOnce) {
    m_active = false;
    return;
  }
  if (m_kind == kRandom) m_interval = static_cast<int>(GameRand() / 32767.0 * 300 + 30);
  m_lastRun = now;
}
