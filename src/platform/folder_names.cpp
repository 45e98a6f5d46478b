#include "platform/folder_names.h"

#include <sys/stat.h>

#include <chrono>
#include <filesystem>
#include <map>
#include <mutex>
#include <unordered_map>

#include "base/text.h"
#include "platform/files.h"

namespace platform {
namespace {

using Time = std::chrono::nanoseconds;
constexpr Time kNever = Time::min();
// By the name in lower case as the game has it: it lower-cases byte by byte, which can hit half a letter.
using Names = std::unordered_map<std::string, std::string>;

struct Folder {
  Time changed = kNever;
  Names names;
};

Names ReadNames(const std::string& nativeFolder) {
  Names names;
  std::error_code error;
  for (std::filesystem::directory_iterator entry(nativeFolder, error), end; !error && entry != end;
       entry.increment(error)) {
    const std::string name = entry->path().filename();
    names.emplace(LowerAscii(GamePath(name)), name);
  }
  return names;
}

// Whether another change would have another time. Most file systems take theirs from the kernel's clock, whose ticks
// are 10 ms at most, the oldest count whole seconds. A time that is still to come was set by a wrong clock.
bool IsLongAgo(Time changed) {
  using namespace std::chrono_literals;
  const bool isExact = changed % 1s != 0s;
  const Time now = std::chrono::system_clock::now().time_since_epoch();
  return std::chrono::abs(now - changed) > (isExact ? 20ms : 2000ms);
}

}  // namespace

std::string FindName(const std::string& nativeFolder, std::string_view name) {
  static std::mutex mutex;
  static std::map<std::pair<dev_t, ino_t>, Folder> folders;

  const std::string path = nativeFolder.empty() ? "." : nativeFolder;
  struct stat status {};
  if (stat(path.c_str(), &status) != 0) return {};
  const Time changed = std::chrono::seconds(status.st_mtim.tv_sec) + Time(status.st_mtim.tv_nsec);
  const std::lock_guard lock(mutex);
  Folder& folder = folders[{status.st_dev, status.st_ino}];
  if (folder.changed != changed) {
    folder.changed = IsLongAgo(changed) ? changed : kNever;  // else it is read again each time
    folder.names = ReadNames(path);
  }
  const auto found = folder.names.find(LowerAscii(name));
  return found == folder.names.end() ? std::string() : found->second;
}

}  // namespace platform
