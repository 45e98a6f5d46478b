#include "platform/gpu/gpu.h"

#include <SDL.h>
#include <epoxy/gl.h>
#include <gtest/gtest.h>

#include <array>
#include <cstdlib>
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

// Drivers differ in whose a pixel is whose centre lies on an edge.
struct GpuDriverTest : ScreenTest, testing::WithParamInterface<const char*> {
  void SetUp() override {
    setenv("GALLIUM_DRIVER", GetParam(), 1);
    ScreenTest::SetUp();
  }
};
INSTANTIATE_TEST_SUITE_P(Drivers, GpuDriverTest, testing::Values("llvmpipe", "softpipe"));

TEST_P(GpuDriverTest, CopiesAPictureTexelByTexel) {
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

// Both textures and the vertex colour are plain, so each set-up gives one colour and one alpha.
TEST_F(GpuTest, JoinsTexturesAndVertexColorAsTheStageModeSays) {
  constexpr std::uint32_t kFirst = 0x80604020, kSecond = 0x40C08050, kVertex = 0xC050E0A0;
  constexpr std::uint32_t kExpected[kStageModeCount] = {
      0x601E3814, 0x801E3814, 0x801E3814, 0xC0B0FFC0, 0xC0589060, 0x40171C06, 0x400C5460, 0x40181008,
      0x40DEB864, 0x40474A23, 0x40986E41, 0x40DEB864, 0x405DB7C3, 0x4085803C, 0x402D380D, 0x405F3900};
  const auto first = MakeTexture(1, 1, &kFirst), second = MakeTexture(1, 1, &kSecond);
  platform::ClearFrame(Argb(0xFFFFFFFF));
  for (int mode = 0; mode < kStageModeCount; ++mode) {
    const GpuState state{.setup = GetStageMode(mode)};
    Draw(MakeQuad(mode * 10, 0, 4, 4, kVertex), state, first.get(), second.get());
    // White times the alpha.
    const GpuState alphaState{.setup = GetStageMode(mode), .srcBlend = kBlendZero, .destBlend = kBlendSrcAlpha};
    Draw(MakeQuad(mode * 10, 10, 4, 4, kVertex), alphaState, first.get(), second.get());
  }
  ReadScreen();
  for (int mode = 0; mode < kStageModeCount; ++mode) {
    const std::uint32_t color = PixelAt(mode * 10 + 2, 2), alpha = PixelAt(mode * 10 + 2, 12);
    EXPECT_TRUE(IsNear(color, kExpected[mode])) << mode << ": " << std::hex << color;
    EXPECT_TRUE(IsNear(alpha, (kExpected[mode] >> 24) * 0x010101)) << mode << ": alpha " << std::hex << alpha;
  }
}

TEST_F(GpuTest, BlendsByAnyPairOfFactors) {
  constexpr std::uint32_t kSource = 0x80A060FF, kFrame = 0xFF40C020;
  // Source and frame, each times its factor.
  constexpr std::uint32_t kSourceParts[] = {0x000000, 0xA060FF, 0x6424FF, 0x3C3C00, 0x503080, 0x50307F,
                                            0xA060FF, 0x000000, 0x284820, 0x7818DF, 0x000000};
  constexpr std::uint32_t kFrameParts[] = {0x000000, 0x40C020, 0x284820, 0x187800, 0x206010, 0x206010,
                                           0x40C020, 0x000000, 0x109104, 0x302F1C, 0x000000};
  const auto add = [](std::uint32_t a, std::uint32_t b) {
    std::uint32_t sum = 0;
    for (int shift = 0; shift < 24; shift += 8) {
      sum |= std::min(0xFFu, (a >> shift & 0xFF) + (b >> shift & 0xFF)) << shift;
    }
    return sum;
  };
  platform::ClearFrame(Argb(kFrame));
  for (int source = 1; source <= 11; ++source) {
    for (int dest = 1; dest <= 11; ++dest) {
      const auto srcBlend = static_cast<BlendFactor>(source), destBlend = static_cast<BlendFactor>(dest);
      Draw(MakeQuad(source * 10, dest * 10, 4, 4, kSource), {.srcBlend = srcBlend, .destBlend = destBlend});
    }
  }
  ReadScreen();
  for (int source = 1; source <= 11; ++source) {
    for (int dest = 1; dest <= 11; ++dest) {
      const std::uint32_t expected = add(kSourceParts[source - 1], kFrameParts[dest - 1]);
      const std::uint32_t pixel = PixelAt(source * 10 + 1, dest * 10 + 1);
      EXPECT_TRUE(IsNear(pixel, expected)) << source << "," << dest << ": " << std::hex << pixel << " " << expected;
    }
  }
}

TEST_F(GpuTest, DrawsOnlyWhatPassesDepthAlphaAndCulling) {
  struct Case {
    const char* what;
    GpuState state;
    float depth;
    std::uint32_t color;
    bool isMirrored, isDrawn;
  };
  const Case cases[] = {
      {"equal depth", {.hasDepthTest = true}, 0.5f, 0xFFFFFFFF, false, true},
      {"behind", {.hasDepthTest = true}, 0.51f, 0xFFFFFFFF, false, false},
      {"behind without the test", {}, 0.51f, 0xFFFFFFFF, false, true},
      {"beyond the farthest depth", {}, 1.5f, 0xFFFFFFFF, false, true},
      {"just enough alpha", {.alphaRef = 207}, 0, 0xCFFFFFFF, false, true},
      {"too little alpha", {.alphaRef = 207}, 0, 0xCEFFFFFF, false, false},
      {"clockwise", {.cullsClockwise = true}, 0, 0xFFFFFFFF, false, false},
      {"counter-clockwise", {.cullsClockwise = true}, 0, 0xFFFFFFFF, true, true},
  };
  for (const Case& c : cases) {
    platform::ClearFrame(Argb(0));
    Draw(MakeQuad(0, 0, 20, 20, 0xFF000000), {.hasDepthTest = true, .hasDepthWrite = true});
    auto quad = c.isMirrored ? MakeQuad(10, 0, -10, 10, c.color) : MakeQuad(0, 0, 10, 10, c.color);
    for (GpuVertex& vertex : quad) vertex.z = c.depth;
    Draw(quad, c.state);
    ReadScreen();
    EXPECT_EQ(PixelAt(5, 5) != 0, c.isDrawn) << c.what;
  }
}

TEST_F(GpuTest, FogHidesWhatIsFar) {
  platform::SetFogColor(Argb(0xFF0000FF));
  auto quad = MakeQuad(0, 0, 10, 10, 0xFFFF0000);
  for (GpuVertex& vertex : quad) vertex.fog = 0x40FFFFFF;
  Draw(quad, {.hasFog = true});
  ReadScreen();
  EXPECT_TRUE(IsNear(PixelAt(5, 5), 0x4000BF));
}

// One state for all, and yet the second needs another program, and the third the first one's again.
TEST_F(GpuTest, DrawsOfOneCallKeepTheirOwnTextures) {
  constexpr std::uint32_t kRed = 0xFFFF0000, kGreen = 0xFF00FF00;
  const auto red = MakeTexture(1, 1, &kRed);
  const GpuState state{.setup = GetStageMode(0)};
  std::vector<GpuVertex> vertices;
  std::vector<std::uint32_t> indices;
  std::vector<GpuDraw> draws;
  for (GpuTexture* texture : {red.get(), static_cast<GpuTexture*>(nullptr), red.get()}) {
    const auto first = static_cast<std::uint32_t>(vertices.size());
    const auto quad = MakeQuad(static_cast<float>(draws.size()) * 10, 0, 10, 10, texture ? 0xFFFFFFFF : kGreen);
    vertices.insert(vertices.end(), quad.begin(), quad.end());
    draws.push_back({state, {texture, nullptr}, static_cast<std::uint32_t>(indices.size()), 6});
    for (const std::uint32_t index : kQuadIndices) indices.push_back(first + index);
  }
  platform::DrawTriangles(vertices, indices, draws);
  ReadScreen();
  EXPECT_EQ(PixelAt(5, 5), kRed & 0xFFFFFF);
  EXPECT_EQ(PixelAt(15, 5), kGreen & 0xFFFFFF);
  EXPECT_EQ(PixelAt(25, 5), kRed & 0xFFFFFF);
}

TEST_F(GpuTest, SavesRestoresReadsAndWritesTheFrame) {
  std::vector<std::uint32_t> picture(kWidth * kHeight), back(kWidth * kHeight);
  for (std::size_t i = 0; i < picture.size(); ++i) picture[i] = Noise(i % kWidth, i / kWidth);
  platform::WriteFrame(picture.data());
  platform::SaveFrame();
  platform::ClearFrame(Argb(0xFF123456));
  platform::ReadFrame(back.data());
  EXPECT_EQ(back[kWidth + 1], 0xFF123456);
  platform::RestoreFrame();
  platform::ReadFrame(back.data());
  EXPECT_EQ(picture, back);
}

// As a player's settings of the driver may have it for each window.
struct SmoothedWindowTest : ScreenTest {
  void SetUp() override {
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);  // which forgets these
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, 1);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, 4);
    ScreenTest::SetUp();
  }
};

