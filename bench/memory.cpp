#include <cstdlib>
#include <filesystem>
#include <string>

#include "app/client_info.h"
#include "app/site_config.h"
#include "bench/apart.h"
#include "bench/rows.h"
#include "login/login_mode.h"
#include "platform/files.h"
#include "platform/window/window.h"
#include "sample/server/server.h"
#include "startup.h"
#include "world/world.h"

namespace {

constexpr double kAllowance = 250;
constexpr int kScreenWidth = 640, kScreenHeight = 480;  // as the client starts without options

void ShowBareWindow(const Report& report) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  if (!platform::OpenWindow({"", -1, -1, kScreenWidth, kScreenHeight, false})) return;
  platform::SwapBuffers(false);
  report(GetResidentMegabytes());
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
  MoveInto(folder, report);
  int frames = 0;
  RunClient("-t:TICKET NAME 0 -", [&] {
    const CWorld* world = CWorld::GetInstance();
    if (CLoginMode* login = CModeController::GetInstance().GetLoginMode()) {
      LogIn(*login, port);
    } else if (world && world->m_player && ++frames == kFrames) {
      report(GetResidentMegabytes());
    }
  });
}

}  // namespace

double HoldSampleWorld() {
  const std::filesystem::path& folder = GetSampleFolder();
  if (!std::filesystem::exists(folder / "data.nmp")) return kFailed;

  SiteConfig::GetInstance().Load(platform::GamePath((folder / "site.conf").native()));
  const auto server = SampleServer::Open({.accountPort = 0, .charPort = 0, .zonePort = 0});
  const auto play = [&](const Report& report) { StandInVillage(folder, server->GetAccountPort(), report); };
  const double client = server ? RunApart(play, [&] { server->Step(); }) : kFailed;
  const double bare = RunApart(ShowBareWindow);
  return client > 0 && bare > 0 ? client / (bare + kAllowance) : kFailed;
}
