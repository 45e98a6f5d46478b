#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "base/byte_reader.h"

namespace platform {

struct Picture {
  int width = 0, height = 0;
  std::vector<std::uint32_t> pixels;  // 0xFFRRGGBB, top row first
};

std::optional<Picture> ReadJpeg(ByteSpan file);
Bytes WriteJpeg(int width, int height, const std::uint32_t* pixels, int quality = 75);  // empty on failure

}  // namespace platform
