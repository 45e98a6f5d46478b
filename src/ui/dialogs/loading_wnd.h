#pragma once

#include "ui/frame_window.h"
#include "ui/window_mgr.h"

class UIBarGraph2;

// The bar that shows how much of a map has been loaded, over a picture of its own choice.
class UILoadingWnd : public UIFrameWnd {
 public:
  static WindowSpec GetSpec();
  void OnCreate(int cx, int cy) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  UIBarGraph2* m_progressBar = nullptr;
};
