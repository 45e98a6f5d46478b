#pragma once

#include <string>

#include "ui/frame_window.h"

struct WindowSpec;

// What the input method is composing.
class UICompositionWnd : public UIFrameWnd {
 public:
  static WindowSpec GetSpec();
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  std::string m_text;
};
