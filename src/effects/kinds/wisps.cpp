// Lights that drift, blink or swell about their master.
#include <cmath>

#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"

namespace fx {
namespace {

void DrawHaloedSparks(CEffectPrim& p, PrimPen& pen) {
  static constexpr float kScales[] = {1.0f, 1.2f, 2.0f};
  constexpr Color kColors[][3] = {{{100, 100, 255}, {0, 0, 120}, {0, 0, 120}},
                                  {{90, 90, 80}, {60, 60, 50}, {30, 30, 20}},
                                  {{255, 100, 100}, {120, 0, 0}, {120, 0, 0}}};
  Live(p, [&](PrimBand& b) {
    for (int layer = 0; layer < 3; ++layer) {
      const Corners square = Facing(p, Disc(kScales[layer] * b.m_ringRadius, 45));
      for (int i = 0; i < 4; ++i) {
        const auto spark = b.Group(i);
        const int side = Whole(spark[kSparkAngle] - p.m_band[0].m_viewAngle), texture = Whole(spark[kSparkTexture]);
        const bool isFar = (side >= -270 && side <= -80) || (side >= 70 && side <= 270);
        pen.AddQuad({.alpha = std::min(Whole(spark[kSparkBrightness]), b.m_frame),
                     .at = Moved(isFar != FacesOtherWay(texture) ? square : Mirrored(square),
                                 Around(Whole(spark[kSparkAngle]), 4, b.GroupPoint(i).y)),
                     .color = kColors[std::min<int>(b.m_segDone[kModeSlot], kRedHalo)][layer],
                     .texture = texture});
      }
    }
  });
}

std::span<float, 3> GetSparkAlphas(PrimBand& b) { return std::span(b.m_segHeight).subspan<kSparkAlphaSlot, 3>(); }

// One rises, one falls, one keeps its height.
void StepThreeDriftingSparks(CEffectPrim& p) {
  static constexpr float kReaches[] = {1, 1, 1.2f}, kFalls[] = {-1, 1, 0};
  FaceCamera(p);
  Ticked(p, [&](PrimBand& b) {
    for (int i = 0; i < 3; ++i) {
      const float x = WanderPair(b, 2 * i, 3, 2), z = WanderPair(b, 2 * i + 1, 3, 2);
      float& alpha = GetSparkAlphas(b)[i];
      if (b.m_frame < 10) alpha += 20;
      if (b.m_frame > 30) alpha = std::max(alpha - 3, 0.0f);
      Vec3& point = b.GroupPoint(i);
      if (point.y < 0) Swing(point, kSwingSigns[i], kReaches[i] * b.m_radius, x, z);
      point.y += kFalls[i] * b.m_radius;
    }
  });
}

void StepThreeSlowingSparks(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  Ticked(p, [](PrimBand& b) {
    for (int i = 0; i < 3; ++i) {
      const float azimuth = b.Group(i)[kSparkAzimuth], elevation = b.Group(i)[kSparkElevation];
      b.GroupPoint(i) +=
          Vec3{Sin(azimuth) * Cos(elevation), -Sin(elevation), Cos(azimuth) * Cos(elevation)} * b.m_radius;
    }
    if (b.m_frame <= 25) return;
    b.m_radius *= 0.9f;
    for (float& alpha : GetSparkAlphas(b)) alpha = std::max(alpha - 6, 0.0f);
  });
}

void DrawThreeSparks(CEffectPrim& p, PrimPen& pen) {
  constexpr Look kLooks[] = {{kBlueSparks, {80, 80, 255}},
                             {kPinkSparks, {255, 200, 200}},
                             {kPinkSparks + 1, {255, 160, 160}},
                             {kPinkSparks + 2, {255, 120, 120}}};
  constexpr Color kThreeBlues[] = {{40, 40, 255}, {10, 10, 255}, {70, 70, 255}};
  Live(p, [&](PrimBand& b) {
    const int color = Whole(b.m_segHeight[kSparkColorSlot]);
    for (int i = 0; i < 3 && color <= kThreeBlueSparks; ++i) {
      const Corners at = Moved(Facing(p, Disc(b.m_ringRadius, 45)), b.GroupPoint(i));
      if (at[0].y > 0) continue;
      pen.AddQuad(std::max(Whole(GetSparkAlphas(b)[i]), 0), at,
                  LookOr(kLooks, color, {kThreeBlueSparks, kThreeBlues[i]}));
    }
  });
}

void StepWanderingMote(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  Ticked(p, [](PrimBand& b) {
    Fade(b, {{kStart, 49, +5}, {b.m_startAngle + 1, kEnd, -5}});
    b.m_point[0].x += 0.1f * WanderPair(b, 0, 1, 1);
    b.m_point[0].z += 0.1f * WanderPair(b, 1, 1, 1);
    Wrap(b.m_segHeight[kThrobSlot] += 1);
    Wrap(b.m_arc += 1);
  });
}

void StepDriftingSprite(CEffectPrim& p) {
  if (PrimBand& b = p.m_band[0]; b.m_state == 1) {
    b.m_point[2] += Vec3{0.15f * WanderPair(b, 0, 3, 2), -b.m_radius, 0.15f * WanderPair(b, 1, 3, 2)};
    if ((p.m_alpha -= 3) < 3) p.m_alpha = 0;
    p.m_offset = b.m_point[2];
  }
  p.m_pos = p.m_offset;
  RollWithCamera(p);
  SpriteTail(p);
}

// One of a band's four will-o'-the-wisps.
struct Wisp {
  static constexpr int kBlinkSlot = 7, kAlphaSlot = 11;  // in m_segDone, these and the next three of each

