// Small specks that rise or drift round the owner.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

constexpr const char* kWhiteSpeck = "effect\\whitelight.tga";

void HealSparkle(Fx& f) {
  if (!f.Follow().At(0)) return;
  f.Wave("_heal_effect.wav", 150);
  PrimBand& b = f.Layered(kPrimTurningGlow, "effect\\pikapika2.bmp").m_band[0];
  b.m_state = 1, b.m_ringRadius = 10, b.m_point[0] = f.Above(12);
  b.m_arc = Rand(360);
  b.m_segDone[kLookSlot] = kLookPaleBlueLight;
  b.m_segHeight[kThrobSlot] = Rand(360);
}

void TwinklingSpecks(CEffectPrim& p, int count, float width, int brightness, int brightnessStep) {
  p.SetTextureSeries("effect\\super%d.bmp", 1, 5);
  for (PrimBand& b : std::span(p.m_band).first(count)) {
    b.m_state = 1, b.m_ringRadius = width;
    for (int g = 0; g < 4; ++g) {
      const auto values = b.Group(g);
      b.GroupPoint(g).y = -Rand(10);
      values[kSparkAge] = 10, values[kSparkBrightness] = brightness + brightnessStep * g;
      values[kSparkTexture] = Rand(5);
      values[kSparkAngle] = Rand(360);
    }
  }
}

void HaloedSparkles(Fx& f, HaloColor color) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Banded(kPrimHaloedSparks);
  TwinklingSpecks(p, 2, 2, 40, 40);
  for (PrimBand& b : p.m_band) b.m_segDone[kModeSlot] = color;
}

enum WispCount : int { kLoneWisp = 1, kManyWisps = 16 };
constexpr Paint kYellowWisps{{250, 250, 10}};

void Wisps(Fx& f, WispCount count, const Paint& paint) {
  if (!f.Persist().Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimWisps, kWhiteSpeck, paint);
  for (int i = 0; PrimBand & b : p.m_band) {
    b.m_state = count == kManyWisps || i++ == 0, b.m_radius = 0.15f, b.m_ringRadius = 2.4f;
    for (int g = 0; g < 4; ++g) {
      Vec3& point = b.GroupPoint(g);
      if (count == kManyWisps || g != 0) {
        point.x = Rand(41) - 20;
        point.z = Rand(41) - 20;
      }
      Rand(100);  // a height: these all start on the ground
      DrawAngles(b.Group(g));
    }
    b.m_segDone[kIsLoneSlot] = count == kLoneWisp;
  }
}

// In a SparkColor: any of so many, from the given one on.
void SparksAtLaunchPoint(Fx& f, Draw color) {
  if (!f.Follow().At(0)) return;
  for (PrimBand& b : std::span(f.Layered(kPrimThreeDriftingSparks, kWhiteSpeck).m_band).first(2)) {
    b.m_state = 1, b.m_radius = 0.07f, b.m_ringRadius = 1 + 0.1f * Rand(11);
    for (int g = 0; g < 3; ++g) {
      b.GroupPoint(g) = f.effect.m_launchArg;
      DrawAngles(b.Group(g));
    }
    b.m_segHeight[kSparkColorSlot] = color();
  }
}

void PulsingPanels(Fx& f, const char* texture, int style) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimPulsingPanels, texture);
  for (int i = 0; i < 4; ++i) {
    PrimBand& b = p.m_band[i];
    Vec3 &from = b.m_point[2], &to = b.m_point[0];
    b.m_state = style != kCrossedPanels || i < 2, b.m_arc = Rand(360), b.m_segHeight[kStyleSlot] = style;
    if (style == kStrewnPanels) {
      from = {Rand(40) - 20.0f, 0, Rand(40) - 20.0f}, b.m_alpha = 15;
    } else if (style == kCrossedPanels) {
      from = i == 0 ? Vec3{6, 0, 0} : Vec3{0, 0, -6}, to = from * -1, b.m_alpha = 100;
    } else {
      const float aside = Rand(7) - 3;
      from = i < 2 ? Vec3{aside, 0, -3} : Vec3{-3, 0, aside}, to = from * -1, b.m_alpha = 50;
    }
  }
}

