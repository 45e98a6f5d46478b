// What flies to a point or after an actor.
#include <cmath>

#include "actors/pc/player.h"
#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"
#include "world/world.h"

namespace fx {
namespace {

constexpr int kStateSlot = 1;        // in m_segDone
constexpr int kFlybyAlphaSlot = 13;  // in m_segHeight

void StepFlybySquare(CEffectPrim& p) {
  constexpr int kHitEffect = 506;
  FaceCamera(p);
  Started(p, [](PrimBand& b) {
    float& alpha = b.m_segHeight[kFlybyAlphaSlot];
    if (b.m_frame <= 10) alpha += 20;
    if (b.m_frame > 170) alpha = std::max(alpha - 5, 0.0f);
    b.m_point[1].x = std::min(b.m_point[1].x + b.m_frame / 10.0f / 3, 359.0f);
    const int phase = Whole(b.m_point[1].x);
    b.m_point[2] = {phase / 6.0f - 30, -20 * Sin(phase) - 40, 0};
  });
  Vec3 sum;
  Live(p, [&](PrimBand& b) {
    sum += Around(p.m_band[0].m_viewAngle, b.m_point[2].x, b.m_point[2].y);
    CGameActor* target = b.m_frame < 180 ? FindEffectActor(p.m_targetId) : nullptr;
    if (CQrvEffect* hit = target ? target->LaunchEffect(kHitEffect) : nullptr) hit->SetPoint(sum);
  });
}

void DrawFlybySquare(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    const Vec3 offset = Around(p.m_band[0].m_viewAngle, b.m_point[2].x, b.m_point[2].y);
    pen.AddQuad({.alpha = Whole(b.m_segHeight[kFlybyAlphaSlot]),
                 .at = Moved(Facing(p, Disc(b.m_ringRadius, 45)), offset),
                 .color = {125, 125, 255}});
  });
}

void StepRunningHead(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1) return;
  if (Every(++b.m_frame, 3)) Lag(p, b.m_frame, 150);
  Wrap(b.m_arc -= 15);
  Fade(b, {{kStart, 5, +45, 255}, {15, kEnd, -10}});
  Fly(b.m_point[0], b.m_startAngle, b.m_segHeight[kSpeedSlot]);
}

void StepBurstingPyramid(CEffectPrim& p) {
  CenterOnMaster(p);
  if (p.m_frame == 550 || (p.m_frame < 550 && p.m_frame % 6 == 2)) {
    p.m_speed = p.m_changeValue1, p.m_speedAccel = p.m_changeValue2;
  }
  if (p.m_frame < 550 && p.m_frame % 6 == 5) {
    p.m_speed = 1.18f;
    p.m_speedAccel = 0.01f;
  }
  p.m_speed += p.m_speedAccel;
  p.m_velocity = Forward(p, p.m_speed);
  p.m_offset += p.m_velocity;
  p.m_pos = p.m_center + p.m_offset;
  p.UpdateAlpha();
}

// Every third tick its copies move up.
void FlyWithCopies(CEffectPrim& p, PrimBand& head) {
  Fly(head.m_point[0], head.m_startAngle, head.m_segHeight[kSpeedSlot]);
  for (int index = 3; index > 0 && Every(head.m_frame, 3); --index) {
    PrimBand &copy = p.m_band[index], &ahead = p.m_band[index - 1];
    copy.m_point[0] = ahead.m_point[0], copy.m_tilt = ahead.m_tilt, copy.m_alpha = Whole(0.8f * ahead.m_alpha);
  }
}

template <int kGain, int kMost, int kLoss>
void StepHasteningHead(CEffectPrim& p) {
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1 || ++b.m_frame <= 0) return;
  Wrap(b.m_tilt += 30);
  if (b.m_frame == 1) b.m_startAngle = Aim(p.m_pos, p.m_offset);
  if (b.m_frame > 1) b.m_segHeight[kSpeedSlot] *= b.m_frame > 10 ? 1.04f : 1.02f;
  Fade(b, {{2, 10, kGain, kMost}});
  if (b.m_frame > 10) DimOut(b, kLoss);
  FlyWithCopies(p, b);
}

void DrawUprightBlades(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const Corners at = Moved(Upright(Disc(b.m_ringRadius, b.m_tilt + 90), b.m_startAngle), b.m_point[0]);
    pen.AddQuad({.alpha = b.m_alpha, .at = at, .color = {80, 255, 80}, .isWorld = true});
  });
}

