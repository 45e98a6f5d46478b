// Squares and diamonds that drift, burst, fall and fly; and those that cover the view.
#include <utility>

#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"

namespace fx {
namespace {

void StepDriftingSquares(CEffectPrim& p) {
  FaceCamera(p);
  Ticked(p, [](PrimBand& b) {
    const int style = b.m_segDone[kStyleSlot];
    if (b.m_frame >= 1) b.m_ringRadius += b.m_segHeight[kSpreadSpeedSlot];
    Fade(b, {{1, 10, style == kPaleBlueLights ? 15 : 25}, {26, kEnd, -7}});
    Wrap(b.m_startAngle += style == kRedPictures ? 3 : 0);
    Wrap(b.m_segHeight[kAngleSlot] += style == kRedPictures ? 3 : 5);
  });
}

void DrawDriftingSquares(CEffectPrim& p, PrimPen& pen) {
  constexpr Look kLooks[] = {{kPaleBlueLights, {100, 150, 255}},
                             {kCoins, {250, 250, 155}},
                             {kRedPictures, {250, 100, 100}},
                             {kBlueLights, {50, 50, 255}},
                             {kRedLights, {255, 50, 50}},
                             {kGreenLights, {50, 255, 50}},
                             {kRedPicturesInFront, {250, 100, 100}, kAdd, true},
                             {kBluePicturesInFront, {5, 5, 255}, kAdd, true}};
  Shown(p, [&](PrimBand& b) {
    const Look* look = FindLook(kLooks, b.m_segDone[kStyleSlot]);
    if (!look) return;
    const Corners disc = Disc(b.m_segHeight[kSizeSlot], b.m_startAngle);
    const Corners square =
        look->mode == kRedPictures ? Facing(p, disc) : Upright(disc, Whole(b.m_segHeight[kAngleSlot]));
    const Vec3 middle = Around(b.m_tilt, b.m_ringRadius * Cos(b.m_arc), b.m_ringRadius * Sin(b.m_arc)) + b.m_point[0];
    pen.AddQuad({.alpha = b.m_alpha,
                 .at = Moved(square, middle),
                 .color = look->color,
                 .isWorld = true,
                 .isFlat = look->isFlat});
  });
}

void StepSweepingRectangles(CEffectPrim& p) {
  Ticked(p, [](PrimBand& b) {
    if (b.m_frame >= 1) b.m_ringRadius += b.m_segHeight[kSpreadSpeedSlot];
    Fade(b, {{kStart, 10, -5}, {11, 20, +15}, {21, kEnd, -5}});
  });
}

void DrawSweepingRectangles(CEffectPrim& p, PrimPen& pen) {
  constexpr Look kLooks[] = {{kYellowSweep, {225, 225, 80}}, {kWhiteSweep}, {kBlueSweep, {55, 55, 255}, kAdd, true}};
  Shown(p, [&](PrimBand& b) {
    const float half = b.m_segHeight[kSizeSlot], length = static_cast<std::int8_t>(b.m_segDone[kLengthSlot]) * half;
    const Corners flat = Moved(Rectangle(length, -half, b.m_arc, 0), Around(b.m_arc, b.m_ringRadius));
    pen.AddQuad(b.m_alpha, Upright(flat, b.m_tilt),
                LookOr(kLooks, b.m_segDone[kStyleSlot], {0, {200, 200, 255}, kMix}));
  });
}

constexpr int kStageSlot = 1, kFlashSlot = 3;  // in m_segDone

void MoveFireworkSpark(PrimBand& b) {
  enum Stage { kRising, kBursting };
  Vec3& point = b.m_point[0];
  if (b.m_segDone[kStageSlot] == kRising) {
    point.y -= 0.25f;
    if (b.m_frame > 154) {
      b.m_segDone[kStageSlot] = kBursting;
      b.m_alpha = 250;
    }
  } else if (b.m_segDone[kStageSlot] == kBursting) {
    point.Add(Around(b.m_tilt, b.m_ringRadius * Cos(b.m_arc), Sin(b.m_arc) * b.m_ringRadius + 0.02f));
    b.m_ringRadius *= 0.98f;
    Dim(b, Rand(2) == 0 ? 2 : 1);
  }
}

void StepFireworks(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  Started(p, [&](PrimBand& b) {
    if (Every(b.m_frame, 3)) b.m_point = {b.m_point[0], b.m_point[2], b.m_point[0], b.m_point[1]};
    const int sinceFlash = b.m_frame - 160 - static_cast<std::int8_t>(b.m_segDone[kFlashDelaySlot]);
    const int beat = sinceFlash >= 0 && sinceFlash <= 20 ? b.m_frame % 20 : 0;
    b.m_segDone[kFlashSlot] = beat == 15 || beat == 19 ? 1 : beat == 17 ? 2 : 0;
    Wrap(b.m_startAngle += 5);
    MoveFireworkSpark(b);
    if (b.m_frame <= 2000) return;
    b.m_frame = b.m_segDone[kStageSlot] = 0;
    b.m_tilt = Rand(360);
    b.m_point[0] = p.m_pos + Vec3{-15, 0, 0};
    b.m_ringRadius = Rand(100) * 0.004f + 0.4f;
  });
}

void DrawFireworks(CEffectPrim& p, PrimPen& pen) {
  constexpr Color kColors[] = {{70, 70, 255}, {255, 70, 70}, {70, 255, 70}, {255, 255, 90}, {255, 70, 255}};
  Shown(p, [&](PrimBand& b) {
    const int flash = b.m_segDone[kFlashSlot];
    for (int pass = 0; pass < 2; ++pass) {
      pen.AddQuad({.alpha = b.m_alpha / (pass + 1) / (flash ? 4 : 1),
                   .at = Moved(Facing(p, Disc(b.m_radius - 0.5f * pass, b.m_startAngle)), b.m_point[2 * pass]),
                   .color = flash ? Color{} : kColors[b.m_segDone[kShadeSlot] % 5],
                   .texture = flash,
                   .isWorld = true});
    }
  });
}

// Its heights 1 to 10 are the alphas of its layers, from the outside in.
void StepLayeredSquares(CEffectPrim& p) {
  FaceCamera(p);
  if (p.m_band[0].m_segDone[kModeSlot] == kPictureSign) Follow(p);
  Started(p, [](PrimBand& b) {
    const int style = b.m_segDone[kModeSlot];
    const bool isLetter = style == kLetterSign;
    const int firstInner = isLetter ? 9 : 10;
    for (int layer = 1; layer <= 10; ++layer) {
      float& alpha = b.m_segHeight[layer];
      if (b.m_frame < 20) {
        alpha = std::min<float>(alpha + 13, isLetter ? 10 + 23 * layer : 50 + 20 * layer);
      } else if (layer < firstInner) {
        alpha = std::max(alpha - (isLetter ? 2 : 5), 0.0f);
      } else if (b.m_frame > (isLetter ? 100 : style == kSmallPictureSign ? 25 : 140)) {
        alpha = std::max(alpha - 5, 0.0f);
        if (alpha > 0) b.m_ringRadius *= isLetter ? 1.005f : 1.01f;
      }
    }
    if (b.m_frame < 50 && !isLetter && style != kSmallPictureSign) b.m_ringRadius -= 0.1f;
  });
}

void StepDarkness(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  Ticked(p, [](PrimBand& b) { Brighten(b, 1, 255); });
}

void DrawDarkness(CEffectPrim& p, PrimPen& pen) {
  int grey = 10;
  Shown(p, [&](PrimBand& b) {
    if (b.m_segDone[kStyleSlot] == kLightDarkness) grey = 30;
    const auto put = [&](int texture, const std::array<Vec2, 4>& at) {
      Corners corners;
      for (int i = 0; i < 4; ++i) corners[i] = {at[i].x, 0, at[i].y};
      pen.AddQuad({.alpha = b.m_alpha,
                   .at = Facing(p, corners),
                   .color = {grey, grey, grey},
                   .blend = kMix,
                   .texture = texture});
    };
    const float s = b.m_ringRadius, t = s + 50;
    for (const auto [x, z] : {Vec2{s, s}, {s, -s}, {-s, s}, {-s, -s}}) put(0, {{{0, 0}, {0, z}, {x, z}, {x, 0}}});
    put(1, {{{s, -s}, {t, -s}, {t, t}, {s, t}}});
    put(1, {{{s, s}, {s, t}, {-t, t}, {-t, s}}});
    put(1, {{{-s, s}, {-t, s}, {-t, -t}, {-s, -t}}});
    put(1, {{{-s, -s}, {-s, -t}, {t, -t}, {t, -s}}});
  });
}

void StepVeil(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  Ticked(p, [](PrimBand& b) {
    if (b.m_radius >= 30) b.m_radius -= 30;
    if (b.m_segDone[kVeilStyleSlot] != kRedFlashVeil) return Brighten(b, 5, 46);
    if (b.m_frame < 10) Brighten(b, 10, 46);
    if (b.m_frame > 65 && b.m_alpha >= 10) b.m_alpha -= 10;
  });
}

void DrawVeil(CEffectPrim& p, PrimPen& pen) {
  constexpr Look kLooks[] = {{kPoisonVeil, {}, kMix}, {kRedFlashVeil, {255, 0, 0}, kMix}, {kPlainVeil, {}, kMix}};
  Shown(p, [&](PrimBand& b) {
    const float size = b.m_ringRadius;
    const Corners cell{{{0, 0, 0}, {size, 0, 0}, {size, 0, size}, {0, 0, size}}};
    const Look look = LookOr(kLooks, b.m_segDone[kVeilStyleSlot], {kBlueVeil, {0, 0, 255}, kMix});
    for (int x = -120; x <= 60; x += 30) {
      for (int z = -90; z <= 60; z += 30)
        pen.AddQuad(b.m_alpha, Facing(p, Moved(cell, {b.m_radius + x, -10, b.m_radius + z})), look);
    }
  });
}

// Its arc counts its falls.
void StepConfetti(CEffectPrim& p) {
  Ticked(p, [](PrimBand& b) {
    Vec3& point = b.m_point[0];
    Wrap(b.m_tilt += 2);
    if ((point.y += b.m_ringRadius) > -10 && (b.m_alpha -= 10) < 0) {
      b.m_alpha = 0;
      b.m_arc = std::min(b.m_arc + 1, 3);
      if (b.m_arc < 3) {
        point.x = Rand(101) - 50;
        point.z = Rand(101) - 50;
        point.y = -110 - Rand(50);
        b.m_frame = 0;
      }
    }
    Fade(b, {{kStart, 59, +5, 250}});
  });
}

void DrawConfetti(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    Corners at = Disc(b.m_radius, b.m_startAngle);
    for (Vec3& corner : at) corner = b.m_point[0] + Vec3{corner.x, corner.z * Cos(b.m_tilt), corner.z * Sin(b.m_tilt)};
    pen.AddQuad({.alpha = b.m_alpha, .at = at, .color = GetHeightsColor(b)});
  });
}

