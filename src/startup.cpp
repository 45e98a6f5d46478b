#include "startup.h"

#include <malloc.h>

#include <algorithm>

#include "actors/register_objects.h"
#include "app/app_window.h"
#include "app/client_info.h"
#include "app/launcher.h"
#include "app/messages.h"
#include "app/modes/frame_timer.h"
#include "app/modes/mode.h"
#include "app/mouse_device.h"
#include "app/movie.h"
#include "app/options.h"
#include "app/playback.h"
#include "app/setup_settings.h"
#include "app/sound.h"
#include "base/code_page.h"
#include "base/errors.h"
#include "base/math3d.h"
#include "data/client_context.h"
#include "fs/archive_set.h"
#include "game/game_mode.h"
#include "launch_options.h"
#include "login/login_mode.h"
#include "login/windows/windows.h"
#include "managers.h"
#include "net/connection.h"
#include "particles/effect_mgr.h"
#include "particles/emitter_script.h"
#include "platform/crash_report.h"
#include "platform/files.h"
#include "platform/process.h"
#include "platform/settings_store.h"
#include "quest/navi_mgr.h"
#include "render/d3d_device.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"
#include "replay/replay_file_list.h"
#include "replay/replay_mgr.h"
#include "replay/windows.h"
#include "res/models/granny_model_res.h"
#include "res/register_types.h"
#include "ui/dialogs/dialogs.h"
#include "ui/manager/input_windows.h"
#include "ui/manager/skin_mgr.h"
#include "ui/window_mgr.h"
#include "windows/companions/windows.h"
#include "windows/guild/windows.h"
#include "windows/hud/windows.h"
#include "windows/info/windows.h"
#include "windows/items/windows.h"
#include "windows/mail/windows.h"
#include "windows/options/windows.h"
#include "windows/quests/windows.h"
#include "windows/social/windows.h"
#include "windows/talk/windows.h"
#include "windows/unopened/windows.h"

namespace {

constexpr int kFramesPerSecond = 60;
constexpr int kCrashNote = 1942;
constexpr int kGuildFlag = 5;  // model type

std::function<void()> onlooker;

// The graphics driver takes tens of megabytes for a crowded frame and frees them after it. Given back to the system
// each time, they cost more to get again than all the rest of the frame.
void KeepFreedMemory() {
  constexpr int kMostKept = 200'000'000, kTakenAhead = 16'000'000;
  mallopt(M_TRIM_THRESHOLD, kMostKept);
  mallopt(M_TOP_PAD, kTakenAhead);
}

void TakeLaunchOptions(const LaunchOptions& launch) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_ticket = launch.ticket;
  const std::string& extra = launch.ticket.extra;
  if (extra.find("NonPayQrv") != extra.npos || extra.find("Event") != extra.npos) context.m_launcherFlag = 2;
  context.m_pcFlag = launch.isPc;
}

// Without its data the client could only complain about one file after the other. Loose files may stand for an archive.
bool OpenArchives() {
  constexpr std::string_view kArchives[] = {"data.nmp", "rdata.nmp"};
  const bool hasLooseFiles = platform::IsFolder("data");
  if (!hasLooseFiles && std::ranges::none_of(kArchives, platform::FileExists)) {
    ShowBox("There is no game data in " + platform::ShownPath(""), "ERROR");
    return false;
  }
  for (const std::string_view name : kArchives) {
    if (CArchiveSet::GetInstance().AddArchive(name) || (hasLooseFiles && !platform::FileExists(name))) continue;
    const std::string question = platform::ShownPath(name) + " can't be read. Go on without it?";
    if (ShowBox(question, "ERROR", BoxButtons::YesNo) == BoxResult::No) return false;
  }
  return true;
}

bool InitSoundAndDevice() {
  if (g_soundMode != 0 && !StartSound()) {
    g_soundMode = 0;
    ShowErrorMessage("Audio System Init Failed");
    return false;
  }
  const DeviceMode mode{g_options.width, g_options.height, g_options.bitPerPixel};
  const int flags = g_options.isFullscreen ? CD3DDevice::kFullscreenFlags : CD3DDevice::kWindowFlags;
  if (CD3DDevice::GetInstance().Init(mode, flags) < 0) {
    ShowErrorMessage("Cannot init d3d OR nmp file has problem.");
    return false;
  }
  CreateRenderer(CD3DDevice::GetInstance());
  return true;
}

void PrepareInterface() {
  const CRenderer& screen = *CRenderer::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.SetScreenSize(screen.m_width, screen.m_height);
  windows.LoadUIRectInfo();
  CGrannyAnimStore::GetInstance().Load("model\\3dmob\\guildflag90_1.gr2", kGuildFlag, 0);
  CSkinMgr::GetInstance().RefreshSkinList();
}

