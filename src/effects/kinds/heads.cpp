// Glows, sparks and heads with their trailing copies, which the shared drawings show; and sprites that follow a point.
#include <cstdlib>

#include "actors/pc/player.h"
#include "app/modes/mode_messages.h"
#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"
#include "ui/ask_mode.h"
#include "world/world.h"

namespace fx {
namespace {

// What heads that fly towards the target do first.
void TrailAndSpinHead(CEffectPrim& p, PrimBand& b) {
  const bool isQuick = b.m_segDone[kIsFlickedSlot];
  if (isQuick) Fade(b, {{1, 10, +25, 255}});
  if (isQuick || Every(b.m_frame, 3)) Lag(p, b.m_frame, 150);
  Wrap(b.m_arc -= 15);
  if (b.m_frame == 1) b.m_startAngle = Aim(b.m_point[0], p.m_offset);
}

void StepReturningHead(CEffectPrim& p) {
  enum Leg { kOut, kTurning, kFading };
  FaceCamera(p);
  Follow(p);
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1 || ++b.m_frame <= 0) return;
  TrailAndSpinHead(p, b);
  float &speed = b.m_segHeight[kSpeedSlot], &rise = b.m_segHeight[kRiseSlot];
  std::uint8_t& leg = b.m_segDone[1];
  if (leg == kOut) {
    if (b.m_frame * speed > b.m_radius) leg = b.m_segDone[kIsFlickedSlot] ? kFading : kTurning;
    if (leg == kFading) {
      speed *= 3;
      const int turn = Rand(45);
      Wrap(b.m_startAngle += Rand(2) == 1 ? -turn : turn);
    }
    b.m_point[0].y += rise;
  } else if (leg == kTurning) {
    if (std::abs(b.m_startAngle - Aim(b.m_point[0], p.m_pos)) <= 4) leg = kFading;
    if (leg == kTurning) Wrap(b.m_startAngle += 5);
  } else if (leg == kFading) {
    Dim(b, 12);
    b.m_point[0].y -= rise;
  }
  Fly(b.m_point[0], b.m_startAngle, speed);
}

void StepSmokingHead(CEffectPrim& p) {
  constexpr int kPuffEffect = 416;
  FaceCamera(p);
  Follow(p);
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1 || ++b.m_frame <= 0) return;
  TrailAndSpinHead(p, b);
  Fly(b.m_point[0], b.m_startAngle, b.m_segHeight[kSpeedSlot]);
  CPlayer* player = CWorld::GetInstance()->m_player;
  if (!player || !Every(b.m_frame, 4)) return;
  if (CQrvEffect* puff = player->LaunchEffect(kPuffEffect)) puff->SetPoint(b.m_point[0]);
}

void StepArcingHead(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1) return;
  const int flightTime = static_cast<std::int8_t>(b.m_segDone[kFlightTimeSlot]);
  if (++b.m_frame % 2 != 0) Lag(p, b.m_frame, 150);
  Wrap(b.m_arc += Whole(b.m_segHeight[kTurnSlot]));
  if (b.m_frame == 1) b.m_startAngle = Aim(b.m_point[0], p.m_offset);
  const float part = Ratio(b.m_frame, flightTime);
  if (flightTime == 0 || part > 1.05f) return Dim(b, 20);
  b.m_point[2].y += b.m_segHeight[kRiseSlot];
  b.m_point[0].y = b.m_point[2].y - b.m_segHeight[kArcHeightSlot] * Sin(std::min(part, 1.0f) * 180);
  Fly(b.m_point[0], b.m_startAngle, b.m_segHeight[kSpeedSlot]);
}

void StepStrikingHead(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1 || ++b.m_frame <= 0) return;
  Lag(p, b.m_frame, 100);
  Fade(b, {{1, 10, +20}});
  std::uint8_t& style = b.m_segDone[kModeSlot];
  if (style != kWeaponStrikes && b.m_frame > 32) {
    if (style == kSignStrikes && b.m_frame == 33) AskMode(MM_SHAKE_VIEW);
    return Dim(b, 5);
  }
  if (style != kPotionPours || b.m_frame <= 24) {
    Wrap(b.m_arc -= 15);
    b.m_point[2].y += b.m_segHeight[kSpeedSlot];
  }
  b.m_point[0] = p.m_pos + b.m_point[2];
  if (style == kWeaponStrikes && b.m_point[2].y >= -60 && b.m_arc >= 250 && b.m_arc <= 280) {
    style = kSignStrikes;
    AskMode(MM_SHAKE_VIEW);
  }
}

