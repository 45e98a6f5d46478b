// Rings that rise, breathe, spread and tilt; and the rainbow.
#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"

namespace fx {
namespace {

void StepDelayedRings(CEffectPrim& p) {
  Follow(p);
  Ticked(p, [](PrimBand& b) {
    Wrap(b.m_startAngle += 1);
    if (b.m_viewAngle == kTallRingsFade) Fade(b, {{251, kEnd, -1}});
    if (b.m_frame >= 800) b.m_radius = std::max(b.m_radius - 1, 0.0f);
    b.m_segHeight.fill(std::max(Sin(std::clamp(b.m_frame - 200, 0, 90)) * b.m_radius, 0.0f));
  });
}

void StepWobblingRing(CEffectPrim& p) {
  Follow(p);
  Ticked(p, [](PrimBand& b, int index) {
    Wrap(b.m_viewAngle += 1);
    b.m_ringRadius = Sin(b.m_viewAngle) + 3;
    Wrap(b.m_startAngle += 3);
    Swell(b, 0.3f, GetWavePhase(b, index));
  });
}

void StepRipplingRing(CEffectPrim& p) {
  Ticked(p, [](PrimBand& b, int index) {
    Wrap(b.m_startAngle += 5 - index);
    if (b.m_frame <= 0) return;
    if (std::uint8_t& isOver = b.m_segDone[0]; isOver) {
      Dim(b, 10);
    } else {
      isOver = b.m_frame >= 90;
      Fade(b, {{68, 89, -1}});
      b.m_radius = static_cast<std::int8_t>(b.m_segDone[kFullHeightSlot]) * Sin(2 * b.m_frame);
    }
    Ripple(b, 0.3f, (index < 2 ? 1 : 3) * b.m_frame + 90 * index);
  });
}

// Each of its points has a style; the first one's is also the band's.
void StepStyledRing(CEffectPrim& p) {
  if (p.m_band[0].m_segDone[kStyleSlot] == kTurnsToCamera) p.m_band[2].m_viewAngle = 360 - Whole(GetCameraLongitude());
  Follow(p);
  Ticked(p, [](PrimBand& b, int index) {
    const int style = b.m_segDone[kStyleSlot], frame = b.m_frame, stop = b.m_viewAngle;
    Wrap(b.m_startAngle += style == kFastWall      ? index + 8
                           : style == kFlaringWall ? index + (index < 2 ? 4 : 2)
                           : style == kSlowWall    ? index + 6
                                                   : 0);
    if (stop >= 0 && frame >= stop) {
      Dim(b, 2);
    } else {
      Fade(b, {{kStart, 15, style == kFlaringWall ? 3 : style == kSlowWall ? 2 : 5, 180}});
    }
    const float full = b.m_radius, grown = frame <= 90 ? Sin(frame) : 1;
    for (int i = 0; i < PrimBand::kSegments; ++i) {
      const int own = b.m_segDone[i];
      const float wave = Sin(34 * i + std::max(4 - index, 2) * frame);
      if (own == kWavingWall || own == kTurnsToCamera)
        b.m_segHeight[i] = std::max((0.75f * full + 0.25f * full * wave) * grown, 0.0f);
      if (own == kFastWall || own == kSlowWall) b.m_segHeight[i] = full * grown;
      if (own == kFlaringWall) b.m_segHeight[i] = frame <= 45 ? full * Sin(4 * frame) : 0;
    }
  });
}

void StepLiftedArc(CEffectPrim& p) {
  Started(p, [](PrimBand& b) {
    const int style = b.m_viewAngle;
    const bool isWide = style == kWideArcDisperses;
    Wrap(b.m_startAngle += 5);
    b.m_arc = std::min(b.m_arc + 3, isWide ? 180 : 120);
    if (style == kArcDisperses && b.m_frame > 20) {
      Dim(b, 2);
      b.m_ringRadius += 0.1f;
    }
    if (isWide && b.m_frame > 50) Dim(b, 1);
    if (isWide && b.m_frame > 12) b.m_ringRadius += 0.1f;
    if (style != kArcStaysForEver) Fade(b, {{1401, kEnd, -3}});
    Fade(b, {isWide ? Ramp{1, 11, +1} : Ramp{1, 11, +10, 250}});
  });
}

void DrawLiftedArc(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    const int step = b.m_arc / 21;
    Edge last;
    for (int count = 0; step > 0 && count * step < b.m_arc; ++count) {
      const int i = std::min(count, 20), degrees = b.m_startAngle + (b.m_arc == 360 && i == 20 ? 0 : count * step);
      const Edge edge = Wall(degrees, b.m_ringRadius, b.m_segHeight[i], b.m_tilt, -b.m_radius);
      if (count > 0) pen.AddColumnQuad(i - 1, b.m_alpha, {last.in, edge.in, edge.out, last.out});
      last = edge;
    }
  });
}

