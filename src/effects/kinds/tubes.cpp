// Columns and tubes between points of the world.
#include <cmath>

#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"

namespace fx {
namespace {

void StepColumns(CEffectPrim& p) {
  Present(p, [](PrimBand& b, int index) {
    const int style = static_cast<std::int8_t>(b.m_segDone[kStyleSlot]);
    ++b.m_frame;
    Wrap(b.m_startAngle);
    if (style >= kColumnsFade) Fade(b, {{kStart, 40, +1}});
    if (style >= kColumnsFade && style != kBlueColumnsStay) Fade(b, {{141, kEnd, -1}});
    if (index % 2 == 1) b.m_radius = b.m_segHeight[kRadiusSlot] + 0.5f * Sin(b.m_frame % 720 / 2);
  });
}

void DrawColumns(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const Vec3 &top = b.m_point[1], &foot = b.m_point[3];
    for (int degrees = b.m_startAngle; degrees < b.m_startAngle + 360; degrees += 72) {
      const Vec3 last = Around(degrees, b.m_radius), next = Around(degrees + 72, b.m_radius);
      pen.AddQuad({.alpha = b.m_alpha,
                   .at = {top + last, top + next, foot + next, foot + last},
                   .color = b.m_segDone[kStyleSlot] == kBlueColumnsStay ? Color{80, 80, 255} : Color{230, 255, 230},
                   .isWorld = true});
    }
  });
}

void StepLances(CEffectPrim& p) {
  Present(p, [](PrimBand& b) {
    if (++b.m_frame <= 0) return;
    const bool isFaint = b.m_segHeight[kModeSlot] == kWhiteLances;
    Fade(b, {{1, 5, isFaint ? 2 : 8}, {6, kEnd, isFaint ? -1 : -4}});
    b.m_point[1] = b.m_point[0] + Around(b.m_startAngle, b.m_ringRadius, b.m_point[1].y - b.m_point[0].y);
  });
}

void DrawLances(CEffectPrim& p, PrimPen& pen) {
  constexpr Look kLooks[] = {{kWhiteLances}, {kPinkLances, {255, 89, 182}}, {kBlueLances, {55, 55, 255}, kAdd, true}};
  Shown(p, [&](PrimBand& b) {
    const int style = Whole(b.m_segHeight[kModeSlot]);
    const Vec3 lift{0, -b.m_segHeight[kLiftSlot], 0};
    const auto tube = [&](float radius, Blend blend, Color plain) {
      const Look look = LookOr(kLooks, style, {kYellowLances, plain});
      Tube(b.m_point[0] + lift, b.m_point[1] + lift, b.m_startAngle, radius, 5, [&](const Corners& at) {
        pen.AddQuad({.alpha = b.m_alpha,
                     .at = at,
                     .color = look.color,
                     .blend = blend,
                     .isWorld = true,
                     .isFlat = look.isFlat});
      });
    };
    tube(b.m_radius, kMix, {255, 255, 55});
    tube(style == kPinkLances ? 2 * b.m_radius : b.m_radius + 0.25f, kAdd, {255, 255, 200});
  });
}

// It remembers its last 21 places, each as an angle of its bounce and the count of bounces before.
void StepBouncingTube(CEffectPrim& p) {
  Started(p, [](PrimBand& b) {
    Fade(b, {{36, kEnd, -5}});
    if ((b.m_segHeight[0] += 8) > 180) {
      ++b.m_segDone[0];
      b.m_segHeight[0] -= 180;
    }
    std::shift_right(b.m_segHeight.begin(), b.m_segHeight.end(), 1);
    std::shift_right(b.m_segDone.begin(), b.m_segDone.end(), 1);
  });
}

// Each bounce is 0.7 of the one before.
Vec3 GetBouncePoint(const PrimBand& b, int index) {
  const float size = std::pow(0.7f, static_cast<float>(b.m_segDone[index])), degrees = b.m_segHeight[index];
  const float distance = 2 * (1 - size) / 0.3f + std::max(degrees, 0.0f) / 90 * size;
  return b.m_point[0] + Around(b.m_tilt, distance, -1.5f * size * Sin(degrees)) * b.m_ringRadius;
}

void DrawBouncingTube(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    for (int i = 0; i < 20 && b.m_frame > 0 && b.m_alpha > 5 * i; ++i) {
      const Vec3 from = GetBouncePoint(b, i), to = GetBouncePoint(b, i + 1);
      const Color color = b.m_viewAngle == kRedTube    ? Color{255, 7 * i + 60, 7 * i + 60}
                          : b.m_viewAngle == kBlueTube ? Color{7 * i + 10, 7 * i + 10, 255}
                                                       : Color{255, 200, 7 * i + 10};
      Tube(from, to, Aim(to, from), b.m_radius, 3, [&](const Corners& at) {
        pen.AddQuad({.alpha = b.m_alpha - 5 * i, .at = at, .color = color, .isWorld = true});
      });
    }
  });
}

constexpr PrimKind kTubeKinds[] = {
    {kPrimColumns, StepColumns, DrawColumns},
    {kPrimLances, StepLances, DrawLances},
    {kPrimBouncingTube, StepBouncingTube, DrawBouncingTube},
};

}  // namespace

PrimKinds GetTubeKinds() { return kTubeKinds; }

}  // namespace fx
