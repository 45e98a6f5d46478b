#include "render/renderer.h"

#include <gtest/gtest.h>

#include <memory>
#include <vector>

#include "render/screen.h"
#include "render/texture.h"

namespace {

class RendererTest : public ScreenTest {
 protected:
  void TearDown() override {
    g_lightmapOn = 1;
    ScreenTest::TearDown();
  }

  RPQuad* AddQuad(float x, float y, float size, std::uint32_t color, int flags, float rhw = 0.5f) {
    RPQuad* quad = renderer->BorrowQuadRP();
    for (int i = 0; i < 4; ++i) {
      TLVertex& vertex = quad->quad[i];
      vertex.x = x + (i & 1) * size;
      vertex.y = y + (i >> 1) * size;
      vertex.z = 0.5f;
      vertex.rhw = rhw;
      vertex.color = color;
    }
    quad->srcBlend = kBlendSrcAlpha;
    quad->destBlend = kBlendInvSrcAlpha;
    renderer->AddRP(quad, flags);
    return quad;
  }
};

// Whatever was queued first: of two lists the later one lies on top.
TEST_F(RendererTest, DrawsItsListsInOrder) {
  struct List {
    int flags;
    std::uint32_t color;
  };
  // Those that add light lie above by adding it.
  constexpr List kLists[] = {
      {0, 0xFF000010},     {0x101, 0xFF000020}, {0x103, 0xFF000100}, {0x001, 0xFF000040},
      {0x003, 0xFF000200}, {0x105, 0xFF000080}, {0x201, 0xFF0000C0}, {0x203, 0xFF000400},
  };
  constexpr int kCount = std::size(kLists);
  const auto draw = [](std::uint32_t under, const List& list) {
    return ((list.flags & kRenderAdd ? under : 0) + list.color) & 0xFFFFFF;
  };
  renderer->Clear(true);
  for (int first = 0; first < kCount; ++first) {
    for (int second = first + 1; second < kCount; ++second) {
      for (const int list : {second, first}) {
        AddQuad(first * 10, second * 10, 5, kLists[list].color, kLists[list].flags);
      }
    }
  }
  ASSERT_TRUE(renderer->DrawScene());
  ReadScreen();
  for (int first = 0; first < kCount; ++first) {
    for (int second = first + 1; second < kCount; ++second) {
      EXPECT_EQ(PixelAt(first * 10 + 2, second * 10 + 2), draw(draw(0, kLists[first]), kLists[second]))
          << std::hex << kLists[first].flags << " " << kLists[second].flags;
    }
  }
}

TEST_F(RendererTest, DrawsFarPrimitivesFirstAndOverlaysAsQueued) {
  struct Case {
    int flags;
    bool isByDepth;
  };
  for (const Case c : {Case{kRenderBlend, true}, {kRenderBlend | kRenderDepth, true}, {kRenderScreen, false}}) {
    AddQuad(0, 0, 10, 0xFF0000FF, c.flags, 0.02f);
    AddQuad(0, 0, 10, 0xFF00FF00, c.flags, 0.01f);
    AddQuad(20, 0, 10, 0xFF0000FF, c.flags, 0.01f);  // equally far: in the order queued
    AddQuad(20, 0, 10, 0xFF00FF00, c.flags, 0.01f);
    renderer->DrawScene();
    ReadScreen();
    EXPECT_EQ(PixelAt(5, 5), c.isByDepth ? 0x0000FFu : 0x00FF00u) << c.flags;
    EXPECT_EQ(PixelAt(25, 5), 0x00FF00u) << c.flags;
  }
}

TEST_F(RendererTest, KeepsWhatWasQueuedWhenItsOwnerGoes) {
  constexpr std::uint32_t kPixel = 0xFFF80000;
  auto texture = std::make_unique<CTexture>(1, 1, kArgb1555);
  texture->Update(0, 0, 1, 1, &kPixel);
  auto triangle = std::make_unique<TriFace>();
  const float corners[3][2] = {{0, 0}, {100, 0}, {0, 100}};
  for (int i = 0; i < 3; ++i) triangle->verts[i] = {corners[i][0], corners[i][1], 0, 1, 0xFFFFFFFF};
  triangle->texture = texture.get();
  renderer->AddTriangle(triangle.get(), kRenderScreen);
  triangle.reset();
  texture.reset();
  renderer->DrawScene();
  ReadScreen();
  EXPECT_EQ(PixelAt(20, 20), 0xFF0000u);
}

// Strips of any length, indexed ones too; the ground's culling tells the sides of every triangle.
TEST_F(RendererTest, DrawsStripsAndIndexedTriangles) {
  TLVertex strip[6];
  for (int i = 0; i < 6; ++i) {
    strip[i] = {.x = 10.f + 20 * (i / 2), .y = i % 2 ? 30.f : 10.f, .z = 0, .rhw = 1, .color = 0xFFFFFFFF};
  }
  constexpr std::uint16_t kIndices[] = {0, 1, 2, 4, 3, 5};
  RPFace face;
  face.verts = strip;
  face.numVerts = 6;
  face.primType = kTriangleStrip;
  g_lightmapOn = 0;
  renderer->AddRP(&face, kRenderGround);
  renderer->DrawScene();
  ReadScreen();
  for (const int x : {12, 28, 32, 48}) EXPECT_EQ(PixelAt(x, 20), 0xFFFFFFu) << x;

  renderer->Clear(true);
  face.primType = kTriangleList;
  face.indices = kIndices;
  face.numIndices = 6;
  renderer->AddRP(&face, kRenderGround);
  renderer->DrawScene();
  ReadScreen();
  EXPECT_EQ(PixelAt(12, 20), 0xFFFFFFu);
  EXPECT_EQ(PixelAt(28, 28), 0x000000u);
  EXPECT_EQ(PixelAt(48, 20), 0xFFFFFFu);
}

TEST_F(RendererTest, LightsTheGroundByItsMap) {
  constexpr std::uint32_t kGround = 0xFF808080, kLight = 0x80204000;  // half the ground, and some red and green
  CTexture ground(1, 1, kArgb8888), light(1, 1, kArgb8888);
  ground.Update(0, 0, 1, 1, &kGround);
  light.Update(0, 0, 1, 1, &kLight);
  const auto addQuad = [&] {
    LightmapQuad* quad = renderer->BorrowLightmapQuad();
    for (int i = 0; i < 4; ++i) {
      // Counter-clockwise, as the ground is seen from above.
      quad->verts[i] = {.x = i & 1 ? 0.f : 10.f,
                        .y = i & 2 ? 10.f : 0.f,
                        .z = 0.5f,
                        .rhw = 1,
                        .color = 0xFFFFFFFF,
                        .u1 = 0.5f,
                        .v1 = 0.5f};
    }
    quad->texture0 = &ground;
    quad->texture1 = &light;
    renderer->AddLightmapQuad(quad);
    // Without light maps this takes the place of the pair.
    RPQuad* plain = renderer->BorrowQuadRP();
    for (int i = 0; i < 4; ++i) plain->quad[i] = {quad->verts[i].x, quad->verts[i].y, 0.5f, 1, 0xFF0000FF};
    renderer->AddRP(plain, kRenderGround);
  };
  addQuad();
  renderer->DrawScene();
  ReadScreen();
  EXPECT_TRUE(IsNear(PixelAt(5, 5), 0x608040)) << std::hex << PixelAt(5, 5);
  renderer->Clear(true);
  g_lightmapOn = 0;
  addQuad();
  renderer->DrawScene();
  ReadScreen();
  EXPECT_EQ(PixelAt(5, 5), 0x0000FFu);
}

TEST_F(RendererTest, LendsVerticesThatStayInPlace) {
  std::vector<TLVertex*> lent;
  for (int i = 0; i < 100; ++i) {
    lent.push_back(renderer->AllocVertices(1000));
    EXPECT_EQ(lent.back()[999].specular, 0xFF000000);
    lent.back()[0].x = static_cast<float>(i);
  }
  for (int i = 0; i < 100; ++i) EXPECT_EQ(lent[i]->x, static_cast<float>(i));
  renderer->DrawScene();
  EXPECT_EQ(renderer->AllocVertices(1000), lent[0]);
  EXPECT_EQ(lent[0]->x, 0);
}

}  // namespace