// The last band holds the style and the age of the other three.
void StepSpreadingRings(CEffectPrim& p) {
  Follow(p);
  const int style = p.m_band[3].m_viewAngle, age = p.m_band[3].m_frame += p.m_band[0].m_state == 1;
  const bool shrinks = style == kShrinksLong, isFaint = style == kSpreadsFaintly;
  Live(p, [&](PrimBand& b, int index) {
    if (index == 3 || ++b.m_frame <= 0) return;
    b.m_ringRadius = shrinks ? std::max(b.m_ringRadius - 0.25f, 0.0f) : b.m_ringRadius + 0.5f;
    const bool isFading = shrinks ? b.m_ringRadius < 7 : b.m_ringRadius > 7;
    if (isFading && (b.m_alpha -= shrinks ? 7 : isFaint ? 5 : 15) < 0) {
      b.m_alpha = 0;
      if (age > (style == kSpreadsBriefly || isFaint ? 120 : 1400)) {
        b.m_state = 0;
      } else {
        b.m_frame = 0, b.m_ringRadius = shrinks ? 14 : 0;
      }
    }
    Fade(b, {shrinks ? Ramp{0, 19, +12, 240} : isFaint ? Ramp{0, 9, +4, 40} : Ramp{0, 9, +24, 240}});
    b.m_segHeight.fill(b.m_radius * Sin(9 * std::min(b.m_frame, 10)));
  });
}

void StepClosingRing(CEffectPrim& p) {
  Follow(p);
  Ticked(p, [&](PrimBand& b) {
    if ((b.m_ringRadius -= 0.05f) <= 0) {
      b.m_ringRadius = 10;
      b.m_alpha = 0;
    }
    b.m_tilt = Whole(90 - b.m_ringRadius * 9);
    b.m_radius = b.m_ringRadius;
    if (b.m_frame >= p.m_lifeTime - 40) {
      Dim(b, 3);
    } else {
      Brighten(b, 1, 70);
    }
    for (int i = 0; i < PrimBand::kSegments; ++i) {
      if (!b.m_segDone[i]) b.m_segHeight[i] = b.m_radius;
    }
  });
}

void StepFadingSquare(CEffectPrim& p) {
  Follow(p);
  if (++p.m_band[0].m_frame % 2 == 1) Dim(p.m_band[0], 1);
}

void StepGrowingSquares(CEffectPrim& p) {
  Follow(p);
  Present(p, [&](PrimBand& b) {
    if (++b.m_frame <= 0) return;
    Fade(b, {{1, 10, p.m_flags & kSquareFlaresUp ? 6 : 2}, {11, kEnd, -1}});
    b.m_ringRadius *= 1.07f;
  });
}

void StepFlashingRing(CEffectPrim& p) {
  Follow(p);
  Ticked(p, [](PrimBand& b) {
    b.m_tilt = std::max<int>(b.m_tilt, 0);
    Wrap(b.m_startAngle);
    Fade(b, {b.m_viewAngle == kBrightFlash ? Ramp{kStart, 8, +10, 80} : Ramp{kStart, 8, +5, 40}});
    if (b.m_frame >= 9) DimOut(b, 30);
  });
}

void DrawFlashingRing(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    if (pen.GetFaceCount() >= 256) return;
    Sweep(
        b.m_arc, 20, b.m_startAngle,
        [&](int, int degrees) { return Wall(degrees, b.m_ringRadius, b.m_radius, b.m_tilt, -3); },
        [&](int i, const Corners& at) { pen.AddColumnQuad(i, b.m_alpha, at); });
  });
}

void StepTenfoldRing(CEffectPrim& p) {
  Follow(p);
  Ticked(p, [](PrimBand& b) {
    if (b.m_frame <= 10) Brighten(b, 1, 100);
  });
}

// Its heights run on from one round to the next.
void DrawTenfoldRing(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    const int step = b.m_arc / 10;
    Edge last;
    for (int round = 0, i = 0; round < 10 && step > 0; ++round) {
      for (int turn = 0; turn <= b.m_arc; turn += step, i = std::min(i + 1, 20)) {
        const Edge edge = Wall(b.m_startAngle + turn, b.m_ringRadius, b.m_segHeight[i], b.m_tilt);
        if (i > 0) pen.AddColumnQuad(i - 1, b.m_alpha, {last.in, edge.in, edge.out, last.out});
        last = edge;
      }
    }
  });
}

