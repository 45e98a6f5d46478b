// The mode's life: from the loading screen to the end of the map.
#include "game/game_mode.h"

#include <list>

#include "actors/pc/player.h"
#include "app/app_window.h"
#include "app/client_info.h"
#include "app/modes/frame_timer.h"
#include "app/options.h"
#include "app/playback.h"
#include "app/sound.h"
#include "data/client_context.h"
#include "game/chat/chat_command.h"
#include "game/map_looks.h"
#include "game/notices.h"
#include "login/login_mode.h"
#include "net/connection.h"
#include "net/packet.h"
#include "particles/effect_mgr.h"
#include "platform/process.h"
#include "quest/navi_mgr.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"
#include "replay/replay_mgr.h"
#include "res/resource.h"
#include "ui/manager/player_settings.h"
#include "ui/window_mgr.h"
#include "world/actor_pick.h"
#include "world/env_effect.h"
#include "world/path.h"
#include "world/view.h"
#include "world/world.h"

namespace {

PlayerSettings GetNameBalloonSettings() {
  return PlayerSettings("NameBaloon\\" + CClientContext::GetInstance().m_serverName);
}

// The server forgets with each map whose whispers the player refuses.
void RefuseWhispersAgain(CGameMode& mode) {
  const std::list<std::string> names = CClientContext::GetInstance().GetStringList();
  for (const std::string& name : names) {
    const ChatArgs args{name};
    mode.ExecuteChatCommand(kCommandRefuseWhispers, &args);
  }
}

// Statuses have changed it on the last map, perhaps those of another character. What lasts changes it anew.
void ResetWorldLook() {
  CEnvEffectMgr& look = CEnvEffectMgr::GetInstance();
  look.ClearDarkening();
  look.StopFlash();
  look.m_useGroundLight = !g_lightmapOn;
  g_screenWaveCount = 0;
}

// The server needn't speak of an ordinary map.
void ForgetMapKind() {
  CClientContext& context = CClientContext::GetInstance();
  context.SetMapPropertyIndex(0);
  context.m_mapEffectFlag = context.m_isMinEffectOn;
  context.m_isPickingLimited = context.m_isPvpRankOn = context.m_isPartyForbidden = 0;
}

void ReleaseMapResources() {
  CResourceCache& cache = CResourceCache::GetInstance();
  for (const char* extension : {"rsm", "rsw", "gat"}) cache.UnloadUnlockedByExt(extension);
  cache.UnloadOld();
  CTextureMgr::GetInstance().PurgeTextures();
  CRenderer::GetInstance()->ResetDrawLists();
  CRenderer::GetInstance()->ReleaseSpriteTextures();
}

}  // namespace

CGameMode::CGameMode() = default;
CGameMode::~CGameMode() = default;

void CGameMode::OnInit(const std::string& name) {
  constexpr int kSeesBoss = 253;  // status
  CClientContext& context = CClientContext::GetInstance();
  CReplayMgr& replay = CReplayMgr::GetInstance();
  const bool isPlaybackStart = replay.GetState() == CReplayMgr::kPaused;
  m_actorNames[context.m_accountId] = context.GetCharName().substr(0, kNameField);
  if (isPlaybackStart) ReadStatusSnapshot(replay.ReadChunk(CReplayMgr::kActiveStatuses));
  m_bossMarkShown = context.HasActiveStatus(kSeesBoss);

  m_world = std::make_unique<CWorld>();
  m_world->m_mode = this;
  m_view = std::make_unique<CView>();
  m_view->m_world = m_world.get();
  m_rswName = name;
  m_minimapBmpName = "유저인터페이스\\map\\" + CutEnding(name) + ".bmp";
  ShowLoadingScreen();
  m_view->Reset();
  ResetWorldLook();
  ForgetMapKind();
  if (!m_world->LoadWorld()) return ReturnToLogin(kStateLogin);

  InitCamera();
  CreateGroundCursor();
  PlayMapBgm();
  CRenderer::GetInstance()->m_clearColor = GetBackgroundColor(m_rswName);
  SetupFog(context.m_isFogOn);
  replay.ResetPlayback();
  platform::ReturnFreeMemory();  // what the last map and the loading have left
  ResetForMap();
  RefuseWhispersAgain(*this);
  ResetFrameTimer();
  if (context.m_chatSaveOn && context.IsSpecialAccount(CClientContext::kAdministrator))
    Chat("Now Auto chat Save System is ENABLED.", kChatYellow);
  // The guild window reads its place when it opens and stores it when it closes.
  UIWindowMgr::GetInstance().MakeWindow(kWndGuild);
  UIWindowMgr::GetInstance().DeleteWindow(kWndGuild);
  if (!context.m_mapPosScaled) context.m_mapPosScaled = context.ScaleMapPositions();
  if (isPlaybackStart) RestoreSnapshot();
}

