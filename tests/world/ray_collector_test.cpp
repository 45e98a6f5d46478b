#include "world/ray_collector.h"

#include <gtest/gtest.h>

TEST(RayCollector, MeetsBoxesAlongItsSegment) {
  const Box box{{-1, -1, -1}, {1, 1, 1}};
  struct Case {
    RaySegment segment;
    bool hits;
  };
  for (const Case& c : {Case{{{-5, 0, 0}, {1, 0, 0}, 3}, false}, Case{{{-5, 0, 0}, {1, 0, 0}, 4}, true},
                        Case{{{-5, 0, 0}, {-1, 0, 0}, 9}, false},
                        // A parallel segment counts up to the side.
                        Case{{{-5, 1.05f, 0}, {1, 0, 0}, 9}, false}, Case{{{-5, 0.95f, 0}, {1, 0, 0}, 9}, true},
                        // From inside the way out counts.
                        Case{{{0, 0, 0}, {1, 0, 0}, 0.5f}, false}, Case{{{0, 0, 0}, {1, 0, 0}, 1}, true}}) {
    CRayCollector collector;
    collector.m_segment = c.segment;
    EXPECT_EQ(collector.IntersectBox(box), c.hits) << c.segment.origin.x << " " << c.segment.origin.y;
  }
}
