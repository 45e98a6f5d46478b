#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>
#include <string>
#include <thread>

#include "app/client_info.h"
#include "app/site_config.h"
#include "base/code_page.h"
#include "base/errors.h"
#include "bench/rows.h"
#include "login/login_mode.h"
#include "platform/files.h"
#include "platform/window/window.h"
#include "sample/server/server.h"
#include "startup.h"
#include "world/world.h"

namespace {

constexpr double kMegabyte = 1 << 20, kAllowance = 250;
constexpr int kScreenWidth = 640, kScreenHeight = 480;  // as the client starts without options

using Report = std::function<void(double)>;

double ResidentMegabytes() {
  std::size_t all = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> all >> resident;
  return static_cast<double>(resident) * static_cast<double>(sysconf(_SC_PAGESIZE)) / kMegabyte;
}

// What the work reports from a process of its own, which ends with that; kFailed when it ends in another way.
double RunApart(
    const std::function<void(const Report&)>& work, const std::function<void()>& meanwhile = [] {}) {
  constexpr int kMostSeconds = 120;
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

void ShowBareWindow(const Report& report) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  if (!platform::OpenWindow({"", -1, -1, kScreenWidth, kScreenHeight, false})) return;
  platform::SwapBuffers(false);
  report(ResidentMegabytes());
}

// The step that a player would take next: he makes a character and plays it.
void LogIn(CLoginMode& login, std::uint16_t port) {
  if (login.m_nextState != -1) return;
  if (login.m_state < kStateLogin) {
    GetClientInfo().port = std::to_string(port);
    login.GoTo(kStateLogin);
  } else if (login.m_state == kStateServerList) {
    login.SendMsg(LM_SELECT_SERVER, 0);
  } else if (login.m_state == kStateSelectChar && login.m_charList.empty()) {
    g_newCharInfo.name = "Wren";
    login.SendMsg(LM_MAKE_CHAR);
  } else if (login.m_state == kStateSelectChar) {
    login.SendMsg(LM_COMMAND, kPlayCharacter);
  }
}

// The whole client, with its sound and windows, from its start until it has stood in the village for a while.
void StandInVillage(const std::filesystem::path& folder, std::uint16_t port, const Report& report) {
  constexpr int kFrames = 300;
  std::filesystem::current_path(folder);
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  setenv("ALSOFT_DRIVERS", "null", 1);
  setenv("XDG_CONFIG_HOME", folder.c_str(), 1);
  SetBoxHook([&](const std::string& text, const std::string&, BoxButtons) {
    std::fprintf(stderr, "%s\n", ToUtf8(text).c_str());
    report(kFailed);
    return BoxResult::Ok;
  });
  int frames = 0;
  RunClient("-t:TICKET NAME 0 -", [&] {
    const CWorld* world = CWorld::GetInstance();
    if (CLoginMode* login = CModeController::GetInstance().GetLoginMode()) {
      LogIn(*login, port);
    } else if (world && world->m_player && ++frames == kFrames) {
      report(ResidentMegabytes());
    }
  });
}

}  // namespace

// It runs before the other rows have used any memory.
double HoldSampleWorld() {
  const auto folder = std::filesystem::temp_directory_path() / ("quorvane_world_" + std::to_string(getpid()));
  const auto maker = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "make_sample";
  RunApart([&](const Report&) { execl(maker.c_str(), maker.c_str(), folder.c_str(), nullptr); });
  if (!std::filesystem::exists(folder / "data.nmp")) return kFailed;

  SiteConfig::GetInstance().Load(platform::GamePath((folder / "site.conf").native()));
  const auto server = SampleServer::Open({.accountPort = 0, .charPort = 0, .zonePort = 0});
  const auto play = [&](const Report& report) { StandInVillage(folder, server->GetAccountPort(), report); };
  const double client = server ? RunApart(play, [&] { server->Step(); }) : kFailed;
  const double bare = RunApart(ShowBareWindow);
  std::filesystem::remove_all(folder);
  return client > 0 && bare > 0 ? client / (bare + kAllowance) : kFailed;
}
