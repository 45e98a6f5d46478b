#include "actors/game_actor.h"

#include <algorithm>
#include <cmath>

#include "base/clock.h"
#include "data/client_context.h"
#include "world/actor_pick.h"
#include "world/world.h"

namespace {

enum State : int { kStanding = 0, kWalking = 1 };
constexpr int kWalkAction = 8;

constexpr float kActorPriority = 200;  // of the mouse
constexpr int kMinPickSize = 40;       // on a screen 640 pixels wide

}  // namespace

CGameActor::CGameActor() : m_lastProcessTick(NowMs()), m_lastServerTime(CClientContext::GetInstance().GetServerTime()) {
  m_hasShadow = m_isPickable = 1;
  m_stateStartTick = NowMs();
}

CGameActor::~CGameActor() = default;

MsgArg CGameActor::SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  return CAbleToMakeEffect::SendMsg(sender, message, a, b, c, d);
}

// People turn when the next of the eight pictures is nearer.
int CGameActor::Get8Dir(float rotation) const { return Get8DirEx(rotation, true); }

void CGameActor::AddPickRect(const PickRect& rect, float x, float y) {
  if (!m_isPickable) return;
  auto entry = rect.MakeEntry(kActorPriority, kMinPickSize);
  entry->id = m_gid;
  entry->code = m_job;
  g_actorPickRoot.Insert(std::move(entry));
  SetTlvert(x, y);
}

void CGameActor::SetAction(int action, int speed, int motionType) {
  CRenderObject::SetAction(action, speed, motionType);
  m_attackMotion = -1;
  m_isLockRotation = 0;
}

void CGameActor::SetState(int state, int /*flag*/) {
  if (m_isStateLocked) return;
  SetAction(state == kWalking ? kWalkAction : 0, 0, 0);
  m_curAction = m_baseAction + Get8Dir(m_roty);
  m_stateId = state;
  m_stateStartTick = NowMs();
}

bool CGameActor::ProcessState() {
  const std::uint32_t serverTime = CClientContext::GetInstance().GetServerTime();
  if (m_stateId == kWalking) {
    Walk(serverTime);
  } else {
    ProcessMotion();
  }
  m_lastServerTime = serverTime;
  m_lastProcessTick = NowMs();
  m_pos.y = CWorld::GetInstance()->m_attr->GetHeight(m_pos.x, m_pos.z);
  return true;
}

bool CGameActor::FindPath(int sourceX, int sourceY, int subX, int subY, int destX, int destY, int speed) {
  return CPathPlanner::GetInstance().FindPath(m_moveStartTime, sourceX, sourceY, subX, subY, destX, destY, speed,
                                              m_path);
}

// Each tick covers its share of the time that is left to the next cell, so that nobody falls behind.
void CGameActor::Walk(std::uint32_t serverTime) {
  const Vec3 before = m_pos;
  std::uint32_t arrival = serverTime;
  int cellX = 0, cellY = 0;
  m_pathIndex = m_path.GetNextCell(serverTime, arrival, cellX, cellY);
  if (m_path.m_cells.empty()) return SetState(kStanding);
  Vec3 next;
  CWorld::GetInstance()->CellToWorldF(static_cast<float>(cellX) + 0.5f, static_cast<float>(cellY) + 0.5f, next.x,
                                      next.z);
  const auto left = static_cast<std::int32_t>(arrival - m_lastServerTime);
  const auto passed = static_cast<std::int32_t>(serverTime - m_lastServerTime);
  if (left > 0 && passed > 0) {
    const float part = std::min(1.0f, static_cast<float>(passed) / static_cast<float>(left));
    m_pos.x += (next.x - m_pos.x) * part;
    m_pos.z += (next.z - m_pos.z) * part;
  }
  if (!m_isLockRotation) {
    if (m_pos.x != before.x || m_pos.z != before.z) m_roty = GetRotationDeg(before.x, before.z, m_pos.x, m_pos.z);
    m_curAction = m_baseAction + Get8Dir(m_roty);
  }
  m_walkDistance += GetDistanceTo(before.x, before.z);
  if (!m_isLockRotation) SetRandomStartFrame();
  if (m_pathIndex == -1 && static_cast<std::int32_t>(serverTime - arrival) >= 0) {
    m_pos.x = next.x;
    m_pos.z = next.z;
    SetState(kStanding, 1);
  }
}

// The feet follow the way that was walked.
void CGameActor::SetRandomStartFrame() {
  if (!m_actRes) return;
  const float frame = m_walkDistance * 0.37f * 4 / m_motionSpeed;
  m_curMotion = static_cast<int>(frame) % m_actRes->GetMotionCount(m_curAction);
}

int CGameActor::FindAttackAction() {
  if (!m_actRes) return 0;
  const int count = m_actRes->GetMotionCount(m_curAction);
  for (int i = 0; i < count; ++i) {
    if (m_actRes->GetEventName(m_actRes->GetMotion(m_curAction, i).event) == "atk") return i;
  }
  return count == 1 ? 0 : count - 2;
}

void CGameActor::SetMotionSpeed(int attackMotionTime) {
  m_modifyFactorOfMotion = m_attackMotionFactor = static_cast<float>(std::min(attackMotionTime, 432)) / 432;
}

void CGameActor::SetLookIds(int guildId, int emblemVersion) { m_lookId1 = guildId, m_lookId2 = emblemVersion; }
