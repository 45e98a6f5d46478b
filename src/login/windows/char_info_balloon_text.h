#pragma once

#include "ui/signs/balloon_text.h"

// A table of two columns: what a value is called, and the value.
class UICharInfoBalloonText : public UITransBalloonText {
 public:
  void OnDraw() override;
};