// Somewhere on a ring, and somewhat late.
void PlaceRisingSpeck(PrimBand& b, float distance) {
  b.m_state = 1, b.m_frame = -Rand(26);
  const float y = -Rand(8);
  const int degrees = Rand(360);
  b.m_point[2] = {distance * Cos(degrees), y, distance * Sin(degrees)};
  DrawAngles(b.Group(0));
}

void SuperSparkles(Fx& f, int count, const Paint& paint) {
  if (f.Follow().At(0)) TwinklingSpecks(f.Banded(kPrimTwinklingSparks, paint), count, 3.5f, 70, 60);
}

void SparkleRing(Fx& f, float height, const Paint& paint, int alpha) {
  if (!f.Follow().At(0)) return;
  for (PrimBand& b : f.Layered(kPrimCirclingSparks, "effect\\mpa3.tga", paint).m_band) {
    b.m_state = 1, b.m_alpha = alpha, b.m_radius = 0.15f, b.m_ringRadius = 1;
    b.m_point.fill({0, -2 * height, 0});
    DrawAngles(b.Group(0));
    DrawAngles(b.Group(1));
  }
}

void LateSpeck(Fx& f) {
  if (!f.At(35)) return;
  PrimBand& b = f.Layered(kPrimRisingSquares, kWhiteSpeck).m_band[0];
  b.m_radius = 0.1f + 0.01f * Rand(16);
  b.m_ringRadius = 3 + 0.1f * Rand(11);
  PlaceRisingSpeck(b, 2.5f);
}

void BurstSpecks(Fx& f, const char* texture, int angle) {
  if (!f.At(35)) return;
  for (PrimBand& b : f.Layered(kPrimThrownSquares, texture).m_band) {
    b.m_state = 1, b.m_ringRadius = 2.5f + 0.2f * Rand(11);
    b.m_tilt = (angle + Rand(90)) % 360;
    b.m_frame = -Rand(11);
    b.m_radius = 0.03f;
    b.m_point[2] = {4 * Cos(b.m_tilt), 0, 4 * Sin(b.m_tilt)}, b.m_point[0].y = -4;
    DrawAngles(b.Group(0));
  }
}

void SpeckBurst(Fx& f) {
  Times(30, LateSpeck, f);
  for (int degrees = 0; degrees < 360; degrees += 90) {
    for (const char* texture :
         {"effect\\peong1.tga", "effect\\peong2.tga", "effect\\peong3.tga", "effect\\peong2.tga"}) {
      BurstSpecks(f, texture, degrees);
    }
  }
}