void StepBobbingThing(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1) return;
  ++b.m_frame;
  for (int index = 3; index > 0 && Every(b.m_frame, 6); --index) {
    PrimBand& copy = p.m_band[index];
    if (copy.m_state == 0) continue;
    CopyHead(copy, p.m_band[index - 1], 50);
    copy.m_ringRadius += 0.5f;
  }
  Wrap(b.m_segHeight[kThrobSlot] += 5);
  Wrap(b.m_startAngle += 1);
  b.m_point[2].y = p.m_pos.y - 6;
  b.m_point[0] = p.m_pos + Vec3{0, -6 + 3 * Sin(b.m_startAngle), 0};
  if (b.m_segDone[kSpinsSlot]) Wrap(b.m_arc += 10);
}

void StepThrownSparks(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  Started(p, [&](PrimBand& b) {
    Wrap(b.m_arc -= 5);
    if (b.m_frame == 1) Wrap(b.m_startAngle = Aim(p.m_pos, p.m_offset) + Rand(60) - 30);
    Fade(b, {{2, 10, +15}});
    if (b.m_frame > 10) DimOut(b, 3);
    b.m_point[0].y += b.m_segHeight[kRiseSlot];
    Fly(b.m_point[0], b.m_startAngle, b.m_segHeight[kSpeedSlot]);
  });
}

void StepBlinkingSparks(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  Started(p, [](PrimBand& b, int index) {
    Wrap(b.m_arc -= 5);
    if (b.m_frame == 1) b.m_startAngle = Rand(360);
    Fade(b, {{2, 10, +15}});
    if (b.m_frame > 10 && b.m_segDone[kBlinksSlot] == 1)
      b.m_segDone[kPictureSlot] = b.m_frame == 35 - 7 * index || b.m_frame == 36 - 7 * index;
    if (b.m_frame > 10) DimOut(b, 3);
    b.m_point[0].y -= b.m_segHeight[kRiseSlot];
    Fly(b.m_point[0], b.m_startAngle, b.m_segHeight[kSpeedSlot]);
  });
}

void StepRepeatingPuffs(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  Ticked(p, [&](PrimBand& b) {
    const bool isRising = b.m_frame > 10;
    b.m_alpha += isRising ? -5 : 25;
    if (isRising && b.m_alpha <= 0) {
      b.m_frame = b.m_alpha = 0;
      b.m_point[0].y = p.m_pos.y;
    }
    if (isRising) b.m_point[0].y -= 0.2f;
    Wrap(b.m_segHeight[kThrobSlot] += 5);
  });
}

void StepTurningGlow(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1) return;
  Wrap(b.m_segHeight[kThrobSlot] += 3);
  ++b.m_frame;
  Fade(b, {{kStart, 20, +4}, {101, kEnd, -1}});
}

void StepGlow(CEffectPrim& p) {
  FaceCamera(p);
  const float climb = p.m_master->m_pos.y - p.m_pos.y;  // its owner may walk uphill
  Follow(p);
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1) return;
  ++b.m_frame;
  switch (b.m_segDone[kModeSlot]) {
    case kGlowDawns:
      Fade(b, {{kStart, 299, +1, 255}, {301, kEnd, -1}});
      break;
    case kGlowComes:
      Fade(b, {{kStart, kEnd, +10, 220}});
      break;
    case kGlowPasses:
      Fade(b, {{kStart, 199, +10, 220}, {200, kEnd, -5}});
      break;
    case kGlowFlashesUp:
      Fade(b, {{41, 61, +8}, {62, kEnd, -8}});
      if (b.m_frame > 40 && b.m_alpha > 0) b.m_ringRadius += 0.7f;
      break;
  }
  if (Every(b.m_frame, 2)) Wrap(b.m_arc += Whole(b.m_segHeight[kTurnSlot]));
  Wrap(b.m_segHeight[kThrobSlot] += 2);
  b.m_point[2].y += climb;
  b.m_point[0] = {p.m_pos.x, b.m_point[2].y, p.m_pos.z};
}

void StepBriefGlow(CEffectPrim& p) {
  FaceCamera(p);
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1) return;
  ++b.m_frame;
  Wrap(b.m_segHeight[kThrobSlot]);
  Fade(b, {{kStart, 30, +10, 255}, {31, kEnd, -3}});
  b.m_point[0].y = b.m_point[2].y;
}

void StepSpriteAtPoint(CEffectPrim& p) {
  if (p.m_band[0].m_state == 1) p.m_offset = p.m_band[0].m_point[2];
  p.m_pos = p.m_offset;
  RollWithCamera(p);
  SpriteTail(p);
}

void StepHeldSprite(CEffectPrim& p) {
  Follow(p);
  if (PrimBand& b = p.m_band[0]; b.m_state == 1) {
    ++b.m_frame;
    if (b.m_segDone[kFollowsSlot] != 1) p.m_pos = b.m_point[2];
  }
  RollWithCamera(p);
  SpriteTail(p);
}

