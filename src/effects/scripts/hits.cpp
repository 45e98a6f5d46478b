// What a blow shows on the one who is struck.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

CEffectPrim& FacingRing(Fx& f, int life, float inner, float outer) {
  CEffectPrim& p = f.Timed(kPrimCone, life).SetSpeed(0.7f, -0.5f);
  p.m_angle = f.Heading(), p.m_pitch = -90;
  p.m_centerOffset = {0, -10, 0};
  p.m_innerRadius = inner, p.m_outerRadius = outer;
  return p.PitchThenTurn();
}

void FlaringRing(Fx& f, float inner, float outer, float heightSpeed, float heightAccel) {
  CEffectPrim& p = FacingRing(f, 15, inner, outer).FadeOverLast(3).SetTexture("effect\\lens2.tga");
  p.m_heightSpeed = heightSpeed, p.m_heightAccel = heightAccel;
}

// It starts a little off the owner's middle, the way it will fly.
void LeaveBody(CEffectPrim& p, int heading) {
  p.m_angle = heading, p.m_pitch = Rand(100) - 50;
  p.m_orbit = Transformed({0, 0, Rand(4) + 4.0f}, p.TurnThenPitch().m_matrix);
  p.m_centerOffset = p.m_orbit + Vec3{0, -10, 0};
}

enum SparkEnd : int { kSparkOnlyFades, kSparkShrinks };

CEffectPrim& HitSpark(Fx& f, int kind, int turn, Draw speed, SparkEnd end) {
  CEffectPrim& p = f.Timed(kind, Rand(24) + 6);
  LeaveBody(p, f.Heading() + turn + Rand(80) - 40);
  p.SetSpeed(speed(), -0.5f);
  p.m_size = (Rand(100) + 60) / 100.0f;
  if (end == kSparkShrinks) p.m_sizeSpeed = p.OverLife(-1, p.m_size);
  p.m_fadeOutFrame = 0;
  p.ShowSprite("이팩트\\particle1", 3);
  return p;
}

void PlainHit(Fx& f) {
  if (!f.At(0)) return;
  FacingRing(f, 10, 5, 10).FadeOverLast(2).SetTexture("effect\\ring_blue.tga").m_height = 3.5f;
  if (IsMinEffect()) return;
  for (int i = 0; i < 2; ++i) HitSpark(f, kPrimSpriteParticle, 0, {90, 60, 100}, kSparkOnlyFades);
  for (int i = 0; i < 2; ++i) {
    CEffectPrim& p = HitSpark(f, kPrimBouncingParticle, 180, {90, 60, 100}, kSparkOnlyFades)
                         .SetSpeed2(-(Rand(90) + 30) / 100.0f, -2);
    p.m_matrix.MakeYRotation(Rad(p.m_angle));
  }
}

void DarkSparkHit(Fx& f) {
  if (!f.At(0)) return;
  FacingRing(f, 10, 5, 10).FadeOverLast(2).SetTexture("effect\\ring_blue.tga").m_height = 3.5f;
  for (const int kind : {kPrimSpriteParticle, kPrimSpriteParticle, kPrimBouncingParticle, kPrimBouncingParticle}) {
    const bool falls = kind == kPrimBouncingParticle;
    CEffectPrim& p = f.Prim(kind).SetRgb(20, 20, 20);
    LeaveBody(p, f.Heading() + Rand(80) + (falls ? 140 : -40));
    if (falls) {
      p.m_matrix.MakeYRotation(Rad(p.m_angle));
      p.m_lifeTime = Rand(24) + 6;
    }
    const float speed = (Rand(90) + 60) / 100.0f;
    if (!falls) p.m_lifeTime = Rand(24) + 6;
    p.SetSpeed(speed, -0.5f).m_size = (Rand(100) + 60) / 100.0f;
    p.m_fadeOutFrame = 0;
    if (falls) p.SetSpeed2(-(Rand(90) + 30) / 100.0f, -2);
    p.ShowSprite("이팩트\\particle1", 3);
  }
}

void StarOfStreaks(Fx& f, Color color) {
  for (int degrees = 0; degrees < 360; degrees += 45) {
    CEffectPrim& p = f.Timed(kPrimDriftingPicture, Rand(20) + 10).FadeIn(8);
    p.m_flags = kPictureOnFoot;
    p.m_angle = p.m_roll = degrees - 15 + Rand(30);
    p.SetSpeed((Rand(45) + 5) / 10.0f, -0.5f);
    p.m_width = Rand(15) + 5, p.m_widthSpeed = p.OverLife(-1, p.m_width);
    p.m_height = Rand(20) + 20, p.m_heightSpeed = 1.5f, p.m_heightAccel = 0.25f;
    const int distance = Rand(5);
    p.m_centerOffset = {distance * Sin(degrees), -distance * Cos(degrees) - 20, 0};
    p.SetRgb(color.red, color.green, color.blue);
    p.SetTexture(degrees % 90 == 0 ? "effect\\lens1.tga" : "effect\\lens2.tga");
  }
}

