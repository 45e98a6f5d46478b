// Rays, strips and needles; panels, boxes, shields and wings.
#include <utility>

#include "actors/pc/player.h"
#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"
#include "world/world.h"

namespace fx {
namespace {

void StepPulsingPanels(CEffectPrim& p) {
  Follow(p);
  Ticked(p, [](PrimBand& b) {
    Wrap(b.m_arc += b.m_segHeight[kStyleSlot] == kRedPanels ? 4 : 2);
    b.m_radius = 20 + 10 * Sin(b.m_arc);
  });
}

void DrawPulsingPanels(CEffectPrim& p, PrimPen& pen) {
  constexpr Look kLooks[] = {{kRedPanels, {255, 155, 155}, kMix},
                             {kGreenPanels, {155, 255, 155}, kMix},
                             {kYellowPanels, {255, 255, 100}},
                             {kCrossedPanels, {255, 150, 150}}};
  Shown(p, [&](PrimBand& b) {
    const Vec3 from{b.m_point[0].x, 0, b.m_point[0].z}, to{b.m_point[2].x, 0, b.m_point[2].z};
    pen.AddQuad(b.m_alpha, Panel(from, to, b.m_radius), LookOr(kLooks, Whole(b.m_segHeight[kStyleSlot])));
  });
}

void StepFacingRays(CEffectPrim& p) {
  FaceCamera(p);
  Ticked(p, [](PrimBand& b) { Fade(b, {{kStart, 10, +18}, {21, kEnd, -15}}); });
}

void DrawFacingRays(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const auto wedge = [&](int half) {
      return Facing(p,
                    {Vec3{}, Around(b.m_tilt - half, b.m_ringRadius), Around(b.m_tilt + half, b.m_ringRadius), Vec3{}});
    };
    pen.AddQuad({.alpha = b.m_alpha / 2, .at = wedge(3)});
    pen.AddQuad({.alpha = b.m_alpha, .at = wedge(5), .color = {130, 130, 255}});
  });
}

// A piece of a strip that runs along the band's tilt, beside the primitive.
Corners GetStripPiece(const PrimBand& b, float from, float to, float y) {
  const auto point = [&](float along, float side) {
    return Around(b.m_tilt, along, y) + Around(b.m_tilt - 90, b.m_segHeight[kAsideSlot] + side);
  };
  return {point(to, -b.m_radius), point(from, -b.m_radius), point(from, b.m_radius), point(to, b.m_radius)};
}

void StepFlatStrips(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  Ticked(p, [](PrimBand& b) { Fade(b, {{kStart, 20, +4}, {51, kEnd, -2}}); });
}

void DrawFlatStrips(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    pen.AddQuad({.alpha = b.m_alpha, .at = GetStripPiece(b, -b.m_ringRadius, b.m_ringRadius, 0), .blend = kMix});
  });
}

void StepSpeedLines(CEffectPrim& p) {
  FaceCamera(p);
  Ticked(p, [](PrimBand& b) {
    const bool speedsUp = static_cast<std::int8_t>(b.m_segDone[kStyleSlot]) >= kYellowLines;
    Fade(b, {{kStart, 10, speedsUp ? 20 : 12}, {21, kEnd, speedsUp ? -2 : -4}});
    Accelerate(b.m_segHeight[kWaySlot], b.m_segHeight[kLineSpeedSlot], speedsUp ? 0.05f : 0);
    if (b.m_segHeight[kWaySlot] >= 200) b.m_segHeight[kWaySlot] -= 200;
  });
}

void DrawSpeedLines(CEffectPrim& p, PrimPen& pen) {
  constexpr Look kLooks[] = {
      {kWhiteLines, {225, 225, 255}, kMix},        {kWhiteLines + 1, {205, 205, 255}, kMix},
      {kWhiteLines + 2, {185, 185, 255}, kMix},    {kYellowLines, {255, 255, 225}, kMix},
      {kYellowLines + 1, {255, 255, 205}, kMix},   {kYellowLines + 2, {255, 255, 185}, kMix},
      {kGreenLines, {225, 255, 225}, kMix},        {kGreenLines + 1, {205, 255, 205}, kMix},
      {kGreenLines + 2, {185, 255, 185}, kMix},    {kBlueLines, {105, 105, 255}, kAdd, true},
      {kBlueLines + 1, {65, 65, 255}, kAdd, true}, {kBlueLines + 2, {25, 25, 255}, kAdd, true},
  };
  Shown(p, [&](PrimBand& b) {
    const float from = b.m_segHeight[kWaySlot] - b.m_ringRadius;
    const Look* look = FindLook(kLooks, b.m_segDone[kStyleSlot]);
    if (look) pen.AddQuad(b.m_alpha, GetStripPiece(b, from, from + b.m_segHeight[kLineLengthSlot], -6), *look);
  });
}

