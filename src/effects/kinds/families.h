#pragma once

#include "effects/kinds/kit.h"

// Steps and drawings that kinds of several sources have in common.
namespace fx {

// ---- Sprites that fly ----
inline Vec3 Forward(const CEffectPrim& p, float distance) { return Transformed({0, 0, distance}, p.m_matrix); }
inline void CenterOnMaster(CEffectPrim& p) { p.m_center = p.m_master->m_pos + p.m_centerOffset; }
void MoveParticle(CEffectPrim& p);  // only its offset, size and roll
bool StepSpriteParticle(CEffectPrim& p);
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

// A square or one of two oblongs; any other value gives a point.
inline Corners Oblong(const PrimBand& b, float radius) {
  const int shape = Whole(b.m_segHeight[kShapeSlot]);
  const int turn = shape == kSquareShape ? 90 : shape == kTallShape ? 60 : shape == kWideShape ? 130 : 0;
  return turn == 0 ? Corners{} : Disc(radius, b.m_arc, -turn, -180, -180 - turn);
}
// What a band's size gains and loses with the angle in its ninth height.
inline float GetThrob(const PrimBand& b) { return Sin(b.m_segHeight[kThrobSlot]) * b.m_ringRadius * 0.05f; }
// Between four fifths of its size and all of it.
inline float GetBreath(const PrimBand& b) {
  return b.m_ringRadius * 0.8f + b.m_ringRadius * 0.1f * (Sin(b.m_tilt) + 1);
}

// ---- Boxes and fences ----
inline constexpr int kWallHeightSlot = 2;  // in m_segHeight: how high its walls are just now
inline Corners Rectangle(float halfWidth, float halfDepth, int turn, float y) {
  const auto corner = [&](float x, float z) { return Around(turn, x, y) + Around(turn + 90, z); };
  return {corner(halfWidth, halfDepth), corner(halfWidth, -halfDepth), corner(-halfWidth, -halfDepth),
          corner(-halfWidth, halfDepth)};
}
inline Corners Panel(const Vec3& from, const Vec3& to, float height) {
  return {from, to, to + Vec3{0, -height, 0}, from + Vec3{0, -height, 0}};
}
void EachWall(const Corners& floor, float height, auto put) {
  for (int i = 0; i < 4; ++i) put(Panel(floor[i], floor[(i + 1) % 4], height));
}

// ---- The heights of a ring's wall ----
// A half sine from end to end, which swells and shrinks by that part with the phase.
void Swell(PrimBand& b, float part, int phase);
// The same wave on a wall that is equally high all round.
void Ripple(PrimBand& b, float part, int phase);
// The later two bands wave twice as fast.
inline int GetWavePhase(const PrimBand& b, int index) { return (index < 2 ? 1 : 2) * b.m_frame + 90 * index; }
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

// Some kinds keep a colour in their first three heights.
inline Color GetHeightsColor(const PrimBand& b) {
  return {Whole(b.m_segHeight[kRedSlot]), Whole(b.m_segHeight[kGreenSlot]), Whole(b.m_segHeight[kBlueSlot])};
}

// ---- Specks ----
// The wandering angle of that pair of heights takes a step; the answer is its sine.
inline float WanderPair(PrimBand& b, int pair, float up, float down) {
  Wander(b.m_segHeight[2 * pair], b.m_segHeight[2 * pair + 1], up, down);
  return Sin(b.m_segHeight[2 * pair]);
}
// To which sides the four specks of a band swing.
inline constexpr Vec2 kSwingSigns[] = {{1, 1}, {-1, -1}, {1, -1}, {-1, 1}};
inline void Swing(Vec3& point, Vec2 signs, float reach, float x, float z) {
  point.x += signs.x * reach * x;
  point.z += signs.y * reach * z;
}
// Two of the sparkles' five pictures face the other way.
inline bool FacesOtherWay(int texture) { return texture == 0 || texture == 2; }
void DrawSwarm(CEffectPrim& p, PrimPen& pen);
void DrawLayeredSquares(CEffectPrim& p, PrimPen& pen);
void StepTwinklingSparks(CEffectPrim& p);

// Quads round the line between two points of the world; put(corners) takes each.
void Tube(const Vec3& from, const Vec3& to, int heading, float radius, int sides, auto put) {
  const auto offset = [&](int degrees) { return Around(heading + 90, radius * Cos(degrees), radius * Sin(degrees)); };
  for (int step = 360 / sides, degrees = step; degrees <= 360; degrees += step) {
    const Vec3 last = offset(degrees - step), next = offset(degrees);
    put(Corners{from + last, from + next, to + next, to + last});
  }
}

}  // namespace fx
