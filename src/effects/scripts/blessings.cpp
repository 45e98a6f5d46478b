// Circles under a caster, and the light on one who is healed, strengthened or guarded.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

void CastInCircle(Fx& f, const char* texture, const Paint& paint, int kind = kPrimRisingRing) {
  if (!f.Follow().At(0)) return;
  f.Wave("effect\\EF_BeginSpell.wav");
  f.effect.m_duration = std::max(f.effect.m_duration, 70);
  SetRings(f.Layered(kind, texture, paint), {{25, 0, 4.5f, 70, 180, 0, 315},
                                             {22, 90, 5.0f, 57, 180, 0, 315},
                                             {19, 180, 5.5f, 45, 180, 0, 315},
                                             {250, 0, 4.0f, 89, 70}});
}

void SteadyColumn(Fx& f, const char* texture) {
  if (!f.At(0)) return;
  f.effect.m_duration = std::max(f.effect.m_duration, 70);
  SetRings(f.Follow().Layered(kPrimRisingRing, texture, kUnpainted), {{250, 0, 4.0f, 89, 80, kRisesSteadily}});
}

void Cloaking(Fx& f) {
  if (f.At(0)) f.Wave("effect\\assasin_cloaking.wav");
  f.owner.SetArgb(50, -1, -1, -1);
}

CEffectPrim& CirclingSparkle(Fx& f, float radius, int life, float size, const char* sprite) {
  CEffectPrim& p = f.Timed(kPrimOrbitingParticle, life).FadeOverLast(3);
  p.m_radius = radius, p.m_angle = Rand(360), p.m_size = size;
  p.m_matrix.MakeYRotation(Rad(p.m_angle));
  p.m_centerOffset = Transformed({0, 0, radius}, p.m_matrix);
  p.ShowSprite(sprite);
  return p;
}

// It starts somewhere on a ring and flies straight up, or down.
CEffectPrim& FromRing(CEffectPrim& p, const Vec3& point, int pitch = 90) {
  p.m_centerOffset = TurnedAboutY(point, Rand(360));
  p.m_matrix.MakeXRotation(Rad(pitch));
  return p;
}

CEffectPrim& HealingColumn(Fx& f, float radius, float height, float alpha) {
  f.effect.m_duration = 100;
  CEffectPrim& p = f.Lasting(kPrimCone).FadeIn(30, alpha).FadeLastFrames(20).SetTexture("effect\\alpha_down.tga");
  p.m_innerRadius = p.m_outerRadius = radius, p.m_height = height;
  return p;
}

void WhiteHealing(Fx& f) {
  if (f.Follow().At(0)) {
    HealingColumn(f, 4.5f, 35, 90);
    f.Wave("_heal_effect.wav");
  }
  if (f.Every(9) && !IsMinEffect()) CirclingSparkle(f, 3, 50, 0.55f, "이팩트\\particle1").SetSpeed2(-1.2f, 1 / -1.5f);
}

void BlueHealing(Fx& f) {
  if (f.Follow().At(0)) {
    for (int i = 0; i < 3; ++i) HealingColumn(f, 2.5f + i, 15 + 10 * i, 16 << i).SetRgb(32, 176, 232).m_angleSpeed = 5;
    f.Wave("_heal_effect.wav");
  }
  if (f.Every(2)) CirclingSparkle(f, 3, 30, 0.55f, "이팩트\\particle2").SetSpeed2(-1.2f, 1 / -1.5f);
}

void SpreadingRingsAndSparkles(Fx& f) {
  if (f.Every(20)) {
    CEffectPrim& p = f.Lasting(kPrimFlatRing).FadeOverLast(2).SetTexture("EFFECT\\RING_YELLOW.TGA");
    p.m_renderFlags |= kRenderOverlay;
    p.m_radius = 2, p.m_arcAngle = 22.5f, p.m_innerRadius = 10, p.m_pitch = 90;
    p.m_radiusSpeed = 1.25f, p.m_radiusAccel = p.OverLife(-0.5f, p.m_radiusSpeed);
    p.m_alpha = 200;
    p.PitchThenTurn().InitTrail();
  }
  if (!f.Every(2)) return;
  const int wide = Rand(200) / 100;
  CEffectPrim& p = CirclingSparkle(f, 1 + 0.7f * wide, 40, 0.2f, "이팩트\\particle1");
  p.SetSpeed2((60 - Rand(240)) / 100.0f, -0.5f).m_angleSpeed = 3 + 3 * wide;
}

