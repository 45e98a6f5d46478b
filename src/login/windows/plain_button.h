#pragma once

#include <string_view>

#include "ui/controls/button.h"

// A bitmap button that always looks the same.
inline UIBitmapButton* MakePlainButton(UIWindow& parent, std::string_view picture, int id, int x, int y,
                                       std::string_view toolTip = {}) {
  auto* button = new UIBitmapButton;
  for (const int kind : {UIBitmapButton::kNormal, UIBitmapButton::kHover, UIBitmapButton::kPressed}) {
    button->SetBitmapName(picture, kind);
  }
  button->Create(button->m_bitmapW, button->m_bitmapH);
  button->Move(x, y);
  button->m_id = id;
  button->SetToolTip(toolTip);
  parent.AddChild(button);
  return button;
}
