#include "res/models/granny_model_res.h"

#include <gtest/gtest.h>

#include "base/errors.h"
#include "platform/files.h"
#include "render/texture.h"
#include "sample/figures/creature.h"
#include "sample/figures/guild_flag.h"
#include "temp_folder.h"

namespace {

// The village's creature in a data folder of its own.
class GrannyModel : public testing::Test {
 protected:
  void SetUp() override {
    art::AddCreature(files_);
    art::AddGuildFlag(files_);
    for (const auto& [path, data] : files_.archived) Put(path, data);
    SetBoxHook([this](const std::string& text, const std::string&, BoxButtons) {
      boxes_.push_back(text);
      return BoxResult::Ok;
    });
    CGrannyAnimStore::s_getJobName = [](int job) { return job == 1286 ? "hootling_7.gr2" : "none_0.gr2"; };
  }
  static void Put(const std::string& path, ByteSpan data) {
    const std::string full = "data\\" + path;
    ASSERT_TRUE(platform::MakeFolder(full.substr(0, full.rfind('\\'))));
    ASSERT_TRUE(platform::WriteFile(full, data));
  }

  const TempFolder folder_;
  SampleFiles files_;
  std::vector<std::string> boxes_;
};

}  // namespace

TEST_F(GrannyModel, LoadsMovesAndRests) {
  C3dGrannyModelRes model;
  ASSERT_TRUE(model.Load("model\\3dmob\\hootling_7.gr2"));
  EXPECT_EQ(model.m_modelType, 7);
  ASSERT_GT(model.GetMeshCount(), 1);
  const auto instance = model.Instantiate();
  GrannyControl attack = model.PlayAnimation(2, *instance, nullptr, 1);
  ASSERT_TRUE(attack);
  EXPECT_EQ(model.PlayAnimation(0, *instance, attack, 0), attack) << "one that exists goes on";
  EXPECT_EQ(model.PlayAnimation(5, *instance, nullptr, 0), nullptr);

  EXPECT_TRUE(model.GetMeshData(0).vertices.empty()) << "nowhere to bend it";
  std::vector<GrannyVertex> buffer(model.GetVertexCount(0));
  model.m_deformBuffer = buffer;
  ASSERT_TRUE(model.UpdatePose(0, *instance));
  const GrannyMeshData body = model.GetMeshData(0);
  ASSERT_EQ(body.vertices.size(), buffer.size());
  EXPECT_EQ(static_cast<int>(body.indices.size()), model.GetTriangleCount(0) * 3);
  ASSERT_TRUE(body.texture);
  EXPECT_EQ(body.texture->m_imageWidth, 256);
  const Vec3 before = buffer[0].position;
  model.UpdatePose(0.8f, *instance);
  model.GetMeshData(0);
  EXPECT_GT((buffer[0].position - before).Length(), 1) << "it pecks";
  C3dGrannyModelRes::FreeControl(attack);
  EXPECT_FALSE(attack);
  model.UpdatePose(0.8f, *instance);
  model.GetMeshData(0);
  EXPECT_LT((buffer[0].position - before).Length(), 0.1f);
  EXPECT_TRUE(boxes_.empty());
}

TEST_F(GrannyModel, TellsWhyAFileCantBeShown) {
  Put("model\\3dmob\\closed_1.gr2", Bytes(500, 0xB8));
  Bytes damaged = files_.archived["model\\3dmob\\hootling_7.gr2"];
  damaged.resize(damaged.size() / 2);
  Put("model\\3dmob\\half_1.gr2", damaged);
  C3dGrannyModelRes model;
  EXPECT_FALSE(model.Load("model\\3dmob\\nomark.gr2"));
  EXPECT_FALSE(model.Load("model\\3dmob\\closed_1.gr2"));
  EXPECT_TRUE(boxes_.empty()) << "one line in the log is enough";
  EXPECT_FALSE(model.Load("model\\3dmob\\half_1.gr2"));
  EXPECT_FALSE(model.Load("model\\3dmob\\missing_1.gr2"));
  EXPECT_EQ(boxes_, (std::vector<std::string>{"Unable to load file .gr2 (C3dGrannyModelRes :: Load)",
                                              "Cannot find File : model\\3dmob\\missing_1.gr2"}));
  EXPECT_EQ(model.GetMeshCount(), 0);
  EXPECT_FALSE(model.Instantiate());
}

TEST_F(GrannyModel, SharesAnimationsByKind) {
  CGrannyAnimStore& store = CGrannyAnimStore::GetInstance();
  const auto attack = store.GetAnimation(7, 2);
  ASSERT_TRUE(attack);
  ASSERT_TRUE(platform::RemoveFile("data\\model\\3dmob_bone\\7_attack.gr2"));
  EXPECT_EQ(store.GetAnimation(7, 2), attack) << "it is read once";
  EXPECT_TRUE(store.GetAnimation(7, 0)) << "from the model's own file";
  EXPECT_FALSE(store.GetAnimation(0, 0));
  EXPECT_FALSE(store.GetAnimation(7, 5));
  EXPECT_FALSE(store.GetAnimation(100, 0));

  EXPECT_TRUE(store.Load("model\\3dmob\\guildflag90_1.gr2", 5, 0)) << "flags don't move";
  Put("model\\3dmob_bone\\1_move.gr2", files_.archived["model\\3dmob_bone\\7_move.gr2"]);
  EXPECT_FALSE(store.GetAnimation(1, 1));
  C3dGrannyModelRes flag;
  ASSERT_TRUE(flag.Load("model\\3dmob\\guildflag90_1.gr2"));
  EXPECT_EQ(flag.m_modelType, 1);
  EXPECT_EQ(flag.GetMeshCount(), 2);
  EXPECT_FALSE(flag.GetRigidMeshVertices(1).empty());
}
