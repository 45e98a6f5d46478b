// Orbs, motes and bubbles that face the camera.
#include "actors/game_actor.h"
#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"

namespace fx {
namespace {

void StepHelix(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  Started(p, [](PrimBand& b) {
    Wrap(b.m_arc -= 10);
    Fade(b, {{2, 10, +10}});
    if (b.m_frame > 100) DimOut(b, 1);
  });
}

void DrawHelix(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const auto column = [&](float scale, Blend blend, Color color) {
      const Corners square = Facing(p, Disc(b.m_ringRadius * scale + GetThrob(b), b.m_arc));
      for (int i = 0; i < 36; ++i) {
        pen.AddQuad({.alpha = b.m_alpha,
                     .at = Moved(square, b.m_point[0] + Around(45 * i + b.m_frame, 10, -2.0f * i)),
                     .color = color,
                     .blend = blend,
                     .texture = b.m_segDone[kPictureSlot],
                     .isWorld = true});
      }
    };
    column(1, kMix, {55, 55, 255});
    column(2, kAdd, {25, 25, 255});
  });
}

void CircleOrb(PrimBand& b, bool turns, float wobble, float radius) {
  const float x = WanderPair(b, 0, 1, 1), z = WanderPair(b, 1, 1, 1), y = WanderPair(b, 2, 1, 1);
  float& degrees = b.m_segHeight[kOrbitAngleSlot];
  if (turns) Wrap(degrees += 1);
  b.m_point[0] =
      Vec3{x, y, z} * wobble + Vec3{radius * Sin(degrees), b.m_segHeight[kOrbitHeightSlot], radius * Cos(degrees)};
  Wrap(b.m_segHeight[kThrobSlot] += 5 + Rand(5));
}

Corners GetOrbSquare(const CEffectPrim& p, float scale, int degrees) {
  const PrimBand& b = p.m_band[0];
  return Moved(Facing(p, Disc(scale * b.m_ringRadius + GetThrob(b), degrees)), b.m_point[0]);
}

void StepOrb(CEffectPrim& p) {
  FaceCamera(p);
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1) return;
  ++b.m_frame;
  Fade(b, {{kStart, 100, +2, 255}});
  const int style = static_cast<std::int8_t>(b.m_segDone[kStyleSlot]);
  const int period = style == kBlueOrb ? 1 : style < kFireOrb ? 2 : style - kFireOrb + 1;
  const bool isClose = b.m_segHeight[kIsSmallSlot] == 1;
  CircleOrb(b, Every(b.m_frame, period), isClose ? 0.7f : style == kBlueOrb ? 1 : 0.5f, isClose ? 5.5f : 7);
}

void DrawOrb(CEffectPrim& p, PrimPen& pen) {
  constexpr Look kCores[] = {
      {kFireOrb, {}, kMix}, {kLightningOrb, {200, 200, 50}}, {kWaterOrb, {50, 50, 255}}, {kStoneOrb, {100, 150, 100}}};
  const PrimBand& b = p.m_band[0];
  if (b.m_state != 1 || b.m_alpha <= 0) return;
  const int style = b.m_segDone[kStyleSlot];
  pen.AddQuad(b.m_alpha, GetOrbSquare(p, 1, 2 * b.m_frame), LookOr(kCores, style, {0, {0, 0, 255}}));
  pen.AddQuad({.alpha = b.m_alpha,
               .at = GetOrbSquare(p, 2 * Sin(5 * b.m_frame % 90) + 1, 2 * b.m_frame),
               .color = style == kFireOrb ? Color{255, 20, 20} : LookOr(kCores, style, {0, {255, 255, 0}}).color,
               .texture = style == kFireOrb});
}

constexpr int kRingSizeSlot = 12;

// Each band is a ring round the orb, with its alpha in its tilt.
void StepRingedOrb(CEffectPrim& p) {
  FaceCamera(p);
  PrimBand& orb = p.m_band[0];
  if (orb.m_state != 1) return;
  for (PrimBand& b : p.m_band) ++b.m_frame;
  Fade(orb, {{kStart, 200, +1}});
  CircleOrb(orb, Every(orb.m_frame, 2), 0.5f, 7);
  for (PrimBand& b : p.m_band) {
    if (b.m_frame <= 0) continue;
    Wrap(b.m_arc += 1);
    if ((b.m_radius *= 1.02f) > 6 && (b.m_tilt -= 3) <= 0) {
      b.m_radius = 3;
      b.m_startAngle = Rand(360);
      b.m_tilt = 200;
    }
    b.m_segHeight[kRingSizeSlot] = std::max(b.m_radius * 0.9f + Sin(b.m_arc) * b.m_radius * 0.1f, 0.0f);
  }
}