void CGameMode::ShowLoadingScreen() {
  CRenderer& screen = *CRenderer::GetInstance();
  CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  screen.Clear(true);
  context.m_weight = context.m_maxWeight = 0;
  context.InvalidateAllWindows();
  windows.SetWallpaper(nullptr);
  windows.RemoveAllWindowsExceptChat();
  if (!CReplayMgr::GetInstance().m_seekPending) windows.MakeWindow(kWndLoading);
  windows.SendMsg(kLoadingProgress, 0);
  windows.DrawLoadingScreen();
  if (screen.DrawScene()) screen.Flip(true);
}

void CGameMode::RestartWorld() {
  m_mousePointer = nullptr;
  m_world->ClearObjects();
  CEnvEffectMgr::GetInstance().ForgetWeather();
  m_world->CreatePlayer();
  m_world->CreateMapObjects();
  CreateGroundCursor();
  m_view->m_at = m_view->m_destAt = GetPlayer().m_pos;
}

void CGameMode::PlayMapBgm() {
  const CClientContext& context = CClientContext::GetInstance();
  m_bgmName = context.GetBgmFileName(m_rswName);
  if (context.m_isBgmOn) PlayBgm(m_bgmName, 0);
  SetSoundRoomType(0);
}

int CGameMode::OnRun() {
  while (BeginFrame()) OnUpdate();
  FadeOut(false);
  return 1;
}

void CGameMode::OnExit() {
  CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  StopReplayRecording();
  StopAllEffects();
  RemoveBalloonText();
  if (HasPlayer()) {        // a map that failed to load has taken none of these over
    if (!m_hasViewPoint) {  // else it is the map's view, not the player's
      (m_isOutdoor ? g_options.outdoorLatitude : g_options.indoorLatitude) = m_view->m_destLatitude;
      (m_isOutdoor ? g_options.outdoorDistance : g_options.indoorDistance) = m_view->m_destDistance;
    }
    SaveNameBalloonPos();
  }
  m_mousePointer = nullptr;
  m_world->Clear();
  m_world.reset();
  m_view.reset();
  g_actorPickRoot.Clear();
  CPathPlanner::GetInstance().m_attr = nullptr;
  CNaviMgr::GetInstance().AttachCurrentMapGrid();
  ReleaseMapResources();
  windows.SaveShortcutItems();
  windows.SaveSkillUseLevels();
  if (g_serviceType == kServiceVietnam) SaveInstallPath();
  if (context.m_chatSaveOn) CloseChatLog();
  if (CEffectMgr* effects = CEffectMgr::GetInstance()) effects->DeleteAll();
  context.m_skillLevelTransitions.clear();
  context.m_skillTransitionMarks.clear();
  context.m_finishedTransitions.clear();
}

void CGameMode::ReturnToLogin(int firstState) {
  CReplayMgr& replay = CReplayMgr::GetInstance();
  if (replay.GetState() == CReplayMgr::kRecordingMapChange) replay.SetState(CReplayMgr::kRecording);  // to be stopped
  if (g_isReplayPlayback && firstState != kStateReplayOpen && firstState != kStateReplayReturn) {
    replay.m_isCutShort = true;  // it leads to a map that can't be loaded
    firstState = kStateReplayReturn;
  }
  CQrvConnection::GetInstance().Disconnect();
  CLoginMode::s_startState = firstState;
  CModeController::GetInstance().ChangeMode(kLoginMode, "login.rsw");
}

bool CGameMode::HasPlayer() const { return m_world && m_world->m_player; }

void CGameMode::LoadNameBalloonPos() { m_nameBalloonPos = GetNameBalloonSettings().GetNumber("POS") == 1; }

void CGameMode::SaveNameBalloonPos() const { GetNameBalloonSettings().SetNumber("POS", m_nameBalloonPos); }

void CGameMode::SaveInstallPath() const { PlayerSettings().SetText("QRVPATH", g_programFolder); }