constexpr int kLiftOffSlot = 0;  // in m_segHeight: how far a shield's outer layer has left it

void StepShield(CEffectPrim& p) {
  Follow(p);
  Ticked(p, [&](PrimBand& b) {
    const bool spins = b.m_frame > 1 && b.m_segDone[kStyleSlot] == kSpinningShield;
    if (const CAbleToMakeEffect* owner = p.m_master->m_master) {
      Wrap(b.m_startAngle = spins ? b.m_startAngle + 10 : Whole(owner->m_roty + 270));
    }
    if (b.m_frame < 10) Brighten(b, 20, 100);
    if (b.m_frame > 26) {
      b.m_segHeight[kLiftOffSlot] += 0.1f;
      Dim(b, 6);
    }
  });
}

// A square that touches a sphere there.
Corners CalcSphereCorners(const Vec3& middle, float half, int latitude, int longitude) {
  const Vec3 across = Around(longitude - 90, half),
             down = Around(longitude, -half * Sin(latitude), half * Cos(latitude));
  return {middle + across + down, middle - across + down, middle - across - down, middle + across - down};
}

void DrawShield(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    for (int latitude = -45; latitude <= 45; latitude += 45) {
      for (int longitude = b.m_startAngle - 90; longitude <= b.m_startAngle + 90; longitude += 45) {
        const auto layer = [&](float outwards, float lift, Color green, int texture) {
          const float radius = b.m_radius + outwards;
          const Vec3 middle = Around(longitude, radius * Cos(latitude), radius * Sin(latitude) - b.m_radius - lift);
          pen.AddQuad({.alpha = b.m_alpha,
                       .at = CalcSphereCorners(middle, latitude == 0 ? 3 : 2, latitude, longitude),
                       .color = b.m_segDone[kStyleSlot] == kOrangeShield ? Color{255, 155, 0} : green,
                       .blend = texture == 1 ? kMix : kAdd,
                       .texture = texture});
        };
        layer(0, 2, {205, 255, 205}, 0);
        layer(0.2f, 0, {155, 255, 155}, 0);
        layer(0.4f + b.m_segHeight[kLiftOffSlot], 0, {225, 255, 225}, 1);
      }
    }
  });
}

void StepSwellingBox(CEffectPrim& p) {
  Started(p, [](PrimBand& b) {
    Wrap(b.m_arc += 1);
    if (b.m_frame > b.m_viewAngle) Dim(b, 2);
    b.m_segHeight[kWallHeightSlot] =
        (0.65f * b.m_radius + 0.35f * b.m_radius * Sin(b.m_arc)) * Sin(std::min(b.m_frame, 90));
  });
}

void DrawSwellingBox(CEffectPrim& p, PrimPen& pen) {
  constexpr Look kLooks[] = {{kPaleGreenBox, {235, 255, 235}, kMix}, {kCrossedDarkBox, {80, 80, 80}, kMix}};
  Shown(p, [&](PrimBand& b) {
    const Look look = LookOr(kLooks, Whole(b.m_segHeight[kBoxStyleSlot]));
    const Corners floor = Rectangle(b.m_segHeight[kHalfWidthSlot], b.m_segHeight[kHalfDepthSlot], b.m_startAngle, -1);
    EachWall(floor, b.m_segHeight[kWallHeightSlot], [&](const Corners& at) { pen.AddQuad(b.m_alpha, at, look); });
    for (int i = 0; i < 2 && look.mode == kCrossedDarkBox; ++i) {
      pen.AddQuad(std::min(2 * b.m_alpha, 255), Panel(floor[i], floor[i + 2], b.m_segHeight[kWallHeightSlot]), look);
    }
  });
}

