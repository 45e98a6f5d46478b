// Coins, smoke, torches, sand, ripples and snow.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

bool CoinSpray(Fx& f) {
  f.Str();
  for (int i = 0; i < 5 && f.At(20) && !IsMinEffect(); ++i) {
    CEffectPrim& p = f.Timed(kPrimBouncingParticle, Rand(30) + 40).FadeOverLast(3);
    p.m_angle = 30 * Rand(12);
    p.m_matrix.MakeYRotation(Rad(p.m_angle));
    p.m_centerOffset = Transformed({0, -10, Rand(2) + 2.0f}, p.m_matrix);
    p.SetSpeed((Rand(50) + 50) / 100.0f, 1 / -3.5f).SetSpeed2(-(Rand(100) + 50) / 25.0f, -4);
    p.m_size = 2, p.m_bounceSound = 1, p.m_frameDelay = 1;
    p.ShowSprite("이팩트\\동전", 2);
  }
  return f.frame < 100;
}

void ChimneySmoke(Fx& f) {
  if (!f.Follow().At(0)) return;
  for (int left = Rand(4) + 1; left > 0; --left) {
    CEffectPrim& p = f.Lasting(kPrimSpriteParticle).FadeOverLast(3);
    p.m_matrix.MakeXRotation(Rad(Rand(30) + 75));
    p.m_matrix.RotateY(Rad(Rand(360)));
    p.m_centerOffset.y = -9, p.m_rollSpeed = 0.75f, p.m_speed = (Rand(3) + 3) / 10.0f, p.m_size = 1.5f;
    p.ShowSprite("이팩트\\굴뚝연기");
  }
}

void BlowingSand(Fx& f) {
  f.Anchor();
  if (!f.Every(2) || f.frame >= 60) return;
  CEffectPrim& p =
      f.Timed(kPrimDriftingPicture, f.effect.m_duration - Rand(100)).FadeOverLast(3).SetTexture("effect\\sand1.bmp");
  p.m_flags = kPictureMeanders;
  p.m_speed = (Rand(300) + 260) / 100.0f;
  p.m_angle = Rand(15) + 130;
  p.m_width = p.m_height = 30, p.m_centerOffset = {Rand(640) - 500.0f, Rand(50) - 240.0f, 0};
  p.m_interval = Rand(10) + 10, p.m_alpha = 128;
}

// The map gives its size and its pace.
CEffectPrim& PlacedSprite(Fx& f, int life) {
  const auto [size, cycle, third, fourth] = f.effect.m_makerParam;
  CEffectPrim& p = f.Timed(kPrimSpriteParticle, life);
  p.m_flags |= CEffectPrim::kLayerColors, p.m_centerOffset.y = -10;
  p.m_size = size > 0 ? size : 1, p.m_frameDelay = std::max(Whole(cycle), 1);
  return p;
}

void TorchFlame(Fx& f) {
  if (f.Follow().At(0)) PlacedSprite(f, f.effect.m_duration).ShowSprite("이팩트\\torch_01");
}

void FestiveLight(Fx& f) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = PlacedSprite(f, 125).SetSprite("이팩트\\크리스마스");
  const int choice = Rand(10);
  p.m_size = choice % 3 == 1 ? 0.01f : 1;
  p.SetAction(choice / 2, 1, 1);
  p.InitTrail();
}

void PondWater(Fx& f) {
  for (int degrees = 22; degrees < 360 && f.At(0); degrees += 45) {
    CEffectPrim& p = f.Timed(kPrimQuad, 130).SetTexture("effect\\pond_water.bmp");
    p.m_matrix.MakeYRotation(Rad(degrees));
    p.m_angle = degrees + 90;
    p.m_flags = kQuadScrolls, p.m_centerOffset = Transformed({0, -2, 12.2f}, p.m_matrix);
    p.m_alpha = 120, p.m_width = 5, p.m_height = 2.7f;
  }
  for (int degrees = 22; degrees < 360 && f.Every(10); degrees += 45) {
    CEffectPrim& p = f.Timed(kPrimQuad, 30).SetTexture("effect\\alpha_down.tga");
    p.m_matrix.MakeYRotation(Rad(degrees));
    p.m_centerOffset = Transformed({0, 0, 13.8f}, p.m_matrix);
    p.m_roll = 90, p.m_angle = degrees + 90;
    p.m_alpha = 100, p.m_fadeOutFrame = 0, p.m_width = 5.5f, p.m_height = 1;
  }
  if (!f.Every(20)) return;
  CEffectPrim& p = f.Timed(kPrimFlatRing, 25).SetTexture("effect\\alpha_center.tga");
  p.m_radius = 13, p.m_arcAngle = 10, p.m_innerRadius = 1.25f, p.m_pitch = 90;
  p.m_radiusSpeed = 0.25f, p.m_radiusAccel = p.OverLife(-1, p.m_radiusSpeed);
  p.m_alpha = 100, p.m_fadeOutFrame = 0;
  p.PitchThenTurn().InitTrail();
}

void Snowfall(Fx& f) {
  const Vec3 middle = f.effect.m_pos = GetPlayerPos();
  for (int i = 0; i < 2 && f.effect.m_duration - f.frame > 160; ++i) {
    CEffectPrim& p = f.Timed(kPrimLooseParticle, 320).FadeIn(10).FadeOverLast(5);
    const int degrees = Rand(360);
    p.m_center = middle;
    p.m_centerOffset = TurnedAboutY({0, GetGroundHeight(middle.x, middle.z) - 100, Rand(300) - 300.0f}, degrees);
    p.m_matrix.MakeXRotation(Rad(90));
    p.m_speed = -0.5f, p.m_size = (Rand(15) + 25) / 50.0f;
    p.ShowSprite("이팩트\\ef_snow");
  }
}

constexpr Script kSceneryScripts[] = {
    {10, CoinSpray}, {44, ChimneySmoke},      {46, BlowingSand},   {47, TorchFlame},
    {48, PondWater}, {kEffectSnow, Snowfall}, {165, FestiveLight},
};

}  // namespace

Scripts GetSceneryScripts() { return kSceneryScripts; }

}  // namespace fx
