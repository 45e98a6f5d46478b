#pragma once

#include "ui/frame_window.h"
#include "ui/window_mgr.h"

class UIListBox;

class UIToolTipWnd : public UIFrameWnd {
 public:
  static WindowSpec GetSpec();
  void OnCreate(int cx, int cy) override;
  void OnDraw() override { DrawSysBox(); }
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  UIListBox* m_list = nullptr;
};
