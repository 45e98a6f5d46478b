#include "platform/folder_names.h"

#include <sys/stat.h>

#include <ctime>
#include <filesystem>
#include <map>
#include <mutex>
#include <unordered_map>

#include "base/text.h"
#include "platform/files.h"

namespace platform {
namespace {

using Time = std::pair<std::time_t, long>;
// By the name in lower case as the game has it: it lower-cases byte by byte, which can hit half a letter.
using Names = std::unordered_map<std::string, std::string>;

struct Folder {
  Time changed;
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

}  // namespace

std::string FindName(const std::string& nativeFolder, std::string_view name) {
  constexpr std::time_t kClockStep = 2;  // the coarsest of the common file systems
  static std::mutex mutex;
  static std::map<std::pair<dev_t, ino_t>, Folder> folders;

  const std::string path = nativeFolder.empty() ? "." : nativeFolder;
  struct stat status {};
  if (stat(path.c_str(), &status) != 0) return {};
  const Time changed{status.st_mtim.tv_sec, status.st_mtim.tv_nsec};
  const std::lock_guard lock(mutex);
  Folder& folder = folders[{status.st_dev, status.st_ino}];
  if (folder.changed != changed) {
    folder.names = ReadNames(path);
    // Another change within the same step of the clock would go unseen: such a folder is read again.
    folder.changed = std::time(nullptr) - changed.first > kClockStep ? changed : Time{};
  }
  const auto found = folder.names.find(LowerAscii(name));
  return found == folder.names.end() ? std::string() : found->second;
}

}  // namespace platform
