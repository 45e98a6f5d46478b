#pragma once

#include <array>

#include "ui/frame_window.h"
#include "ui/window_mgr.h"

// The game's menu. The dead have other choices than the living.
class UIEscOptionWnd : public UIFrameWnd {
 public:
  enum MenuKind { kAlive, kDead, kCanRise };

  UIEscOptionWnd();
  static WindowSpec GetSpec();
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  void Layout();

  std::array<UIBitmapButton*, 8> m_buttons{};
  int m_menuKind = kAlive;
  int m_titleHeight = 17;
};
