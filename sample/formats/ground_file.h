#pragma once

#include "res/gnd_res.h"

// What a ground file holds, with its light maps as the ground receives them.
struct GroundFile {
  int width = 0, height = 0;
  float zoom = 10;
  std::vector<std::string> textures;
  std::vector<GndLightmap> lightmaps;
  std::vector<GndSurface> surfaces;
  std::vector<GndCell> cells;  // x + z * width
};

// Minor version 7 stores light maps as they are. Later ones pack their channels to 5 bits a texel and store equal
// channels once.
Bytes WriteGround(const GroundFile& ground, int minorVersion = 8);