// clang-format off
constexpr Script kSpeckCloudScripts[] = {
    {kEffectRisingIceSpecks,
     [](Fx& f) { SpeckSwarm(f, {.style = kRisingSwarm, .texture = "effect\\freezing_circle.bmp", .size = 0.8f}); }},
    {kEffectSparkles, [](Fx& f) { SuperSparkles(f, 1, kBlueGlow); }},
    {kEffectManySparkles, [](Fx& f) { SuperSparkles(f, 4, kBlueGlow); }},
    {277, [](Fx& f) { PulsingPanels(f, "effect\\ring_blue.tga", kStrewnPanels); }},
    {287, [](Fx& f) { PulsingPanels(f, "effect\\ring_red.tga", kRedPanels); }},
    {290, [](Fx& f) { PulsingPanels(f, "effect\\ring_red.tga", kStrewnPanels); }},
    {292, [](Fx& f) { PulsingPanels(f, "effect\\magic_green.tga", kGreenPanels); }},
    {294, [](Fx& f) { PulsingPanels(f, "effect\\safeline.bmp", kCrossedPanels); }},
    {309, HealSparkle},
    {kEffectRisingBlueSpecks, [](Fx& f) { SpeckSwarm(f, {kRisingSwarm, {{80, 80, 255}}}); }},
    {411, SpeckBurst},
    {kEffectRedSparkles, [](Fx& f) { HaloedSparkles(f, kRedHalo); }},
    {455, [](Fx& f) { SuperSparkles(f, 2, {{255, 20, 20}}); }},
    {462, [](Fx& f) { Times(30, BlueSpecks, f); }},
    {485, [](Fx& f) { HaloedSparkles(f, kPaleHalo); }},
    {486, [](Fx& f) { HaloedSparkles(f, kBlueHalo); }},
    {506, [](Fx& f) { SparksAtLaunchPoint(f, {0, kBlueSparks}); }},
    {kEffectRisingWhiteSpecks, [](Fx& f) { SpeckSwarm(f, {.style = kRisingSwarm, .size = 0.8f}); }},
    {692, [](Fx& f) { SpeckSwarm(f, {.style = kSmokeSwarm, .paint = {{155, 155, 155}}, .texture = "effect\\ghost.bmp", .size = 3.2f, .speed = 0.6f, .bands = 1}); }},
    {713, [](Fx& f) { Wisps(f, kManyWisps, kYellowWisps); }},
    {714, [](Fx& f) { Wisps(f, kLoneWisp, kYellowWisps); }},
    {850, [](Fx& f) { SparksAtLaunchPoint(f, {0, kThreeBlueSparks}); }},
    {932, [](Fx& f) { SparksAtLaunchPoint(f, {3, kPinkSparks}); }},
    {946, [](Fx& f) { Wisps(f, kManyWisps, {{250, 250, 250}}); }},
};
// clang-format on

}  // namespace

void SparkleColumn(Fx& f, const Paint& paint, int alpha) {
  for (int height = 2; height <= 20; height += 2) SparkleRing(f, height, paint, alpha);
}

void SpeckSwarm(Fx& f, const Swarm& swarm) {
  if (!f.Persist().Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimSwarm, swarm.texture, swarm.paint);
  for (int i = 0; PrimBand & b : p.m_band) {
    b.m_state = i++ < swarm.bands, b.m_radius = swarm.speed, b.m_ringRadius = swarm.size;
    for (int g = 0; g < 4; ++g) {
      Vec3& point = b.GroupPoint(g);
      if (swarm.style == kSmokeSwarm) {
        point.x = Rand(15) - 8;
        point.z = Rand(15) - 8;
      }
      if (swarm.style == kRainingSwarm) point.x = Rand(35) - 17;
      point.y = Rand(100);
      DrawAngles(b.Group(g));
    }
    for (int g = 0; g < 4; ++g) {
      float& y = b.GroupPoint(g).y;
      if (swarm.style == kFallingSwarm) y = -40 - 10 * g;
      if (swarm.style == kRainingSwarm) y = -40 - Rand(40);
      if (swarm.style == kHoveringSwarm) y = 0;
    }
    b.m_segDone[kStyleSlot] = swarm.style;
  }
}

void FlybySpeck(Fx& f) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimFlybySquare, kWhiteSpeck);
  p.m_targetId = f.effect.m_linkTargetId;
  PrimBand& b = p.m_band[0];
  b.m_state = 1, b.m_ringRadius = 2.5f, b.m_point[2] = {-30, -40, 0};
  DrawAngles(b.Group(0));
}

void BlueSpecks(Fx& f) {
  if (!f.At(0)) return;
  for (PrimBand& b : f.Layered(kPrimRisingSquares, kWhiteSpeck, {{105, 105, 225}}).m_band) {
    b.m_radius = 0.08f + 0.005f * Rand(11);
    b.m_ringRadius = 2 + 0.05f * Rand(11);
    PlaceRisingSpeck(b, 3.5f);
  }
}

Scripts GetSpeckCloudScripts() { return kSpeckCloudScripts; }

}  // namespace fx
