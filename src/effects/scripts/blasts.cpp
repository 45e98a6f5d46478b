// Explosions, pulses and what traps let off.
#include "actors/actor_messages.h"
#include "effects/scripts/routines.h"

namespace fx {
namespace {

void NapalmBeat(Fx& f) {
  f.Anchor();
  if (f.At(0)) f.Wave("effect\\EF_NapalmBeat.wav");
  if (!f.In(0, 14)) return;
  CEffectPrim& p =
      f.Timed(kPrimDriftingPicture, 30).FadeIn(10).FadeOverLast(3).SetTextureSeries("effect\\폭발%d.TGA", 1, 8);
  const int distance = Rand(50) + 10;
  const int degrees = Rand(360);
  p.m_centerOffset = {Sin(degrees) * distance, -Cos(degrees) * distance - 20, 0};
  p.m_width = p.m_height = Rand(40) + 20, p.m_loop = false, p.m_frameDelay = 2;
}

void SpinningFireRing(Fx& f) {
  f.Anchor();
  if (!f.At(0)) return;
  CEffectPrim& p = f.Timed(kPrimDriftingPicture, 30).FadeOverLast(2).SetTexture("effect\\FireRing.tga");
  p.m_centerOffset.y = -20, p.m_width = p.m_height = 10, p.m_widthSpeed = p.m_heightSpeed = 5.7f;
  p.m_roll = Rand(360), p.m_rollSpeed = -18, p.m_rollAccel = p.OverLife(1 / -2.5f, p.m_rollSpeed);
}

void ExplosionDome(Fx& f) {
  if (!f.At(0)) return;
  CEffectPrim& p = f.Timed(kPrimDome, 250).SetTexture("effect\\대폭발.tga");
  p.m_radius = 13.5f, p.m_centerOffset.y = -10, p.m_angle = 2, p.m_alpha = 100;
}

void RasherWave(Fx& f, const char* sprite, float y, float size, Draw frameDelay) {
  for (int degrees = 0; degrees > -360; degrees -= 45) {
    CEffectPrim& p = f.Timed(kPrimSpriteParticle, 85 - f.frame).FadeLastFrames(20);
    p.m_flags |= kParticleFreeFlight, p.m_velocity = {Sin(degrees), 0, -Cos(degrees)};
    p.m_centerOffset = p.m_velocity * (f.frame / 5 + 5) + Vec3{0, y, 0};
    p.m_frameDelay = Whole(frameDelay()), p.m_size = size, p.m_alpha = (75 - f.frame) * 2;
    p.m_changeFrame = 35 - f.frame, p.m_changeVelocity = p.m_velocity * 0.5f, p.m_changeAccel = {-0.004f, 0, 0.004f};
    p.ShowSprite(sprite);
  }
}

void SightRasher(Fx& f) {
  f.Anchor();
  if (f.At(0)) {
    f.owner.SendMsg(nullptr, AM_STOP_EFFECT, kEffectCirclingFlame);
    f.Wave("effect\\wizard_sightrasher.wav");
  }
  if (f.At({0, 5, 10, 15})) {
    RasherWave(f, "이팩트\\Sight", f.frame / 3 - 20, 2.5f - f.frame / 10.0f, {2, 3});
    RasherWave(f, "Shadow", 0, 1 - f.frame / 30.0f, {0, 3});
  }
  if (!f.At(10)) return;
  CEffectPrim& p = f.Timed(kPrimFlatRing, 30).FadeLastFrames(10).SetTexture("effect\\ring_yellow.tga");
  p.m_pitch = 90, p.m_radiusSpeed = 2.5f, p.m_radiusAccel = p.OverLife(1 / -1.5f, p.m_radiusSpeed);
  p.m_innerRadius = -10, p.m_alpha = 150;
  p.InitTrail();
}

void WideningOrbit(Fx& f) {
  if (!f.Every(130)) return;
  f.effect.m_duration = 200;
  CEffectPrim& p = f.Timed(kPrimOrbitingParticle, 300);
  p.m_radius = 0.1f, p.m_radiusSpeed = 0.2f, p.m_speed2 = 0.1f, p.m_speed2Accel = 0.005f;
  p.m_angle = 2, p.m_angleSpeed = 15, p.m_angleAccel = -0.01f, p.m_size = 1.2f;
  p.m_centerOffset = TurnedAboutY({0, -30, p.m_radius}, p.m_angle);
  p.ShowSprite("이팩트\\particle1");
}

void RemoveTrap(Fx& f) {
  if (f.At(0)) f.Wave("effect\\hunter_removetrap.wav");
  for (int i = 0; i < 12 && f.At({0, 7}); ++i) {
    CEffectPrim& p = f.Timed(kPrimOrbitingParticle, 50);
    p.m_radiusSpeed = 0.2f, p.m_speed2 = -2, p.m_speed2Accel = Rand(10) / 1000.0f + 0.08f;
    p.m_angle = Rand(360), p.m_size = 0.8f, p.m_fadeOutFrame = 35;
    p.ShowSprite("이팩트\\particle1");
  }
}

void PlasmaBlast(Fx& f, const char* flash, std::initializer_list<std::string_view> pictures) {
  const auto ball = [&](int life) -> CEffectPrim& {
    CEffectPrim& p = f.Timed(kPrimQuad, life);
    p.m_flags |= kQuadFacesCamera, p.m_renderFlags |= kRenderAdd | kRenderOverlay, p.m_centerOffset.y = -5;
    return p;
  };
  if (f.Follow().Every(20)) {
    CEffectPrim& p = ball(10).SetTexture(flash);
    p.m_widthSpeed = p.m_heightSpeed = 2.5f, p.m_fadeOutFrame = 1;
    p.m_changeFrame = 10, p.m_changeValue4 = p.m_changeValue5 = p.m_changeValue3 = p.m_changeValue6 = 0;
  }
  if (!f.At(10)) return;
  CEffectPrim& p = ball(300).SetTextures(pictures);
  p.m_width = p.m_height = 7.5f, p.m_frameDelay = 1;
}

void ShockwaveBlast(Fx& f) {
  PlasmaBlast(f, "effect\\thunder_pang.bmp",
              {"effect\\thunder_plazma_blast_a.bmp", "effect\\thunder_plazma_blast_b.bmp", "effect\\thunder_ball_d.bmp",
               "effect\\thunder_ball_e.bmp", "effect\\thunder_ball_f.bmp"});
}

void FireworkBlast(Fx& f) {
  constexpr const char* kTwirl = "effect\\twirl_soft.bmp";
  PlasmaBlast(f, "effect\\pokjuk_d.bmp",
              {kTwirl, "effect\\thunder_ball_b.bmp", kTwirl, "effect\\thunder_ball_c.bmp", kTwirl});
}

void SpreadingPulse(Fx& f, int life) {
  f.Anchor();
  if (!f.At(0)) return;
  f.Wave("effect\\EF_StoneCurse.wav");
  CEffectPrim& p = f.Timed(kPrimScreenRing, life).SetTexture("effect\\alpha_center.tga");
  p.m_centerOffset.y = -20, p.m_arcAngle = p.m_innerRadius = 10, p.m_fadeOutFrame = 0;
  p.m_radiusSpeed = 7, p.m_radiusAccel = Ratio(-2 * p.m_radiusSpeed, life + 40.0f);
}

void OverThrust(Fx& f) {
  if (f.At(0)) {
    f.Wave("effect\\black_overthrust.wav");
    f.effect.m_duration = 9999;
  }
  SpreadingPulse(f, 40);
}

constexpr Script kBlastScripts[] = {
    {32, NapalmBeat},
    {50, SpinningFireRing},
    {62, SightRasher},
    {63, ExplosionDome},
    {71, WideningOrbit},
    {94, ShockwaveBlast},
    {kEffectRemovedTrap, RemoveTrap},
    {121, [](Fx& f) { SpreadingPulse(f, f.effect.m_duration); }},
    {kEffectSpreadingPulse, OverThrust},
    {452, FireworkBlast},
};

}  // namespace

Scripts GetBlastScripts() { return kBlastScripts; }

}  // namespace fx