void DrawRingedOrb(CEffectPrim& p, PrimPen& pen) {
  const PrimBand& orb = p.m_band[0];
  if (orb.m_state != 1 || orb.m_alpha <= 0) return;
  pen.AddQuad({.alpha = orb.m_alpha, .at = GetOrbSquare(p, 1, 0), .color = {68, 42, 255}});
  pen.AddQuad({.alpha = orb.m_alpha, .at = GetOrbSquare(p, 0.5f, 0), .color = {155, 155, 255}});
  for (int index = 0; index < 4; ++index) {
    const PrimBand& b = p.m_band[index];
    const float half = b.m_segHeight[kRingSizeSlot] / 2;
    const int shade = std::array{105, 35, 75, 5}[index];
    if (half <= 0) continue;
    const Corners at = Panel(Around(b.m_startAngle, half, half), Around(b.m_startAngle + 180, half, half), 2 * half);
    pen.AddQuad({.alpha = b.m_tilt, .at = Moved(at, orb.m_point[0]), .color = {shade, shade, 255}, .texture = 1});
  }
}

void StepFadingFlipBook(CEffectPrim& p) {
  FaceCamera(p);
  Ticked(p, [&](PrimBand& b) {
    if (Every(b.m_frame, 3) && ++b.m_segDone[kPictureSlot] >= p.m_texCount) {
      b.m_segDone[kPictureSlot] = p.m_texCount - 1;
      b.m_alpha -= 15;
    }
    b.m_alpha = std::clamp<int>(b.m_alpha, 0, 255);
  });
}

void StepStretchingBlades(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  Started(p, [&](PrimBand& b) {
    if ((b.m_startAngle += 5) > 100) {
      b.m_alpha -= 2;
      b.m_startAngle = 100;
    }
    b.m_alpha = std::clamp<int>(b.m_alpha, 0, 255);
    b.m_point[0] = {p.m_pos.x, b.m_point[2].y, p.m_pos.z};
  });
}

void DrawStretchingBlades(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const float width = b.m_ringRadius;
    const Vec3 tip = Around(b.m_arc, width - b.m_startAngle * width / 50), root = Around(b.m_arc, width);
    const Vec3 side = Around(b.m_arc + 90, 0.5f * width);
    pen.AddQuad({.alpha = b.m_alpha,
                 .at = Moved(Facing(p, {tip - side, tip + side, root + side, root - side}), b.m_point[0]),
                 .color = {100, 100, 255},
                 .texture = b.m_segDone[kPictureSlot],
                 .isWorld = true,
                 .isFlat = true});
  });
}

void StepRisingBubbles(CEffectPrim& p) {
  FaceCamera(p);
  Live(p, [](PrimBand& b) {
    const float scale = b.m_tilt / 10.0f;
    for (int i = 0; i < 4; ++i) {
      const float swingX = WanderPair(b, 2 * i, 1, 1), swingZ = WanderPair(b, 2 * i + 1, 1, 1);
      Vec3& point = b.GroupPoint(i);
      if (point.y < 0) Swing(point, kSwingSigns[i], 0.01f, swingX, swingZ);
      if (point.y < 0 && point.y < -8 * scale) {
        const int x = i == 0 && b.m_segDone[kBluePercentSlot] ? Rand(25) - 12 : Rand(45) - 22;
        const int y = Rand(30);
        const int z = Rand(11) - 5;
        point = (Around(b.m_arc, x, y) + Around(b.m_arc + 90, z)) * scale;
      }
      point.y -= b.m_radius;
    }
  });
}

void DrawRisingBubbles(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    const auto percent = [&](BandSlot slot) { return Whole(static_cast<std::int8_t>(b.m_segDone[slot]) * 2.57f); };
    const Corners square = Facing(p, Disc(b.m_ringRadius, 45));
    for (int i = 0; i < 4; ++i) {
      const Corners at = Moved(square, b.GroupPoint(i));
      const float y = at[0].y, alpha = y < -4 ? (4 + y) * 15 + 50 : y > -0.5f ? -100 * y : 50;
      if (alpha <= 0) continue;
      pen.AddQuad({.alpha = Whole(alpha),
                   .at = at,
                   .color = {percent(kRedPercentSlot), percent(kGreenPercentSlot), percent(kBluePercentSlot)}});
    }
  });
}

