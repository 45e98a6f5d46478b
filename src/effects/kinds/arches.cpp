// Thin tubes along a path that a band remembers: arches and lightning.
#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"

namespace fx {
namespace {

using Path = std::array<Vec3, PrimBand::kSegments>;

int GetPathLength(const PrimBand& b) { return std::clamp(Whole(b.m_point[1].y), 0, PrimBand::kSegments - 1); }

void RememberHead(PrimBand& b) {
  std::shift_right(b.m_segHeight.begin(), b.m_segHeight.begin() + GetPathLength(b) + 1, 1);
  std::shift_right(b.m_segDone.begin(), b.m_segDone.begin() + GetPathLength(b) + 1, 1);
}

Vec3 GetArchPoint(const PrimBand& b, int index) {
  const float degrees = b.m_segHeight[index];
  return Around(b.m_tilt, std::max(degrees, 0.0f) / 90, -Sin(degrees) * b.m_point[1].x) * b.m_ringRadius;
}

// Every point is off by up to so many tenths, anew in each frame.
Path Flicker(const PrimBand& b, int tenths, auto at) {
  Path path;
  const auto jitter = [&] { return Rand(2 * tenths + 1) * 0.1f - tenths * 0.1f; };
  for (int i = 0; i <= GetPathLength(b); ++i) {
    const float y = jitter();
    const float x = jitter();
    const float z = jitter();
    path[i] = at(i) + Vec3{x, y, z};
  }
  return path;
}

// The colour is asked for each of its three faces.
void DrawPathPiece(const PrimBand& b, PrimPen& pen, const Vec3& from, const Vec3& to, float radius, int alpha,
                   auto color) {
  if (alpha <= 0) return;
  Tube(from + b.m_point[0], to + b.m_point[0], Aim(to, from), radius, 3, [&](const Corners& c) {
    pen.AddQuad({.alpha = alpha, .at = {c[1], c[2], c[3], c[0]}, .color = color(), .isWorld = true});
  });
}

void StepArchingTubes(CEffectPrim& p) {
  Started(p, [&](PrimBand& b) {
    Fade(b, {{36, kEnd, -5}});
    b.m_segHeight[0] = std::min(b.m_segHeight[0] + 6, 180.0f);
    RememberHead(b);
    b.m_point[0] = p.m_master->m_pos;
  });
}

Color GetArchColor(int color, int i) {
  const int shade = color == kBlueArch ? (22 * i + 10) % 256 : (30 * i + 105) % 256;
  return {shade, shade, color == kBlueArch ? 255 : shade};
}

void DrawArchingTubes(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const int color = b.m_viewAngle;
    for (int i = 0; i < GetPathLength(b) && b.m_frame > 0; ++i) {
      const Vec3 lift{0, -5, 0}, from = GetArchPoint(b, i) + lift, to = GetArchPoint(b, i + 1) + lift;
      const int alpha = b.m_alpha - 10 * i;
      DrawPathPiece(b, pen, from, to, b.m_radius, alpha, [&] { return GetArchColor(color, i); });
      if (color == kWhiteArch)
        DrawPathPiece(b, pen, from, to, 4 * b.m_radius, alpha / 2, [] { return Color{0, 0, 255}; });
    }
  });
}

// All of it at once.
void LayArch(PrimBand& b) {
  for (int i = 0; i < PrimBand::kSegments; ++i) {
    if ((b.m_segHeight[0] += 9) <= 180) RememberHead(b);
    b.m_segHeight[0] = std::min(b.m_segHeight[0], 180.0f);
  }
}

Path FlickerArch(const PrimBand& b) {
  return Flicker(b, 3, [&](int i) { return GetArchPoint(b, i) + Vec3{0, -2, 0}; });
}

void StepLightningArch(CEffectPrim& p) {
  Started(p, [](PrimBand& b) {
    if ((b.m_ringRadius += 0.4f) > 15) b.m_alpha -= 2;
    if (b.m_frame <= 25) b.m_alpha += 5 + Rand(4);
    Dim(b, 0);
    if (b.m_frame == 1) LayArch(b);
  });
}

