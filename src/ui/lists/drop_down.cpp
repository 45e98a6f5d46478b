#include "ui/lists/drop_down.h"

#include "ui/make_controls.h"

UIBitmapButton* AddDropButton(UIWindow& control) {
  UIBitmapButton* button = MakeButton(control, {"basic_interface\\txtbox_btn", kEndingsAbc}, kDropButton, 0, 0);
  button->Move(control.m_w - button->m_w, 0);
  return button;
}

UIStaticText* AddDropLabel(UIWindow& control, const UIBitmapButton& button, std::string_view text) {
  auto* label = control.MakeChild<UIStaticText>(2, 3, control.m_w - button.m_w, button.m_h);
  label->SetText(text);
  label->m_shadow = 1;
  return label;
}