void ChooseFirstState(const LaunchOptions& launch) {
  CLoginMode::s_startState = GetFirstLoginState();
  g_isReplayViewer = launch.isReplayViewer;
  if (launch.isReplayViewer) {
    CLoginMode::s_startState = launch.replayFile.empty() ? kStateViewerList : kStateViewerFile;
    if (!launch.replayFile.empty()) CReplayFileList::GetInstance().SetUserFileName(launch.replayFile);
  }
  platform::MakeFolder("Replay");
}

}  // namespace

void ConnectRooms() {
  RegisterResourceTypes();
  RegisterWorldObjects();
  AddEmitterFunctions();
  AddDialogs();
  AddInputWindows();
  AddLoginWindows();
  AddCompanionWindows();
  AddGuildWindows();
  AddHudWindows();
  AddInfoWindows();
  AddItemWindows();
  AddQuestWindows();
  AddOptionWindows();
  AddMailWindows();
  AddSocialWindows();
  AddUnopenedWindows();
  AddReplayWindows();
  AddTalkWindows();
  CModeController& modes = CModeController::GetInstance();
  modes.SetMaker(kLoginMode, [] { return std::make_unique<CLoginMode>(); });
  modes.SetMaker(kGameMode, [] { return std::make_unique<CGameMode>(); });
  CRenderer::s_onFrameDrawn = [] {
    if (CEffectMgr* effects = CEffectMgr::GetInstance()) effects->ReleaseDead();
    if (onlooker) onlooker();
  };
  g_getSkinFolder = [] { return CSkinMgr::GetInstance().PrepareCurSkin(); };
  CGrannyAnimStore::s_getJobName = [](int job) { return CClientContext::GetInstance().GetJobName(job); };
}

namespace {

std::optional<int> MakeSteps(std::string_view commandLine) {
  KeepFreedMemory();
  InitDegreeTables();
  ConnectRooms();
  CReplayMgr::GetInstance().SetState(CReplayMgr::kIdle);
  if (!OpenArchives()) return 1;
  ReadClientInfo(ParseCommandLine(commandLine).clientInfoFile);
  const LaunchOptions launch = ParseCommandLine(commandLine);  // again: only now is the ticket's code page known
  TakeLaunchOptions(launch);
  if (UpdateLauncher(GetClientInfo().launcher, GetClientInfo().newLauncher)) return 0;
  CClientContext::GetInstance().ResetOnLaunch();
  ReadSetupSettings();
  ResetFrameTimer();
  CClientContext::GetInstance().Init();
  platform::SetCrashNote(ToUtf8(GetMsgString(kCrashNote)));
  CResourceCache::GetInstance().LoadResNameTable("resNameTable.txt");
  if (!CreateMainWindow()) return 1;
  if (const char* failed = CreateManagers()) {
    ShowBox(failed, "ERROR");
    return 1;
  }
  if (!InitSoundAndDevice()) return 1;
  if (!launch.isReplayViewer && !StartupNetwork()) return 1;
  SetFrameRate(kFramesPerSecond);
  CMouseDevice::GetInstance().Create();
  PrepareInterface();
  ChooseFirstState(launch);
  PlayOpeningMovie(true);
  return std::nullopt;
}

// Those that were made, back to front. After a failure nothing is saved: not all had been loaded.
void UndoSteps() {
  ShutdownSound();
  DestroyManagers();  // they hold resources and textures
  CNaviMgr::GetInstance().ClearTables();
  CResourceCache::GetInstance().UnloadAll();
  CTextureMgr::GetInstance().Clear();
  DestroyRenderer();
  CSkinMgr::GetInstance().RemoveUnpackedSkins();
  CD3DDevice::GetInstance().DestroyObjects();
  CMouseDevice::GetInstance().Release();
  DestroyMainWindow();
  CClientContext::GetInstance().Shutdown();
  CArchiveSet::GetInstance().Clear();
}

}  // namespace

std::optional<int> StartClient(std::string_view commandLine) {
  const std::optional<int> exitCode = MakeSteps(commandLine);
  if (exitCode) UndoSteps();
  return exitCode;
}

void ShutDownClient() {
  CReplayMgr::GetInstance().FinishRecording();  // one that a change of map has kept open
  ShutdownSound();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.ReleaseWallpaper();
  CQrvConnection::GetInstance().Disconnect();
  CleanupNetwork();
  windows.RemoveAllWindows();
  windows.SaveUIRectInfo();
  if (!g_isReplayViewer) SaveOptions();
  UndoSteps();
  platform::SettingsStore::GetInstance().Save();
  platform::OpenWebPage(GetClientInfo().homePage);
}

int RunClient(std::string_view commandLine, std::function<void()> afterFrame) {
  onlooker = std::move(afterFrame);
  if (!platform::InstallCrashHandler(platform::StartCrashViewer)) {
    ShowErrorMessage("minidump install fail");
    return 0;
  }
  const std::optional<int> exitCode = StartClient(commandLine);
  if (!exitCode) {
    CModeController::GetInstance().Run(kLoginMode, "login.rsw");
    ShutDownClient();
  }
  platform::RemoveCrashHandler();
  return exitCode.value_or(0);
}
