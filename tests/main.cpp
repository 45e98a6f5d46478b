#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <iterator>
#include <string_view>

#include "asked_page.h"
#include "base/errors.h"
#include "base/math3d.h"
#include "platform/settings_store.h"
#include "platform/sound/speaker_scout.h"

// What the desktop's own libraries keep until the end is no leak of ours.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libfontconfig\nleak:libpango\nleak:libglib\nleak:libSDL2\nleak:libGL\nleak:libEGL\nleak:_dri.so\n"
         "leak:libdbus\nleak:libopenal\nleak:libgallium\n";
}

// The leak check guesses where the thread-local data of loaded libraries lies, and crashes when it guesses wrong.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

// The leak check looks into all threads, and now and then trips over those that OpenGL is just ending: it only runs
// where the test is alone.
extern "C" int __lsan_is_turned_off() {
  const std::filesystem::directory_iterator threads("/proc/self/task");
  return std::distance(begin(threads), end(threads)) > 1;
}

// Stands in for the desktop's: whatever a test clicks, no browser starts.
extern "C" int SDL_OpenURL(const char* address) {
  g_askedPage = address;
  return -1;
}

// Every test runs in a process of its own, without a display, and no box may wait for a click.
int main(int argc, char** argv) {
  platform::SpeakerScout::Serve(argc, argv);
  if (argc > 1 && std::string_view(argv[1]) == "--crash-report") return 0;  // a client under test has crashed
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  setenv("ALSOFT_DRIVERS", "null", 1);
  SetBoxHook([](const std::string&, const std::string&, BoxButtons) { return BoxResult::Ok; });
  InitDegreeTables();
  platform::SettingsStore::GetInstance() = platform::SettingsStore();  // nobody's own settings are touched
  testing::InitGoogleTest(&argc, argv);
  return RUN_ALL_TESTS();
}
