// Carts, falcons and wargs: the attached sprites that go their own way behind their owner.
#include <algorithm>
#include <cmath>

#include "actors/game_actor.h"
#include "actors/objects/msg_effect.h"
#include "base/trunc_int.h"
#include "world/world.h"

void CMsgEffect::ApproachBy(const CGameActor& owner, float part) {
  const float x = (owner.m_pos.x - m_pos.x) * part, z = (owner.m_pos.z - m_pos.z) * part;
  m_pos.x += x;
  m_pos.z += z;
  m_travel += std::hypot(x, z);
}

void CMsgEffect::FaceFromGround(const CGameActor& owner, float height) {
  TurnTo(owner.m_pos.x, owner.m_pos.z);
  const CWorld* world = CWorld::GetInstance();
  if (world && world->m_attr) m_pos.y = world->m_attr->GetHeight(m_pos.x, m_pos.z) - height;
}

void CMsgEffect::PullCart(const CGameActor& owner) {
  constexpr float kShaft = 5;
  const float distance = GetDistanceTo(owner.m_pos.x, owner.m_pos.z);
  if (distance > kShaft) {
    ApproachBy(owner, 1 - kShaft / distance);
    ShowFrame(m_travel * 0.23f * 4 / m_motionSpeed);
  }
  FaceFromGround(owner, 0);
  m_curAction = m_baseAction + Get8Dir(m_roty);
}

void CMsgEffect::StartFlight(const Vec3& target) {
  m_velocity = (target - m_pos) * 0.1f;
  m_isFlying = 1;
  if (IsWarg()) {
    m_flyTicks = 0;
  } else {
    m_isPerched = 0;
  }
}

void CMsgEffect::FollowAsFalcon(const CGameActor& owner) {
  if (m_isFlying) return;
  constexpr int kGlidingMotion = 8;
  const float distance = GetDistanceTo(owner.m_pos.x, owner.m_pos.z);
  m_curAction = m_baseAction + Get8Dir(m_roty);
  if (!m_isPerched) {
    if (distance > 25) {
      m_curMotion = kGlidingMotion;
    } else {
      m_isPerched = 1;
    }
    ApproachBy(owner, 1.f / 25);
  } else if (distance > 12) {
    ApproachBy(owner, 1 / distance);
  } else if (distance > 3) {
    ApproachBy(owner, 1.f / 20);
  }
  FaceFromGround(owner, 25);
}

// In a flight it dives at its prey, skims on over the ground and climbs again.
void CMsgEffect::AnimateFalcon() {
  constexpr int kDiveEnd = 10, kClimbStart = 25, kFlightEnd = 35, kFlightAction = 8;
  if (m_isFlying && m_flyTicks > kFlightEnd) {
    m_isFlying = 0;
    return;
  }
  if (m_isFlying && m_owner) {
    TurnTo(m_owner->m_pos.x, m_owner->m_pos.z);
    m_roty += m_roty < 180 ? 180 : -180;
    m_curAction = Get8Dir(m_roty) + kFlightAction;
    m_pos.x += m_velocity.x;
    m_pos.z += m_velocity.z;
    if (m_flyTicks <= kDiveEnd || m_flyTicks >= kClimbStart) m_pos.y += m_velocity.y;
    if (m_flyTicks == kClimbStart) m_velocity.y *= -1.9f;
    m_curMotion = 0;
  } else {
    if (m_flyTicks % std::max(TruncInt(m_motionSpeed), 1) == 0) {
      if (m_isPerched) ++m_curMotion;
      m_flyTicks = 0;
    }
    if (m_curMotion >= GetMotionCount()) m_curMotion = 0;
  }
  ++m_flyTicks;
  m_lastAction = m_curAction;
}

void CMsgEffect::FollowAsWarg(const CGameActor& owner) {
  enum Action { kStand = 0, kRun = 8, kLeap = 16, kFlinch = 24, kLie = 32 };
  const float distance = GetDistanceTo(owner.m_pos.x, owner.m_pos.z);
  const int direction = Get8Dir(m_roty), state = owner.m_stateId;
  const auto show = [&](Action action) { m_curAction = m_baseAction + direction + action; };
  if (m_isFlying) {
    m_curAction = m_baseAction + (direction + 4) % 8 + kLeap;
  } else if (distance > 15) {
    const float nearer = distance - 0.7f <= 15 ? 14.9f : distance - 0.7f;
    ApproachBy(owner, 1 - nearer / distance);
    show(state == kStateStand && distance < 16 ? kStand : kRun);
  } else if (state == kStatePushed) {
    show(kFlinch);
  } else if (state == kStateDead) {
    show(kLie);
  } else if (state == kStateStand || distance <= 14) {
    show(kStand);
  }
  FaceFromGround(owner, 0);
}

void CMsgEffect::AnimateWarg() {
  constexpr int kLeapTicks = 8;
  const bool isUnderWay = ShowFrame(static_cast<float>(m_flyTicks) / m_motionSpeed);
  if (m_isFlying) {
    if (!isUnderWay || m_curMotion == GetMotionCount() - 1) m_isFlying = 0;
    if (m_flyTicks < kLeapTicks) m_pos.Add(m_velocity);
  }
  ++m_flyTicks;
}