// Two boxes, and in the last two bands a bright piece that runs round each. Some sink when their master moves.
void StepFence(CEffectPrim& p) {
  const bool hasMoved = p.m_pos.x != p.m_master->m_pos.x || p.m_pos.z != p.m_master->m_pos.z;
  Live(p, [&](PrimBand& b, int index) {
    const int frame = b.m_frame = std::min(b.m_frame + 1, 29000);
    if (frame <= 0) return;
    const float style = b.m_segHeight[kModeSlot], round = 8 * b.m_segHeight[kHalfWidthSlot];
    if (index >= 2 && (b.m_ringRadius += 0.5f) > round) b.m_ringRadius -= round;
    if (style >= kBlueFenceUntilMoved && frame > 200 && hasMoved && b.m_viewAngle > 2000) b.m_viewAngle = frame;
    const int stop = b.m_viewAngle;
    const int sunk = style >= kBlueFenceUntilMoved ? 5 * (stop - frame + 18)
                     : style >= kBlueFence         ? stop - frame + 90
                                                   : (style == kGreenFence ? 2505 : 2475) - frame;
    b.m_segHeight[kWallHeightSlot] = b.m_radius * Sin(std::clamp(frame <= stop ? frame : sunk, 0, 90));
  });
  Follow(p);
}

void DrawFence(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b, int index) {
    const bool isGreen = b.m_segHeight[kModeSlot] < kBlueFence;
    const float height = b.m_segHeight[kWallHeightSlot], side = 2 * b.m_segHeight[kHalfWidthSlot];
    const Corners floor = Rectangle(b.m_segHeight[kHalfWidthSlot], b.m_segHeight[kHalfDepthSlot], 0, -1);
    if (index < 2) {
      const Color color = isGreen ? Color{200, 250, 200} : Color{100, 100, 250};
      return EachWall(floor, height,
                      [&](const Corners& at) { pen.AddQuad({.alpha = b.m_alpha, .at = at, .color = color}); });
    }
    const auto piece = [&](int wall, float from, float to) {
      const Vec3 start = floor[wall % 4], along = floor[(wall + 1) % 4] - start;
      pen.AddQuad({.alpha = b.m_alpha,
                   .at = Panel(start + along * Ratio(from, side), start + along * Ratio(to, side), height),
                   .color = isGreen ? Color{150, 250, 150} : Color{50, 50, 250}});
    };
    const int wall = std::clamp(Whole(Ratio(b.m_ringRadius, side)), 0, 3);
    const float from = b.m_ringRadius - wall * side, to = from + b.m_segHeight[kPieceLengthSlot];
    piece(wall, from, std::min(to, side));
    if (to > side) piece(wall + 1, 0, to - side);
  });
}

void StepSpikes(CEffectPrim& p) {
  Follow(p);
  Ticked(p, [](PrimBand& b) {
    const bool isSmall = b.m_segDone[kStyleSlot] == kSmallSpikes;
    const float scale = isSmall ? 1 : 2;
    if ((b.m_segHeight[kRadiusSlot] += 1) > 10) DimOut(b, 2);
    b.m_ringRadius += scale;
    if (b.m_radius < 2 * scale) b.m_radius += 0.2f * scale;
    Fade(b, {{kStart, isSmall ? 5 : 7, +5}});
  });
}

void DrawSpikes(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const float inner = b.m_segHeight[kRadiusSlot], outer = inner + b.m_ringRadius;
    for (int degrees = b.m_startAngle - 1; degrees <= b.m_startAngle + 1; ++degrees) {
      const bool isMiddle = degrees == b.m_startAngle;
      pen.AddQuad({.alpha = isMiddle ? b.m_alpha : b.m_alpha / 3,
                   .at = {Around(degrees, inner), Around(degrees, outer),
                          Around(degrees, outer, -b.m_radius * (isMiddle ? 1 : 0.4f)),
                          Around(degrees, inner, -b.m_radius * (isMiddle ? 0.2f : 0.1f))}});
    }
  });
}

