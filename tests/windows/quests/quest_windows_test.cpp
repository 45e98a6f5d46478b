#include "base/text.h"
#include "platform/files.h"
#include "quest/quest_mgr.h"
#include "ui/controls/static_text.h"
#include "ui/controls/tab_control.h"
#include "ui/text/rich_string.h"
#include "windows/quests/quest_info_wnd.h"
#include "windows/quests/quest_list_wnd.h"
#include "windows/quests/quest_rows.h"
#include "windows/window_desk.h"

namespace {

struct QuestWindows : WindowDesk {
  // Puts other functions in place of the sample's.
  void UseScript(const std::string& script) {
    AddFile("LuaFiles514\\Lua Files\\quest\\Quest_function.lua", Bytes(script.begin(), script.end()));
    CQuestMgr::DestroyInstance();
    CQuestMgr::CreateInstance();
    CQuestMgr::GetInstance()->setQuestLuaData();
  }

  void Take(std::uint32_t id, int isActive, int kills = -1) {
    PlayerQuest quest;
    quest.id = id, quest.isActive = isActive, quest.huntCount = kills >= 0;
    quest.hunts[0] = {1002, kills, 3, "Mossback"};
    context.SetQuestState(quest);
    context.RefreshQuestWnds();
  }

  void ClickTab(int tab) {
    const auto& tabs = Find<UITabControl>(kWndNewQuest);
    Click(tabs, 8, tabs.GetTabOffset(tab) + 20);
  }

  // The quests that a list shows; those of the player in stars.
  std::string ReadLines(int list) {
    std::string lines;
    for (UIWindow* child : Find<UIQuestListWnd>(kWndNewQuest, list).m_children) {
      const auto* line = dynamic_cast<UIQuestLine*>(child);
      if (line && line->IsShow()) lines += FormatToString(line->m_outline ? "*%s*|" : "%s|", line->m_text);
    }
    return lines;
  }

  UIQuestInfoWnd& Info() { return Find<UIQuestInfoWnd>(kWndNewQuest); }
};

// One chapter of thirty quests; the fifth answers with a wrong number.
constexpr char kLongChapter[] = R"(
__EP_QuestList, __LOCAL_QuestList = nil, nil
function queryEpisode(list, episode) return episode, list == 2 and episode == 1 and "Saga" or nil, "pond_village.bmp" end
function queryChapter(list, episode, chapter) return episode, chapter, chapter == 1 and "Long" or nil end
function queryQuest(list, episode, chapter, quest)
  return episode, chapter, quest == 5 and 0 or quest, quest <= 30 and "Q" .. quest or nil, "key", 7000 + quest
end
function queryQuestID(key, id)
  return "", "", "", 0, 0, "", "", "", 0, 0, "", "", key .. id, "Go.", "", "A", "", "C", 90061000, 0
end)";

TEST_F(QuestWindows, ThePlayersQuestsAreTrackedListedAndDescribed) {
  UIWindow& tracker = Open(kWndQuestDisplay);
  DrawFrame();
  EXPECT_EQ(windows.HitTest(tracker.m_x, tracker.m_y), nullptr);
  Take(1002, 1, 2), Take(1001, 0), Take(4, 1);  // nobody knows the last
  Look("tracker");
  EXPECT_EQ(windows.HitTest(tracker.m_x + 20, tracker.m_y + 40), nullptr) << "a title and a hunt";
  Click(tracker, 20, 20);
  Look("quests_own");
  EXPECT_EQ(ReadLines(0), "Moss in the Yard|");
  EXPECT_EQ(ReadLines(1), "The Gardener's Wish|");
  EXPECT_EQ(Info().m_titleLabel->GetText(), "QUEST : Moss in the Yard");
  EXPECT_TRUE(Info().m_description.ends_with(" \n[Monsters to hunt] \n3 mossbacks (2) \n \n[Reward] \nStraw Hat"));
  UIWindow& window = Open(kWndNewQuest);
  EXPECT_LE(window.m_y + window.m_h, 480);
  EXPECT_LE(Find<UITabControl>(kWndNewQuest).m_h + 6, window.m_h);

  ClickTab(1);
  Push(kWndNewQuest, 1001);
  Look("quests_held");
  EXPECT_EQ(Info().m_titleLabel->GetText(), "QUEST : The Gardener's Wish");
  context.m_questList.clear();
  context.RefreshQuestWnds();
  EXPECT_EQ(ReadLines(0) + ReadLines(1), "");

  ClickTab(6);
  Look("quests_welcome");
  EXPECT_FALSE(Info().IsShow());
  Click(*window.HitTest(window.m_x + 540, window.m_y + 335));
  EXPECT_EQ(Find<UITabControl>(kWndNewQuest).m_curTab, 2);
  EXPECT_TRUE(Info().IsShow());

  Push(kWndNewQuest, 281);
  Look("quests_no_tracker");
  EXPECT_FALSE(IsOpen(kWndQuestDisplay));
  context.m_isQuestTrackerOn = 1;  // as in the next run
  EXPECT_EQ(windows.MakeWindow(kWndQuestDisplay), nullptr);
  Push(kWndNewQuest, 281);
  EXPECT_TRUE(IsOpen(kWndQuestDisplay));
}

