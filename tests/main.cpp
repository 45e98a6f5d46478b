#include <gtest/gtest.h>
#if defined(__SANITIZE_ADDRESS__)
#include <sanitizer/lsan_interface.h>
#endif

#include <cstdlib>

#include "base/errors.h"
#include "base/math3d.h"
#include "platform/settings_store.h"

// What the desktop's own libraries keep until the end is no leak of ours.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libfontconfig\nleak:libpango\nleak:libglib\nleak:libSDL2\nleak:libGL\nleak:libEGL\nleak:_dri.so\n"
         "leak:libdbus\nleak:libopenal\nleak:libgallium\n";
}

// Every test runs in a process of its own, without a display, and no box may wait for a click.
int main(int argc, char** argv) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  setenv("ALSOFT_DRIVERS", "null", 1);
  SetBoxHook([](const std::string&, const std::string&, BoxButtons) { return BoxResult::Ok; });
  InitDegreeTables();
  platform::SettingsStore::GetInstance() = platform::SettingsStore();  // nobody's own settings are touched
  testing::InitGoogleTest(&argc, argv);
  const int result = RUN_ALL_TESTS();
#if defined(__SANITIZE_ADDRESS__)
  // Now rather than at the end, when the threads of OpenGL are on their way out.
  __lsan_do_leak_check();
#endif
  return result;
}
