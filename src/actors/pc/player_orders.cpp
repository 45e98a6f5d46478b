// What the player's character is told to do, and how he gets near enough to ask the server for it.
#include <algorithm>

#include "actors/objects/item.h"
#include "actors/objects/skill.h"
#include "actors/pc/player.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "data/id_list.h"
#include "data/jobs/job_rules.h"
#include "game/game_mode.h"
#include "ui/messages.h"
#include "ui/window.h"
#include "world/world.h"

namespace {

bool IsFreeForSkill(int state) {
  return state == kStateStand || state == kStateWalk || state == kStatePushed || state >= kFirstStatePose;
}

bool IsFreeForAttack(const CPlayer& player) {
  constexpr IdRange kFromSkillAndPose[] = {24, 25, {4046, 4214}}, kFromSkill[] = {16, 4017, 4039};
  const int state = player.m_stateId, job = player.GetEffectiveJob();
  const bool isInSkill = state == kStateSkill || state == kStateAim;
  if (IsListed(kFromSkillAndPose, job)) return isInSkill || IsFreeForSkill(state);
  // The pose of a song never ends, though the song does.
  const bool isPosing = state >= kFirstStatePose && (player.m_isSeqRange || player.m_isSeqList) && !player.m_seqRepeat;
  return isInSkill ? IsListed(kFromSkill, job) : IsFreeForSkill(state) && !isPosing;
}

// A walk that he put off is given up for it.
void TakeOrder(CPlayer& player, int type, std::uint32_t targetId) {
  player.m_proceedType = type;
  player.m_proceedTargetGid = targetId;
  player.m_hasDeferredMove = 0;
}

bool IsHugeModel(const CGameActor& actor) { return actor.m_3dKind == CGameActor::kHugeModel; }

// In cells.
int GetTargetRadius(CGameActor& target) { return IsHugeModel(target) ? 5 : target.GetNpcLocationRadius(); }

float GetDistanceToEdge(const CPlayer& player, CGameActor& target) {
  const int radius = GetTargetRadius(target);
  const float size = IsHugeModel(target) ? 20 : radius > 0 ? static_cast<float>(radius + 1) * 4 : 0;
  return std::max(target.GetDistance3dTo(player.m_pos.x, player.m_pos.y, player.m_pos.z) - size, 0.f);
}

Point OffsetForLargeTarget(Point cell, const Vec3& from, CGameActor& target) {
  constexpr Point kBySector[] = {{0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}};
  const float angle = GetRotationDeg(from.x, from.z, target.m_pos.x, target.m_pos.z);
  const Point step = kBySector[static_cast<int>((angle + 20) / 45) & 7];
  const int radius = GetTargetRadius(target);
  return {cell.x + step.x * radius, cell.y + step.y * radius};
}

}  // namespace

// ---- Taking orders ----