// Who holds the button to walk may let it go anywhere.
TEST_F(QuestWindows, ALinkOpensByAClickOnItAlone) {
  UIWindow& window = Open(kWndNewQuest);
  auto* link = new UIString;
  link->Create(80, 14, "<link = \"mossback\">Mossback");
  link->Move(300, 200);
  window.AddChild(link);
  Drag(window, -5, 100, 315, 105);
  EXPECT_FALSE(IsOpen(kWndMonsterDisplay));
  Click(*link);
  EXPECT_TRUE(IsOpen(kWndMonsterDisplay));
}

TEST_F(QuestWindows, AChapterMasksWhatThePlayerHasNotTaken) {
  UseScript(kLongChapter);
  Take(7003, 1, 2);
  context.m_questList.back().end = {2030, 1, 2, 3, 4};
  Open(kWndNewQuest);
  ClickTab(2);
  auto& chapter = Find<UIQuestItem>(kWndNewQuest);
  EXPECT_EQ(chapter.m_lines.size(), 29u);
  Click(Find<UIQuestFild>(kWndNewQuest));
  Click(chapter, 20, 6);
  EXPECT_TRUE(ReadLines(2).starts_with("Q1|????????????|*Q3*|????????????|")) << ReadLines(2);
  EXPECT_FALSE(chapter.m_lines.back()->m_dc) << "only what comes into view has a bitmap";

  Click(*chapter.m_lines[1]);
  EXPECT_EQ(Info().m_description, "");
  Click(*chapter.m_lines[0]);
  EXPECT_EQ(Info().m_description, "Go. \n[Monsters to hunt] \nA \n");
  Click(*chapter.m_lines[2]);
  Look("quests_tree");
  EXPECT_EQ(Info().m_titleLabel->GetText(), "QUEST : key7003");
  EXPECT_EQ(Info().m_timeLabel->GetText(), "Time limit[25:01:01] Deadline[2030/01/02 03:04]");

  Wheel(chapter, -1);
  EXPECT_TRUE(ReadLines(2).starts_with("????????????|*Q3*|"));
  Wheel(*chapter.m_lines[2], 1);
  Click(Find<UIQuestFild>(kWndNewQuest));
  Take(7002, 1);
  Click(Find<UIQuestFild>(kWndNewQuest));
  EXPECT_EQ(ReadLines(2), "") << "the chapter was folded with its episode";
  EXPECT_EQ(Control(kWndNewQuest, kCheckBox).m_state, 0);
  Click(chapter, 4, 6);
  EXPECT_TRUE(ReadLines(2).starts_with("Q1|*Q2*|*Q3*|"));
}

TEST_F(QuestWindows, ABrokenOrEndlessScriptCostsOneMessage) {
  for (const char* script : {"function queryEpisode(list, episode) return episode, 'Again', '' end",
                             "function queryEpisode() error('broken') end"}) {
    const ShownBoxes boxes;
    UseScript(script);
    EXPECT_EQ(CQuestMgr::GetInstance()->GetEpisodeCount(2), 0) << script;
    EXPECT_EQ(std::ranges::count(boxes.Texts(), '|'), 1) << boxes.Texts();
  }
}

}  // namespace
