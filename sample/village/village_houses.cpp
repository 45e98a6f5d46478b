#include <algorithm>
#include <cmath>

#include "sample/village/model_kit.h"
#include "sample/village/village_models.h"

namespace {

using art::ModelKit;

struct Style {
  const char *plaster, *roof, *shutter;
};
constexpr Style kStyles[] = {
    {"sample\\plaster1.bmp", "sample\\roof1.bmp", "sample\\shutter1.bmp"},
    {"sample\\plaster2.bmp", "sample\\roof2.bmp", "sample\\shutter3.bmp"},
    {"sample\\plaster3.bmp", "sample\\roof3.bmp", "sample\\shutter2.bmp"},
};

constexpr float kPlasterSize = 18, kRoofSize = 15, kStoneSize = 14, kFoundation = 3, kEaves = 3;

// A side of a house, to hang things on: `u` runs to the right from its middle.
struct Wall {
  Vec3 middle, right, out;
  Vec3 At(float u, float height, float before = 0) const {
    return middle + right * u + Vec3{0, height, 0} + out * before;
  }
};

void Hang(ModelKit& kit, const Wall& wall, float u, float low, float width, float height, float before) {
  kit.Quad(wall.At(u - width / 2, low + height, before), wall.At(u + width / 2, low + height, before),
           wall.At(u - width / 2, low, before), wall.At(u + width / 2, low, before));
}

void AddWindow(ModelKit& kit, const Wall& wall, float u, float low, const Style& style, bool hasFlowers) {
  constexpr float kWidth = 5, kHeight = 6;
  kit.Texture("sample\\window.bmp");
  Hang(kit, wall, u, low, kWidth, kHeight, 0.3f);
  kit.Texture(style.shutter);
  for (const float side : {-1.0f, 1.0f})
    Hang(kit, wall, u + side * (kWidth / 2 + 1.4f), low - 0.2f, 2.6f, kHeight + 0.4f, 0.5f);
  kit.Texture("sample\\timber.bmp");
  kit.Beam(wall.At(u - 3, low - 0.4f, 0.5f), wall.At(u + 3, low - 0.4f, 0.5f), 1, 0.6f);
  if (!hasFlowers) return;
  kit.Texture("sample\\flowers.tga").TwoSided();
  Hang(kit, wall, u, low - 1.6f, 6, 3, 1.3f);
  kit.TwoSided(false);
}

// Its frame reaches back into a wall that leans or bends away.
void AddFramedWindow(ModelKit& kit, const Wall& wall, float low) {
  const Vec3 a = wall.At(-2.9f, low - 0.7f, -3), b = wall.At(2.9f, low + 6.1f);
  kit.Texture("sample\\timber.bmp");
  kit.Box({std::min(a.x, b.x), a.y, std::min(a.z, b.z)}, {std::max(a.x, b.x), b.y, std::max(a.z, b.z)}, true);
  kit.Texture("sample\\window.bmp");
  Hang(kit, wall, 0, low, 4.6f, 5.4f, 0.1f);
}

void AddDoor(ModelKit& kit, const Wall& wall) {
  kit.Texture("sample\\door.bmp");
  Hang(kit, wall, 0, kFoundation * 0.4f, 7.4f, 14, 0.4f);
  kit.Texture("sample\\timber.bmp");
  for (const float side : {-4.1f, 4.1f}) kit.Beam(wall.At(side, 0, 0.5f), wall.At(side, 15.4f, 0.5f), 1);
  kit.Beam(wall.At(-4.9f, 15.9f, 0.6f), wall.At(4.9f, 15.9f, 0.6f), 1.2f);
}

// Posts, a sill, a plate and slanting struts.
void AddTimber(ModelKit& kit, const Wall& wall, float width, float top) {
  kit.Texture("sample\\timber.bmp");
  const float end = width / 2 - 0.6f;
  for (const float height : {kFoundation + 0.6f, top - 1.4f}) {
    kit.Beam(wall.At(-end - 0.6f, height), wall.At(end + 0.6f, height), 1.2f);
  }
  for (const float side : {-1.0f, 1.0f}) {
    kit.Beam(wall.At(side * end, kFoundation), wall.At(side * end, top - 1), 1.5f);
    kit.Beam(wall.At(side * end, top - 7), wall.At(side * (end - 5), top - 1), 0.9f);
  }
}

// A roof whose ridge runs along x. `low` is the height of the walls.
void AddRoof(ModelKit& kit, const Vec3& middle, float width, float depth, float low, float ridge, const char* tiles) {
  const float steep = (ridge - low) / (depth / 2), x = width / 2 + 2.2f;
  const float out = depth / 2 + kEaves, eaves = low - kEaves * steep + 0.6f, top = ridge + 0.6f;
  const auto at = [&](float dx, float y, float dz) { return middle + Vec3{dx, y, dz}; };
  kit.Texture(tiles, kRoofSize).TwoSided();
  kit.Tiled(at(-x, top, 0), at(x, top, 0), at(-x, eaves, -out), at(x, eaves, -out));
  kit.Tiled(at(x, top, 0), at(-x, top, 0), at(x, eaves, out), at(-x, eaves, out));
  kit.TwoSided(false).Texture("sample\\timber.bmp");
  for (const float side : {-x, x}) {
    for (const float front : {-out, out}) kit.Beam(at(side, top - 0.3f, 0), at(side, eaves - 0.3f, front), 0.8f, 1.6f);
  }
  kit.Beam(at(-x - 0.3f, top + 0.2f, 0), at(x + 0.3f, top + 0.2f, 0), 1.4f, 1);
}

void AddChimney(ModelKit& kit, const Vec3& at, float top) {
  kit.Texture("sample\\stone.bmp", kStoneSize);
  kit.Box({at.x - 2.4f, at.y, at.z - 2}, {at.x + 2.4f, top, at.z + 2});
  kit.Box({at.x - 3, top, at.z - 2.6f}, {at.x + 3, top + 1.2f, at.z + 2.6f}, true);
  kit.Texture("sample\\iron.bmp");
  kit.Box({at.x - 1.4f, top + 1.2f, at.z - 1}, {at.x + 1.4f, top + 1.4f, at.z + 1});
}

// A window with a small roof of its own in the front side of the roof. Timber along its edges sets it off from the
// tiles behind it.
void AddDormer(ModelKit& kit, float x, float front, float low, const Style& style) {
  constexpr float kHalf = 4.2f, kHeight = 7, kPeak = 12, kDepth = 13;
  const Wall wall{{x, 0, front}, {1, 0, 0}, {0, 0, -1}};
  kit.Texture(style.plaster, kPlasterSize);
  kit.Box({x - kHalf, low, front}, {x + kHalf, low + kHeight, front + kDepth});
  kit.Texture(style.plaster);
  kit.Triangle(wall.At(0, low + kPeak), wall.At(-kHalf, low + kHeight), wall.At(kHalf, low + kHeight));
  kit.Texture("sample\\window.bmp");
  Hang(kit, wall, 0, low + 1.2f, 5, 5.4f, 0.2f);
  kit.Texture(style.roof, kRoofSize).TwoSided();
  const float top = low + kPeak + 0.5f, eaves = low + kHeight - 1, out = kHalf + 1.2f, near = front - 1.6f,
              far = front + kDepth;
  kit.Tiled({x, top, far}, {x, top, near}, {x - out, eaves, far}, {x - out, eaves, near});
  kit.Tiled({x, top, near}, {x, top, far}, {x + out, eaves, near}, {x + out, eaves, far});
  kit.TwoSided(false).Texture("sample\\timber.bmp");
  kit.Beam(wall.At(-kHalf, low + kHeight - 0.4f), wall.At(kHalf, low + kHeight - 0.4f), 0.8f);
  for (const float side : {-1.0f, 1.0f}) {
    kit.Beam(wall.At(side * kHalf, low - 0.6f), wall.At(side * kHalf, low + kHeight - 0.8f), 1.1f);
    kit.Beam({x, top - 0.2f, near}, {x + side * out, eaves - 0.2f, near}, 0.6f, 1.2f);
    kit.Beam({x + side * out, eaves, near}, {x + side * out, eaves, far}, 0.7f);
  }
  kit.Beam({x, top + 0.1f, near - 0.3f}, {x, top + 0.1f, far}, 1, 0.8f);
}

}  // namespace

