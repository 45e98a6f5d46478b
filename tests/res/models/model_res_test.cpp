#include "res/models/model_res.h"

#include <gtest/gtest.h>

#include "res/map_file.h"
#include "sample/formats/model_file.h"

namespace {

// A square of two triangles whose second one has the first texture.
SampleNode MakeSquare(const std::string& name, const std::string& parent) {
  SampleNode node;
  node.name = name, node.parent = parent;
  node.textures = {1, 0};
  node.vertices = {{0, 0, 0}, {10, 0, 0}, {0, 0, 10}, {10, 0, 10}};
  node.texVertices = {{0, 0, 0}, {7, 1, 0}, {0, 0, 1}, {0, 1, 1}};
  node.faces = {{{0, 1, 2}, {0, 1, 2}, 1, 0, 3}, {{1, 3, 2}, {1, 3, 2}, 0, 1, 4}};
  return node;
}

SampleModel MakeModel() {
  SampleModel model;
  model.animLength = 900;
  model.shadeType = 1;
  model.alpha = 100;
  model.textures = {"a.bmp", "b.bmp"};
  model.nodes = {MakeSquare("base", ""), MakeSquare("arm", "base")};
  model.nodes[0].offset.MakeTranslation(0, 5, 0);
  model.nodes[0].posKeys = {{0, 1, 2, 3}, {10, 4, 5, 6}};
  model.boxes = {{{10, 4, 10}, {1, 2, 3}, {}, 0}, {{10, 4, 10}, {}, {}, 1}};
  return model;
}

}  // namespace

TEST(ModelRes, EachVersionHasItsFields) {
  const struct {
    int minor, alpha, smoothGroup;
    std::uint32_t cornerColor;
    std::size_t boxes;
    float boxWidth;
  } cases[] = {
      {1, 255, 0, 0xFFFFFFFF, 0, 0}, {2, 255, 4, 7, 2, 10}, {3, 255, 4, 7, 2, 13},
      {4, 100, 4, 7, 2, 13},         {5, 100, 4, 7, 2, 13},
  };
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.minor);
    C3dModelRes model;
    ASSERT_TRUE(LoadFrom(model, WriteModel(MakeModel(), expected.minor)));
    EXPECT_EQ(model.m_animLength, 900);
    EXPECT_EQ(model.m_alpha, expected.alpha);
    const C3dModelNode& base = *model.m_nodes[0];
    EXPECT_EQ(base.alpha, expected.alpha);
    EXPECT_EQ(base.posTrack.m_keys.size(), 2u);
    EXPECT_EQ(base.mesh->m_vertices[3], (Vec3{10, 5, 10})) << "moved by the offset";
    EXPECT_EQ(base.mesh->m_faces[0].texture, 0) << "sorted by texture";
    EXPECT_EQ(base.mesh->m_faces[0].smoothGroup, expected.smoothGroup);
    EXPECT_EQ(base.mesh->m_faces[0].twoSided, 1u);
    EXPECT_EQ(base.mesh->m_texVertices[1].color, expected.cornerColor);
    EXPECT_EQ(base.mesh->m_cornerNormals[0], (Vec3{0, 1, 0}));
    ASSERT_EQ(model.m_volumeBoxes.size(), expected.boxes);
    if (expected.boxes == 0) continue;
    EXPECT_EQ(model.m_volumeBoxes[0].size, (Vec3{expected.boxWidth, 4, expected.boxWidth}));
    EXPECT_EQ(model.m_volumeBoxes[1].size, (Vec3{10, 4, 10}));
  }
}

TEST(ModelRes, HangsPartsBelowTheFirstOfTheirParentsName) {
  SampleModel file = MakeModel();
  file.nodes = {MakeSquare("a", "a"), MakeSquare("b", "a"), MakeSquare("b", "b"), MakeSquare("c", "b"),
                MakeSquare("d", "nobody")};
  C3dModelRes model;
  ASSERT_TRUE(LoadFrom(model, WriteModel(file)));
  const C3dModelNode *a = model.FindNode("a"), *b = model.FindNode("b");
  EXPECT_EQ(a->parent, nullptr) << "no part is its own parent";
  EXPECT_EQ(a->children, std::vector{model.m_nodes[1].get()});
  EXPECT_EQ(b->children, (std::vector{model.m_nodes[2].get(), model.m_nodes[3].get()}));
  EXPECT_EQ(model.FindNode("d")->parent, nullptr);
  EXPECT_EQ(model.m_meshes["b"], model.m_nodes[2]->mesh.get());

  // A ring of parents stays open somewhere.
  file.nodes = {MakeSquare("a", "c"), MakeSquare("b", "a"), MakeSquare("c", "b")};
  ASSERT_TRUE(LoadFrom(model, WriteModel(file)));
  EXPECT_TRUE(model.FindNode("c")->parent == nullptr || model.FindNode("a")->parent == nullptr);
}

TEST(ModelRes, RefusesDamagedFiles) {
  C3dModelRes model;
  for (int minor : {1, 5}) {
    const Bytes good = WriteModel(MakeModel(), minor);
    for (std::size_t length = 0; length < good.size(); length += 7) {
      EXPECT_FALSE(LoadFrom(model, Bytes(good.begin(), good.begin() + length))) << length;
    }
  }
  SampleModel file = MakeModel();
  file.nodes[0].faces[0].vertex[2] = 4;
  file.nodes[0].faces.push_back({{0, 1, 2}, {0, 9, 2}, 0, 0, 0});
  ASSERT_TRUE(LoadFrom(model, WriteModel(file)));
  EXPECT_EQ(model.m_nodes[0]->mesh->m_faces.size(), 1u) << "faces without their corners are left out";
  file.nodes[0].textures = {2};
  EXPECT_FALSE(LoadFrom(model, WriteModel(file)));
}
