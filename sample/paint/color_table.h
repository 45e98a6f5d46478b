#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "sample/paint/canvas.h"

namespace art {

// Entry 0 is magenta and stands for see-through.
using ColorTable = std::array<Color, 256>;

struct IndexedPicture {
  int width = 0, height = 0;
  std::vector<std::uint8_t> pixels;  // top row first
};

// The colours that serve all the pictures best: the frames of a sprite share one table.
ColorTable MakeColorTable(std::span<const Canvas> pictures);
IndexedPicture ToIndexed(const Canvas& picture, const ColorTable& colors);

}  // namespace art
