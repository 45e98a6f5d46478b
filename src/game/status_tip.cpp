// What a status icon at the screen's right edge tells when the cursor rests on it.
#include <algorithm>
#include <string>

#include "app/messages.h"
#include "app/playback.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "render/renderer.h"
#include "replay/replay_mgr.h"
#include "ui/signs/balloon_text.h"

namespace {

// The icons stand in columns from the right, each from above.
struct StatusIconGrid {
  static constexpr int kTop = 168, kColumnStep = 45, kRowStep = 35, kIconSize = 30;

  int right = CRenderer::GetInstance()->m_width - 18;
  int rows = std::max((CRenderer::GetInstance()->m_height - kTop - 1) / kRowStep, 1);

  bool Contains(int x, int y, int count) const {
    const int columns = (count + rows - 1) / rows;
    return x <= right && x >= right - (columns - 1) * kColumnStep - kIconSize && y >= kTop &&
           y < kTop + rows * kRowStep;
  }
  int FindIndex(int x, int y) const {  // -1 between two icons
    const int dx = right - x, dy = y - kTop;
    if (dx % kColumnStep > kIconSize || dy % kRowStep > kIconSize) return -1;
    return dx / kColumnStep * rows + dy / kRowStep;
  }
  void PlaceBeside(UIWindow& tip, int index) const {
    tip.Move(right - index / rows * kColumnStep - tip.m_w - kIconSize,
             std::min(index % rows * kRowStep + kTop + 3, CRenderer::GetInstance()->m_height - tip.m_h));
  }
};

constexpr int kStatusTipFont = 11;

UITransBalloonText* MakeStatusTip() {
  auto* tip = new UITransBalloonText;
  tip->Create(50, 50);
  UIWindowMgr::GetInstance().AddWindow(tip);
  tip->SetFontSize(kStatusTipFont);
  tip->m_frameColor = ColorRef(0xC0C0C0);
  return tip;
}

void DescribeStatus(UITransBalloonText& tip, CLuaHost& scripts, int status, int timeLine, const std::string& timeText) {
  constexpr int kMostLines = 100;  // should a script never run out of them
  tip.m_lines.clear();
  for (int line = 1; line <= kMostLines; ++line) {
    std::string text;
    int red = 0, green = 0, blue = 0;
    scripts.CallFunc("GetStateIconDescript", "dd>sddd", status, line, &text, &red, &green, &blue);
    if (text.empty()) return;
    tip.AddColorText(line == timeLine ? FormatToString(text, timeText) : text, Rgb(red, green, blue));
  }
}

void RefreshTimeLine(UITransBalloonText& tip, CLuaHost& scripts, int status, int timeLine,
                     const std::string& timeText) {
  std::string format;
  if (timeLine < 1 || timeLine > std::ssize(tip.m_lines)) return;
  if (!scripts.CallFunc("GetStateIconDescript", "dd>s", status, timeLine, &format)) return;
  const std::string text = FormatToString(format, timeText);
  if (text == tip.m_lines[timeLine - 1]) return;
  tip.m_lines[timeLine - 1] = text;
  tip.SetFontSize(kStatusTipFont);  // lays it out anew: "59 minutes 59 seconds" is wider than "1 hours"
}

std::uint32_t GetSecondsLeft(std::uint32_t endTime) {
  const auto left = static_cast<std::int32_t>(endTime - GameNow());
  if (left <= 0) return 0;
  const bool isWrapped = endTime < NowMs();
  return g_isReplayPlayback || isWrapped ? left / 1000 : endTime / 1000 - NowMs() / 1000;
}

}  // namespace

bool CGameMode::IsStatusActive(int status) const {
  return status != 40 && status != 42 && CClientContext::GetInstance().HasActiveStatus(status);
}

std::string CGameMode::GetStatusTimeText(int status, int& shownId) const {
  constexpr int kHours = 1697, kMinutes = 1807, kSeconds = 1808;
  const std::vector<ActiveStatus>& active = CClientContext::GetInstance().m_statusIconList;
  const auto found = std::ranges::find(active, status, [](const ActiveStatus& s) { return s.id == 42 ? 12 : s.id; });
  shownId = found != active.end() ? found->id : status;
  if (found == active.end() || found->endTime == 0 || found->endTime == ActiveStatus::kForever) return {};
  const auto left = static_cast<int>(GetSecondsLeft(found->endTime));
  std::string text;
  if (left / 3600 > 0) text += FormatToString("%d %s", left / 3600, GetMsgString(kHours));
  if (left / 60 % 60 > 0) text += FormatToString(" %d %s", left / 60 % 60, GetMsgString(kMinutes));
  if (left % 60 > 0) text += FormatToString(" %d %s", left % 60, GetMsgString(kSeconds));
  return text;
}

void CGameMode::ShowStatusIconTip(int x, int y) {
  const CClientContext& context = CClientContext::GetInstance();
  const auto count = static_cast<int>(context.m_statusIconList.size());
  if (m_statusTip) m_statusTip->SetShow(0);
  if (count == 0 || !context.m_luaHost) return;
  const StatusIconGrid grid;
  if (!grid.Contains(x, y, count)) {
    m_statusTipIcon = -1;
    return;
  }
  const int index = grid.FindIndex(x, y);
  if (index < 0 || index >= count) return;
  const int status = index < std::ssize(context.m_shownStatusIcons) ? context.m_shownStatusIcons[index] : -1;
  if (status == -1) {
    m_statusTipIcon = -1;
    return;
  }

  CLuaHost& scripts = *context.m_luaHost;
  int hasTime = 0, timeLine = -1, shownId = 0;
  scripts.CallFunc("GetTimeLimitInfo", "d>dd", status, &hasTime, &timeLine);
  const std::string timeText = hasTime ? GetStatusTimeText(status, shownId) : "";
  if (!m_statusTip || status != m_statusTipIcon) {
    if (!m_statusTip) m_statusTip = MakeStatusTip();
    m_statusTipIcon = status;
    DescribeStatus(*m_statusTip, scripts, status, timeLine, timeText);
  } else if (!timeText.empty()) {
    RefreshTimeLine(*m_statusTip, scripts, status, timeLine, timeText);
  }
  m_statusTip->SetShow(!m_statusTip->m_lines.empty());
  UIWindowMgr::GetInstance().BringToFront(m_statusTip);  // a window may have been raised since the last time
  grid.PlaceBeside(*m_statusTip, index);
}