SampleModel MakeHouse(const village::House& house, int number) {
  const Style& style = kStyles[number];
  const float halfWidth = house.width / 2, halfDepth = house.depth / 2;
  const float top = house.height * 0.52f, ridge = house.height - 0.6f;
  const Wall front{{0, 0, -halfDepth}, {1, 0, 0}, {0, 0, -1}}, back{{0, 0, halfDepth}, {-1, 0, 0}, {0, 0, 1}};
  const Wall east{{halfWidth, 0, 0}, {0, 0, 1}, {1, 0, 0}}, west{{-halfWidth, 0, 0}, {0, 0, -1}, {-1, 0, 0}};

  ModelKit kit;
  kit.Part("house").Texture("sample\\stone.bmp", kStoneSize);
  kit.Box({-halfWidth - 0.6f, -4, -halfDepth - 0.6f}, {halfWidth + 0.6f, kFoundation, halfDepth + 0.6f});
  kit.Box({-5.5f, -4, -halfDepth - 4}, {5.5f, 1.2f, -halfDepth - 0.6f});
  kit.Texture(style.plaster, kPlasterSize);
  kit.Box({-halfWidth, kFoundation, -halfDepth}, {halfWidth, top, halfDepth});
  kit.Texture(style.plaster);
  for (const Wall& gable : {east, west}) {
    kit.Triangle(gable.At(0, ridge), gable.At(-halfDepth, top), gable.At(halfDepth, top));
  }
  for (const Wall& wall : {front, back}) AddTimber(kit, wall, house.width, top);
  for (const Wall& wall : {east, west}) AddTimber(kit, wall, house.depth, top);

  AddDoor(kit, front);
  const float sill = kFoundation + 4.5f, aside = halfWidth * 0.56f;
  for (const float u : {-aside, aside}) {
    AddWindow(kit, front, u, sill, style, true);
    AddWindow(kit, back, u, sill, style, false);
  }
  for (const Wall& wall : {east, west}) {
    for (const float u : {-halfDepth * 0.45f, halfDepth * 0.45f}) AddWindow(kit, wall, u, sill, style, false);
    AddWindow(kit, wall, 0, top + 2, style, false);
  }
  AddRoof(kit, {}, house.width, house.depth, top, ridge, style.roof);
  AddChimney(kit, {halfWidth * 0.55f, top + 2, halfDepth * 0.35f}, house.height + 3);
  if (house.width >= 44) {
    const float steep = (ridge - top) / halfDepth, low = top + 2;
    for (const float x : {-halfWidth * 0.45f, halfWidth * 0.2f}) {
      AddDormer(kit, x, -halfDepth + 2 / steep, low, style);
    }
  }
  kit.VolumeBox({-halfWidth, 0, -halfDepth}, {halfWidth, top, halfDepth});
  return kit.Model();
}

