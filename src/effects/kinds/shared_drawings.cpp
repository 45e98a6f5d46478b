#include "data/client_context.h"
#include "effects/kinds/families.h"
#include "game/game_mode.h"
#include "replay/replay_mgr.h"
#include "windows/hud/cooltimer_mgr.h"

namespace fx {
namespace {

constexpr Look kBillboardLooks[] = {
    {0, {255, 255, 255}, kMix},  {1, {150, 150, 250}},        {2, {130, 130, 250}},        {3, {200, 200, 100}},
    {4, {255, 255, 255}, kMix},  {7, {255, 255, 255}},        {8, {135, 255, 135}, kMix},  {10, {250, 250, 150}},
    {11, {220, 250, 220}},       {12, {252, 171, 143}, kMix}, {13, {250, 100, 100}},       {14, {94, 0, 0}, kMix},
    {15, {255, 200, 255}, kMix}, {16, {0, 0, 0}, kMix},       {17, {255, 180, 180}, kMix}, {18, {255, 255, 255}},
    {23, {255, 255, 255}},
};
constexpr Look kBillboardTints[] = {
    {1, {255, 135, 135}, kMix}, {2, {255, 205, 135}, kMix}, {3, {255, 255, 135}, kMix},
    {4, {255, 255, 255}, kMix}, {5, {135, 135, 255}, kMix}, {6, {255, 255, 255}},
};

constexpr Look kShapedBillboardLooks[] = {
    {0, {255, 255, 255}, kMix},  {2, {130, 130, 250}},  {3, {255, 255, 255}, kMix}, {4, {255, 255, 255}},
    {5, {125, 255, 125}},        {10, {150, 150, 150}}, {12, {50, 50, 50}},         {15, {51, 153, 153}},
    {16, {255, 255, 255}, kMix}, {17, {255, 255, 255}}, {18, {5, 5, 255}},          {19, {5, 255, 5}},
    {20, {255, 5, 5}},
};

constexpr Look kGroundSquareLooks[] = {{0, {80, 80, 255}}, {1, {80, 255, 80}}, {2, {255, 255, 255}, kMix}};

void DrawStatusSweep(const CEffectPrim& p) {
  CCooltimerMgr& timers = *CCooltimerMgr::GetInstance();
  CoolTimer* timer = timers.FindTimer(p.m_band[0].m_startAngle);
  if (!timer) return;
  const std::uint32_t end = timer->GetEnd();
  if (end == 0 || end == ActiveStatus::kForever || static_cast<std::int32_t>(end - GameNow()) <= 0) return;
  timers.DrawSweep(*timer, p.m_pos.x, p.m_pos.y, 16, 16, Argb(0xAAFFFFFF));
  if (g_drawingMode == kDrawsNoSweeps) {
    timers.Discard();
  } else {
    timers.Flush();
  }
}

void DrawBillboard(const CEffectPrim& p, const PrimBand& b, const Corners& at, const Look& look, int alpha,
                   PrimPen& pen) {
  pen.AddQuad({.alpha = alpha,
               .at = Moved(Facing(p, at), b.m_point[0]),
               .color = look.color,
               .blend = look.blend,
               .texture = b.m_segDone[kPictureSlot],
               .isWorld = true});
}

}  // namespace

void DrawScreenQuad(CEffectPrim& p, PrimPen& pen) {
  const bool isStatusIcon = p.m_band[0].m_state == kStatusIconState, standsOnItsFoot = p.m_flags & kPictureOnFoot;
  if (isStatusIcon) p.m_curMotion = 0;
  const float top = standsOnItsFoot ? 0 : p.m_height, bottom = standsOnItsFoot ? -2 * p.m_height : -p.m_height;
  const auto corner = [&](float x, float y, float u, float v) {
    return PrimPen::OnScreen(p.m_pos.x + x * Cos(p.m_roll) - y * Sin(p.m_roll) - 0.5f,
                             p.m_pos.y + x * Sin(p.m_roll) + y * Cos(p.m_roll) - 0.5f, p.m_argb, u, v);
  };
  const TLVertex b = corner(-p.m_width, bottom, 0, 0), c = corner(p.m_width, top, 1, 1);
  pen.AddScreenFace(corner(-p.m_width, top, 0, 1), b, c, p.GetTexture(p.m_curMotion));
  pen.AddScreenFace(c, b, corner(p.m_width, bottom, 1, 0), p.GetTexture(p.m_curMotion));
  if (isStatusIcon) DrawStatusSweep(p);
}

void DrawTrailSprites(CEffectPrim& p, PrimPen& pen) {
  for (const PrimTrail& record : p.m_trail) {
    EachLayer(p, {record.m_pos, record.m_size, pen.GetView()}, [&](LayerQuad& quad) {
      if (!(p.m_flags & CEffectPrim::kLayerColors)) quad.color = record.m_argb;
      quad.angle += p.m_roll;
      CRenderObject::RenderSprite(quad, static_cast<SpriteMode>(p.m_renderFlags));
    });
  }
}

void DrawWall(const PrimBand& b, PrimPen& pen, int texture, float y) {
  y += b.m_radius == kLiftedWall ? -2 : b.m_radius == kSlightlyLiftedWall ? -1 : 0;
  Sweep(
      b.m_arc, 20, b.m_startAngle,
      [&](int i, int degrees) { return Wall(degrees, b.m_ringRadius, b.m_segHeight[i], b.m_tilt, y); },
      [&](int i, const Corners& at) { pen.AddColumnQuad(i, b.m_alpha, at, texture); });
}

void DrawRingWall(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) { DrawWall(b, pen, 0, 0); });
}

