// Walls and tiles of water and fire, most with moving pictures.
#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"

namespace fx {
namespace {

int GetRunningTexture(const CEffectPrim& p, int frame) { return frame % std::max(p.m_texCount, 1); }

void StepLightPillars(CEffectPrim& p) {
  Ticked(p, [](PrimBand& b) {
    Wrap(b.m_startAngle += 1);
    if (b.m_frame >= 125) {
      Dim(b, 15);
      b.m_radius = std::max(b.m_radius - 5, 0.0f);
    }
    b.m_segHeight.fill(std::max(Sin(6 * std::clamp(b.m_frame, 100, 115) - 600) * b.m_radius, 0.0f));
  });
}

void DrawLightPillars(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    const auto tube = [&](int start, float radius, auto put) {
      Sweep(
          b.m_arc, 4, start, [&](int i, int degrees) { return Wall(degrees, radius, b.m_segHeight[i], b.m_tilt); },
          [&](int i, const Corners& at) { put(i, Moved(at, b.m_point[0] + b.m_point[3])); });
    };
    tube(b.m_startAngle, b.m_ringRadius, [&](int, const Corners& at) {
      pen.AddQuad(b.m_alpha / 5, at, {{255, 10, 10}, kMix});
    });
    tube(b.m_startAngle + 45, 1.5f * b.m_ringRadius,
         [&](int i, const Corners& at) { pen.AddColumnQuad(i, b.m_alpha, at); });
  });
}

void StepColorCyclingRing(CEffectPrim& p) {
  StepRestartingRing(p);
  Live(p, [&](PrimBand& b) {
    if (b.m_frame >= 0 && Every(b.m_frame, 25))
      p.m_paint = std::array{kBlueGlow, kRedGlow, kGreenGlow, kYellowGlow}[b.m_frame % 100 / 25];
  });
}

void StepSplashRing(CEffectPrim& p) {
  Started(p, [&](PrimBand& b, int index) { Pulse(p, b, index, {0.07f, 4.0f, 3.37f, 74, 10, 3, 30}); });
}

void DrawSplashRing(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) { DrawWall(b, pen, GetRunningTexture(p, b.m_frame), 0); });
}

void StepWaterColumn(CEffectPrim& p) {
  Present(p, [](PrimBand& b) { ++b.m_frame; });
}

// Its pictures are four runs: lower wall, upper wall, splash and top.
void DrawWaterColumn(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const float w = b.m_ringRadius;
    const auto at = [&](float x, float z, float y) {
      return Around(b.m_startAngle, x * w, y * w) + Around(b.m_startAngle + 90, z);
    };
    const auto put = [&](int first, int count, const Corners& corners) {
      pen.AddQuad({.alpha = b.m_alpha, .at = corners, .blend = kMix, .texture = b.m_frame % count + first});
    };
    put(87, 30, {at(0.5f, 0, -2), at(-0.5f, 0, -2), at(-0.5f, w, -2), at(0.5f, w, -2)});
    put(0, 30, Panel(at(0.5f, 0, 0), at(-0.5f, 0, 0), w));
    put(30, 30, Panel(at(0.5f, 0, -1), at(-0.5f, 0, -1), w));
    put(60, 27, Panel(at(0.47f, -1, 0), at(-0.47f, -1, 0), 0.6f * w));
  });
}

Corners GetTile(const PrimBand& b) {
  return Moved(Disc(GetBreath(b), b.m_startAngle), {0, b.m_segHeight[kLiftSlot], 0});
}

constexpr int kTilePictureSlot = 1;  // in m_segHeight

void StepTurningTile(CEffectPrim& p) {
  Follow(p);
  Ticked(p, [&](PrimBand& b) {
    if (b.m_segHeight[kIsStillSlot] == 0) {
      Wrap(b.m_startAngle += 6);
      Wrap(b.m_tilt += 3);
    }
    if (Every(b.m_frame, 4) && ++b.m_segHeight[kTilePictureSlot] >= p.m_texCount)
      b.m_segHeight[kTilePictureSlot] -= p.m_texCount;
  });
}

