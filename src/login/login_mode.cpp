#include "login/login_mode.h"

#include <algorithm>
#include <utility>

#include "actors/render_object.h"
#include "app/app_window.h"
#include "app/client_info.h"
#include "app/messages.h"
#include "app/mouse_device.h"
#include "app/site_config.h"
#include "app/sound.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "data/guild_info.h"
#include "login/login_boxes.h"
#include "net/connection.h"
#include "net/packet_builder.h"
#include "quest/entry_queue_mgr.h"
#include "render/d3d_device.h"
#include "render/renderer.h"
#include "res/resource.h"
#include "ui/dialogs/wait_wnd.h"
#include "ui/interface_bitmap.h"
#include "ui/messages.h"
#include "ui/window_mgr.h"

namespace {

constexpr std::uint32_t kKeepAliveInterval = 12000;
constexpr char kMusic[] = "bgm\\01.mp3";

// States that give up when their server doesn't answer. One service's account server takes its time.
constexpr int kHaste[] = {kStateAccountServer, kStateCharServer, kStateZoneServer};
constexpr std::int32_t kTimeOut = 15000, kThaiTimeOut = 120000;

constexpr int kPuzzleServices[] = {kServiceKorea,     kServiceAmerica, kServiceChina, kServiceTaiwan, kServiceMalaysia,
                                   kServiceSingapore, kServiceGermany, kServiceIndia, kServiceBrazil, kServiceRussia};

}  // namespace

// Texts carry no script tags while the login lasts.
CLoginMode::CLoginMode() : m_nextKeepAliveTime(NowMs() + kKeepAliveInterval), m_savedLanguageFlag(g_charsetTagMode) {
  g_charsetTagMode = 0;
  m_charList.reserve(kMostChars);
}

CLoginMode::~CLoginMode() { g_charsetTagMode = m_savedLanguageFlag; }

void CLoginMode::OnInit(const std::string& /*name*/) {
  StopBgm();
  CMouseDevice::GetInstance().ClearButtons();
  CClientContext& context = CClientContext::GetInstance();
  context.ClearInvenAndEquip();
  context.m_charSelectData.isFirstMap = true;
  context.LockCommonSprites();
  g_isDisguiseOn = 0;
  CGuildInfo::GetInstance().Reset();
  if (CEntryQueueMgr* battles = CEntryQueueMgr::GetInstance()) battles->OnReset();
  if (context.m_isBgmOn) PlayBgm(kMusic, 0);
  m_fadeInReq = 1;
  m_wallpaperName = GetBackground();
  m_state = s_startState;
  s_startState = kStateLogin;
  OnChangeState(m_state);
}

int CLoginMode::OnRun() {
  for (;; ++m_stateCnt) {
    TellWhyGivenUp();
    if (!BeginFrame()) break;
    OnUpdate();
  }
  FadeOut(false);
  return 1;
}

void CLoginMode::OnExit() {
  RemoveBalloonText();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.RemoveAllWindows();
  windows.ReleaseWallpaper();
  StopAllEffects();
  CResourceCache::GetInstance().UnloadUnlocked();
  CRenderer::GetInstance()->ReleaseSpriteTextures();
  m_logText.clear();
}

void CLoginMode::OnUpdate() { RunFrame(true); }

void CLoginMode::OnStep(int withPoll) {
  if (withPoll) {
    CQrvConnection::GetInstance().Poll();
  } else if (!m_loopCond || g_isQuitRequested) {
    return;
  }
  RunFrame(false);
}

void CLoginMode::RunFrame(bool withBuildMark) {
  ProcessMessages();
  ProcessPackets();
  SendKeepAlive();
  CMouseDevice::GetInstance().Poll();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.ProcessInput();
  if (m_loopCond) {
    CheckTimeOut();
    UpdateBalloonText();
  }
  if (g_isRedrawRequested) {
    g_isRedrawRequested = 0;
    CD3DDevice::GetInstance().RestoreAllSurfaces();
    windows.InvalidateAllWindows();
    SetWallpaper(m_wallpaperName);
  }
  if (!IsAppActive() && CD3DDevice::GetInstance().m_isFullscreen) return;
  Draw(withBuildMark);
  TakeScreenShot();
}