void RepeatedFlares(Fx& f) {
  f.Anchor();
  if (f.At({20, 30, 40, 50, 60})) StarOfStreaks(f, {});
}

void DoubleRingHit(Fx& f) {
  if (!f.At(0)) return;
  f.Wave("effect\\EF_hit3.wav");
  FlaringRing(f, 1.5f, 1.5f, 0.5f, 0.2f);
  FlaringRing(f, 1.5f, 4, 0.25f, 0.2f);
  for (int i = 0; i < 8; ++i) HitSpark(f, kPrimSpriteParticle, 0, {120, 80, 100}, kSparkShrinks);
}

void SingleRingHit(Fx& f) {
  f.Anchor();
  if (!f.At(0)) return;
  f.Wave("effect\\EF_hit4.wav");
  FlaringRing(f, 0.5f, 4, 0.25f, 0.15f);
  for (int i = 0; i < 5; ++i) HitSpark(f, kPrimSpriteParticle, 0, {90, 60, 100}, kSparkShrinks);
}

void CrossedStreaks(Fx& f, const char* wave, Draw width, Draw height, float heightSpeed) {
  f.Anchor();
  if (!f.At(0)) return;
  f.Wave(wave);
  const int base = Rand(360);
  for (const int roll : {base, base + 90}) {
    CEffectPrim& p = f.Timed(kPrimDriftingPicture, 17).FadeOverLast(2).SetTexture("effect\\lens2.tga");
    p.m_centerOffset.y = -20;
    p.m_roll = roll, p.m_rollSpeed = -5, p.m_rollAccel = p.OverLife(1 / -1.5f, p.m_rollSpeed);
    p.m_width = width(), p.m_widthSpeed = p.OverLife(-1, p.m_width);
    p.m_height = height(), p.m_heightSpeed = heightSpeed, p.m_heightAccel = 0.5f;
  }
}

void CounterTurningRings(Fx& f) {
  if (!f.At(0)) return;
  CEffectPrim& low = f.Timed(kPrimCone, 55).PitchThenTurn().FadeOverLast(5).SetTexture("effect\\ring_blue.tga");
  low.m_speedAccel = -0.00007f, low.m_angleSpeed = -10;
  low.m_innerRadius = 5, low.m_outerRadius = 6, low.m_outerRadiusSpeed = 0.08f;
  low.m_height = 6.5f, low.m_heightSpeed = -0.1f;
  low.m_alpha = 5, low.m_alphaMax = 245, low.m_alphaSpeed = 10;
  CEffectPrim& high = f.Timed(kPrimCone, 55).FadeOverLast(3).SetTexture("effect\\ring_blue.tga");
  high.m_arcAngle = 45, high.m_angleSpeed = 10;
  high.m_innerRadius = high.m_outerRadius = 4.5f;
  high.m_heightSpeed = 2.5f, high.m_heightAccel = high.OverLife(-2, high.m_heightSpeed);
  high.m_alpha = 160;
}

CEffectPrim& BashFlash(Fx& f, int life, float radius, float alpha) {
  CEffectPrim& p =
      f.Timed(kPrimScreenRing, life).FadeIn(6, alpha).FadeLastFrames(10).SetTexture("effect\\alpha_down.tga");
  p.m_flags |= kRingFilled, p.m_centerOffset.y = -40, p.m_radius = radius;
  return p;
}

void Bash(Fx& f) {
  if (IsMinEffect()) return;
  f.Anchor();
  if (!f.At(0)) return;
  f.Wave("effect\\EF_Bash.wav");
  BashFlash(f, 40, 100, 170);
  for (int i = 0; i < 20; ++i) {
    CEffectPrim& p = TurningRay(f, 40).FadeIn(10, 200).FadeOverLast(3);
    p.m_height = Rand(40) + 20;
    p.m_heightSpeed = (Rand(30) + 20) / 10.0f;
  }
}

