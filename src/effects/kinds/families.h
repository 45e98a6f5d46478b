#pragma once

#include "effects/kinds/kit.h"

// Steps and drawings that kinds of several sources have in common.
namespace fx {

// ---- Sprites that fly ----
inline Vec3 Transformed(const Vec3& point, const Matrix& matrix) {
  Vec3 result;
  result.Transform(point, matrix);
  return result;
}
inline Vec3 Forward(const CEffectPrim& p, float distance) { return Transformed({0, 0, distance}, p.m_matrix); }
inline void CenterOnMaster(CEffectPrim& p) { p.m_center = p.m_master->m_pos + p.m_centerOffset; }
void MoveParticle(CEffectPrim& p);  // only its offset, size and roll
bool IsAtTarget(const CEffectPrim& p);
void RollWithCamera(CEffectPrim& p);
void DrawPyramid(CEffectPrim& p, PrimPen& pen);

// ---- Flat quads, on the screen or in the world ----
inline void TakeIfSet(float& value, float change) {
  if (change != CEffectPrim::kNotSet) value = change;
}
void TakeChangeValues(CEffectPrim& p);
void DriftColor(CEffectPrim& p);
// The steps round a circle; visit(from, to, u) gets two angles and where the quarter of the texture starts.
void EachSegment(float step, auto visit) {
  for (int i = 0; step >= 1 && step * (i + 1) <= 360; ++i) visit(step * i, step * (i + 1), 0.25f * (i % 4));
}

// ---- Boxes ----
inline Corners Rectangle(float halfWidth, float halfDepth, int turn, float y) {
  const auto corner = [&](float x, float z) { return Around(turn, x, y) + Around(turn + 90, z); };
  return {corner(halfWidth, halfDepth), corner(halfWidth, -halfDepth), corner(-halfWidth, -halfDepth),
          corner(-halfWidth, halfDepth)};
}
void EachWall(const Corners& floor, float height, auto put) {
  const Corners top = Moved(floor, {0, -height, 0});
  for (int i = 0, next = 1; i < 4; ++i, next = (i + 1) % 4) put(Corners{floor[i], floor[next], top[next], top[i]});
}

// ---- The heights of a ring's wall ----
// A half sine from end to end, which swells and shrinks by that part with the phase.
void Swell(PrimBand& b, float part, int phase);
// It grows to a half sine in 90 ticks.
void GrowDome(PrimBand& b);

// A ring that widens and flattens, fades at a limit, and starts again.
struct PulseRing {
  float growth, limit, firstRadius;
  int firstTilt, fadeIn, fadeOut;
  int quietEnd = 0;  // ticks at the end of its life without a new start
  float swell = 0.3f;
  int cap = INT16_MAX;
};
void Pulse(const CEffectPrim& p, PrimBand& b, int index, const PulseRing& ring);
void StepRestartingRing(CEffectPrim& p);

// ---- Specks ----
// The wandering angle of that pair of heights takes a step; the answer is its sine.
inline float WanderPair(PrimBand& b, int pair, float up, float down) {
  Wander(b.m_segHeight[2 * pair], b.m_segHeight[2 * pair + 1], up, down);
  return Sin(b.m_segHeight[2 * pair]);
}
void DrawSwarm(CEffectPrim& p, PrimPen& pen);
void StepTwinklingSparks(CEffectPrim& p);
void DrawSparks(CEffectPrim& p, PrimPen& pen, float scale, Color color);

// Ten quads round the line between two points of the world; put(corners) takes each.
void Tube(const Vec3& from, const Vec3& to, int heading, float radius, auto put) {
  const auto offset = [&](int degrees) { return Around(heading + 90, radius * Cos(degrees), radius * Sin(degrees)); };
  for (int degrees = 36; degrees <= 360; degrees += 36) {
    const Vec3 last = offset(degrees - 36), next = offset(degrees);
    put(Corners{from + last, from + next, to + next, to + last});
  }
}

}  // namespace fx
