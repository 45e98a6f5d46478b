// Notes, beams and shock waves.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

constexpr const char *kSongNoteA = "effect\\melody_a.bmp", *kSongNoteB = "effect\\melody_b.bmp";
constexpr Paint kBlueNotes{{50, 50, 255}}, kRedNotes{{255, 50, 50}};

void SetNotePair(PrimBand& b, int heading, float speed, Draw turn) {
  SetRing(b, {speed, 0, Rand(21) * 0.1f + 3, heading});
  b.m_point[2] = b.m_point[0] = {0, -5, 0};
  for (const int first : {0, 5}) {
    for (int i = first; float degrees : {1.0f * heading, heading + turn(), heading + turn(), 180.0f, 180.0f}) {
      Wrap(degrees);
      b.m_segHeight[i++] = degrees;
    }
  }
}

void NoteLines(Fx& f, PointerColor color) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = f.Layered(kPrimPointer, "effect\\line3.tga").m_band[0];
  SetRing(b, {5, 0, 100, f.GoalHeading()});
  b.m_segHeight[kArrowLengthSlot] = 50, b.m_segDone[kStyleSlot] = color;
}

void Song(Fx& f, PointerColor lines, const Paint& notes) {
  NoteLines(f, lines);
  for (const char* texture : {kSongNoteA, kSongNoteB}) {
    if (!f.At({0, 10, 20})) continue;
    SetNotePair(f.Layered(kPrimSmallMotePairs, texture, notes).m_band[0], f.GoalHeading(), Rand(21) * 0.01f + 0.8f,
                {91, -45});
  }
}

void NoteSwarm(Fx& f) {
  if (!f.Follow().At({0, 10, 20})) return;
  for (const char* texture : {kSongNoteA, kSongNoteB, kSongNoteA, kSongNoteB}) {
    for (PrimBand& b : f.Layered(kPrimWideMotePairs, texture, kBlueNotes).m_band)
      SetNotePair(b, f.GoalHeading(), Rand(21) * 0.001f + 0.4f, {360});
  }
}

void BobbingNote(Fx& f, const Paint& glow) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = f.Layered(kPrimJitteringGlow, kSongNoteA, glow).m_band[0];
  SetRing(b, {0, Rand(360), 6, 0, 120, 0, 45});
  b.m_point[0] = f.effect.m_pos;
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

// Unseen, it circles the other actor and leaves specks behind.
void CirclingTrail(Fx& f, TrailStyle style) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Banded(kPrimCirclingEmitter);
  p.m_targetId = f.effect.m_linkTargetId;
  PrimBand& b = p.m_band[0];
  b.m_state = 1, b.m_ringRadius = 2.5f, b.m_point[1].x = 5, b.m_point[2] = {-30, -40, 0},
  b.m_segDone[kStyleSlot] = style;
}

struct Star {
  int kind;  // of its arms
  float reach = 0, dashLength = 0;
  int alpha = 255;
  int degreesApart = 30;
  float scrollSpeed = 0, shade = 0;
};

// Four arms a frame, until it is whole.
void ShockStar(Fx& f, const Star& star) {
  if (f.Follow().frame * 4 * star.degreesApart >= 360) return;
  for (int arm = f.frame * 4; PrimBand & b : f.Layered(star.kind, "effect\\shockwave_c.bmp").m_band) {
    SetRing(b, {star.dashLength, 0, star.reach, arm++ * star.degreesApart, star.alpha});
    b.m_segHeight[kLiftSlot] = -5, b.m_segHeight[kScrollSpeedSlot] = star.scrollSpeed;
    b.m_segHeight[kArmShadeSlot] = star.shade;
  }
}

void TwoStarsOfBands(Fx& f) {
  ShockStar(
      f,
      {.kind = kPrimScrollingBands, .reach = 6, .alpha = 205, .degreesApart = 45, .scrollSpeed = 0.01f, .shade = 155});
  ShockStar(f, {.kind = kPrimScrollingBands, .reach = 10.5f, .degreesApart = 45, .scrollSpeed = 0.015f, .shade = 30});
}

