#include <algorithm>
#include <ctime>

#include "app/client_info.h"
#include "app/modes/mode.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"
#include "res/act_res.h"
#include "world/world.h"

// What lies over the finished frame. Pictures are queued here, so they are seen from the next frame on.
namespace {

constexpr float kDepth = 0.0999f;

void DrawPicture(const char* name, const Rect& rect, Argb color) {
  CTexture* texture = CTextureMgr::GetInstance().GetTexture(name);
  CModeController::GetInstance().GetMode()->DrawTexture(rect, 0, kDepth, color, texture, 0, 0, 1, 1);
}

// The game's age rating fades in at every full hour and out ten seconds later.
void DrawGameGrade(int screenWidth) {
  enum State { kIdle, kFadingIn, kFadingOut };
  constexpr int kMaxAlpha = 220;
  static State state = kIdle;
  static int alpha = 0;

  const std::time_t now = std::time(nullptr);
  std::tm time{};
  localtime_r(&now, &time);
  if (state == kIdle) {
    if (time.tm_min != 0 || time.tm_sec != 0) return;
    state = kFadingIn;
    alpha = 0;
  } else if (state == kFadingIn && time.tm_min == 0 && time.tm_sec >= 10) {
    state = kFadingOut;
  }
  if (state == kFadingIn) {
    alpha = std::min(alpha + 1, kMaxAlpha);
  } else if (alpha == 0) {
    state = kIdle;
  } else {
    --alpha;
  }
  DrawPicture("유저인터페이스\\T_GameGrade.tga", {screenWidth - 343, 45, screenWidth - 140, 160},
              Argb(static_cast<std::uint32_t>(alpha) << 24 | 0xFFFFFF));
}

void DrawScore(int score, int x, int y) {
  CResourceCache& cache = CResourceCache::GetInstance();
  const auto* actions = cache.Get<CActRes>("이팩트\\RankFont.act");
  const auto* sprite = cache.Get<CSprRes>("이팩트\\RankFont.spr");
  if (!actions || !sprite) return;
  CMode& mode = *CModeController::GetInstance().GetMode();
  const auto drawDigit = [&](int digit, int left) {
    mode.DrawSprite(left, y, *actions, *sprite, digit, 0, 1, 0, Argb(0xFFFFFFFF));
  };
  drawDigit(score % 10, x);
  if (score > 9) drawDigit(score / 10 % 10, x - 32);
}

void DrawBattleScores(int screenWidth) {
  if (g_battleScoreA < 0 || g_battleScoreB < 0) return;
  constexpr Argb kColor(0xCDFFFFFF);
  DrawPicture("effect\\사자(A).bmp", {screenWidth - 280, 26, screenWidth - 232, 74}, kColor);
  DrawPicture("effect\\독수리(B).bmp", {screenWidth - 280, 84, screenWidth - 232, 132}, kColor);
  const bool isWide = g_battleScoreA > 9 || g_battleScoreB > 9;
  const int x = screenWidth - 207 + (isWide ? 32 : 0);
  DrawScore(g_battleScoreA, x, 50);
  DrawScore(g_battleScoreB, x, 108);
}

}  // namespace

void CRenderer::RenderFrameOverlays() {
  if (g_serviceType == kServiceKorea) DrawGameGrade(m_width);
  const CWorld* world = CWorld::GetInstance();
  if (world && world->m_mapFlags[CWorld::kBattlefieldMap] == 1) DrawBattleScores(m_width);
  DrawScreenWave();
}
