#include "login/login_mode.h"

#include "app/app_window.h"
#include "app/mouse_device.h"
#include "app/options.h"
#include "data/client_context.h"
#include "render/d3d_device.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"
#include "ui/window_mgr.h"

namespace {

constexpr char kPicture[] = "유저인터페이스\\title.bmp", kVillage[] = "pondvillage.rsw";
constexpr int kFirstPictureFrames = 60;
constexpr float kPictureDepth = 0.0999f;

bool wasInVillage = false;

}  // namespace

void CLoginMode::OnInit(const std::string& /*name*/) {
  m_state = s_startState;
  s_startState = 3;
  m_fadeInReq = 1;
  CMouseDevice::GetInstance().ClearButtons();
}

int CLoginMode::OnRun() {
  for (; BeginFrame(); ++m_stateCnt) OnUpdate();
  FadeOut(false);
  return 1;
}

void CLoginMode::OnExit() {
  RemoveBalloonText();
  UIWindowMgr::GetInstance().RemoveAllWindows();
}

// The village lies on no server: the player stands where the sample server would put him.
void CLoginMode::EnterVillage() {
  wasInVillage = true;
  CClientContext::GetInstance().SetPlayerPosition(100, 92, 0);
  CModeController::GetInstance().ChangeMode(kGameMode, kVillage);
}

void CLoginMode::OnUpdate() {
  ProcessMessages();
  CMouseDevice& mouse = CMouseDevice::GetInstance();
  mouse.Poll();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const bool isMouseFree = windows.ProcessInput() == 0;
  UpdateBalloonText();
  const bool isClicked = isMouseFree && mouse.m_leftState == CMouseDevice::kPressed;
  if (isClicked || (!wasInVillage && m_stateCnt == kFirstPictureFrames)) EnterVillage();
  if (g_isRedrawRequested) {
    g_isRedrawRequested = 0;
    windows.InvalidateAllWindows();
  }
  if (IsAppActive() || !CD3DDevice::GetInstance().m_isFullscreen) Draw();
}

void CLoginMode::Draw() {
  CRenderer& screen = *CRenderer::GetInstance();
  screen.ClearBackground();
  DrawTexture({0, 0, screen.m_width, screen.m_height}, 0, kPictureDepth, Argb(0xFFFFFFFF),
              CTextureMgr::GetInstance().GetTexture(kPicture), 0, 0, 1, 1);
  UIWindowMgr::GetInstance().Render();
  DrawCursor();
  ProcessFadeIn();
  if (screen.DrawScene()) screen.Flip(true);
  TakeScreenShot();
}
