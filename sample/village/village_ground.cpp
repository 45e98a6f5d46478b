#include "sample/village/village_ground.h"

#include <algorithm>
#include <cmath>

#include "base/text.h"
#include "platform/jpeg.h"
#include "sample/formats/attr_file.h"
#include "sample/formats/ground_file.h"
#include "sample/formats/picture_file.h"
#include "sample/village/ground_textures.h"
#include "sample/village/village.h"
#include "sample/village/village_cover.h"
#include "sample/village/village_light.h"

namespace {

using village::kCellSize;
using village::Land;

// Collects the light maps; places of equal light share one.
class LightmapMaker {
 public:
  explicit LightmapMaker(std::vector<GndLightmap>& lightmaps) : lightmaps_(lightmaps) {}

  // `light` tells the light at a place between the surface's corners; the outer texels lie just beyond them. A place
  // has the same texel number in the maps of all cells that share it.
  template <class Light>
  std::uint16_t Make(const Vec3 (&corners)[4], int col, int row, Light light) {
    GndLightmap lightmap;
    for (int i = 0; i < 64; ++i) {
      const float u = (static_cast<float>(i % 8) - 0.5f) / 6, v = (static_cast<float>(i / 8) - 0.5f) / 6;
      const Vec3 low = corners[0] + (corners[1] - corners[0]) * u, high = corners[2] + (corners[3] - corners[2]) * u;
      const VillageLight::Light at = light(low + (high - low) * v);
      const float grain = GetGrain(col * 6 + i % 8, row * 6 + i / 8);
      lightmap[i] = Quantize(at.intensity, grain);
      lightmap[64 + i * 3] = Quantize(at.red, grain);
      lightmap[64 + i * 3 + 1] = Quantize(at.green, grain);
      lightmap[64 + i * 3 + 2] = Quantize(at.blue, grain);
    }
    const auto [entry, isNew] = numbers_.try_emplace(lightmap, static_cast<std::uint16_t>(lightmaps_.size()));
    if (isNew) lightmaps_.push_back(lightmap);
    return entry->second;
  }

 private:
  // The game shows 16 steps of light. Grain dissolves their edges, which would stand out as rings around lamps.
  static float GetGrain(int x, int y) {
    const float diagonal = 0.06711056f * static_cast<float>(x) + 0.00583715f * static_cast<float>(y);
    const float spread = 52.9829189f * (diagonal - std::floor(diagonal));
    return spread - std::floor(spread);
  }
  static std::uint8_t Quantize(float value, float grain) {
    return static_cast<std::uint8_t>(std::clamp(static_cast<int>(value / 17 + grain), 0, 15) * 16);
  }