void DrawTurningTile(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    pen.AddQuad({b.m_alpha,
                 GetTile(b),
                 {},
                 b.m_segHeight[kIsStillSlot] == 1 ? kMix : kAdd,
                 Whole(b.m_segHeight[kTilePictureSlot])});
  });
}

void StepDriftingWalls(CEffectPrim& p) {
  Started(p, [](PrimBand& b) {
    Fly(b.m_point[1], b.m_startAngle - 15, 1);
    Wrap(b.m_startAngle);
    Fade(b, {{1, 9, +25, 250}});
    if (b.m_frame >= 10 && (b.m_alpha -= 10) < 0) {
      b.m_ringRadius -= 0.4f, b.m_alpha = b.m_frame = 0;
      if ((b.m_tilt -= 20) <= 40) {
        b.m_tilt = 40;
        b.m_state = 0;
      }
    }
    for (int i = 0; i < PrimBand::kSegments; ++i) {
      const float part = 0.4f + 0.1f * std::min({i, 20 - i, 6});
      b.m_segHeight[i] = std::max(part * b.m_radius * Sin(6 * std::min(b.m_frame, 15)), 0.0f);
    }
  });
}

void DrawDriftingWalls(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    if (b.m_frame <= 0) return;
    const Vec3 drift{b.m_point[1].x, 0, b.m_point[1].z};
    Sweep(
        b.m_arc, 20, b.m_startAngle,
        [&](int i, int degrees) {
          const auto [foot, head] = Wall(degrees, b.m_ringRadius, b.m_segHeight[i], b.m_tilt);
          return Edge{foot - drift * 0.75f, head - drift};
        },
        [&](int i, const Corners& at) { pen.AddColumnQuad(i, b.m_alpha, at, GetRunningTexture(p, b.m_frame)); });
  });
}

void StepShrinkingLayers(CEffectPrim& p) {
  FaceCamera(p);
  Started(p, [](PrimBand& b) {
    for (int layer = 1; layer <= 10; ++layer) {
      float& alpha = b.m_segHeight[layer];
      if (b.m_frame < 20) alpha = std::min(alpha + 10, 50.0f + 20 * layer);
      if (b.m_frame >= 20 && layer < 10) alpha = std::max(alpha - 4, 0.0f);
    }
    if (float& last = b.m_segHeight[10]; IsAnyOf(b.m_segDone[kModeSlot], {kBlueSign, kRedSign}) && b.m_frame > 90) {
      if ((last = std::max(last - 5, 0.0f)) > 0) b.m_ringRadius *= 1.01f;
    }
    if (b.m_frame < 50) b.m_ringRadius -= 0.2f;
  });
}

void StepCrossFadingTile(CEffectPrim& p) {
  Follow(p);
  Live(p, [](PrimBand& b) { ++b.m_frame; });
}

void DrawCrossFadingTile(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    const int phase = 2 * (b.m_frame % 256), alpha = phase > 255 ? 511 - phase : phase;
    pen.AddQuad({alpha, GetTile(b), {}, kMix, 0});
    pen.AddQuad({255 - alpha, GetTile(b), {}, kMix, 1});
  });
}

void StepFireRings(CEffectPrim& p) {
  Started(p, [&](PrimBand& b, int index) {
    Wrap(b.m_startAngle += 3);
    Fade(b, {{1, 29, +3, 100}, {p.m_lifeTime - 45, kEnd, -2}});
    Ripple(b, 0.3f, GetWavePhase(b, index));
  });
}

