// How an actor comes into sight, is sent on his ways, is stopped and goes out of sight.
#include <algorithm>

#include "actors/actor/actor_scene.h"
#include "app/playback.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "effects/effect_id.h"
#include "effects/qrv_effect.h"
#include "replay/replay_mgr.h"

namespace {

// Of an actor who is no player's character, the head tells a level and its colour marks a pet.
int GetLookLevel(const ActorLook& look) { return look.headPalette == 7 ? CGameActor::kPetLevel : look.head; }

void TakeOptions(CGameActor& actor, const ActorOptions& options, bool isLive) {
  actor.SetOption(options.bodyState, options.effectState, options.healthState, isLive);
}

void TakeStand(CGameActor& actor, const ActorInfo& info) {
  actor.StandOnCell(info.x, info.y, info.dir);
  actor.m_xSize = info.xSize;
  actor.m_ySize = info.ySize;
  actor.m_clevel = GetLookLevel(info);
  TakeOptions(actor, info, false);
}

// The sender reads the record afterwards.
void Appear(CGameActor& actor, ActorInfo& info, MsgArg kind) {
  actor.SetGid(info.gid);
  info.job = CGameActor::AdjustJobForOption(info.job, info.effectState);
  actor.InitLook(info.job, info.sex, 0);
  actor.m_speed = info.speed;
  TakeStand(actor, info);
  const bool isSnapshot = g_isReplayPlayback && CReplayMgr::GetInstance().GetState() == CReplayMgr::kPaused;
  const int posture = isSnapshot ? info.deadSit : 0;
  actor.SetState(posture == 1 ? kStateDead : posture == 2 ? kStateSit : kStateStand);
  actor.m_petActKind = info.petActKind;
  if (info.job == CGameActor::kGuildFlagJob) {
    info.guildId = (info.accessory2 & 0xFFFF) << 16 | (info.accessory3 & 0xFFFF);
    info.emblemVersion = info.shield;
    actor.SetLookIds(info.guildId, info.emblemVersion);
  }
  actor.SetLookValue40(info.lookValue1, info.lookValue2);
  if (kind == kAppearFadingIn) actor.m_argb = 0x44FFFFFF;
  if (kind == kAppearWithEffect && !IsBodyOptionBit6(info.effectState)) actor.LaunchEffect(kEffectPortalCircle);
}

void TakeWalkersLook(CGameActor& actor, ActorMoveInfo& info, bool isKnown) {
  actor.m_speed = info.speed;
  info.job = CGameActor::AdjustJobForOption(info.job, info.effectState);
  actor.m_clevel = GetLookLevel(info);
  actor.InitLook(info.job, info.sex, isKnown);
  TakeOptions(actor, info, false);
  actor.m_petActKind = info.petActKind;
  actor.SetLookIds(info.guildId, info.emblemVersion);
  actor.SetLookValue40(info.lookValue1, info.lookValue2);
}

void AppearMoving(CGameActor& actor, ActorMoveInfo& info) {
  actor.SetGid(info.gid);
  TakeWalkersLook(actor, info, false);
  if (const CGameMode* mode = GetPlayedMode()) {
    actor.SetPlace(mode->GetWorldPosOfSubCell({info.srcX, info.srcY, info.subX, info.subY}));
  }
  if (!actor.StartWalk(info)) actor.SetState(kStateStand);
}

// Without a speed he slides there at once, facing as before.
void StopAt(CGameActor& actor, Point cell, int speed, bool endsPush) {
  const CGameMode* mode = GetPlayedMode();
  if (!mode) return;
  CClientContext& context = CClientContext::GetInstance();
  actor.m_moveStartTime = context.GetServerTime();
  const SubCell from = mode->GetCellAndSubCell(actor.m_pos.x, actor.m_pos.z);
  const int slideSpeed = actor.m_isPoseMove ? 55 : 2;
  const bool hasWay =
      actor.FindPath(from.x, from.y, from.subX, from.subY, cell.x, cell.y, speed != 0 ? speed : slideSpeed);
  const bool isThere = Point{from.x, from.y} == cell;
  actor.SetPlace(isThere ? actor.m_pos : mode->GetWorldPos(cell.x, cell.y));
  actor.m_moveDestX = cell.x;
  actor.m_moveDestY = cell.y;
  if (!hasWay) {
    for (auto* choice : {&context.m_homunChoice, &context.m_merChoice}) {
      if (choice->isMoveSet) choice->x = choice->y = choice->isMoveSet = 0;
    }
    return actor.SetState(kStateStand, endsPush);
  }
  actor.ReportRemoval();
  actor.SetState(kStateWalk, endsPush);
  actor.m_isStopping = 1;
  actor.m_pathIndex = 0;
  actor.m_isLockRotation = speed == 0;
  if (speed != 0) actor.m_isMotionFreezed = 1;
}

void JumpTo(CGameActor& actor, MsgArg x, MsgArg y) {
  constexpr int kJumpSpeed = 15;
  if (CGameActor::IsPcJob(actor.GetEffectiveJob())) {
    if (CQrvEffect* trail = actor.LaunchEffect(kEffectAfterImages))
      trail->SetValue(CQrvEffect::kColored, CQrvEffect::kBriefWhiteCopies, 100);
  }
  actor.SendMsg(nullptr, AM_STOP_AT, x, y, kJumpSpeed);
  if (actor.m_stateId != kStateWalk) return;
  actor.SetAction(actor.m_baseAction + 80, 6, 1);
  actor.m_curMotion = 7;
  actor.m_isMotionFreezed = 1;
}

}  // namespace

