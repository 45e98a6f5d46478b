// Sprites in the air: sparks, petals and leaves, ghosts and bats, angels and their feathers.
#include "base/text.h"
#include "effects/scripts/routines.h"

namespace fx {
namespace {

void Firefly(Fx& f) {
  if (!f.At(0)) return;
  f.effect.m_duration = 140;
  CEffectPrim& p = f.Lasting(kPrimSpriteParticle).FadeIn(1.5f, 80);
  p.m_flags |= kParticleDarts | CEffectPrim::kAlphaPingPong, p.m_speed = (Rand(35) + 15) / 100.0f;
  p.m_angle = Rand(360);
  p.m_pitch = Rand(360);
  p.m_centerOffset = Transformed({0, 0, Rand(13) + 2.0f}, p.TurnThenPitch().m_matrix) + Vec3{0, -10, 0};
  p.m_interval = Rand(25) + 5;
  p.m_size = (Rand(70) + 30) / 100.0f;
  p.m_useAlphaKeys = 1, p.m_keyFrames = {40, 100}, p.m_keyValues = {120, 0}, p.m_keyValues2 = {200, 80};
  p.ShowSprite("이팩트\\particle1");
}

void RepeatingGlowAura(Fx& f) {
  if (f.At(145)) f.effect.m_stateCnt = 0;
  if (f.At(0)) {
    CEffectPrim& p =
        f.Timed(kPrimFlatRing, 158).FadeIn(10, 128).FadeLastFrames(10).SetTexture("effect\\alpha_down.tga");
    p.m_flags |= kRingFilled, p.m_radius = 15, p.m_centerOffset.y = -1, p.m_pitch = 90;
    p.InitTrail();
  }
  if (f.Every(28) && f.frame < 117) {
    CEffectPrim& p = f.Timed(kPrimFlatRing, 80).FadeOverLast(5).SetTexture("effect\\ring_blue.tga");
    p.m_innerRadius = 4, p.m_pitch = 90, p.m_centerOffset.y = -1;
    p.m_matrix.MakeXRotation(Rad(p.m_pitch));
    p.m_radius = 14, p.m_radiusSpeed = -0.15f;
    p.m_alpha = 5, p.m_alphaMax = 200, p.m_alphaSpeed = 10, p.m_keyFrames = {20}, p.m_keyValues = {0};
    p.InitTrail();
  }
  if (!f.Every(10)) return;
  CEffectPrim& p = f.Timed(kPrimOrbitingParticle, 130).SetSpeed2(-0.2f, 1 / -1.5f).FadeOverLast(3);
  p.m_radius = Rand(200) < 100 ? 5 : 5.75f;
  p.m_radiusSpeed = 0.0005f;
  p.m_angle = Rand(360);
  p.m_angleSpeed = 2;
  p.m_matrix.MakeYRotation(Rad(p.m_angle));
  p.m_centerOffset = Transformed({0, 0, p.m_radius}, p.m_matrix);
  p.m_size = 0.7f;
  p.ShowSprite("이팩트\\particle1");
}

void SpiralOfSparks(Fx& f) {
  if (!f.Follow().Every(10)) return;
  f.effect.m_duration = 500 - f.frame;
  CEffectPrim& p = f.Timed(kPrimOrbitingParticle, 300);
  p.m_radius = 0.1f, p.m_radiusSpeed = 0.15f, p.m_speed2 = 0.15f;
  p.m_angle = 2, p.m_angleSpeed = 8, p.m_angleAccel = -0.01f, p.m_size = 1.2f;
  p.m_matrix.MakeYRotation(Rad(p.m_angle));
  p.m_centerOffset = Transformed({0, -30, p.m_radius}, p.m_matrix);
  p.m_useRadiusKeys = 1, p.m_keyFrames = {95}, p.m_keyValues = {-0.15f}, p.m_keyValues2 = {p.m_radiusAccel};
  p.ShowSprite("이팩트\\particle1");
}

void FallingLeaves(Fx& f, FallingLeaf leaf) {
  const bool isMaple = leaf == kMapleLeaf;
  if (!f.Follow().Persist().Every(2) || f.frame >= (isMaple ? 200 : 300)) return;
  CEffectPrim& p = f.Lasting(kPrimFallingSprite);
  PrimBand& b = OnlyBand(p);
  b.m_radius = isMaple ? (Rand(4) + 2) * 0.03f : (Rand(2) + 2) * 0.1f;
  p.m_size = (Rand(6) + (isMaple ? 35 : 22)) / 100.0f;
  DrawAngles(b.Group(0));
  b.m_point[2] = f.effect.m_pos + Vec3{Rand(300) - 150.0f, -200, Rand(300) - 150.0f};
  b.m_segDone[kStyleSlot] = leaf, p.m_alpha = 200;
  p.SetSprite(isMaple ? "이팩트\\단풍" : "이팩트\\sakura01").SetAction(isMaple ? 0 : Rand(3), 36, 0);
  p.InitTrail();
}

void GhostsOrBats(Fx& f, const char* sprite, WalkPath path) {
  if (!f.Follow().In(0, 9)) return;
  CEffectPrim& p = f.Lasting(kPrimWalkingSprite);
  PrimBand& b = OnlyBand(p);
  p.m_size = 1.5f, b.m_point[0] = f.effect.m_pos;
  b.m_segDone[kWalkSpeedSlot] = path == kBatsFigureOfEight ? 2 : 1,
  b.m_segHeight[kMostAlphaSlot] = path == kBatsFigureOfEight && f.At(0) ? 250 : (10 - f.frame) * 3;
  b.m_segDone[kPathSlot] = path, b.m_ringRadius = 16, b.m_radius = 4;
  p.m_alpha = 0, p.m_frameDelay = 2, p.m_renderFlags |= kRenderOverlay;
  p.SetSprite(sprite).SetAction(0, 16, 1);
  p.InitTrail();
}

void RisingSprite(Fx& f, RisingFigure figure, const char* sprite, float height, int renderFlags) {
  CEffectPrim& p = f.Lasting(kPrimRisingSprite);
  PrimBand& b = OnlyBand(p);
  b.m_point[0] = f.Above(height);
  b.m_segDone[kStyleSlot] = figure, b.m_segDone[kFaintnessSlot] = f.frame;
  p.m_alpha = 0, p.m_renderFlags |= renderFlags;
  p.SetSprite(sprite).SetAction(0, 16, 1);
  p.InitTrail();
}

constexpr std::initializer_list<int> kWingFrames = {0, 3, 6, 9, 12, 15, 18};

void SpikesOfLight(Fx& f) {
  if (!f.At({65, 66})) return;
  FillBands(f.Layered(kPrimSpikes, "effect\\ring_blue.tga"), 4, [&](PrimBand& b, int i) {
    b.m_radius = b.m_ringRadius = 2, b.m_segHeight[kRadiusSlot] = 1, b.m_startAngle = 90 * i + (f.At(66) ? 45 : 0);
  });
}

void AngelWithFeathers(Fx& f) {
  if (f.Follow().At(0)) RisingSprite(f, kAngel, "이팩트\\천사", 40, kRenderEffect);
  SpikesOfLight(f);
  if (f.At(kWingFrames)) RisingSprite(f, kAngelWings, "이팩트\\천사날개", 40, kRenderEffect);
  if (f.At(0)) RisingSprite(f, kFeather, "이팩트\\깃털1", 40, kRenderEffect);
  if (f.At(0)) RisingSprite(f, kLateFeather, "이팩트\\깃털2", 40, kRenderEffect);
}

void AngelInSilk(Fx& f) {
  if (f.Follow().At(kWingFrames)) RisingSprite(f, kSilkAngelWings, "이팩트\\한복천사(날개)", 30, kRenderEffect);
  if (f.At(0)) RisingSprite(f, kSilkAngel, "이팩트\\한복천사", 30, kRenderOverlay);
  SpikesOfLight(f);
}

// One of three that swing out from the line towards a point of the ground.
CEffectPrim& FannedSpark(Fx& f, int roll, const Vec3& reach, const Vec3& facing) {
  CEffectPrim& p = f.Timed(kPrimCorkscrewParticle, 60).SetSpeed2(2, -2);
  p.m_centerOffset = {0, -10, 0}, p.m_radius = p.GetDistanceTo(reach.x, reach.z), p.m_speed = p.OverLife(2, p.m_radius);
  p.TurnTo(facing.x, facing.z);
  p.m_angle = -p.m_roty;
  p.m_pitchSpeed = -2, p.m_pitchAccel = p.OverLife(-2, p.m_pitchSpeed), p.m_roll = roll;
  p.m_matrix.MakeYRotation(Rad(p.m_angle));
  p.m_rollAxis = p.m_orbit = Transformed({0, 0, 1}, p.m_matrix);
  return p;
}

void ShowFannedSpark(CEffectPrim& p, Color color, float size) {
  p.SetRgb(color.red, color.green, color.blue).m_size = size;
  p.ShowSprite("이팩트\\particle1", 7);
}

void SparkFanToTarget(Fx& f, Color color) {
  if (!f.At(0)) return;
  const Vec3& target = f.effect.m_launchArg;
  for (const int roll : {-90, 0, 90}) ShowFannedSpark(FannedSpark(f, roll, target, target), color, 1.7f);
}

constexpr Script kDriftingSpriteScripts[] = {
    {kEffectFirefly, Firefly},
    {61, RepeatingGlowAura},
    {72, SpiralOfSparks},
    {kEffectCherryPetals, [](Fx& f) { FallingLeaves(f, kCherryPetal); }},
    {kEffectRedSparkFan,
     [](Fx& f) {
       SparkFanToTarget(f, {250, 100, 100});
     }},
    {kEffectBlueSparkFan,
     [](Fx& f) {
       SparkFanToTarget(f, {100, 100, 250});
     }},
    {333, [](Fx& f) { FallingLeaves(f, kMapleLeaf); }},
    {kEffectAngelWithFeathers, AngelWithFeathers},
    {358, [](Fx& f) { GhostsOrBats(f, "이팩트\\유령", kGhostsCircle); }},
    {359, [](Fx& f) { GhostsOrBats(f, "이팩트\\박쥐", kBatsCircle); }},
    {360, [](Fx& f) { GhostsOrBats(f, "이팩트\\박쥐", kBatsFigureOfEight); }},
    {kEffectAngelInSilk, AngelInSilk},
};

}  // namespace

void ScatteredPetals(Fx& f) {
  if (f.Follow().In(12, 15)) f.Wave(FormatToString("effect\\EF_FireArrow%d.wav", Rand(3) + 1));
  if (!f.In(0, 19)) return;
  CEffectPrim& p = f.Lasting(kPrimDriftingSprite);
  PrimBand& b = OnlyBand(p);
  b.m_radius = (Rand(3) + 2) * 0.15f;
  p.m_size = (Rand(6) + 22) / 70.0f;
  const int degrees = Rand(360);
  b.m_point[2] = f.effect.m_pos + Vec3{8 * Cos(degrees), 0, 8 * Sin(degrees)};
  DrawAngles(b.Group(0));
  p.m_alpha = 250;
  p.SetSprite("이팩트\\sakura01").SetAction(Rand(3), 36, 0);
  p.InitTrail();
}

// From the launch point back to the effect.
void BlueSparkFan(Fx& f) {
  if (!f.At(0)) return;
  const Vec3 &here = f.effect.m_pos, &from = f.effect.m_launchArg;
  for (const int roll : {-90, 0, 90}) {
    CEffectPrim& p = FannedSpark(f, roll, (here + from) * 0.5f, here * 2 - from);
    p.m_centerOffset = {from.x - here.x, -10, from.z - here.z};
    const Color color{Rand(81) + 160, Rand(81) + 160, 255};
    ShowFannedSpark(p, color, Rand(6) * 0.1f + 1.5f);
  }
}

void GreenSparkFan(Fx& f) {
  if (!f.In(0, 4)) return;
  const Vec3& here = f.effect.m_pos;
  for (const int roll : {-90, 0, 90}) {
    const float z = Rand(7) - 3;
    const float x = Rand(7) - 3;
    const Color color{Rand(81) + 160, 255, Rand(81) + 160};
    ShowFannedSpark(FannedSpark(f, roll, here, here + Vec3{x, 0, z}), color, Rand(6) * 0.1f + 1);
  }
}

Scripts GetDriftingSpriteScripts() { return kDriftingSpriteScripts; }

}  // namespace fx
