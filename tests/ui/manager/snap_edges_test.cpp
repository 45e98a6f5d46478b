#include <gtest/gtest.h>

#include "ui/manager/snap_mgr.h"

namespace {

SnapEdges At(int x, int y, int w, int h) {
  SnapEdges edges;
  edges.Set(x, y, w, h);
  return edges;
}

}  // namespace

TEST(SnapEdges, PutsRectanglesFlush) {
  SnapEdges screen = At(0, 0, 640, 480);
  screen.Mirror();
  const SnapEdges window = At(100, 100, 50, 50);
  const struct {
    const SnapEdges &to, moving;
    Point by;
  } kCases[] = {
      {screen, At(10, 200, 50, 50), {-10, 0}},  {screen, At(11, 200, 50, 50), {0, 0}},
      {screen, At(595, 425, 50, 50), {-5, 5}},  {window, At(45, 120, 50, 50), {5, 0}},
      {window, At(155, 104, 50, 50), {-5, -4}}, {window, At(155, 109, 50, 35), {-5, -9}},
      {window, At(120, 158, 99, 50), {0, -8}},  {window, At(94, 158, 99, 50), {6, -8}},
      {window, At(45, 151, 50, 50), {0, 0}},    {window, At(45, 150, 50, 50), {5, 0}},
  };
  for (const auto& c : kCases) {
    EXPECT_EQ(c.to.GetSnapOffset(c.moving), c.by) << c.moving.left.at << ", " << c.moving.top.at;
  }
}
