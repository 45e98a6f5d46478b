// The numbers and corners behind the pictures: one kind for each drawing that several kinds share.
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <utility>
#include <vector>

#include "effects/effect_prim.h"
#include "effects/prim_settings.h"
#include "effects/qrv_effect.h"
#include "effects/str_player.h"
#include "game/game_run.h"
#include "platform/files.h"
#include "render/draw_lists.h"
#include "render/renderer.h"
#include "sample/formats/effect_file.h"
#include "world/view.h"

namespace {

class EffectKinds : public GameRun {
 protected:
  ~EffectKinds() override { g_queueHook = nullptr; }

  // Views without perspective.
  static constexpr Matrix kFromFront{{{1, 0, 0}, {0, 1, 0}, {0, 0, 0}, {0, 0, 1}}};
  static constexpr Matrix kFromAbove{{{1, 0, 0}, {0, 0, 0}, {0, 1, 0}, {0, 0, 1}}};

  static std::vector<TLVertex> Look(CEffectPrim& p, const Matrix& view) {
    static std::vector<TLVertex> seen;
    seen.clear();
    g_queueHook = [](const RPFace& face) { seen.insert(seen.end(), face.verts, face.verts + face.numVerts); };
    p.Render(view);
    g_queueHook = nullptr;
    return seen;
  }

