// Flat figures that run out from their master, or in to him.
#include <cmath>

#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"

namespace fx {
namespace {

void StepPointer(CEffectPrim& p) {
  Ticked(p, [](PrimBand& b) {
    Fade(b, {{kStart, 15, +13, 255}});
    if (b.m_frame > 20) DimOut(b, 3);
  });
}

void DrawPointer(CEffectPrim& p, PrimPen& pen) {
  constexpr Look kGlows[] = {{kBluePointer, {25, 25, 255}}, {kRedPointer, {255, 25, 25}}, {kWhitePointer}};
  Shown(p, [&](PrimBand& b) {
    const int color = b.m_segDone[kStyleSlot];
    for (const int degrees : {b.m_tilt - 25, b.m_tilt + 25}) {
      const Vec3 root{0, -6, 0}, tip = Around(degrees, b.m_segHeight[kArrowLengthSlot], -6);
      const Corners at{root, tip + Around(degrees - 90, b.m_radius), tip, root};
      pen.AddQuad(b.m_alpha / 4, at, {color == kRedPointer ? kPinkGlow.color : Color{}, kMix, true});
      pen.AddQuad(b.m_alpha, at, {LookOr(kGlows, color).color, kAdd, true});
    }
  });
}

// A point of the band's plane, which its start angle tips about the z axis.
Vec3 OnTippedPlane(const PrimBand& b, int degrees, float radius) {
  const Vec3 flat = Around(degrees, radius);
  return {flat.x * Cos(b.m_startAngle), flat.x * Sin(b.m_startAngle) + b.m_segHeight[kLiftSlot], flat.z};
}

void StepConvergingStreaks(CEffectPrim& p) {
  enum Phase { kApproach, kSwing, kSwirl };
  constexpr int kPhaseSlot = 0, kSwingTimeSlot = 1;
  Follow(p);
  Started(p, [](PrimBand& b) {
    Fade(b, {{1, 19, +5, 255}});
    std::uint8_t& phase = b.m_segDone[kPhaseSlot];
    Vec3& point = b.m_point[0];
    if (phase == kApproach && std::hypot(point.x, point.y, point.z) < 12) {
      phase = kSwing;
      b.m_segDone[kSwingTimeSlot] = 0;
    }
    if (phase == kSwing) {
      Wrap(b.m_tilt += 9);
      if (++b.m_segDone[kSwingTimeSlot] > 9) phase = kSwirl;
      Dim(b, 2);
      b.m_ringRadius *= 0.99f;
    }
    if (phase == kSwirl) {
      Wrap(b.m_tilt -= 3);
      Wrap(b.m_startAngle += 1);
      if (b.m_frame > 300) {
        Dim(b, 1);
        b.m_ringRadius *= 0.99f;
      }
    }
    point = point - OnTippedPlane(b, b.m_tilt, b.m_segHeight[kSpeedSlot]) + Vec3{0, b.m_segHeight[kLiftSlot], 0};
  });
}

void DrawConvergingStreaks(CEffectPrim& p, PrimPen& pen) {
  constexpr Look kThin[] = {{kCyanAndRedStreaks, {0, 250, 250}},
                            {kWhiteAndYellowStreaks, {250, 250, 250}},
                            {kRedAndPinkStreaks, {250, 100, 100}},
                            {kPaleAndBlueStreaks, {200, 200, 255}}};
  constexpr Look kWide[] = {{kCyanAndRedStreaks, {250, 0, 0}},
                            {kWhiteAndYellowStreaks, {250, 250, 0}},
                            {kRedAndPinkStreaks, {255, 166, 210}},
                            {kPaleAndBlueStreaks, {5, 5, 255}}};
  Shown(p, [&](PrimBand& b) {
    const auto at = [&](int turn) { return OnTippedPlane(b, b.m_tilt + turn, b.m_ringRadius) + b.m_point[0]; };
    const auto streak = [&](int half, const Look* look) {
      if (look) pen.AddQuad(b.m_alpha, {at(-half), at(half), at(-180 - half), at(180 + half)}, *look);
    };
    streak(2, FindLook(kThin, b.m_segDone[kLookSlot]));
    streak(8, FindLook(kWide, b.m_segDone[kLookSlot]));
  });
}

constexpr int kArmPictureSlot = 1, kScrollSlot = 9, kInnerOffsetSlot = 10;

// Each arm of a star turns to its next picture, and then does its own.
void StepArms(CEffectPrim& p, auto step) {
  Follow(p);
  Started(p, [&](PrimBand& b) {
    if (++b.m_segHeight[kArmPictureSlot] >= p.m_texCount) b.m_segHeight[kArmPictureSlot] = 0;
    step(b);
  });
}

void StepStillArms(CEffectPrim& p) {
  StepArms(p, [](PrimBand&) {});
}

void DrawArmQuad(const PrimBand& b, PrimPen& pen, const Corners& at, int shade, TexRect uv = {}) {
  pen.AddQuad({.alpha = b.m_alpha,
               .at = at,
               .color = {shade, shade, 255},
               .texture = Whole(b.m_segHeight[kArmPictureSlot]),
               .uv = uv});
}

void DrawStarRays(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const auto at = [&](int turn, float radius) { return OnTippedPlane(b, b.m_tilt + turn, radius); };
    pen.AddQuad(b.m_alpha, {at(-5, b.m_ringRadius), at(5, b.m_ringRadius), at(0, 0), at(0, 0)},
                {{0, 0, 255}, kAdd, true});
  });
}

