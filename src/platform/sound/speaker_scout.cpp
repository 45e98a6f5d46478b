#include "platform/sound/speaker_scout.h"

#include <AL/alc.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <string_view>

namespace platform {
namespace {

char g_scoutName[] = "quorvane", g_scoutOrder[] = "--look-for-speakers";
bool g_hasScout = false;

}  // namespace

void SpeakerScout::Serve(int argc, char** argv) {
  constexpr unsigned kPatience = 10;  // seconds
  g_hasScout = true;
  if (argc != 2 || std::string_view(argv[1]) != g_scoutOrder) return;
  alarm(kPatience);
  // Where there is no sound the libraries say so in ten lines each time.
  const bool isSilent = std::freopen("/dev/null", "w", stderr);
  std::_Exit(isSilent && alcOpenDevice(nullptr) ? EXIT_SUCCESS : EXIT_FAILURE);
}

SpeakerScout::SpeakerScout() {
  char* const words[] = {g_scoutName, g_scoutOrder, nullptr};
  if (!g_hasScout || posix_spawn(&id_, "/proc/self/exe", nullptr, nullptr, words, environ) != 0) id_ = 0;
}

SpeakerScout::~SpeakerScout() {
  if (IsBack()) return;
  kill(id_, SIGKILL);
  waitpid(id_, nullptr, 0);
}

bool SpeakerScout::IsBack() {
  if (id_ != 0 && waitpid(id_, &status_, WNOHANG) != 0) id_ = 0;
  return id_ == 0;
}

}  // namespace platform