// It is seen only by what it leaves behind.
void StepLaunchingHead(CEffectPrim& p) {
  constexpr int kStepEffect = 552, kTrailEffect = 556;
  Started(p, [&](PrimBand& b) {
    if (b.m_frame == 1) b.m_startAngle = Aim(p.m_pos, p.m_offset);
    Fly(b.m_point[0], b.m_startAngle, b.m_segHeight[kSpeedSlot]);
  });
  const PrimBand& b = p.m_band[0];
  CPlayer* player = CWorld::GetInstance()->m_player;
  if (b.m_state != 1 || !player) return;
  if (b.m_segDone[kStyleSlot] == kRingWake && Every(b.m_frame, 8)) {
    const Vec3 countAndSide{1.0f * b.m_frame, Every(b.m_frame, 16) ? 0.0f : 1.0f, 0};
    if (CQrvEffect* step = player->LaunchEffect(kStepEffect)) {
      step->OnMsg(nullptr, EM_SET_POINT, ToMsgArg(&b.m_point[0]), ToMsgArg(&countAndSide));
    }
  }
  if (CQrvEffect* trail = b.m_segDone[kStyleSlot] == kSparkWake ? player->LaunchEffect(kTrailEffect) : nullptr) {
    trail->SetPoint(b.m_point[0]);
  }
}

enum MissileState { kHoming = 0, kMissileFading = 10, kReturning = 20 };

int GetMissileSide(const PrimBand& b) { return b.m_segDone[kSideSlot] ? 1 : -1; }

// True: it points there already.
bool SteerMissile(PrimBand& b, const Vec3& goal) {
  if (std::abs(b.m_startAngle - Aim(b.m_point[0], goal)) <= 3) return true;
  Wrap(b.m_startAngle += 5 * GetMissileSide(b));
  return false;
}

void FadeMissile(CEffectPrim& p, PrimBand& head) {
  for (PrimBand& b : p.m_band) DimOut(b, 5);
  Wrap(head.m_startAngle += GetMissileSide(head));
}

void StepReturningMissile(CEffectPrim& p) {
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1 || ++b.m_frame <= 0) return;
  std::uint8_t& state = b.m_segDone[kStateSlot];
  const CGameActor* target = FindEffectActor(p.m_targetId);
  if (!target && state < kMissileFading) state = kReturning;
  if (!target && b.m_frame == 1) return;
  Wrap(b.m_tilt += 30);
  if (b.m_frame == 1) Wrap(b.m_startAngle = Aim(p.m_pos, target->m_pos) - 90 * GetMissileSide(b));
  Fade(b, {{2, 20, +15, 250}});
  if (b.m_frame > b.m_segDone[kTravelTimeSlot]) state = kMissileFading;
  if (b.m_frame > 5 && state == kHoming) SteerMissile(b, target->m_pos);
  if (b.m_frame > 5 && state == kMissileFading) FadeMissile(p, b);
  if (b.m_frame > 5 && state == kReturning) SteerMissile(b, p.m_pos);
  if (b.m_frame > 50 && state == kReturning) state = kMissileFading;
  FlyWithCopies(p, b);
}

void StepCurvingMissile(CEffectPrim& p) {
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1 || ++b.m_frame <= 0) return;
  std::uint8_t& state = b.m_segDone[kStateSlot];
  const CGameActor* target = FindEffectActor(p.m_targetId);
  if (!target || b.m_frame > 20) state = kMissileFading;
  if (!target && b.m_frame == 1) return;
  Wrap(b.m_tilt += 30);
  if (b.m_frame == 1) Wrap(b.m_startAngle = Aim(p.m_pos, target->m_pos) - (Rand(21) + 25) * GetMissileSide(b));
  Fade(b, {{2, 20, +8, 120}});
  if (b.m_frame > 5 && state == kMissileFading) FadeMissile(p, b);
  if (b.m_frame > 5 && state == kHoming && SteerMissile(b, target->m_pos)) state = kMissileFading;
  FlyWithCopies(p, b);
}

void StepSinkingHead(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1 || ++b.m_frame <= 0) return;
  Lag(p, b.m_frame, 100);
  Fade(b, {{1, 10, +20}});
  if (b.m_frame >= static_cast<std::int8_t>(b.m_segDone[kFallTimeSlot])) return Dim(b, 10);
  Wrap(b.m_arc -= 15);
  b.m_point[2].y += b.m_segHeight[kSpeedSlot];
  b.m_point[0] = p.m_pos + b.m_point[2];
}

