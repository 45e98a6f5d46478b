#include <cstdlib>
#include <string>

#include "platform/bounded_thread.h"
#include "platform/crash_report.h"
#include "platform/end_signals.h"
#include "platform/sound/speaker_scout.h"
#include "startup.h"

int main(int argc, char** argv) {
  platform::SpeakerScout::Serve(argc, argv);
  platform::HearEndSignals();
  if (platform::RunCrashViewer(argc, argv)) return 0;
  std::string commandLine;
  for (int i = 1; i < argc; ++i) commandLine += (i > 1 ? " " : "") + std::string(argv[i]);
  const int exitCode = RunClient(commandLine);
  if (platform::IsThreadLeft()) std::_Exit(exitCode);
  return exitCode;
}
