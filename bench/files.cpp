#include "platform/files.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <string>
#include <thread>

#include "bench/compare.h"
#include "bench/rows.h"

namespace {

// The best of several turns, each soon after a change of the folder.
double LookUpMissing(const std::filesystem::path& folder, int files) {
  constexpr int kTurns = 5, kLookups = 500;
  constexpr std::chrono::milliseconds kSoon(30);
  const std::filesystem::path before = std::filesystem::current_path();
  std::filesystem::create_directory(folder);
  std::filesystem::current_path(folder);
  for (int i = 0; i < files; ++i) platform::File(std::to_string(i), platform::File::Mode::Create);
  double best = 1e9;
  bool isFound = false;
  for (int turn = 0; turn < kTurns; ++turn) {
    platform::File("turn" + std::to_string(turn), platform::File::Mode::Create);
    std::this_thread::sleep_for(kSoon);
    best = std::min(best, SecondsOf([&] {
                      for (int i = 0; i < kLookups; ++i) isFound |= platform::FileExists("none" + std::to_string(i));
                    }));
  }
  std::filesystem::current_path(before);
  std::filesystem::remove_all(folder);
  return isFound ? kFailed : best;
}

}  // namespace

// A crowd asks for many emblems that aren't there yet, while others come in.
double LookUpMissingFiles() {
  const auto folder = std::filesystem::temp_directory_path() / ("quorvane_files_" + std::to_string(getpid()));
  const double amongFew = LookUpMissing(folder, 0), amongMany = LookUpMissing(folder, 3000);
  return amongFew > 0 && amongMany > 0 ? amongMany / amongFew : kFailed;
}
