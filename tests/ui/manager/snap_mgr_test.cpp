#include "ui/manager/snap_mgr.h"

#include <gtest/gtest.h>

#include <map>
#include <string>

#include "data/client_context.h"
#include "ui/frame_window.h"
#include "ui/window_mgr.h"

namespace {

// Frames by name: "a" is the anchor.
class SnapTest : public testing::Test {
 protected:
  SnapTest() { UIWindowMgr::GetInstance().m_screenHeight = 480; }
  ~SnapTest() override { snap.DeleteAll(); }

  UIFrameWnd& Add(const char* name, int x, int y, int w, int h) {
    UIFrameWnd& frame = frames[name];
    frame.UIWindow::Resize(w, h);
    frame.UIWindow::Move(x, y);
    if (*name == 'a') {
      snap.AddAnchor(&frame);
    } else {
      snap.Add(&frame);
    }
    return frame;
  }
  Point Place(const char* name) { return {frames[name].m_x, frames[name].m_y}; }

  CSnapMgr& snap = CSnapMgr::GetInstance();
  std::map<std::string, UIFrameWnd> frames;
};

}  // namespace

TEST_F(SnapTest, WindowsThatTouchMoveWithTheAnchor) {
  UIFrameWnd& anchor = Add("anchor", 0, 0, 100, 50);
  Add("below", 0, 50, 100, 50);
  Add("beside", 100, 100, 50, 50);  // touches the one below at a corner
  Add("apart", 300, 300, 50, 50);
  snap.Relink(&anchor);
  EXPECT_TRUE(snap.IsInAnchorGroup(&frames["beside"]));
  EXPECT_TRUE(snap.AreLinked(&frames["below"], &frames["beside"]));
  EXPECT_FALSE(snap.IsInAnchorGroup(&frames["apart"]));
  EXPECT_FALSE(snap.IsInAnchorGroup(&anchor));

  anchor.OnLBtnDown(5, 5);
  anchor.OnMouseMove(45, 65);
  EXPECT_EQ(Place("anchor"), (Point{40, 60}));
  EXPECT_EQ(Place("below"), (Point{40, 110}));
  EXPECT_EQ(Place("beside"), (Point{140, 160}));
  EXPECT_EQ(Place("apart"), (Point{300, 300}));
  anchor.OnLBtnUp(45, 65);
  EXPECT_EQ(anchor.m_targetAlpha, 255u);
  anchor.OnMouseMove(99, 99);
  EXPECT_EQ(Place("anchor"), (Point{40, 60})) << "the drag is over";

  UIFrameWnd& below = frames["below"];
  below.OnLBtnDown(5, 5);
  below.OnMouseMove(105, 205);
  below.OnLBtnUp(105, 205);
  EXPECT_EQ(Place("anchor"), (Point{40, 60}));
  EXPECT_FALSE(snap.IsInAnchorGroup(&below));

  snap.Remove(&anchor);
  EXPECT_FALSE(snap.IsRegistered(&anchor));
  EXPECT_FALSE(snap.IsInAnchorGroup(&frames["beside"]));
}

TEST_F(SnapTest, OnlyWhatIsSeenHoldsAWindow) {
  int& isOn = CClientContext::GetInstance().m_isWindowCmdOn;
  UIFrameWnd &other = Add("other", 200, 100, 50, 50), &moved = Add("window", 0, 0, 50, 50);
  const auto moveBeside = [&] {
    moved.Move(255, 100);
    return moved.m_x;
  };
  isOn = 1;
  other.Move(200, 100);
  EXPECT_EQ(moveBeside(), 250);
  other.m_show = 0;
  EXPECT_EQ(moveBeside(), 255);
  other.m_show = 1;
  isOn = 0;
  EXPECT_EQ(moveBeside(), 255);
}

TEST_F(SnapTest, AGrowingWindowPushesItsChain) {
  UIFrameWnd& anchor = Add("anchor", 0, 0, 100, 50);
  UIFrameWnd& middle = Add("middle", 0, 50, 100, 20);
  Add("last", 0, 70, 100, 30);
  snap.Relink(&anchor);
  middle.Resize(100, 60);
  snap.MoveChain(&middle, 0, 40, SnapObject::kBottom);
  EXPECT_EQ(Place("middle"), (Point{0, 50}));
  EXPECT_EQ(Place("last"), (Point{0, 110}));

  // At the bottom of the screen there is no more room below.
  for (auto& [name, frame] : frames) frame.m_y += 340;
  snap.Relink(&anchor);
  middle.Resize(100, 70);
  snap.MoveChain(&middle, 0, 10, SnapObject::kBottom);
  EXPECT_EQ(Place("anchor"), (Point{0, 330}));
  EXPECT_EQ(Place("middle"), (Point{0, 380}));
  EXPECT_EQ(Place("last"), (Point{0, 450}));
}

TEST_F(SnapTest, AWindowAboveTheAnchorGrowsUpwards) {
  UIFrameWnd& above = Add("window", 0, 100, 100, 50);
  Add("anchor", 0, 150, 100, 50);
  snap.Relink(&above);
  above.Resize(100, 80);
  snap.MoveChain(&above, 0, 30, SnapObject::kBottom);
  EXPECT_EQ(Place("window"), (Point{0, 70}));
  EXPECT_EQ(Place("anchor"), (Point{0, 150}));
}
