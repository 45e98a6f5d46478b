#pragma once

#include "ui/edits/edit_ctrl.h"

// A number that the wheel changes: the window steps it.
class UIEditCtrlWheel : public UIEditCtrl {
 public:
  void OnWheel(int delta) override {
    if (m_parent) m_parent->OnWheel(delta);
  }
};
