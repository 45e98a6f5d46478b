#include "data/client_context.h"
#include "effects/kinds/families.h"
#include "game/game_mode.h"
#include "replay/replay_mgr.h"
#include "windows/hud/cooltimer_mgr.h"

namespace fx {
namespace {

constexpr Look kBillboardLooks[] = {
    {kLookPlain, {}, kMix},
    {kLookMirrored, {}, kMix},
    {kLookBlack, {0, 0, 0}, kMix},
    {kLookDarkRed, {94, 0, 0}, kMix},
    {kLookSalmon, {252, 171, 143}, kMix},
    {kLookRose, {255, 180, 180}, kMix},
    {kLookLilac, {255, 200, 255}, kMix},
    {kLookGreen, {135, 255, 135}, kMix},
    {kLookWhiteLight},
    {kLookFaintLight},
    {kLookDimLight, {50, 50, 50}},
    {kLookGreyLight, {150, 150, 150}},
    {kLookRedLight, {250, 100, 100}},
    {kLookDeepRedLight, {255, 5, 5}},
    {kLookYellowLight, {250, 250, 150}},
    {kLookOchreLight, {200, 200, 100}},
    {kLookGreenLight, {125, 255, 125}},
    {kLookDeepGreenLight, {5, 255, 5}},
    {kLookPaleGreenLight, {220, 250, 220}},
    {kLookTealLight, {51, 153, 153}},
    {kLookBlueLight, {130, 130, 250}},
    {kLookDeepBlueLight, {5, 5, 255}},
    {kLookPaleBlueLight, {150, 150, 250}},
};
constexpr Look kPotionTints[] = {
    {kRedPotion, {255, 135, 135}, kMix},    {kOrangePotion, {255, 205, 135}, kMix},
    {kYellowPotion, {255, 255, 135}, kMix}, {kWhitePotion, {}, kMix},
    {kBluePotion, {135, 135, 255}, kMix},   {kGlowingPotion},
};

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

// `first` is the band whose look counts.
void DrawBillboard(const CEffectPrim& p, const PrimBand& b, const PrimBand& first, const Corners& shape, PrimPen& pen) {
  const int number = first.m_segDone[kLookSlot];
  const Look* look =
      number == kLookPotion ? FindLook(kPotionTints, first.m_segDone[kTintSlot]) : FindLook(kBillboardLooks, number);
  if (!look) return;
  const Corners at = Moved(shape, {b.m_segHeight[kShiftSlot], 0, b.m_segHeight[kDropSlot]});
  pen.AddQuad({.alpha = number == kLookFaintLight ? b.m_alpha / 2 : b.m_alpha,
               .at = Moved(Facing(p, IsAnyOf(number, {kLookPlain, kLookLilac, kLookPaleBlueLight}) ? at : Mirrored(at)),
                           b.m_point[0]),
               .color = look->color,
               .blend = look->blend,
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
  Shown(p, [&](PrimBand& b) {
    if (b.m_alpha > 100 && GetGameMode()->m_rswName == "hol_fild01.rsw") b.m_alpha = 100;
    if (b.m_segHeight[kThrobSlot] >= 360 || b.m_segHeight[kThrobSlot] < 0) b.m_segHeight[kThrobSlot] = 0;
    DrawBillboard(p, b, p.m_band[0], Disc(b.m_ringRadius + GetThrob(b), b.m_arc), pen);
  });
}

void DrawShapedBillboards(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) { DrawBillboard(p, b, b, Oblong(b, b.m_ringRadius + GetThrob(b)), pen); });
}

void DrawGroundSquares(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    pen.AddQuad({.alpha = b.m_alpha,
                 .at = Moved(Disc(b.m_ringRadius, b.m_tilt + 90), b.m_point[0]),
                 .color = p.m_paint.color,
                 .blend = p.m_paint.blend,
                 .isWorld = true});
  });
}

}  // namespace fx