  std::vector<GndLightmap>& lightmaps_;
  std::map<GndLightmap, std::uint16_t> numbers_;
};

// Tints the ground where a cell begins: meadows vary, woods are darker, and water swallows the light.
std::uint32_t GetColor(const Land& land, float x, float z) {
  const float tone = village::Noise(x, z, 125, 121);
  art::Color color = art::Mix(0xFFE6E2D2, 0xFFFFFFF6, tone);
  const float edge = std::max(std::fabs(x), std::fabs(z));
  color = art::Mix(color, 0xFFB9B08E, (edge - land.GetHalfSize() + 100) / 90 * 0.8f);
  return art::Mix(color, 0xFF3C6068, (land.GetHeight(x, z) - village::kWaterLevel + 1) / 9);
}

// Courses of stone lie level all along a wall: beside stairs too, which cut them off.
GndSurface MakeWall(const Land& land, float start, const float (&heights)[4], bool runsBack) {
  GndSurface wall;
  const float top = std::min({heights[0], heights[1], heights[2], heights[3]}), above = land.getWallTop(top);
  for (int i = 0; i < 4; ++i) {
    wall.u[i] = start + (i % 2 == static_cast<int>(runsBack) ? 0 : 0.25f);
    wall.v[i] = std::clamp((heights[i] - above) / (4 * kCellSize), 0.0f, 1.0f);
  }
  return wall;
}

GroundFile MakeGround(const Land& land, VillageCover& cover) {
  GroundFile ground;
  ground.width = ground.height = land.cells;
  ground.zoom = kCellSize;
  LightmapMaker lightmaps(ground.lightmaps);
  const auto add = [&](GndSurface surface, int texture, std::uint16_t lightmap) {
    surface.texture = static_cast<std::int16_t>(texture);
    surface.lightmap = lightmap;
    ground.surfaces.push_back(surface);
    return static_cast<int>(ground.surfaces.size()) - 1;
  };

  for (int row = 0; row < land.cells; ++row) {
    for (int col = 0; col < land.cells; ++col) {
      const float *h = land.GetCellHeights(col, row), x0 = land.ToWorld(static_cast<float>(col)), x1 = x0 + kCellSize;
      const float z0 = land.ToWorld(static_cast<float>(row)), z1 = z0 + kCellSize;
      const VillageLight light(land, (x0 + x1) / 2, (z0 + z1) / 2);
      GndCell& cell = ground.cells.emplace_back();
      std::copy_n(h, 4, cell.height);

      const VillageCover::Part part = cover.Cover(col, row);
      GndSurface top{{part.u0, part.u1, part.u0, part.u1}, {part.v0, part.v0, part.v1, part.v1}};
      top.color = GetColor(land, x0, z0);
      const Vec3 corners[4] = {{x0, h[0], z0}, {x1, h[1], z0}, {x0, h[2], z1}, {x1, h[3], z1}};
      cell.top =
          add(top, part.texture, lightmaps.Make(corners, col, row, [&](const Vec3& place) { return light.At(place); }));

      const auto addWall = [&](const GndSurface& wall, const Vec3(&edges)[4], const Vec3& outward) {
        const auto lightAt = [&](const Vec3& place) { return light.AtWall(place, outward); };
        return add(wall, cover.GetMasonry(), lightmaps.Make(edges, col, row, lightAt));
      };
      if (row + 1 < land.cells) {
        const float* next = land.GetCellHeights(col, row + 1);
        if (next[0] != h[2] || next[1] != h[3]) {
          cell.front = addWall(MakeWall(land, static_cast<float>(col % 4) / 4, {h[2], h[3], next[0], next[1]}, false),
                               {{x0, h[2], z1}, {x1, h[3], z1}, {x0, next[0], z1}, {x1, next[1], z1}},
                               {0, 0, next[0] < h[2] || next[1] < h[3] ? -1.0f : 1.0f});
        }
      }
      if (col + 1 < land.cells) {
        const float* next = land.GetCellHeights(col + 1, row);
        if (next[2] != h[3] || next[0] != h[1]) {
          cell.right = addWall(MakeWall(land, static_cast<float>(row % 4) / 4, {h[3], h[1], next[2], next[0]}, true),
                               {{x1, h[3], z1}, {x1, h[1], z0}, {x1, next[2], z1}, {x1, next[0], z0}},
                               {next[2] < h[3] || next[0] < h[1] ? -1.0f : 1.0f, 0, 0});
        }
      }
    }
  }
  ground.textures = cover.GetTextures();
  return ground;
}

constexpr int kFree = 0, kBlocked = 1, kShallowWater = 3, kCliff = 5;

// On the upper side of a wall, beside which one would fall.
bool IsAtDrop(const Land& land, int ax, int az) {
  const int col = ax / 2, row = az / 2;
  const float* h = land.GetCellHeights(col, row);
  const auto drops = [&](int nextCol, int nextRow, int own, int other) {
    if (nextCol < 0 || nextCol >= land.cells || nextRow < 0 || nextRow >= land.cells) return false;
    return land.GetCellHeights(nextCol, nextRow)[other] - h[own] > 3;
  };
  const bool beside = ax % 2 ? drops(col + 1, row, 1, 0) || drops(col + 1, row, 3, 2)
                             : drops(col - 1, row, 0, 1) || drops(col - 1, row, 2, 3);
  const bool before = az % 2 ? drops(col, row + 1, 2, 0) || drops(col, row + 1, 3, 1)
                             : drops(col, row - 1, 0, 2) || drops(col, row - 1, 1, 3);
  return beside || before;
}

int GetCellType(const Land& land, int ax, int az, const AttrCell& cell) {
  constexpr float kSteep = 4.5f, kDeep = 5;
  const float x = (static_cast<float>(ax) + 0.5f) * 5 - land.GetHalfSize(),
              z = (static_cast<float>(az) + 0.5f) * 5 - land.GetHalfSize();
  const auto [high, low] = std::minmax_element(std::begin(cell.height), std::end(cell.height));
  if (std::max(std::fabs(x), std::fabs(z)) > land.GetHalfSize() - land.border || *low - *high > kSteep) return kBlocked;
  if (IsAtDrop(land, ax, az)) return kCliff;
  for (const auto& house : land.houses) {
    const village::Place place = village::ToHouse(house, x, z);
    if (std::fabs(place.x) < house.width / 2 + 1 && std::fabs(place.z) < house.depth / 2 + 1) return kBlocked;
  }
  if (land.windmill && village::Distance({x, z}, *land.windmill) < village::kWindmillRadius + 1) return kBlocked;
  if (land.well && village::Distance({x, z}, *land.well) < 5) return kBlocked;
  if (land.flag && village::Distance({x, z}, *land.flag) < village::kPlinthRadius) return kBlocked;
  for (const auto& rock : land.rocks) {
    if (village::Distance({x, z}, rock.at) < rock.radius) return kBlocked;
  }
  const float depth = land.GetHeight(x, z) - village::kWaterLevel;
  return depth > kDeep ? kBlocked : depth > 0 ? kShallowWater : kFree;
}

// The cells of the bridge lie on its deck; those beside it are closed by its rails.
void AddBridge(const Land& land, C3dAttr& attr) {
  const village::Bridge& bridge = *land.bridge;
  int x0, z0, x1, z1;
  attr.WorldToCell(bridge.from.x, bridge.from.z - bridge.width / 2, x0, z0);
  attr.WorldToCell(bridge.to.x, bridge.to.z + bridge.width / 2, x1, z1);
  for (int x = x0; x < x1; ++x) {
    float west, east, unused;
    attr.CellToWorld(static_cast<float>(x), 0, west, unused);
    attr.CellToWorld(static_cast<float>(x + 1), 0, east, unused);
    const float low = land.GetBridgeHeight(west), high = land.GetBridgeHeight(east);
    for (int z = z0; z < z1; ++z) attr.m_cells[x + z * attr.m_width] = {{low, high, low, high}, kFree};
    for (int z : {z0 - 1, z1}) attr.SetCellType(kBlocked, x, z);
  }
}

C3dAttr MakeAttr(const Land& land) {
  C3dAttr attr;
  attr.Create(land.cells * 2, land.cells * 2);
  for (int az = 0; az < attr.m_height; ++az) {
    for (int ax = 0; ax < attr.m_width; ++ax) {
      // The middle of a ground cell lies on the edge of its two triangles.
      const float* h = land.GetCellHeights(ax / 2, az / 2);
      const auto height = [h](int x, int z) {
        const float u = static_cast<float>(x) / 2, v = static_cast<float>(z) / 2;
        return x + z <= 2 ? h[0] + u * (h[1] - h[0]) + v * (h[2] - h[0])
                          : h[3] + (1 - u) * (h[2] - h[3]) + (1 - v) * (h[1] - h[3]);
      };
      AttrCell& cell = attr.m_cells[ax + az * attr.m_width];
      for (int i = 0; i < 4; ++i) cell.height[i] = height(ax % 2 + i % 2, az % 2 + i / 2);
      cell.type = GetCellType(land, ax, az, cell);
    }
  }
  if (land.bridge) AddBridge(land, attr);
  const auto block = [&attr](float x, float z) {
    int cellX, cellZ;
    attr.WorldToCell(x, z, cellX, cellZ);
    attr.SetCellType(kBlocked, cellX, cellZ);
  };
  for (const auto& tree : land.trees) block(tree.at.x, tree.at.z);
  for (const auto& lamp : land.lamps) block(lamp.at.x, lamp.at.z);
  for (const auto& gate : land.gates) {
    const float angle = gate.turn * 3.14159265f / 180;
    for (const float post : {-village::kGateRadius, village::kGateRadius}) {
      block(gate.at.x + post * std::cos(angle), gate.at.z - post * std::sin(angle));
    }
  }
  for (const auto& fence : land.fences) {
    for (std::size_t i = 1; i < fence.size(); ++i) {
      const village::Place &from = fence[i - 1], &to = fence[i];
      const float steps = std::ceil(std::hypot(to.x - from.x, to.z - from.z) / 2);
      for (float step = 0; step <= steps; ++step) {
        block(from.x + (to.x - from.x) * step / steps, from.z + (to.z - from.z) * step / steps);
      }
    }
  }
  return attr;
}

}  // namespace

C3dAttr MakeVillageAttr() { return MakeAttr(village::Village()); }
C3dAttr MakeMeadowAttr() { return MakeAttr(village::Meadow()); }

void AddGrounds(SampleFiles& files) {
  for (const Land* land : {&village::Village(), &village::Meadow()}) {
    VillageCover cover(*land);
    files.Add(land->name + ".gnd", WriteGround(MakeGround(*land, cover)));
    files.Add(land->name + ".gat", WriteAttr(MakeAttr(*land)));
    cover.AddPictures(files);
  }
  files.Add("texture\\grid.tga", WriteTga(art::PaintCellMark()));
  for (int frame = 0; frame < 32; ++frame) {
    const art::Tile water = art::PaintWater(frame);
    files.Add(FormatToString("texture\\워터\\water0%02d.jpg", frame),
              platform::WriteJpeg(water.Size(), water.Size(), water.Pixels().data(), 85));
  }
}
