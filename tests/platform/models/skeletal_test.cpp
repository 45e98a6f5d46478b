#include "platform/models/skeletal.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <random>

#include "platform/files.h"
#include "sample/figures/figure.h"
#include "sample/formats/skeletal_file.h"
#include "temp_folder.h"

using platform::SkeletalAnimation;
using platform::SkeletalInstance;
using platform::SkeletalMesh;
using platform::SkeletalModel;
using platform::SkeletalVertex;
using platform::WorldPose;

namespace {

enum Bone { kArm, kHand };

// An arm along x with its hand two units out. One ribbon bends with both, a ball rides on the hand.
SkeletalModel MakeArm() {
  art::Canvas picture(2, 2, 0xFF336699);
  picture.Set(1, 0, 0x80FF0000);
  art::Figure arm(picture, "paint");
  arm.AddBone("arm", -1, {});
  arm.AddBone("hand", kArm, {2, 0, 0});
  const auto pull = [](const Vec3& place) {
    const float hand = place.x / 4;
    return SkeletalMesh::Weights{{kArm, kHand}, {1 - hand, hand}};
  };
  arm.AddSurface(
      arm.AddSkin("ribbon"),
      [](float u, float v) {
        return Vec3{u * 4, -v, 0};
      },
      2, 1, {}, pull);
  arm.AddSurface(arm.AddRigid("ball", kHand), art::Ball({3, 0, 0}, {1, 1, 1}), 4, 2, {0, 0, 0.5f, 1});
  SkeletalModel model = arm.GetModel();
  // The hand swings up by a quarter turn in two seconds; the arm jumps up after one.
  const auto wave = std::make_shared<SkeletalAnimation>();
  wave->name = "wave";
  const float up = std::sqrt(0.5f);
  wave->tracks = {
      {"hand",
       SkeletalAnimation::Target::Rotation,
       SkeletalAnimation::Blend::Linear,
       {0, 2},
       {0, 0, 0, 1, 0, 0, up, up}},
      {"arm", SkeletalAnimation::Target::Position, SkeletalAnimation::Blend::Step, {0, 1}, {0, 0, 0, 0, 5, 0}}};
  model.animations.push_back(wave);
  return model;
}

std::shared_ptr<SkeletalModel> Reread(const SkeletalModel& model) {
  std::string error;
  auto read = platform::ReadSkeletalModel(MakeSkeletalFile(model), error);
  EXPECT_TRUE(read) << error;
  return read;
}

void ExpectNear(const Vec3& a, const Vec3& b) {
  EXPECT_NEAR(a.x, b.x, 1e-4);
  EXPECT_NEAR(a.y, b.y, 1e-4);
  EXPECT_NEAR(a.z, b.z, 1e-4);
}

// A file of the description alone.
Bytes MakePlainFile(std::string json) {
  json.resize((json.size() + 3) / 4 * 4, ' ');
  const auto size = static_cast<std::uint32_t>(json.size());
  return ByteWriter().Raw("glTF").U32(2).U32(size + 20).U32(size).Raw("JSON").Raw(json).Take();
}

// Where the tip of the hand, four units out at rest, is carried.
Vec3 TipOf(const SkeletalInstance& instance) {
  WorldPose pose;
  instance.BuildWorldPose(pose);
  const auto& bones = instance.GetModel().bones;
  const auto hand = std::find_if(bones.begin(), bones.end(), [](const auto& bone) { return bone.name == "hand"; });
  Vec3 tip;
  tip.Transform({2, 0, 0}, pose[hand - bones.begin()]);
  return tip;
}

}  // namespace

TEST(SkeletalModel, BendsItsMeshesWithItsBones) {
  const std::shared_ptr<SkeletalModel> arm = Reread(MakeArm());
  ASSERT_EQ(arm->meshes.size(), 2u);
  ASSERT_EQ(arm->textures.size(), 1u);
  EXPECT_EQ(arm->textures[0].pixels, (std::vector<std::uint32_t>{0xFF336699, 0x80FF0000, 0xFF336699, 0xFF336699}));
  EXPECT_TRUE(arm->textures[0].hasAlpha);

  SkeletalInstance instance(arm);
  instance.Play(arm->animations[0], 0)->SetLoopCount(1);
  instance.SetClock(2);
  WorldPose pose;
  instance.BuildWorldPose(pose);
  const SkeletalMesh& ribbon = arm->meshes[0];
  std::vector<SkeletalVertex> bent(ribbon.vertices.size());
  platform::DeformMesh(ribbon, ribbon.bones, pose, bent);
  const auto wherePointGoes = [&](const Vec3& rest) {
    const auto isThere = [&](const SkeletalVertex& vertex) { return vertex.position == rest; };
    const auto found = std::find_if(ribbon.vertices.begin(), ribbon.vertices.end(), isThere);
    return bent.at(found - ribbon.vertices.begin()).position;
  };
  ExpectNear(wherePointGoes({0, 0, 0}), {0, 5, 0});
  ExpectNear(wherePointGoes({4, 0, 0}), {2, 7, 0});
  ExpectNear(wherePointGoes({2, -1, 0}), {2.5f, 4.5f, 0});  // half with the arm to (2, 4), half with the hand to (3, 5)
  ExpectNear(bent[0].normal, {0, 0, 1});

  const SkeletalMesh& ball = arm->meshes[1];
  ASSERT_TRUE(ball.IsRigid());
  Vec3 center;
  center.Transform({1, 0, 0}, pose[ball.bones[0]]);
  ExpectNear(center, {2, 6, 0});
}