void StepMist(CEffectPrim& p) {
  FaceCamera(p);
  Live(p, [](PrimBand& b) {
    float swings[8];
    for (int pair = 0; pair < 8; ++pair) swings[pair] = WanderPair(b, pair, 1, 1);
    for (int i = 0; i < 4; ++i) {
      Vec3& point = b.GroupPoint(i);
      if (point.y < 0) Swing(point, kSwingSigns[i], 0.01f, swings[2 * i], swings[2 * i + 1]);
      if (point.y < -8) {
        point.x = b.m_segDone[kMistIsNarrowSlot] == 0 ? Rand(45) - 22 : Rand(25) - 12;
        point.y = Rand(30);
        point.z = Rand(11) - 5;
        if (b.m_segDone[kMistIsTurnedSlot] == 1) std::swap(point.x, point.z);
      }
      point.y -= b.m_radius;
    }
  });
}

void FlyDiamond(PrimBand& b) {
  float& speed = b.m_segHeight[kSpeedSlot];
  Fade(b, {{2, 10, +10}});
  if (b.m_frame > 10) DimOut(b, 5);
  if (b.m_frame > 1) speed *= b.m_frame > 10 ? 1.04f : 1.02f;
  Fly(b.m_point[0], b.m_startAngle, speed);
}

