#include "ui/controls/scroll_bar.h"

#include <gtest/gtest.h>

#include "ui/listener.h"
#include "ui/window_mgr.h"

namespace {

using Heard = std::vector<Listener::Heard>;

// Holds a list that scrolls as far as it is asked to, within its range.
class List : public Listener {
 public:
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) override {
    Listener::SendMsg(sender, message, val1, val2, val3, val4);
    auto& bar = dynamic_cast<UIScrollBar&>(*sender);
    const int before = bar.GetPos();
    if (message == UM_VSCROLL) bar.SetPos(std::clamp(before + static_cast<int>(val1), 0, bar.m_range));
    return bar.GetPos() - before;
  }
  void OnLBtnDown(int x, int y) override { m_pressed = {x, y}; }
  void OnLBtnDblClk(int x, int y) override { m_doubleClicked = {x, y}; }
  bool IsPassThrough() const override { return true; }

  Point m_pressed, m_doubleClicked;
};

template <class Bar>
Bar* AddBar(UIWindow& parent, int orientation, int length) {
  auto* bar = new Bar;
  bar->Create(150, 20, orientation, length);
  parent.AddChild(bar);
  return bar;
}

}  // namespace

TEST(ScrollBar, ThumbTellsHowMuchIsSeen) {
  List list;
  auto* bar = AddBar<UIScrollBar>(list, UIScrollBar::kVertical, 100);
  bar->SetRange(5, 10, 15);
  bar->SetPos(5);
  EXPECT_EQ(bar->GetThumbSize(), 49);
  EXPECT_EQ(bar->GetTrackSpace(), 25);
  EXPECT_EQ(bar->GetThumbPos(), 25);
  bar->SetRange(3, 10, 13);
  EXPECT_EQ(bar->GetPos(), 3);

  auto* narrow = AddBar<UIScrollBar3>(list, UIScrollBar::kVertical, 100);
  narrow->SetRange(195, 5, 200);
  EXPECT_EQ(narrow->GetThumbSize(), 8);
  list.DrawChildren(false);
  EXPECT_EQ(narrow->GetThumbSize(), 2) << "once drawn, it has no least size";
}

TEST(ScrollBar, PartsSendTheirMessages) {
  struct Case {
    int orientation, place;
    Heard heard;
  };
  const Case kCases[] = {
      {UIScrollBar::kVertical, 12, {{UM_VSCROLL, -1}}},
      {UIScrollBar::kVertical, 13, {{UM_PAGEUP}}},
      {UIScrollBar::kVertical, 30, {}},
      {UIScrollBar::kVertical, 86, {{UM_PAGEDOWN}}},
      {UIScrollBar::kVertical, 87, {{UM_VSCROLL, 1}}},
      {UIScrollBar::kHorizontal, 12, {{UM_HSCROLL, -1}}},
      {UIScrollBar::kHorizontal, 13, {{UM_PAGELEFT}}},
      {UIScrollBar::kHorizontal, 30, {}},
      {UIScrollBar::kHorizontal, 86, {{UM_PAGERIGHT}}},
      {UIScrollBar::kHorizontal, 87, {{UM_HSCROLL, 1}}},
  };
  for (const Case& c : kCases) {
    List list;
    auto* bar = AddBar<UIScrollBar>(list, c.orientation, 100);
    bar->SetRange(10, 10, 20);
    bar->SetPos(4);
    const bool isVertical = c.orientation == UIScrollBar::kVertical;
    bar->OnLBtnDown(isVertical ? 5 : c.place, isVertical ? c.place : 5);
    EXPECT_EQ(list.Take(), c.heard) << c.orientation << ", " << c.place;
  }
}

TEST(ScrollBar, ThumbFollowsTheMouse) {
  List list;
  auto* bar = AddBar<UIScrollBar>(list, UIScrollBar::kVertical, 100);
  bar->SetRange(5, 10, 15);
  bar->OnMouseMove(5, 45);
  EXPECT_EQ(list.Take(), Heard{}) << "nobody holds the thumb";
  bar->OnLBtnDown(5, 20);
  bar->OnMouseMove(5, 33);
  bar->OnMouseMove(5, 99);
  EXPECT_EQ(bar->GetPos(), 5);
  EXPECT_EQ(list.Take(), (Heard{{UM_VSCROLL, 3}, {UM_VSCROLL, 15}}));
  bar->OnMouseMove(5, 20);
  EXPECT_EQ(bar->GetPos(), 0) << "what the list didn't do is not counted";
  bar->OnLBtnUp(5, 20);
  EXPECT_EQ(UIWindowMgr::GetInstance().GetCapture(), nullptr);

  auto* tiny = AddBar<UIScrollBar>(list, UIScrollBar::kVertical, 20);
  tiny->SetRange(5, 10, 15);
  list.Take();
  tiny->OnLBtnDown(5, 13);
  tiny->OnMouseMove(5, 19);
  tiny->OnLBtnUp(5, 19);
  EXPECT_EQ(list.Take(), Heard{}) << "no room to drag in";
}

TEST(ScrollBar, WithoutARangeTheParentGetsTheMouse) {
  List list;
  auto* bar = AddBar<UIScrollBar>(list, UIScrollBar::kVertical, 100);
  EXPECT_TRUE(bar->IsPassThrough());
  bar->OnLBtnDblClk(1, 2);
  EXPECT_EQ(list.m_pressed, (Point{151, 22}));
  EXPECT_EQ(list.m_doubleClicked, (Point{151, 22}));
  EXPECT_EQ(list.Take(), Heard{});
  bar->SetRange(1, 1, 2);
  EXPECT_FALSE(bar->IsPassThrough());
}
