#include "sample/village_cover.h"

#include <algorithm>

#include "platform/jpeg.h"
#include "sample/ground_textures.h"
#include "sample/village.h"

namespace {

using art::Color;

constexpr float kEdge = 4;  // how far grass and road reach into each other

// What covers the grass, one upon the other, by the distance from its edge.
struct Layer {
  int kind;
  float (*distance)(float x, float z);
  float grow;
};

}  // namespace

VillageCover::VillageCover() {
  const art::Tile meadow = art::PaintGrass(21);
  tiles_ = {meadow,           art::PaintFlowers(meadow), art::PaintEarth(),  art::PaintCobbles(),
            art::PaintSand(), art::PaintField(),         art::PaintStairs(), art::PaintMasonry()};
}

VillageCover::Part VillageCover::Cover(int col, int row) {
  static constexpr Layer kLayers[] = {{kSand, village::DistanceToPond, 16},
                                      {kField, village::DistanceToField, 0},
                                      {kEarth, village::DistanceToRoad, 9},
                                      {kCobbles, village::DistanceToGreen, 0}};
  constexpr int kSteps = 8;  // distances are taken at some places and spread over the cell
  const float left = static_cast<float>(col - village::kCells / 2) * village::kCellSize;
  const float south = static_cast<float>(row - village::kCells / 2) * village::kCellSize;
  float inside[std::size(kLayers)][kSteps + 1][kSteps + 1];
  int kind = (col / 4 * 7 + row / 4 * 5) % 6 < 2 ? kMeadow : kGrass;
  bool isMixed = false;
  for (std::size_t layer = 0; layer < std::size(kLayers); ++layer) {
    float low = 1e9f, high = -1e9f;
    for (int j = 0; j <= kSteps; ++j) {
      for (int i = 0; i <= kSteps; ++i) {
        const float x = left + static_cast<float>(i) * village::kCellSize / kSteps;
        const float z = south + static_cast<float>(j) * village::kCellSize / kSteps;
        const float value = kLayers[layer].grow - kLayers[layer].distance(x, z);
        inside[layer][j][i] = value;
        low = std::min(low, value), high = std::max(high, value);
      }
    }
    if (low > kEdge / 2) {
      kind = kLayers[layer].kind;
      isMixed = false;
    } else if (high > -kEdge / 2) {
      isMixed = true;
    }
  }
  if (village::IsStairs(col, row)) kind = kStairs, isMixed = false;
  if (!isMixed) {
    const float u = static_cast<float>(col % 4) / 4, v = 1 - static_cast<float>(row % 4) / 4;
    return {kind, u, v, u + 0.25f, v - 0.25f};
  }

  static const art::NoiseField fringe(art::kGroundTileSize, 32, 5, 111, 0.7f);
  const int number = ownCount_++ % 64;
  if (number == 0) sheets_.emplace_back(kSheetSize, 0xFF56762C);
  art::Tile& sheet = sheets_.back();
  const int sheetX = number % 8 * kCellPixels, sheetY = number / 8 * kCellPixels;
  for (int y = 0; y < kCellPixels; ++y) {
    // The first and last texels lie on the cell's edges, where the neighbour has the same ones.
    const float down = static_cast<float>(y) / (kCellPixels - 1), z = (1 - down) * kSteps;
    const int tileY = static_cast<int>((static_cast<float>(3 - row % 4) + down) * kCellPixels);
    const int j = std::min(static_cast<int>(z), kSteps - 1);
    for (int x = 0; x < kCellPixels; ++x) {
      const float along = static_cast<float>(x) / (kCellPixels - 1), step = along * kSteps;
      const int tileX = static_cast<int>((static_cast<float>(col % 4) + along) * kCellPixels);
      const int i = std::min(static_cast<int>(step), kSteps - 1);
      const float tx = step - static_cast<float>(i), tz = z - static_cast<float>(j);
      const float wobble = (fringe(tileX, tileY) - 0.5f) * kEdge;
      Color color = tiles_[kind](tileX, tileY);
      for (std::size_t layer = 0; layer < std::size(kLayers); ++layer) {
        const auto& d = inside[layer];
        const float low = d[j][i] + (d[j][i + 1] - d[j][i]) * tx;
        const float high = d[j + 1][i] + (d[j + 1][i + 1] - d[j + 1][i]) * tx;
        const float cover = std::clamp(low + (high - low) * tz + wobble + 0.5f, 0.0f, 1.0f);
        if (cover > 0) color = art::Mix(color, tiles_[kLayers[layer].kind](tileX, tileY), cover);
      }
      sheet.At(sheetX + x, sheetY + y) = color;
    }
  }
  constexpr float kTexel = 1.0f / kSheetSize;
  const float u = (static_cast<float>(sheetX) + 0.5f) * kTexel, v = (static_cast<float>(sheetY) + 0.5f) * kTexel;
  constexpr float kSpan = (kCellPixels - 1) * kTexel;
  return {kKinds + static_cast<int>(sheets_.size()) - 1, u, v + kSpan, u + kSpan, v};
}

std::vector<std::string> VillageCover::GetTextures() const {
  std::vector<std::string> names;
  for (const char* name : {"grass", "meadow", "earth", "cobbles", "sand", "field", "stairs", "masonry"}) {
    names.push_back(std::string("village\\") + name + ".jpg");
  }
  for (std::size_t i = 0; i < sheets_.size(); ++i) names.push_back("village\\ground" + std::to_string(i) + ".jpg");
  return names;
}

void VillageCover::AddPictures(SampleFiles& files) const {
  const std::vector<std::string> names = GetTextures();
  for (std::size_t i = 0; i < names.size(); ++i) {
    const art::Tile& tile = i < kKinds ? tiles_[i] : sheets_[i - kKinds];
    files.Add("data\\texture\\" + names[i], platform::WriteJpeg(tile.Size(), tile.Size(), tile.Pixels().data(), 88));
  }
}