void StepAimedDiamonds(CEffectPrim& p) {
  Started(p, [&](PrimBand& b) {
    if (b.m_frame == 1)
      Wrap(b.m_startAngle = Aim(p.m_pos, p.m_offset) +
                            (b.m_segDone[kSecondStyleSlot] == kSonicWaves ? Rand(11) - 5 : Rand(31) - 15));
    FlyDiamond(b);
  });
}

void StepStraightDiamonds(CEffectPrim& p) { Started(p, FlyDiamond); }

void DrawFlatDiamonds(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const bool isWave = b.m_segDone[kSecondStyleSlot] == kSonicWaves;
    pen.AddQuad({.alpha = b.m_alpha,
                 .at = Moved(Disc(b.m_ringRadius, b.m_startAngle + 45), b.m_point[0]),
                 .color = isWave ? Color{205, 205, 255} : Color{200, 200, 255},
                 .blend = kMix,
                 .texture = isWave ? std::max(b.m_frame, 0) / 6 % 4 : 0,
                 .isWorld = true});
  });
}

Corners GetFacingSquare(const CEffectPrim& p, const PrimBand& b) {
  return Moved(Facing(p, Disc(b.m_ringRadius, 45)), b.m_point[2]);
}

void StepThrownSquares(CEffectPrim& p) {
  FaceCamera(p);
  Started(p, [](PrimBand& b) {
    if (b.m_frame <= 90) {
      Fly(b.m_point[2], b.m_tilt, b.m_radius);
      b.m_point[2].y = b.m_point[0].y - 50 * b.m_radius * Sin(2 * b.m_frame);
    }
    Fade(b, {{1, 25, +2}, {71, kEnd, -1}});
  });
}

