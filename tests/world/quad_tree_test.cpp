#include "world/quad_tree.h"

#include <algorithm>

#include "world/ground.h"
#include "world/model_instance.h"
#include "world/ray_collector.h"
#include "world/test_map.h"

namespace {

class QuadTree : public MapTest {};

int CountLeavesWith(const CQuadTreeNode& node, const C3dModelInstance* model) {
  int count = std::ranges::count(node.m_models, model);
  for (const auto& child : node.m_children) {
    if (child) count += CountLeavesWith(*child, model);
  }
  return count;
}

}  // namespace

TEST_F(QuadTree, LeavesReachAsHighAsWhatArrivesLater) {
  AddModel("tower", {-5, 0, -5}, {5, 200, 5});
  AddModel("kite", {-5, 300, -5}, {5, 310, 5});
  Place("tower", {243, 0, 243});
  Place("kite", {-250, -300, 250});
  WriteMap();
  EXPECT_TRUE(Load([&](CWorld& world) {
    WaitForModels(world);
    C3dModelInstance *tower = world.m_models[0].get(), *kite = world.m_models[1].get();
    if (tower->m_position.x < 0) std::swap(tower, kite);
    EXPECT_EQ(CountLeavesWith(world.m_quadRoot, tower), 4) << "it stands where four leaves meet";
    EXPECT_GT(CountLeavesWith(world.m_quadRoot, kite), 0) << "however high it hangs";

    // A ray through the air finds the leaves that the models reach up into, and no others.
    CRayCollector ray;
    ray.CollectSegment({{-300, -150, 243}, {1, 0.001f, 0.001f}, 600}, world.m_quadRoot);
    EXPECT_FALSE(ray.m_leaves.empty());
    for (const CQuadTreeNode* leaf : ray.m_leaves)
      EXPECT_TRUE(std::ranges::count(leaf->m_models, tower) || std::ranges::count(leaf->m_models, kite));

    world.m_quadRoot.Remove(tower, 0);
    EXPECT_EQ(CountLeavesWith(world.m_quadRoot, tower), 0);
    world.Process();
    ray.m_leaves.clear();
    ray.CollectSegment({{0, -150, 243}, {1, 0.001f, 0.001f}, 600}, world.m_quadRoot);
    EXPECT_TRUE(ray.m_leaves.empty());
  }));
}

TEST_F(QuadTree, TakesTheBoundsThatTheWorldFileHas) {
  m_file.m_quadTree.resize(RswTreeNode::kCount);
  for (std::size_t i = 0; i < m_file.m_quadTree.size(); ++i) m_file.m_quadTree[i].center.x = static_cast<float>(i);
  WriteMap();
  EXPECT_TRUE(Load([](CWorld& world) {
    EXPECT_EQ(world.m_quadRoot.m_center.x, 0);
    EXPECT_EQ(world.m_quadRoot.m_children[0]->m_children[0]->m_center.x, 2);
    EXPECT_EQ(world.m_quadRoot.m_children[1]->m_center.x, 342) << "after the 341 nodes of the first quarter";
  }));
}

TEST_F(QuadTree, ALateModelDoesNotNarrowTheStoredHeights) {
  m_file.m_quadTree.resize(RswTreeNode::kCount);
  for (RswTreeNode& node : m_file.m_quadTree) node.min = {-300, -200, -300}, node.max = {300, 50, 300};
  AddModel("stone", {-5, 0, -5}, {5, 10, 5});
  Place("stone", {243, 0, 243});
  WriteMap();
  EXPECT_TRUE(Load([&](CWorld& world) {
    WaitForModels(world);
    const CQuadTreeNode* leaf = &world.m_quadRoot;
    while (leaf->m_children[3]) leaf = leaf->m_children[3].get();
    ASSERT_EQ(leaf->m_models.size(), 1u);
    EXPECT_EQ(std::pair(leaf->m_min.y, leaf->m_max.y), std::pair(-200.0f, 50.0f));
  }));
}
