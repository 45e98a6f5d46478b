#include "ui/lists/drop_down.h"

#include "ui/controls/button.h"
#include "ui/controls/static_text.h"

UIBitmapButton* AddDropButton(UIWindow& control) {
  auto* button = new UIBitmapButton;
  button->SetBitmapName("유저인터페이스\\basic_interface\\txtbox_btn_a.bmp", UIBitmapButton::kNormal);
  button->SetBitmapName("유저인터페이스\\basic_interface\\txtbox_btn_b.bmp", UIBitmapButton::kHover);
  button->SetBitmapName("유저인터페이스\\basic_interface\\txtbox_btn_c.bmp", UIBitmapButton::kPressed);
  button->Create(button->m_bitmapW, button->m_bitmapH);
  button->Move(control.m_w - button->m_w, 0);
  button->m_id = kDropButton;
  control.AddChild(button);
  return button;
}

UIStaticText* AddDropLabel(UIWindow& control, const UIBitmapButton& button, std::string_view text) {
  auto* label = control.MakeChild<UIStaticText>(2, 3, control.m_w - button.m_w, button.m_h);
  label->SetText(text);
  label->m_shadow = 1;
  return label;
}
