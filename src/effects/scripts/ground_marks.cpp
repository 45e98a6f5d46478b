// Portals, marks and rings on the ground.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

void TeleportRing(Fx& f) {
  if (!f.At(0)) return;
  f.Wave("effect\\EF_Teleportation.wav");
  CEffectPrim& p = f.Timed(kPrimCone, 60).SetTexture("effect\\ring_blue.tga");
  p.m_flags |= kConeCloses, p.m_outerRadius = p.m_innerRadius = 4;
  p.m_heightSpeed = 5, p.m_heightAccel = 0.25f, p.m_angleSpeed = 2, p.m_fadeOutFrame = 0;
}

void PortalRipple(Fx& f) {
  CEffectPrim& p = f.Timed(kPrimFlatRing, 30).FadeOverLast(2).SetTexture("effect\\ring_blue.tga");
  p.m_centerOffset.y = -1, p.m_innerRadius = 8, p.m_pitch = 90;
  p.m_radiusSpeed = 1, p.m_radiusAccel = p.OverLife(-0.5f, p.m_radiusSpeed);
  p.PitchThenTurn().InitTrail();
}

void ReadyingPortal(Fx& f) {
  if (f.Every(14)) {
    f.Wave("effect\\EF_ReadyPortal.wav");
    PortalRipple(f);
  }
}

void OpenWarpPortal(Fx& f) {
  const auto wall = [&](float radius, float speed, float height) {
    CEffectPrim& p = f.Lasting(kPrimCone).FadeIn(6, 128).FadeLastFrames(6).SetTexture("effect\\ring_blue.tga");
    p.m_outerRadius = p.m_innerRadius = radius, p.m_angleSpeed = speed, p.m_height = height;
  };
  if (f.At(0)) {
    wall(3.5f, 4, 40);
    wall(4, 5, 50);
  }
  if (f.Every(14)) PortalRipple(f);
}

CEffectPrim& LockOnMark(Fx& f, int life, float size) {
  CEffectPrim& p = f.Timed(kPrimQuad, life).SetTexture("effect\\LockOn128.tga");
  p.m_angleSpeed = 4.5f, p.m_roll = 90, p.m_width = p.m_height = size;
  return p;
}

void HugGround(Fx& f) {
  Vec3& place = f.effect.m_pos;
  place.y = GetGroundHeight(place.x, place.z) - 2;
}

void ClosingLockOn(Fx& f) {
  f.Follow();
  for (int degrees = 0; degrees <= 45 && f.At(0); degrees += 45) {
    CEffectPrim& p = LockOnMark(f, f.effect.m_duration, 30).SetRgb(250, 150, 150);
    p.m_flags |= kQuadCyclesColors, p.m_angle = degrees, p.m_widthSpeed = p.m_heightSpeed = -1;
    p.m_changeFrame = 20, p.m_changeValue4 = p.m_changeValue5 = p.m_changeValue3 = p.m_changeValue6 = 0;
    p.m_colorStepDelay = 20, p.m_greenSpeed = p.m_blueSpeed = -15;
  }
  HugGround(f);
}

// The first rank is pale, the tenth red, and one more is green.
void RankedLockOn(Fx& f) {
  if (f.Follow().At(9998)) f.effect.m_stateCnt = 0;
  if (f.At(0)) {
    const int rank = f.effect.m_repeatCount, pale = (10 - std::max(rank, 0)) * 25;
    CEffectPrim& p = LockOnMark(f, 9999, 4).SetRgb(250, pale, pale);
    if (rank == 11) p.SetRgb(0, 250, 0);
  }
  HugGround(f);
}

void ShrinkingYellowRings(Fx& f) {
  if (!f.Every(25)) return;
  CEffectPrim& p = f.Timed(kPrimCone, f.At(0) ? f.effect.m_duration : 60).FadeOverLast(f.At(0) ? 10 : 2);
  p.SetTexture("effect\\ring_yellow.tga").m_alpha = 240;
  p.m_angleSpeed = 1.5f, p.m_angleAccel = 0.03f;
  p.m_outerRadius = f.At(0) ? 11 : 10.5f, p.m_innerRadius = p.m_height = 7.5f;
  if (f.At(0)) return;
  p.m_innerRadiusSpeed = p.m_outerRadiusSpeed = -0.12f, p.m_innerRadiusAccel = p.m_outerRadiusAccel = 0.003f;
}