void TurnPicture(const CEffectPrim& p, PrimBand& b, int period) {
  if (Every(b.m_frame, period) && ++b.m_segDone[kPictureSlot] >= p.m_texCount) b.m_segDone[kPictureSlot] = 0;
}

void StepFlipBook(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1) return;
  ++b.m_frame;
  TurnPicture(p, b, b.m_segDone[kPictureTimeSlot]);
  b.m_alpha = std::clamp<int>(b.m_alpha, 0, 255);
  b.m_point[0] = {p.m_pos.x, b.m_point[2].y, p.m_pos.z};
}

float GetGroundDistance(const CEffectPrim& p, const PrimBand& b) {
  return std::hypot(b.m_point[0].x - p.m_pos.x, b.m_point[0].z - p.m_pos.z);
}

// The band's shape, so far on its way.
Corners GetShapeOnWay(const CEffectPrim& p, const PrimBand& b, float radius, float distance) {
  return Moved(Facing(p, Oblong(b, radius + GetThrob(b))), Around(b.m_tilt, distance, -12));
}

void StepShapeRow(CEffectPrim& p) {
  FaceCamera(p);
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1) return;
  ++b.m_frame;
  TurnPicture(p, b, 4);
  Fade(b, {{kStart, 29, +10, 255}, {81, kEnd, -3}});
}

void DrawShapeRow(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    for (int i = 4; i <= 17; ++i) {
      const Corners at = GetShapeOnWay(p, b, i * b.m_ringRadius / 14 * (i + 46) / 50, i * GetGroundDistance(p, b) / 12);
      const int texture = (b.m_segDone[kPictureSlot] + i) % std::max(p.m_texCount, 1);
      pen.AddQuad({.alpha = b.m_alpha, .at = Mirrored(at), .color = {255, 150, 150}, .texture = texture});
    }
  });
}

void StepTravellingShapes(CEffectPrim& p) {
  FaceCamera(p);
  Ticked(p, [](PrimBand& b) {
    Wrap(b.m_arc += 1);
    Fade(b, {{kStart, 9, +25, 255}, {41, kEnd, -5}});
  });
}

void DrawTravellingShapes(CEffectPrim& p, PrimPen& pen) {
  constexpr int kShades[] = {55, 105, 75, 85};
  const int shade = kShades[p.m_band[0].m_segDone[kLookSlot] % 4];
  const int travelTime = std::max<int>(p.m_band[0].m_segDone[kTravelTimeSlot], 1);
  Shown(p, [&](PrimBand& b) {
    for (int i = 0; i < 5; ++i) {
      const float distance = std::max(GetGroundDistance(p, b) / travelTime * b.m_frame - 2 * i, 0.0f);
      pen.AddQuad({.alpha = i == 0 ? b.m_alpha : std::max(b.m_alpha - 20 * i - 100, 0),
                   .at = Mirrored(GetShapeOnWay(p, b, b.m_ringRadius, distance)),
                   .color = {shade, shade, 255},
                   .texture = b.m_segDone[kPictureSlot]});
    }
  });
}

constexpr PrimKind kMissileKinds[] = {
    {kPrimFlybySquare, StepFlybySquare, DrawFlybySquare, kFollows},
    {kPrimRunningHead, StepRunningHead, DrawBillboards},
    {kPrimBurstingPyramid, StepBurstingPyramid, DrawPyramid},
    {kPrimHasteningSquares, StepHasteningHead<25, 250, 5>, DrawGroundSquares, kPainted},
    {kPrimLaunchingHead, StepLaunchingHead},
    {kPrimReturningMissile, StepReturningMissile, DrawGroundSquares, kPainted},
    {kPrimCurvingMissile, StepCurvingMissile, DrawGroundSquares, kPainted},
    {kPrimHasteningBlades, StepHasteningHead<6, 60, 3>, DrawUprightBlades},
    {kPrimSinkingHead, StepSinkingHead, DrawBillboards},
    {kPrimFlipBook, StepFlipBook, DrawShapedBillboards},
    {kPrimShapeRow, StepShapeRow, DrawShapeRow},
    {kPrimTravellingShapes, StepTravellingShapes, DrawTravellingShapes},
};

}  // namespace

PrimKinds GetMissileKinds() { return kMissileKinds; }

}  // namespace fx