void DrawCoarseRingWall(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    const auto [x, mark, z] = b.m_point[0];
    const int turn = p.m_band[2].m_viewAngle;
    const Vec3 middle = mark == kHasMiddle ? Around(turn, x) + Around(turn + 90, z) : Vec3{};
    Sweep(
        b.m_arc, 10, b.m_startAngle,
        [&](int i, int degrees) { return Wall(degrees, b.m_ringRadius, b.m_segHeight[i], b.m_tilt); },
        [&](int i, const Corners& at) { pen.AddColumnQuad(i, b.m_alpha, Moved(at, middle)); });
  });
}

void DrawBandSquares(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    const Corners at = Moved(Disc(GetBreath(b), b.m_startAngle), {0, b.m_segHeight[kLiftSlot], 0});
    pen.AddQuad(b.m_alpha, at, p.m_paint);
    if (p.m_flags & kSquareIsDouble) pen.AddQuad(b.m_alpha, at, p.m_paint);
  });
}

void DrawBillboards(CEffectPrim& p, PrimPen& pen) {
  const int mode = p.m_band[0].m_segDone[kLookSlot];
  const Look* look = mode == kTintedLook ? FindLook(kBillboardTints, p.m_band[0].m_segDone[kTintSlot])
                                         : FindLook(kBillboardLooks, mode);
  Shown(p, [&](PrimBand& b) {
    if (b.m_alpha > 100 && GetGameMode()->m_rswName == "hol_fild01.rsw") b.m_alpha = 100;
    if (b.m_segHeight[kThrobSlot] >= 360 || b.m_segHeight[kThrobSlot] < 0) b.m_segHeight[kThrobSlot] = 0;
    if (!look) return;
    const Corners at =
        Moved(Disc(b.m_ringRadius + GetThrob(b), b.m_arc), {b.m_segHeight[kShiftSlot] == 10 ? 4.0f : 0, 0, 0});
    DrawBillboard(p, b, mode == 0 || mode == 1 || mode == 15 ? at : Mirrored(at), *look,
                  mode == kFaintLook ? b.m_alpha / 2 : b.m_alpha, pen);
  });
}

void DrawShapedBillboards(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const int mode = b.m_segDone[kLookSlot];
    const Look* look = FindLook(kShapedBillboardLooks, mode);
    if (!look) return;
    const Vec3 shift = mode == 3 ? Vec3{3.1f, 0, 6} : mode >= 17 ? Vec3{0, 0, 6} : Vec3{};
    const Corners at = Moved(Oblong(b, b.m_ringRadius + GetThrob(b)), shift);
    DrawBillboard(p, b, mode == 0 || mode == 3 ? at : Mirrored(at), *look, b.m_alpha, pen);
  });
}

void DrawGroundSquares(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const Look* look = FindLook(kGroundSquareLooks, b.m_segDone[kTintSlot]);
    if (!look) return;
    const Corners at = Moved(Disc(b.m_ringRadius, b.m_tilt + 90), b.m_point[0]);
    pen.AddQuad({.alpha = b.m_alpha, .at = at, .color = look->color, .blend = look->blend, .isWorld = true});
  });
}

}  // namespace fx
