#include <gtest/gtest.h>

#include "base/keys.h"
#include "game/game_run.h"
#include "sample/server/server.h"
#include "sample/server/zone/zone.h"
#include "sample/texts/skill_catalog.h"
#include "ui/controls/resizer.h"
#include "ui/controls/tab_control.h"
#include "ui/make_controls.h"
#include "ui/text/text_viewer.h"
#include "windows/hud/new_skill_list_wnd.h"

namespace {

struct SkillWindows : GameRun {
  SkillWindows() { isEnglish = true; }
  void Prepare() override { Context().SetJob(7); }

  static SKILL_INFO Known(int id, int level) {
    SKILL_INFO skill;
    skill.m_isValid = skill.m_upgradable = 1;
    skill.m_skillId = id, skill.m_level = level, skill.m_targetType = skills::Find(id)->target;
    skill.m_idName = skill.GetIdName();
    return skill;
  }
  static Point Cell(int column, int row) { return At(Window(kWndNewSkillList), 88 + 68 * column, 36 + 56 * row); }
  void ChooseTab(int tab) {
    const auto& tabs = Find<UITabControl>(kWndNewSkillList);
    Click(tabs, 8, tabs.GetTabOffset(tab) + 10);
  }
  // How often the button was there to be pressed.
  int Raise(Point skill, int times) {
    Click(skill);
    int done = 0;
    for (UIWindow& button = Control(kWndNewSkillList, kBtnFirstRaise); done < times && button.m_show; ++done)
      Click(button);
    return done;
  }
};

TEST_F(SkillWindows, ThePlanKeepsToPointsNeedsAndGreatestLevels) {
  Context().m_skillPoint = 7;
  Context().AddOrUpdateSkill(Known(skills::kMightyBlow, 5), true);
  PressWith(kKeyAlt, 'S');
  EXPECT_EQ(Find<UITabControl>(kWndNewSkillList).m_tabNames, (std::vector<std::string>{"1st", "2nd", "Others"}));
  EXPECT_EQ(Raise(Cell(0, 0), 1), 0) << "the thrust needs practice";
  ChooseTab(0);
  EXPECT_EQ(Raise(Cell(1, 1), 3), 1);
  Push(kWndNewSkillList, UINewSkillListWnd::kBtnReset);
  EXPECT_EQ(Raise(Cell(0, 1), 2), 2);
  EXPECT_EQ(Raise(Cell(1, 0), 1), 1);
  ChooseTab(1);
  EXPECT_EQ(Raise(Cell(0, 0), 9), 4);
  FindSkillTreeEntry(skills::kSpearThrust)->m_needSkills.push_back({skills::kBandage, 1});
  EXPECT_EQ(SentHex(), "");
  Push(kWndNewSkillList, UINewSkillListWnd::kBtnApply);
  EXPECT_EQ(SentHex(), "0112 8603|0112 8603|0112 8E00|0112 3800|0112 3800|0112 3800|0112 3800|");
  EXPECT_FALSE(Control(kWndNewSkillList, UINewSkillListWnd::kBtnApply).m_show);

  // Levels that are only lent cost nothing and count for nothing.
  Context().BeginSkillLevelTransition(Known(skills::kBandage, 3));
  Context().AddOrUpdateSkill(Known(skills::kBandage, 3), true);
  ChooseTab(0);
  EXPECT_EQ(Raise(Cell(1, 0), 1), 1);
  Push(kWndNewSkillList, UINewSkillListWnd::kBtnApply);
  EXPECT_EQ(SentHex(), "0112 8E00|");

  // It goes along to the next map, where the window opens again, but not when the player has closed that.
  Raise(Cell(0, 0), 1);
  ChangeMap();
  EXPECT_TRUE(Control(kWndNewSkillList, UINewSkillListWnd::kBtnApply).m_show);
  PressWith(kKeyAlt, 'S');
  PressWith(kKeyAlt, 'S');
  EXPECT_FALSE(Control(kWndNewSkillList, UINewSkillListWnd::kBtnApply).m_show);

  ChooseTab(0);
  EXPECT_EQ(Raise(Cell(0, 0), 1), 1);
  Context().SetJob(0);
  EXPECT_EQ(Find<UITabControl>(kWndNewSkillList).GetTabCount(), 2);
  EXPECT_FALSE(Control(kWndNewSkillList, UINewSkillListWnd::kBtnApply).m_show);
}

TEST_F(SkillWindows, SkillsAreUsedDraggedAndDescribed) {
  Context().AddOrUpdateSkill(Known(skills::kMightyBlow, 5), true);
  Context().m_bShowSkillDescript = 1;
  Windows().ShowWindow(kWndShortCut, 1);
  Window(kWndShortCut).Move(700, 300);
  const auto& tree = static_cast<UINewSkillListWnd&>(Open(kWndNewSkillList));
  ChooseTab(0);
  EXPECT_EQ(tree.GetSkillIndexAt(100, 58), 0);
  EXPECT_EQ(tree.GetSkillIndexAt(101, 58), -1);
  for (int i = 0; i < 2; ++i) Push(kWndNewSkillList, 8);
  Drag(Cell(1, 1), At(Window(kWndShortCut), 15, 15));
  EXPECT_EQ(Context().m_shortcutSlot[0], (SHORTCUT_SLOT{1, skills::kMightyBlow, 3}));
  EXPECT_FALSE(IsOpen(kWndSkillDescribe));

  MoveMouse(Cell(1, 1));
  const int shortLines = Find<UITextViewer>(kWndSkillDescribe).GetCount();
  Click(Cell(1, 1), true);
  MoveMouse(Cell(0, 0));
  EXPECT_GT(Find<UITextViewer>(kWndSkillDescribe).GetCount(), shortLines);
  DoubleClick(Cell(1, 1));
  EXPECT_EQ(std::pair(Mode().m_targetSkillId, Mode().m_targetSkillLevel), std::pair(int{skills::kMightyBlow}, 3));
  Mode().SendMsg(MM_END_TARGETING);

  Press(kKeyTab);
  EXPECT_EQ(tree.GetSkillIndexAt(300, 66), 1);
  const UIWindow& resizer = Find<UIResizer>(kWndNewSkillList);
  Drag(At(resizer, 5, 5), At(resizer, -50, -55));
  Push(kWndNewSkillList, kBtnMini);
  ChangeMap();
  EXPECT_EQ(std::pair(Window(kWndNewSkillList).m_w, Window(kWndNewSkillList).m_h), std::pair(560, 340));
  EXPECT_TRUE(Context().m_isSimpleSkillWnd);
  EXPECT_EQ(Context().GetSkillUseLevel(skills::kMightyBlow), 3);
}

TEST_F(SkillWindows, CompanionsSkillsRiseAtOnce) {
  Open(kWndSkillListMer);
  Context().AddOrUpdateHomunSkill(Known(skills::kWarmNuzzle, 1), true);
  Context().AddOrUpdateMerSkill(Known(skills::kHiredBlow, 1), true);
  EXPECT_FALSE(Control(kWndSkillListMer, kBtnFirstRaise).m_show);
  Context().m_merSkillPoint = 1;
  Step();
  Push(kWndSkillListMer, kBtnFirstRaise);
  EXPECT_EQ(SentHex(), "0112 0920|");

  Click(Open(kWndSkillListHomun), 60, 30, true);
  Click(Window(kWndMenu));
  EXPECT_NE(Find<UITextViewer>(kWndSkillDescribe).GetAllText().find("Nuzzle"), std::string::npos);
}

struct ServedSkills : ServedGameRun {
  ServedSkills() { isEnglish = true; }
};

TEST_F(ServedSkills, TheServerGrantsWhatWasPlanned) {
  ASSERT_TRUE(StepUntil([] { return !Context().m_skillList.empty(); }));
  Context().m_skillPoint = server->zone->FindPlayer(Context().m_accountId)->info.skillPoint = 3;
  const int before = Context().GetSkillBySkillId(skills::kBandage).m_level;
  Click(Open(kWndNewSkillList), 156, 46);
  for (int i = 0; i < 2; ++i) Push(kWndNewSkillList, kBtnFirstRaise);
  Push(kWndNewSkillList, UINewSkillListWnd::kBtnApply);
  EXPECT_TRUE(StepUntil([] { return Context().m_skillPoint == 1; }));
  EXPECT_EQ(FindSkillTreeEntry(skills::kBandage)->m_level, before + 2);
}

}  // namespace
