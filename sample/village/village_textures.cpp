#include "sample/village/village_textures.h"

#include <algorithm>
#include <cmath>

namespace art {
namespace {

// The same number from 0 to 1 for the same pair.
float Chance(int a, int b) {
  std::uint32_t h = static_cast<std::uint32_t>(a) * 374761393u + static_cast<std::uint32_t>(b) * 668265263u + 977;
  h = (h ^ h >> 13) * 1274126177u;
  return static_cast<float>((h ^ h >> 16) & 0xFFFF) / 65535;
}

Canvas Plaster(Color color, int seed) {
  return Canvas(64, 64, [=](float x, float y) {
    const float rough = Clouds(x, y, 64, 4, seed + 7) - 0.5f, stain = Clouds(x, y, 64, 32, seed) - 0.5f;
    return Shade(color, rough * 0.14f + stain * 0.16f);
  });
}

// The grain runs from left to right.
Canvas Wood(Color color, int width, int height, int boards) {
  const float board = static_cast<float>(height) / static_cast<float>(boards);
  return Canvas(width, height, [=](float x, float y) {
    const int number = static_cast<int>(y / board);
    const float inBoard = y - static_cast<float>(number) * board;
    const float grain = Clouds(x * 0.25f, y * 4, 256, 8, number) - 0.5f;
    const float edge = boards > 1 ? std::clamp(1.5f - std::min(inBoard, board - inBoard), 0.0f, 1.0f) : 0;
    return Shade(color, grain * 0.4f + (Chance(number, 3) - 0.5f) * 0.14f - edge * 0.5f);
  });
}

// Rows of rounded tiles; each throws a shadow on the row below.
Canvas RoofTiles(Color color, int seed) {
  constexpr float kTile = 16;
  return Canvas(128, 128, [=](float x, float y) {
    Color result = Shade(color, -0.6f);
    for (int above = 1; above >= 0; --above) {
      const int row = static_cast<int>(y / kTile) - above;
      const float shifted = x + (row & 1 ? kTile / 2 : 0);
      const int column = static_cast<int>(shifted / kTile) & 7;
      const float across = std::fmod(shifted, kTile) - kTile / 2, down = y - static_cast<float>(row) * kTile;
      const float tip = kTile + 3 - across * across * 0.09f;
      if (down > tip) continue;
      const float tint = (Chance(column + seed, row & 7) - 0.5f) * 0.3f;
      const float round = 0.16f - across * across * 0.006f, shadow = above ? 0 : -0.45f * std::max(0.0f, 1 - down / 7);
      const float lip = tip - down < 1.5f ? 0.12f : 0;
      result = Shade(color, tint + round + shadow + lip + (Clouds(x, y, 128, 8, seed) - 0.5f) * 0.18f);
      break;
    }
    return result;
  });
}

Canvas Masonry(Color color) {
  Canvas wall(128, 128, Mottled(Shade(color, -0.55f), Shade(color, -0.4f), 128, 4));
  for (int row = 0; row < 8; ++row) {
    float x = -10 * Chance(row, 50);
    for (int stone = 0; x < 128; ++stone) {
      const float width = 15 + 16 * Chance(row, stone);
      const Color own = Mix(Shade(color, Chance(stone, row) * 0.3f - 0.15f), 0xFFB8A078, Chance(stone + 9, row) * 0.3f);
      wall.Relief(Block(x + 1, static_cast<float>(row) * 16 + 1, width - 2, 14, 4), own, 4, 0.5f);
      x += width;
    }
  }
  return wall.Fill([](float x, float y) { return Fade(kBlack, 0.22f * Clouds(x, y, 128, 8, 5)); });
}

Canvas Window() {
  Canvas window(64, 64, 0xFF4A3020);
  window.Fill(Block(6, 6, 52, 52), Linear({6, 6}, 0xFF38506A, {58, 58}, 0xFF8FB4C8));
  window.Fill(Polygon({{10, 58}, {34, 6}, {46, 6}, {22, 58}}), 0x50FFFFFF);
  window.Fill(Block(6, 40, 52, 18), Linear({0, 40}, 0x00FFE0A0, {0, 58}, 0xA0FFD890));
  for (const float bar : {29.5f, 0.0f}) {
    window.Relief(Block(bar > 0 ? bar : 4, bar > 0 ? 4 : 29.5f, bar > 0 ? 5 : 56, bar > 0 ? 56 : 5), 0xFFE8DCC0, 2);
  }
  return window.Stroke(Block(3, 3, 58, 58), 0xFFF0E6CE, 6).Stroke(Block(0.5f, 0.5f, 63, 63), 0xFF5A4028, 1);
}

Canvas Shutter(Color color) {
  Canvas shutter(32, 64, color);
  for (int slat = 0; slat < 9; ++slat) {
    const float top = 6 + static_cast<float>(slat) * 6;
    shutter.Fill(Block(5, top, 22, 5), Linear({0, top}, Shade(color, 0.25f), {0, top + 5}, Shade(color, -0.35f)));
  }
  return shutter.Stroke(Block(2, 2, 28, 60), Shade(color, 0.12f), 4)
      .Stroke(Block(0.5f, 0.5f, 31, 63), Shade(color, -0.5f));
}

Canvas Door() {
  Canvas door = Wood(0xFF7A4C2A, 128, 64, 5);
  Canvas upright(64, 128);
  for (int y = 0; y < 128; ++y) {
    for (int x = 0; x < 64; ++x) upright.Set(x, y, door.Get(y, x));
  }
  for (const float y : {26.0f, 92.0f}) {
    upright.Relief(Block(4, y, 50, 7, 3), 0xFF3A3A40, 3);
    for (const float x : {10.0f, 28.0f, 46.0f}) upright.Fill(Circle(x, y + 3.5f, 1.6f), 0xFF9898A0);
  }
  return upright.Relief(Circle(52, 66, 4), 0xFFD8A840, 3).Stroke(Block(1, 1, 62, 126), 0xFF4A2C16, 3);
}

Canvas Bark() {
  return Canvas(64, 64, [](float x, float y) {
    const float ridge =
        std::sin((x + 6 * Clouds(x, y, 64, 16, 3)) * 0.59f) * 0.5f + (Clouds(x * 2, y, 64, 8, 4) - 0.5f);
    return Shade(0xFF6E5238, ridge * 0.4f);
  });
}

// Single leaves, the lower ones in shade; what is free between them is see-through.
Canvas Leaves(Color color, int seed) {
  Canvas leaves(128, 128);
  constexpr int kLeaves = 430;
  for (int i = 0; i < kLeaves; ++i) {
    const float height = static_cast<float>(i) / kLeaves;
    const float angle = Chance(i, seed) * 360, reach = std::sqrt(Chance(i, seed + 1)) * 54;
    const float x = 64 + std::cos(angle * 0.01745f) * reach, y = 64 + std::sin(angle * 0.01745f) * reach;
    const float length = 5 + 3 * Chance(i, seed + 2), turn = Chance(i, seed + 3) * 360;
    const Color own =
        Shade(Mix(color, 0xFFB8C850, Chance(i, seed + 4) * 0.35f), height * 0.55f - 0.42f - (y - 64) * 0.002f);
    leaves.Fill(Ellipse(x, y, length, length * 0.5f).Turned(turn, {x, y}), own);
  }
  return leaves;
}

// A ring of a conifer: twigs that hang from a dark stem side and end in tips.
Canvas Needles(Color color) {
  Canvas needles(128, 64);
  needles.Fill(Block(0, 0, 128, 34), Shade(color, -0.5f));
  for (int i = 0; i < 340; ++i) {
    const float depth = static_cast<float>(i) / 340;
    const float x = Chance(i, 1) * 128, top = Chance(i, 2) * 40 * depth, length = 14 + 12 * Chance(i, 3);
    const float lean = (Chance(i, 4) - 0.5f) * 8;
    const Color own = Shade(Mix(color, 0xFF7FA860, Chance(i, 5) * 0.4f), depth * 0.5f - 0.35f);
    for (const float wrap : {-128.0f, 0.0f, 128.0f}) {
      needles.Fill(Line({x + wrap, top}, {x + lean + wrap, std::min(top + length, 62.0f)}, 3.4f, 0.8f), own);
    }
  }
  return needles;
}

Canvas Lantern(Color light) {
  Canvas pane(32, 32, Radial({16, 18}, 20, Mix(light, kWhite, 0.6f), light));
  return pane.Stroke(Block(1, 1, 30, 30), 0xFF26262C, 3).Fill(Block(15, 0, 2, 32), 0xFF26262C);
}

// Grey stone with specks, seen from above, and moss at its foot.
Canvas Granite() {
  return Canvas(256, 256, [](float x, float y) {
    const Color stone =
        Shade(0xFFA5A39C, (Clouds(x, y, 256, 32, 7) - 0.5f) * 0.5f + (Clouds(x, y, 256, 4, 8) - 0.5f) * 0.3f);
    return Mix(stone, 0xFF668A3E, (Clouds(x, y, 256, 16, 9) + std::hypot(x - 128, y - 128) / 400 - 0.72f) * 6);
  });
}

Canvas Iron() { return Canvas(16, 16, Mottled(0xFF2C2E34, 0xFF4A4E58, 16, 4)); }

// Cloth on a lattice: one sail of the mill, its axle at the bottom.
Canvas Sail() {
  Canvas sail(32, 128);
  sail.Fill(Block(9, 4, 21, 104), Linear({9, 0}, 0xFFF4EAD2, {30, 0}, 0xFFCFC0A0));
  for (float y = 4; y < 110; y += 13) sail.Fill(Block(3, y, 28, 2), 0xFF6A4A2C);
  for (const float x : {9.0f, 19.0f, 29.0f}) sail.Fill(Block(x - 1, 4, 2, 106), 0xFF7A5834);
  return sail.Fill(Block(3, 0, 4, 128), 0xFF5A3C22);
}

Canvas Flowers() {
  Canvas flowers(64, 32);
  for (int i = 0; i < 70; ++i) {
    const float x = 4 + Chance(i, 1) * 56, y = 6 + Chance(i, 2) * 18;
    flowers.Fill(Ellipse(x, y, 4, 2).Turned(Chance(i, 3) * 180, {x, y}), Shade(0xFF4E8A34, Chance(i, 4) * 0.5f - 0.3f));
  }
  constexpr Color kPetals[] = {0xFFE04050, 0xFFF0C040, 0xFFF4F0F0, 0xFFD060A0};
  for (int i = 0; i < 22; ++i) {
    const float x = 5 + Chance(i, 5) * 54, y = 5 + Chance(i, 6) * 14;
    flowers.Fill(Circle(x, y, 2.6f), kPetals[i % 4]).Fill(Circle(x, y, 0.9f), 0xFFFFE890);
  }
  return flowers.Relief(Block(2, 22, 60, 10, 1), 0xFF7A5230, 3);
}

// Long leaves around one root as seen from above, and blossoms on them.
Canvas Tuft(Color petals) {
  Canvas tuft(64, 64);
  constexpr int kLeaves = 34, kBlossoms = 5;
  for (int i = 0; i < kLeaves; ++i) {
    const float height = static_cast<float>(i) / kLeaves, half = 15 - 7 * height;
    tuft.Fill(Ellipse(32 + half, 32, half, 3.2f).Turned(137.5f * static_cast<float>(i), {32, 32}),
              Shade(0xFF5C9238, height * 0.35f - 0.35f + Chance(i, 11) * 0.15f));
  }
  for (int i = 0; i < kBlossoms; ++i) {
    const float angle = 2.4f * static_cast<float>(i), reach = 6 + 4 * static_cast<float>(i);
    const float x = 32 + std::cos(angle) * reach, y = 32 + std::sin(angle) * reach;
    tuft.Fill(Star(x, y, 4.5f, 1.8f, 5).Grown(1.4f), petals).Fill(Circle(x, y, 1.8f), 0xFFE89A28);
  }
  return tuft.Keyed();
}

// A slice of the round surface, its middle at the top.
Canvas WellWater() { return Canvas(32, 32, Linear({0, 0}, 0xFF6FA0B8, {0, 32}, 0xFF1E3C54)); }

const ModelTexture kTextures[] = {
    {"sample\\plaster1.bmp", [] { return Plaster(0xFFEADFC4, 1); }},
    {"sample\\plaster2.bmp", [] { return Plaster(0xFFE4C896, 2); }},
    {"sample\\plaster3.bmp", [] { return Plaster(0xFFDCE0DC, 3); }},
    {"sample\\timber.bmp", [] { return Wood(0xFF6A462A, 128, 16, 1); }},
    {"sample\\planks.bmp", [] { return Wood(0xFFA07848, 64, 64, 4); }},
    {"sample\\roof1.bmp", [] { return RoofTiles(0xFFB8503A, 1); }},
    {"sample\\roof2.bmp", [] { return RoofTiles(0xFF5A6E8A, 2); }},
    {"sample\\roof3.bmp", [] { return RoofTiles(0xFF9A7A48, 3); }},
    {"sample\\stone.bmp", [] { return Masonry(0xFFA09C90); }},
    {"sample\\window.bmp", Window},
    {"sample\\shutter1.bmp", [] { return Shutter(0xFF4E7A4A); }},
    {"sample\\shutter2.bmp", [] { return Shutter(0xFF4A6A94); }},
    {"sample\\shutter3.bmp", [] { return Shutter(0xFFA04A3C); }},
    {"sample\\door.bmp", Door},
    {"sample\\bark.bmp", Bark},
    {"sample\\leaves1.bmp", [] { return Leaves(0xFF5E9A38, 1).Keyed(); }},
    {"sample\\leaves2.bmp", [] { return Leaves(0xFF8AA83A, 8).Keyed(); }},
    {"sample\\needles.bmp", [] { return Needles(0xFF3C6E44).Keyed(); }},
    {"sample\\tuft1.bmp", [] { return Tuft(0xFFF4F0E8); }},
    {"sample\\tuft2.bmp", [] { return Tuft(0xFFF4D848); }},
    {"sample\\tuft3.bmp", [] { return Tuft(0xFF8CA0F0); }},
    {"sample\\lantern1.bmp", [] { return Lantern(0xFFFFC860); }},
    {"sample\\lantern2.bmp", [] { return Lantern(0xFF70B8FF); }},
    {"sample\\iron.bmp", Iron},
    {"sample\\rock.bmp", Granite},
    {"sample\\sail.bmp", [] { return Sail().Keyed(); }},
    {"sample\\flowers.tga", Flowers},
    {"sample\\well.bmp", WellWater},
};

}  // namespace

std::span<const ModelTexture> ModelTextures() { return kTextures; }

}  // namespace art
