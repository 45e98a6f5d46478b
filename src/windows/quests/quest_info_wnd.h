#pragma once

#include <string>
#include <string_view>

#include "ui/window.h"

class UIStaticText;
class UITextViewEX;

// Somebody who gives a quest or ends it. A click asks for the way to him.
class UIQuestInfoNpcWnd : public UIWindow {
 public:
  void Init(int width, int height);
  void SetNpc(std::string_view name, std::string_view sprite);
  void SetNaviTarget(std::string_view map, int x, int y) {
    m_naviMap = map;
    m_naviX = x;
    m_naviY = y;
  }
  void OnDraw() override;
  void OnSetCursor(int x, int y) override;
  void OnLBtnDown(int x, int y) override;
  void OnLBtnUp(int x, int y) override;

 private:
  std::string m_sprite, m_naviMap;
  int m_naviX = 0, m_naviY = 0;
  UIStaticText *m_nameLabel = nullptr;
};

// The right half of the quest window: all about one quest.
class UIQuestInfoWnd : public UIWindow {
 public:
  void Init(int width, int height);
  void ShowQuest(int questId, bool isForced);  // one that nobody knows changes nothing
  void OnDraw() override;
  MsgArg SendMsg(UIWindow *sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  std::string m_description;
  UIStaticText *m_titleLabel = nullptr, *m_timeLabel = nullptr;

 private:
  UIQuestInfoNpcWnd *m_npc1 = nullptr, *m_npc2 = nullptr;
  UITextViewEX *m_descViewer = nullptr, *m_itemViewer = nullptr;
  bool m_hasQuest = false;
  int m_shownQuestId = 0;
};