  struct Corner {
    Vec3 place;  // in the world
    Vec2 uv;
  };
  static std::vector<Corner> GetQueuedCorners(CEffectPrim& p) {
    const CRenderer& renderer = *CRenderer::GetInstance();
    const std::vector<TLVertex> front = Look(p, kFromFront), above = Look(p, kFromAbove);
    std::vector<Corner> corners;
    for (std::size_t i = 0; i < front.size() && i < above.size(); ++i) {
      corners.push_back({{(front[i].x - renderer.m_halfWidth) / renderer.m_projScaleX,
                          (front[i].y - renderer.m_halfHeight) / renderer.m_projScaleY,
                          (above[i].y - renderer.m_halfHeight) / renderer.m_projScaleY},
                         {front[i].u, front[i].v}});
    }
    return corners;
  }
};

// Where four corners lie in the picture, and how two faces take them.
struct Cut {
  std::array<Vec2, 4> uv{{{0, 1}, {1, 1}, {1, 0}, {0, 0}}};
  std::array<int, 6> faces{0, 1, 2, 3, 2, 0};
};
// One of its 21 columns.
constexpr Cut Column(int number) {
  const float left = static_cast<float>(number) / 21, right = static_cast<float>(number + 1) / 21;
  return {{{{left, 1}, {right, 1}, {right, 0}, {left, 0}}}};
}

struct KindCase {
  const char* name;
  int kind, ticks;
  void (*setUp)(CEffectPrim& p, PrimBand& band);
  int quad;
  Corners corners;
  Cut cut{};
};

// Sines and cosines are those of 30 and 60 degrees wherever a ring doesn't need its own steps.
const KindCase kKindCases[] = {
    {"ring wall: 10 x 1.15 high in its middle, leaning at 30 degrees, on a ring of 5",
     31,
     1,
     [](CEffectPrim& p, PrimBand& b) {
       p.m_speedAccel = fx::kWidensSlowly;
       b.m_arc = 360, b.m_startAngle = 357, b.m_frame = 89, b.m_radius = 10, b.m_ringRadius = 4.9f, b.m_tilt = 31;
     },
     9,
     {{{-4.755f, 0, 1.545f}, {-5, 0, 0}, {-14.959f, -5.75f, 0}, {-14.110f, -5.679f, 4.585f}}},
     Column(9)},
    {"coarse ring wall: 13 high at its end, its middle moved by (1, 3) and turned by 90 degrees",
     36,
     1,
     [](CEffectPrim& p, PrimBand& b) {
       p.m_band[2].m_viewAngle = 90;
       b.m_point[0] = {1, fx::kHasMiddle, 3};
       b.m_arc = 90, b.m_startAngle = 90, b.m_frame = 89, b.m_radius = 10, b.m_ringRadius = 2, b.m_tilt = 31;
     },
     9,
     {{{-5.015f, 0, 1.319f}, {-5.04f, 0, 1}, {-16.298f, -6.5f, 1}, {-16.103f, -6.481f, 3.075f}}},
     Column(9)},
    {"band square: 10 x 0.85, turned by 30 degrees",
     26,
     1,
     [](CEffectPrim&, PrimBand& b) {
       b.m_startAngle = 29, b.m_ringRadius = 10, b.m_tilt = 210, b.m_segHeight[fx::kLiftSlot] = -3;
     },
     0,
     {{{7.361f, -3, 4.25f}, {-4.25f, -3, 7.361f}, {-7.361f, -3, -4.25f}, {4.25f, -3, -7.361f}}}},
    {"billboard: 10 x 1.025, yaw and pitch 30 degrees",
     58,
     1,
     [](CEffectPrim&, PrimBand& b) {
       b.m_ringRadius = 10, b.m_segHeight[fx::kThrobSlot] = 27, b.m_point[0] = {1, 2, 3};
     },
     0,
     {{{9.877f, 2, 8.125f}, {-3.438f, 7.125f, 10.688f}, {-7.877f, 2, -2.125f}, {5.438f, -3.125f, -4.688f}}}},
    {"the same in another look: mirrored",
     58,
     1,
     [](CEffectPrim&, PrimBand& b) {
       b.m_ringRadius = 10, b.m_segHeight[fx::kThrobSlot] = 27, b.m_segDone[fx::kLookSlot] = fx::kLookBlueLight,
       b.m_point[0] = {1, 2, 3};
     },
     0,
     {{{-3.438f, 7.125f, 10.688f}, {9.877f, 2, 8.125f}, {5.438f, -3.125f, -4.688f}, {-7.877f, 2, -2.125f}}}},
    {"shaped billboard: the oblong of 10 x 0.95, at the height of its third point",
     95,
     1,
     [](CEffectPrim&, PrimBand& b) {
       b.m_ringRadius = 10, b.m_arc = 60, b.m_segHeight[fx::kThrobSlot] = 270,
       b.m_segHeight[fx::kShapeSlot] = fx::kTallShape;
       b.m_point[0] = {1, 2, 3}, b.m_point[2].y = 7;
     },
     0,
     {{{1.551f, 11.114f, 11.545f}, {9.227f, 7, 7.75f}, {0.449f, 2.886f, -5.545f}, {-7.227f, 7, -1.75f}}}},
    {"ground square: flown 2 and 2.04 along z, turned by 60 degrees",
     119,
     2,
     [](CEffectPrim& p, PrimBand& b) {
       p.m_offset = {0.01f, 0, 7};  // just short of 90 degrees
       b.m_ringRadius = 10, b.m_segHeight[fx::kSpeedSlot] = 2, b.m_point[0] = {1, 2, 3};
     },
     0,
     {{{-7.660f, 2, 12.04f}, {-4, 2, -1.620f}, {9.660f, 2, 2.04f}, {6, 2, 15.700f}}}},
    {"upright square: the same, standing along its way",
     126,
     2,
     [](CEffectPrim& p, PrimBand& b) {
       p.m_offset = {0.01f, 0, 7};  // just short of 90 degrees
       b.m_ringRadius = 10, b.m_segHeight[fx::kSpeedSlot] = 2, b.m_point[0] = {1, 2, 3};
     },
     0,
     {{{1, 7, -1.620f}, {1, -6.660f, 2.04f}, {1, -3, 15.700f}, {1, 10.660f, 12.04f}}}},
    {"cone: risen by 2; its second face begins where the first ended",
     13,
     1,
     [](CEffectPrim& p, PrimBand&) {
       p.m_speed = 2, p.m_innerRadius = 3, p.m_outerRadius = 5, p.m_height = 4, p.m_arcAngle = 90;
     },
     0,
     {{{3, -2, 0}, {5, -6, 0}, {0, -2, 3}, {0, -6, 5}}},
     {{{{0, 1}, {0, 0}, {0.25f, 1}, {0.25f, 0}}}, {0, 1, 2, 2, 1, 3}}},
    {"quad: 6 wide and 4 high, pitched and turned by 90 degrees",
     15,
     1,
     [](CEffectPrim& p, PrimBand&) {
       p.m_width = 3, p.m_height = 2, p.m_pitch = p.m_angle = 90, p.m_texV0 = 0.2f, p.m_texV1 = 0.8f;
     },
     0,
     {{{-2, -3, 0}, {-2, 3, 0}, {2, -3, 0}, {2, 3, 0}}},
     {{{{0, 0.2f}, {1, 0.2f}, {0, 0.8f}, {1, 0.8f}}}, {0, 1, 2, 3, 2, 1}}},
    {"fire ring: each piece of the wall is painted twice before the next",
     149,
     0,
     [](CEffectPrim&, PrimBand& b) { b.m_arc = 360, b.m_ringRadius = 5, b.m_tilt = 90, b.m_segHeight.fill(4); },
     1,
     {{{5, 0, 0}, {4.755f, 0, 1.545f}, {4.755f, -4, 1.545f}, {5, -4, 0}}},
     Column(0)},
};

void PlayCase(CEffectPrim& p, CQrvEffect& master, const auto& test) {
  p.Init(&master, test.kind, {});
  p.m_band[0].m_state = 1, p.m_band[0].m_alpha = 100;
  test.setUp(p, p.m_band[0]);
  for (int i = 0; i < test.ticks; ++i) p.OnProcess();
}

TEST_F(EffectKinds, SharedDrawingsPutTheirCornersInPlace) {
  Mode().m_view->m_longitude = 330, Mode().m_view->m_latitude = 60;
  CQrvEffect master;
  master.m_duration = 100;
  for (const KindCase& test : kKindCases) {
    SCOPED_TRACE(test.name);
    CEffectPrim p;
    PlayCase(p, master, test);
    const std::vector<Corner> queued = GetQueuedCorners(p);
    const std::size_t first = 6 * test.quad;
    ASSERT_GE(queued.size(), first + 6);
    for (int i = 0; i < 6; ++i) {
      const auto& [place, uv] = queued[first + i];
      const int corner = test.cut.faces[i];
      EXPECT_LT((place - test.corners[corner]).Length(), 0.01f)
          << i << ": " << place.x << ' ' << place.y << ' ' << place.z;
      EXPECT_NEAR(uv.x, test.cut.uv[corner].x, 0.001f) << i;
      EXPECT_NEAR(uv.y, test.cut.uv[corner].y, 0.001f) << i;
    }
  }
}

struct StepCase {
  const char* name;
  int kind, ticks;
  void (*setUp)(CEffectPrim& p, PrimBand& band);
  std::array<float, 3> (*read)(const CEffectPrim& p);
  std::array<float, 3> expected;
};

const StepCase kStepCases[] = {
    {"fades in by 9 for 9 ticks, then out by 1",
     37,
     20,
     [](CEffectPrim&, PrimBand& b) { b.m_alpha = 0; },
     [](const CEffectPrim& p) {
       return std::array<float, 3>{0, 0, 1.0f * p.m_band[0].m_alpha};
     },
     {0, 0, 70}},
    {"the speed of its radius grows first; it loses a tenth of its alpha in each of its last 10 ticks",
     13,
     2,
     [](CEffectPrim& p, PrimBand&) {
       p.m_outerRadiusSpeed = 1, p.m_outerRadiusAccel = 0.5f;
       p.m_alpha = 100, p.m_lifeTime = 10, p.m_fadeOutFrame = 0;
     },
     [](const CEffectPrim& p) {
       return std::array{p.m_outerRadiusSpeed, p.m_outerRadius, p.m_alpha};
     },
     {2, 3.5f, 80}},
    {"its trail shrinks by half as much as it fades",
     12,
     1,
     [](CEffectPrim& p, PrimBand&) {
       p.m_alpha = 100, p.m_radius = p.m_innerRadius = 8, p.m_trailLength = 4;
       p.InitTrail();
     },
     [](const CEffectPrim& p) {
       return std::array{p.m_trail[0].m_size, p.m_trail[1].m_size, p.m_trail[1].m_alpha};
     },
     {8, 7, 75}},
    {"its copies follow it, fainter and fainter",
     53,
     5,
     [](CEffectPrim&, PrimBand& b) { b.m_alpha = 250, b.m_segDone[fx::kFlightTimeSlot] = 50; },
     [](const CEffectPrim& p) {
       return std::array<float, 3>{1.0f * p.m_band[0].m_alpha, 1.0f * p.m_band[1].m_alpha, 1.0f * p.m_band[2].m_alpha};
     },
     {250, 100, 75}},
    {"wanders up by 3 and down by 2",
     40,
     4,
     [](CEffectPrim&, PrimBand& b) {
       b.m_segHeight = {10, 90, 90, 10};
     },
     [](const CEffectPrim& p) {
       return std::array<float, 3>{0, p.m_band[0].m_segHeight[0], p.m_band[0].m_segHeight[2]};
     },
     {0, 22, 82}},
};

TEST_F(EffectKinds, SharedStepsKeepTheirNumbers) {
  CQrvEffect master;
  master.m_duration = 100;
  for (const StepCase& test : kStepCases) {
    SCOPED_TRACE(test.name);
    CEffectPrim p;
    PlayCase(p, master, test);
    EXPECT_EQ(test.read(p), test.expected);
  }
}

TEST_F(EffectKinds, APaintColoursWallsAndAddsOrMixesThem) {
  static std::array<std::uint32_t, 3> seen;
  CQrvEffect master;
  for (const auto& [paint, expected] :
       {std::pair{fx::kRedGlow, std::array{0x64FF6464u, 5u, 2u}}, {fx::kUnpainted, {0x64FFFFFFu, 5u, 6u}}}) {
    CEffectPrim p;
    p.Init(&master, 31, {});
    PrimBand& b = p.m_band[0];
    b.m_state = 1, b.m_alpha = 100, b.m_arc = 360, b.m_ringRadius = 5;
    p.m_paint = paint;
    g_queueHook = [](const RPFace& face) {
      seen = {face.verts[0].color, static_cast<std::uint32_t>(face.srcBlend),
              static_cast<std::uint32_t>(face.destBlend)};
    };
    p.Render(kFromFront);
    g_queueHook = nullptr;
    EXPECT_EQ(seen, expected);
  }
}

TEST_F(EffectKinds, PicturesAndSpritesOnTheScreenTurnClockwise) {
  constexpr int kPicture = 0, kSprite = 46;
  CQrvEffect master;
  for (const int kind : {kPicture, kSprite}) {
    CEffectPrim p;
    p.Init(&master, kind, {});
    p.SetSprite("이팩트\\m_ef03");
    p.m_width = p.m_height = 10, p.m_size = 0.01f, p.m_roll = 90;
    p.InitTrail();
    const std::vector<TLVertex> seen = Look(p, kFromFront);
    ASSERT_FALSE(seen.empty()) << kind;
    const auto [topLeft, bottomRight] =
        std::ranges::minmax(seen, {}, [](const TLVertex& vertex) { return vertex.u + vertex.v; });
    EXPECT_TRUE(topLeft.x > bottomRight.x && topLeft.y < bottomRight.y) << kind;
  }
}

// Its screen has 640 x 480 points, whose middle hangs at the anchor.
TEST_F(EffectKinds, AnAnimationsLayerIsTurnedRoundItsPlace) {
  const StrKeyState state{
      .x = 323, .y = 244, .cornerX = {-10, 10, 10, -10}, .cornerY = {-20, -20, 20, 20}, .angle = 128};  // 45 degrees
  platform::MakeFolder("data\\texture\\effect");
  platform::WriteFile("data\\texture\\effect\\turned.str", WriteEffect({{}, {{"ring_blue.tga"}, {{0, 0, state}}}}));
  StrPlayer player;
  player.Load("turned.str");
  player.Step(0);
  static std::vector<TLVertex> seen;
  seen.clear();
  g_queueHook = [](const RPFace& face) { seen.assign(face.verts, face.verts + face.numVerts); };
  player.Draw({500, 300}, {}, {{{1, 0, 0}, {0, 1, 0}, {0, 0, 0}, {0, 0, 1}}});
  ASSERT_EQ(seen.size(), 4u);
  const float scale = CRenderer::GetInstance()->GetPixelRatio(1);
  constexpr struct {
    float x, y;
    bool isRight, isBelow;  // in the picture
  } kCorners[] = {{-18.213f, 11.071f, false, true},
                  {10.071f, -17.213f, false, false},
                  {-4.071f, 25.213f, true, true},
                  {24.213f, -3.071f, true, false}};
  for (int i = 0; i < 4; ++i) {
    SCOPED_TRACE(i);
    EXPECT_NEAR((seen[i].x - 500) / scale, kCorners[i].x, 0.01f);
    EXPECT_NEAR((seen[i].y - 300) / scale, kCorners[i].y, 0.01f);
    EXPECT_EQ(seen[i].u > 0, kCorners[i].isRight);
    EXPECT_EQ(seen[i].v > 0, kCorners[i].isBelow);
  }
}

}  // namespace