bool CPlayer::OnOrderMessage(int message, MsgArg a, MsgArg b, MsgArg c) {
  constexpr IdRange kSkillsInHiding[] = {137, 212, 529, 530};
  constexpr int kNewOrders[] = {AM_ORDER_ATTACK, AM_ORDER_PICKUP, AM_ORDER_SKILL, AM_ORDER_GROUND_SKILL,
                                AM_ORDER_ITEM_SKILL};
  const auto id = static_cast<std::uint32_t>(a);
  const int first = static_cast<int>(a), second = static_cast<int>(b);
  const bool isSeated = m_stateId == kStateSit, isHiding = IsBodyOptionBit1(m_effectState);
  const bool isBlocked = isSeated || isHiding;
  // Who stands still was never let go where the last order had asked to walk: this one may ask for the same cell.
  if (IsStanding() && std::ranges::count(kNewOrders, message)) m_reqMoveX = m_reqMoveY = -1;
  switch (message) {
    case AM_ORDER_ATTACK:
      if (!isBlocked) OrderAttack(id, second);
      break;
    case AM_ORDER_ATTACK_REPEAT:  // the server found him too far away: he tries the other way of chasing
      if (isBlocked) break;
      m_proceedType = m_proceedType == kProceedAttack ? kProceedAttackSlow : kProceedAttack;
      m_proceedTargetGid = id;
      m_lastChaseReqTime = NowMs() - kAttackPause;
      m_isAttackRequested = m_attackReqCount = 0;
      m_reqMoveX = m_reqMoveY = -1;
      break;
    case AM_ORDER_PICKUP:
      if (!isBlocked) TakeOrder(*this, kProceedPickUp, id);
      break;
    case AM_ORDER_SKILL:
      if (isSeated || (isHiding && !IsListed(kSkillsInHiding, second) && second != 592)) break;
      TakeOrder(*this, kProceedSkill, id);
      m_skillId = second;
      break;
    case AM_ORDER_GROUND_SKILL:
      if (isSeated || (isHiding && !IsListed(kSkillsInHiding, first))) break;
      TakeOrder(*this, kProceedGroundSkill, 0);
      m_skillId = first;
      m_skillCellX = second;
      m_skillCellY = static_cast<int>(c);
      break;
    case AM_ORDER_ITEM_SKILL: {
      if (isBlocked) break;
      const auto* skill = FromMsgArg<const SKILL_INFO>(b);
      TakeOrder(*this, kProceedUnitSkill, id);
      m_skillId = skill ? skill->m_skillId : 0;
      m_skillLevel = skill ? skill->m_level : 0;
      break;
    }
    case AM_SET_SKILL_LEVEL:
      m_skillLevel = first;
      break;
    case AM_ORDER_CANCEL:
      m_isAttackRequested = 0;
      m_proceedType = kProceedNone;
      GetGameMode()->SendMsg(MM_SET_ACTION_MODE, 0);
      break;
    case AM_ORDER_TICK:
      OnButtonReleased();
      break;
    case AM_TOGGLE_SIT:
    case AM_TOGGLE_SIT_2:
      if (isHiding || (!isSeated && !IsStanding())) break;
      GetGameMode()->SendMsg(MM_REQ_ACTION, isSeated ? kActStand : kActSit, m_proceedTargetGid);
      break;
    case AM_REQUEST_ATTACK:
      RequestAttack(kActBlow, id, second);
      break;
    case AM_REQUEST_ATTACK_REPEAT:
      RequestAttack(kActKeepStriking, id, second);
      break;
    case AM_USE_ORDERED_SKILL:
      GetGameMode()->SendMsg(MM_USE_ON_ACTOR, m_skillId, m_proceedTargetGid, m_skillLevel);
      break;
    case AM_USE_ORDERED_GROUND_SKILL:
      UseGroundSkill();
      break;
    default:
      return false;
  }
  return true;
}

void CPlayer::OrderAttack(std::uint32_t targetId, int mode) {
  const CGameActor* target = CWorld::GetInstance()->FindActorById(targetId);
  if (!target) return;
  const auto slowest = static_cast<std::uint32_t>(std::int64_t{CClientContext::GetInstance().m_speed} * 4 / 3);
  TakeOrder(*this, slowest < static_cast<std::uint32_t>(target->m_speed) ? kProceedAttackSlow : kProceedAttack,
            targetId);
  m_attackMode = mode;
  m_isAttackRequested = m_attackReqCount = 0;
}

void CPlayer::OnButtonReleased() {
  if (m_proceedType == kProceedSkill) GetGameMode()->SendMsg(MM_SET_ACTION_MODE, 0);
  if ((m_proceedType != kProceedAttack && m_proceedType != kProceedAttackSlow) || m_attackMode == 0) return;
  m_attackMode = kSingleAttack;
  if (m_attackReqCount == 0) return;
  SendMsg(this, AM_ORDER_CANCEL);
  GetGameMode()->SendMsg(MM_STOP_ATTACK);
}

void CPlayer::RequestAttack(int action, std::uint32_t unitId, int unitJob) {
  const bool isUnit = CSkill::IsBreakable(unitJob);
  if (!isUnit && action == kActKeepStriking) {
    const CGameActor* target = CWorld::GetInstance()->FindActorById(m_proceedTargetGid);
    if (target && target->m_clevel == kPetLevel) return;
  }
  GetGameMode()->SendMsg(MM_REQ_ACTION, action, isUnit ? unitId : m_proceedTargetGid);
}