void CLoginMode::Draw(bool withBuildMark) {
  CRenderer& screen = *CRenderer::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  screen.ClearBackground();
  windows.ProcessWindows();
  const bool isPuzzle = std::ranges::find(kPuzzleServices, g_serviceType) != std::end(kPuzzleServices);
  if (isPuzzle) windows.DrawLoginBackground();
  const bool isWarning = m_state == kStateWarning || m_state == kStateViewerList || m_state == kStateViewerFile;
  if (!isPuzzle || isWarning) windows.DrawWallpaper();
  windows.Render();
  DrawCursor();
  ProcessFadeIn();
  if (!screen.DrawScene()) return;
  if (withBuildMark) windows.DrawBuildMark();
  screen.Flip(true);
}

std::string CLoginMode::GetBackground() {
  const std::string name = SiteConfig::GetInstance().GetText("login_wallpaper");
  return name.empty() ? name : "유저인터페이스\\" + name;
}

void CLoginMode::SetWallpaper(std::string_view name) {
  m_wallpaperName = name;
  UIWindowMgr::GetInstance().SetWallpaper(name.empty() ? nullptr : GetInterfaceBitmap(name));
}

void CLoginMode::SendKeepAlive() {
  constexpr int kStates[] = {kStateSelectChar, kStateMakeChar, kStateSendDeletion, kStateMergedChars};
  if (std::ranges::find(kStates, m_state) == std::end(kStates) || !HasPassed(m_nextKeepAliveTime)) return;
  m_nextKeepAliveTime = NowMs() + kKeepAliveInterval;
  PacketBuilder(PACKET_CH_KEEP_ALIVE).U32(CClientContext::GetInstance().m_accountId).Send();
}

// Once a state has given up, the player reads why: then nothing more runs out.
void CLoginMode::CheckTimeOut() {
  if (m_nextState != -1 || m_isEnding || std::ranges::find(kHaste, m_state) == std::end(kHaste)) return;
  // The start may lie ahead: a server has asked for patience.
  const auto elapsed = static_cast<std::int32_t>(ElapsedMs(m_stateStartTime));
  if (elapsed <= kTimeOut) return;
  if (g_serviceType == kServiceThai && m_state == kStateAccountServer && elapsed <= kThaiTimeOut) {
    UIWindowMgr::GetInstance().Tell(kWndWait, UM_LAYOUT);
  } else {
    GiveUp();
  }
}

bool CLoginMode::Connect(const SERVER_ADDR& server) {
  m_isConnected = CQrvConnection::GetInstance().Connect(server);
  if (!m_isConnected) GiveUp();
  return m_isConnected;
}

void CLoginMode::Disconnect() { CQrvConnection::GetInstance().Disconnect(); }

void CLoginMode::ReturnToLogin() {
  Disconnect();
  m_isAccountIdAwaited = false;
  GoTo(kStateLogin);
}

void CLoginMode::GiveUp(int message) {
  ReturnToLogin();
  m_untoldReason = message;
}

// Between two frames: the server's last words have been read by then, and no question is open whose text this one would
// take.
void CLoginMode::TellWhyGivenUp() {
  const int message = std::exchange(m_untoldReason, 0);
  if (message && m_loopCond && !m_isEnding) Confirm(GetMsgString(message));
}

// What the player reads meanwhile shouldn't say that he has to wait.
void CLoginMode::HideWait() {
  if (UIWindow* window = UIWindowMgr::GetInstance().GetWindow(kWndWait)) window->SetShow(0);
}

void CLoginMode::GoTo(LoginState state) {
  if (m_nextState != kStateLogin) m_nextState = state;
  HideWait();
}

void CLoginMode::EndProgram(const std::string& message) {
  m_isEnding = true;
  HideWait();
  if (!message.empty()) Confirm(message);
  CModeController::GetInstance().Quit();
}

void CLoginMode::ShowWait(int message) {
  if (auto* window = dynamic_cast<UIWaitWnd*>(UIWindowMgr::GetInstance().MakeWindow(kWndWait))) {
    window->SetText(GetMsgString(message));
  }
}
