// Spells that fly to the launch point or fall on their owner.
#include <cmath>
#include <utility>

#include "base/text.h"
#include "effects/scripts/routines.h"

namespace fx {
namespace {

// It swings out from the straight line, to the side that its roll says.
CEffectPrim& Lob(Fx& f, int roll, float size) {
  const Vec3& target = f.effect.m_launchArg;
  CEffectPrim& p = f.Timed(kPrimCorkscrewParticle, 40).SetSpeed2(3.5f, -2);
  p.m_centerOffset = {0, -10, 0};
  p.m_radius = p.GetDistanceTo(target.x, target.z), p.m_speed = p.OverLife(1, p.m_radius);
  p.TurnTo(target.x, target.z);
  p.m_angle = -p.m_roty;
  p.m_pitchSpeed = -2, p.m_pitchAccel = p.OverLife(-2, p.m_pitchSpeed);
  p.m_matrix.MakeYRotation(Rad(p.m_angle));
  p.m_rollAxis = p.m_orbit = Transformed({0, 0, 1}, p.m_matrix);
  p.m_roll = roll, p.m_size = size;
  return p;
}

// It arrives as its life ends.
CEffectPrim& Throw(Fx& f, int kind, int life, int turn = 0) {
  const Vec3& target = f.effect.m_launchArg;
  CEffectPrim& p = f.Timed(kind, life);
  p.TurnTo(target.x, target.z);
  Wrap(p.m_roty += turn);
  p.m_angle = -p.m_roty;
  Wrap(p.m_roty = 180 - p.m_roty);
  p.m_speed = p.OverLife(-1, p.GetDistanceTo(target.x, target.z));
  p.m_matrix.MakeYRotation(Rad(p.m_angle));
  return p;
}

void WaterBall(Fx& f) {
  if (!f.At(0)) return;
  f.Wave("effect\\wizard_waterball_chulung.wav");
  Lob(f, 0, 0.75f).ShowSprite("이팩트\\Waterball", 12);
}

void ThrownSpears(Fx& f) {
  if (!f.At({0, 4, 8, 12})) return;
  f.Wave("effect\\EF_FireBall.wav");
  CEffectPrim& p = Throw(f, kPrimSpriteParticle, 15);
  p.m_flags |= kParticleRollsWithCamera | kParticleEndsAtTarget, p.m_centerOffset = {0, -15, 0}, p.m_frameDelay = 1;
  if (!f.At(0)) p.m_alpha = 230 - 50 * f.frame / 4;
  f.effect.SetAction(f.effect.Get8DirEx(f.owner.m_roty, true), 1, 1);
  p.ShowSprite("이팩트\\창");
}

void ShockwaveBolt(Fx& f) {
  if (!f.At(0)) return;
  const auto ball = [&](float size) -> CEffectPrim& {
    CEffectPrim& p = Throw(f, kPrimQuad, 20);
    p.m_flags |= kQuadFacesCamera | kQuadHomes, p.m_renderFlags |= kRenderAdd, p.m_width = p.m_height = size,
                                                                               p.m_centerOffset.y = -5;
    return p;
  };
  f.Wave("effect\\hunter_shockwavetrap.wav");
  ball(3.5f).SetTexture("effect\\thunder_center.bmp").m_alpha = 170;
  ball(4.5f).SetTextureSeries("effect\\thunder_ball_%c.bmp", 'a', 6).m_frameDelay = 1;
}

// The effect knows how many hits there are; without them there come so many.
void SoulStrike(Fx& f, const char* sprite, int boltsWithoutHits) {
  struct Fan {
    int bolts, first, step;
  };
  constexpr Fan kFans[] = {{1, 0, 1}, {2, -90, 180}, {3, -90, 90}, {4, -90, 60}, {5, -90, 45}};
  const int count = f.effect.m_repeatCount, bolt = (f.frame + 5) / 11;
  const Fan fan = count >= 1 && count <= 5 ? kFans[count - 1] : Fan{boltsWithoutHits, 1, 1};
  if (!Every(f.frame + 5, 11) || bolt > fan.bolts) return;
  f.Wave("effect\\EF_SoulStrike.wav");
  Lob(f, fan.first + bolt * fan.step, 2.75f).ShowSprite(sprite, 12);
}

CEffectPrim& ThrowFireBall(Fx& f, int turn, float size, Color color, float alpha) {
  CEffectPrim& p = Throw(f, kPrimSpriteParticle, 20, turn).SetRgb(color.red, color.green, color.blue);
  p.m_flags |= kParticleRollsWithCamera | kParticleEndsAtTarget, p.m_centerOffset = {0, -15, 0};
  p.m_size = size, p.m_frameDelay = 1, p.m_alpha = alpha;
  p.ShowSprite("이팩트\\fireball");
  return p;
}

void FireBall(Fx& f) {
  if (f.At({20, 24, 28, 32})) f.Wave("effect\\EF_FireBall.wav");
  if (f.At(20)) ThrowFireBall(f, 0, 1.3f, {}, 254);
  if (f.At({24, 28, 32})) ThrowFireBall(f, 0, 1.3f, {246, 199, 76}, 180 - 50 * (f.frame - 24) / 4);
}

// Three volleys of four.
void FireBallFan(Fx& f, const std::array<Color, 3>& colors, SpriteMode mode) {
  if (f.At(5)) f.WaveAtPlayer("effect\\EF_FireBall.wav");
  const int volley = f.frame / 6, ball = f.frame % 6;
  if (volley > 2 || ball > 3) return;
  ThrowFireBall(f, std::array{0, -5, 5}[volley], 1, colors[volley], (5 - ball) * 40).m_renderFlags = mode;
}

// The arrow of this frame, if there is one, for the caller to dress.
CEffectPrim* FallingArrows(Fx& f, const char* waves, const char* ringTexture) {
  CQrvEffect& effect = f.Follow().effect;
  if (f.At(12)) {
    f.Wave(FormatToString(waves, Rand(3) + 1));
    effect.m_repeatCount = 10 * std::max(effect.m_repeatCount, 0);
  }
  if (std::exchange(effect.m_scriptState, 0)) {
    CEffectPrim& p = f.Timed(kPrimFlatRing, 30).FadeIn(10).FadeLastFrames(10).SetTexture(ringTexture);
    p.m_pitch = 90, p.m_innerRadius = 10;
    p.m_radiusSpeed = 1.2f, p.m_radiusAccel = -2 * p.m_radiusSpeed / (p.m_lifeTime + 40);
    p.InitTrail();
  }
  if (f.frame < 12 || !Every(f.frame - 12, 10) || f.frame - 12 >= effect.m_repeatCount) return nullptr;
  CEffectPrim& p = f.Timed(kPrimCrossedQuads, 70).FadeLastFrames(20);
  const float z = Rand(10) + 15;
  const float x = Rand(10) + 25;
  const float aimZ = Rand(4) - 2;
  const float aimX = Rand(4) - 2;
  p.m_flags = kQuadLands | kQuadReportsPlace, p.m_centerOffset = {x, -60, z}, p.m_speed = -2.75f;
  effect.m_angle = p.m_angle = -GetRotationDeg(x, z, aimX, aimZ);
  effect.m_angle2 = p.m_pitch = GetRotationDeg(-60, std::hypot(x, z), 0, 0);
  return &p.PitchThenTurn();
}

void ColdBolt(Fx& f) {
  CEffectPrim* p = FallingArrows(f, "effect\\EF_IceArrow%d.wav", "effect\\ring_blue.tga");
  if (p) {
    p->SetTexture("effect\\icearrow.tga").m_width = 11.5f;
    p->m_height = 3.8f;
  }
}

void FireBolt(Fx& f) {
  if (CEffectPrim* p = FallingArrows(f, "effect\\EF_FireArrow%d.wav", "effect\\ring_yellow.tga")) {
    p->SetTextureSeries("effect\\불화살%d.tga", 1, 6).m_frameDelay = 1;
    p->m_width = 14, p->m_height = 3.5f;
  }
  if (f.At(0) || !f.Every(4)) return;
  CEffectPrim& p = f.Timed(kPrimSpriteParticle, Rand(24) + 6);
  p.m_angle = f.effect.m_angle - 20 + Rand(40);
  p.m_pitch = f.effect.m_angle2 - 10 + Rand(20);
  p.PitchThenTurn().SetSpeed((Rand(90) + 60) / 100.0f, 1 / -1.5f).m_centerOffset = f.effect.m_launchArg;
  p.m_size = (Rand(30) + 20) / 100.0f, p.m_sizeSpeed = p.OverLife(-1, p.m_size), p.m_fadeOutFrame = 0;
  p.ShowSprite("이팩트\\particle4");
}

void ThunderStormSprite(Fx& f) {
  if (!f.Follow().At(0)) return;
  f.Wave("effect\\EF_ThunderStorm.wav");
  CEffectPrim& p = f.Lasting(kPrimSpriteParticle);
  p.m_renderFlags |= kRenderOverlay, p.m_flags |= CEffectPrim::kLayerColors;
  p.m_centerOffset.y = -4.5f, p.m_frameDelay = 2, p.m_size = 2.5f;
  p.ShowSprite("이팩트\\썬더스톰");
}

// clang-format off
constexpr Script kBoltScripts[] = {
    {15, [](Fx& f) { SoulStrike(f, "이팩트\\particle1", 0); }},
    {24, FireBall},
    {26, ColdBolt},
    {31, FireBolt},
    {80, ThrownSpears},
    {93, ShockwaveBolt},
    {117, WaterBall},
    {451, [](Fx& f) { SoulStrike(f, "이팩트\\particle5", 1); }},
    {kEffectThunderStormSprite, ThunderStormSprite},
    {kEffectColoredFireBalls,
     [](Fx& f) { FireBallFan(f, {{{155, 155, 255}, {155, 255, 155}, {255, 155, 155}}}, kSpriteTranslucent); }},
    {891, [](Fx& f) { FireBallFan(f, {{{55, 55, 255}, {30, 30, 255}, {5, 5, 255}}}, kSpriteAdditive); }},
    {kEffectBlueFireBalls,
     [](Fx& f) { FireBallFan(f, {{{155, 155, 255}, {130, 130, 255}, {105, 105, 255}}}, kSpriteAdditive); }},
};
// clang-format on

}  // namespace

Scripts GetBoltScripts() { return kBoltScripts; }

}  // namespace fx
