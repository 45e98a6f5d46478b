#include <string>

#include "app/home_text.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "base/text.h"
#include "data/client_context.h"
#include "ui/make_controls.h"
#include "ui/window_spec.h"
#include "windows/hud/skill_base_wnd.h"
#include "windows/hud/windows.h"
#include "windows/items/item_drops.h"

namespace {

// The skills of a companion. They rise at once, without a plan.
class UISkillListWnd : public UISkillBaseWnd {
 public:
  enum Kind { kHomun = 1, kMer = 2 };
  explicit UISkillListWnd(Kind kind) : m_kind(kind) {}

 private:
  static constexpr int kTop = kTitleBarHeight + 1, kFrame = kTop + 22, kWidth = 280, kSkillInformation = 322;

  void OnCreate(int cx, int cy) override {
    MakeCloseButton();
    m_scrollBar = Pinned(MakeScrollBar(*this, cx - 15, kTop, cy - kFrame), kMovesRight | kLengthens);
    MakeSkillButtons();
    MakeResizer({kWidth, kFrame + 3 * kRowHeight}, {kWidth, kFrame + kMostRows * kRowHeight}, {1, kRowHeight});
    Refresh();
  }

  void Resize(int cx, int cy) override {
    UISkillBaseWnd::Resize(cx, cy);
    if (m_scrollBar) Refresh();
  }

  void ReadSkills() override {
    const CClientContext& context = CClientContext::GetInstance();
    for (const SKILL_INFO& skill : m_kind == kHomun ? context.m_homunSkillList : context.m_merSkillList) {
      m_slots.emplace_back(skill);
    }
    m_visibleRows = (m_h - kFrame) / kRowHeight;
  }

  int GetSkillPoints() const override {
    const CClientContext& context = CClientContext::GetInstance();
    return m_kind == kHomun ? context.m_homunSkillPoint : context.m_merSkillPoint;
  }

  bool MayRaise(const SKILL_INFO& skill) const override { return skill.m_upgradable && GetSkillPoints() > 0; }
  void Raise(const SKILL_INFO& skill) override { AskServer(MM_SKILL_UP, skill.m_skillId); }
  Point GetIconPlace(int shown) const override { return {8, kTop + 4 + shown * kRowHeight}; }

  int GetSkillIndexAt(int /*x*/, int y) const override {
    return y >= kTop && y < kTop + m_visibleRows * kRowHeight ? (y - kTop) / kRowHeight + GetScrollRow() : -1;
  }

  void OnDraw() override {
    DrawBody(DrawTitleBar(true, m_kind == kHomun ? HomeText("호문클루스 스킬", "Skills of the Homunculus")
                                                 : HomeText("용병 스킬", "Skills of the Mercenary")));
    DrawButtonBar();
    TextOut(8, m_h - 17, FormatToString(HomeText("스킬 포인트 : %d", "Skill points: %d"), GetSkillPoints()));
    for (int shown = 0; shown < CountShown(); ++shown) {
      if (const Slot* slot = FindShown(shown)) DrawRow(GetIconPlace(shown), *slot);
    }
  }

  // The press itself closes every menu.
  void OnRBtnUp(int x, int y) override {
    const Slot* slot = FindSlotAt(x, y);
    if (!slot) return;
    m_selectedSkill = slot->skill.m_skillId;
    Invalidate();
    const std::string entries[] = {std::string(GetMsgString(kSkillInformation))};
    OpenMenu(entries);
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_IMGMENU_SELECTED) Describe(m_selectedSkill, false);
    return UISkillBaseWnd::OnMessage(message);
  }

  Kind m_kind;
};

}  // namespace

void AddSkillListWnd() {
  WindowSpec spec{.id = kWndSkillListHomun,
                  .make = New<UISkillListWnd, UISkillListWnd::kHomun>,
                  .place = PlaceLowDialog,
                  .info = kHomunSkillListInfo,
                  .flags = WindowSpec::kSetsShow};
  AddWindowSpec(spec);
  spec.id = kWndSkillListMer;
  spec.make = New<UISkillListWnd, UISkillListWnd::kMer>;
  spec.info = kMerSkillListInfo;
  AddWindowSpec(spec);
}
