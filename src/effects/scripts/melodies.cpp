// Notes, beams and shock waves.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

void SetNotePair(PrimBand& b, int heading, float speed, Draw turn, int mode) {
  SetRing(b, {speed, 0, Rand(21) * 0.1f + 3, heading});
  b.m_point[2] = b.m_point[0] = {0, -5, 0}, b.m_segDone[kStyleSlot] = mode;
  for (const int first : {0, 5}) {
    for (int i = first; float degrees : {1.0f * heading, heading + turn(), heading + turn(), 180.0f, 180.0f}) {
      Wrap(degrees);
      b.m_segHeight[i++] = degrees;
    }
  }
}

void BobbingNote(Fx& f, bool isBlue) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = f.Layered(kPrimJitteringGlow, "effect\\melody_a.bmp").m_band[0];
  SetRing(b, {0, Rand(360), 6, 0, 120, 0, 45});
  b.m_point[0] = f.effect.m_pos, b.m_segDone[kSecondStyleSlot] = isBlue;
}

void TripleHalo(Fx& f) {
  if (!f.Follow().At(0)) return;
  SetRings(
      f.Layered(kPrimStyledRing, "effect\\white02.bmp", kDeepGreenGlow),
      {{74, Rand(360), 1.3f, 90, 0, 3080}, {77, Rand(360), 1.0f, 90, 0, 3080}, {80, Rand(360), 0.7f, 90, 0, 3080}});
}

void DriftingCloudLances(Fx& f) {
  if (f.Follow().At(10)) f.Wave("effect\\EF_hit2.wav");
  if (f.At(20)) f.Wave("effect\\EF_hit4.wav");
  if (!f.At({0, 1})) return;
  const int heading = f.GoalHeading();
  for (PrimBand& b : f.Layered(kPrimLances, "effect\\cloud11.tga").m_band) {
    b.m_state = 1, b.m_frame = -Rand(20), b.m_startAngle = heading;
    const Vec3 place = f.effect.m_pos + Vec3{Rand(100) * 0.06f - 3, 0, Rand(100) * 0.06f - 3};
    b.m_point[1] = b.m_point[0] = place - Vec3{Cos(heading), 0, Sin(heading)} * (Rand(100) * 0.15f);
    b.m_radius = 0.25f;
    b.m_segHeight[kLiftSlot] = Rand(100) * 0.04f + 8;
    b.m_ringRadius = Rand(100) * 0.2f + 20;
    b.m_segHeight[kModeSlot] = kBlueLances;
  }
}

// Four arms a frame, until the star is whole.
void ShockStar(Fx& f, int kind, int step, float reach, float dash, int alpha, float scroll = 0, float shade = 0) {
  if (f.Follow().frame * 4 * step >= 360) return;
  for (int arm = f.frame * 4; PrimBand & b : f.Layered(kind, "effect\\shockwave_c.bmp").m_band) {
    SetRing(b, {dash, 0, reach, arm++ * step, alpha});
    b.m_segHeight[kLiftSlot] = -5, b.m_segHeight[kScrollSpeedSlot] = scroll, b.m_segHeight[kArmShadeSlot] = shade;
  }
}

constexpr Script kMelodyScripts[] = {
    {849, [](Fx& f) { LightBeam(f, "effect\\whitelight.tga", 0); }},
    {856, [](Fx& f) { BobbingNote(f, false); }},
    {857, [](Fx& f) { FallingShards(f, "effect\\번개1.bmp"); }},
    {860, [](Fx& f) { BobbingNote(f, true); }},
    {863, [](Fx& f) { NoteLine(f, 2, "effect\\line3.tga"); }},
    {884, TripleHalo},
    {892, DriftingCloudLances},
    {895, [](Fx& f) { ShockStar(f, kPrimStillRays, 30, 100, 0, 255); }},
    {896, [](Fx& f) { ShockStar(f, kPrimStillKites, 30, 50, 0, 255); }},
    {897, [](Fx& f) { ShockStar(f, kPrimMarchingDashes, 30, 100, 15, 255); }},
    {898, [](Fx& f) { ShockStar(f, kPrimCurvedDashes, 30, 0, 15, 0); }},
    {900,
     [](Fx& f) {
       ShockStar(f, kPrimScrollingBands, 45, 6, 0, 205, 0.01f, 0);
       ShockStar(f, kPrimScrollingBands, 45, 10.5f, 0, 255, 0.015f, 1);
     }},
};

}  // namespace

void LightBeam(Fx& f, const char* texture, int mode) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimCirclingEmitter, texture);
  p.m_targetId = f.effect.m_linkTargetId;
  PrimBand& b = p.m_band[0];
  b.m_state = 1, b.m_ringRadius = 2.5f, b.m_point[1].x = 5, b.m_point[2] = {-30, -40, 0},
  b.m_segDone[kStyleSlot] = mode;
}

void NoteLine(Fx& f, int mode, const char* texture) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = f.Layered(kPrimPointer, texture).m_band[0];
  SetRing(b, {5, 0, 100, f.GoalHeading()});
  b.m_segHeight[kArrowLengthSlot] = 50, b.m_segDone[kStyleSlot] = mode;
}

void FloatingNotes(Fx& f, const char* texture, int mode) {
  if (!f.Follow().At({0, 10, 20})) return;
  SetNotePair(f.Layered(kPrimSmallMotePairs, texture).m_band[0], f.GoalHeading(), Rand(21) * 0.01f + 0.8f, {91, -45},
              mode);
}

void NoteSwarm(Fx& f, const char* texture, int mode) {
  if (!f.Follow().At({0, 10, 20})) return;
  for (PrimBand& b : f.Layered(kPrimWideMotePairs, texture).m_band)
    SetNotePair(b, f.GoalHeading(), Rand(21) * 0.001f + 0.4f, {360}, mode);
}

void FallingShards(Fx& f, const char* texture) {
  if (f.Follow().frame >= 1000 || !f.Every(10)) return;
  for (PrimBand& b : f.Layered(kPrimFallingMotes, texture).m_band) {
    SetRing(b, {Rand(51) * 0.01f + 2.5f, 0, Rand(31) * 0.1f + 7, 0, 0, 0, Rand(360)});
    b.m_segHeight[kRadiusSlot] = Rand(33);
    b.m_point[0].y = Rand(21) - 80;
    b.m_segDone[kStyleSlot] = Rand(3);
  }
}

void HaloSphere(Fx& f, const char* texture, int mode) {
  if (!f.Follow().At(0)) return;
  for (PrimBand& b : f.Layered(kPrimConvergingStreaks, texture).m_band) {
    const int delay = Rand(101);
    const int heading = Rand(360);
    const int elevation = Rand(360);
    SetRing(b, {0, elevation, 4, heading, 0, 0, 0, -delay});
    b.m_segHeight[kLiftSlot] = -5, b.m_segHeight[kSpeedSlot] = 0.5f, b.m_segDone[kLookSlot] = mode;
    b.m_point[0] = {70 * Cos(heading) * Cos(elevation), 70 * Cos(heading) * Sin(elevation) - 5, 70 * Sin(heading)};
  }
}

void RisingTree(Fx& f, const char* texture) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = f.Layered(kPrimStandingPicture, texture).m_band[0];
  SetRing(b, {0, Rand(360), 36, 0, 0, 0, 135});
  b.m_point[0] = b.m_point[2] = f.effect.m_pos, b.m_segDone[kLookSlot] = 19, b.m_segDone[kModeSlot] = 30;
}

Scripts GetMelodyScripts() { return kMelodyScripts; }

}  // namespace fx
