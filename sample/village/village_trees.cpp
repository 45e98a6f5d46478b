#include <algorithm>
#include <cmath>
#include <string>

#include "sample/village/model_kit.h"
#include "sample/village/village_models.h"

namespace {

using art::ModelKit;

constexpr float kGoldenAngle = 2.3999632f;

// The crown of a broad-leaved tree: a ball of leaves on each branch.
struct Ball {
  Vec3 middle;
  float radius;
};
constexpr Ball kCrown[] = {
    {{0, 31, 1}, 9},  {{7, 25, -3}, 7.5f}, {{-7, 24, -4}, 7.5f},
    {{-4, 26, 7}, 7}, {{5, 24, 6}, 6.5f},  {{0, 22, -8}, 6.5f},
};

constexpr Vec3 kHeart{0, 20, 0};

bool IsInside(const Vec3& place, const Ball& own) {
  return std::ranges::any_of(
      kCrown, [&](const Ball& ball) { return &ball != &own && (place - ball.middle).Length() < ball.radius * 0.5f; });
}

// A card of leaves that looks the given way.
void AddLeaves(ModelKit& kit, const Vec3& middle, const Vec3& out, float size, float turn) {
  Vec3 right, up;
  right.Cross(out, {0, 1, 0.01f});
  right.Normalize();
  up.Cross(right, out);
  const Vec3 a = right * std::cos(turn) + up * std::sin(turn), b = up * std::cos(turn) - right * std::sin(turn);
  const float half = size / 2;
  kit.Quad(middle + b * half - a * half, middle + b * half + a * half, middle - b * half - a * half,
           middle - b * half + a * half);
}

}  // namespace

// A trunk that forks, and cards of leaves all around a crown, each looking outwards so that the sun shapes it.
SampleModel MakeBroadTree(int kind) {
  ModelKit kit;
  kit.Part("tree").Texture("sample\\bark.bmp");
  kit.Lathe({}, {{-3, 3}, {2, 1.9f}, {10, 1.4f}, {18, 1.1f}}, 7, 2);
  const Vec3 fork{0, 15, 0};
  for (const Vec3& end : {Vec3{7, 25, -3}, Vec3{-6, 24, -5}, Vec3{-3, 27, 7}, Vec3{1, 31, 0}})
    kit.Beam(fork, end, 1.1f);

  kit.Texture(kind == 0 ? "sample\\leaves1.bmp" : "sample\\leaves2.bmp").TwoSided();
  for (const Ball& ball : kCrown) {
    const int cards = static_cast<int>(ball.radius * 1.9f);
    for (int i = 0; i < cards; ++i) {
      // Evenly strewn over the ball, from the top down to a little below its middle.
      const float up = 1 - 1.5f * (static_cast<float>(i) + 0.5f) / static_cast<float>(cards),
                  flat = std::sqrt(1 - up * up);
      const float angle = static_cast<float>(i) * kGoldenAngle + ball.middle.x;
      const Vec3 out{flat * std::cos(angle), up, flat * std::sin(angle)},
          place = ball.middle + out * (ball.radius * 0.62f);
      if (IsInside(place, ball)) continue;
      // Where two balls meet, their leaves look the same way: else the light would part them.
      Vec3 facing = place - kHeart;
      facing.Normalize();
      facing = out * 0.4f + facing * 0.6f;
      facing.Normalize();
      AddLeaves(kit, place, facing, ball.radius * 1.25f, static_cast<float>(i) * 1.7f);
    }
  }
  return kit.Model();
}

SampleModel MakeConifer() {
  ModelKit kit;
  kit.Part("tree").Texture("sample\\bark.bmp").Lathe({}, {{-3, 2}, {8, 1.3f}, {30, 0.5f}}, 6, 2);
  kit.Texture("sample\\needles.bmp").TwoSided();
  constexpr int kRings = 6;
  for (int i = 0; i < kRings; ++i) {
    const float way = static_cast<float>(i) / kRings, low = 5 + way * 27, radius = 10.4f * (1 - way * 0.8f);
    kit.Lathe({}, {{low, radius}, {low + 10 - way * 2, radius * 0.08f}}, 9, 3, static_cast<float>(i) * 17);
  }
  return kit.Model();
}

// Three cards, low enough to be walked through.
SampleModel MakeTuft(int kind) {
  ModelKit kit(0);
  kit.Part("tuft").Texture("sample\\tuft" + std::to_string(kind + 1) + ".bmp").TwoSided();
  for (int i = 0; i < 3; ++i) {
    const float number = static_cast<float>(i), x = std::cos(number * kGoldenAngle),
                z = std::sin(number * kGoldenAngle);
    AddLeaves(kit, {x * 1.7f, 0.9f + 0.3f * number, z * 1.7f}, {x * 0.28f, 0.96f, z * 0.28f}, 5.5f - 0.6f * number,
              number);
  }
  return kit.Model();
}
