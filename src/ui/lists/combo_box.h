#pragma once

#include "ui/lists/combo_box_ex.h"

// The pop-up's list. All its lines are black.
class UIComboBox : public UIComboBoxEx {
 public:
  using UIComboBoxEx::AddItem;
  void AddItem(std::string_view text, ColorRef /*color*/) override { UIComboBoxEx::AddItem(text, {}); }
};