void WalkRound(CEffectPrim& p, PrimBand& b) {
  const int path = static_cast<std::int8_t>(b.m_segDone[kPathSlot]);
  const bool isFigureOfEight = path == kBatsFigureOfEight;
  const auto speed = [&] { return static_cast<std::int8_t>(b.m_segDone[kWalkSpeedSlot]); };
  if (++b.m_frame <= 250 && p.m_alpha < b.m_segHeight[kMostAlphaSlot]) p.m_alpha += 1;
  if (b.m_frame >= 2600 && !isFigureOfEight) {
    if (speed() != 0 && Every(b.m_frame, std::abs(360 / speed()))) ++b.m_segDone[kWalkSpeedSlot];
    b.m_ringRadius *= 1.002f;
  }
  if (b.m_frame >= 2600 && Every(b.m_frame, 15)) p.m_alpha = std::max(p.m_alpha - (isFigureOfEight ? 5 : 1), 0.0f);
  Wrap(b.m_tilt += 3);
  Wrap(b.m_startAngle += speed());
  const int degrees = b.m_startAngle, across = isFigureOfEight ? 2 * degrees : degrees;
  p.m_offset = b.m_point[2] =
      b.m_point[0] + Vec3{b.m_ringRadius * Cos(degrees), b.m_radius * Sin(b.m_tilt), b.m_ringRadius * Sin(across)};
  if (path == kGhostsCircle) {
    p.m_curAction = ((Whole(GetCameraLongitude()) + degrees) % 360 + 360) % 360 >= 180 ? 6 : 0;
    return;
  }
  if (Rand(999) == 1) p.m_curAction = 1;
  if (Rand(1001) == 0) p.m_curAction = 0;
}

void StepWalkingSprite(CEffectPrim& p) {
  if (p.m_band[0].m_state == 1) WalkRound(p, p.m_band[0]);
  p.m_pos = p.m_offset;
  SpriteTail(p);
}

void RiseAndFade(CEffectPrim& p, PrimBand& b) {
  struct Course {
    int figure;
    int step, most, brightUntil;  // it brightens by a step a tick
    int fadeFrom, fadeStep;
    int motionDelay = 3, lastMotion = 29;
  };
  constexpr Course kCourses[] = {
      {kAngel, 5, 245, 50, 101, 4},
      {kAngelWings, 5, 200, 50, 76, 6},
      {kFeather, 5, 150, 30, 31, 3},
      {kLateFeather, 5, 150, 30, 61, 3},
      {kSilkAngel, 10, 255, 50, 101, 6, 4, 15},
      {kSilkAngelWings, 0, 0, 50, 76, 6, 4, 15},
  };
  const int frame = ++b.m_frame, faintness = b.m_segDone[kFaintnessSlot];
  b.m_point[0].y -= 0.1f;
  p.m_offset = b.m_point[2] = b.m_point[0];
  const Course* found = std::ranges::find(kCourses, b.m_segDone[kStyleSlot], &Course::figure);
  if (found == std::end(kCourses)) return;
  Course course = *found;
  if (faintness != 0) course.step = 1, course.most = 40 - faintness, course.fadeFrom = 76, course.fadeStep = 3;
  if (frame < course.brightUntil && p.m_alpha < course.most) p.m_alpha = std::min(p.m_alpha + course.step, 255.0f);
  if (frame > 30 && Every(frame, course.motionDelay)) p.m_curMotion = std::min(p.m_curMotion + 1, course.lastMotion);
  if (frame >= course.fadeFrom) p.m_alpha = std::max(p.m_alpha - course.fadeStep, 0.0f);
}

void StepRisingSprite(CEffectPrim& p) {
  if (p.m_band[0].m_state == 1) RiseAndFade(p, p.m_band[0]);
  p.m_pos = p.m_offset;
  p.ShiftTrail();
}

constexpr PrimKind kHeadKinds[] = {
    {kPrimReturningHead, StepReturningHead, DrawBillboards},   {kPrimThrownSparks, StepThrownSparks, DrawBillboards},
    {kPrimSpriteAtPoint, StepSpriteAtPoint, DrawTrailSprites}, {kPrimBobbingThing, StepBobbingThing, DrawBillboards},
    {kPrimRepeatingPuffs, StepRepeatingPuffs, DrawBillboards}, {kPrimHeldSprite, StepHeldSprite, DrawTrailSprites},
    {kPrimArcingHead, StepArcingHead, DrawBillboards},         {kPrimTurningGlow, StepTurningGlow, DrawBillboards},
    {kPrimBlinkingSparks, StepBlinkingSparks, DrawBillboards}, {kPrimGlow, StepGlow, DrawShapedBillboards},
    {kPrimWalkingSprite, StepWalkingSprite, DrawTrailSprites}, {kPrimRisingSprite, StepRisingSprite, DrawTrailSprites},
    {kPrimStrikingHead, StepStrikingHead, DrawBillboards},     {kPrimBriefGlow, StepBriefGlow, DrawShapedBillboards},
    {kPrimSmokingHead, StepSmokingHead, DrawBillboards},
};

}  // namespace

PrimKinds GetHeadKinds() { return kHeadKinds; }

}  // namespace fx
