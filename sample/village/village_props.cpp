#include <cmath>

#include "sample/village/model_kit.h"
#include "sample/village/village_models.h"

namespace {

using art::ModelKit;

constexpr const char *kTimber = "sample\\timber.bmp", *kPlanks = "sample\\planks.bmp", *kIron = "sample\\iron.bmp";

}  // namespace

SampleModel MakeWell() {
  ModelKit kit;
  kit.Part("well").Texture("sample\\stone.bmp");
  kit.Lathe({}, {{-2, 8}, {6, 7.6f}}, 12, 3);
  kit.Lathe({}, {{6, 8.2f}, {7, 8.2f}}, 12, 6).Lathe({}, {{7, 8.2f}, {7.01f, 5.8f}}, 12, 6);
  kit.TwoSided().Lathe({}, {{0, 6}, {7, 5.8f}}, 12, 3).TwoSided(false);
  kit.Texture("sample\\well.bmp").Lathe({}, {{3, 6}, {3.01f, 0}}, 12, 12);
  kit.Texture(kTimber);
  for (const float x : {-7.0f, 7.0f}) kit.Beam({x, 7, 0}, {x, 19, 0}, 1.4f);
  kit.Beam({-8.4f, 15, 0}, {8.4f, 15, 0}, 1.2f).Beam({8.4f, 15, 0}, {8.4f, 12, 0}, 0.6f);
  kit.Texture(kIron).Beam({1.5f, 15, 0}, {1.5f, 10, 0}, 0.3f);
  kit.Texture(kPlanks).Lathe({1.5f, 0, 0}, {{7.4f, 1.3f}, {10.2f, 1.7f}}, 8, 2);
  kit.Texture("sample\\roof1.bmp", 12).TwoSided();
  kit.Tiled({-10, 24, 0}, {10, 24, 0}, {-10, 17, -7}, {10, 17, -7});
  kit.Tiled({10, 24, 0}, {-10, 24, 0}, {10, 17, 7}, {-10, 17, 7});
  kit.TwoSided(false).Texture(kTimber).Beam({-10.4f, 24.2f, 0}, {10.4f, 24.2f, 0}, 1);
  kit.VolumeBox({-8, 0, -8}, {8, 7, 8});
  return kit.Model();
}

// Two steps, on which a flag stands.
SampleModel MakePlinth() {
  constexpr float kLower = village::kPlinthRadius, kUpper = 4;
  ModelKit kit;
  kit.Part("plinth").Texture("sample\\stone.bmp");
  kit.Lathe({}, {{-2, kLower}, {1.2f, kLower}}, 12, 3).Lathe({}, {{1.2f, kLower}, {1.21f, kUpper}}, 12, 3);
  kit.Lathe({}, {{1.2f, kUpper}, {2.4f, kUpper}}, 12, 2).Lathe({}, {{2.4f, kUpper}, {2.41f, 0}}, 12, 2);
  return kit.Model();
}

// Unlit, so that the panes shine on every side.
SampleModel MakeLamp(bool isBlue) {
  ModelKit kit(0);
  kit.Part("lamp").Texture("sample\\stone.bmp").Box({-1.3f, -2, -1.3f}, {1.3f, 1, 1.3f});
  kit.Texture(kIron).Lathe({}, {{1, 0.6f}, {2.5f, 0.4f}, {11.6f, 0.35f}}, 6, 1);
  kit.Box({-1.5f, 11.6f, -1.5f}, {1.5f, 12, 1.5f}, true);
  kit.Texture(isBlue ? "sample\\lantern2.bmp" : "sample\\lantern1.bmp")
      .Lathe({}, {{12, 1.7f}, {14.4f, 1.8f}}, 4, 4, 45);
  kit.Texture(kIron).Lathe({}, {{14.4f, 2.6f}, {15.6f, 0.5f}, {16, 0.1f}}, 4, 1, 45);
  return kit.Model();
}

SampleModel MakeFencePanel() {
  ModelKit kit;
  kit.Part("fence").Texture(kTimber);
  for (const float x : {-5.0f, 5.0f}) kit.Beam({x, -3, 0}, {x, 6.4f, 0}, 1.1f);
  kit.Texture(kPlanks);
  for (const float height : {2.4f, 4.8f}) kit.Beam({-5, height, -0.5f}, {5, height, -0.5f}, 0.4f, 1);
  for (const float x : {-2.5f, 0.0f, 2.5f}) kit.Beam({x, 0.6f, -0.8f}, {x, 6, -0.8f}, 0.9f, 0.4f);
  return kit.Model();
}

