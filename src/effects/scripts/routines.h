#pragma once

#include "effects/scripts/fx.h"

// What several sources of scripts build from.
namespace fx {

void FlareStreaks(Fx& f, Color color);
CEffectPrim& TurningRay(Fx& f, int life, Draw arc = {25, 5, 10});

void TurningRings(Fx& f, const char* texture);

struct Flash {
  Color color{};
  const char* wave = nullptr;
  bool isBrief = false;
};
void RisingFlash(Fx& f, const Flash& flash);

void PoisonBubblesWithSound(Fx& f);

void BlueSparkFan(Fx& f);
void GreenSparkFan(Fx& f);
void ScatteredPetals(Fx& f);

void BouncingStreaks(Fx& f, TubeColor color);

// Four, of which the widest has four times that width.
struct Shafts {
  float width;
  int alpha;
  ColumnStyle style = kColumnsStay;
  Vec3 reach{70, 300, 70};
};
void ShaftsFromSky(Fx& f, const Shafts& shafts);
void RandomShimmer(Fx& f, const char* texture);
void DoubleRing(Fx& f);
void Spotlight(Fx& f);

void Whirlwind(Fx& f, StormColor color);
void WhirlingColumn(Fx& f);
void SoulLetters(Fx& f);
void FrozenDisc(Fx& f);

void MagentaVeil(Fx& f);

void SpellRings(Fx& f, const char* texture, const Paint& paint, float height);
void ConcentricRings(Fx& f, const char* texture, WideningStyle style);
void BlueCastingRing(Fx& f);
void GroundRingPair(Fx& f, const char* texture, float x, float z);
void FlatRingStack(Fx& f, const char* texture);

struct GroundFlash {
  int delay = 0;
  Paint paint{};
  std::uint32_t flags = 0;
  float radius = 15;
  Draw height{0, 5};
};
void FlashOnGround(Fx& f, const char* texture, const GroundFlash& flash);
void PulsingGlow(Fx& f, const char* texture, const Paint& paint, float radius, int alpha);
void RaysFlyingApart(Fx& f, int count, int style);
void MagicCircle(Fx& f, float radius);
void GreenMagicCircle(Fx& f);
void SpinningMark(Fx& f, const char* texture);

struct Swarm {
  SwarmStyle style;
  Paint paint{};
  const char* texture = "effect\\whitelight.tga";
  float size = 2.4f, speed = 0.15f;
  int bands = 4;  // of four specks each
};
void SpeckSwarm(Fx& f, const Swarm& swarm);
void BlueSpecks(Fx& f);
void FlybySpeck(Fx& f);
void SparkleColumn(Fx& f, const Paint& paint, int alpha);

void TargetMark(Fx& f);
void SnowFlake(Fx& f);

void SlashesToGoal(Fx& f);
void LinesRunningPast(Fx& f, const char* texture, LineColor color);
void PicturesFlyingApart(Fx& f, const char* texture, FlightStyle style, float speed, float size);

void AimedGusts(Fx& f, GustStyle style);
void AngledSlash(Fx& f, int angle);
void PoppingSparks(Fx& f, BillboardLook look, int firstFrame = 0);

void DispersingClouds(Fx& f, const Paint& paint, float lowest, float leastRadius, float radiusStep);
void StormClouds(Fx& f);
void WideGuardRing(Fx& f, const char* texture);
enum PortalHeight { kLowPortal, kHighPortal };
void GuardedPortal(Fx& f, PortalHeight height);
void RingsSpreading(Fx& f, const char* texture, const Paint& paint, int delay, SpreadStyle style);

enum SparkForm { kWideSparks, kFineSparks };
void RisingSparks(Fx& f, const char* wave, SparkForm form);
void ColorCyclingRings(Fx& f);
void ManyColoredSparks(Fx& f);
void PaleSparks(Fx& f, Color fullest);

void BluePuffs(Fx& f);
void WhitePillars(Fx& f);
void GroundSnowFlakes(Fx& f);
void WhiteFlash(Fx& f);
void RippleRing(Fx& f, const Paint& paint);
void BubbleArc(Fx& f, const Paint& paint);

void RisingTree(Fx& f);

void StormWithClouds(Fx& f, StormColor color);
void ShieldsAndSwords(Fx& f, FlightStyle style);

}  // namespace fx
