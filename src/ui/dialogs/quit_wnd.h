#pragma once

#include "ui/dialogs/choice_wnd.h"
#include "ui/window_mgr.h"

class UIQuitWnd : public UIChoiceWnd {
 public:
  UIQuitWnd();
  static WindowSpec GetSpec();
};
