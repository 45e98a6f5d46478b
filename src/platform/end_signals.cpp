#include "platform/end_signals.h"

#include <unistd.h>

#include <csignal>
#include <utility>

namespace platform {

namespace {

volatile std::sig_atomic_t isEndAsked = 0;

// A frame that is stuck never looks at the wish: then the alarm, which nobody hears, ends the program.
void AskForEnd(int /*signal*/) {
  constexpr unsigned kPatience = 10;  // seconds, from the first signal on
  if (!isEndAsked) alarm(kPatience);
  isEndAsked = 1;
}

}  // namespace

void HearEndSignals() {
  std::signal(SIGALRM, SIG_DFL);  // who started the game may have shielded it from that
  constexpr int kEndSignals[] = {SIGHUP, SIGINT, SIGTERM};
  for (const int signal : kEndSignals) {
    // Who started the game may have shielded it from one of these too.
    if (std::signal(signal, AskForEnd) == SIG_IGN) std::signal(signal, SIG_IGN);
  }
  std::signal(SIGPIPE, [](int) {});  // programs that the game starts would inherit SIG_IGN, but no handler
}

bool IsEndAsked() { return isEndAsked != 0; }

bool TakeEndWish() {
  constexpr unsigned kPatience = 60;  // a busy machine must not cost the player's settings
  static bool isTaken = false;
  if (!isEndAsked || std::exchange(isTaken, true)) return false;
  alarm(kPatience);
  return true;
}

}  // namespace platform
