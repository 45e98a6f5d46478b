#pragma once

#include "ui/window.h"

// A strip of tabs below each other, drawn as one picture for each that is chosen. Tells the parent UM_TABCHANGED.
class UITab : public UIWindow {
 public:
  enum Set { kItems, kSkills, kQuests, kItemsEx };

  void OnDraw() override;
  void OnLBtnDown(int x, int y) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  int m_tabCount = 3, m_tabSet = kItems;
};