void GrowingColumnAndPillars(Fx& f) {
  if (f.At(0)) {
    CEffectPrim& ring = f.Lasting(kPrimFlatRing).FadeOverLast(3).SetTexture("effect\\ring_yellow.tga");
    ring.m_arcAngle = 22.5f, ring.m_size = 7, ring.m_pitch = 90, ring.m_alpha = 128;
    ring.PitchThenTurn().InitTrail();
    CEffectPrim& p = f.Lasting(kPrimCone).FadeOverLast(3).SetTexture("effect\\alpha_down.tga");
    p.m_innerRadius = p.m_outerRadius = 6, p.m_alpha = 128;
    p.m_heightSpeed = 2, p.m_heightAccel = p.OverLife(1 / -1.5f, p.m_heightSpeed), p.m_heightMax = 50;
  }
  if (!f.Every(IsMinEffect() ? 15 : 5)) return;
  CEffectPrim& p =
      FromRing(f.Timed(kPrimCrossedQuads, 50), {0, 0, Rand(5) + 2.0f}).SetTexture("effect\\alpha_down.tga");
  p.m_speed = 2, p.m_width = 7, p.m_height = 0.25f;
}

void Endure(Fx& f) {
  f.Anchor();
  if (f.At(0)) {
    f.Wave("effect\\EF_Endure.wav");
    CEffectPrim& p = f.Lasting(kPrimDriftingPicture).FadeIn(20).FadeOverLast(3).SetTexture("effect\\endure.tga");
    p.m_flags |= kPictureStopsGrowing, p.m_centerOffset.y = -20;
    p.m_width = p.m_height = 150, p.m_widthSpeed = p.m_heightSpeed = -5;
    p.m_interval = p.m_lifeTime - 35, p.m_widthAccel = p.m_heightAccel = Ratio(5, p.m_interval);
  }
  if (f.frame >= 50) return;
  CEffectPrim& p = f.Timed(kPrimDriftingPicture, 40)
                       .SetSpeed(-4, -1)
                       .FadeIn(20)
                       .FadeOverLast(3)
                       .SetTexture("effect\\alpha_down.tga");
  p.m_angle = p.m_roll = Rand(360);
  p.m_width = (Rand(100) + 60) / 100.0f;
  p.m_height = Rand(20) + 30;
  const int distance = Rand(40) + 100;
  p.m_centerOffset = {distance * Sin(p.m_angle), -distance * Cos(p.m_angle) - 20, 0};
}

void Bubble(Fx& f, int speeds, Draw size, const char* sprite) {
  CEffectPrim& p = FromRing(f.Timed(kPrimSpriteParticle, 40), {0, 0, Rand(6) + 2.0f}).FadeIn(10).FadeOverLast(5);
  p.SetSpeed((Rand(speeds) + 30) / 100.0f, -0.5f).m_rollSpeed = 3;
  p.m_size = size();
  p.ShowSprite(sprite);
}

void Detoxify(Fx& f) {
  if (f.At(0)) f.Wave("effect\\EF_Detoxication.wav");
  if (f.Every(IsMinEffect() ? 15 : 5)) Bubble(f, 30, {50, 40, 100}, "이팩트\\particle2");
}

void EnchantPoison(Fx& f) {
  if (f.At(0)) {
    f.Wave("effect\\assasin_enchantpoison.wav");
    f.Wave("effect\\EF_PoisonAttack.wav");
  }
  if (f.Every(5)) Bubble(f, 30, {50, 40, 100}, "이팩트\\particle3");
}

void SmallPoisonBubbles(Fx& f) {
  if (f.Every(9)) Bubble(f, 30, {50, 40, 170}, "이팩트\\particle3");
}

void Blessing(Fx& f) {
  if (f.Follow().At(0)) {
    f.Wave("effect\\EF_Blessing.wav");
    CEffectPrim& p = f.Lasting(kPrimFlatRing).SetRgb(32, 176, 232).FadeIn(30, 100).FadeLastFrames(30);
    p.m_flags |= kRingFilled, p.m_renderFlags |= kRenderOverlay, p.m_radius = 10, p.m_pitch = 90;
    p.SetTexture("effect\\alpha_down.tga").InitTrail();
  }
  if (f.At({0, 3, 6, 9})) {
    CEffectPrim& p = f.Lasting(kPrimSpriteParticle);
    p.m_frameDelay = 2, p.m_alpha = 200 - 6 * f.frame, p.m_centerOffset = {0, -25, 0};
    p.ShowSprite("이팩트\\축복");
  }
  if (!f.Every(4)) return;
  CEffectPrim& p = FromRing(f.Timed(kPrimSpriteParticle, 80), {0, -25, Rand(7) + 2.0f}, -90).FadeIn(10).FadeOverLast(5);
  p.m_flags |= CEffectPrim::kAlphaPingPong, p.m_size = 0.5f;
  p.SetSpeed((Rand(20) + 20) / 100.0f, -0.5f).ShowSprite("이팩트\\particle6");
}