void TwoPinkTrails(Fx& f) {
  CirclingTrail(f, kPinkTrail);
  CirclingTrail(f, kPinkTrailBackwards);
}

void FallingShards(Fx& f, const char* texture) {
  if (f.Follow().frame >= 1000 || !f.Every(10)) return;
  for (PrimBand& b : f.Layered(kPrimFallingMotes, texture).m_band) {
    SetRing(b, {Rand(51) * 0.01f + 2.5f, 0, Rand(31) * 0.1f + 7, 0, 0, 0, Rand(360)});
    b.m_segHeight[kRadiusSlot] = Rand(33);
    b.m_point[0].y = Rand(21) - 80;
    b.m_segDone[kShadeSlot] = Rand(3);
  }
}

void HaloSphere(Fx& f, StreakColors colors) {
  if (!f.Follow().At(0)) return;
  for (PrimBand& b : f.Layered(kPrimConvergingStreaks, "effect\\alpha_center.tga").m_band) {
    const int delay = Rand(101);
    const int heading = Rand(360);
    const int elevation = Rand(360);
    SetRing(b, {0, elevation, 4, heading, 0, 0, 0, -delay});
    b.m_segHeight[kLiftSlot] = -5, b.m_segHeight[kSpeedSlot] = 0.5f, b.m_segDone[kLookSlot] = colors;
    b.m_point[0] = {70 * Cos(heading) * Cos(elevation), 70 * Cos(heading) * Sin(elevation) - 5, 70 * Sin(heading)};
  }
}

// clang-format off
constexpr Script kMelodyScripts[] = {
    {kEffectBlueTrail, [](Fx& f) { CirclingTrail(f, kBlueTrail); }},
    {854, [](Fx& f) { Song(f, kBluePointer, kRedNotes); }},
    {856, [](Fx& f) { BobbingNote(f, kWhiteGlow); }},
    {857, [](Fx& f) { FallingShards(f, "effect\\번개1.bmp"); }},
    {kEffectSong, [](Fx& f) { Song(f, kRedPointer, kBlueNotes); }},
    {860, [](Fx& f) { BobbingNote(f, {{5, 5, 255}}); }},
    {kEffectWhitePointer, [](Fx& f) { NoteLines(f, kWhitePointer); }},
    {882, [](Fx& f) { Times(40, HaloSphere, f, kCyanAndRedStreaks); }},
    {884, TripleHalo},
    {kEffectCloudLances, DriftingCloudLances},
    {895, [](Fx& f) { ShockStar(f, {.kind = kPrimStillRays, .reach = 100}); }},
    {896, [](Fx& f) { ShockStar(f, {.kind = kPrimStillKites, .reach = 50}); }},
    {897, [](Fx& f) { ShockStar(f, {.kind = kPrimMarchingDashes, .reach = 100, .dashLength = 15}); }},
    {898, [](Fx& f) { ShockStar(f, {.kind = kPrimCurvedDashes, .dashLength = 15, .alpha = 0}); }},
    {900, TwoStarsOfBands},
    {908, [](Fx& f) { Times(40, HaloSphere, f, kWhiteAndYellowStreaks); }},
    {kEffectConvergingRedStreaks, [](Fx& f) { Times(40, HaloSphere, f, kRedAndPinkStreaks); }},
    {910, [](Fx& f) { Times(40, HaloSphere, f, kPaleAndBlueStreaks); }},
    {kEffectPinkTrails, TwoPinkTrails},
    {944, [](Fx& f) { FallingShards(f, "effect\\stone_part.bmp"); }},
    {969, NoteSwarm},
};
// clang-format on

}  // namespace

void RisingTree(Fx& f) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = f.Layered(kPrimStandingPicture, "effect\\ef_epitree.tga").m_band[0];
  SetRing(b, {0, Rand(360), 36, 0, 0, 0, 135});
  b.m_point[0] = b.m_point[2] = f.effect.m_pos;
}

Scripts GetMelodyScripts() { return kMelodyScripts; }

}  // namespace fx
