#pragma once

#include "effects/scripts/fx.h"
#include "effects/weather.h"

// What several sources of scripts build from. Behind each stands the first effect that uses it.
namespace fx {

void FlareStreaks(Fx& f, int tint);                                // 1
CEffectPrim& TurningRay(Fx& f, int life, Draw arc = {25, 5, 10});  // 16

void TurningRings(Fx& f, int variant);  // 138

void ColoredLightColumn(Fx& f, int variant);  // 119
void PoisonBubblesWithSound(Fx& f);           // 493

void RisingLightColumn(Fx& f, float speed, int life);  // 221

void AngelsAndFeathers(Fx& f, int variant);  // 338
void BlueSparkFan(Fx& f);                    // 378
void GreenSparkFan(Fx& f);                   // 383
void ScatteredPetals(Fx& f);                 // 618

void WhiteStreaks(Fx& f, int variant);               // 330
void LateElectricBolts(Fx& f, int fade, int dir);    // 432
void AimedElectricBolts(Fx& f, int fade, int dir);   // 433
void RaisedElectricBolts(Fx& f, int fade, int dir);  // 781
void EarlyElectricBolts(Fx& f, int fade, int dir);   // 888

void FourLayerRings(Fx& f, const char* texture);                // 248
void CloudsFromOwner(Fx& f, const char* texture, int variant);  // 307
void GreenMagicRing(Fx& f, int startAngle);                     // 337
void RandomShimmer(Fx& f, const char* texture);                 // 348
void BlueMagicRing(Fx& f, int startAngle);                      // 444
void DoubleRing(Fx& f, const char* texture, int pattern);       // 488
void FireWallRing(Fx& f, const char* texture);                  // 537
void InstantBlueMagicRing(Fx& f, int startAngle);               // 590
void RisingLayers(Fx& f, const char* texture, int variant);     // 703

void PictureAboveOwner(Fx& f, const char* texture, int variant);         // 365
void StormDisc(Fx& f, const char* texture, int variant);                 // 435
void PictureFromOwner(Fx& f, const char* texture, int frame, int mode);  // 467
void SoulLetters(Fx& f);                                                 // 503
void FrozenDisc(Fx& f, const char* texture);                             // 726

void Weather(Fx& f, WeatherKind kind);                         // 229
void WeddingShower(Fx& f, const char* texture);                // 347
void Waterfall(Fx& f, int isTurned, int isNarrow, int set);    // 349
void SplashingDrops(Fx& f, int isTurned, int isNarrow);        // 349
void TintedWaterfall(Fx& f, int isTurned, int pace, int set);  // 557
void ThrownItemPictures(Fx& f, int variant);                   // 573

void SpellRings(Fx& f, int alpha, const char* texture, int mode);   // 12
void ConcentricRings(Fx& f, const char* texture, int mode);         // 223
void GrandCross(Fx& f, int alpha, int isDark);                      // 226
void CrossRing(Fx& f, int isDark);                                  // 226
void GroundRingPair(Fx& f, const char* texture, float x, float z);  // 343
void FlatRingStack(Fx& f, const char* texture);                     // 650

void TwinDiscByMode(Fx& f, const char* texture, int mode);           // 201
void RandomDisc(Fx& f, const char* texture, const Paint& paint);     // 239
void MarkDisc(Fx& f, const char* texture, int mode);                 // 242
void DelayedDisc(Fx& f, const char* texture, int delay, int mode);   // 365
void AuraDisc(Fx& f, const char* texture, int mode);                 // 374
void LayeredPulse(Fx& f, const char* texture, int index, int mode);  // 377
void MagicCircleDisc(Fx& f, const char* texture, int mode);          // 650
void TwinDisc(Fx& f, const char* texture);                           // 650
void RingBurst(Fx& f, const char* texture);                          // 939

struct Swarm {
  SwarmStyle style;
  const char* texture = "effect\\whitelight.tga";
  float size = 2.4f, speed = 0.15f;
  int bands = 4;  // of four specks each
  SpeckColor color = kGreenSpecks;
};
void SpeckSwarm(Fx& f, const Swarm& swarm);                                         // 202
void SuperSparkles(Fx& f, int count, TwinkleColor color);                           // 203
void LateSpeck(Fx& f);                                                              // 411
void BlueSpecks(Fx& f);                                                             // 462
void PeongSpecks(Fx& f, const char* texture, int angle);                            // 411
void SingleCloud(Fx& f, const char* texture);                                       // 503
void SparkleColumn(Fx& f, const char* texture, float height, CirclingColor color);  // 651

void PictureOverlay(Fx& f, const char* texture, int mode);  // 348
void SnowFlake(Fx& f, int tag);                             // 928

void LightColumns(Fx& f, int mode);                                    // 227
void LensSpecks(Fx& f, const char* texture, int mode);                 // 262
void CoinColumn(Fx& f, const char* texture);                           // 274
void ShortLensSpecks(Fx& f, const char* texture, int mode);            // 276
void ShockwaveBands(Fx& f, int angle);                                 // 300
void LaunchSlash(Fx& f, int side);                                     // 303
void PoisonColumn(Fx& f, int mode);                                    // 335
void LineStreaks(Fx& f, int mode);                                     // 439
void RisingPicture(Fx& f, const char* texture, float size, int mode);  // 495

// They run beside the way to the goal. The mode's last digit chooses the side.
struct SpeedLines {
  Draw width, length, style, speed;
};
CEffectPrim& SetSpeedLines(Fx& f, CEffectPrim& p, int mode, const SpeedLines& lines);  // 439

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

void BlessingCircle(Fx& f, const char* texture, int variant);   // 253
void WideGuardRing(Fx& f, const char* texture);                 // 496
void GlassWallStages(Fx& f, const char* texture, int variant);  // 754

void CloudRings(Fx& f, int variant);  // 389
void WhitePortalRings(Fx& f);         // 754

void Ivy(Fx& f, const char* texture, int i, int variant);  // 394
void SmallIvy(Fx& f, const char* texture, int i);          // 408
void HalfRing(Fx& f, const char* texture);                 // 436
void SpokeRing(Fx& f, const char* texture);                // 437
void SpokeRingsTwice(Fx& f, const char* texture);          // 438
void BallsOfLight(Fx& f, const char* texture);             // 518

void ShortStreakShower(Fx& f);  // 388
void LongStreakShower(Fx& f);   // 393

void MagicRodSound(Fx& f);                   // 244
void SpriteFacingPoint(Fx& f, int variant);  // 267

void IndexedSprite(Fx& f, int index);  // 570

void BlueCastingRing(Fx& f);            // 441
void RisingSparks(Fx& f, int variant);  // 456
void ManyColoredSparks(Fx& f);          // 813
void TintedSparks(Fx& f, int variant);  // 847

void GroundPuffs(Fx& f, const char* texture, int variant);  // 331
void GroundSnowFlakes(Fx& f, int variant);                  // 726
void TorchOrDustColumn(Fx& f, int mode, int angle);         // 827
void RippleRing(Fx& f, int size);                           // 827
void BubbleRings(Fx& f, int a, int mode);                   // 830
void BubbleArc(Fx& f, int mode);                            // 832
void FrostCluster(Fx& f);                                   // 846
void NarrowBubbleRings(Fx& f, int a, int mode);             // 880
void SpellColumn(Fx& f, int mode);                          // 903

void ElectricSparks(Fx& f, int flag);                         // 794
void WhiteFlash(Fx& f, const char* texture);                  // 796
void RingScatter(Fx& f, const char* texture, int mode);       // 800
void AimedRingScatter(Fx& f, const char* texture, int mode);  // 804
void Vortex(Fx& f);                                           // 804
void CastingRings(Fx& f, int a, const char* texture);         // 805
void ThrownObjects(Fx& f, int code, const char* texture);     // 836

void CirclePair(Fx& f, const char* texture);               // 831
void LightBeam(Fx& f, const char* texture, int mode);      // 849
void NoteLine(Fx& f, int mode, const char* texture);       // 854
void FloatingNotes(Fx& f, const char* texture, int mode);  // 854
void FallingShards(Fx& f, const char* texture);            // 857
void HaloSphere(Fx& f, const char* texture, int mode);     // 882
void RisingTree(Fx& f, const char* texture);               // 883
void FlyingLines(Fx& f, int code);                         // 893
void NoteSwarm(Fx& f, const char* texture, int mode);      // 969

void LayeredPulses(Fx& f, int count, int mode);  // 377
void StormWithClouds(Fx& f, int variant);        // 435
void LineStreakPairs(Fx& f, int firstMode);      // 439
void ShieldsAndSwords(Fx& f, int mode);          // 495

}  // namespace fx