enum WordWay : int { kWordSinks, kWordRises };

// Streaks go the same way round the owner.
void MovingWord(Fx& f, const char* wave, const char* texture, WordWay way, int state = 0) {
  const bool rises = way == kWordRises;
  f.Anchor();
  if (f.Follow().At(0)) {
    f.Wave(wave);
    CEffectPrim& p = f.Lasting(kPrimDriftingPicture).FadeIn(15, 200).FadeLastFrames(15).SetTexture(texture);
    p.m_width = 40, p.m_band[0].m_state = state;
    if (rises) p.SetSpeed(1.5f, -1.2f).m_height = 20;
    if (!rises) {
      p.SetSpeed(1, -1).m_height = 10;
      p.m_centerOffset.y = -80;
      p.m_angle = 180;
    }
  }
  if (!f.Every(2)) return;
  CEffectPrim& p = FromRing(f.Timed(kPrimCrossedQuads, 50), {0, rises ? 0 : -20.0f, Rand(7) + 2.0f}, rises ? 90 : -90);
  if (rises) p.m_speed = (Rand(50) + 20) / 100.0f;
  if (!rises) p.m_speedAccel = 0.015f;
  p.m_width = (Rand(60) + 30) / 10.0f, p.m_height = 0.18f, p.m_band[0].m_state = state;
  p.FadeIn(20, 200).FadeLastFrames(20).SetTexture("effect\\ac_center2.tga");
}

void HolyWater(Fx& f) {
  if (!f.Follow().At(0)) return;
  f.Wave("effect\\EF_Aqua.wav");
  CEffectPrim& p = f.Lasting(kPrimSpriteParticle);
  p.m_centerOffset.y = -20, p.m_frameDelay = 2, p.m_loop = false;
  p.ShowSprite("이팩트\\성수뜨기");
}

// Four panels that turn with the owner's facing; dress(panel) finishes each.
void PanelBox(Fx& f, float halfWidth, float halfDepth, auto dress) {
  const auto panel = [&](const Vec3& place, int turn, float width) {
    CEffectPrim& p = f.Lasting(kPrimQuad);
    p.m_flags = kQuadUpperHalf | kQuadBreathes, p.m_flipInterval = 50, p.m_heightSpeed = 0.25f;
    p.m_centerOffset = TurnedAboutY(place, f.Heading()), p.m_angle = f.Heading() + turn, p.m_width = width;
    dress(p);
  };
  for (const float side : {1, -1}) {
    panel({0, 0, halfDepth * side}, 90, halfWidth);
    panel({halfWidth * side, 0, 0}, 0, halfDepth);
  }
}

void LowPanels(Fx& f, const char* texture, float half, int fadeFrames) {
  if (!f.At(0)) return;
  f.effect.m_duration = 9999;
  PanelBox(f, half, half, [&](CEffectPrim& p) {
    p.FadeLastFrames(35).SetTexture(texture).m_height = 15;
    p.m_alpha = 180;
    if (fadeFrames > 0) p.FadeIn(fadeFrames, 180);
  });
}

bool GlassWall(Fx& f) {
  if (f.At(0)) {
    f.Wave("effect\\EF_GlassWall.wav");
    PanelBox(f, 3, 2.6f, [](CEffectPrim& p) {
      p.FadeIn(6, 180).FadeLastFrames(6).SetTexture("effect\\ring_blue.tga").m_height = 40;
    });
  }
  f.Str();
  return f.frame != f.effect.m_duration;
}

struct Glimmer {
  const char* sprite;
  float y, size, sizeSpeed, alpha, alphaSpeed;
  int frameDelay;
};

// Those left behind draw a trail round the owner.
CEffectPrim& CirclingGlimmer(Fx& f, int degrees, int life, const Glimmer& glimmer) {
  CEffectPrim& p = f.Timed(kPrimSpriteParticle, life);
  p.m_centerOffset = {15 * Sin(degrees), glimmer.y, -15 * Cos(degrees)};
  p.m_size = glimmer.size, p.m_sizeSpeed = glimmer.sizeSpeed, p.m_frameDelay = glimmer.frameDelay;
  p.m_alpha = glimmer.alpha, p.m_alphaSpeed = glimmer.alphaSpeed;
  p.ShowSprite(glimmer.sprite);
  return p;
}