void StepWings(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  const CPlayer* player = CWorld::GetInstance()->m_player;
  Ticked(p, [&](PrimBand& b, int index) {
    Wrap(b.m_tilt += 1);
    b.m_segHeight[kLiftSlot] = -9 - 0.17f * (p.m_band[1].m_viewAngle - 115);
    b.m_arc = Whole(20 + 20 * Sin(b.m_tilt));
    if (player) b.m_startAngle = Whole(player->m_roty + (index % 2 == 0 ? 135 : 45));
  });
}

// Two fans of five feathers; the last of each is the brightest.
void DrawWings(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b, int index) {
    if (index > 1) return;
    const int side = index == 1 ? -65 : 65;
    const Vec3 from = Around(b.m_startAngle + side, b.m_ringRadius, b.m_segHeight[kLiftSlot]);
    const Vec3 to = Around(b.m_startAngle - side, b.m_ringRadius, b.m_segHeight[kLiftSlot]);
    for (int i = 0; i < 10; ++i) {
      const int swing = 3 * i + (i < 5 ? b.m_arc : 30);
      const float reach = b.m_radius + (i < 5 ? 0 : 0.5f + 0.5f * Sin(b.m_tilt));
      const Vec3 out = Around(b.m_startAngle, reach * Cos(swing), -reach * Sin(swing));
      int alpha = b.m_alpha;
      for (int fainter = i % 5; fainter < 4; ++fainter) alpha = Whole(alpha * 0.7f);
      pen.AddQuad(alpha, {from, from + out, to + out, to},
                  i % 5 < 4 ? Paint{{105, 105, 255}} : Paint{{205, 205, 255}, kMix});
    }
  });
}

void StepWaterfall(CEffectPrim& p) {
  Present(p, [](PrimBand& b) { ++b.m_frame; });
}

// Five pieces of 40 units scroll through three textures; the first and the last are cut to keep the ends in place.
void DrawWaterfall(CEffectPrim& p, PrimPen& pen) {
  constexpr Look kLooks[] = {{kBlueWater, {55, 55, 255}}, {kMagentaWater, {255, 55, 255}}};
  Shown(p, [&](PrimBand& b) {
    const Look look = LookOr(kLooks, b.m_segDone[kSecondStyleSlot], {kPlainWater, {}, kMix});
    const bool runsBack = look.mode != kPlainWater, isStill = Whole(b.m_radius) <= 0;
    const int period = std::max(Whole(b.m_radius), 1), turn = isStill ? 0 : b.m_frame / period % 3;
    const int divisor = static_cast<std::int8_t>(b.m_segDone[kFlatnessSlot]);
    const float forwards = isStill ? 40 : b.m_frame % period * 40.0f / period,
                scroll = runsBack ? 40 - forwards : forwards;
    const float scale = divisor > 10 ? 10.0f / divisor : 1, cut = scroll * 0.025f, w = b.m_ringRadius / 2,
                z = b.m_point[0].z;
    for (int i = 0; i < (period == 1 ? 1 : 5); ++i) {
      float top = (scroll - b.m_segHeight[i]) * scale, bottom = (scroll - b.m_segHeight[i + 1]) * scale;
      if (i == 0) top -= (top - bottom) * cut;
      if (i == 4) bottom += (top - bottom) * (1 - cut);
      Corners at{{{-w, bottom, z}, {w, bottom, z}, {w, top, z}, {-w, top, z}}};
      for (int k = 0; k < 4 && b.m_segDone[kWaterfallIsTurnedSlot] == 1; ++k) std::swap(at[k].x, at[k].z);
      pen.AddQuad({.alpha = b.m_alpha,
                   .at = at,
                   .color = look.color,
                   .blend = look.blend,
                   .texture = (i + (runsBack ? 3 - turn : turn)) % 3,
                   .uv = {i == 0 ? cut : 0, i == 4 ? cut : 1}});
    }
  });
}

void StepNeedles(CEffectPrim& p) {
  Follow(p);
  Present(p, [](PrimBand& b) {
    if (b.m_ringRadius < 10) b.m_ringRadius *= 1.02f;
    if (++b.m_frame > 500) Dim(b, 1);
    Wrap(b.m_arc = Whole(b.m_arc + b.m_radius));
  });
}

