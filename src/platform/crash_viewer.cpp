#include <SDL.h>

#include <fstream>
#include <string>
#include <string_view>

#include "platform/crash_report.h"
#include "platform/window/message_box.h"

namespace platform {

namespace {

constexpr char kCaption[] = "Nemoris(tm) Error Handler";
constexpr char kText[] =
    "Unexpected program error occured !!!\n"
    "Quorvane will be shutdown because of unexpected program error. Please report these errors to Nemoris or Game "
    "Master.\n\n";

// The part for the player ends where the failure's own lines begin. Empty when nothing could be written.
std::string ReadReport(const char* path) {
  std::ifstream file(path);
  std::string report, line;
  while (std::getline(file, line) && !line.starts_with("signal ")) report += line + '\n';
  return report;
}

}  // namespace

bool RunCrashViewer(int argc, char** argv) {
  if (argc != 3 || std::string_view(argv[1]) != "--crash-report") return false;
  const std::string report = ReadReport(argv[2]);
  SDL_Init(SDL_INIT_VIDEO);
  ShowMessageBox(kText + report, kCaption, {"Copy", "Exit"},
                 [&](int button) { return button == 0 && SDL_SetClipboardText(report.c_str()) == 0; });
  SDL_Quit();
  return true;
}

}  // namespace platform
