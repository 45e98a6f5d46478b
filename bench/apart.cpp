#include "bench/apart.h"

#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <string>
#include <thread>

#include "base/code_page.h"
#include "base/errors.h"
#include "bench/rows.h"

namespace {

// The first row that needs it fills it, in a process of its own; it is removed when the last has ended.
const struct SampleFolder {
  ~SampleFolder() { std::filesystem::remove_all(path); }
  std::filesystem::path path = std::filesystem::temp_directory_path() / ("quorvane_world_" + std::to_string(getpid()));
} sampleFolder;

}  // namespace

double RunApart(const std::function<void(const Report&)>& work, const std::function<void()>& meanwhile) {
  constexpr int kMostSeconds = 300;
  int ends[2];
  if (pipe(ends) != 0) return kFailed;
  std::fflush(stdout);
  const pid_t child = fork();
  if (child == 0) {
    alarm(kMostSeconds);
    work([&](double value) { std::_Exit(write(ends[1], &value, sizeof value) != sizeof value); });
    std::_Exit(1);
  }
  close(ends[1]);
  for (; child > 0 && waitpid(child, nullptr, WNOHANG) == 0;
       std::this_thread::sleep_for(std::chrono::milliseconds(2))) {
    meanwhile();
  }
  double value = kFailed;
  if (read(ends[0], &value, sizeof value) != sizeof value) value = kFailed;
  close(ends[0]);
  return value;
}

const std::filesystem::path& GetSampleFolder() {
  const std::filesystem::path& path = sampleFolder.path;
  if (!std::filesystem::exists(path)) {
    const auto maker = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "make_sample";
    RunApart([&](const Report&) { execl(maker.c_str(), maker.c_str(), path.c_str(), nullptr); });
  }
  return path;
}

double GetResidentMegabytes() {
  constexpr double kMegabyte = 1 << 20;
  std::size_t all = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> all >> resident;
  return static_cast<double>(resident) * static_cast<double>(sysconf(_SC_PAGESIZE)) / kMegabyte;
}

void MoveInto(const std::filesystem::path& folder, const Report& report) {
  std::filesystem::current_path(folder);
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  setenv("ALSOFT_DRIVERS", "null", 1);
  setenv("XDG_CONFIG_HOME", folder.c_str(), 1);
  SetBoxHook([&](const std::string& text, const std::string&, BoxButtons) {
    std::fprintf(stderr, "%s\n", ToUtf8(text).c_str());
    report(kFailed);
    return BoxResult::Ok;
  });
}
