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

void BouncingStreaks(Fx& f, TubeColor color);        // 330
void LateElectricBolts(Fx& f, int fade, int dir);    // 432
void AimedElectricBolts(Fx& f, int fade, int dir);   // 433
void RaisedElectricBolts(Fx& f, int fade, int dir);  // 781
void EarlyElectricBolts(Fx& f, int fade, int dir);   // 888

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

void PictureAboveOwner(Fx& f, const char* texture, int variant);         // 365
void Whirlwind(Fx& f, StormColor color);                                 // 435
void WhirlingColumn(Fx& f);                                              // 796
void PictureFromOwner(Fx& f, const char* texture, int frame, int mode);  // 467
void SoulLetters(Fx& f);                                                 // 503
void FrozenDisc(Fx& f, const char* texture);                             // 726

void MagentaVeil(Fx& f);  // 711

void SpellRings(Fx& f, const char* texture, const Paint& paint, float height);                // 12
void CastInSpellRings(Fx& f, const char* texture, const Paint& paint, float waveHeight = 0);  // 12
void ConcentricRings(Fx& f, const char* texture, WideningStyle style);                        // 223
void BlueCastingRing(Fx& f);                                                                  // 441
void GroundRingPair(Fx& f, const char* texture, float x, float z);                            // 343
void FlatRingStack(Fx& f, const char* texture);                                               // 650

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
  const char* texture = "effect\\whitelight.tga";
  float size = 2.4f, speed = 0.15f;
  int bands = 4;  // of four specks each
  SpeckColor color = kGreenSpecks;
};
void SpeckSwarm(Fx& f, const Swarm& swarm);      // 202
void BlueSpecks(Fx& f);                          // 462
void FlybySpeck(Fx& f);                          // 503
void SparkleColumn(Fx& f, CirclingColor color);  // 651

void PictureOverlay(Fx& f, const char* texture, int mode);  // 348
void SnowFlake(Fx& f, int tag);                             // 928

void SlashesToGoal(Fx& f);                                                                         // 303
void LinesRunningPast(Fx& f, const char* texture, LineColor color);                                // 439
void PicturesFlyingApart(Fx& f, const char* texture, FlightStyle style, float speed, float size);  // 495

void ThunderSparksAtLaunchPoint(Fx& f);                  // 264
void ThunderSparks(Fx& f);                               // 310
void SlashOrSonicWave(Fx& f, int mode);                  // 361
void AngledSlash(Fx& f, int angle);                      // 409
void PoppingSparks(Fx& f, int mode);                     // 546
void WindPicture(Fx& f, const char* texture);            // 547
void PlainWind(Fx& f, int mode);                         // 551
void WindBlade(Fx& f, const char* texture, int mode);    // 553
void WindPulse(Fx& f, const char* texture, int parity);  // 621
void WindCircle(Fx& f, const char* texture);             // 624

void ThrownItem(Fx& f, const char* texture, int mode);  // 298
void ThinLightBeam(Fx& f);                              // 384
void ThickLightBeam(Fx& f);                             // 395

void DispersingClouds(Fx& f, const Paint& paint, float lowest, float leastRadius, float radiusStep);  // 389
void StormClouds(Fx& f);                                                                              // 435
void WideGuardRing(Fx& f, const char* texture);                                                       // 496
enum PortalHeight { kLowPortal, kHighPortal };
void GuardedPortal(Fx& f, PortalHeight height);                                                     // 754
void RingsSpreading(Fx& f, const char* texture, const Paint& paint, int delay, SpreadStyle style);  // 822

void Ivy(Fx& f, const char* texture, int i, int variant);  // 394
void SmallIvy(Fx& f, const char* texture, int i);          // 408
void HalfRing(Fx& f, const char* texture);                 // 436
void SpokeRing(Fx& f, const char* texture);                // 437
void SpokeRingsTwice(Fx& f, const char* texture);          // 438
void BallsOfLight(Fx& f, const char* texture);             // 518

void ShortStreakShower(Fx& f);  // 388
void LongStreakShower(Fx& f);   // 393

void MagicRodSound(Fx& f);  // 244

enum SparkForm { kWideSparks, kFineSparks };
void RisingSparks(Fx& f, const char* wave, SparkForm form);  // 456
void ColorCyclingRings(Fx& f);                               // 805
void ManyColoredSparks(Fx& f);                               // 813
void PaleSparks(Fx& f, Color fullest);                       // 847

void GroundPuffs(Fx& f, const char* texture, int variant);  // 331
void GroundSnowFlakes(Fx& f, int variant);                  // 726
void TorchOrDustColumn(Fx& f, int mode, int angle);         // 827
void RippleRing(Fx& f, const Paint& paint);                 // 827
void BubbleArc(Fx& f, int mode);                            // 832
void FrostCluster(Fx& f);                                   // 846

void ElectricSparks(Fx& f, int flag);                         // 794
void WhiteFlash(Fx& f, const char* texture);                  // 796
void RingScatter(Fx& f, const char* texture, int mode);       // 800
void AimedRingScatter(Fx& f, const char* texture, int mode);  // 804
void Vortex(Fx& f);                                           // 804

void LightBeam(Fx& f, const char* texture, int mode);      // 849
void NoteLine(Fx& f, int mode, const char* texture);       // 854
void FloatingNotes(Fx& f, const char* texture, int mode);  // 854
void FallingShards(Fx& f, const char* texture);            // 857
void HaloSphere(Fx& f, const char* texture, int mode);     // 882
void RisingTree(Fx& f, const char* texture);               // 883
void NoteSwarm(Fx& f, const char* texture, int mode);      // 969

void StormWithClouds(Fx& f, StormColor color);    // 435
void ShieldsAndSwords(Fx& f, FlightStyle style);  // 495

}  // namespace fx