// It is seen only by what it leaves behind.
void StepCirclingEmitter(CEffectPrim& p) {
  constexpr int kStrengthSlot = 13, kBlueSpecksEffect = 850, kPinkSpecksEffect = 932;
  FaceCamera(p);
  Started(p, [&](PrimBand& b) {
    const int style = b.m_segDone[kStyleSlot];
    float& strength = b.m_segHeight[kStrengthSlot];
    if (b.m_frame <= 10) strength += 20;
    if (b.m_frame > (style == kBlueTrail ? 270 : 90)) strength = std::max(strength - 5, 0.0f);
    const int radius = Whole(b.m_point[1].x += 0.05f),
              turn = style == kPinkTrailBackwards ? 60 - b.m_frame % 60 : b.m_frame % 60;
    b.m_point[2] = {radius * Sin(6 * turn), -25, radius * Cos(6 * turn)};
    if (Facing(p, Disc(b.m_ringRadius, 45))[0].y > 25 || b.m_frame >= 300 || strength < 1) return;
    CGameActor* target = FindEffectActor(p.m_targetId);
    if (CQrvEffect* spark =
            target ? target->LaunchEffect(style == kBlueTrail ? kBlueSpecksEffect : kPinkSpecksEffect) : nullptr) {
      spark->SetPoint(b.m_point[2]);
    }
  });
}

// True: it is there.
bool Chase(float goal, float& degrees, float step) {
  const float lead = degrees - goal;
  if (lead >= 0 && lead < 180) return (degrees -= step) <= goal;
  if (lead < -180) return (degrees -= step) <= goal - 360;
  return (degrees += step) >= goal;
}

constexpr int kMoteAlphaSlot = 12;

// Two motes a band; each has five angles: where it heads on the whole, and a heading and a pitch behind their goals.
template <int kLeftmost, int kSpread, int kRiseEnd, int kHoldEnd>
void StepMotePairs(CEffectPrim& p) {
  FaceCamera(p);
  Ticked(p, [](PrimBand& b) {
    for (int i = 0; i < 2; ++i) {
      enum { kBase, kHeadingGoal, kHeading, kPitchGoal, kPitch };
      const auto mote = std::span(b.m_segHeight).subspan(5 * i, 5);
      if (Chase(mote[kHeadingGoal], mote[kHeading], 2)) mote[kHeadingGoal] = mote[kBase] + kLeftmost + Rand(kSpread);
      if (Chase(mote[kPitchGoal], mote[kPitch], 1)) mote[kPitchGoal] = 175 + Rand(11);
      for (float& degrees : mote) Wrap(degrees);
      float& alpha = b.m_segHeight[kMoteAlphaSlot + i];
      if (b.m_frame < kRiseEnd) alpha = std::min(alpha + 25, 255.0f);
      if (b.m_frame > kHoldEnd && (alpha -= 3) < 0) alpha = b.m_state = 0;
      b.GroupPoint(i) += Around(Whole(mote[kHeading]), 1, (i == 0 ? -1 : 1) * Sin(mote[kPitch])) * b.m_radius;
    }
  });
}

void DrawMotePairs(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    for (int i = 0; i < 2; ++i) {
      const Corners at = Moved(Facing(p, Disc(b.m_ringRadius, 45)), b.GroupPoint(i));
      const int alpha = std::max(Whole(b.m_segHeight[kMoteAlphaSlot + i]), 0);
      pen.AddQuad(alpha / 3, at, {{}, kMix, true});
      pen.AddQuad(alpha, at, {p.m_paint.color, kAdd, true});
    }
  });
}

void StepJitteringGlow(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1) return;
  ++b.m_frame;
  Wrap(b.m_segHeight[kThrobSlot] += 5);
  Wrap(b.m_startAngle += 1);
  b.m_point[0] = p.m_pos + Vec3{0, 3 * Sin(b.m_startAngle) - 6, 0};
}

