#include <gtest/gtest.h>

#include "ui/buttons/text_button.h"
#include "ui/controls/img_menu.h"
#include "ui/listener.h"
#include "ui/window_mgr.h"

namespace {

using Heard = std::vector<Listener::Heard>;

}  // namespace

TEST(UITextButton, TellsClicks) {
  Listener window;
  auto* button = window.MakeChild<UITextButton>(0, 0, 1, 1);
  button->SetText("0123456789", {}, 0, 12, true, false);
  EXPECT_EQ(button->m_w, 76);
  button->SetText("0123456789", {}, 0, 12, false, false);
  EXPECT_EQ(button->m_w, 72);
  EXPECT_EQ(button->m_h, 14);
  button->m_hoverColor = ColorRef(0xFF);
  button->m_id = 5, button->m_clickValue = 9;

  const auto click = [&](int x) {
    button->OnLBtnDown(1, 1);
    button->OnMouseMove(x, 1);
    button->OnLBtnUp(x, 1);
    return window.Take();
  };
  EXPECT_EQ(click(1), Heard({{UM_BTNCLICK, 5, 9}}));
  EXPECT_EQ(button->m_color, ColorRef(0xFF));
  EXPECT_EQ(click(100), Heard());
  EXPECT_EQ(button->m_color, ColorRef());
  EXPECT_EQ(button->m_state, 0);
  button->OnRBtnDown(1, 1);
  EXPECT_EQ(window.Take(), Heard({{UM_BTNRCLICK, 5, 9}}));
  button->SetDisable(1);
  EXPECT_EQ(click(1), Heard());
}

TEST(UIImgMenu, FindsEntries) {
  UIImgMenu menu;
  EXPECT_EQ(menu.HitTestEntry(0, 0), -1) << "no entries yet";
  menu.Create(160, 20, true, 4, "menu");
  const struct { int x, entry; } kPlaces[] = {{0, -1}, {1, 0}, {39, 0}, {40, 1}, {159, 3}, {160, -1}};
  for (const auto& place : kPlaces) EXPECT_EQ(menu.HitTestEntry(place.x, 5), place.entry) << place.x;
  menu.SendMsg(nullptr, UM_IMGMENU_DISABLE, 4, 1);
  menu.SendMsg(nullptr, UM_IMGMENU_DISABLE, 5, 1);
  EXPECT_EQ(menu.m_disabled, std::vector<std::uint8_t>({0, 0, 0, 1}));
}