TEST_F(SmoothedWindowTest, ShowsTheFrameInAnySize) {
  constexpr std::uint32_t kTop = 0xFF3366CC, kBottom = 0xFFCC6633, kBox = 0xFF11AA22;
  std::vector<std::uint32_t> picture(kWidth * kHeight, kTop), box(20 * 10, kBox);
  std::fill(picture.begin() + kWidth * kHeight / 2, picture.end(), kBottom);
  platform::WriteFrame(picture.data());
  for (const Rect& place : {Rect{0, 0, kWidth, kHeight}, Rect{80, 60, 560, 420}}) {
    platform::ShowFrame(place);
    platform::ShowPicture({310, 235, 330, 245}, box.data());
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    GLint samples = 0;
    glGetIntegerv(GL_SAMPLES, &samples);
    EXPECT_EQ(samples, 4);
    const auto getPixel = [](int x, int y) {
      std::uint32_t pixel = 0;
      glReadPixels(x, kHeight - 1 - y, 1, 1, GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV, &pixel);
      return pixel;
    };
    EXPECT_EQ(getPixel(place.left, place.top), kTop);
    EXPECT_EQ(getPixel(place.right - 1, place.bottom - 1), kBottom);
    EXPECT_EQ(getPixel(310, 235), kBox);
    EXPECT_EQ(getPixel(309, 235), kTop);
  }
}

}  // namespace
