#include "ui/signs/gage.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "render/dc/dc.h"
#include "ui/controls/bar_graph.h"

namespace {

// How many pixels of a row have the colour.
std::ptrdiff_t CountPixels(UIWindow& window, int row, ColorRef color) {
  const std::uint32_t* bits = window.m_dc->GetBits() + row * window.m_w;
  return std::count(bits, bits + window.m_w, ToArgb(color).value);
}

}  // namespace

TEST(Gage, FillsByWholePercents) {
  const struct {
    int hp, maxHp;
    std::ptrdiff_t width;
    bool isLow;
  } kCases[] = {{100, 100, 58, false},     {50, 100, 28, false},
                {25, 100, 13, false},      {24, 100, 12, true},
                {99, 400, 12, true},       {1, 100, 0, true},
                {0, 100, 0, true},         {100, 0, 0, true},
                {1'000'000, 1, 58, false}, {2'000'000'000, 2'000'000'000, 58, false}};
  for (const auto& test : kCases) {
    UIPcGage gage;
    gage.Create(60, 5);
    gage.SetHp(test.hp, test.maxHp);
    gage.OnDraw();
    EXPECT_EQ(CountPixels(gage, 1, test.isLow ? gage.m_lowColor : gage.m_fillColor), test.width) << test.hp;
    EXPECT_EQ(CountPixels(gage, 1, gage.m_bgColor), 58 - test.width) << test.hp;
  }
  UIMonsterGage monster;
  monster.Create(60, 5);
  monster.SetHp(50, 100);
  monster.OnDraw();
  EXPECT_EQ(CountPixels(monster, 1, monster.m_fillColor), 29);
}

TEST(Gage, FollowsThePlayersValues) {
  int hp = 0, maxHp = 0, sp = 5, maxSp = 0, hunger = 10, maxHunger = 100;
  UIPlayerGage gage;
  gage.m_kind = UIPlayerGage::kHpSpThird;
  gage.Create(60, 13);
  gage.SetHp(&hp, &maxHp);
  gage.SetSp(&sp, &maxSp);
  gage.OnDraw();
  EXPECT_EQ(CountPixels(gage, 1, gage.m_bgColor), 0) << "a pair is missing";
  gage.SetThirdPair(&hunger, &maxHunger);
  gage.OnDraw();
  EXPECT_EQ(CountPixels(gage, 1, gage.m_bgColor), 58);
  EXPECT_EQ(CountPixels(gage, 5, gage.m_fill2Color), 58) << "the maximum lags behind";
  EXPECT_EQ(CountPixels(gage, 9, gage.m_low3Color), 4);
}

TEST(BarGraph, DrawsNothingWithoutSoundValues) {
  constexpr ColorRef kPaper(0x123456), kWhite(0xFFFFFF);  // without a skin all its colours are white
  int current = 150, maximum = 100;
  UIBarGraph4 graph;
  graph.Create(102, 5);
  graph.SetValue(&current, &maximum);
  graph.ClearDC(kPaper);
  graph.OnDraw();
  EXPECT_EQ(CountPixels(graph, 1, kPaper), 102);
  current = 20;
  graph.OnDraw();
  EXPECT_EQ(CountPixels(graph, 1, Rgb(255, 0, 0)), 20);
  graph.m_noWarning = true;
  graph.OnDraw();
  EXPECT_EQ(CountPixels(graph, 1, kWhite), 102);
}

TEST(BarGraph, ClickAsksTheReplayToGoThere) {
  struct : UIWindow {
    MsgArg SendMsg(UIWindow*, int message, MsgArg place, MsgArg now, MsgArg, MsgArg) override {
      heard = {message, static_cast<int>(place), static_cast<int>(now)};
      return 0;
    }
    std::vector<int> heard;
  } control;
  int current = 100'000, maximum = 299'999;
  auto* graph = control.MakeChild<UIReplayBarGraph>(0, 0, 102, 11);
  graph->OnLBtnUp(50, 1);
  graph->SetValue(&current, &maximum);
  graph->OnLBtnUp(50, 1);
  EXPECT_TRUE(control.heard.empty()) << "too short";
  maximum = 400'000;
  graph->OnLBtnUp(50, 1);
  EXPECT_EQ(control.heard, std::vector<int>({UM_REPLAY_SEEK, 500, 250}));
}
