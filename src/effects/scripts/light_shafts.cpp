// Columns and shafts of light, ice, water and blasts, most of them around an animation.
#include "actors/actor_messages.h"
#include "effects/scripts/routines.h"

namespace fx {
namespace {

constexpr const char* kConcentrationWave = "effect\\ac_concentration.wav";

void RisingLightColumn(Fx& f, float speed, int life) {
  CEffectPrim& p = f.Timed(kPrimCone, life).FadeIn(20, 90).FadeLastFrames(10).SetTexture("effect\\alpha_down.tga");
  p.m_innerRadius = p.m_outerRadius = 4.5f;
  p.m_height = 10, p.m_heightSpeed = speed, p.m_heightAccel = 0.01f;
}

bool ConcentrationColumn(Fx& f, int when, float speed, int life) {
  if (f.Follow().At(when)) {
    f.WaveAtPlayer(kConcentrationWave);
    RisingLightColumn(f, speed, life);
  }
  return f.Str();
}

bool TintWithRisingLines(Fx& f, Color tint, Color lines, const char* wave) {
  if (f.At(0)) {
    f.owner.SendMsg(nullptr, AM_SET_TINT, tint.red, tint.green, tint.blue);
    RisingLightColumn(f, 1, 50);
  }
  if (f.At(18)) f.Shake(Fx::kBriefly);
  if (f.At(18) && wave) f.WaveAtPlayer(wave);
  if (f.Follow().In(13, 109) && f.Every(4)) {
    CEffectPrim& p =
        f.Timed(kPrimCrossedQuads, 40).SetRgb(lines.red, lines.green, lines.blue).FadeIn(20, 180).FadeLastFrames(20);
    const int degrees = Rand(360);
    p.m_centerOffset = TurnedAboutY({0, 0, Rand(7) + 2.0f}, degrees);
    p.m_matrix.MakeXRotation(Rad(90));
    p.m_speed = (Rand(50) + 20) / 60.0f;
    p.m_width = (Rand(60) + 30) / 10.0f;
    p.m_height = 0.2f;
    p.SetTexture("effect\\ac_center2.tga");
  }
  f.Str();
  if (f.frame > 150) f.owner.SendMsg(nullptr, AM_CLEAR_TINT);
  return f.frame <= 150;
}

enum ShaftEnd { kFadeOut, kVanish };

// Twenty, turning about a point of the screen above the owner.
void WheelOfShafts(Fx& f, int life, Draw arc, Draw height, Draw heightSpeed, ShaftEnd end) {
  for (int i = 0; i < 20; ++i) {
    CEffectPrim& p = TurningRay(f, life, arc).FadeIn(10, 200);
    p.m_height = height();
    p.m_heightSpeed = heightSpeed();
    if (end == kFadeOut) p.FadeOverLast(3);
  }
}

bool Signum(Fx& f) {
  f.Anchor();
  if (f.At(30)) {
    f.Wave("effect\\EF_Signum.wav");
    f.Wave("effect\\EF_Bash.wav");
    CEffectPrim& p = f.Timed(kPrimScreenRing, 40).FadeIn(6, 170).FadeOverLast(3).SetTexture("effect\\alpha_down.tga");
    p.m_flags |= kRingFilled, p.m_centerOffset.y = -40, p.m_radius = 100;
    WheelOfShafts(f, 35, {25, 15, 10}, {60, 30}, {35, 95, 10}, kVanish);
  }
  return f.Str();
}

void ShaftsThenSmoke(Fx& f) {
  f.Anchor();
  if (f.At(0)) WheelOfShafts(f, 40, {25, 5, 10}, {40, 20}, {30, 20, 10}, kFadeOut);
  if (f.At(35)) f.owner.SendMsg(nullptr, AM_SHOW_SMOKE);
}

void ThunderFlash(Fx& f) {
  f.Anchor();
  if (!f.At(0)) return;
  f.Wave("effect\\hunter_flasher.wav");
  CEffectPrim& p = f.Timed(kPrimQuad, 70).FadeIn(6, 200).FadeLastFrames(10).SetTexture("effect\\thunder_center.bmp");
  p.m_flags = kQuadFacesCamera, p.m_renderFlags |= kRenderAdd, p.m_centerOffset.y = -10, p.m_width = p.m_height = 20;
  p.m_useAlphaKeys = 1, p.m_keyFrames = {40, 100}, p.m_keyValues = {120, 0}, p.m_keyValues2 = {200, 80};
  WheelOfShafts(f, 70, {25, 5, 10}, {40, 20}, {30, 50, 10}, kFadeOut);
}

bool StormOfIceShards(Fx& f) {
  if (f.At(0)) f.Wave("effect\\wizard_stormgust.wav");
  for (int i = 0; i < 2 && f.At({58, 87, 116, 145}) && !IsMinEffect(); ++i) {
    const int angle = Rand(360);
    const int away = Rand(25) + 3;
    const int degrees = Rand(360);
    CEffectPrim& p = f.Timed(kPrimPyramid, 215 - f.frame).FadeLastFrames(10).SetTexture("effect\\ice.tga");
    p.m_flags |= kPyramidStops, p.m_centerOffset = {Sin(degrees) * away, 20, -Cos(degrees) * away};
    p.m_size = (Rand(100) + 400) / 100.0f, p.m_height = 20, p.m_angle = angle, p.m_pitch = 100;
    p.m_matrix2 = p.PitchThenTurn().m_matrix;
    p.m_speed = 1.5f, p.m_alpha = 250, p.m_interval = 3;
  }
  return f.Str();
}

bool SprinkledWater(Fx& f) {
  if (f.At(70)) f.Wave("effect\\priest_aspersio.wav");
  if (f.In(65, 135) && f.Every(5)) {
    f.effect.m_duration = 400;
    CEffectPrim& p = f.Timed(kPrimOrbitingParticle, 40);
    p.m_radius = 1.5f, p.m_speed2 = 0.19f, p.m_speed2Accel = 0.01f, p.m_angle = Rand(360), p.m_size = 1.2f;
    p.m_matrix.MakeYRotation(Rad(p.m_angle));
    p.m_centerOffset = Transformed({0, -30, p.m_radius}, p.m_matrix);
    p.m_fadeOutFrame = 30;
    p.ShowSprite("이팩트\\particle1");
  }
  if (f.At(f.effect.m_duration)) return false;
  f.Str();
  return true;
}

bool BlastRings(Fx& f) {
  if (f.At({7, 20})) {
    f.Wave("effect\\EF_MagnumBreak.wav");
    CEffectPrim& ring =
        f.Timed(kPrimFlatRing, 20).FadeIn(15, 180).FadeLastFrames(15).SetTexture("effect\\ring_yellow.tga");
    ring.m_renderFlags |= kRenderOverlay, ring.m_pitch = 90, ring.m_innerRadius = 5;
    ring.m_radiusSpeed = 1.75f, ring.m_radiusAccel = ring.OverLife(-0.5f, ring.m_radiusSpeed);
    ring.InitTrail();
    CEffectPrim& ball = f.Timed(kPrimDome, 20).FadeIn(7, 240).FadeLastFrames(15).SetTexture("effect\\대폭발.tga");
    ball.m_radiusSpeed = 1.35f, ball.m_radiusAccel = ball.OverLife(-0.5f, ball.m_radiusSpeed), ball.m_angleSpeed = 3;
  }
  if (f.frame >= 300) return false;
  f.Str();
  return true;
}

bool QuakeWithFlare(Fx& f) {
  if (f.At(0)) FlareStreaks(f, {120, 120, 255});
  if (f.At({3, 7, 9})) f.Shake(Fx::kBriefly);
  return f.Str();
}

// clang-format off
constexpr Script kLightShaftScripts[] = {
    {40, Signum},
    {86, SprinkledWater},
    {kEffectStormGust, StormOfIceShards},
    {99, ThunderFlash},
    {170, BlastRings},
    {kEffectQuakeAndFlare, QuakeWithFlare},
    {215, ShaftsThenSmoke},
    {218, [](Fx& f) { return ConcentrationColumn(f, 0, 2.0f, 50); }},
    {219, [](Fx& f) { return ConcentrationColumn(f, 30, 1.9f, 30); }},
    {kEffectRisingRedLines,
     [](Fx& f) { return TintWithRisingLines(f, {250, 120, 120}, {240, 0, 0}, kConcentrationWave); }},
    {221, [](Fx& f) { RisingLightColumn(f, 1, 50); }},
    {756, [](Fx& f) { return TintWithRisingLines(f, {250, 250, 200}, {240, 240, 120}, nullptr); }},
};
// clang-format on

}  // namespace

Scripts GetLightShaftScripts() { return kLightShaftScripts; }

}  // namespace fx
