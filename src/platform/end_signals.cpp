#include "platform/end_signals.h"

#include <csignal>

namespace platform {

namespace {

volatile std::sig_atomic_t isEndAsked = 0;

void AskForEnd(int /*signal*/) { isEndAsked = 1; }

}  // namespace

void HearEndSignals() {
  constexpr int kEndSignals[] = {SIGHUP, SIGINT, SIGTERM};
  for (const int signal : kEndSignals) {
    // Who started the game may have shielded it from one of them.
    if (std::signal(signal, AskForEnd) == SIG_IGN) std::signal(signal, SIG_IGN);
  }
  std::signal(SIGPIPE, [](int) {});  // programs that the game starts would inherit SIG_IGN, but no handler
}

bool IsEndAsked() { return isEndAsked != 0; }

}  // namespace platform
