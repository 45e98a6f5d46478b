#pragma once

#include <span>
#include <string_view>

#include "ui/buttons/button.h"
#include "ui/buttons/check_box.h"
#include "ui/controls/scroll_bar.h"
#include "ui/controls/static_text.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/lists/list_box.h"

// Each of these makes a control, puts it at its place in the parent and hands it over to the parent. For other kinds
// there is UIWindow::MakeChild.

// What follows the name in a button's pictures: as it lies there, under the mouse, pressed.
struct ButtonEndings {
  std::string_view normal, hover, pressed;
};
inline constexpr ButtonEndings kUsualEndings{"", "_a", "_b"}, kOnePicture{}, kOffOn{"_off", "_on", "_on"},
    kEndingsAbc{"_a", "_b", "_c"};

// "btn_ok" or {"basic_interface\\arw_right", kOnePicture}; see GetPicturePath.
struct ButtonArt {
  ButtonArt(const char* base) : name(base) {}
  ButtonArt(std::string_view base, ButtonEndings ends = kUsualEndings) : name(base), endings(ends) {}

  std::string_view name;
  ButtonEndings endings = kUsualEndings;
};

void SetUpButton(UIBitmapButton& button, const ButtonArt& art, int id, int x, int y, std::string_view toolTip);

// As large as its pictures.
template <class T = UIBitmapButton>
T* MakeButton(UIWindow& parent, const ButtonArt& art, int id, int x, int y, std::string_view toolTip = {}) {
  auto* button = new T;
  SetUpButton(*button, art, id, x, y, toolTip);
  parent.AddChild(button);
  return button;
}

// As large as the sprite's first picture. The name has no ending.
UISpriteButton* MakeSpriteButton(UIWindow& parent, std::string_view sprite, int id, int x, int y,
                                 std::string_view toolTip = {});

void MakeOkCancel(UIWindow& parent, int okX = -92);  // at the lower right; okX counts from the right edge

UICheckBox* MakeCheckBox(UIWindow& parent, std::string_view text, int id, int x, int y, bool isChecked = false);
UIRadioBtn* MakeRadio(UIWindow& parent, std::string_view text, int x, int y, int width, bool isChosen = false);
// Lights the one button of a group and returns its number; for a stranger -1, and nothing changes.
int ChooseRadio(std::span<UIRadioBtn* const> group, const UIWindow* chosen);
UIStaticText* MakeLabel(UIWindow& parent, std::string_view text, int x, int y, int width, int height = 15);

// Backgrounds are shades of grey, 255 is white.
template <class T = UIEditCtrl>
T* MakeEdit(UIWindow& parent, int x, int y, int width, int height, int maxBytes, int grey = 255) {
  T* edit = parent.MakeChild<T>(x, y, width, height);
  edit->SetLimit(maxBytes);
  edit->SetBackColor(grey, grey, grey);
  return edit;
}

// Also text viewers and chat histories. A double click on a line is a command with the id.
template <class T = UIListBox>
T* MakeList(UIWindow& parent, int x, int y, int width, int height, int id = kNoControl, int grey = 255) {
  auto* list = new T;
  list->Create(x, y, width, height, false);
  list->m_id = id;
  list->m_bgR = list->m_bgG = list->m_bgB = grey;
  parent.AddChild(list);
  return list;
}

template <class T = UIScrollBar>
T* MakeScrollBar(UIWindow& parent, int x, int y, int length, int orientation = UIScrollBar::kVertical) {
  auto* bar = new T;
  bar->Create(x, y, orientation, length);
  parent.AddChild(bar);
  return bar;
}

template <class T>
T* Pinned(T* control, int pins) {
  control->m_pins = pins;
  return control;
}
