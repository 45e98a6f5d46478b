#include "platform/bounded_thread.h"

#include <pthread.h>

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <utility>

#include "platform/crash_report.h"

namespace platform {

namespace {
std::atomic<int> g_boundedThreads = 0;
}

struct BoundedThread::Desk {
  std::mutex mutex;
  std::condition_variable change;
  std::function<void()> work;  // empty when it is done
  bool isClosed = false;
};

void BoundedThread::Serve(const std::shared_ptr<Desk>& desk) {
  AddSpareStack();
  std::unique_lock lock(desk->mutex);
  while (!desk->isClosed) {
    if (desk->work) {
      lock.unlock();
      desk->work();
      lock.lock();
      desk->work = nullptr;
      desk->change.notify_all();
    } else {
      desk->change.wait(lock);
    }
  }
  --g_boundedThreads;
}

bool BoundedThread::Finish(std::function<void()> work, std::chrono::steady_clock::duration patience) {
  if (!m_desk) {
    m_desk = std::make_shared<Desk>();
    ++g_boundedThreads;
    m_thread = std::thread(Serve, m_desk);
  }
  std::unique_lock lock(m_desk->mutex);
  m_desk->work = std::move(work);
  m_desk->change.notify_all();
  if (m_desk->change.wait_for(lock, patience, [&] { return !m_desk->work; })) return true;
  m_desk->isClosed = true;
  lock.unlock();
  const sched_param none{};
  pthread_setschedparam(m_thread.native_handle(), SCHED_IDLE, &none);
  m_thread.detach();
  m_desk.reset();
  return false;
}

BoundedThread::~BoundedThread() {
  if (!m_desk) return;
  {
    const std::lock_guard lock(m_desk->mutex);
    m_desk->isClosed = true;
  }
  m_desk->change.notify_all();
  m_thread.join();
}

bool IsThreadLeft() { return g_boundedThreads > 0; }

}  // namespace platform
