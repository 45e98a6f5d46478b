#pragma once

#include "ui/edits/history_edit_ctrl.h"

// The line in which chat is typed.
class UIChatEditCtrl : public UIHistoryEditCtrl {
 public:
  void OnLBtnDown(int x, int y) override;  // also drags the window
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  void StoreHistory();  // the line is being sent
};