TEST(SkeletalInstance, PlaysHoldsAndReplacesAnimations) {
  const std::shared_ptr<SkeletalModel> arm = Reread(MakeArm());
  SkeletalInstance instance(arm);
  ExpectNear(TipOf(instance), {4, 0, 0});
  const float slant = 2 * std::sqrt(0.5f);

  auto once = instance.Play(arm->animations[0], 10);
  once->SetLoopCount(1);
  EXPECT_FLOAT_EQ(once->GetDurationLeft(), 2);
  instance.SetClock(11);
  ExpectNear(TipOf(instance), {2 + slant, 5 + slant, 0});
  instance.SetClock(50);
  EXPECT_EQ(once->GetDurationLeft(), 0);
  instance.FreeCompletedControls();
  ExpectNear(TipOf(instance), {2, 7, 0});

  auto endless = instance.Play(arm->animations[0], 50);
  endless->SetLoopCount(0);
  instance.SetClock(50 + 2 * 7 + 0.999f);
  EXPECT_NEAR(TipOf(instance).y, slant, 0.01) << "the one that runs counts, not the one that has ended";
  EXPECT_TRUE(std::isinf(endless->GetDurationLeft()));
  endless->SetActive(false);
  once.reset();
  endless.reset();
  instance.FreeCompletedControls();
  ExpectNear(TipOf(instance), {4, 0, 0});
}

TEST(SkeletalModel, FollowsSmoothCurves) {
  SkeletalModel model = MakeArm();
  auto curve = std::make_shared<SkeletalAnimation>();
  // Away from 0 at 3 units a second, into 1 at rest.
  curve->tracks = {{"arm",
                    SkeletalAnimation::Target::Position,
                    SkeletalAnimation::Blend::Cubic,
                    {0, 2},
                    {0, 0, 0, 0, 0, 0, 3, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0}}};
  model.animations = {curve};
  const auto read = Reread(model);
  SkeletalInstance instance(read);
  instance.Play(read->animations[0], 0);
  instance.SetClock(1);
  ExpectNear(TipOf(instance), {4 + 0.5f + 3 * 2 / 8.0f, 0, 0});
}

// Whatever a file claims, it is read whole or refused.
TEST(SkeletalModel, SurvivesDamagedFiles) {
  const Bytes good = MakeSkeletalFile(MakeArm());
  std::mt19937 random(3);
  int read = 0;
  for (int i = 0; i < 500; ++i) {
    Bytes file = good;
    if (i % 10 == 0) file.resize(random() % file.size());
    for (int k = random() % 4; k >= 0 && !file.empty(); --k) {
      std::uint8_t& byte = file[random() % file.size()];
      byte = byte >= '0' && byte <= '9' ? '0' + random() % 10 : i % 2 ? static_cast<std::uint8_t>(random()) : byte;
    }
    std::string error;
    const auto model = platform::ReadSkeletalModel(file, error);
    if (!model) continue;
    ++read;
    SkeletalInstance instance(model);
    for (const auto& animation : model->animations) instance.Play(animation, 0);
    instance.SetClock(0.5f);
    WorldPose pose;
    instance.BuildWorldPose(pose);
    for (const SkeletalMesh& mesh : model->meshes) {
      std::vector<SkeletalVertex> out(mesh.vertices.size());
      if (!mesh.IsRigid()) platform::DeformMesh(mesh, mesh.bones, pose, out);
      for (const std::uint16_t index : mesh.indices) ASSERT_LT(index, mesh.vertices.size());
      ASSERT_LT(mesh.texture, static_cast<int>(model->textures.size()));
    }
  }
  EXPECT_GT(read, 50);
  EXPECT_LT(read, 450);
}

TEST(SkeletalModel, ReadsNoFilesBesideItsOwn) {
  const TempFolder folder;
  ASSERT_TRUE(platform::WriteFile("b.bin", "abcd"));
  std::string error;
  EXPECT_FALSE(platform::ReadSkeletalModel(
      MakePlainFile(R"({"asset":{"version":"2.0"},"scenes":[{"nodes":[0]}],"nodes":[{"name":"a"}],
                        "buffers":[{"uri":"b.bin","byteLength":4}]})"),
      error));
  EXPECT_NE(error.find("b.bin"), error.npos) << error;
}

// Mirrored, turned by a quarter about z, stretched and moved.
TEST(SkeletalModel, TakesMatricesOfNodesApart) {
  std::string error;
  const auto model = platform::ReadSkeletalModel(MakePlainFile(R"({"asset":{"version":"2.0"},"scenes":[{"nodes":[0]}],
                        "nodes":[{"matrix":[0,2,0,0, -3,0,0,0, 0,0,-4,0, 5,6,7,1]}]})"),
                                                 error);
  ASSERT_TRUE(model) << error;
  WorldPose pose;
  SkeletalInstance(model).BuildWorldPose(pose);
  Vec3 moved;
  moved.Transform({1, 1, 1}, pose.at(0));
  ExpectNear(moved, {5 - 3, 6 + 2, 7 - 4});
}

TEST(SkeletalModel, RefusesWhatWouldBreakItsParser) {
  const std::string start = R"({"asset":{"version":"2.0"},"scenes":[{"nodes":[0]}],"nodes":[{"name":"[\"[a"}],)";
  const std::pair<std::string, const char*> cases[] = {
      {R"("extras":)" + std::string(30000, '[') + std::string(30000, ']'), "nested"},
      {R"("buffers":[{"byteLength":3,"uri":"data:application/octet-stream;base64,AAAA"}],
          "bufferViews":[{"buffer":0,"byteOffset":2,"byteLength":2000000000}],
          "images":[{"bufferView":0,"mimeType":"image/png"}])",
       "outside its buffer"}};
  for (const auto& [text, reason] : cases) {
    std::string error;
    EXPECT_FALSE(platform::ReadSkeletalModel(MakePlainFile(start + text + "}"), error));
    EXPECT_NE(error.find(reason), error.npos) << error;
  }
}
