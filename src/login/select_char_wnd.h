#pragma once
#include "ui/frame_window.h"
class UISelectCharWnd : public UIFrameWnd {
 public:
  void ShowButton(int);
  void HideButton(int);
};
