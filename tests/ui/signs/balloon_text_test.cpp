#include "ui/signs/balloon_text.h"

#include <gtest/gtest.h>

TEST(BalloonText, TakesTheSizeOfItsText) {
  UITransBalloonText balloon;
  balloon.Create(8, 8);
  balloon.SetText(std::string(70, 'a'));
  EXPECT_EQ(balloon.m_lines, std::vector<std::string>(2, std::string(35, 'a')));
  EXPECT_EQ(balloon.m_w, balloon.GetTextWidth(balloon.m_lines[0]) + 12);
  EXPECT_EQ(balloon.m_h, 4 + 2 * (balloon.GetTextHeight("a") + 4));
  balloon.SetText("");
  EXPECT_EQ(balloon.m_lines.size(), 2u);

  balloon.Move(30, 40);
  balloon.AddColorText("b", ColorRef(0xFF));
  TransBox box;
  EXPECT_TRUE(balloon.GetTransBox(box));
  EXPECT_EQ(std::vector({box.x, box.y, box.w, box.h}), std::vector({30, 40, balloon.m_w, balloon.m_h}));
  EXPECT_EQ(balloon.m_lineColors, std::vector({ColorRef(), ColorRef(), ColorRef(0xFF)}));
  EXPECT_FALSE(balloon.CanHitTest());

  balloon.ReplaceLine("c", -1);
  balloon.ReplaceLine("d", 3);
  EXPECT_EQ(balloon.m_lines.back(), "c");
}
