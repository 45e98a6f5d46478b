#include "res/zero_runs.h"

#include <algorithm>

Bytes EncodeZeroRuns(ByteSpan pixels) {
  constexpr std::ptrdiff_t kLongest = 255;
  Bytes code;
  code.reserve(pixels.size() / 2);
  for (auto at = pixels.begin(); at != pixels.end();) {
    if (*at != 0) {
      code.push_back(*at++);
      continue;
    }
    const auto limit = at + std::min(kLongest, pixels.end() - at);
    const auto end = std::find_if(at, limit, [](std::uint8_t pixel) { return pixel != 0; });
    code.push_back(0);
    code.push_back(static_cast<std::uint8_t>(end - at));
    at = end;
  }
  return code;
}

Bytes DecodeZeroRuns(ByteSpan code, std::size_t pixelCount) {
  Bytes pixels(pixelCount);
  std::size_t out = 0;
  for (std::size_t i = 0; i < code.size() && out < pixelCount; ++i) {
    if (code[i] != 0) {
      pixels[out++] = code[i];
    } else {
      const int length = ++i < code.size() ? code[i] : 0;
      out += std::max(length, 1);
    }
  }
  return pixels;
}
