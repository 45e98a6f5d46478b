#pragma once

#include "data/tables/tip_table.h"
#include "ui/frame_window.h"
#include "ui/window_mgr.h"

class UITextViewer;

class UITipOfTheDayWnd : public UIFrameWnd {
 public:
  static WindowSpec GetSpec();
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  void SaveShowAtStartup() const;

  int m_tipIndex = 0, m_showAtStartup = 0;

 private:
  void ShowTip(const CTipTable::Tip& tip);
  void TurnPage(int by);

  UITextViewer* m_viewer = nullptr;
};