void BashCharge(Fx& f) {
  if (f.At(37)) f.Wave("effect\\EF_Bash.wav");
  f.Anchor();
  if (f.At(0)) BashFlash(f, 20, 370, 130).m_radiusSpeed = -18.5f;
  for (int i = 0; i < 5 && f.At(0); ++i) {
    CEffectPrim& p = TurningRay(f, 20).FadeIn(10, 150).FadeOverLast(3);
    p.m_interval = -1, p.m_velocity = {f.owner.m_pos.x, f.owner.m_pos.z, 0};
    p.m_height = Rand(30) + 350;
    p.m_heightSpeed = -(Rand(30) + 150) / 10.0f;
  }
  if (!f.Follow().At(50)) return;
  CEffectPrim& p = f.Timed(kPrimQuad, 30).FadeLastFrames(10).SetTexture("effect\\ring_liner.tga");
  p.m_roll = 90, p.m_centerOffset.y = -7, p.m_alpha = 150;
  p.m_widthSpeed = p.m_heightSpeed = 1.5f, p.m_widthAccel = p.m_heightAccel = 1.5f / 10;
  p.m_changeFrame = 15, p.m_changeValue4 = p.m_changeValue5 = 0.5f, p.m_changeValue3 = p.m_changeValue6 = -1 / 30.0f;
  p.InitTrail();
}

void AdrenalineRush(Fx& f) {
  if (f.At(0)) {
    f.effect.m_duration = 300;
    f.Wave("effect\\black_adrenalinerush_a.wav");
  }
  if (f.At(30)) f.Wave("effect\\black_adrenalinerush_b.wav");
  f.Anchor();
  if (!f.At(0)) return;
  for (int i = 0; i < 20; ++i) {
    CEffectPrim& p = TurningRay(f, 80);
    p.m_heightSpeed = (Rand(20) + 50) / 13.0f;
    p.m_changeFrame = 40, p.m_changeValue1 = (Rand(10) + 15) / 10.0f, p.m_changeValue2 = p.m_changeValue5 = 0;
  }
  for (const int degrees : {0, 90, 180, 270}) {
    CEffectPrim& p = f.Timed(kPrimOrbitingParticle, 100).FadeOverLast(10);
    p.m_radius = 7, p.m_speed2 = -0.1f, p.m_speed2Accel = -0.002f, p.m_size = 1.2f;
    p.m_angle = degrees, p.m_angleSpeed = 0.3f, p.m_angleAccel = 0.2f;
    p.TurnThenPitch().ShowSprite("이팩트\\particle1");
  }
}

// A ring, a dome, and a second ring.
void RingedBlast(Fx& f, int life, int lastLife, const char* ringTexture, const char* domeTexture, auto fade) {
  const auto spread = [&](int kind, int frames, float speed, const char* texture) -> CEffectPrim& {
    CEffectPrim& p = f.Timed(kind, frames).FadeIn(15).SetTexture(texture);
    p.m_radiusSpeed = speed, p.m_radiusAccel = p.OverLife(-0.5f, speed), p.m_fadeOutFrame = fade(frames);
    return p;
  };
  const auto ring = [&](int frames) {
    CEffectPrim& p = spread(kPrimFlatRing, frames, 1.75f, ringTexture);
    p.m_renderFlags |= kRenderOverlay, p.m_pitch = 90, p.m_innerRadius = 12;
    p.InitTrail();
  };
  ring(life);
  spread(kPrimDome, life, 1.15f, domeTexture).m_angleSpeed = 3;
  ring(lastLife);
}

void MagnumBreak(Fx& f) {
  if (!f.At(0)) return;
  f.Wave("effect\\EF_MagnumBreak.wav");
  RingedBlast(f, f.effect.m_duration, 30, "effect\\ring_yellow.tga", "effect\\대폭발.tga",
              [](int life) { return life - 15; });
}

void WaterBlast(Fx& f) {
  if (!f.At(0)) return;
  f.WaveAtPlayer("effect\\wizard_waterball_chulung.wav");
  RingedBlast(f, 30, 20, "effect\\ring_blue.tga", "effect\\ice.tga", [](int) { return 10; });
}

void YellowFacingRing(Fx& f) {
  if (!f.Every(20) || f.frame >= 20 * f.effect.m_burstCount) return;
  FacingRing(f, 15, 6 + 0.1f * f.frame, 11 + 0.1f * f.frame)
      .FadeOverLast(2)
      .SetTexture("effect\\ring_yellow.tga")
      .m_height = 2.5f;
}

void SmallHitRing(Fx& f, int heading, int spread, int lift, const Vec3& start, float outer, float inner,
                  const char* texture) {
  CEffectPrim& p = f.Timed(kPrimCone, 12).SetSpeed(0.4f, -0.5f).FadeOverLast(2).SetTexture(texture);
  p.m_angle = heading, p.m_pitch = -90;
  p.m_offset += p.m_velocity = Transformed(start, p.PitchThenTurn().m_matrix);
  p.m_centerOffset = {1.0f * ((Rand(10) + 1) / spread), 1.0f * ((Rand(20) + 1) / 2 - lift), 0};
  p.m_outerRadius = outer, p.m_innerRadius = inner, p.m_height = 3.5f;
}

