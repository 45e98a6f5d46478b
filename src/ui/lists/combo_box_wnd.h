#pragma once

#include "ui/frame_window.h"
#include "ui/window_ref.h"

class UIComboBox;

// The list that pops up under a control, one at a time: kWndComboBox. Whoever opens it closes the one before, sends it
// UM_ADDITEM for each choice, then UM_SETCURSEL, sizes it to 16 pixels a line, sends it UM_SETOWNERID and moves it to
// its place. The owner gets UM_COMBOBOX_SELECTED.
class UIComboBoxWnd : public UIFrameWnd {
 public:
  static WindowSpec GetSpec();
  void Resize(int cx, int cy) override;
  void Move(int x, int y) override;  // to below its control, if there is room
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  void OnProcess() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  void SetOwner(UIWindow* window);  // for controls: it gets the choice itself

  UIComboBox* m_list = nullptr;
  WindowRef<> m_owner;
};
