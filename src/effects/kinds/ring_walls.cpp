// Walls that stand on a ring or a square, and squares that turn on the ground.
#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"

namespace fx {
namespace {

// The last band stands still, and is fainter.
void TurnRisingRing(const CEffectPrim& p, PrimBand& b, int index, bool fadesIn, int lastFadeOut, int lastCap) {
  const bool isLast = index == 3;
  if (!isLast) Wrap(b.m_startAngle += index + 3);
  if (b.m_frame >= p.m_lifeTime - 40) {
    Dim(b, isLast ? lastFadeOut : 5);
  } else if (fadesIn) {
    Fade(b, {{kStart, 19, isLast ? 8 : 10, isLast ? lastCap : 180}});
  }
}

void StepRisingRing(CEffectPrim& p) {
  Follow(p);
  Ticked(p, [&](PrimBand& b, int index) {
    if (b.m_viewAngle != kRisesSteadily) TurnRisingRing(p, b, index, b.m_viewAngle == kRisesFadingIn, 2, 60);
    GrowDome(b);
  });
}

void GrowThenBreathe(PrimBand& b) {
  for (int i = 0; i < PrimBand::kSegments; ++i) {
    const float full = b.m_radius * Sin(9 * i);
    float& height = b.m_segHeight[i];
    if (b.m_segDone[i]) {
      height = full * 0.55f + full * 0.45f * Sin(b.m_frame);
      continue;
    }
    if (b.m_frame <= 90) height = Sin(b.m_frame) * full;
    b.m_segDone[i] = b.m_frame > 90 || height > full;
    height = std::max(height, 0.0f);
  }
}

void StepBreathingRing(CEffectPrim& p) {
  Follow(p);
  Ticked(p, [&](PrimBand& b, int index) {
    TurnRisingRing(p, b, index, true, 3, 100);
    if (index == 3) {
      GrowThenBreathe(b);
    } else {
      GrowDome(b);
    }
  });
}

void StepWavingRing(CEffectPrim& p) {
  Follow(p);
  Ticked(p, [&](PrimBand& b, int index) {
    Wrap(b.m_startAngle += 1 + index % 2);
    Fade(b, {{kStart, std::min(99, p.m_lifeTime - 21), +1, 80}, {p.m_lifeTime - 20, kEnd, -5}});
    Swell(b, 0.3f, GetWavePhase(b, index));
  });
}

void StepWideningRing(CEffectPrim& p) {
  const bool isSlow = p.m_speedAccel == kWidensSlowly;
  Follow(p);
  Ticked(p, [&](PrimBand& b, int index) {
    Wrap(b.m_startAngle += isSlow ? 3 : 5);
    b.m_ringRadius += isSlow ? 0.1f : 0.3f;
    b.m_tilt = std::max(b.m_tilt - 1, isSlow ? 30 : 40);
    const int style = b.m_viewAngle;
    const int fadeOut = style == kBriefSmallRings ? -8 : style == kWaterRings || style == kElementRings ? -5 : -2;
    Fade(b, {{kStart, 10, style == kPaleLongRings ? 10 : 20}, {11, kEnd, fadeOut}});
    Swell(b, 0.15f, b.m_frame + 90 * index);
  });
}

void StepSmallRestartingRing(CEffectPrim& p) {
  Follow(p);
  Ticked(p, [&](PrimBand& b, int index) { Pulse(p, b, index, {0.04f, 2.5f, 2.14f, 74, 20, 2}); });
}

// Up for nine ticks, then slowly down. True when nothing is left.
bool FlareAndFade(PrimBand& b, int step) {
  Fade(b, {{kStart, 9, step}, {10, kEnd, -1}});
  if (b.m_frame < 10 || b.m_alpha > 0) return false;
  if (b.m_frame > 30) b.m_state = 0;
  return true;
}

void StepQuarterArcs(CEffectPrim& p) {
  Ticked(p, [](PrimBand& b) {
    b.m_ringRadius -= 0.01f;
    if (FlareAndFade(b, 10)) {
      b.m_ringRadius = 20;
      b.m_tilt = 90;
    }
    b.m_segHeight.fill(Sin(b.m_frame) * b.m_radius);
  });
}

void DrawQuarterArcs(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b, int index) {
    constexpr int kOutwards[] = {450, 270, 90, 630};
    const int step = b.m_arc / 9;
    const Vec3 middle{1.0f * static_cast<std::int8_t>(b.m_segDone[kMiddleXSlot]), 0,
                      1.0f * static_cast<std::int8_t>(b.m_segDone[kMiddleZSlot])};
    Edge last;
    for (int i = 0; step > 0 && i * step < b.m_arc; ++i) {
      const int degrees = b.m_startAngle + i * step, segment = std::min(i, 20);
      const float height = b.m_segHeight[segment];
      const Vec3 foot = middle + Around(degrees, b.m_ringRadius);
      const Edge edge{foot, foot + Around(kOutwards[index] - degrees, Cos(b.m_tilt) * height, -Sin(b.m_tilt) * height)};
      if (i > 0) pen.AddColumnQuad(segment - 1, b.m_alpha, {last.in, edge.in, edge.out, last.out});
      last = edge;
    }
  });
}