void SonicBlow(Fx& f) {
  if (!f.At(0)) return;
  f.Wave("effect\\assasin_sonicblow.wav");
  SmallHitRing(f, f.Heading(), 4, 11, {0, -2, 0}, 7, 4, "effect\\magic_red.tga");
}

void BlitzBeat(Fx& f) {
  if (f.At(5)) f.Wave("effect\\hunter_blitzbeat_1st.wav");
  if (f.At(30)) f.Wave("effect\\hunter_blitzbeat.wav");
  f.Follow();
  for (int i = 0; i < 10 && f.At(0); ++i) {
    CEffectPrim& p =
        f.Timed(kPrimCrossedQuads, 20).FadeIn(2, 250).FadeLastFrames(2).SetTexture("effect\\ac_center2.tga");
    const int degrees = Rand(360);
    p.m_renderFlags |= kRenderOverlay, p.m_angle = f.owner.m_roty;
    p.m_offset += p.m_velocity = Transformed({0, 0, 15}, p.TurnThenPitch().m_matrix);
    p.m_centerOffset = {3.5f * Sin(degrees), -7, -3.5f * Cos(degrees)};
    p.m_speed = -1.2f, p.m_speedAccel = -0.1f;
    p.m_width = (Rand(40) + 20) / 10.0f, p.m_height = 0.2f, p.m_widthSpeed = 0.1f, p.m_widthAccel = -0.01f;
    p.m_changeFrame = 10, p.m_changeValue1 = -0.3f, p.m_changeValue2 = 0.001f;
  }
  constexpr int kFirstRing = 36;
  if (f.frame < kFirstRing || !f.Every(3) || f.frame >= kFirstRing + 3 * f.effect.m_repeatCount) return;
  SmallHitRing(f, Whole(f.owner.m_roty), 5, 12, {0, -2, 1}, 1.5f, 0.5f, "effect\\magic_green.tga");
}

void PoisonHit(Fx& f) {
  if (!f.At(0)) return;
  CEffectPrim& p = f.Lasting(kPrimSpriteParticle);
  p.m_size = 1.5f, p.m_frameDelay = 2, p.m_flags |= CEffectPrim::kLayerColors, p.m_loop = false;
  p.ShowSprite("이팩트\\PoisonHit");
}

void Steal(Fx& f) {
  if (!f.At(0)) return;
  f.Wave("effect\\EF_Steal.wav");
  for (int i = 0; i < 10; ++i) {
    CEffectPrim& p = f.Lasting(kPrimBouncingParticle).FadeOverLast(3);
    LeaveBody(p, Rand(360));
    p.m_matrix.MakeYRotation(Rad(p.m_angle));
    p.SetSpeed((Rand(50) + 50) / 100.0f, -0.5f).SetSpeed2(-(Rand(90) + 60) / 100.0f, -2);
    p.m_size = (Rand(100) + 100) / 100.0f, p.m_sizeSpeed = p.OverLife(-1, p.m_size);
    p.ShowSprite("이팩트\\particle7");
  }
}

constexpr Script kHitScripts[] = {
    {0, PlainHit},
    {kEffectFlareStreaks, [](Fx& f) { FlareStreaks(f, {}); }},
    {2, DoubleRingHit},
    {3, SingleRingHit},
    {4,
     [](Fx& f) {
       CrossedStreaks(f, "effect\\EF_hit5.wav", {5, 20}, {10, 30}, 2.5f);
     }},
    {5,
     [](Fx& f) {
       CrossedStreaks(f, "effect\\EF_hit6.wav", {5, 10}, {5, 15}, 1.7f);
     }},
    {6, CounterTurningRings},
    {kEffectBashFlash, Bash},
    {kEffectYellowBlast, MagnumBreak},
    {18, Steal},
    {180, DarkSparkHit},
    {184, DarkSparkHit},
    {53, PoisonHit},
    {81, YellowFacingRing},
    {82, BashCharge},
    {98, AdrenalineRush},
    {115, BlitzBeat},
    {122, SonicBlow},
    {401, RepeatedFlares},
    {942, WaterBlast},
};

}  // namespace

void FlareStreaks(Fx& f, Color color) {
  f.Anchor();
  if (!f.At(0)) return;
  f.Wave("effect\\EF_hit2.wav");
  StarOfStreaks(f, color);
}

CEffectPrim& TurningRay(Fx& f, int life, Draw arc) {
  CEffectPrim& p = f.Timed(kPrimWedge, life).SetTexture("EFFECT\\alpha_center.tga");
  p.m_centerOffset.y = -40, p.m_angle = Rand(360);
  p.m_angleSpeed = (Rand(60) + 10) / 10.0f, p.m_angleAccel = p.OverLife(1 / -1.5f, p.m_angleSpeed);
  p.m_arcAngle = arc();
  return p;
}

Scripts GetHitScripts() { return kHitScripts; }

}  // namespace fx
