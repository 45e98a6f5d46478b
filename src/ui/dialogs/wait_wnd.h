#pragma once

#include <string_view>

#include "ui/frame_window.h"
#include "ui/window_mgr.h"

class UITextViewer;

// While the server lets the player wait. Its button gives up.
class UIWaitWnd : public UIFrameWnd {
 public:
  static WindowSpec GetSpec();
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  void SetText(std::string_view text);

  UITextViewer* m_viewer = nullptr;
  UIBitmapButton* m_cancelButton = nullptr;
};
