// Sprites, spikes and blades that move along a path.
#include "base/text.h"
#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"

namespace fx {
namespace {

bool StepLooseParticle(CEffectPrim& p) {
  MoveParticle(p);
  p.m_pos = p.m_center + p.m_centerOffset + p.m_offset;
  RollWithCamera(p);
  return SpriteTail(p);
}

bool StepBouncingParticle(CEffectPrim& p) {
  CenterOnMaster(p);
  p.m_speed = std::max(p.m_speed + p.m_speedAccel, 0.0f);
  p.m_speed2 += p.m_speed2Accel;
  p.m_velocity = Forward(p, p.m_speed);
  p.m_offset.Add({p.m_velocity.x, p.m_speed2, p.m_velocity.z});
  p.m_pos = p.m_center + p.m_offset;
  p.m_size += p.m_sizeSpeed;
  if (p.m_speed2 > 0 && GetGroundHeight(p.m_pos.x, p.m_pos.z) < p.m_pos.y) {
    p.m_speed2 /= -1.5f;
    if (p.m_bounceSound == 1) p.PlayWaveHere(FormatToString("effect\\EF_Coin%d.wav", Rand(3) + 1));
  }
  return SpriteTail(p);
}

bool StepOrbitingParticle(CEffectPrim& p) {
  Accelerate(p.m_radius, p.m_radiusSpeed, p.m_radiusAccel);
  Accelerate(p.m_angle, p.m_angleSpeed, p.m_angleAccel);
  Accelerate(p.m_centerOffset.y, p.m_speed2, p.m_speed2Accel);
  CenterOnMaster(p);
  p.m_roll += p.m_rollSpeed;
  if (p.m_frame == p.m_changeFrame) {
    p.m_speed2 = p.m_changeValue1;
    p.m_speed2Accel = p.m_changeValue2;
  }
  if (p.m_useRadiusKeys && p.IsKeyDue()) {
    p.m_radiusSpeed = p.m_keyValues[p.m_keyIndex];
    p.m_radiusAccel = p.m_keyValues2[p.m_keyIndex++];
  }
  p.m_matrix.MakeYRotation(Rad(p.m_angle));
  p.m_offset = Forward(p, p.m_radius);
  p.m_pos = p.m_center + p.m_offset;
  p.m_size += p.m_sizeSpeed;
  p.m_pitch += p.m_pitchSpeed;
  return SpriteTail(p);
}

// Its pitch is its distance from the axis.
void StepCorkscrewParticle(CEffectPrim& p) {
  CenterOnMaster(p);
  p.m_speed += p.m_speedAccel;
  p.m_pitch += p.m_pitchSpeed;
  p.m_pitchSpeed += p.m_pitchAccel;
  p.m_speed2 += p.m_speed2Accel;
  p.m_velocity = Forward(p, p.m_speed - p.m_speed2);
  p.m_matrix2.MakeAxisRotation(p.m_rollAxis, Rad(p.m_roll));
  p.m_orbit = Transformed({0, p.m_pitch, 0}, p.m_matrix2);
  p.m_size += p.m_sizeSpeed;
  p.m_offset = p.m_offset - p.m_velocity;
  p.m_pos = p.m_orbit + p.m_center + p.m_offset;
  SpriteTail(p);
}

void StepPyramid(CEffectPrim& p) {
  CenterOnMaster(p);
  if (p.m_frame == p.m_changeFrame) {
    p.m_speed = p.m_changeValue1;
    p.m_speedAccel = p.m_changeValue2;
  }
  p.m_speed += p.m_speedAccel;
  p.m_velocity = Forward(p, p.m_speed);
  p.m_offset.Add(p.m_velocity);
  p.m_pos = p.m_center + p.m_offset;
  if (p.m_flags & kPyramidStops && p.m_frame == p.m_interval) p.m_speed = p.m_speedAccel = 0;
  if (!(p.m_flags & kPyramidWithdraws)) return p.UpdateAlpha();
  if (p.m_lifeTime == p.m_frame + 30) {
    p.m_speed = p.m_changeVelocity.y;
    p.m_speedAccel = p.m_changeAccel.y;
  }
}

void StepBlade(CEffectPrim& p) {
  CenterOnMaster(p);
  const auto edge = [&](float degrees, float y) {
    return p.m_center + Vec3{Sin(degrees) * p.m_radius, y, -Cos(degrees) * p.m_radius};
  };
  const float next = p.m_angle + p.m_angleSpeed;
  p.m_corner = {edge(p.m_angle, 0), edge(next, p.m_heightSpeed), edge(p.m_angle, -p.m_size),
                edge(next, p.m_heightSpeed - p.m_size)};
  p.UpdateAlpha();
  p.ShiftTrail();
  p.m_angle = next;
  p.m_centerOffset.y += p.m_heightSpeed;
}

void DrawRibbon(CEffectPrim& p, PrimPen& pen) {
  for (const PrimTrail& record : p.m_trail) {
    pen.AddStrip(record.m_corner, {1, 0, 0, 1}, record.m_argb, p.GetTexture(0), kRenderBlend);
  }
}

void StepStreak(CEffectPrim& p) { p.m_pos.y += 5; }

void DrawStreak(CEffectPrim& p, PrimPen& pen) {
  TLVertex beside = pen.Project(p.m_pos, 0x9BFFFFFF, 0, 0);
  beside.x += 1;
  pen.AddFace(pen.Project(p.m_pos, 0x9CFFFFFF, 0, 0), beside, pen.Project(p.m_pos + Vec3{0, -10, 0}, 0x9BFFFFFF, 0, 0),
              nullptr, kAdd, kRenderBlend | kRenderEffect);
}

void StepFallingSprite(CEffectPrim& p) {
  Follow(p);
  if (PrimBand& b = p.m_band[0]; b.m_state == 1) {
    Vec3& point = b.m_point[2];
    const bool isWide = b.m_segDone[kStyleSlot] == kCherryPetal;
    point.x += WanderPair(b, 0, 3, 2) * (isWide ? 0.24f : 0.12f);
    point.z += WanderPair(b, 1, 3, 2) * (isWide ? 0.3f : 0.15f);
    point.y += b.m_radius;
    if (p.m_pos.y < point.y) point = {Rand(300) + p.m_pos.x - 150, p.m_pos.y - 200, Rand(300) + p.m_pos.z - 150};
    p.m_offset = point;
  }
  p.m_pos = p.m_offset;
  RollWithCamera(p);
  SpriteTail(p);
}

constexpr PrimKind kFlyingKinds[] = {
    {kPrimSpriteParticle, StepSpriteParticle, DrawTrailSprites},
    {kPrimBouncingParticle, StepBouncingParticle, DrawTrailSprites},
    {kPrimOrbitingParticle, StepOrbitingParticle, DrawTrailSprites},
    {kPrimCorkscrewParticle, StepCorkscrewParticle, DrawTrailSprites},
    {kPrimPyramid, StepPyramid, DrawPyramid},
    {kPrimBlade, StepBlade, DrawRibbon},
    {kPrimOtherBlade, StepBlade, DrawRibbon},
    {17, {}},
    {kPrimStreak, StepStreak, DrawStreak},
    {kPrimLooseParticle, StepLooseParticle, DrawTrailSprites},
    {kPrimFallingSprite, StepFallingSprite, DrawTrailSprites},
};

}  // namespace

void MoveParticle(CEffectPrim& p) {
  if (p.m_frame == p.m_changeFrame) {
    p.m_velocity = p.m_changeVelocity;
    p.m_accel = p.m_changeAccel;
  }
  p.m_speed += p.m_speedAccel;
  p.m_sizeSpeed += p.m_sizeAccel;
  if (p.m_flags & (kParticleFreeFlight | kParticleStartsAtOnce) || p.m_frame > p.m_moveStartFrame) {
    p.m_velocity = p.m_flags & kParticleFreeFlight ? p.m_velocity + p.m_accel : Forward(p, p.m_speed);
    p.m_offset.Add(p.m_velocity);
    p.m_roll += p.m_rollSpeed;
    p.m_size += p.m_sizeSpeed;
  }
  if (p.m_flags & kParticleWobbles) {
    if (Every(p.m_frame, p.m_interval)) {
      p.m_interval = Rand(8) + 12;
      p.m_orbit.x = (Rand(5) + 5) / 100.0f;
      if (Rand(2) == 0) p.m_orbit.x = -p.m_orbit.x;
    }
    p.m_offset.x += p.m_orbit.x;
  }
  if (p.m_flags & kParticleDarts && Every(p.m_frame, p.m_interval)) {
    p.m_speed = (Rand(35) + 15) / 100.0f;
    p.m_angle += Rand(80) - 40;
    p.m_pitch += Rand(80) - 40;
    p.TurnThenPitch();
    p.m_interval = Rand(10) + 5;
  }
  if (p.m_flags & kParticleVeers && Every(p.m_frame, p.m_interval)) {
    p.m_angle += Rand(10) - 5;
    p.m_pitch += Rand(10) - 5;
    p.PitchThenTurn();
    p.m_interval = Rand(15) + 5;
  }
}

bool StepSpriteParticle(CEffectPrim& p) {
  CenterOnMaster(p);
  MoveParticle(p);
  p.m_pos = p.m_center + p.m_offset;
  if (p.m_flags & kParticleEndsAtTarget && IsAtTarget(p)) return false;
  RollWithCamera(p);
  return SpriteTail(p);
}

bool IsAtTarget(const CEffectPrim& p) {
  return p.GetDistanceTo(p.m_master->m_launchArg.x, p.m_master->m_launchArg.z) <= 3;
}

void RollWithCamera(CEffectPrim& p) {
  if (p.m_flags & kParticleRollsWithCamera) p.m_roll = p.m_roty - GetCameraLongitude();
}

void DrawPyramid(CEffectPrim& p, PrimPen& pen) {
  const bool flickers = p.m_flags & kPyramidFlickers;
  if (flickers) p.m_argb = Pack(255, {40 + Rand(11), 40 + Rand(11), 255});
  const auto vertex = [&](const Vec3& local, float u, float v) {
    return pen.Project(Transformed(local, p.m_matrix2) + p.m_pos, p.m_argb, u, v);
  };
  const float s = p.m_size;
  const Corners base{{{s, s, 0}, {-s, s, 0}, {-s, -s, 0}, {s, -s, 0}}};
  for (int i = 0; i < 4; ++i) {
    pen.AddFace(vertex(base[i], 0, 1), vertex({0, 0, p.m_height}, 0.5f, 0), vertex(base[(i + 1) % 4], 1, 1),
                p.GetTexture(0), kAdd, flickers ? kRenderBlend | kRenderEffect : kRenderBlend);
  }
}

PrimKinds GetFlyingKinds() { return kFlyingKinds; }

}  // namespace fx
