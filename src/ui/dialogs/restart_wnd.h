#pragma once

#include "ui/dialogs/choice_wnd.h"
#include "ui/window_mgr.h"

// For the dead.
class UIRestartWnd : public UIChoiceWnd {
 public:
  UIRestartWnd();
  static WindowSpec GetSpec();
};

// For those who can also rise where they lie.
class UIRebirthWnd : public UIChoiceWnd {
 public:
  UIRebirthWnd();
  static WindowSpec GetSpec();
};