void TurnHoop(PrimBand& b) { Wrap(b.m_startAngle = Whole(b.m_startAngle + b.m_segHeight[kSpeedSlot])); }

void StepHoops(CEffectPrim& p) {
  Follow(p);
  Ticked(p, TurnHoop);
}

void StepWideningHoops(CEffectPrim& p) {
  Follow(p);
  Started(p, [](PrimBand& b) {
    Fade(b, {{1, 25, +2}, {71, kEnd, -2}});
    b.m_ringRadius *= 1.01f;
    Wrap(b.m_tilt += Rand(2) == 0 ? 2 : 1);
    TurnHoop(b);
  });
}

void DrawHoops(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    const Vec3 half{b.m_radius * Sin(b.m_tilt), -b.m_radius * Cos(b.m_tilt), 0};
    const auto edge = [&](int, int degrees) {
      const Vec3 flat = Around(degrees, b.m_ringRadius);
      const Vec3 middle{flat.x * Cos(b.m_tilt), flat.x * Sin(b.m_tilt) + b.m_segHeight[kLiftSlot], flat.z};
      return Edge{middle - half, middle + half};
    };
    Sweep(b.m_arc, 20, b.m_startAngle, edge, [&](int i, const Corners& at) { pen.AddColumnQuad(i, b.m_alpha, at); });
  });
}

void StepRainbow(CEffectPrim& p) {
  Present(p, [](PrimBand& b) {
    if (++b.m_frame <= 360) ++b.m_startAngle;
    Fade(b, {{kStart, 180, +1, 250}, {181, 360, -1}});
    Wrap(b.m_tilt);
  });
}

void DrawRainbow(CEffectPrim& p, PrimPen& pen) {
  constexpr Color kColors[] = {{255, 0, 0}, {255, 126, 0},  {255, 255, 0}, {0, 255, 0},
                               {0, 0, 255}, {115, 50, 200}, {255, 0, 255}};
  Shown(p, [&](PrimBand& b) {
    const auto point = [&](int line, int degrees) {
      const float radius = (1 - 0.05f * line) * b.m_ringRadius;
      return Around(b.m_tilt, radius * Cos(degrees), 2 * radius * Sin(degrees));
    };
    const int step = b.m_arc / 20;
    for (int arc = 0; arc < 7 && step > 0; ++arc) {
      for (int row = 0; row * step <= b.m_arc; ++row) {
        const int from = b.m_startAngle + row * step, to = from + step;
        const Corners at{point(arc, to), point(arc + 1, to), point(arc + 1, from), point(arc, from)};
        pen.AddStripQuad(std::min(row, 20), b.m_alpha, at, kAdd, kColors[arc]);
      }
    }
  });
}

constexpr PrimKind kRingWaveKinds[] = {
    {kPrimDelayedRings, StepDelayedRings, DrawRingWall, kPainted},
    {kPrimWobblingRing, StepWobblingRing, DrawRingWall, kPainted},
    {kPrimRipplingRing, StepRipplingRing, DrawRingWall, kPainted},
    {kPrimStyledRing, StepStyledRing, DrawRingWall, kFollows | kPainted},
    {kPrimLiftedArc, StepLiftedArc, DrawLiftedArc, kPainted},
    {kPrimSpreadingRings, StepSpreadingRings, DrawRingWall, kPainted},
    {kPrimClosingRing, StepClosingRing, DrawRingWall, kPainted},
    {kPrimFadingSquare, StepFadingSquare, DrawBandSquares, kPainted},
    {kPrimFlashingRing, StepFlashingRing, DrawFlashingRing, kPainted},
    {kPrimTenfoldRing, StepTenfoldRing, DrawTenfoldRing, kPainted},
    {kPrimHoops, StepHoops, DrawHoops, kPainted},
    {kPrimGrowingSquares, StepGrowingSquares, DrawBandSquares, kPainted},
    {kPrimWideningHoops, StepWideningHoops, DrawHoops, kPainted},
    {kPrimRainbow, StepRainbow, DrawRainbow},
    {kPrimCoarseStyledRing, StepStyledRing, DrawCoarseRingWall, kPainted},
};

}  // namespace

PrimKinds GetRingWaveKinds() { return kRingWaveKinds; }

}  // namespace fx