// Two skills write a text on the ground, and ask for it first.
void CPlayer::UseGroundSkill() {
  constexpr int kTalkingTrap = 125, kGraffiti = 220;
  const CellSkill skill{m_skillId, m_skillCellX, m_skillCellY, m_skillLevel};
  if (m_skillId != kTalkingTrap && m_skillId != kGraffiti) {
    GetGameMode()->SendMsg(MM_USE_GROUND_SKILL, ToMsgArg(&skill));
  } else if (UIWindow* window = UIWindowMgr::GetInstance().MakeWindow(m_skillId == kGraffiti ? kWndGraffiStrbox
                                                                                             : kWndTalkboxTrapInput)) {
    window->SendMsg(nullptr, UM_SETSKILL, ToMsgArg(&skill));
  }
}

// ---- Carrying them out ----

void CPlayer::DriveOrder() {
  switch (m_proceedType) {
    case kProceedAttack:
    case kProceedAttackSlow:
      return DriveAttack();
    case kProceedPickUp:
      return DrivePickUp();
    case kProceedSkill:
      return DriveSkill();
    case kProceedGroundSkill:
      return DriveGroundSkill();
    case kProceedUnitSkill:
      return DriveUnitSkill();
  }
}

void CPlayer::FinishOrder(int lastMessage) {
  const ObjectRef self(this);
  SendMsg(this, lastMessage);
  if (self) SendMsg(this, AM_ORDER_CANCEL);
}

// Where he was sent counts as near enough.
bool CPlayer::HasReached(float distance, int range) const {
  return distance <= static_cast<float>(range) * 5 + 5.5f ||
         GetGameMode()->GetCellPos(m_pos.x, m_pos.z) == Point{m_reqMoveX, m_reqMoveY};
}

bool CPlayer::TakeGoal(Point cell) {
  if (cell == Point{m_reqMoveX, m_reqMoveY}) return false;
  m_reqMoveX = cell.x;
  m_reqMoveY = cell.y;
  return true;
}

void CPlayer::DriveAttack() {
  constexpr std::uint32_t kChasePause = 450;
  const CGameMode& mode = *GetGameMode();
  CGameActor* target = mode.m_world->FindActorById(m_proceedTargetGid);
  if (!target) {
    SendMsg(this, AM_ORDER_CANCEL);
    return;
  }
  if (target->m_stateId == kStateDead || !IsFreeForAttack(*this)) return;

  const int range = CClientContext::GetInstance().m_attackRange;
  if (HasReached(GetDistanceToEdge(*this, *target), range)) {
    const bool isSingle = m_attackMode == kSingleAttack;
    if (isSingle) SendMsg(this, AM_ORDER_CANCEL);
    if (m_isAttackRequested || ElapsedMs(m_lastAttackReqTime) <= kAttackPause) return;
    m_lastAttackReqTime = NowMs();
    ++m_attackReqCount;
    m_isAttackRequested = 1;
    SendMsg(this, isSingle ? AM_REQUEST_ATTACK : AM_REQUEST_ATTACK_REPEAT);
    return;
  }
  const bool isSlow = m_proceedType == kProceedAttackSlow;
  if (m_isAttackRequested || ElapsedMs(m_lastChaseReqTime) <= (isSlow ? kAttackPause : kChasePause)) return;
  const Vec3 aim = isSlow ? target->m_pos : mode.GetWorldPos(target->m_moveDestX, target->m_moveDestY);
  if (!TakeGoal(mode.FindCellTowards(m_pos, aim, range))) return;
  m_lastChaseReqTime = NowMs();
  SendMsg(this, AM_REQUEST_MOVE, m_reqMoveX, m_reqMoveY);
}

