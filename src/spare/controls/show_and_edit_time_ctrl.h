#pragma once

#include "ui/window.h"

class UIEditCtrlVarId;

// Minutes and seconds to type in, at most 60 each.
class UIShowAndEditTimeCtrl : public UIWindow {
 public:
  using UIWindow::Create;
  void Create() { Create(70, 18); }
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  void SetMinutes(int minutes);
  void SetSeconds(int seconds);

  UIEditCtrlVarId* m_minEdit = nullptr;
  UIEditCtrlVarId* m_secEdit = nullptr;
  int m_minutes = 0, m_seconds = 0;
};