SampleModel MakeWindmill() {
  constexpr float kAxle = 42, kSailLength = 32, kSailWidth = 8, kBefore = -16;
  ModelKit kit;
  kit.Part("mill").Texture("sample\\stone.bmp");
  kit.Lathe({}, {{-4, 16.6f}, {9, 15}}, 12, 6).Lathe({}, {{9, 15}, {9.4f, 14}}, 12, 6);
  kit.Texture("sample\\plaster1.bmp").Lathe({}, {{9, 14.6f}, {27, 12.4f}, {44, 10.2f}}, 12, 4);
  kit.Texture("sample\\timber.bmp").Lathe({}, {{43.4f, 11}, {45, 11}}, 12, 3);
  kit.Texture("sample\\roof3.bmp").Lathe({}, {{44.4f, 12.6f}, {53, 8}, {61, 0.3f}}, 12, 3);
  kit.Texture("sample\\timber.bmp")
      .Box({-4.5f, -2, -16.2f}, {4.5f, 15.2f, -13});  // the wall leans back behind the door
  AddDoor(kit, {{0, 0, -16.2f}, {1, 0, 0}, {0, 0, -1}});
  AddFramedWindow(kit, {{0, 0, -13.2f}, {1, 0, 0}, {0, 0, -1}}, 25);
  AddFramedWindow(kit, {{13.8f, 0, 0}, {0, 0, 1}, {1, 0, 0}}, 22);
  AddFramedWindow(kit, {{-13.8f, 0, 0}, {0, 0, -1}, {-1, 0, 0}}, 22);
  kit.VolumeBox({-13, 0, -13}, {13, 44, 13});

  kit.Part("sails", "mill", {0, kAxle, kBefore}).Spin({0, 0, 1}, 24000);
  kit.Texture("sample\\timber.bmp").Beam({0, kAxle, kBefore - 1.5f}, {0, kAxle, -8}, 2.4f);
  kit.Texture("sample\\sail.bmp").TwoSided();
  for (int sail = 0; sail < 4; ++sail) {
    const float angle = static_cast<float>(sail) * 1.5707963f + 0.4f;
    const Vec3 along{std::sin(angle), std::cos(angle), 0}, across{std::cos(angle), -std::sin(angle), 0.12f};
    const Vec3 axle{0, kAxle, kBefore};
    kit.Quad(axle + along * kSailLength, axle + along * kSailLength + across * kSailWidth, axle,
             axle + across * kSailWidth);
  }
  return kit.Model();
}
