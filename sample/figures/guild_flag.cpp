#include "sample/figures/guild_flag.h"

#include <cmath>

#include "sample/figures/figure.h"
#include "sample/formats/skeletal_file.h"

namespace art {
namespace {

constexpr int kFlagSize = 64;
constexpr float kWidth = 7, kTop = 19, kLength = 11;

Canvas PaintFlag() {
  Canvas picture(kFlagSize, kFlagSize, Linear({0, 0}, 0xFF9A2E3C, {0, kFlagSize}, 0xFF6E1C2E));
  picture.Stroke(Block(3, -8, 42, 64, 3), 0xFFE8C25A, 2.5f);
  picture.Draw(Canvas(14, kFlagSize, Linear({0, 0}, 0xFF8A5A34, {14, 0}, 0xFF5A3820)), 50, 0);
  return picture;
}

// Cloth that hangs in soft folds, none of which reaches back to the pole.
Surface Cloth(float left, float top, float width, float length, float before) {
  return [=](float u, float v) {
    const float x = left + width * u, down = kTop - top - length * v;
    return Vec3{x, down, before + 0.5f * (1 + std::sin(x * 0.9f + down * 0.35f)) * (kTop - down) / kLength};
  };
}

}  // namespace

void AddGuildFlag(SampleFiles& files) {
  constexpr Patch kCloth{0.01f, 0, 0.75f, 1}, kWood{0.82f, 0, 0.98f, 1};
  // An emblem of 24 pixels lies in a texture of 32.
  constexpr Patch kEmblem{0, 0, 0.75f, 0.75f};

  Figure flag(PaintFlag(), "guildflag");
  flag.AddBone("flag", -1, {});
  const int cloth = flag.AddRigid("flag", 0);
  flag.AddSurface(cloth, Cloth(-kWidth / 2, 0, kWidth, kLength, 0.6f), 12, 12, kCloth);
  const auto pole = [](float radius, float top, float bottom) {
    return Lathe({}, [=](float v) { return Vec2{radius, top + (bottom - top) * v}; });
  };
  flag.AddSurface(cloth, pole(0.35f, kTop + 2, 0), 8, 1, kWood);
  flag.AddSurface(cloth, Ball({0, kTop + 2.4f, 0}, {0.8f, 0.8f, 0.8f}), 8, 6, {0.045f, 0.3f, 0.05f, 0.31f});
  const Surface beam = pole(0.25f, kWidth / 2 + 0.5f, -kWidth / 2 - 0.5f);
  flag.AddSurface(
      cloth,
      [beam](float u, float v) {
        const Vec3 place = beam(u, v);
        return Vec3{place.y, kTop + place.x, 0.4f + place.z};
      },
      8, 1, kWood);
  flag.AddSurface(flag.AddRigid("emblem", 0), Cloth(-2, 2.5f, 4, 4, 0.7f), 8, 8, kEmblem);

  // Models with "90" in their name lie on their back.
  platform::SkeletalModel model = flag.GetModel();
  model.bones[0].rest.rotation = Turned(90, 0, 0);
  files.Add("model\\3dmob\\guildflag90_1.gr2", MakeSkeletalFile(model));
}

}  // namespace art
