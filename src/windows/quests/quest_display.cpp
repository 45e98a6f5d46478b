#include <algorithm>
#include <string>
#include <vector>

#include "base/text.h"
#include "data/client_context.h"
#include "quest/player_quests.h"
#include "ui/controls/control_mouse.h"
#include "ui/window_mgr.h"
#include "windows/quests/new_quest_wnd.h"
#include "windows/quests/windows.h"

namespace {

// The tracker: the active quests and their hunts, written straight onto the world. It is only as large as its lines, so
// that clicks beside them reach the world.
class UIQuestDisplay : public UIWindow {
 public:
  static constexpr Size kGreatestSize{250, 400};

 private:
  static constexpr int kLineHeight = 16, kIndent = 10, kFontSize = 12;
  static constexpr ColorRef kTitleColor{0x5AE6FF}, kHuntColor{0xFFFFFF}, kDoneColor{0xC8FFC8}, kOutline{0};

  struct Line {
    int questId, x;
    std::string text;
    ColorRef color;
  };

  // In bold type: thin strokes drown in their outline.
  int Measure(std::string_view text) const { return GetTextWidth(text, 0, 0, kFontSize, true); }

  void AddLine(int questId, int x, std::string_view name, const std::string& count, ColorRef color) {
    const int height = std::min(kGreatestSize.height, UIWindowMgr::GetInstance().m_screenHeight - m_y);
    if (std::ssize(m_lines) >= height / kLineHeight) return;
    const int room = kGreatestSize.width - x - Measure(count) - 1;
    m_lines.push_back({questId, x, GetEllipsisText(name, room, 0, kFontSize, true) + count, color});
  }

  void GatherLines() {
    m_lines.clear();
    for (const PlayerQuest& quest : CClientContext::GetInstance().m_questList) {
      const int id = static_cast<int>(quest.id);
      const std::string title = FindQuestTitle(id);
      if (quest.isActive != 1 || title.empty()) continue;
      AddLine(id, 1, title, "", kTitleColor);
      for (int i = 0; i < std::min<int>(quest.huntCount, std::size(quest.hunts)); ++i) {
        const PlayerQuest::Hunt& hunt = quest.hunts[i];
        AddLine(id, kIndent, hunt.monsterName, FormatToString(" (%d/%d)", hunt.count, hunt.goal),
                hunt.goal > 0 && hunt.count >= hunt.goal ? kDoneColor : kHuntColor);
      }
    }
  }

  void OnDraw() override {
    GatherLines();
    int width = 1;
    for (const Line& line : m_lines) width = std::max(width, line.x + Measure(line.text) + 1);
    Resize(width, std::max(static_cast<int>(m_lines.size()) * kLineHeight, 1));
    for (int y = 1; const Line& line : m_lines) {
      TextOutWithOutline(line.x, y, line.text, 0, line.color, kOutline, 0, kFontSize, true);
      y += kLineHeight;
    }
  }

  bool CanHitTest() const override { return !m_lines.empty(); }
  void OnSetCursor(int x, int y) override { SetHandCursorInside(*this, x, y); }

  void OnLBtnDown(int /*x*/, int y) override {
    const int questId = GetQuestAt(y);
    UIWindow* quests = UIWindowMgr::GetInstance().MakeWindow(kWndNewQuest);
    if (quests) static_cast<UINewQuestWnd*>(quests)->ShowQuestInfo(questId);
  }

  void OnRBtnDown(int /*x*/, int y) override { RequestQuestToggle(GetQuestAt(y)); }

  int GetQuestAt(int y) const {
    return y >= 0 && y / kLineHeight < std::ssize(m_lines) ? m_lines[y / kLineHeight].questId : 0;
  }

  std::vector<Line> m_lines;
};

// The switch lasts from run to run in the tracker's layout record.
bool IsTrackerWanted() {
  const int isOn = UIWindowMgr::GetInstance().GetWndInfo(kQuestDisplayInfo).questDisplay != 0;
  CClientContext::GetInstance().m_isQuestTrackerOn = isOn;
  return isOn;
}

}  // namespace

void AddQuestDisplay() {
  UIWindowMgr::GetInstance().GetWndInfo(kQuestDisplayInfo).SetDefault();  // on, until stored settings say otherwise
  AddWindowSpec({.id = kWndQuestDisplay,
                 .make = New<UIQuestDisplay>,
                 .size = UIQuestDisplay::kGreatestSize,
                 .place = PlaceFromRight(320, 150),
                 .flags = WindowSpec::kRefuseIfOpen | WindowSpec::kBottom,
                 .mayOpen = IsTrackerWanted});
}