// In the heights of the map: planks on two girders, railings, and posts that stand on the bottom of the pond.
SampleModel MakeFootbridge() {
  const village::Land& land = village::Village();
  const auto& [from, to, width, deck, ramp] = *land.bridge;
  const float length = to.x - from.x, side = width / 2, middleX = (from.x + to.x) / 2;
  const auto at = [&](float x, float above, float z) { return Vec3{x - middleX, above - land.GetBridgeHeight(x), z}; };
  ModelKit kit;
  kit.Part("bridge").Texture(kPlanks);
  constexpr float kPlank = 2.5f;
  const int planks = static_cast<int>(length / kPlank);
  for (int i = 0; i < planks; ++i) {
    const float x = from.x + (static_cast<float>(i) + 0.5f) * kPlank, uneven = static_cast<float>(i * 7 % 5) * 0.05f;
    kit.Beam(at(x, uneven - 0.3f, -side), at(x, uneven - 0.3f, side), kPlank * 0.92f, 0.5f);
  }
  kit.Texture(kTimber);
  const int spans = static_cast<int>(length / 15);
  const float span = length / static_cast<float>(spans);
  for (int i = 0; i <= spans; ++i) {
    const float x = from.x + span * static_cast<float>(i);
    for (const float z : {-side, side}) {
      kit.Beam({x - middleX, -land.GetHeight(x, from.z + z) - 1, z}, at(x, 6.6f, z), 1.3f);
      if (i == spans) continue;
      kit.Beam(at(x, -1.2f, z), at(x + span, -1.2f, z), 1, 1.6f);
      for (const float height : {3.0f, 5.6f}) kit.Beam(at(x, height, z), at(x + span, height, z), 0.7f);
    }
  }
  return kit.Model();
}

// A round body whose corners are pushed in or out, so that no two sides are alike.
SampleModel MakeRock() {
  constexpr int kSmooth = 2;
  ModelKit kit(kSmooth);
  kit.Part("rock").Texture("sample\\rock.bmp");
  kit.Lathe({}, {{-3, 10.4f}, {2.5f, 9.8f}, {7, 8.2f}, {9.4f, 4.8f}, {10, 0}}, 9, 2);
  SampleModel rock = kit.Model();
  SampleNode& body = rock.nodes.front();
  // The picture hangs over it like a cloth, its middle on the top.
  for (const ModelFace& face : body.faces) {
    for (int i = 0; i < 3; ++i) {
      const Vec3& corner = body.vertices[face.vertex[i]];
      const float flat = std::hypot(corner.x, corner.z),
                  reach = std::hypot(flat, corner.y + kRockSize) / (3.4f * kRockSize);
      TexVertex& point = body.texVertices[face.texVertex[i]];
      point.u = 0.5f + (flat > 0 ? corner.x / flat * reach : 0);
      point.v = 0.5f + (flat > 0 ? corner.z / flat * reach : 0);
    }
  }
  for (Vec3& corner : body.vertices) {
    const float push = 0.75f + 0.5f * village::Noise(corner.x * 10, corner.z * 10 + corner.y * 23, 40, 31);
    corner = {corner.x * push, corner.y, corner.z * push};
  }
  return rock;
}

// Two posts on stone feet under a small roof.
SampleModel MakeGate() {
  constexpr float kPost = village::kGateRadius, kEnd = kPost + 5;
  ModelKit kit;
  kit.Part("gate");
  for (const float x : {-kPost, kPost}) {
    kit.Texture("sample\\stone.bmp").Box({x - 2.2f, -3, -2.2f}, {x + 2.2f, 5, 2.2f});
    kit.Texture(kTimber).Beam({x, 5, 0}, {x, 29, 0}, 2.2f).Beam({x, 20, 0}, {x * 0.6f, 26, 0}, 1.2f);
  }
  kit.Beam({-kEnd + 1, 26.4f, 0}, {kEnd - 1, 26.4f, 0}, 1.8f).Beam({-kEnd, 32.2f, 0}, {kEnd, 32.2f, 0}, 1);
  kit.Texture("sample\\roof2.bmp", 12).TwoSided();
  kit.Tiled({-kEnd, 32, 0}, {kEnd, 32, 0}, {-kEnd, 28, -4.5f}, {kEnd, 28, -4.5f});
  kit.Tiled({kEnd, 32, 0}, {-kEnd, 32, 0}, {kEnd, 28, 4.5f}, {-kEnd, 28, 4.5f});
  return kit.Model();
}

// A plate in a ring of teeth.
SampleModel MakeTrap() {
  ModelKit kit;
  kit.Part("trap").Texture(kPlanks).Lathe({}, {{0, 2}, {0.7f, 1.8f}, {0.71f, 0}}, 8, 1);
  kit.Texture(kIron).TwoSided().Lathe({}, {{0, 3.6f}, {0.8f, 3.5f}, {0.81f, 2.9f}}, 10, 1);
  for (int i = 0; i < 10; ++i) {
    const float angle = static_cast<float>(i) * 0.6283f;
    kit.Lathe({std::cos(angle) * 3.1f, 0, std::sin(angle) * 3.1f}, {{0.8f, 0.5f}, {2.2f, 0}}, 3, 1);
  }
  return kit.Model();
}
