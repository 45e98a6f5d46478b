#include "res/world_res.h"

#include <gtest/gtest.h>

#include <array>
#include <cmath>

#include "res/map_file.h"
#include "sample/formats/world_file.h"

namespace {

C3dWorldRes MakeWorld() {
  C3dWorldRes world;
  world.m_groundFile = "a.gnd", world.m_attrFile = "a.gat", world.m_sourceFile = "a.scr";
  world.m_waterLevel = 7, world.m_waterType = 3, world.m_waveHeight = 4, world.m_waveSpeed = 5, world.m_wavePitch = 6;
  world.m_waterAnimSpeed = 8;
  world.m_lightLongitude = 90, world.m_lightLatitude = 90;
  world.m_diffuse = {0.1f, 0.2f, 0.3f}, world.m_ambient = {0.4f, 0.5f, 0.6f};
  for (int i = 0; i < 4; ++i) world.m_groundBounds[i] = i;
  world.m_models = {{"mill", "mill.rsm", "node", {1, 2, 3}, {4, 5, 6}, {7, 8, 9}, 1, 2, 150},
                    {"well", "well.rsm", "node", {}, {}, {1, 1, 1}, 0, 0, 100}};
  world.m_sounds = {{"brook", "brook.wav", {1, 2, 3}, 0.5f, 10, 20, 30, 9}};
  world.m_effects = {{"torch", {4, 5, 6}, 47, 100, {1, 2, 3, 4}}};
  world.m_quadTree.resize(RswTreeNode::kCount);
  world.m_quadTree.back().center = {1, 2, 3};
  return world;
}

}  // namespace

TEST(WorldRes, NewestVersionHasEverything) {
  C3dWorldRes world;
  ASSERT_TRUE(LoadFrom(world, WriteWorld(MakeWorld(), 2, 1)));
  EXPECT_EQ(world.m_attrFile, "a.gat");
  EXPECT_EQ(world.m_sourceFile, "a.scr");
  EXPECT_EQ(world.m_waterLevel, 7);
  EXPECT_EQ(world.m_wavePitch, 6);
  EXPECT_EQ(world.m_waterAnimSpeed, 8);
  EXPECT_EQ(world.m_ambient, (Vec3{0.4f, 0.5f, 0.6f}));
  EXPECT_EQ(world.m_groundBounds[3], 3);
  EXPECT_EQ(world.m_models[0].scale, (Vec3{7, 8, 9}));
  EXPECT_EQ(world.m_models[0].blockType, 2);
  EXPECT_EQ(world.m_models[0].animSpeed, 1) << "150 is no speed";
  EXPECT_EQ(world.m_models[1].animSpeed, 100);
  EXPECT_EQ(world.m_sounds[0].cycle, 9);
  EXPECT_EQ(world.m_effects[0].param[3], 4);
  ASSERT_EQ(world.m_quadTree.size(), 1365u);
  EXPECT_EQ(world.m_quadTree.back().center, (Vec3{1, 2, 3}));
  // A quarter turn down and a quarter turn round.
  EXPECT_NEAR(world.m_lightDir.x, 1, 1e-5);
  EXPECT_NEAR(world.m_lightDir.y, 0, 1e-5);
}

TEST(WorldRes, OlderVersionsTakePresets) {
  C3dWorldRes world;
  for (const auto& [major, minor] : {std::pair{0, 9}, {1, 2}}) {
    ASSERT_TRUE(LoadFrom(world, WriteWorld(MakeWorld(), major, minor)));
    EXPECT_EQ(world.m_attrFile, "");
    EXPECT_EQ(world.m_waterLevel, 0);
    EXPECT_EQ(world.m_wavePitch, 50);
    EXPECT_EQ(world.m_waterAnimSpeed, 3);
    EXPECT_EQ(world.m_lightLatitude, 45);
    EXPECT_EQ(world.m_diffuse, (Vec3{1, 1, 1}));
    EXPECT_EQ(world.m_groundBounds[0], -500);
    EXPECT_EQ(world.m_groundBounds[3], 500);
    EXPECT_EQ(world.m_models[0].modelFile, "mill.rsm");
    EXPECT_EQ(world.m_models[0].animSpeed, 1);
    EXPECT_EQ(world.m_sounds[0].cycle, 4);
    EXPECT_TRUE(world.m_quadTree.empty());
  }
  for (int minor = 3; minor <= 9; ++minor) EXPECT_TRUE(LoadFrom(world, WriteWorld(MakeWorld(), 1, minor))) << minor;
  EXPECT_EQ(world.m_waterAnimSpeed, 8);
}

TEST(WorldRes, NumbersLeaveRoomForWhoeverDraws) {
  C3dWorldRes file = MakeWorld(), world;
  file.m_waveHeight = NAN, file.m_waveSpeed = -1e30f, file.m_wavePitch = INFINITY;
  file.m_diffuse.x = 1e30f, file.m_ambient.z = -INFINITY;
  ASSERT_TRUE(LoadFrom(world, WriteWorld(file, 2, 1)));
  EXPECT_EQ(
      (std::array{world.m_waveHeight, world.m_waveSpeed, world.m_wavePitch, world.m_diffuse.x, world.m_ambient.z}),
      (std::array{0.f, -1000.f, 1000.f, 1000.f, -1000.f}));
}

TEST(WorldRes, RefusesOtherVersionsAndDamagedFiles) {
  C3dWorldRes world;
  EXPECT_FALSE(LoadFrom(world, WriteWorld(MakeWorld(), 2, 2)));
  EXPECT_FALSE(LoadFrom(world, WriteWorld(MakeWorld(), 3, 0)));
  const Bytes good = WriteWorld(MakeWorld(), 2, 0);
  for (std::size_t length = 0; length < good.size(); length += 13) {
    EXPECT_FALSE(LoadFrom(world, Bytes(good.begin(), good.begin() + length))) << length;
  }
}
