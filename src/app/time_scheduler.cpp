#include "app/time_scheduler.h"

namespace {

std::unique_ptr<CTimeScheduler> g_scheduler;

}  // namespace

bool CTimeScheduler::CreateInstance() {
  if (g_scheduler) return false;
  g_scheduler = std::make_unique<CTimeScheduler>();
  return true;
}

void CTimeScheduler::DestroyInstance() { g_scheduler.reset(); }
CTimeScheduler* CTimeScheduler::GetInstance() { return g_scheduler.get(); }

CSchedule* CTimeScheduler::AddSchedule(std::unique_ptr<CSchedule> task) {
  if (!task) return nullptr;
  task->m_lastRun = std::time(nullptr);
  return m_tasks.emplace_back(std::move(task)).get();
}

void CTimeScheduler::AddTask(int interval, int kind) {
  AddSchedule(std::make_unique<CSchedule>(std::time(nullptr), interval, kind));
}

void CTimeScheduler::Process() {
  for (auto task = m_tasks.begin(); task != m_tasks.end();) {
    if (!(*task)->m_active) {
      task = m_tasks.erase(task);
      continue;
    }
    const std::time_t now = std::time(nullptr);
    if ((*task)->IsDue(now)) (*task)->Run(now);
    ++task;
  }
}
