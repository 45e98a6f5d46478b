#pragma once

#include "app/schedule.h"
#include "base/time_value.h"

// Counts down to the end of an account's play time: notices fall due 30, 15, 10, 5, 3 and 1 minutes before it.
class CShutDownCountdown : public CSchedule {
 public:
  using CSchedule::CSchedule;

 protected:
  void SetNextNotice(int least);  // the next one that lies at least so many seconds ahead

  CTimeValue m_start, m_end;
  int m_remaining = 0;
  int m_noticeCount = 0;
};

// The end that the server has announced. Until the last hour the player hears every hour how much is left.
class CPartialShutDownSchedule : public CShutDownCountdown {
 public:
  using CShutDownCountdown::CShutDownCountdown;
  void Init(const CTimeValue& end, const CTimeValue& start);
  void Run(std::time_t now) override;
};

// The end at midnight, from which on young players may not play until six.
class CShutDownSchedule : public CShutDownCountdown {
 public:
  using CShutDownCountdown::CShutDownCountdown;
  void Init(const CTimeValue& start);
  void Run(std::time_t now) override;
};
