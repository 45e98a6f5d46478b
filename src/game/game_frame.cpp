// One frame of the game, and its small duties.
#include <iterator>

#include "actors/pc/player.h"
#include "app/app_window.h"
#include "app/modes/frame_timer.h"
#include "app/mouse_device.h"
#include "app/sound.h"
#include "app/time_scheduler.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "net/packet_builder.h"
#include "particles/effect_mgr.h"
#include "render/d3d_device.h"
#include "render/renderer.h"
#include "res/wave.h"
#include "ui/window_mgr.h"
#include "world/actor_pick.h"
#include "world/env_effect.h"
#include "world/ground.h"
#include "world/view.h"
#include "world/world.h"

namespace {

void PurgeSpritesWhenDue() {
  constexpr std::uint32_t kInterval = 15000;
  static std::uint32_t lastPurge = 0;
  if (ElapsedMs(lastPurge) <= kInterval) return;
  lastPurge = NowMs();
  CRenderer::GetInstance()->PurgeSpriteTextures();
}

}  // namespace

void CGameMode::OnUpdate() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  ProcessMessages();
  if (!HasPlayer()) return;
  ProcessPackets();
  StepReplay();
  windows.RefreshStopWatch();
  ExpireItemRequests();
  if (m_loopCond) {
    AdvanceWorld();
  } else if (windows.m_modalWnd) {  // the mode is over once the box is answered
    CMouseDevice::GetInstance().Poll();
    windows.ProcessInput();
    windows.ProcessWindows();
  }
  if (g_isRedrawRequested) {
    g_isRedrawRequested = 0;
    CD3DDevice::GetInstance().RestoreAllSurfaces();
    windows.InvalidateAllWindows();
  }
  CEnvEffectMgr::GetInstance().Process();
  if (!IsAppActive() && CD3DDevice::GetInstance().m_isFullscreen) return;
  Draw();
  TakeScreenShot();
  SendPendingStatusUps();
}

void CGameMode::AdvanceWorld() {
  CTimeScheduler::GetInstance()->Process();
  ProcessInput();
  UpdateFollow();
  PlayRepeatingSounds();
  if (m_bgmReturnPending && IsBgmFinished()) {
    m_bgmReturnPending = false;
    PlayMapBgm();
  }
  if (g_worldTickCount > 0) {
    RequestServerTime(false);
    PurgeSpritesWhenDue();
  }
  const int ticks = g_worldTickCount = static_cast<int>(GetFrameTicks());
  ProcessInput();
  for (int i = 0; i < ticks; ++i) {
    CEffectMgr::GetInstance()->Process();
    m_world->Process();
    m_world->m_ground->AnimateWater();
    m_view->Update();
  }
  if (ticks == 0) {
    m_world->Process();
    m_view->Update();
  }
}

void CGameMode::Draw() {
  const CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  CRenderer::GetInstance()->ClearBackground();
  g_actorPickRoot.Clear();
  m_view->Render();
  DrawMinimapMarks();
  UpdateNpcIllustration();
  windows.DrawWallpaper();
  windows.Render();
  if (m_world->m_mapFlags[CWorld::kRankingMap] || context.m_isPvpRankOn) {
    DrawRankNumbers();
    DrawWinnerTime();
  }
  DrawServerTimer();
  DrawDragIcon();
  DrawLetterKeyIcon();
  DrawCursor();
  DrawTargetingNumber();
  ProcessFadeIn();
  PresentFrame();
}

void CGameMode::PresentFrame() {
  CRenderer& screen = *CRenderer::GetInstance();
  if (!screen.DrawScene()) return;
  g_screenEffectOn = CClientContext::GetInstance().m_isEffectOn;  // "/effect" also stills the screen's wave
  screen.RenderFrameOverlays();
  screen.Flip(true);
}

void CGameMode::RequestServerTime(bool isForced) {
  constexpr std::uint32_t kInterval = 12000;
  if (!isForced && ElapsedMs(m_timeRequestTime) <= kInterval) return;
  m_isTimeReplyReceived = false;
  m_timeRequestTime = NowMs();
  PacketBuilder(PACKET_CZ_SERVER_TIME_REQ).U32(m_timeRequestTime).Send();
}

void CGameMode::PlayRepeatingSounds() {
  const Vec3 listener = GetPlayer().m_pos;
  for (LoopSound& sound : m_loopSounds) {
    if (sound.nextTime != 0 && !HasPassed(sound.nextTime)) continue;
    sound.nextTime = NowMs() + sound.period;
    if (sound.actorId == 0) {
      PlayWave(sound.waveName);
    } else if (const CGameActor* actor = FindActorOrPlayer(sound.actorId)) {
      PlayWave(sound.waveName, actor->m_pos.x - listener.x, 0, actor->m_pos.z - listener.z);
    }
  }
}

void CGameMode::SendPendingStatusUps() {
  constexpr std::uint16_t kStatusIds[] = {13, 14, 18, 16, 15, 17};
  if (m_playerDead) return;
  for (std::size_t i = 0; i < std::size(kStatusIds); ++i) {
    if (m_statusUpPending[i] == 0) continue;
    PacketBuilder(PACKET_CZ_STATUS_UP).U16(kStatusIds[i]).U8(1).Send();
    --m_statusUpPending[i];
  }
}