void DrawStarKites(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const auto at = [&](int turn, float radius) { return OnTippedPlane(b, b.m_tilt + turn, radius); };
    DrawArmQuad(b, pen, {at(-90, 7), at(-7, b.m_ringRadius), at(7, b.m_ringRadius), at(90, 7)}, 105);
  });
}

void MarchIn(const PrimBand& b, float& offset, float speed) {
  if ((offset -= speed) < 0) offset += b.m_radius;
}

// Visits the distances of a stream's dashes.
void EachDash(const PrimBand& b, int most, float offset, auto visit) {
  for (int i = 0; i < most && b.m_radius * i + offset <= 100; ++i) {
    if (const float distance = b.m_radius * i + offset; distance > 0) visit(distance);
  }
}

Corners GetDash(const PrimBand& b, const Vec3& middle, int heading, int half) {
  const auto at = [&](int turn) { return middle + OnTippedPlane(b, heading + turn, b.m_radius); };
  return {at(half - 180), at(-half), at(half), at(180 - half)};
}

void StepMarchingDashes(CEffectPrim& p) {
  StepArms(p, [](PrimBand& b) { MarchIn(b, b.m_ringRadius, 1); });
}

void DrawMarchingDashes(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    EachDash(b, 6, b.m_ringRadius,
             [&](float distance) { DrawArmQuad(b, pen, GetDash(b, Around(b.m_tilt, distance), b.m_tilt, 20), 105); });
  });
}

void StepCurvedDashes(CEffectPrim& p) {
  StepArms(p, [](PrimBand& b) {
    Fade(b, {{1, kEnd, +2, 255}});
    MarchIn(b, b.m_ringRadius, 0.66f);
    MarchIn(b, b.m_segHeight[kInnerOffsetSlot], 1);
  });
}

void DrawCurvedDashes(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const auto stream = [&](float offset, int shade) {
      EachDash(b, 7, offset, [&](float rest) {
        Vec3 bend;
        int heading = b.m_tilt;
        for (const float length : {20, 13, 13, 13, 12, 13}) {
          if (rest <= length) break;
          bend += Around(heading, length), rest -= length, heading += 5;
        }
        DrawArmQuad(b, pen, GetDash(b, bend + Around(heading, rest), heading, 15), shade);
      });
    };
    stream(b.m_ringRadius, 65);
    stream(b.m_segHeight[kInnerOffsetSlot], 35);
  });
}

void StepScrollingBands(CEffectPrim& p) {
  StepArms(p, [](PrimBand& b) {
    if ((b.m_segHeight[kScrollSlot] += b.m_segHeight[kScrollSpeedSlot]) >= 1) b.m_segHeight[kScrollSlot] -= 1;
  });
}

// Each stretch is cut where its picture starts again.
void DrawScrollingBands(CEffectPrim& p, PrimPen& pen) {
  struct Stretch {
    int turn;
    float inner, outer;
  };
  constexpr Stretch kStretches[] = {{90, 24, 24}, {70, 32, 40}, {50, 32, 40}};
  Shown(p, [&](PrimBand& b) {
    const float phase = b.m_segHeight[kScrollSlot], y = b.m_segHeight[kLiftSlot];
    const int shade = Whole(b.m_segHeight[kArmShadeSlot]);
    Edge start{Around(b.m_tilt, b.m_ringRadius, y), Around(b.m_tilt, -b.m_ringRadius, y)};
    for (const Stretch& stretch : kStretches) {
      const auto along = [&](float part) {
        return Edge{start.in + Around(b.m_tilt + stretch.turn, part * stretch.inner),
                    start.out + Around(b.m_tilt + stretch.turn, part * stretch.outer)};
      };
      const Edge cut = along(1 - phase), end = along(1);
      DrawArmQuad(b, pen, {start.in, cut.in, cut.out, start.out}, shade, {.left = phase});
      DrawArmQuad(b, pen, {cut.in, end.in, end.out, cut.out}, shade, {.right = phase});
      start = end;
    }
  });
}

constexpr PrimKind kStarKinds[] = {
    {kPrimPointer, StepPointer, DrawPointer},
    {kPrimConvergingStreaks, StepConvergingStreaks, DrawConvergingStreaks},
    {kPrimStillRays, StepStillArms, DrawStarRays},
    {kPrimStillKites, StepStillArms, DrawStarKites},
    {kPrimMarchingDashes, StepMarchingDashes, DrawMarchingDashes},
    {kPrimCurvedDashes, StepCurvedDashes, DrawCurvedDashes},
    {kPrimScrollingBands, StepScrollingBands, DrawScrollingBands},
};

}  // namespace

PrimKinds GetStarKinds() { return kStarKinds; }

}  // namespace fx
