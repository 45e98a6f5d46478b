#include "sample/village/ground_textures.h"

#include <algorithm>
#include <cmath>

namespace art {
namespace {

constexpr int kSize = kGroundTileSize;
constexpr float kTurn = 6.2831853f;

// Numbers from 0 to 1, the same in each run.
class Dice {
 public:
  explicit Dice(std::uint32_t seed) : state_(seed * 747796405u + 12345) {}
  float operator()() {
    state_ = state_ * 1664525 + 1013904223;
    return static_cast<float>(state_ >> 8) / 16777216;
  }
  int Pixel() { return static_cast<int>((*this)() * kSize); }

 private:
  std::uint32_t state_;
};

template <class Function>  // (x, y) -> colour
Tile Painted(Function color) {
  Tile tile(kSize);
  for (int y = 0; y < kSize; ++y) {
    for (int x = 0; x < kSize; ++x) tile.At(x, y) = color(x, y);
  }
  return tile;
}

// A blade of grass from its root up, lighter towards the tip.
void DrawBlade(Tile& tile, int x, int y, float length, float lean, Color color) {
  for (float way = 0; way < length; ++way) {
    const float part = way / length;
    const int px = x + static_cast<int>(lean * part * part * length), py = y - static_cast<int>(way);
    tile.Blend(px, py, Shade(color, part * 0.3f - 0.12f), 0.85f - part * 0.3f);
  }
}

// A stone lit from the top left, with its shadow.
void DrawPebble(Tile& tile, int x, int y, float radius, float flat, Color color) {
  const int reach = static_cast<int>(radius) + 2;
  for (int dy = -reach; dy <= reach; ++dy) {
    for (int dx = -reach; dx <= reach; ++dx) {
      const float fx = static_cast<float>(dx), fy = static_cast<float>(dy) / flat;
      const float shadow = radius + 1 - std::hypot(fx - 1.2f, fy - 1.6f);
      const float inside = radius - std::hypot(fx, fy);
      if (shadow > 0) tile.Blend(x + dx, y + dy, 0xFF2A2018, std::min(shadow, 1.0f) * 0.4f);
      if (inside > 0) tile.Blend(x + dx, y + dy, Shade(color, -(fx + fy) / radius * 0.3f), std::min(inside, 1.0f));
    }
  }
}

void DrawFlower(Tile& tile, int x, int y, Color petals, Color heart) {
  constexpr int kPetals[][2] = {{0, -2}, {2, 0}, {0, 2}, {-2, 0}, {1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
  tile.Blend(x + 2, y + 3, 0xFF203010, 0.5f);
  tile.Blend(x + 1, y + 3, 0xFF203010, 0.5f);
  for (const auto& [dx, dy] : kPetals) tile.Blend(x + dx, y + dy, Shade(petals, dy > 0 ? -0.15f : 0.1f), 0.9f);
  tile.At(x, y) = heart;
}

// Distances to the nearest two of a set of points strewn over the tile: cobbles and cracks follow them.
struct Nearest {
  float first, second;
  int number;
};

class Stones {
 public:
  Stones(int perSide, int seed) : perSide_(perSide), points_(perSide * perSide) {
    Dice dice(seed);
    const float step = static_cast<float>(kSize) / static_cast<float>(perSide);
    for (int i = 0; i < perSide * perSide; ++i) {
      const float shift = i / perSide % 2 ? 0.5f : 0;  // like bricks, so that no lines run through
      points_[i].x = (static_cast<float>(i % perSide) + shift + 0.15f + dice() * 0.7f) * step;
      points_[i].y = (static_cast<float>(i / perSide) + 0.15f + dice() * 0.7f) * step;
    }
  }
  Nearest Find(int x, int y) const {
    const int cellX = x * perSide_ / kSize, cellY = y * perSide_ / kSize;
    Nearest found{1e9f, 1e9f, 0};
    for (int dy = -2; dy <= 2; ++dy) {
      for (int dx = -2; dx <= 2; ++dx) {
        const int number = (cellY + dy + perSide_) % perSide_ * perSide_ + (cellX + dx + perSide_) % perSide_;
        const float away = std::hypot(Wrap(points_[number].x - static_cast<float>(x)),
                                      Wrap(points_[number].y - static_cast<float>(y)));
        if (away < found.first) {
          found = {away, found.first, number};
        } else if (away < found.second) {
          found.second = away;
        }
      }
    }
    return found;
  }

 private:
  static float Wrap(float d) { return d - std::round(d / kSize) * kSize; }
  int perSide_;
  std::vector<Vec2> points_;
};

// Light on a surface given by its height: the slope towards the top left is bright.
float Relief(float here, float right, float below) { return (here - right) + (here - below); }

}  // namespace

Tile PaintGrass(int seed) {
  const NoiseField tone(kSize, 64, 5, seed), dry(kSize, 64, 4, seed + 7);
  Tile tile = Painted([&](int x, int y) {
    const Color green = Mix(0xFF39551F, 0xFF56762C, tone(x, y));
    return Mix(green, 0xFF6E7A38, std::max(dry(x, y) - 0.6f, 0.0f));
  });
  Dice dice(seed);
  for (int i = 0; i < 26000; ++i) {
    const int x = dice.Pixel(), y = dice.Pixel();
    const Color green = Mix(0xFF45662A, 0xFF84A046, tone(x, y) * 0.55f + dice() * 0.45f);
    const float length = 5 + dice() * 9, lean = dice() * 1.4f - 0.7f;
    DrawBlade(tile, x, y, length, lean, Mix(green, 0xFFA7A35A, std::max(dry(x, y) - 0.55f, 0.0f)));
  }
  return tile;
}

Tile PaintFlowers(Tile tile) {
  const NoiseField where(kSize, 128, 3, 33);
  Dice dice(34);
  for (int i = 0; i < 420; ++i) {
    const int x = dice.Pixel(), y = dice.Pixel();
    const float kind = dice();
    if (where(x, y) < 0.5f) continue;
    if (kind < 0.5f) {
      DrawFlower(tile, x, y, 0xFFF4F2E8, 0xFFE9B93C);
    } else if (kind < 0.8f) {
      DrawFlower(tile, x, y, 0xFFF0D048, 0xFFC98A24);
    } else {
      DrawFlower(tile, x, y, 0xFFA884CC, 0xFFF1DE8B);
    }
  }
  return tile;
}

Tile PaintEarth() {
  const NoiseField tone(kSize, 128, 6, 41, 0.6f), grit(kSize, 8, 3, 42);
  Tile tile = Painted([&](int x, int y) {
    const float relief = Relief(tone(x, y), tone(x + 2, y), tone(x, y + 2)) * 3 + grit(x, y) * 0.24f - 0.12f;
    return Shade(Mix(0xFF7E6240, 0xFFB0926A, tone(x, y)), relief);
  });
  Dice dice(43);
  for (int i = 0; i < 700; ++i) {
    const int x = dice.Pixel(), y = dice.Pixel();
    const float size = dice();
    const Color color = Mix(0xFF8D7C66, 0xFFC2B399, dice());
    DrawPebble(tile, x, y, 1 + size * size * size * 6, 0.75f, color);
  }
  return tile;
}

Tile PaintCobbles() {
  const Stones stones(14, 51);
  const NoiseField grain(kSize, 32, 5, 52, 0.6f), moss(kSize, 128, 4, 53);
  std::vector<float> height(kSize * kSize);
  std::vector<int> number(kSize * kSize);
  for (int y = 0; y < kSize; ++y) {
    for (int x = 0; x < kSize; ++x) {
      const Nearest near = stones.Find(x, y);
      const float edge = (near.second - near.first) / 2 + grain(x, y) * 2 - 1;
      height[y * kSize + x] = std::clamp((edge - 1.5f) / 7, 0.0f, 1.0f);
      number[y * kSize + x] = near.number;
    }
  }
  const auto at = [&](int x, int y) { return height[(y & (kSize - 1)) * kSize + (x & (kSize - 1))]; };
  return Painted([&](int x, int y) {
    const float h = at(x, y), tone = static_cast<float>(number[y * kSize + x] * 37 % 16) / 15;
    if (h <= 0) return Mix(0xFF4E4636, 0xFF4F5C2C, moss(x, y));
    const Color stone = Mix(Mix(0xFF978D7C, 0xFFBDB097, tone), 0xFFAD9E82, grain(x, y) * 0.6f);
    const float round = std::sin(h * kTurn / 4);
    const float relief =
        Relief(std::sin(h * kTurn / 4), std::sin(at(x + 2, y) * kTurn / 4), std::sin(at(x, y + 2) * kTurn / 4));
    return Shade(stone, round * 0.22f - 0.2f + relief * 0.5f + grain(x, y) * 0.2f - 0.1f);
  });
}

Tile PaintSand() {
  const NoiseField tone(kSize, 256, 6, 61), grit(kSize, 4, 3, 62), warp(kSize, 128, 3, 63);
  const auto ripple = [&](int x, int y) {
    const float along = static_cast<float>(x) / kSize * 3 + static_cast<float>(y) / kSize * 14;
    return std::sin((along + warp(x, y) * 2.5f) * kTurn);
  };
  Tile tile = Painted([&](int x, int y) {
    const float light = ripple(x, y) * 0.035f + grit(x, y) * 0.16f - 0.08f;
    return Shade(Mix(0xFFC9B182, 0xFFE2CFA2, tone(x, y)), light);
  });
  Dice dice(64);
  for (int i = 0; i < 60; ++i) {
    const int x = dice.Pixel(), y = dice.Pixel();
    const float size = 1.5f + dice() * 2.5f;
    DrawPebble(tile, x, y, size, 0.7f, Mix(0xFFB9A88A, 0xFFF0E8DA, dice()));
  }
  return tile;
}

Tile PaintField() {
  constexpr int kFurrows = 10;
  const NoiseField clods(kSize, 32, 5, 71, 0.65f), warp(kSize, 128, 3, 72);
  const auto height = [&](int x, int y) {
    const float along = static_cast<float>(y) / kSize * kFurrows + warp(x, y) * 0.12f;
    return std::sin(along * kTurn) * 0.5f + clods(x, y) * 0.55f;
  };
  Tile tile = Painted([&](int x, int y) {
    const float here = height(x, y), relief = Relief(here, height(x + 3, y), height(x, y + 3));
    return Shade(Mix(0xFF4C3420, 0xFF85603C, here * 0.5f + 0.4f), relief * 0.45f);
  });
  Dice dice(73);
  for (int furrow = 0; furrow < kFurrows; ++furrow) {
    for (int x = 0; x < kSize; x += 16) {
      const int px = x + static_cast<int>(dice() * 7), py = (furrow * kSize + kSize / 4) / kFurrows;
      for (int leaf = 0; leaf < 9; ++leaf) {
        const float lean = dice() * 3 - 1.5f, length = 5 + dice() * 6;
        DrawBlade(tile, px + leaf / 3, py + 4, length, lean, Mix(0xFF4E7A2A, 0xFF9CC054, dice()));
      }
    }
  }
  return tile;
}

Tile PaintStairs() {
  constexpr int kSteps = 16;
  const NoiseField grain(kSize, 64, 6, 81, 0.6f);
  return Painted([&](int x, int y) {
    const int step = kSize / kSteps, across = x % step, block = (y + x / step % 2 * 40) % 128;
    float light = static_cast<float>(across) / static_cast<float>(step) * -0.1f + grain(x, y) * 0.3f - 0.15f;
    if (across > step - 8) light -= 0.34f;  // the riser
    if (across < 2) light += 0.12f;         // the worn edge
    if (block < 2) light -= 0.25f;
    return Shade(0xFFA29882, light);
  });
}

Tile PaintMasonry() {
  constexpr int kRows = 16, kRowHeight = kSize / kRows;
  const NoiseField grain(kSize, 64, 6, 91, 0.65f), moss(kSize, 64, 5, 92);
  return Painted([&](int x, int y) {
    const int row = y / kRowHeight, down = y % kRowHeight;
    const bool isCap = row == 0;
    const int width = isCap ? 128 : 64, shifted = x + (row * 29 + row % 2 * 32);
    const int block = shifted % kSize / width, along = shifted % width;
    const float edge = static_cast<float>(std::min({down, kRowHeight - 1 - down, along, width - 1 - along}));
    const float tone = static_cast<float>((row * 7 + block * 5) % 11) / 10;
    const Color stone = isCap ? 0xFFB9AE98 : Mix(0xFF877C6A, 0xFFA99C84, tone);
    float light = grain(x, y) * 0.36f - 0.18f;
    if (edge < 2) light -= 0.42f;
    if (edge >= 2 && edge < 5) light += down < 5 || along < 5 ? 0.12f : -0.12f;
    const float green = std::clamp((moss(x, y) - 0.6f) * 2.4f, 0.0f, 0.7f) * (isCap ? 0.4f : 1);
    return Mix(Shade(stone, light), Shade(0xFF5D6B34, light), green);
  });
}

Canvas PaintCellMark() {
  Canvas mark(64, 64);
  mark.Fill(Block(3, 3, 58, 58, 6), Fade(kWhite, 0.14f));
  mark.Stroke(Block(4, 4, 56, 56, 6), Fade(kWhite, 0.75f), 3);
  for (float degrees : {0.0f, 90.0f, 180.0f, 270.0f}) {
    mark.Fill(Polygon({{2, 2}, {22, 2}, {2, 22}}).Turned(degrees, {32, 32}) -
                  Polygon({{9, 9}, {24, 9}, {9, 24}}).Turned(degrees, {32, 32}),
              kWhite);
  }
  return mark;
}

// Waves that run over the tile a whole number of times, in space and in time, so that neither shows a seam. Where
// they cancel out, light gathers in a net of bright lines.
Tile PaintWater(int frame) {
  constexpr int kWaterSize = 256;
  struct Wave {
    int x, y, turns;
    float phase, weight;
  };
  constexpr Wave kWaves[] = {{3, 1, 1, 0, 1},         {-2, 3, 1, 1.3f, 1},    {1, -4, -1, 2.1f, 0.9f},
                             {-4, -2, 1, 4.0f, 0.8f}, {6, 3, -1, 0.7f, 0.4f}, {-3, 7, 1, 3.3f, 0.4f},
                             {5, -6, 1, 5.1f, 0.35f}};
  static const std::vector<float> sines = [] {
    std::vector<float> table(kWaterSize * 4);
    for (std::size_t i = 0; i < table.size(); ++i) {
      table[i] = std::sin(static_cast<float>(i) / static_cast<float>(table.size()) * kTurn);
    }
    return table;
  }();
  const int count = static_cast<int>(sines.size());
  Tile tile(kWaterSize);
  for (int y = 0; y < kWaterSize; ++y) {
    for (int x = 0; x < kWaterSize; ++x) {
      float sum = 0, other = 0;
      for (const Wave& wave : kWaves) {
        const int place = (wave.x * x + wave.y * y) * 4 + wave.turns * frame * count / 32 +
                          static_cast<int>(wave.phase / kTurn * static_cast<float>(count)) +
                          static_cast<int>(sum * 60);  // each wave bends the next
        sum += sines[place & (count - 1)] * wave.weight;
        other += sines[(place + count / 4) & (count - 1)] * wave.weight;
      }
      const float net = std::exp(-std::fabs(sum) * 2.2f), swell = std::clamp(other / 5 + 0.5f, 0.0f, 1.0f);
      tile.At(x, y) = Mix(Mix(0xFF24556E, 0xFF3F86A0, swell), 0xFFC4EEF2, net * net * 0.6f * (0.4f + swell));
    }
  }
  return tile;
}

}  // namespace art
