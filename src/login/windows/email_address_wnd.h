#pragma once

#include "ui/frame_window.h"

class UIEditCtrl;

// Asks for the text that confirms a deletion; see UIWindowMgr::EmailAddressBox.
class UIEmailAddressWnd : public UIFrameWnd {
 public:
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  UIEditCtrl* m_edit = nullptr;
};
