#include "app/app_window.h"
#include "app/modes/frame_timer.h"
#include "app/time_scheduler.h"
#include "base/clock.h"
#include "game/game_mode.h"
#include "particles/effect_mgr.h"
#include "render/d3d_device.h"
#include "render/renderer.h"
#include "ui/window_mgr.h"
#include "world/actor_pick.h"
#include "world/env_effect.h"
#include "world/ground.h"
#include "world/view.h"
#include "world/world.h"

namespace {

constexpr std::uint32_t kPurgeInterval = 15000;

}  // namespace

void CGameMode::OnUpdate() {
  ProcessMessages();
  if (m_loopCond) AdvanceWorld();
  if (g_isRedrawRequested) {
    g_isRedrawRequested = 0;
    CD3DDevice::GetInstance().RestoreAllSurfaces();
    UIWindowMgr::GetInstance().InvalidateAllWindows();
  }
  CEnvEffectMgr::GetInstance().Process();
  if (!IsAppActive() && CD3DDevice::GetInstance().m_isFullscreen) return;
  Draw();
  TakeScreenShot();
}

void CGameMode::AdvanceWorld() {
  CTimeScheduler::GetInstance()->Process();
  ProcessInput();
  UpdateBalloonText();
  if (HasPassed(m_nextPurgeTime)) {
    m_nextPurgeTime = NowMs() + kPurgeInterval;
    CRenderer::GetInstance()->PurgeSpriteTextures();
  }
  const std::uint32_t ticks = GetFrameTicks();
  for (std::uint32_t i = 0; i < ticks; ++i) {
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
  CRenderer& screen = *CRenderer::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  screen.ClearBackground();
  windows.ProcessWindows();
  g_actorPickRoot.Clear();
  m_view->Render();
  windows.DrawWallpaper();
  windows.Render();
  DrawLetterKeyIcon();
  DrawCursor();
  ProcessFadeIn();
  if (!screen.DrawScene()) return;
  screen.RenderFrameOverlays();
  screen.Flip(true);
}
