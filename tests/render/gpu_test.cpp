#include "platform/gpu.h"

#include <gtest/gtest.h>

#include <array>
#include <memory>

#include "render/screen.h"
#include "render/stage_modes.h"

namespace {

using platform::GpuDraw;
using platform::GpuState;
using platform::GpuTexture;
using platform::GpuVertex;

using GpuTest = ScreenTest;

constexpr std::uint32_t kQuadIndices[] = {0, 1, 2, 2, 1, 3};

std::array<GpuVertex, 4> MakeQuad(float x, float y, float width, float height, std::uint32_t color = 0xFFFFFFFF) {
  std::array<GpuVertex, 4> quad;
  for (int i = 0; i < 4; ++i) {
    const float right = i & 1, bottom = i >> 1;
    quad[i] = {x + right * width, y + bottom * height, 0.5f, 1, color, 0xFF000000, right, bottom, right, bottom};
  }
  return quad;
}

std::unique_ptr<GpuTexture> MakeTexture(int width, int height, const std::uint32_t* pixels) {
  auto texture = std::make_unique<GpuTexture>(width, height, platform::TexelFormat::Argb8888, false);
  texture->Upload(pixels, {0, 0, width, height});
  return texture;
}

void Draw(const std::array<GpuVertex, 4>& quad, const GpuState& state, GpuTexture* first = nullptr,
          GpuTexture* second = nullptr) {
  const GpuDraw draw{state, {first, second}, 0, 6};
  platform::DrawTriangles(quad, kQuadIndices, {&draw, 1});
}

std::uint32_t Noise(int x, int y) { return (x * 2654435761u ^ y * 40503u) * 2246822519u >> 8 | 0xFF000000; }

TEST_F(GpuTest, CopiesAPictureTexelByTexel) {
  constexpr int kSize = 256;
  std::vector<std::uint32_t> picture(kSize * kSize);
  for (int i = 0; i < kSize * kSize; ++i) picture[i] = Noise(i % kSize, i / kSize);
  const auto texture = MakeTexture(kSize, kSize, picture.data());
  // Whole coordinates lie at pixel centres, so they need texture coordinates at texel centres; half ones lie between.
  for (const float part : {0.f, 0.5f}) {
    for (const auto& [left, top] : {std::pair{0, 0}, {37, 111}, {383, 223}}) {
      auto quad = MakeQuad(left + part, top + part, kSize, kSize);
      for (GpuVertex& vertex : quad) {
        vertex.u0 += (0.5f - part) / kSize;
        vertex.v0 += (0.5f - part) / kSize;
        vertex.rhw = 0.99999f;
      }
      const int first = part > 0;
      platform::ClearFrame(Argb(0));
      Draw(quad, {.setup = GetStageMode(0)}, texture.get());
      ReadScreen();
      int wrong = 0;
      for (int y = 0; y < kHeight; ++y) {
        for (int x = 0; x < kWidth; ++x) {
          const int column = x - left - first, row = y - top - first;
          const bool isInside = column >= 0 && column < kSize && row >= 0 && row < kSize;
          const std::uint32_t expected = isInside ? picture[row * kSize + column] & 0xFFFFFF : 0;
          wrong += PixelAt(x, y) != expected;
        }
      }
      EXPECT_EQ(wrong, 0) << left << "," << top << " plus " << part;
    }
  }
}

}  // namespace
