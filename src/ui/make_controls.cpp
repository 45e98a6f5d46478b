#include "ui/make_controls.h"

#include <algorithm>
#include <string>

#include "ui/interface_bitmap.h"

void SetUpButton(UIBitmapButton& button, const ButtonArt& art, int id, int x, int y, std::string_view toolTip) {
  const std::string name(art.name);
  int kind = UIBitmapButton::kNormal;
  for (const std::string_view ending : {art.endings.normal, art.endings.hover, art.endings.pressed}) {
    button.SetBitmapName(GetPicturePath(name + std::string(ending)), kind++);
  }
  // A window stays usable where the data lacks a button with a word on it.
  if (const auto word = name.rfind("btn_"); button.m_bitmapW == 0 && word != name.npos) {
    button.SetText(name.substr(word + 4));
    button.m_bitmapW = 42;
    button.m_bitmapH = 20;
  }
  button.Create(button.m_bitmapW, button.m_bitmapH);
  button.Move(x, y);
  button.m_id = id;
  button.SetToolTip(toolTip);
}

UISpriteButton* MakeSpriteButton(UIWindow& parent, std::string_view sprite, int id, int x, int y,
                                 std::string_view toolTip) {
  auto* button = new UISpriteButton;
  button->SetSprName(std::string(sprite) + ".spr");
  button->Create(button->GetSprWidth(0, 0), button->GetSprHeight(0, 0));
  button->Move(x, y);
  button->m_id = id;
  button->SetToolTip(toolTip);
  parent.AddChild(button);
  return button;
}

void MakeOkCancel(UIWindow& parent, int okX) {
  constexpr int kCorner = UIWindow::kMovesRight | UIWindow::kMovesDown;
  Pinned(MakeButton(parent, "btn_ok", kBtnOk, parent.m_w + okX, parent.m_h - 24), kCorner);
  Pinned(MakeButton(parent, "btn_cancel", kBtnCancel, parent.m_w - 46, parent.m_h - 24), kCorner);
}

UICheckBox* MakeCheckBox(UIWindow& parent, std::string_view text, int id, int x, int y, bool isChecked) {
  constexpr int kBox = 10, kGap = 3, kLine = 15;
  const Size size = text.empty() ? Size{kBox, kBox} : Size{kBox + kGap + parent.GetTextWidth(text), kLine};
  auto* box = parent.MakeChild<UICheckBox>(x, y, size.width, size.height);
  box->SetBitmapAndText(GetPicturePath("checkbox_1"), GetPicturePath("checkbox_0"), text);
  box->m_id = id;
  box->m_state = isChecked;
  return box;
}

UIRadioBtn* MakeRadio(UIWindow& parent, std::string_view text, int x, int y, int width, bool isChosen) {
  auto* radio = parent.MakeChild<UIRadioBtn>(x, y, width, 15);  // with the tails of Latin letters
  radio->SetText(text);
  radio->m_state = isChosen;
  return radio;
}

int ChooseRadio(std::span<UIRadioBtn* const> group, const UIWindow* chosen) {
  const auto found = std::ranges::find(group, chosen);
  if (found == group.end()) return -1;
  for (UIRadioBtn* radio : group) radio->SetState(radio == chosen);
  (*found)->GetRoot()->Invalidate();  // it shows through them
  return static_cast<int>(found - group.begin());
}

UIStaticText* MakeLabel(UIWindow& parent, std::string_view text, int x, int y, int width, int height) {
  auto* label = parent.MakeChild<UIStaticText>(x, y, width, height);
  label->SetText(text);
  return label;
}