bool CGameActor::OnPlaceMessage(int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  const Point cell{static_cast<int>(a), static_cast<int>(b)};
  switch (message) {
    case AM_MOVE:
      if (!StartWalk(*FromMsgArg<const MoveInfo>(a))) SetState(kStateStand);
      return true;
    case AM_STAND_AT: {
      const auto& info = *FromMsgArg<const ActorInfo>(a);
      TakeStand(*this, info);
      SetState(kStateStand);
      SetLookIds(info.guildId, info.emblemVersion);
      return true;
    }
    case AM_APPEAR:
      Appear(*this, *FromMsgArg<ActorInfo>(a), b);
      return true;
    case AM_APPEAR_MOVING:
    case AM_APPEAR_MOVING2:
      AppearMoving(*this, *FromMsgArg<ActorMoveInfo>(a));
      return true;
    case AM_MOVE_TO:
    case AM_MOVE_TO2:
      TakeWalkersLook(*this, *FromMsgArg<ActorMoveInfo>(a), true);
      StartWalk(*FromMsgArg<ActorMoveInfo>(a));
      return true;
    case AM_STOP_AT:
      StopAt(*this, cell, static_cast<int>(c), d == 0);
      return true;
    case AM_JUMP_TO:
      JumpTo(*this, a, b);
      return true;
    case AM_SET_OPTION:
      TakeOptions(*this, *FromMsgArg<const ActorOptions>(a), true);
      m_petActKind = FromMsgArg<const ActorOptions>(a)->petActKind;
      return true;
    case AM_SET_CELL:
      m_moveDestX = cell.x;
      m_moveDestY = cell.y;
      if (const CGameMode* mode = GetPlayedMode()) {
        const Vec3 middle = mode->GetWorldPos(cell.x, cell.y);
        SetPlace({middle.x, m_pos.y, middle.z});
      }
      return true;
    case AM_RESURRECT:
      m_stateId = kStateStand;  // SetState doesn't raise the dead
      m_isLieOnGround = 0;
      m_isPickable = 1;
      m_isDeathPending = 0;
      AllowItemUse();
      SetState(kStateStand);
      return true;
    case AM_VANISH:
      Vanish();
      return true;
  }
  return false;
}

// The end of a push that is under way would take him elsewhere.
void CGameActor::SetPlace(const Vec3& place) {
  m_pos = place;
  m_slideToX = place.x;
  m_slideToZ = place.z;
}

void CGameActor::StandOnCell(int x, int y, int dir) {
  if (const CGameMode* mode = GetPlayedMode()) SetPlace(mode->GetWorldPos(x, y));
  m_roty = static_cast<float>(((dir & 7) + 4) % 8 * 45);
  m_moveDestX = x;
  m_moveDestY = y;
}

bool CGameActor::StartWalk(const MoveInfo& move) {
  m_moveStartTime = move.startTime;
  if (!FindPath(move.srcX, move.srcY, move.subX, move.subY, move.dstX, move.dstY, m_speed)) return false;
  m_moveDestX = move.dstX;
  m_moveDestY = move.dstY;
  m_isPoseMove = 0;  // he walks instead of being carried in his pose
  SetState(kStateWalk);
  m_isStopping = 0;
  m_pathIndex = 0;
  return true;
}

bool CGameActor::FindPath(int sourceX, int sourceY, int subX, int subY, int destX, int destY, int speed) {
  const auto plan = [&](int msPerCell) {
    return CPathPlanner::GetInstance().FindPath(m_moveStartTime, sourceX, sourceY, subX, subY, destX, destY, msPerCell,
                                                m_path);
  };
  if (!plan(speed)) return false;
  const std::uint32_t serverTime = CClientContext::GetInstance().GetServerTime();
  if (static_cast<std::int32_t>(m_path.GetEndTime() - serverTime) > 0) return true;
  // He has arrived already, for the server: he hurries after.
  m_moveStartTime = serverTime;
  return plan(static_cast<int>(std::int64_t{speed} * 10 / 13));
}

void CGameActor::AddWalkDistance(const Vec3& from) { m_walkDistance += GetDistanceTo(from.x, from.z); }

// The feet follow the way that was walked.
void CGameActor::SetRandomStartFrame() {
  m_curMotion = TruncInt(m_walkDistance * 0.37f * 4 / m_motionSpeed) % GetMotionCount();
}

void CGameActor::ReportPosition() {
  CGameMode* mode = GetPlayedMode();
  if (!mode) return;
  const Point cell = mode->GetCellPos(m_pos.x, m_pos.z);
  mode->SendMsg(MM_SET_ACTOR_CELL, m_gid, cell.x, cell.y);
}

void CGameActor::ReportRemoval() { TellPlayedMode(MM_CLEAR_ACTOR_CELL, m_gid); }

void CGameActor::Vanish() {
  constexpr std::uint32_t kFadeTime = 510;
  SetGid(kNoId);
  m_auraKind = 0;
  m_hasShadow = 0;
  m_vanishTick = std::max(NowMs() + kFadeTime, 1u);
}

bool CGameActor::UpdateVanish() {
  if (m_vanishTick == 0) return true;
  const auto left = static_cast<std::int32_t>(m_vanishTick - NowMs());
  if (left < 0) return false;
  SetArgb(std::min(left / 2, 255), -1, -1, -1);
  return true;
}
