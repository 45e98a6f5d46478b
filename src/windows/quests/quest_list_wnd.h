#pragma once

#include <string_view>
#include <vector>

#include "ui/window.h"

class UIQuestFild;
class UIScrollBar;

// The left half of the quest window: the player's own quests, or one list of the catalogue as a tree.
class UIQuestListWnd : public UIWindow {
 public:
  static constexpr int kActiveList = 0, kHeldList = 1;

  void Init(int width, int height, int listNo);
  void BuildList();
  void RebuildRows();  // after a row has been folded or unfolded
  void OnDraw() override { ClearDC(ColorRef(0xEEEEEE)); }
  void OnWheel(int delta) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

 private:
  enum Level { kEpisode = 0, kChapter = 1, kQuest = 3 };
  struct Entry {
    UIWindow* window;
    Level level;
  };
  static constexpr int kRowHeight = 20;

  void AddQuestLine(std::string_view title, int questId);
  void UpdateScrollBar();
  int Scroll(int rows);  // how far it went
  int CountVisibleRows() const { return m_h / kRowHeight; }

  std::vector<UIQuestFild*> m_rows;
  std::vector<Entry> m_entries;  // all that is unfolded, from the top
  UIScrollBar* m_scrollBar = nullptr;
  int m_firstVisible = 0, m_listNo = 0;
};
