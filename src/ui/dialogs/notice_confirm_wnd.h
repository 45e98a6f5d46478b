#pragma once

#include "ui/frame_window.h"
#include "ui/window_mgr.h"

// Asks for an agreement. Who doesn't agree leaves the program.
class UINoticeConfirmWnd : public UIFrameWnd {
 public:
  static WindowSpec GetSpec();
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  int m_okModeMsg = 28;  // what the mode is told when the player agrees
};
