#include "base/log.h"

#include <cstdio>
#include <ctime>
#include <mutex>
#include <set>
#include <string>
#include <utility>

namespace {
std::mutex mutex;
std::function<void(std::string_view)> logHook;
}  // namespace

void LogLine(std::string_view text) {
  char stamp[32];
  const std::time_t now = std::time(nullptr);
  std::tm local{};
  localtime_r(&now, &local);
  std::strftime(stamp, sizeof stamp, "%m-%d %H:%M:%S", &local);
  const std::lock_guard lock(mutex);
  std::fprintf(stderr, "%s %.*s\n", stamp, static_cast<int>(text.size()), text.data());
  if (logHook) logHook(text);
}

void LogOnce(std::string_view text) {
  static std::set<std::string, std::less<>> known;
  {
    const std::lock_guard lock(mutex);
    if (!known.emplace(text).second) return;
  }
  LogLine(text);
}

void SetLogHook(std::function<void(std::string_view)> hook) {
  const std::lock_guard lock(mutex);
  logHook = std::move(hook);
}
