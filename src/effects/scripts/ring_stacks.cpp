// Stacks of rings on the ground under their owner.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

void SetThreeOpenRings(CEffectPrim& p, float radius, float ringRadius, int alpha, int viewAngle = 0) {
  FillBands(p, 3, [&](PrimBand& b, int k) {
    SetRing(b, {radius - 2 * k, 90 * k, ringRadius + 0.2f * k, 55 - 5 * k, alpha, viewAngle, 315});
  });
}

void ThreeRingStack(Fx& f, const char* texture, const Paint& paint) {
  if (f.Follow().Persist().At(0)) SetThreeOpenRings(f.Layered(kPrimRisingRing, texture, paint), 15, 3.9f, 120);
}

void AnchoredRingTrio(Fx& f) {
  if (!f.At(0)) return;
  CEffectPrim& p = f.Layered(kPrimPanelRing, "effect\\ring_blue.tga");
  p.m_offset = f.effect.m_launchArg, p.m_centerOffset = f.effect.m_launchArg2;
  SetThreeOpenRings(p, 13, f.effect.m_launchArg2.y != 0 ? 2.4f : 3.4f, 0);
}

void FullRingQuartet(Fx& f, const char* texture) {
  if (!f.Follow().At(0)) return;
  SetRings(f.Layered(kPrimWavingRing, texture, kUnpainted),
           {{40, 180, 8.0f, 90}, {39, 270, 7.9f, 90}, {38, 0, 7.8f, 90}, {37, 90, 7.7f, 90}});
}

// The rings of a short spell rise one after the other.
void SpellRingLayer(Fx& f, int alpha, const char* texture, const Paint& paint, float height, int pace = 0) {
  f.effect.m_duration = std::max(f.effect.m_duration, 56);
  FillBands(f.Layered(kPrimRestartingRing, texture, paint), 4, [&](PrimBand& b, int k) {
    SetRing(b, {height - k, (180 + 90 * k) % 360, 4.1f, 80, alpha + 135 - 45 * k, pace});
    if (f.effect.m_duration <= 60) {
      b.m_alpha = 0;
      b.m_frame = -5 * k;
    }
  });
}

void CastInSpellRings(Fx& f, const char* texture, const Paint& paint, float waveHeight = 0) {
  if (f.Follow().At(0)) f.Wave("effect\\EF_BeginSpell.wav", waveHeight);
  SpellRings(f, texture, paint, 20);
}

void SlowLowSpellRings(Fx& f) {
  if (!f.Follow().At(0)) return;
  SpellRingLayer(f, 45, "effect\\ring_white.tga", kWhiteGlow, 15, kRestartsSlowly);
  SpellRingLayer(f, 25, "effect\\ring_yellow.tga", kWhiteGlow, 15, kRestartsSlowly);
}

void HealingCloudArcs(Fx& f) {
  if (!f.Follow().At(0)) return;
  FillBands(f.Layered(kPrimLiftedArc, "effect\\cloud11.tga", kBlueGlow), 4, [](PrimBand& b, int k) {
    SetRing(b, {8, 10 * k, 3 + 0.2f * k, 90, 0, 0, 90 - 20 * k});
    b.m_segHeight.fill(3 - 0.5f * k);
  });
  f.Wave("_heal_effect.wav");
}

void SlowConcentricRings(Fx& f) {
  ConcentricRings(f, "effect\\ring_yellow.tga", kLongRings);
  if (f.At(0)) f.effect.m_curPrim->m_speedAccel = kWidensSlowly;
}

void WideRingQuartet(Fx& f) {
  if (!f.Follow().At(0)) return;
  FillBands(f.Layered(kPrimClosingDomeRing, "effect\\ring_blue.tga", kBlueGlow), 4, [](PrimBand& b, int k) {
    SetRing(b, {15, Rand(360), 20 - 0.5f * k, 50, 0, 0, 315});
  });
}

void VioletTeleportRings(Fx& f) {
  if (!f.At(0)) return;
  f.Follow().Wave("effect\\EF_Teleportation.wav");
  CEffectPrim& p = f.Layered(kPrimRipplingRing, "effect\\Magic_Violet.tga", kBlueGlow);
  SetRings(p, {{100, 180, 1.5f, 90, 100}, {70, 270, 3, 89, 80}, {40, 0, 4, 88, 60}, {15, 90, 5, 87, 40}});
  for (PrimBand& b : p.m_band) b.m_segDone[kFullHeightSlot] = Whole(b.m_radius);
}

enum Cross { kLightCross, kDarkCross };

// Four arcs, and two open boxes across each other.
void GrandCross(Fx& f, Cross cross) {
  static constexpr struct {
    int startAngle, x, z;
  } kCorners[] = {{180, 23, 23}, {90, 23, -23}, {0, -23, -23}, {270, -23, 23}};
  if (!f.Follow().At(0)) return;
  f.Wave("effect\\cru_grand cross.wav");
  const bool isDark = cross == kDarkCross;
  CEffectPrim& arcs = f.Layered(kPrimQuarterArcs, isDark ? "effect\\ring_black.tga" : "effect\\ring_white.tga",
                                isDark ? kDarkened : kRoseGlow);
  FillBands(arcs, 4, [&](PrimBand& b, int k) {
    SetRing(b, {120, kCorners[k].startAngle, 19.9f, 90, 0, 0, 90});
    b.m_segDone[kMiddleXSlot] = kCorners[k].x, b.m_segDone[kMiddleZSlot] = kCorners[k].z;
  });
  FillBands(f.Layered(kPrimOpenBox, isDark ? "effect\\ring_black.tga" : "effect\\ring_yellow.tga"), 2,
            [](PrimBand& b, int k) {
              b.m_radius = 60, b.m_startAngle = 90 * k, b.m_segHeight[kHalfWidthSlot] = 24,
              b.m_segHeight[kHalfDepthSlot] = 3.2f;
            });
}