void DrawThrownSquares(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) { pen.AddQuad({.alpha = b.m_alpha, .at = GetFacingSquare(p, b), .blend = kMix}); });
}

void StepRisingSquares(CEffectPrim& p) {
  FaceCamera(p);
  Started(p, [](PrimBand& b) {
    Fade(b, {{1, 29, +5}, {30, kEnd, -2}});
    const float x = WanderPair(b, 0, 3, 2), z = WanderPair(b, 1, 3, 2);
    if (b.m_point[2].y < 0) Swing(b.m_point[2], {1, 1}, 0.03f, x, z);
    b.m_point[2].y -= b.m_radius;
  });
}

void DrawRisingSquares(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    const Corners at = GetFacingSquare(p, b);
    if (at[0].y <= 0) pen.AddQuad(b.m_alpha, at, p.m_paint);
  });
}

void StepUprightDiamond(CEffectPrim& p) {
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1) return;
  if (++b.m_frame < 50) b.m_ringRadius += 0.1f;
  Fade(b, {{kStart, 5, +50}, {6, kEnd, -3}});
}

void DrawUprightDiamond(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const Corners at = Moved(Upright(Disc(b.m_ringRadius, 90), b.m_tilt), b.m_point[0]);
    pen.AddQuad({.alpha = b.m_alpha, .at = at, .color = {60, 60, 255}, .isWorld = true});
  });
}

constexpr PrimKind kLooseSquareKinds[] = {
    {kPrimDriftingSquares, StepDriftingSquares, DrawDriftingSquares},
    {kPrimSweepingRectangles, StepSweepingRectangles, DrawSweepingRectangles},
    {kPrimFireworks, StepFireworks, DrawFireworks},
    {kPrimLayeredSquares, StepLayeredSquares, DrawLayeredSquares, kFollows},
    {kPrimDarkness, StepDarkness, DrawDarkness},
    {kPrimVeil, StepVeil, DrawVeil},
    {kPrimConfetti, StepConfetti, DrawConfetti},
    {kPrimMist, StepMist, DrawSwarm, kPainted},
    {kPrimAimedDiamonds, StepAimedDiamonds, DrawFlatDiamonds},
    {kPrimStraightDiamonds, StepStraightDiamonds, DrawFlatDiamonds},
    {kPrimThrownSquares, StepThrownSquares, DrawThrownSquares},
    {kPrimRisingSquares, StepRisingSquares, DrawRisingSquares, kPainted},
    {kPrimUprightDiamond, StepUprightDiamond, DrawUprightDiamond},
};

}  // namespace

void DrawLayeredSquares(CEffectPrim& p, PrimPen& pen) {
  constexpr Look kLooks[] = {
      {kBlackSign, {0, 0, 0}, kMix}, {kWideBlackSign, {10, 10, 10}, kMix}, {kBlueSign}, {kRedSign}};
  Live(p, [&](PrimBand& b) {
    const int style = b.m_segDone[kModeSlot];
    const bool isWide = style == kBlueSign || style == kRedSign;
    const Look look = LookOr(kLooks, style, {kPictureSign, {}, kMix});
    const Vec3 lift{0, isWide || style == kLetterSign || style == kSmallPictureSign ? -40.0f : -30.0f, 0};
    for (int layer = 10; layer >= 1; --layer) {
      const int alpha = Whole(b.m_segHeight[layer]);
      const float radius =
          b.m_ringRadius + (IsAnyOf(style, {kLetterSign, kSmallPictureSign, kSmallBlueSign}) ? 1 : 3) * (10 - layer);
      const auto put = [&](float scale, int shown, Color color, Blend blend) {
        const Corners flat = isWide ? Disc(scale * radius, 35, 110, 180, 290) : Disc(scale * radius, 45);
        const Corners at = Moved(Facing(p, Moved(flat, {scale * b.m_segHeight[kAsideSlot], 0, 0})), lift);
        pen.AddQuad({.alpha = shown, .at = at, .color = color, .blend = blend, .texture = b.m_segDone[kPictureSlot]});
      };
      if (alpha < 1) continue;
      if (style == kWideBlackSign && layer == 10) put(1, alpha / 2, look.color, look.blend);
      put(1, alpha, look.color, look.blend);
      if (style == kSmallBlueSign || isWide)
        put(1.1f, alpha, style == kRedSign ? Color{255, 5, 5} : Color{5, 5, 255}, kAdd);
    }
  });
}

PrimKinds GetLooseSquareKinds() { return kLooseSquareKinds; }

}  // namespace fx
