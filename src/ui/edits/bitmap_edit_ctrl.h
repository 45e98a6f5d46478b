#pragma once

#include <string>
#include <string_view>

#include "ui/edits/edit_ctrl.h"

// Typed on a picture.
class UIBitmapEditCtrl : public UIEditCtrl {
 public:
  void OnDraw() override;
  void SetBitmap(std::string_view name);  // takes its size; the owner creates the control with it

  std::string m_bitmapName;
};