void SpreadingArcRings(Fx& f) {
  if (f.At({0, 5})) {
    CEffectPrim& p = f.Timed(kPrimCone, 20 - f.frame).FadeOverLast(2).SetTexture("effect\\ring_blue.tga");
    p.m_angle = f.Heading() + 20 * f.frame;
    p.PitchThenTurn();
    p.m_outerRadius = 8, p.m_innerRadius = 3, p.m_height = 3.5f, p.m_alpha = 240 - 7 * f.frame;
    p.m_outerRadiusSpeed = p.m_innerRadiusSpeed = 0.5f, p.m_outerRadiusAccel = p.m_innerRadiusAccel = -0.03f;
  }
  if (!f.At(0)) return;
  CEffectPrim& p = f.Timed(kPrimFlatRing, 50).SetTexture("effect\\ring_yellow.tga");
  p.m_renderFlags |= kRenderOverlay, p.m_pitch = 90;
  p.m_radius = 8, p.m_radiusSpeed = 0.7f, p.m_radiusAccel = -p.m_radiusSpeed / 30, p.m_innerRadius = 5;
  p.m_changeFrame = 20, p.m_changeValue2 = 0, p.m_changeValue1 = 0.08f, p.m_alpha = 45, p.m_fadeOutFrame = 35;
  p.InitTrail();
}

// For the caller to give its pictures.
CEffectPrim& RisingBall(Fx& f, const char* wave) {
  f.Wave(wave);
  CEffectPrim& p = f.Lasting(kPrimQuad);
  p.m_flags = kQuadFacesCamera | kQuadFreeVelocity, p.m_renderFlags |= kRenderAdd, p.m_width = p.m_height = 3.5f;
  p.m_velocity.y = p.OverLife(-1, 25), p.m_centerOffset.y = -5;
  return p;
}

void RisingWaterBall(Fx& f) {
  if (!f.At(0)) return;
  RisingBall(f, "effect\\wizard_waterball_chulung.wav")
      .SetTextureSeries("effect\\water_out_%c.bmp", 'a', 3)
      .m_frameDelay = 5;
}

void RisingFireIvy(Fx& f) {
  if (f.At(0)) RisingBall(f, "effect\\wizard_fire_ivy.wav").SetTexture("effect\\fire_ivy.bmp");
}

// clang-format off
constexpr Script kGroundMarkScripts[] = {
    {34, TeleportRing},
    {35, ReadyingPortal},
    {36, OpenWarpPortal},
    {kEffectLockOnMark, ClosingLockOn},
    {73, SpreadingArcRings},
    {116, RisingWaterBall},
    {118, RisingFireIvy},
    {119, [](Fx& f) { RisingFlash(f, {.wave = "effect\\hunter_detecting.wav"}); }},
    {138, [](Fx& f) { TurningRings(f, "effect\\magic_red.tga"); }},
    {kEffectShrinkingYellowRings, ShrinkingYellowRings},
    {kEffectRankMark, RankedLockOn},
    {725, [](Fx& f) { RisingFlash(f, {.wave = "effect\\priest_benedictio.wav"}); }},
    {778, [](Fx& f) { RisingFlash(f, {.isBrief = true}); }},
    {780, [](Fx& f) { RisingFlash(f, {.color = {255, 140, 140}, .wave = "effect\\cru_grand cross.wav"}); }},
};
// clang-format on

}  // namespace

void TurningRings(Fx& f, const char* texture) {
  for (int ring = 1; ring <= 3 && f.At(0); ++ring) {
    CEffectPrim& p = f.Lasting(kPrimCone).SetTexture(texture);
    p.m_angleSpeed = -3, p.m_rollSpeed = -0.5f, p.m_alpha = 240;
    p.m_outerRadius = ring + 3, p.m_innerRadius = ring + 1.5f, p.m_height = 2 * (4 - ring) * (5 - ring) + 3.5f;
  }
}

void RisingFlash(Fx& f, const Flash& flash) {
  if (!f.At(0)) return;
  const auto& [color, wave, isBrief] = flash;
  if (wave) f.Wave(wave);
  CEffectPrim& p = f.Timed(kPrimQuad, 57).SetRgb(color.red, color.green, color.blue).SetTexture("effect\\fashasha.tga");
  p.m_widthSpeed = p.m_heightSpeed = 1.5f, p.m_widthAccel = p.m_heightAccel = 1.5f / 14;
  p.m_centerOffset.y = -5, p.m_velocity.y = -0.5f, p.m_roll = 90;
  p.m_changeFrame = isBrief ? 10 : 17, p.m_fadeOutFrame = isBrief ? 30 : 40;
  p.m_changeValue4 = p.m_changeValue5 = 0.1f, p.m_changeValue3 = p.m_changeValue6 = 0.1f / 30;
}

Scripts GetGroundMarkScripts() { return kGroundMarkScripts; }

}  // namespace fx
