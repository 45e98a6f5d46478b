#pragma once

#include "ui/frame_window.h"

struct WindowSpec;

// The signs typed so far for the next Chinese letter.
class UIKeyStrokeWnd : public UIFrameWnd {
 public:
  static WindowSpec GetSpec();
  void OnDraw() override;
};