void DrawNeedles(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const float length = b.m_ringRadius * (1 + Sin(b.m_arc));
    const Vec3 foot{0, -b.m_segHeight[kFootHeightSlot], 0},
        tip = foot + Around(b.m_startAngle, length * Cos(b.m_tilt), length * Sin(b.m_tilt));
    for (const Vec3& half : {Vec3{0.5f, 0, 0}, Vec3{0, 0, 0.5f}}) {
      pen.AddQuad({.alpha = b.m_alpha, .at = {foot + half, tip, tip, foot - half}, .color = GetHeightsColor(b)});
    }
  });
}

void StepTiltedRays(CEffectPrim& p) {
  Follow(p);
  Started(p, [](PrimBand& b) {
    const float style = b.m_segHeight[kModeSlot];
    if (style == kSlowYellowRays || style == kSlowBlueRays || style == kSlowWhiteRays) {
      const bool isWhite = style == kSlowWhiteRays;
      Fade(b, {{1, 10, isWhite ? 6 : 10}, {12, kEnd, isWhite ? -1 : -3}});
      b.m_ringRadius += 3;
    } else {
      Fade(b, {{1, 10, +20}, {13, kEnd, -15}});
      if (b.m_alpha > 0) b.m_ringRadius *= 1.15f;
    }
  });
}

void DrawTiltedRays(CEffectPrim& p, PrimPen& pen) {
  constexpr Look kNarrow[] = {{kSlowYellowRays, {0, 0, 250}},
                              {kSlowWhiteRays, {250, 250, 250}},
                              {kYellowRays, {0, 0, 250}},
                              {kWhiteRays, {50, 50, 50}},
                              {kSlowBlueRays, {0, 0, 255}, kAdd, true}};
  constexpr Look kWide[] = {{kSlowYellowRays, {250, 250, 0}},
                            {kSlowWhiteRays, {250, 250, 250}, kMix},
                            {kYellowRays, {250, 250, 0}, kMix},
                            {kWhiteRays, {250, 250, 250}, kMix},
                            {kSlowBlueRays, {50, 50, 255}, kAdd, true}};
  Shown(p, [&](PrimBand& b) {
    const int style = Whole(b.m_segHeight[kModeSlot]);
    const Vec3 middle{0, b.m_segHeight[kLiftSlot], 0};
    const auto rim = [&](int degrees) {
      const Vec3 flat = Around(degrees, b.m_ringRadius);
      return middle + Vec3{flat.x * Cos(b.m_startAngle), flat.x * Sin(b.m_startAngle), flat.z};
    };
    const auto ray = [&](int half) { return Corners{rim(b.m_tilt - half), rim(b.m_tilt + half), middle, middle}; };
    pen.AddQuad(b.m_alpha, ray(style == kSlowYellowRays ? 1 : 2), LookOr(kNarrow, style, {kRedRays, {0, 250, 250}}));
    pen.AddQuad(b.m_alpha, ray(style == kSlowYellowRays ? 2 : 5), LookOr(kWide, style, {kRedRays, {250, 0, 0}}));
  });
}

constexpr PrimKind kRayAndPanelKinds[] = {
    {kPrimPulsingPanels, StepPulsingPanels, DrawPulsingPanels},
    {kPrimFacingRays, StepFacingRays, DrawFacingRays},
    {kPrimFlatStrips, StepFlatStrips, DrawFlatStrips},
    {kPrimSpeedLines, StepSpeedLines, DrawSpeedLines},
    {kPrimShield, StepShield, DrawShield},
    {kPrimSwellingBox, StepSwellingBox, DrawSwellingBox},
    {kPrimSpikes, StepSpikes, DrawSpikes},
    {kPrimWings, StepWings, DrawWings},
    {kPrimWaterfall, StepWaterfall, DrawWaterfall},
    {kPrimNeedles, StepNeedles, DrawNeedles},
    {kPrimTiltedRays, StepTiltedRays, DrawTiltedRays},
    {kPrimFence, StepFence, DrawFence},
};

}  // namespace

PrimKinds GetRayAndPanelKinds() { return kRayAndPanelKinds; }

}  // namespace fx