void CPlayer::DrivePickUp() {
  CGameMode& mode = *GetGameMode();
  const std::uint32_t itemId = m_proceedTargetGid;
  const CItem* item = mode.m_world->FindItemById(itemId);
  if (!item) {
    SendMsg(this, AM_ORDER_CANCEL);
    return;
  }
  if (m_stateId > kStateStand && m_stateId < kFirstStatePose) return;

  const Point own = mode.GetCellPos(m_pos.x, m_pos.z), cell = mode.GetCellPos(item->m_pos.x, item->m_pos.z);
  if (std::abs(own.x - cell.x) > 1 || std::abs(own.y - cell.y) > 1) {
    if (TakeGoal(mode.FindCellNextTo(own, cell))) SendMsg(this, AM_REQUEST_MOVE, m_reqMoveX, m_reqMoveY);
    return;
  }
  SendMsg(this, AM_TURN_TO_CELL, cell.x, cell.y);
  SendMsg(this, AM_ORDER_CANCEL);
  if (mode.IsPickupRequested(itemId)) return;
  mode.AddPickupRequest(itemId);
  mode.SendMsg(MM_PICK_UP, itemId);
}

void CPlayer::DriveSkill() {
  const CGameMode& mode = *GetGameMode();
  CGameActor* target = m_proceedTargetGid == m_gid ? this : mode.m_world->FindActorById(m_proceedTargetGid);
  if (!target) {
    SendMsg(this, AM_ORDER_CANCEL);
    return;
  }
  if (!IsFreeForSkill(m_stateId)) return;
  const int range = mode.QuerySkillAttackRange(m_skillId, m_skillLevel);
  if (HasReached(GetDistanceToEdge(*this, *target), range)) return FinishOrder(AM_USE_ORDERED_SKILL);
  if (!TakeGoal(mode.FindCellTowards(m_pos, target->m_pos, range))) return;
  const Point cell = OffsetForLargeTarget({m_reqMoveX, m_reqMoveY}, m_pos, *target);
  SendMsg(this, AM_REQUEST_MOVE, cell.x, cell.y);
}

void CPlayer::DriveGroundSkill() {
  const CGameMode& mode = *GetGameMode();
  if (!IsFreeForSkill(m_stateId)) return;
  const Vec3 goal = mode.GetWorldPos(m_skillCellX, m_skillCellY);
  const int range = mode.QuerySkillAttackRange(m_skillId, m_skillLevel);
  if (HasReached(GetDistance3dTo(goal.x, goal.y, goal.z), range)) return FinishOrder(AM_USE_ORDERED_GROUND_SKILL);
  if (TakeGoal(mode.FindCellTowards(m_pos, goal, range))) SendMsg(this, AM_REQUEST_MOVE, m_reqMoveX, m_reqMoveY);
}

void CPlayer::DriveUnitSkill() {
  constexpr int kLeastRange = 5, kRemoveTrap = 124;
  constexpr std::uint32_t kUnitAttackPause = 200;  // the order stays, and would ask in every tick
  CGameMode& mode = *GetGameMode();
  const CSkill* unit = mode.m_world->FindSkillById(m_proceedTargetGid);
  if (!unit) {
    SendMsg(this, AM_ORDER_CANCEL);
    return;
  }
  if (!IsFreeForSkill(m_stateId)) return;
  int range = mode.QuerySkillAttackRange(m_skillId, m_skillLevel);
  if (mode.SendMsg(MM_GET_TARGET_MODE) == 0 && range < kLeastRange && m_skillId != kRemoveTrap)
    range = std::max(CClientContext::GetInstance().m_attackRange, kLeastRange);

  const Point cell = mode.GetCellPos(unit->m_pos.x, unit->m_pos.z);
  const Vec3 goal = mode.GetWorldPos(cell.x, cell.y);
  if (!HasReached(GetDistance3dTo(goal.x, goal.y, goal.z), range)) {
    if (TakeGoal(mode.FindCellTowards(m_pos, goal, range))) SendMsg(this, AM_REQUEST_MOVE, m_reqMoveX, m_reqMoveY);
  } else if (m_skillId != 0 || !CSkill::IsBreakable(unit->GetEffectiveJob())) {
    FinishOrder(AM_USE_ORDERED_SKILL);
  } else if (ElapsedMs(m_lastUnitAttackTime) > kUnitAttackPause) {
    m_lastUnitAttackTime = NowMs();
    SendMsg(this, AM_REQUEST_ATTACK);
  }
}
