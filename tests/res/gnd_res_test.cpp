#include "res/gnd_res.h"

#include <gtest/gtest.h>

#include "res/map_file.h"
#include "sample/formats/ground_file.h"

namespace {

GroundFile MakeGround() {
  GroundFile ground;
  ground.width = 2, ground.height = 1;
  ground.zoom = 12;
  ground.textures = {"grass.bmp", "필드\\길.bmp"};
  ground.lightmaps.resize(2);
  for (int i = 0; i < 256; ++i) ground.lightmaps[1][i] = static_cast<std::uint8_t>(i % 32 * 8);
  ground.surfaces = {{{0, 1, 0, 1}, {0, 0, 1, 1}, 1, 1, 0xFF102030}};
  ground.cells = {{{1, 2, 3, 4}, 0, -1, -1}, {{5, 6, 7, 8}, -1, -1, 0}};
  return ground;
}

TEST(Gnd, BothLightmapLayoutsLoadAlike) {
  const GroundFile ground = MakeGround();
  for (int version : {7, 8, 9}) {
    CGndRes loaded;
    ASSERT_TRUE(LoadFrom(loaded, WriteGround(ground, version)));
    EXPECT_EQ(loaded.m_zoom, 12);
    EXPECT_EQ(loaded.m_textures, ground.textures);
    EXPECT_EQ(loaded.m_surfaces[0].v[3], 1);
    EXPECT_EQ(loaded.m_surfaces[0].color, 0xFF102030);
    EXPECT_EQ(loaded.m_cells[1].height[0], 5);
    EXPECT_EQ(loaded.m_cells[1].right, 0);
    EXPECT_EQ(loaded.GetLightmap(0), ground.lightmaps[0]);
    EXPECT_EQ(loaded.GetLightmap(1), ground.lightmaps[1]);
  }
}

TEST(Gnd, RefusesOldAndDamagedFiles) {
  CGndRes loaded;
  EXPECT_FALSE(LoadFrom(loaded, WriteGround(MakeGround(), 6)));
  for (int version : {7, 8}) {
    const Bytes good = WriteGround(MakeGround(), version);
    for (std::size_t length = 0; length < good.size(); length += 5) {
      EXPECT_FALSE(LoadFrom(loaded, Bytes(good.begin(), good.begin() + length))) << length;
    }
  }
}

TEST(Gnd, PackedTexelsRunFromTheTopBit) {
  std::uint8_t channel[40] = {0b10110'011, 0b01'000000}, texels[64];
  UnpackChannel(channel, texels);
  EXPECT_EQ(texels[0], 0b10110 * 8);
  EXPECT_EQ(texels[1], 0b01101 * 8);
  std::fill(std::begin(channel), std::end(channel), 0xFF);
  UnpackChannel(channel, texels);
  for (std::uint8_t texel : texels) EXPECT_EQ(texel, 248);
  SetPackedTexel(channel, 63, 0);
  SetPackedTexel(channel, 1, 5);
  EXPECT_EQ(GetPackedTexel(channel, 62), 31);
  EXPECT_EQ(GetPackedTexel(channel, 63), 0);
  EXPECT_EQ(GetPackedTexel(channel, 1), 5);
  EXPECT_EQ(GetPackedTexel(channel, 2), 31);
}

TEST(Gnd, ChannelsAreStoredByColumns) {
  GroundFile ground = MakeGround();
  ground.lightmaps.resize(1);
  ground.lightmaps[0] = {};
  ground.lightmaps[0][8] = 248;  // first texel of the second row
  const Bytes file = WriteGround(ground);
  const std::size_t channels = 26 + 2 * 80 + 16 + 16 + 4;
  EXPECT_EQ(GetPackedTexel(&file[channels], 1), 31);
}

}  // namespace