void StepOpenBox(CEffectPrim& p) {
  Ticked(p, [](PrimBand& b) {
    FlareAndFade(b, 9);
    b.m_segHeight[kHalfWidthSlot] += 0.005f;
    b.m_segHeight[kHalfDepthSlot] += 0.005f;
    b.m_segHeight[kWallHeightSlot] = Sin(b.m_frame) * b.m_radius;
  });
}

void DrawOpenBox(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const Corners floor = Rectangle(b.m_segHeight[kHalfWidthSlot], b.m_segHeight[kHalfDepthSlot], b.m_startAngle, -1);
    EachWall(floor, b.m_segHeight[kWallHeightSlot],
             [&](const Corners& at) { pen.AddQuad({.alpha = b.m_alpha, .at = at, .blend = kMix}); });
    pen.AddQuad({.alpha = b.m_alpha / 2, .at = floor});
    pen.AddQuad({.alpha = b.m_alpha / 2, .at = {floor[3], floor[2], floor[1], floor[0]}});
  });
}

void StepTurningSquare(CEffectPrim& p) {
  Follow(p);
  Wrap(p.m_band[0].m_startAngle += p.m_band[0].m_segHeight[kModeSlot] == kTurnsBackwards ? -1 : 1);
  p.AdvanceTexFrame();
}

void StepPulsingSquares(CEffectPrim& p) {
  Follow(p);
  Wrap(p.m_band[0].m_tilt += 3);
  Wrap(p.m_band[1].m_tilt += 3);
  p.AdvanceTexFrame();
}

void StepSpinningSquares(CEffectPrim& p) {
  Follow(p);
  Live(p, [](PrimBand& b, int index) {
    if (index > 1) return;
    const float motion = b.m_segHeight[kModeSlot];
    if (motion == kSpinsFast) Wrap(b.m_startAngle += 6);
    Wrap(b.m_tilt += motion == kBreathesSlowly ? 1 : 3);
  });
}

constexpr PrimKind kRingWallKinds[] = {
    {kPrimRisingRing, StepRisingRing, DrawRingWall, kFollows | kPainted},
    {kPrimWavingRing, StepWavingRing, DrawRingWall, kPainted},
    {kPrimBreathingRing, StepBreathingRing, DrawRingWall, kPainted},
    {kPrimTurningSquare, StepTurningSquare, DrawBandSquares, kPainted},
    {kPrimPulsingSquares, StepPulsingSquares, DrawBandSquares, kFollows | kPainted},
    {kPrimRestartingRing, StepRestartingRing, DrawRingWall, kFollows | kPainted},
    {kPrimWideningRing, StepWideningRing, DrawRingWall, kPainted},
    {kPrimQuarterArcs, StepQuarterArcs, DrawQuarterArcs, kPainted},
    {kPrimSmallRestartingRing, StepSmallRestartingRing, DrawCoarseRingWall, kPainted},
    {kPrimOpenBox, StepOpenBox, DrawOpenBox},
    {kPrimSpinningSquares, StepSpinningSquares, DrawBandSquares, kPainted},
};

}  // namespace

void Swell(PrimBand& b, float part, int phase) {
  for (int i = 0; i < PrimBand::kSegments; ++i) {
    const float height = b.m_radius * Sin(9 * i);
    b.m_segHeight[i] = height + height * part * Sin(phase);
  }
}

void Ripple(PrimBand& b, float part, int phase) {
  const float wave = b.m_radius * part * Sin(phase);
  for (int i = 0; i < PrimBand::kSegments; ++i) b.m_segHeight[i] = b.m_radius + Sin(9 * i) * wave;
}

void GrowDome(PrimBand& b) {
  for (int i = 0; i < PrimBand::kSegments; ++i) {
    if (b.m_segDone[i]) continue;
    const float full = b.m_radius * Sin(9 * i);
    float& height = b.m_segHeight[i];
    if (b.m_frame <= 90) height = full * Sin(b.m_frame);
    if (height > full) {
      height = full;
      b.m_segDone[i] = 1;
    }
    height = std::max(height, 0.0f);
  }
}

void Pulse(const CEffectPrim& p, PrimBand& b, int index, const PulseRing& ring) {
  b.m_ringRadius += ring.growth;
  if (--b.m_tilt < 10) {
    b.m_tilt = 10;
    b.m_alpha = 0;
  }
  if (b.m_ringRadius < ring.limit) {
    b.m_alpha = std::min(b.m_alpha + ring.fadeIn, ring.cap);
  } else if ((b.m_alpha -= ring.fadeOut) <= 0) {
    b.m_alpha = 0;
    const bool restarts = ring.quietEnd == 0 || b.m_frame < p.m_lifeTime - ring.quietEnd;
    if (restarts) {
      b.m_ringRadius = ring.firstRadius;
      b.m_tilt = ring.firstTilt;
    }
  }
  Ripple(b, ring.swell, GetWavePhase(b, index));
}

void StepRestartingRing(CEffectPrim& p) {
  Follow(p);
  Started(p, [&](PrimBand& b, int index) {
    const bool isSlow = b.m_viewAngle == kRestartsSlowly;
    Pulse(p, b, index, {0.07f, 4.0f, 3.37f, isSlow ? 64 : 74, isSlow ? 5 : 10, 3, 30});
  });
}

PrimKinds GetRingWallKinds() { return kRingWallKinds; }

}  // namespace fx
