#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <thread>

namespace platform {

// Does work that may never end, because a library is busy for years or a file doesn't answer.
class BoundedThread {
 public:
  BoundedThread() = default;
  ~BoundedThread();
  BoundedThread(const BoundedThread&) = delete;
  BoundedThread& operator=(const BoundedThread&) = delete;

  // Waits until the work is done. False: that takes longer than the patience lasts. Nothing can end the thread then; it
  // is left behind, runs when the machine has nothing better to do, and the next work gets a new one.
  bool Finish(std::function<void()> work, std::chrono::steady_clock::duration patience);

 private:
  struct Desk;
  static void Serve(const std::shared_ptr<Desk>& desk);

  std::shared_ptr<Desk> m_desk;
  std::thread m_thread;
};

// Whether one that was left behind is still busy, when all others have ended. Then the program may not clean up at its
// end: the thread may use what would be destroyed.
bool IsThreadLeft();

}  // namespace platform
