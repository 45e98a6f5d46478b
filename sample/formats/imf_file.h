#pragma once

#include <vector>

#include "base/byte_reader.h"

// What a sprite layer file says of one frame of one layer: its place in the pile (0 lies lowest) and its offset.
struct LayerFrame {
  int position = 0, x = 0, y = 0;
};

// By layer, action and frame.
Bytes WriteImf(const std::vector<std::vector<std::vector<LayerFrame>>>& layers, float version = 1.01f);
