#pragma once

#include <ctime>

// Something that is done when its time has come; times are seconds of the wall clock.
class CSchedule {
 public:
  enum Kind : int { kOnce = 0, kRegular = 1, kRandom = 2 };

  CSchedule(std::time_t lastRun, int interval, int kind) : m_lastRun(lastRun), m_interval(interval), m_kind(kind) {}
  virtual ~CSchedule() = default;
  virtual void Run(std::time_t now);
  bool IsDue(std::time_t now) const { return m_interval > 0 && m_lastRun + m_interval < now; }

  std::time_t m_lastRun;
  int m_interval;
  int m_kind;
  bool m_active = true;  // when it no longer is, the scheduler removes it
};
