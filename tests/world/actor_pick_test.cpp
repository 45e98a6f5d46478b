#include "world/actor_pick.h"

#include <gtest/gtest.h>

namespace {

void Put(CActorPickNode& tree, float x0, float y0, float x1, float y1, float priority, int id) {
  tree.Insert({x0, y0, priority, x1, y1, priority, id});
}

int PickAt(const CActorPickNode& tree, float x, float y) {
  const PickEntry* entry = tree.FindAt(x, y);
  return entry ? entry->id : 0;
}

}  // namespace

TEST(ActorPick, HighestPriorityWinsThenTheFirst) {
  CActorPickNode tree;
  Put(tree, 10, 10, 50, 50, 1, 1);
  Put(tree, 20, 20, 60, 60, 2, 2);
  Put(tree, 20, 20, 60, 60, 2, 3);
  Put(tree, 100, 100, 200, 200, 0, 4);
  EXPECT_EQ(PickAt(tree, 30, 30), 2);
  EXPECT_EQ(PickAt(tree, 15, 15), 1);
  EXPECT_EQ(PickAt(tree, 10, 15), 0) << "an edge is outside";
  EXPECT_EQ(PickAt(tree, 150, 150), 0) << "without a priority nothing is picked";
}

TEST(ActorPick, QuartersOfTheScreenAnswerInTurn) {
  CActorPickNode tree;
  tree.Build(1, 0, 0, 640, 480);
  Put(tree, 300, 200, 400, 300, 1, 1);  // lies in all quarters, belongs to the top left one
  EXPECT_EQ(PickAt(tree, 390, 290), 1) << "the point's own quarter has nothing";
  Put(tree, 321, 241, 400, 300, 1, 2);
  EXPECT_EQ(PickAt(tree, 390, 290), 2);
  EXPECT_EQ(PickAt(tree, 320, 240), 1) << "the middle belongs to the top left";
  Put(tree, -50, -50, 5, 5, 1, 3);
  EXPECT_EQ(PickAt(tree, 2, 2), 3);

  tree.Clear();
  EXPECT_EQ(PickAt(tree, 390, 290), 0);
  Put(tree, 321, 241, 400, 300, 1, 4);
  EXPECT_EQ(PickAt(tree, 390, 290), 4);
}
