#pragma once

#include <gtest/gtest.h>

#include "res/map_file.h"
#include "sample/formats/ground_file.h"
#include "world/ground.h"

inline constexpr std::uint32_t kWhite = 0xFFFFFFFF, kBlack = 0xFF000000;

// White cells of one height, each with a top of its own and the same light map: intensity 100, colour (10, 20, 30).
inline GroundFile MakeFlatGround(int width, int height) {
  GroundFile ground;
  ground.width = width, ground.height = height;
  ground.lightmaps.resize(1);
  for (int i = 0; i < 256; ++i) {
    constexpr std::uint8_t kColor[] = {10, 20, 30};
    ground.lightmaps[0][i] = i < 64 ? 100 : kColor[(i - 64) % 3];
  }
  for (int i = 0; i < width * height; ++i) {
    ground.surfaces.push_back({{0, 1, 0, 1}, {0, 0, 1, 1}, -1, 0, kWhite});
    ground.cells.push_back({{}, i, -1, -1});
  }
  return ground;
}

struct BuiltGround : C3dGround15 {
  explicit BuiltGround(const GroundFile& file, const Vec3& lightDir = {0, 1, 0}) {
    CGndRes resource;
    EXPECT_TRUE(LoadFrom(resource, WriteGround(file, 7)));
    Build(resource, lightDir, {1, 1, 1}, {});
  }
};
