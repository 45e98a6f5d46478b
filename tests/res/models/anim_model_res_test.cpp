#include "res/models/anim_model_res.h"

#include <gtest/gtest.h>

#include "res/map_file.h"
#include "sample/formats/model_file.h"

namespace {

SampleAnimModel MakeAnimModel() {
  SampleAnimModel model;
  model.frameCount = 2;
  model.alpha = 128;
  model.textures = {"a.bmp"};
  const std::vector<Vec3> flat = {{0, 0, 0}, {1, 0, 0}, {0, 0, 1}}, turned = {{0, 0, 0}, {0, 0, 1}, {1, 0, 0}};
  const std::vector<TexVertex> corners = {{0, 0, 0}, {0, 1, 0}, {1, 0, 1}};
  model.nodes = {{"body", "", {0}, {flat, turned}, {corners}, {{{0, 1, 2}, {0, 1, 2}, 0, 0, 0}}},
                 {"wing", "body", {}, {flat, flat}, {corners, corners}, {}}};
  return model;
}

}  // namespace

TEST(AnimModelRes, ReadsEveryVersion) {
  for (const auto& [minor, alpha] : {std::pair{1, 255}, {2, 255}, {3, 128}, {4, 255}}) {
    C3dAnimModelRes model;
    ASSERT_TRUE(LoadFrom(model, WriteAnimModel(MakeAnimModel(), minor))) << minor;
    EXPECT_EQ(model.m_alpha, alpha);
    const C3dAnimModelNode &body = *model.m_nodes[0], &wing = *model.m_nodes[1];
    EXPECT_EQ(body.frames[1].vertices[2], (Vec3{1, 0, 0}));
    EXPECT_TRUE(body.sharedTexVertices);
    EXPECT_TRUE(body.frames[1].texVertices.empty());
    EXPECT_EQ(wing.frames[1].texVertices.size(), 3u);
    EXPECT_EQ(wing.parent, &body);
  }
  Bytes damaged = WriteAnimModel(MakeAnimModel());
  damaged.back() ^= 1;
  C3dAnimModelRes model;
  EXPECT_FALSE(LoadFrom(model, damaged)) << "the last guard word";
}

TEST(AnimModelRes, LightsTheCornersOfOneFrame) {
  C3dAnimModelRes model;
  ASSERT_TRUE(LoadFrom(model, WriteAnimModel(MakeAnimModel())));
  C3dAnimModelNode& body = *model.m_nodes[0];
  const Vec3 light{0, 1, 0}, diffuse{1, 0.5f, 0}, ambient{0.2f, 0.2f, 0.2f};
  for (int shadeType : {1, 2}) {
    body.CalcColors({}, 0, light, diffuse, ambient, shadeType, 128);
    EXPECT_EQ(body.colors, (std::vector<std::uint32_t>{0x80FFB233, 0x80FFB233, 0x80805919}))
        << "the last at half scale";
    body.CalcColors({}, 1, light, diffuse, ambient, shadeType, 128);
    EXPECT_EQ(body.colors[0], 0x80333333u) << "turned away";
  }
  body.CalcColors({}, 0, light, diffuse, ambient, 0, 128);
  EXPECT_EQ(body.colors[2], 0x80FFFFFFu);
}

TEST(AnimModelRes, RefusesMoreFramesThanItsNodesCouldHold) {
  SampleAnimModel empty;
  empty.frameCount = 5000;
  empty.nodes.resize(100, {"node", "", {}, {{}}, {{}}, {}});
  C3dAnimModelRes model;
  EXPECT_FALSE(LoadFrom(model, WriteAnimModel(empty)));
  empty.frameCount = 2;
  EXPECT_TRUE(LoadFrom(model, WriteAnimModel(empty)));
}
