#include <algorithm>

#include "app/modes/frame_timer.h"
#include "app/modes/mode.h"
#include "app/options.h"
#include "app/sound.h"
#include "base/clock.h"
#include "render/renderer.h"
#include "render/screen_draw.h"
#include "res/bitmap_res.h"
#include "ui/window_mgr.h"

namespace {

constexpr std::uint32_t kFadeMs = 255;
std::uint32_t fadeStart = 0;

void Darken(std::uint32_t alpha) {
  const CRenderer& screen = *CRenderer::GetInstance();
  DrawScreenBox(0, 0, screen.m_width, screen.m_height, Argb(alpha << 24));
}

}  // namespace

void CMode::ProcessFadeIn() {
  if (m_fadeInReq) {
    fadeStart = NowMs();
    FadeBgm(g_options.bgmVolume);
    m_fadeInReq = 0;
  }
  const std::uint32_t passed = ElapsedMs(fadeStart);
  if (passed < kFadeMs) Darken(kFadeMs - passed);
}

void CMode::FadeOut(bool withLogo) {
  FadeBgm(0);
  CRenderer& screen = *CRenderer::GetInstance();
  fadeStart = NowMs();
  screen.SaveFrame();
  for (std::uint32_t passed = 0; passed < kFadeMs; PaceFrame()) {
    passed = std::min(ElapsedMs(fadeStart), kFadeMs);  // the last picture is black
    Darken(passed);
    if (withLogo) {
      if (const auto* logo = CResourceCache::GetInstance().Get<CBitmapRes>("qrv_logo.bmp")) {
        UIWindowMgr::GetInstance().DrawBitmapAt(screen.m_width - 192, screen.m_height - 122, logo);
      }
    }
    if (screen.DrawScene()) screen.Flip(true);
    screen.RestoreFrame();
  }
}