  Wisp(PrimBand& b, int i)
      : point(b.GroupPoint(i)), blink(b.m_segDone[kBlinkSlot + i]), alpha(b.m_segDone[kAlphaSlot + i]) {}

  void Blink(int chance) {
    if (Rand(chance) == 0 && alpha > 100 && blink == 0) blink = 1;
    if (blink == 0) return;
    if (++blink <= 90) alpha = std::max(alpha - 6, 0);
    if (blink < 120) alpha = std::min(alpha + 4, 120);
    if (blink >= 120) blink = 0;
  }
  // True when nothing is left.
  bool DieAway() { return (alpha = std::max(alpha - 2, 0)) < 2; }

  Vec3& point;
  std::uint8_t &blink, &alpha;
};

void MoveLoneWisp(PrimBand& b) {
  Wisp wisp(b, 0);
  wisp.alpha += wisp.alpha < 120;
  wisp.point.y += 0.03f * WanderPair(b, 0, 3, 2);
  if (b.m_frame <= 3000 && std::abs(wisp.point.x) < 30 && std::abs(wisp.point.z) < 30) return wisp.Blink(20);
  if (wisp.DieAway()) {
    wisp.point = {};
    b.m_frame = 0;
  }
}

void MoveWisp(PrimBand& b, int i) {
  Wisp wisp(b, i);
  wisp.alpha += wisp.alpha < 120;
  const float swingX = WanderPair(b, 2 * i, 3, 2), swingZ = WanderPair(b, 2 * i + 1, 3, 2);
  Swing(wisp.point, kSwingSigns[i], 0.05f, swingX, swingZ);
  const int x = Whole(std::abs(wisp.point.x)), z = Whole(std::abs(wisp.point.z)), last = i < 2 ? 29 : 30;
  if (x <= last && (x >= 30 || z <= last)) return wisp.Blink(125);
  if (wisp.DieAway()) wisp.point = {Rand(31) - 15.0f, wisp.point.y, Rand(31) - 15.0f};
}

void StepWisps(CEffectPrim& p) {
  FaceCamera(p);
  for (PrimBand& b : p.m_band) {
    ++b.m_frame;
    if (b.m_state != 1) continue;
    if (b.m_segDone[kIsLoneSlot] == 1) return MoveLoneWisp(b);
    for (int i = 0; i < 4; ++i) MoveWisp(b, i);
  }
}

void DrawWisps(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    const Corners square = Facing(p, Disc(b.m_ringRadius, 45));
    for (int i = 0; i < 4; ++i) {
      const Wisp wisp(b, i);
      pen.AddQuad(2 * wisp.alpha, Moved(square, wisp.point), p.m_paint);
    }
  });
}

