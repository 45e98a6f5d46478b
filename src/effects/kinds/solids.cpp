// Flat rings, cones, domes and quads that grow and turn.
#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"

namespace fx {
namespace {

void StepFlatRing(CEffectPrim& p) {
  CenterOnMaster(p);
  if (p.m_frame == p.m_changeFrame) {
    p.m_radiusAccel = p.m_changeValue2;
    p.m_radiusSpeed = p.m_changeValue1;
  }
  p.m_speed += p.m_speedAccel;
  Accelerate(p.m_angle, p.m_angleSpeed, p.m_angleAccel);
  Accelerate(p.m_radius, p.m_radiusSpeed, p.m_radiusAccel);
  Accelerate(p.m_innerRadius, p.m_innerRadiusSpeed, p.m_innerRadiusAccel);
  p.PitchThenTurn();
  p.m_velocity = Forward(p, p.m_speed);
  p.m_offset.Add(p.m_velocity);
  p.m_pos = p.m_center + p.m_offset;
  p.m_size = p.m_flags & kRingFilled ? p.m_radius : std::min(p.m_innerRadius, p.m_radius);
  p.UpdateAlpha();
  p.ShiftTrail();
}

void DrawFlatRings(CEffectPrim& p, PrimPen& pen) {
  for (const PrimTrail& record : p.m_trail) {
    const float outer = record.m_radius, inner = outer - p.m_size;
    const auto point = [&](float radius, float degrees) {
      return Transformed({radius * Cos(degrees), radius * Sin(degrees), 0}, p.m_matrix) + record.m_pos;
    };
    EachSegment(p.m_arcAngle, [&](float from, float to, float u) {
      pen.AddStrip({point(inner, from), point(inner, to), point(outer, from), point(outer, to)}, {1, 0, u, u + 0.25f},
                   record.m_argb, p.GetTexture(0), p.m_renderFlags);
    });
  }
}

void MoveCone(CEffectPrim& p) {
  CenterOnMaster(p);
  p.m_speed += p.m_speedAccel;
  p.PitchThenTurn();
  p.m_velocity = Transformed({0, -p.m_speed, 0}, p.m_matrix);
  p.m_offset.Add(p.m_velocity);
  p.m_pos = p.m_center + p.m_offset;
  p.m_angle += p.m_angleSpeed;
  Accelerate(p.m_outerRadius, p.m_outerRadiusSpeed, p.m_outerRadiusAccel);
  Accelerate(p.m_innerRadius, p.m_innerRadiusSpeed, p.m_innerRadiusAccel);
  Accelerate(p.m_height, p.m_heightSpeed, p.m_heightAccel);
  p.m_height = std::min(p.m_height, p.m_heightMax);
  if (p.m_flags & kConeCloses && p.m_frame == p.m_fadeOutFrame) {
    p.m_outerRadiusSpeed = -Ratio(p.m_outerRadius, p.m_lifeTime - p.m_frame + 1);
  }
  p.UpdateAlpha();
  p.AdvanceTexFrame();
}

void StepCone(CEffectPrim& p) {
  Accelerate(p.m_angle, p.m_angleSpeed, p.m_angleAccel);
  Accelerate(p.m_pitch, p.m_pitchSpeed, p.m_pitchAccel);
  MoveCone(p);
}

void DrawCone(CEffectPrim& p, PrimPen& pen) {
  const auto project = [&](const Vec3& point, float u, float v) {
    return pen.Project(Transformed(point, p.m_matrix) + p.m_pos, p.m_argb, u, v);
  };
  const auto foot = [&](float degrees, float u) { return project(Around(Whole(degrees), p.m_innerRadius), u, 1); };
  const auto head = [&](float degrees, float u) {
    return project(Around(Whole(degrees), p.m_outerRadius, -p.m_height), u, 0);
  };
  CTexture* texture = p.GetTexture(p.m_curMotion);
  EachSegment(p.m_arcAngle, [&](float from, float to, float u) {
    const TLVertex above = head(from, u), next = foot(to, u + 0.25f);
    pen.AddFace(foot(from, u), above, next, texture, kAdd, kRenderBlend);
    pen.AddFace(next, above, head(to, u + 0.25f), texture, kAdd, kRenderBlend);
  });
}

void StepDome(CEffectPrim& p) {
  CenterOnMaster(p);
  p.m_pos = p.m_center;
  Accelerate(p.m_radius, p.m_radiusSpeed, p.m_radiusAccel);
  p.m_angle += p.m_angleSpeed;
  p.UpdateAlpha();
}

void DrawDome(CEffectPrim& p, PrimPen& pen) {
  const auto point = [&](float longitude, float latitude) {
    return p.m_pos + Around(Whole(longitude), p.m_radius * Cos(latitude), -p.m_radius * Sin(latitude));
  };
  const float step = p.m_arcAngle;
  for (float low = 0; step >= 1 && low <= 90 - step; low += step) {
    const float high = low + step;
    EachSegment(step, [&](float from, float to, float) {
      pen.AddStrip({point(from, low), point(to, low), point(from, high), point(to, high)},
                   {low / 180, high / 180, from / 360, to / 360}, p.m_argb, p.GetTexture(0), kRenderBlend);
    });
  }
}

void TakeVectorIfSet(Vec3& vector, const Vec3& change) {
  TakeIfSet(vector.x, change.x);
  TakeIfSet(vector.y, change.y);
  TakeIfSet(vector.z, change.z);
}

void OrientQuad(CEffectPrim& p) {
  Matrix& matrix = p.m_matrix2;
  if (p.m_flags & kQuadLeansWithCamera) {
    matrix.MakeZRotation(Rad(GetCameraLatitude()));
    return matrix.RotateY(Rad(p.m_roty));
  }
  if (p.m_flags & kQuadFacesCamera) {
    p.m_angle = GetCameraLongitude() + 90;
    p.m_roll = GetCameraLatitude();
    matrix.MakeXRotation(Rad(p.m_pitch));
    matrix.RotateZ(Rad(p.m_roll));
  } else {
    matrix.MakeZRotation(Rad(p.m_roll));
    matrix.RotateX(Rad(p.m_pitch));
  }
  matrix.RotateY(Rad(p.m_angle));
}

// A colour rests for its delay while one of its channels is full.
void CycleColor(CEffectPrim& p) {
  const bool isFull = p.m_red == 254 || p.m_green == 254 || p.m_blue == 254;
  const bool waits = isFull && p.m_colorStepDelay != 0 && ++p.m_colorStepCount != p.m_colorStepDelay;
  if (isFull && !waits) p.m_colorStepCount = 0;
  const auto step = [waits](int& channel, int speed) {
    if (!waits) channel += speed;
    channel = channel > 254 ? 0 : channel < 0 ? 254 : channel;
  };
  step(p.m_red, p.m_redSpeed);
  step(p.m_green, p.m_greenSpeed);
  step(p.m_blue, p.m_blueSpeed);
}

// False: it has arrived, or its pictures are over.
bool MoveQuad(CEffectPrim& p, const Vec3& center) {
  p.m_velocity.Add(p.m_accel);
  p.m_widthSpeed += p.m_widthAccel;
  p.m_heightSpeed += p.m_heightAccel;
  p.m_angleSpeed += p.m_angleAccel;
  p.m_pitchSpeed += p.m_pitchAccel;
  p.m_speed += p.m_speedAccel;
  if ((p.m_flags & (kQuadFreeVelocity | kQuadHomes)) != kQuadFreeVelocity) p.m_velocity = Forward(p, p.m_speed);
  p.m_offset.Add(p.m_velocity);
  if (p.m_flags & kQuadHomes) {
    if (IsAtTarget(p)) {
      p.m_arrived = 1;
      return false;
    }
    p.m_angle = p.m_roty;
  }
  p.m_pos = center + p.m_offset;
  p.m_width += p.m_widthSpeed;
  p.m_height += p.m_heightSpeed;
  p.m_angle += p.m_angleSpeed;
  p.m_pitch += p.m_pitchSpeed;
  if (p.m_height > p.m_heightMax) p.m_heightSpeed = p.m_heightAccel = 0;
  OrientQuad(p);
  if (p.m_flags & kQuadScrolls) {
    p.m_texV0 = p.m_interval / 10.0f;
    p.m_texV1 = p.m_texV0 + 1;
    p.m_interval = (p.m_interval + 1) % 10;
  }
  if (p.m_flags & kQuadReportsPlace) p.m_master->m_launchArg = p.m_centerOffset + p.m_offset;
  if (p.m_flags & kQuadLands && GetGroundHeight(p.m_pos.x, p.m_pos.z) < p.m_pos.y) {
    p.m_flags &= ~kQuadLands;
    p.m_speed = 0;
    p.m_frame = p.m_lifeTime - 25;
    p.m_master->m_scriptState = 1;
  }
  if (p.m_flags & kQuadBreathes && Every(p.m_frame, p.m_flipInterval)) p.m_heightSpeed = -p.m_heightSpeed;
  if (p.m_flags & kQuadCyclesColors) {
    CycleColor(p);
  } else {
    DriftColor(p);
  }
  p.UpdateAlpha();
  return p.AdvanceTexFrame();
}

void StepQuad(CEffectPrim& p) {
  CenterOnMaster(p);
  if (p.m_frame == p.m_changeFrame) {
    constexpr float kNone = CEffectPrim::kNotSet;
    p.m_changed = 1;
    TakeChangeValues(p);
    TakeVectorIfSet(p.m_velocity, p.m_changeVelocity);
    p.m_changeValue1 = p.m_changeValue2 = p.m_changeValue3 = kNone;
    p.m_changeValue4 = p.m_changeValue5 = p.m_changeValue6 = kNone;
    p.m_changeVelocity = p.m_changeAccel = {kNone, kNone, kNone};
  }
  MoveQuad(p, p.m_center);
}

bool StepLooseQuad(CEffectPrim& p) {
  if (p.m_frame == p.m_changeFrame) {
    TakeChangeValues(p);
    TakeVectorIfSet(p.m_velocity, p.m_changeVelocity);
    TakeVectorIfSet(p.m_accel, p.m_changeAccel);
  }
  return MoveQuad(p, p.m_center + p.m_centerOffset);
}

Corners Placed(Corners corners, const Matrix& matrix, const Vec3& place) {
  for (Vec3& corner : corners) corner = Transformed(corner, matrix) + place;
  return corners;
}

void DrawQuad(CEffectPrim& p, PrimPen& pen) {
  const float w = p.m_width, top = p.m_flags & kQuadOnFoot ? -2 * p.m_height : -p.m_height;
  const float bottom = p.m_flags & (kQuadOnFoot | kQuadUpperHalf) ? 0 : p.m_height;
  pen.AddStrip(Placed({{{0, top, w}, {0, top, -w}, {0, bottom, w}, {0, bottom, -w}}}, p.m_matrix2, p.m_pos),
               {p.m_texV0, p.m_texV1}, p.m_argb, p.GetTexture(p.m_curMotion), p.m_renderFlags);
}

void DrawCrossedQuads(CEffectPrim& p, PrimPen& pen) {
  const float w = p.m_width, h = p.m_height;
  for (const Corners& at : {Corners{{{-h, 0, w}, {-h, 0, -w}, {h, 0, w}, {h, 0, -w}}},
                            Corners{{{0, -h, w}, {0, -h, -w}, {0, h, w}, {0, h, -w}}}}) {
    pen.AddStrip(Placed(at, p.m_matrix, p.m_pos), {}, p.m_argb, p.GetTexture(p.m_curMotion), kRenderBlend);
  }
}

void DrawScreenAlignedQuad(CEffectPrim& p, PrimPen& pen) {
  const SpritePlace place(p.m_pos, 1, pen.GetView());
  if (!(place.oow > 0)) return;
  const auto corner = [&](float u, float v) {
    return TLVertex{.x = place.x + u * p.m_width * place.scale,
                    .y = place.y - v * p.m_height * place.scale,
                    .z = 0.8f,
                    .rhw = 1,
                    .color = p.m_argb,
                    .u = u,
                    .v = v};
  };
  pen.AddFace(corner(0, 0), corner(1, 0), corner(0, 1), p.GetTexture(p.m_curMotion));
  pen.AddFace(corner(1, 0), corner(0, 1), corner(1, 1), p.GetTexture(p.m_curMotion));
}

constexpr PrimKind kSolidKinds[] = {
    {kPrimFlatRing, StepFlatRing, DrawFlatRings},
    {kPrimCone, StepCone, DrawCone},
    {kPrimDome, StepDome, DrawDome},
    {kPrimQuad, StepQuad, DrawQuad},
    {kPrimCrossedQuads, StepQuad, DrawCrossedQuads},
    {kPrimMovingCone, MoveCone},
    {kPrimLooseQuad, StepLooseQuad, DrawScreenAlignedQuad},
};

}  // namespace

PrimKinds GetSolidKinds() { return kSolidKinds; }

}  // namespace fx
