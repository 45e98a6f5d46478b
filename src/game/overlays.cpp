// What the frame lays over the world and the windows.
#include <algorithm>
#include <string>
#include <vector>

#include "actors/pc/player.h"
#include "app/mouse_device.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "render/renderer.h"
#include "res/act_res.h"
#include "res/spr_res.h"
#include "ui/dialogs/illust_wnd.h"
#include "ui/signs/balloon_text.h"
#include "ui/window_mgr.h"

namespace {

constexpr Argb kSolidOverlay(0xFFFFFFFF), kCursorOverlay(0xFAFFFFFF);
constexpr int kMostShown = 9999, kSeparatorGlyph = 10;

enum TimerKind { kFixedTime, kSinceOrUntil, kCountUp, kFrameCountdown };

// A sprite with its actions. It draws nothing when a file is missing.
struct ScreenSprite {
  explicit ScreenSprite(const std::string& name)
      : actions(CResourceCache::GetInstance().Get<CActRes>(name + ".act")),
        sprite(CResourceCache::GetInstance().Get<CSprRes>(name + ".spr")) {}
  explicit operator bool() const { return actions && sprite; }
  void Draw(CMode& mode, int x, int y, int action, int motion = 0, Argb color = kSolidOverlay, float zoom = 1) const {
    if (*this) mode.DrawSprite(x, y, *actions, *sprite, action, motion, zoom, 0, color);
  }

  const CActRes* actions;
  const CSprRes* sprite;
};

// The ones come first.
std::vector<int> SplitDigits(int value) {
  std::vector<int> digits;
  for (value = std::clamp(value, 0, kMostShown); value > 0 || digits.empty(); value /= 10) digits.push_back(value % 10);
  return digits;
}

// From the right: seconds, and minutes, hours and days as far as there are any.
std::vector<int> SplitTime(std::uint32_t seconds) {
  std::vector<int> glyphs;
  std::uint32_t rest = seconds;
  for (const std::uint32_t limit : {60, 60, 24, 100}) {
    const int group = static_cast<int>(rest % limit);
    glyphs.insert(glyphs.end(), {group % 10, group / 10});
    rest /= limit;
    if (rest == 0) break;
    glyphs.push_back(kSeparatorGlyph);
  }
  return glyphs;
}

void DrawClock(CMode& mode, const std::vector<int>& glyphs) {
  const ScreenSprite font("이팩트\\TimeFont");
  const int count = static_cast<int>(glyphs.size()), left = CRenderer::GetInstance()->m_width / 2 - 20 * count;
  for (int i = 0; i < count; ++i) font.Draw(mode, left + 40 * i, 40, glyphs[count - 1 - i]);
}

void LayOutIllustration(UIWindow& window, int position, const std::string& name) {
  const CRenderer& screen = *CRenderer::GetInstance();
  const auto setForm = [&](MsgArg form) { window.SendMsg(nullptr, UM_SETINFO, form); };
  setForm(UIIllustWnd::kReset);
  if (position < 0 || position > 4) return window.Move(160 - window.m_w / 2, 0);
  if (position == 3) setForm(UIIllustWnd::kWithTitle);
  window.SendMsg(nullptr, UM_SHOWPICTURE, ToMsgArg(name.c_str()));
  if (position >= 3) {
    setForm(position);
    window.Move(screen.m_width / 2 - window.m_w / 2, screen.m_height / 2 - window.m_h / 2);
  } else {
    const int middles[] = {200, screen.m_width / 2, screen.m_width - 200};
    window.Move(middles[position] - window.m_w / 2, screen.m_height - window.m_h);
  }
}

}  // namespace

void CGameMode::UpdateNpcIllustration() {
  static int shownPosition = -1;
  static std::string shownName;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  UIWindow* window = windows.GetWindow(kWndIllust);
  if (m_illustPos == -1) {
    if (window) windows.DeleteWindow(kWndIllust);
    return;
  }
  if (m_illustName.empty() || (window && m_illustPos == shownPosition && m_illustName == shownName)) return;
  shownPosition = m_illustPos;
  shownName = m_illustName;
  if (!window) window = windows.MakeWindow(kWndIllust);
  if (window) LayOutIllustration(*window, m_illustPos, m_illustName);
}

void CGameMode::DrawRankNumbers() {
  const int players = GetPlayer().m_counterKind, rank = GetPlayer().m_counter;
  if (players <= 0 || rank <= 0) return;
  const ScreenSprite font("이팩트\\RankFont");
  const int x = CRenderer::GetInstance()->m_width - 80, y = CRenderer::GetInstance()->m_height - 40;
  const auto drawNumber = [&](const std::vector<int>& digits, int onesX, int digitY) {
    for (const int digit : digits) {
      font.Draw(*this, onesX, digitY, digit);
      onesX -= 25;
    }
  };
  const std::vector<int> playerDigits = SplitDigits(players);
  drawNumber(playerDigits, x + 25 * static_cast<int>(playerDigits.size()), y + 10);
  font.Draw(*this, x, y, kSeparatorGlyph);
  drawNumber(SplitDigits(rank), x - 25, y - 10);
}

