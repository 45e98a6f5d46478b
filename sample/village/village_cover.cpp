#include "sample/village/village_cover.h"

#include <algorithm>

#include "platform/jpeg.h"
#include "sample/village/ground_textures.h"

namespace {

using art::Color;

constexpr float kEdge = 4;  // how far grass and road reach into each other
constexpr int kSteps = 8;   // places along a cell where distances are taken; between them they are spread evenly

// A layer of which only a part lies in the cell.
struct PartLayer {
  int kind;
  float inside[kSteps + 1][kSteps + 1];  // units from the layer's edge, by z and x

  float At(float x, float z) const {  // from 0 to 1 over the cell
    const float stepX = x * kSteps, stepZ = z * kSteps;
    const int i = std::min(static_cast<int>(stepX), kSteps - 1), j = std::min(static_cast<int>(stepZ), kSteps - 1);
    const float tx = stepX - static_cast<float>(i), tz = stepZ - static_cast<float>(j);
    const float low = inside[j][i] + (inside[j][i + 1] - inside[j][i]) * tx;
    const float high = inside[j + 1][i] + (inside[j + 1][i + 1] - inside[j + 1][i]) * tx;
    return low + (high - low) * tz;
  }
};

}  // namespace

const std::vector<art::Tile>& VillageCover::GetTiles() {
  static const art::Tile grass = art::PaintGrass(21);
  static const std::vector<art::Tile> tiles = {grass,
                                               art::PaintFlowers(grass),
                                               art::PaintEarth(),
                                               art::PaintCobbles(),
                                               art::PaintSand(),
                                               art::PaintField(),
                                               art::PaintStairs(),
                                               art::PaintMasonry()};
  return tiles;
}

VillageCover::Part VillageCover::Cover(int col, int row) {
  // What covers the grass, one upon the other.
  const struct {
    int kind;
    float (*distance)(float x, float z);
    float grow;
  } layers[] = {{kField, land_.toField, 0},
                {kEarth, land_.toRoad, 9},
                {kCobbles, land_.toPavement, 0},
                {kSand, land_.toPond, 16}};

  int kind = (col / 4 * 7 + row / 4 * 5) % 6 < land_.flowers ? kMeadow : kGrass;
  std::vector<PartLayer> parts;
  for (const auto& layer : layers) {
    const auto getInside = [&](float x, float z) {
      return layer.grow -
             layer.distance(land_.ToWorld(static_cast<float>(col) + x), land_.ToWorld(static_cast<float>(row) + z));
    };
    if (getInside(0.5f, 0.5f) < -2 * village::kCellSize) continue;
    PartLayer part{layer.kind, {}};
    float low = 1e9f, high = -1e9f;
    for (int j = 0; j <= kSteps; ++j) {
      for (int i = 0; i <= kSteps; ++i) {
        const float value = getInside(static_cast<float>(i) / kSteps, static_cast<float>(j) / kSteps);
        part.inside[j][i] = value;
        low = std::min(low, value);
        high = std::max(high, value);
      }
    }
    if (low > kEdge / 2) {
      kind = layer.kind;
      parts.clear();
    } else if (high > -kEdge / 2) {
      parts.push_back(part);
    }
  }
  if (land_.isStairs(col, row)) {
    kind = kStairs;
    parts.clear();
  }
  if (parts.empty()) {
    const float u = static_cast<float>(col % 4) / 4, v = 1 - static_cast<float>(row % 4) / 4;
    return {kind, u, v, u + 0.25f, v - 0.25f};
  }

  const int number = ownCount_++ % 64;
  if (number == 0) sheets_.emplace_back(kSheetSize, 0xFF56762C);
  art::Tile& sheet = sheets_.back();
  const int sheetX = number % 8 * kCellPixels, sheetY = number / 8 * kCellPixels;
  static const art::NoiseField fringe(art::kGroundTileSize, 32, 5, 111, 0.7f);
  for (int y = 0; y < kCellPixels; ++y) {
    // The first and last texels lie on the cell's edges, where the neighbour has the same ones.
    const float down = static_cast<float>(y) / (kCellPixels - 1);
    const int tileY = static_cast<int>((static_cast<float>(3 - row % 4) + down) * kCellPixels);
    for (int x = 0; x < kCellPixels; ++x) {
      const float along = static_cast<float>(x) / (kCellPixels - 1);
      const int tileX = static_cast<int>((static_cast<float>(col % 4) + along) * kCellPixels);
      const float wobble = (fringe(tileX, tileY) - 0.5f) * kEdge + 0.5f;
      Color color = tiles_[kind](tileX, tileY);
      for (const PartLayer& part : parts) {
        const float cover = part.At(along, 1 - down) + wobble;
        if (cover > 0) color = art::Over(color, tiles_[part.kind](tileX, tileY), cover);
      }
      sheet.At(sheetX + x, sheetY + y) = color;
    }
  }
  constexpr float kTexel = 1.0f / kSheetSize, kSpan = (kCellPixels - 1) * kTexel;
  const float u = (static_cast<float>(sheetX) + 0.5f) * kTexel, v = (static_cast<float>(sheetY) + 0.5f) * kTexel;
  return {kKinds + static_cast<int>(sheets_.size()) - 1, u, v + kSpan, u + kSpan, v};
}

std::vector<std::string> VillageCover::GetTextures() const {
  std::vector<std::string> names;
  for (const char* name : {"grass", "meadow", "earth", "cobbles", "sand", "field", "stairs", "masonry"}) {
    names.push_back(std::string("village\\") + name + ".jpg");
  }
  for (std::size_t i = 0; i < sheets_.size(); ++i)
    names.push_back("village\\" + land_.name + std::to_string(i) + ".jpg");
  return names;
}

void VillageCover::AddPictures(SampleFiles& files) const {
  const std::vector<std::string> names = GetTextures();
  for (std::size_t i = 0; i < names.size(); ++i) {
    if (files.archived.contains("texture\\" + names[i])) continue;  // maps share the tiles
    const art::Tile& tile = i < kKinds ? tiles_[i] : sheets_[i - kKinds];
    files.Add("texture\\" + names[i], platform::WriteJpeg(tile.Size(), tile.Size(), tile.Pixels().data(), 88));
  }
}
