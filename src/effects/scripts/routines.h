#pragma once

#include "effects/scripts/fx.h"

// What several sources of scripts build from. Behind each stands the first effect that uses it.
namespace fx {

void FlareStreaks(Fx& f, Color color);                             // 1
CEffectPrim& TurningRay(Fx& f, int life, Draw arc = {25, 5, 10});  // 16

void TurningRings(Fx& f, const char* texture);  // 138

struct Flash {
  Color color{};
  const char* wave = nullptr;
  bool isBrief = false;
};
void RisingFlash(Fx& f, const Flash& flash);  // 119

void PoisonBubblesWithSound(Fx& f);  // 493

void BlueSparkFan(Fx& f);     // 378
void GreenSparkFan(Fx& f);    // 383
void ScatteredPetals(Fx& f);  // 618

void BouncingStreaks(Fx& f, TubeColor color);  // 330

// Four, of which the widest has four times that width.
struct Shafts {
  float width;
  int alpha;
  ColumnStyle style = kColumnsStay;
  Vec3 reach{70, 300, 70};
};
void ShaftsFromSky(Fx& f, const Shafts& shafts);  // 307
void RandomShimmer(Fx& f, const char* texture);   // 348
void DoubleRing(Fx& f);                           // 488
void Spotlight(Fx& f);                            // 703

void Whirlwind(Fx& f, StormColor color);  // 435
void WhirlingColumn(Fx& f);               // 796
void SoulLetters(Fx& f);                  // 503
void FrozenDisc(Fx& f);                   // 726

void MagentaVeil(Fx& f);  // 711

void SpellRings(Fx& f, const char* texture, const Paint& paint, float height);  // 12
void ConcentricRings(Fx& f, const char* texture, WideningStyle style);          // 223
void BlueCastingRing(Fx& f);                                                    // 441
void GroundRingPair(Fx& f, const char* texture, float x, float z);              // 343
void FlatRingStack(Fx& f, const char* texture);                                 // 650

struct GroundFlash {
  int delay = 0;
  Paint paint{};
  std::uint32_t flags = 0;
  float radius = 15;
  Draw height{0, 5};
};
void FlashOnGround(Fx& f, const char* texture, const GroundFlash& flash);                   // 365
void PulsingGlow(Fx& f, const char* texture, const Paint& paint, float radius, int alpha);  // 201
void RaysFlyingApart(Fx& f, int count, int style);                                          // 366
void MagicCircle(Fx& f, float radius);                                                      // 650
void GreenMagicCircle(Fx& f);                                                               // 695
void SpinningMark(Fx& f, const char* texture);                                              // 822

struct Swarm {
  SwarmStyle style;
  Paint paint{};
  const char* texture = "effect\\whitelight.tga";
  float size = 2.4f, speed = 0.15f;
  int bands = 4;  // of four specks each
};
void SpeckSwarm(Fx& f, const Swarm& swarm);                // 202
void BlueSpecks(Fx& f);                                    // 462
void FlybySpeck(Fx& f);                                    // 503
void SparkleColumn(Fx& f, const Paint& paint, int alpha);  // 651

void TargetMark(Fx& f);  // 786
void SnowFlake(Fx& f);   // 928

void SlashesToGoal(Fx& f);                                                                         // 303
void LinesRunningPast(Fx& f, const char* texture, LineColor color);                                // 439
void PicturesFlyingApart(Fx& f, const char* texture, FlightStyle style, float speed, float size);  // 495

void AimedGusts(Fx& f, GustStyle style);                            // 361
void AngledSlash(Fx& f, int angle);                                 // 409
void PoppingSparks(Fx& f, BillboardLook look, int firstFrame = 0);  // 546

void DispersingClouds(Fx& f, const Paint& paint, float lowest, float leastRadius, float radiusStep);  // 389
void StormClouds(Fx& f);                                                                              // 435
void WideGuardRing(Fx& f, const char* texture);                                                       // 496
enum PortalHeight { kLowPortal, kHighPortal };
void GuardedPortal(Fx& f, PortalHeight height);                                                     // 754
void RingsSpreading(Fx& f, const char* texture, const Paint& paint, int delay, SpreadStyle style);  // 822

enum SparkForm { kWideSparks, kFineSparks };
void RisingSparks(Fx& f, const char* wave, SparkForm form);  // 456
void ColorCyclingRings(Fx& f);                               // 805
void ManyColoredSparks(Fx& f);                               // 813
void PaleSparks(Fx& f, Color fullest);                       // 847

void BluePuffs(Fx& f);                       // 332
void WhitePillars(Fx& f);                    // 718
void GroundSnowFlakes(Fx& f);                // 726
void WhiteFlash(Fx& f);                      // 796
void RippleRing(Fx& f, const Paint& paint);  // 822
void BubbleArc(Fx& f, const Paint& paint);   // 832

void RisingTree(Fx& f);  // 883

void StormWithClouds(Fx& f, StormColor color);    // 435
void ShieldsAndSwords(Fx& f, FlightStyle style);  // 495

}  // namespace fx