constexpr Script kRingStackScripts[] = {
    {12, [](Fx& f) { CastInSpellRings(f, "effect\\ring_yellow.tga", kYellowGlow); }},
    {kEffectWhiteCastingRings, [](Fx& f) { CastInSpellRings(f, "effect\\ring_white.tga", kWhiteGlow); }},
    {kEffectLevelAura, [](Fx& f) { ThreeRingStack(f, "effect\\ring_blue.tga", kBlueGlow); }},
    {222, [](Fx& f) { FullRingQuartet(f, "effect\\ring_black.tga"); }},
    {223, [](Fx& f) { ConcentricRings(f, "effect\\ring_white.tga", kBriefSmallRings); }},
    {224, HealingCloudArcs},
    {225, [](Fx& f) { ConcentricRings(f, "effect\\ring_red.tga", kLongRings); }},
    {226, [](Fx& f) { GrandCross(f, kLightCross); }},
    {236, [](Fx& f) { ConcentricRings(f, "effect\\ring_blue.tga", kLongRings); }},
    {237, [](Fx& f) { ConcentricRings(f, "effect\\magic_green.tga", kLongRings); }},
    {238, [](Fx& f) { ConcentricRings(f, "effect\\ring_white.tga", kLongRings); }},
    {252, [](Fx& f) { FullRingQuartet(f, "effect\\ring_yellow.tga"); }},
    {kEffectSlowRings, SlowConcentricRings},
    {kEffectYellowRings, [](Fx& f) { ConcentricRings(f, "effect\\ring_yellow.tga", kPaleLongRings); }},
    {kEffectVioletTeleport, VioletTeleportRings},
    {342, [](Fx& f) { CastInSpellRings(f, "effect\\ring_red.tga", kPinkGlow); }},
    {kEffectLowSpellRings, SlowLowSpellRings},
    {397, [](Fx& f) { ThreeRingStack(f, "effect\\ring_blue.tga", kBlueGlow); }},
    {kEffectBlueCastingRing, BlueCastingRing},
    {450, [](Fx& f) { GrandCross(f, kDarkCross); }},
    {454, [](Fx& f) { CastInSpellRings(f, "effect\\ring_black.tga", kDarkened); }},
    {514, WideRingQuartet},
    {552, AnchoredRingTrio},
    {564, [](Fx& f) { CastInSpellRings(f, "effect\\ring_red.tga", kPinkGlow); }},
    {kEffectGreenRings, [](Fx& f) { ThreeRingStack(f, "effect\\ring_white.tga", kGreenGlow); }},
    {773, [](Fx& f) { ConcentricRings(f, "effect\\ring_purple.tga", kPaleLongRings); }},
    {kEffectBlackSpellRings, [](Fx& f) { SpellRings(f, "effect\\ring_black.tga", kDarkened, 20); }},
    {911, [](Fx& f) { CastInSpellRings(f, "effect\\ring_white.tga", kGreenGlow, -100); }},
};

}  // namespace

void FlatRingStack(Fx& f, const char* texture) {
  if (f.Follow().At(0))
    SetThreeOpenRings(f.Layered(kPrimRisingRing, texture, kUnpainted), 15, 12.9f, 50, kRisesVisible);
}

void SpellRings(Fx& f, const char* texture, const Paint& paint, float height) {
  if (!f.Follow().At(0)) return;
  SpellRingLayer(f, 45, texture, paint, height);
  SpellRingLayer(f, 25, texture, paint, height);
}

void BlueCastingRing(Fx& f) { CastInSpellRings(f, "effect\\ring_blue.tga", kBlueGlow, -100); }

void GroundRingPair(Fx& f, const char* texture, float x, float z) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimCoarseStyledRing, texture, kPinkGlow);
  SetRings(p, {{12, Rand(360), 2.3f, 86}, {25, Rand(360), 2.0f, 90}});
  FillBands(p, 2, [&](PrimBand& b, int) {
    b.m_viewAngle = static_cast<std::int16_t>(f.effect.m_duration - 25LL);
    b.m_point[0] = {x, kHasMiddle, z};
    b.m_segDone.fill(kTurnsToCamera);
  });
}

void ConcentricRings(Fx& f, const char* texture, WideningStyle style) {
  if (!f.Follow().At(0)) return;
  const bool isSmall = style == kBriefSmallRings;
  const Paint paint = style == kWaterRings ? Paint{{0, 0, 255}} : kUnpainted;
  FillBands(f.Layered(kPrimWideningRing, texture, paint), 4, [&](PrimBand& b, int k) {
    SetRing(b, {isSmall ? 15.0f : 25.0f, 90 * k, k + 1.0f, isSmall ? 70 : 80, 0, style});
  });
}

Scripts GetRingStackScripts() { return kRingStackScripts; }

}  // namespace fx