void CGameMode::DrawWinnerTime() {
  constexpr std::uint32_t kCheerTime = 3000;
  if (GetPlayer().m_counterKind <= 1 || GetPlayer().m_counter != 1) return;
  const std::uint32_t since = CClientContext::GetInstance().m_firstPlaceTime;
  DrawTimeCounter(static_cast<int>(since), kSinceOrUntil);
  if (since != 0 && ElapsedMs(since) < kCheerTime) DrawTimeAttack();
}

void CGameMode::DrawServerTimer() {
  CClientContext& context = CClientContext::GetInstance();
  if (context.m_timerKind == kSinceOrUntil && HasPassed(context.m_timerValue)) context.m_isTimerShown = 0;
  if (context.m_isTimerShown) DrawTimeCounter(static_cast<int>(context.m_timerValue), context.m_timerKind);
}

// Kinds 1 and 2 show how far now is from the moment `value`: a moment ahead counts down, one behind counts up.
void CGameMode::DrawTimeCounter(int value, int kind) {
  constexpr std::uint32_t kFixedShowTime = 5000;
  constexpr int kFramesOfNumber = 30;
  CClientContext& context = CClientContext::GetInstance();
  auto time = static_cast<std::uint32_t>(value);
  switch (kind) {
    case kFixedTime:
      if (m_timeCounterStart == 0) m_timeCounterStart = NowMs();
      if (ElapsedMs(m_timeCounterStart) > kFixedShowTime) m_timeCounterStart = context.m_isTimerShown = 0;
      break;
    case kSinceOrUntil:
    case kCountUp:
      if (kind == kSinceOrUntil && value == 0) context.m_isTimerShown = 0;
      time = HasPassed(time) ? ElapsedMs(time) : time - NowMs();
      break;
    case kFrameCountdown: {
      std::vector<int> digits = SplitDigits(value / kFramesOfNumber);
      if (digits.size() < 2) digits.push_back(0);
      --context.m_timerValue;
      if (value < kFramesOfNumber) context.m_isTimerShown = 0;
      return DrawClock(*this, digits);
    }
    default:
      return;
  }
  DrawClock(*this, SplitTime(time / 1000));
}

void CGameMode::DrawTimeAttack() {
  constexpr int kFramesOfMotion = 3;
  const ScreenSprite cheer("이팩트\\TimeAttack");
  const int motion = s_timeAttackFrame / kFramesOfMotion;
  if (!cheer || motion >= cheer.actions->GetMotionCount(0)) return;
  const CActLayer& first = cheer.actions->GetMotion(0, 0).GetLayer(0);
  const SprImage* image = cheer.sprite->GetImage(first.imageType, first.image);
  cheer.Draw(*this, CRenderer::GetInstance()->m_width / 2 - (image ? image->width : 0) / 2, 120, 0, motion);
  ++s_timeAttackFrame;
}

void CGameMode::DrawDragIcon() {
  const UIWindow* countWindow = UIWindowMgr::GetInstance().GetWindow(kWndItemDropCnt);
  if (m_dragInfo.kind == 0 || (countWindow && countWindow->IsShow())) return;
  if (m_dragInfo.spriteName.empty()) return ClearDragInfo();
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  ScreenSprite(m_dragInfo.spriteName).Draw(*this, mouse.m_x, mouse.m_y, 0, 0, kCursorOverlay);
}

void CGameMode::DrawTargetingNumber() {
  if (m_targetMode == kAimNothing || m_targetSkillLevel == 0) return;
  const ScreenSprite font("이팩트\\숫자");
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  const std::vector<int> digits = SplitDigits(m_targetSkillLevel);
  int x = mouse.m_x + static_cast<int>(m_cursorOffsetX) + 24 + 16 * (static_cast<int>(digits.size()) - 1);
  for (const int digit : digits) {
    font.Draw(*this, x, mouse.m_y + static_cast<int>(m_cursorOffsetY), 0, digit, kCursorOverlay, 2);
    x -= 16;
  }
}

UITransBalloonText& CGameMode::OpenNotice(WindowRef<UITransBalloonText>& slot) {
  if (!slot) {
    auto* notice = new UITransBalloonText;
    notice->Create(8, 8);
    UIWindowMgr::GetInstance().AddWindowBottom(notice);
    slot = notice;
  }
  slot->SetFontSize(12);  // the last text may have had large letters
  return *slot;
}

void CGameMode::CenterNotice(UIWindow& notice, int y) { notice.Move(CenterOnScreenX(320) - notice.m_w / 2, y); }
