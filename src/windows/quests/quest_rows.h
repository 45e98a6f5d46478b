#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ui/buttons/text_button.h"

class UICheckBox;

// The three levels of a list of quests. All rows are children of the list, which places them; a row is put there before
// its Init. It only knows what is unfolded and what its texts say. A catalogue has thousands of chapters and quests,
// all hidden at first: one gets its controls, texts and bitmaps when it comes into view.

// A quest's title. Its id is the quest's.
class UIQuestLine : public UITextButton {
 public:
  enum Look { kPlain, kTaken, kMasked };
  static constexpr int kOpens = 1;  // the click value of all but masked lines

  UIQuestLine(std::string_view title, int questId);
  void SetLook(Look look);
  void SetShow(int show) override;

 private:
  std::string m_title;
  Look m_look = kPlain;
  bool m_isWritten = false;
};

// Shows nothing but its controls.
class UIQuestRow : public UIWindow {
 public:
  void OnDraw() override { ClearDC(ToColorRef(kColorKey)); }
  void OnWheel(int delta) override { m_parent->OnWheel(delta); }

  bool m_expanded = false;

 protected:
  void RefreshList();
};

// A chapter.
class UIQuestItem : public UIQuestRow {
 public:
  void Init(int width, int height, int listNo, int episode, int chapter);
  void SetExpanded(bool isExpanded);
  void SetShow(int show) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  std::vector<UIQuestLine*> m_lines;
  int m_playerCount = 0;  // of its quests that the player has taken

 private:
  void BuildQuests();
  void CountPlayerQuests();
  void WriteTitle();

  UITextButton* m_textBtn = nullptr;
  UICheckBox* m_expandBox = nullptr;
  int m_listNo = 0, m_episode = 0, m_chapter = 0;
  std::string m_title;
};

// An episode.
class UIQuestFild : public UIQuestRow {
 public:
  void Init(int width, int height, int listNo, int episode);
  void SetExpanded(bool isExpanded);
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  std::vector<UIQuestItem*> m_chapters;
};