void CirclingEye(Fx& f, float alpha) {
  f.Follow().Anchor();
  if (f.Every(2))
    CirclingGlimmer(f, -5 * f.frame, 20, {"이팩트\\Sight", -20, 2.5f, -0.1f, alpha, -3, 3}).m_accel.y = 0.1f;
}

void Sight(Fx& f) {
  CirclingEye(f, 150);
  if (f.Every(2)) CirclingGlimmer(f, -5 * f.frame, 20, {"Shadow", 0, 1.5f, -0.06f, 120, -1, 2});
}

void SlowCirclingLight(Fx& f) {
  if (!f.Follow().Every(3)) return;
  const int degrees = Whole(f.frame / 1.3f * -5);
  CirclingGlimmer(f, degrees, 25, {"이팩트\\particle2", -10, 3, -0.1f, 250, -3, 4}).FadeLastFrames(6);
  CirclingGlimmer(f, degrees, 25, {"Shadow", 0, 1.5f, -0.06f, 150, -2.5f, 2}).FadeLastFrames(6);
}

constexpr Paint kPaleBlue{{195, 195, 255}, kMix};

constexpr Script kBlessingScripts[] = {
    {kEffectWhiteHealing, WhiteHealing},
    {8, SpreadingRingsAndSparkles},
    {9, GrowingColumnAndPillars},
    {11, Endure},
    {13, GlassWall},
    {14, BlueHealing},
    {20, EnchantPoison},
    {21, Detoxify},
    {kEffectCirclingFlame, Sight},
    {kEffectSlowCirclingLight, SlowCirclingLight},
    {37, [](Fx& f) { MovingWord(f, "effect\\EF_IncAgility.wav", "effect\\agi_up.bmp", kWordRises, kUngatedState); }},
    {38, [](Fx& f) { MovingWord(f, "effect\\EF_DecAgility.wav", "effect\\slow.bmp", kWordSinks); }},
    {39, HolyWater},
    {42, Blessing},
    {43, [](Fx& f) { MovingWord(f, "effect\\EF_IncAgiDex.wav", "effect\\dex_agi_up.bmp", kWordRises); }},
    {54, [](Fx& f) { CastInCircle(f, "effect\\ring_blue.tga", kPaleBlue); }},
    {55, [](Fx& f) { CastInCircle(f, "effect\\ring_yellow.tga", kRoseGlow); }},
    {56, [](Fx& f) { CastInCircle(f, "effect\\Magic_Green.tga", kUnpainted, kPrimBreathingRing); }},
    {57, [](Fx& f) { CastInCircle(f, "effect\\ring_yellow.tga", kUnpainted); }},
    {59, [](Fx& f) { CastInCircle(f, "effect\\Magic_Violet.tga", kUnpainted, kPrimBreathingRing); }},
    {114, [](Fx& f) { LowPanels(f, "effect\\magic_violet.tga", 5, 6); }},
    {120, Cloaking},
    {125, EnchantPoison},
    {137, [](Fx& f) { LowPanels(f, "effect\\magic_green.tga", 2.5f, 0); }},
    {172, [](Fx& f) { SteadyColumn(f, "effect\\ring_black.tga"); }},
    {173, [](Fx& f) { SteadyColumn(f, "effect\\ring_red.tga"); }},
    {174, [](Fx& f) { SteadyColumn(f, "effect\\ring_blue.tga"); }},
    {175, [](Fx& f) { SteadyColumn(f, "effect\\ring_yellow.tga"); }},
    {176, [](Fx& f) { SteadyColumn(f, "effect\\ring_jadu.tga"); }},
    {177, [](Fx& f) { SteadyColumn(f, "effect\\ring_brown.tga"); }},
    {178, [](Fx& f) { SteadyColumn(f, "effect\\ring_white.tga"); }},
    {179, [](Fx& f) { SteadyColumn(f, "effect\\ring_purple.tga"); }},
    {kEffectFaintCirclingFlame, [](Fx& f) { CirclingEye(f, 50); }},
    {kEffectCloaking, Cloaking},
    {772, SmallPoisonBubbles},
    {kEffectPoisonBubbles, SmallPoisonBubbles},
};

}  // namespace

void PoisonBubblesWithSound(Fx& f) {
  if (f.At({0, 5, 11, 18, 26, 40})) f.Wave("effect\\assasin_enchantpoison.wav");
  if (f.Every(3)) Bubble(f, 50, {20, 20, 100}, "이팩트\\particle3");
}

Scripts GetBlessingScripts() { return kBlessingScripts; }

}  // namespace fx