void StepNestedSquares(CEffectPrim& p) {
  FaceCamera(p);
  Started(p, [](PrimBand& b) {
    for (int layer = 1; layer <= 10; ++layer) {
      float& alpha = b.m_segHeight[layer];
      if (b.m_frame < 20) alpha = std::min(alpha + 13, 50.0f + 20 * layer);
      if (b.m_frame >= (layer < 10 ? 20 : 101)) alpha = std::max(alpha - 5, 0.0f);
    }
    if (b.m_frame > 100 && b.m_segHeight[10] > 0) b.m_ringRadius *= 1.01f;
    b.m_ringRadius *= 1.01f;
  });
}

void DrawNestedSquares(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    for (int layer = 10; layer >= 1; --layer) {
      const int alpha = Whole(b.m_segHeight[layer]), shade = layer == 10 ? 55 : 5;
      if (alpha <= 0) continue;
      const Corners square = Disc(30 - 3 * layer + b.m_ringRadius, 45);
      pen.AddQuad(alpha, Mirrored(Moved(Facing(p, square), {0, -30, 0})), Paint{{shade, shade, 255}});
    }
  });
}

constexpr int kPaletteSizeSlot = 2;  // in m_segHeight

void StepPaletteSquares(CEffectPrim& p) {
  Started(p, [](PrimBand& b) {
    Wrap(b.m_arc += 1);
    if ((b.m_radius *= 1.02f) > 20 && (b.m_alpha -= 3) <= 0) {
      const bool isEndless = Whole(b.m_segHeight[kPaletteSlot]) == kEndlessBluePalette;
      if (!isEndless && b.m_frame > 300) {
        b.m_alpha = b.m_state = 0;
      } else {
        b.m_radius = 10, b.m_startAngle = Rand(360), b.m_alpha = isEndless ? 200 : 100;
      }
    }
    b.m_segHeight[kPaletteSizeSlot] = std::max(0.1f * Sin(b.m_arc) * b.m_radius + 0.9f * b.m_radius, 0.0f);
  });
}

void DrawPaletteSquares(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const float size = b.m_segHeight[kPaletteSizeSlot], y = size / 2 - b.m_segHeight[kPaletteLiftSlot];
    if (b.m_frame <= 0 || size <= 0) return;
    const int s = std::array{105, 5, 55, 155}[Whole(b.m_segHeight[kPaletteShadeSlot]) & 3], grey = s == 155 ? 255 : s;
    const Look looks[] = {{kGreenPalette, {s, 255, s}},      {kBluePalette, {s, s, 255}},
                          {kYellowPalette, {255, 255, s}},   {kRedPalette, {255, s, s}},
                          {kMagentaPalette, {255, s, 255}},  {kCyanPalette, {s, 255, 255}},
                          {kGreyPalette, {grey, grey, grey}}};
    const Look* look = FindLook(looks, Whole(b.m_segHeight[kPaletteSlot]));
    pen.AddQuad({.alpha = b.m_alpha,
                 .at = Panel(Around(b.m_startAngle, size / 2, y), Around(b.m_startAngle + 180, size / 2, y), size),
                 .color = look ? look->color : Color{s, s, 255},
                 .isFlat = look != nullptr});
  });
}

constexpr PrimKind kWispKinds[] = {
    {kPrimHaloedSparks, StepTwinklingSparks, DrawHaloedSparks, kFollows},
    {kPrimThreeDriftingSparks, StepThreeDriftingSparks, DrawThreeSparks, kFollows},
    {kPrimThreeSlowingSparks, StepThreeSlowingSparks, DrawThreeSparks},
    {kPrimWanderingMote, StepWanderingMote, DrawBillboards},
    {kPrimDriftingSprite, StepDriftingSprite, DrawTrailSprites},
    {kPrimWisps, StepWisps, DrawWisps, kFollows | kPainted},
    {kPrimNestedSquares, StepNestedSquares, DrawNestedSquares, kFollows},
    {kPrimPaletteSquares, StepPaletteSquares, DrawPaletteSquares, kFollows},
};

}  // namespace

PrimKinds GetWispKinds() { return kWispKinds; }

}  // namespace fx
