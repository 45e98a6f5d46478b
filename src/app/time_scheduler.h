#pragma once

#include <list>
#include <memory>

#include "app/schedule.h"

// Runs the timed notices; the game mode calls Process once a frame.
class CTimeScheduler {
 public:
  static bool CreateInstance();  // false when there is one already
  static void DestroyInstance();
  static CTimeScheduler* GetInstance();

  CSchedule* AddSchedule(std::unique_ptr<CSchedule> task);  // its time counts from now
  void AddTask(int interval, int kind);
  void Process();

 private:
  std::list<std::unique_ptr<CSchedule>> m_tasks;
};