void DrawFireRings(CEffectPrim& p, PrimPen& pen) {
  struct Glow {
    int style;
    Color color;
    int strength;
  };
  constexpr Glow kGlows[] = {{kBlueCrown, {0, 0, 255}, 3},   {kRedCrown, {255, 0, 0}, 3},
                             {kGreenCrown, {0, 255, 0}, 2},  {kYellowCrown, {255, 255, 0}, 2},
                             {kWhiteCrown, {}, 2},           {kMagentaCrown, {255, 0, 255}, 3},
                             {kCyanCrown, {0, 255, 255}, 2}, {kBurningCrown, {255, 100, 100}, 3}};
  Live(p, [&](PrimBand& b) {
    const int style = b.m_viewAngle < kRedCrown ? int{kBlueCrown} : b.m_viewAngle;
    const bool isSlow = style == kBurningCrown;
    const int texture = GetRunningTexture(p, b.m_frame / (isSlow ? 3 : 1));
    const Glow* glow = std::ranges::find(kGlows, style, &Glow::style);
    const float radius = Sin(b.m_startAngle) + b.m_ringRadius;
    Sweep(
        b.m_arc, 20, b.m_startAngle,
        [&](int i, int degrees) { return Wall(degrees, radius, b.m_segHeight[i], b.m_tilt); },
        [&](int i, const Corners& at) {
          const auto put = [&](const Paint& paint, int alpha) {
            p.m_paint = paint;
            pen.AddColumnQuad(i, alpha, at, texture);
          };
          if (!isSlow) put(kUnpainted, b.m_alpha);
          if (glow != std::end(kGlows)) put({glow->color}, std::min(glow->strength * b.m_alpha, 255));
        });
  });
}

void StepBubbleCrowns(CEffectPrim& p) {
  Started(p, [&](PrimBand& b, int index) { Pulse(p, b, index, {0.07f, 3.5f, 2.87f, 74, 10, 3, 0, 0.15f}); });
}

void DrawBubbleCrowns(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    if (b.m_frame > 0) DrawWall(b, pen, GetRunningTexture(p, b.m_frame), 5);
  });
}

void StepTwinSquares(CEffectPrim& p) {
  for (PrimBand& b : std::span(p.m_band).first<2>()) {
    ++b.m_frame;
    Wrap(b.m_tilt += 3);
    Fade(b, {{p.m_lifeTime - 24, kEnd, -8}});
  }
}

void StepSteppedCrowns(CEffectPrim& p) {
  Follow(p);
  Ticked(p, [&](PrimBand& b, int index) {
    const float first = b.m_point[1].x;
    Pulse(p, b, index, {0.04f, first + 1, first, 74, 10, 2, 0, 0.3f, 200});
  });
}

constexpr PrimKind kCrownKinds[] = {
    {kPrimLightPillars, StepLightPillars, DrawLightPillars, kPainted},
    {kPrimColorCyclingRing, StepColorCyclingRing, DrawRingWall, kFollows | kPainted},
    {kPrimWaterColumn, StepWaterColumn, DrawWaterColumn},
    {kPrimTurningTile, StepTurningTile, DrawTurningTile},
    {kPrimSplashRing, StepSplashRing, DrawSplashRing, kFollows | kPainted},
    {kPrimDriftingWalls, StepDriftingWalls, DrawDriftingWalls, kFollows | kPainted},
    {kPrimShrinkingLayers, StepShrinkingLayers, DrawLayeredSquares, kFollows},
    {kPrimCrossFadingTile, StepCrossFadingTile, DrawCrossFadingTile},
    {kPrimFireRings, StepFireRings, DrawFireRings, kFollows | kPainted},
    {kPrimBubbleCrowns, StepBubbleCrowns, DrawBubbleCrowns, kFollows | kPainted},
    {kPrimTwinSquares, StepTwinSquares, DrawBandSquares, kFollows | kPainted},
    {kPrimSteppedCrowns, StepSteppedCrowns, DrawCoarseRingWall, kPainted},
};

}  // namespace

PrimKinds GetCrownKinds() { return kCrownKinds; }

}  // namespace fx
