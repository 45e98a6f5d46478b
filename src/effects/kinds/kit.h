#pragma once

#include <algorithm>
#include <climits>
#include <cstdint>
#include <initializer_list>
#include <optional>

#include "effects/effect_prim.h"
#include "effects/kinds/prim_pen.h"
#include "effects/prim_settings.h"
#include "effects/qrv_effect.h"
#include "effects/words.h"

// The words in which the kinds step and draw.
namespace fx {

// ---- Bands. The visitor takes the band, and its index if it wants to ----
template <class Visit>
void VisitBands(CEffectPrim& p, auto isWanted, Visit visit) {
  for (int index = 0; index < 4; ++index) {
    PrimBand& band = p.m_band[index];
    if (!isWanted(band)) continue;
    if constexpr (std::invocable<Visit, PrimBand&, int>) {
      visit(band, index);
    } else {
      visit(band);
    }
  }
}
// Those that are on.
void Live(CEffectPrim& p, auto visit) {
  VisitBands(
      p, [](PrimBand& b) { return b.m_state == 1; }, visit);
}
// The same, after counting their frame.
void Ticked(CEffectPrim& p, auto visit) {
  VisitBands(
      p,
      [](PrimBand& b) {
        if (b.m_state != 1) return false;
        ++b.m_frame;
        return true;
      },
      visit);
}
// The same, once that count is above 0.
void Started(CEffectPrim& p, auto visit) {
  VisitBands(
      p, [](PrimBand& b) { return b.m_state == 1 && ++b.m_frame > 0; }, visit);
}
// Those in any state but off.
void Present(CEffectPrim& p, auto visit) {
  VisitBands(
      p, [](PrimBand& b) { return b.m_state > 0; }, visit);
}
// Those that are on and can be seen.
void Shown(CEffectPrim& p, auto visit) {
  VisitBands(
      p, [](PrimBand& b) { return b.m_state == 1 && b.m_alpha > 0; }, visit);
}

// ---- Steps ----
inline constexpr int kStart = INT_MIN, kEnd = INT_MAX;

// From one frame to another, both counted in, the alpha changes by a step: up to a cap, or down to 0.
struct Ramp {
  int from, to, step, cap = INT16_MAX;
};
void Fade(PrimBand& b, std::initializer_list<Ramp> ramps);
inline void Brighten(PrimBand& b, int step, int whileBelow) { b.m_alpha += b.m_alpha < whileBelow ? step : 0; }
inline void Dim(PrimBand& b, int step) { b.m_alpha = std::max(b.m_alpha - step, 0); }
// Below 0 the band goes off.
inline void DimOut(PrimBand& b, int step) {
  if ((b.m_alpha -= step) < 0) b.m_alpha = b.m_state = 0;
}

inline void Follow(CEffectPrim& p) { p.m_pos = p.m_master->m_pos; }
// Keeps the camera's two angles in the first two bands, for Facing.
void FaceCamera(CEffectPrim& p);
inline void Accelerate(float& value, float& speed, float accel) { value += speed += accel; }
inline void Fly(Vec3& point, int heading, float speed) {
  point.x += Cos(heading) * speed, point.z += Sin(heading) * speed;
}
// An angle goes towards a goal, and draws a new one when it is there.
void Wander(float& angle, float& goal, float up, float down);
// The later bands trail the first, each a tick behind and fainter.
void Lag(CEffectPrim& p, int frame, int firstLoss);
void CopyHead(PrimBand& copy, const PrimBand& ahead, int loss);
// The end of a sprite's step. False: its action is over.
bool SpriteTail(CEffectPrim& p);

// ---- Shapes ----
inline Vec3 Around(int degrees, float radius, float y = 0) { return {Cos(degrees) * radius, y, Sin(degrees) * radius}; }
// Four points round a middle, in the ground plane: at the angle, and so far on from it.
Corners Disc(float radius, int degrees, int second = 90, int third = 180, int fourth = 270);
void RotateCorners(Corners& corners, int yaw, int pitch);
// Turned from the ground plane to the camera.
Corners Facing(const CEffectPrim& p, Corners corners);
// Stood up from the ground plane, its x along the heading.
inline Corners Upright(Corners corners, int heading) {
  for (Vec3& corner : corners) corner = Around(heading, corner.x, corner.z);
  return corners;
}
inline Corners Mirrored(const Corners& c) { return {c[1], c[0], c[3], c[2]}; }
inline Corners Moved(const Corners& c, const Vec3& by) { return {c[0] + by, c[1] + by, c[2] + by, c[3] + by}; }

struct Edge {
  Vec3 in, out;
};
// A line of a ring's wall: its foot, and its head at that height and tilt.
Edge Wall(int degrees, float radius, float height, int tilt, float y = 0);

// Walks an arc in equal steps and joins neighbouring edges: at(index, degrees) gives one, put(index, corners) takes a
// quad.
void Sweep(int arc, int parts, int start, auto at, auto put) {
  const int step = arc / parts;
  Edge last;
  for (int count = 0; step > 0 && count * step <= arc; ++count) {
    const int index = std::min(count, parts);
    const Edge edge = at(index, arc == 360 && index == parts ? start : (start + count * step) % 360);
    if (count > 0) put(index - 1, Corners{last.in, edge.in, edge.out, last.out});
    last = edge;
  }
}

// ---- Sprites ----
// The reciprocal depth of a sprite's row: what stands higher on the screen is nearer.
inline float CalcDepthRhw(float rowY, float footY, float depth) { return 1 / ((rowY - footY) * 0.16f + depth); }

// Where a primitive's sprite stands on the screen.
struct SpritePlace {
  SpritePlace(const Vec3& position, float size, const Matrix& view);
  // In the layer's own colour and angle; none when it has no picture or lies off the screen.
  std::optional<LayerQuad> Place(const CSprRes& sprite, const CActLayer& layer) const;

  float x = 0, y = 0, oow = 0, scale = 0;
};
// Visits the quads of the primitive's present motion.
void EachLayer(const CEffectPrim& p, const SpritePlace& place, auto visit) {
  if (!p.m_sprRes || !p.m_actRes) return;
  const CActMotion& motion = p.m_actRes->GetMotion(p.m_curAction, p.m_curMotion);
  for (int i = 0; i < motion.layerCount; ++i) {
    if (std::optional<LayerQuad> quad = place.Place(*p.m_sprRes.get(), motion.GetLayer(i))) visit(*quad);
  }
}

// ---- Drawings that many kinds share ----
void DrawScreenQuad(CEffectPrim& p, PrimPen& pen);
void DrawTrailSprites(CEffectPrim& p, PrimPen& pen);
void DrawWall(const PrimBand& b, PrimPen& pen, int texture, float y);
void DrawRingWall(CEffectPrim& p, PrimPen& pen);        // in 20 steps
void DrawCoarseRingWall(CEffectPrim& p, PrimPen& pen);  // in 10
void DrawBandSquares(CEffectPrim& p, PrimPen& pen);
void DrawBillboards(CEffectPrim& p, PrimPen& pen);
void DrawShapedBillboards(CEffectPrim& p, PrimPen& pen);
void DrawGroundSquares(CEffectPrim& p, PrimPen& pen);

}  // namespace fx
