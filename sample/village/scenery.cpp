#include "sample/village/scenery.h"

#include <algorithm>
#include <cmath>

#include "sample/paint/tile.h"

namespace art {
namespace {

constexpr int kTile = 512, kRidges = 5;
constexpr float kHorizon = 0.66f;  // where the water begins
constexpr Color kWindow = 0xFFFFD27A;

float At(const NoiseField& noise, float x, float y) { return noise(static_cast<int>(x), static_cast<int>(y)); }

float GetStarlight(int x, int y) {
  std::uint32_t h = static_cast<std::uint32_t>(x) * 374761393u + static_cast<std::uint32_t>(y) * 668265263u;
  h = (h ^ h >> 13) * 1274126177u;
  return (h >> 8) % 700 == 0 ? 0.3f + static_cast<float>(h & 0xFF) / 400 : 0;
}

class Painter {
 public:
  Painter(const Scene& scene, int width, int height)
      : scene_(scene),
        width_(width),
        height_(height),
        shore_(static_cast<int>(static_cast<float>(height) * kHorizon)),
        rough_(kTile, 128, 7, scene.seed, 0.5f),
        clouds_(kTile, 256, 6, scene.seed + 50, 0.55f),
        picture_(width, height) {}

  Canvas Paint() {
    PaintSky();
    for (int i = 0; i < kRidges; ++i) PaintRidge(i);
    PaintWater();
    return std::move(picture_);
  }

 private:
  float Height() const { return static_cast<float>(height_); }

  void PaintSky() {
    const float sunX = scene_.sun.x * static_cast<float>(width_), sunY = scene_.sun.y * Height();
    for (int y = 0; y < shore_; ++y) {
      const float low = static_cast<float>(y) / static_cast<float>(shore_);
      for (int x = 0; x < width_; ++x) {
        const float distance = std::hypot(static_cast<float>(x) - sunX, static_cast<float>(y) - sunY);
        Color color = Mix(scene_.skyTop, scene_.skyLow, low * low);
        if (scene_.hasStars) color = Mix(color, kWhite, GetStarlight(x, y) * (1 - low));
        color = Mix(color, scene_.light, 0.55f * std::exp(-distance / (scene_.sunSize * 5)));
        const float disc = std::clamp(scene_.sunSize - distance, 0.0f, 1.0f);
        color = Mix(color, Mix(scene_.light, kWhite, 0.6f), disc);
        // Clouds lie in flat banks and catch the light from below.
        const float cloud = std::clamp((At(clouds_, x * 0.8f, y * 3.0f) - 0.52f) * 3, 0.0f, 1.0f);
        const Color bank = Mix(Mix(scene_.skyLow, kWhite, 0.25f), scene_.light, std::exp(-distance / 220));
        picture_.Set(x, y, Mix(color, bank, cloud * (0.25f + 0.5f * low)));
      }
    }
  }

  // The near ridges are lower and carry trees; the far ones are mountains in the haze.
  void PaintRidge(int ridge) {
    const float nearness = static_cast<float>(ridge + 1) / kRidges;
    const float base = static_cast<float>(shore_) - (1 - nearness) * 0.10f * Height();
    const float rise = (0.40f - 0.27f * nearness) * Height();
    const Color land = Mix(scene_.skyLow, scene_.land, 0.25f + 0.75f * nearness * nearness);
    for (int x = 0; x < width_; ++x) {
      const float place = static_cast<float>(x) * (0.35f + 0.3f * nearness) + static_cast<float>(ridge) * 211;
      float top = base - rise * std::pow(At(rough_, place, 37.0f * static_cast<float>(ridge)), 1.3f);
      const bool isSnowy = scene_.hasSnow || ridge < 2;
      const float snowLine = top + 0.05f * Height() * At(rough_, x * 5.0f, 400) * (ridge < 2 ? 1.2f : 0.5f);
      if (ridge >= 3) top -= TreeTop(x, ridge);
      for (int y = std::max(0, static_cast<int>(top)); y < shore_; ++y) {
        const float depth = (static_cast<float>(y) - top) / Height();
        const float grain = At(rough_, x * 3.0f, y * 3.0f) - 0.5f;
        Color color = Shade(land, std::clamp(0.10f - depth * 0.9f + grain * 0.16f, -0.6f, 0.3f));
        if (isSnowy && static_cast<float>(y) < snowLine) color = Mix(color, Mix(kWhite, scene_.skyLow, 0.25f), 0.75f);
        const float edge = std::clamp(static_cast<float>(y) + 1 - top, 0.0f, 1.0f);
        picture_.Set(x, y, Mix(picture_.Get(x, y), color, edge));
      }
    }
    if (ridge == kRidges - 1 && scene_.hasWindows) PaintHouses();
  }

  // Conifers side by side, each with its own height.
  float TreeTop(int x, int ridge) const {
    const int wide = ridge == 3 ? 7 : 13, tree = x / wide;
    const float size = At(rough_, tree * 97.0f, ridge * 131.0f);
    if (size < 0.42f) return 0;
    const float middle =
        std::abs(static_cast<float>(x % wide) - static_cast<float>(wide) / 2) * 2 / static_cast<float>(wide);
    return size * static_cast<float>(wide) * 2.4f * (1 - middle);
  }

  void PaintHouses() {
    const Color wall = Mix(scene_.land, 0xFF4A3A44, 0.5f), roof = Shade(wall, -0.35f);
    for (int i = 0; i < 9; ++i) {
      const float x = static_cast<float>(width_) * (0.12f + 0.055f * static_cast<float>(i)) + 9.0f * (i % 3);
      const float size = 11 + 4.0f * (i * 5 % 3), y = static_cast<float>(shore_) - 7.0f * (i * 7 % 4) - size;
      picture_.Fill(Block(x, y, size * 1.3f, size), wall)
          .Fill(Polygon({{x - 2, y}, {x + size * 0.65f, y - size * 0.8f}, {x + size * 1.3f + 2, y}}), roof)
          .Fill(Circle(x + size * 0.65f, y + size * 0.5f, size), Fade(kWindow, 0.12f), size)
          .Fill(Block(x + size * 0.2f, y + size * 0.35f, 3, 3.4f), kWindow)
          .Fill(Block(x + size * 0.8f, y + size * 0.35f, 3, 3.4f), kWindow);
    }
  }

  // The picture upside down, broken by waves that grow towards the front.
  void PaintWater() {
    for (int y = shore_; y < height_; ++y) {
      const float front = static_cast<float>(y - shore_) / static_cast<float>(height_ - shore_);
      for (int x = 0; x < width_; ++x) {
        const float wave = At(rough_, x * (1.2f - 0.7f * front), y * (9 - 6 * front)) - 0.5f;
        const int from = shore_ - 1 - static_cast<int>(static_cast<float>(y - shore_) * 1.7f + wave * 26 * front);
        const int side = x + static_cast<int>(wave * 14 * front);
        const Color mirrored = picture_.Get(std::clamp(side, 0, width_ - 1), std::clamp(from, 0, shore_ - 1));
        const Color color = Mix(Shade(mirrored, -0.18f), Mix(scene_.skyTop, kBlack, 0.35f), 0.2f + 0.45f * front);
        picture_.Set(x, y, Mix(color, scene_.light, std::clamp((wave - 0.2f) * 1.1f, 0.0f, 0.25f)));
      }
    }
  }

  const Scene& scene_;
  int width_, height_, shore_;
  NoiseField rough_, clouds_;
  Canvas picture_;
};

}  // namespace

Canvas PaintScenery(const Scene& scene, int width, int height) { return Painter(scene, width, height).Paint(); }

}  // namespace art