void DrawJitteringGlow(CEffectPrim& p, PrimPen& pen) {
  constexpr Vec3 kShifts[] = {{0.2f, 0, 0}, {-0.2f, 0, 0}, {0, 0, 0.2f}, {0, 0, -0.2f}};
  Shown(p, [&](PrimBand& b) {
    const int second = Rand(16) + 85;
    const int third = second + Rand(16) + 85;
    const int fourth = third + Rand(16) + 85;
    const Corners square = Disc(b.m_ringRadius + 2 * GetThrob(b), b.m_arc, second, third, fourth);
    const Corners at = Mirrored(Moved(Facing(p, square), b.m_point[0]));
    pen.AddQuad({.alpha = b.m_alpha, .at = at, .blend = kMix, .texture = b.m_segDone[kPictureSlot], .isWorld = true});
    for (const Vec3& shift : kShifts) {
      pen.AddQuad({.alpha = b.m_alpha / 2,
                   .at = Moved(at, shift),
                   .color = p.m_paint.color,
                   .texture = b.m_segDone[kPictureSlot],
                   .isWorld = true});
    }
  });
}

void StepFallingMotes(CEffectPrim& p) {
  FaceCamera(p);
  Ticked(p, [](PrimBand& b) {
    Fade(b, {{kStart, 9, +25, 255}});
    const float y = b.m_point[0].y;
    if (y >= 0) DimOut(b, 15);
    b.m_point[0] = Around(b.m_arc, b.m_segHeight[kRadiusSlot], y < 0 ? y + b.m_radius : y);
  });
}

void DrawFallingMotes(CEffectPrim& p, PrimPen& pen) {
  constexpr Color kShades[] = {{}, {255, 160, 160}, {255, 90, 90}};
  Shown(p, [&](PrimBand& b) {
    const auto square = [&](float scale) { return Moved(Facing(p, Disc(scale * b.m_ringRadius, 45)), b.m_point[0]); };
    pen.AddQuad(b.m_alpha, square(1), {kShades[b.m_segDone[kShadeSlot] % 3], kAdd, true});
    pen.AddQuad(b.m_alpha, square(1.1f), {{255, 1, 1}, kAdd, true});
  });
}

void StepStandingPicture(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1) return;
  ++b.m_frame;
  Fade(b, {{kStart, 29, +3, 60}});
  Wrap(b.m_segHeight[kThrobSlot] += 1);
  b.m_point[0] = {p.m_pos.x, b.m_point[2].y, p.m_pos.z};
}

// It stands on its foot, and a second one breathes behind it.
void DrawStandingPicture(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    for (const bool throbs : {false, true}) {
      const Corners shape = Oblong(b, b.m_ringRadius + (throbs ? GetThrob(b) : 0));
      const float foot = std::ranges::max(shape, {}, &Vec3::z).z;
      pen.AddQuad({.alpha = b.m_alpha,
                   .at = Mirrored(Moved(Facing(p, Moved(shape, {0, 0, -foot})), b.m_point[0])),
                   .color = throbs ? Color{105, 255, 105} : Color{205, 255, 205},
                   .texture = b.m_segDone[kPictureSlot],
                   .isWorld = true});
    }
  });
}

constexpr PrimKind kOrbKinds[] = {
    {kPrimHelix, StepHelix, DrawHelix},
    {kPrimOrb, StepOrb, DrawOrb, kFollows},
    {kPrimFadingFlipBook, StepFadingFlipBook, DrawShapedBillboards},
    {kPrimStretchingBlades, StepStretchingBlades, DrawStretchingBlades},
    {kPrimRingedOrb, StepRingedOrb, DrawRingedOrb, kFollows},
    {kPrimRisingBubbles, StepRisingBubbles, DrawRisingBubbles},
    {kPrimCirclingEmitter, StepCirclingEmitter, nullptr, kFollows},
    {kPrimSmallMotePairs, StepMotePairs<-45, 91, 10, 20>, DrawMotePairs, kPainted},
    {kPrimJitteringGlow, StepJitteringGlow, DrawJitteringGlow, kPainted},
    {kPrimFallingMotes, StepFallingMotes, DrawFallingMotes},
    {kPrimStandingPicture, StepStandingPicture, DrawStandingPicture},
    {kPrimWideMotePairs, StepMotePairs<0, 360, 50, 60>, DrawMotePairs, kPainted},
};

}  // namespace

PrimKinds GetOrbKinds() { return kOrbKinds; }

}  // namespace fx