void DrawLightningArch(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const Path path = FlickerArch(b);
    for (int i = 1; i < std::min(GetPathLength(b), 19) && b.m_frame > 0; ++i) {
      DrawPathPiece(b, pen, path[i], path[i + 1], b.m_radius, b.m_alpha - 5 * i, [&] {
        if (!(p.m_flags & kLightningIsViolet)) return Color{6 * i, 6 * i, 255};
        const int green = Rand(100);
        return Color{200 + Rand(50), green, 255};
      });
    }
  });
}

void StepLightningRibbon(CEffectPrim& p) {
  Started(p, [](PrimBand& b) {
    b.m_ringRadius += 0.6f;
    if (b.m_frame <= 10) b.m_alpha += 15 + Rand(6);
    Dim(b, b.m_frame > 20 ? 5 : 0);
    for (int i = 0; i < PrimBand::kSegments && b.m_frame == 1; ++i) {
      if ((b.m_segHeight[0] += 18) < 360) RememberHead(b);
      Wrap(b.m_segHeight[0]);
    }
    for (int i = 0; i <= GetPathLength(b) && b.m_frame != 1; ++i) Wrap(b.m_segHeight[i] += 8);
  });
}

void DrawLightningRibbon(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const Path path = Flicker(b, 5, [&](int i) {
      return Around(b.m_tilt, i / 5.0f * b.m_ringRadius, b.m_point[1].x * Sin(b.m_segHeight[i]) * -15 - 8);
    });
    for (int i = 1; i < std::min(GetPathLength(b), 19) && b.m_frame > 0; ++i) {
      DrawPathPiece(b, pen, path[i], path[i + 1], b.m_radius, b.m_alpha + (i < 10 ? 15 * i - 135 : 150 - 15 * i), [] {
        const int green = Rand(121);
        return Color{Rand(121), green, 255};
      });
    }
  });
}

void StepArcFan(CEffectPrim& p) {
  Follow(p);
  Started(p, [&](PrimBand& b, int index) {
    b.m_point[0] = p.m_pos + Vec3{0, -10, 0};
    if (b.m_frame > 10 * index) Wrap(b.m_tilt += b.m_viewAngle);
    Fade(b, {{61, kEnd, -6}});
    if (b.m_frame == 1) LayArch(b);
  });
}

// The first arc is a tube; from each of the others a membrane stretches to it.
void DrawArcFan(CEffectPrim& p, PrimPen& pen) {
  std::array<std::optional<Edge>, PrimBand::kSegments> firstArc;
  Shown(p, [&](PrimBand& b, int index) {
    const Path path = FlickerArch(b);
    for (int i = 1; i < std::min(GetPathLength(b), 19) && b.m_frame > 0; ++i) {
      const Vec3 side = b.m_point[0] + Around(Aim(path[i + 1], path[i]) + 90, b.m_radius);
      const Edge piece{path[i] + side, path[i + 1] + side};
      if (index == 0) {
        firstArc[i] = piece;
        DrawPathPiece(b, pen, path[i], path[i + 1], b.m_radius, b.m_alpha - 5 * i, [&] {
          return Color{255, 3 * i, 3 * i};
        });
      } else if (firstArc[i]) {
        pen.AddQuad({.alpha = b.m_alpha / (4 - index),
                     .at = {piece.in, piece.out, firstArc[i]->out, firstArc[i]->in},
                     .color = {255, 0, 0},
                     .isWorld = true});
      }
    }
  });
}

constexpr PrimKind kArchKinds[] = {
    {kPrimArchingTubes, StepArchingTubes, DrawArchingTubes},
    {kPrimLightningArch, StepLightningArch, DrawLightningArch},
    {kPrimLightningRibbon, StepLightningRibbon, DrawLightningRibbon},
    {kPrimArcFan, StepArcFan, DrawArcFan},
};

}  // namespace

PrimKinds GetArchKinds() { return kArchKinds; }

}  // namespace fx
