// The player's own character: how he comes into the world, walks and turns.
#include "actors/pc/player.h"

#include <cmath>
#include <utility>

#include "base/clock.h"
#include "base/trunc_int.h"
#include "data/client_context.h"
#include "data/guild_info.h"
#include "effects/effect_id.h"
#include "effects/qrv_effect.h"
#include "game/game_mode.h"
#include "net/packet_builder.h"
#include "quest/navi_mgr.h"
#include "render/renderer.h"
#include "world/world.h"

CPlayer::CPlayer()
    : m_lastAttackReqTime(NowMs() - kAttackPause - 1),
      m_lastChaseReqTime(m_lastAttackReqTime),
      m_lastMoveReqTime(m_lastAttackReqTime) {
  CClientContext& context = CClientContext::GetInstance();
  CWorld& world = *CWorld::GetInstance();
  SetGid(context.m_accountId);
  m_speed = context.m_speed;
  if (!world.m_mode) return;  // a map that is only looked at
  world.m_player = this;      // his statuses and their sounds ask for him already

  StandOnCell(context.m_cellX, context.m_cellY, context.m_dir);
  m_lookId1 = CGuildInfo::GetInstance().m_guildId;
  m_lookId2 = CGuildInfo::GetInstance().m_emblemId;
  m_screenX = CRenderer::GetInstance()->m_width / 2;
  m_screenY = CRenderer::GetInstance()->m_height / 2;
  SetState(kStateStand);
  // SetOption shows them once.
  const bool doesOptionShowStatuses = context.m_statusRestartCount == CClientContext::kStatusesKnown;
  WearCharacterLook();
  LaunchHideModeEffect();
  if (context.m_statusRestartCount >= CClientContext::kStatusesKnown && !doesOptionShowStatuses) ApplyStatusEffects();
  PacketBuilder(PACKET_CZ_SET_SIMPLE_EFFECTS).U32(!context.m_isEffectOn).Send();
}

void CPlayer::WearCharacterLook() {
  CClientContext& context = CClientContext::GetInstance();
  ActorLook look;
  look.effectState = static_cast<int>(context.m_option);
  look.job = context.GetEffectiveJob();
  look.sex = context.GetSex();
  look.head = context.m_headStyle;
  look.weapon = context.m_weapon;
  look.shield = context.m_shield;
  look.accessory1 = context.m_accessory1;
  look.accessory2 = context.m_accessory2;
  look.accessory3 = context.m_accessory3;
  look.headPalette = context.m_headPalette;
  look.bodyPalette = context.m_bodyPalette;
  // The look depends on the option, and SetOption must still see it change.
  const int option = std::exchange(m_effectState, look.effectState);
  SetLook2(look);
  m_effectState = option;
  SetLookValue41(context.m_robe, false);
  SetOption(context.m_bodyState, look.effectState, context.m_healthState, false);
  SetLookValue39(context.m_param4);
}

void CPlayer::LaunchHideModeEffect() {
  SendMsg(this, AM_STOP_EFFECT, kEffectStatusIcons);
  m_selfEffect = LaunchEffect(kEffectStatusIcons);
}

bool CPlayer::OnProcess() {
  FreezeIfPetrified();
  ProcessStatusTimers();
  ProcessDelayedMsgs();
  UpdateAttachedWindows();
  RecoverColor();
  // A box may open inside an order, and the map may change while it is up.
  const ObjectRef self(this);
  DriveOrder();
  if (!self) return true;
  const bool isAlive = ProcessFigure();
  if (const CGameMode* mode = CWorld::GetInstance()->m_mode) {
    const Point cell = mode->GetCellPos(m_pos.x, m_pos.z);
    if (std::exchange(m_guidedCell, cell) != cell) CNaviMgr::GetInstance().OnPlayerCellChanged(cell.x, cell.y);
  }
  return isAlive;
}

MsgArg CPlayer::SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  const int x = static_cast<int>(a), y = static_cast<int>(b);
  switch (message) {
    case AM_MOVE:
      Move(*FromMsgArg<const MoveInfo>(a));
      break;
    case AM_STAND:
      SetState(kStateStand);
      break;
    case AM_TURN_TO_CELL:
      TurnToCell(x, y);
      break;
    case AM_MOVE_ORDER:
      OrderMove(x, y);
      break;
    case AM_REQUEST_MOVE:
      RequestMove(x, y);
      break;
    default:
      if (!OnOrderMessage(message, a, b, c)) return CPc::SendMsg(sender, message, a, b, c, d);
  }
  return 0;
}

void CPlayer::SetState(int state, int endsPush) {
  constexpr int kDeathEffectLife = 300;
  if (m_stateId == kStateDead) return;
  if (state != kStateWalk) m_reqMoveX = m_reqMoveY = -1;
  if (m_hasDeferredMove && IsWalkDeferred()) {
    m_hasDeferredMove = 0;
    SendMsg(this, AM_REQUEST_MOVE, std::exchange(m_deferredMoveX, -1), std::exchange(m_deferredMoveY, -1));
  }
  if (state == kStateDead) {
    GetGameMode()->SendMsg(MM_HIDE_GROUND_CURSOR, 0);
    GetGameMode()->SpawnDummyEffectLauncher(m_pos, kEffectDevil, kDeathEffectLife);
    g_screenWaveCount = 0;
  }
  CPc::SetState(state, endsPush);
  // Only songs repeat their pose. Who begins one stays with those for whom he sings.
  const bool isAttacking = m_proceedType == kProceedAttack || m_proceedType == kProceedAttackSlow;
  if (state >= kFirstStatePose && m_isSeqRange && m_seqRepeat && isAttacking) SendMsg(this, AM_ORDER_CANCEL);
}

bool CPlayer::IsStanding() const { return m_stateId == kStateStand || m_stateId >= kFirstStatePose; }

// ---- Walking ----

bool CPlayer::IsWalkDeferred() const {
  return m_stateId == kStateAttack || m_stateId == kStatePickUp || m_stateId == kStateSit;
}

void CPlayer::OrderMove(int x, int y) {
  SendMsg(this, AM_ORDER_CANCEL);
  m_hasDeferredMove = IsWalkDeferred();
  m_deferredMoveX = m_hasDeferredMove ? x : -1;
  m_deferredMoveY = m_hasDeferredMove ? y : -1;
  if (!m_hasDeferredMove) SendMsg(this, AM_REQUEST_MOVE, x, y);
}

void CPlayer::RequestMove(int x, int y) {
  constexpr std::uint32_t kAnswerTime = 1000;
  if (m_isMoveReqPending && ElapsedMs(m_lastMoveReqTime) <= kAnswerTime) return;
  m_isMoveReqPending = 1;
  m_lastMoveReqTime = NowMs();
  GetGameMode()->SendMsg(MM_REQ_MOVE, x, y);
}

void CPlayer::Move(const MoveInfo& move) {
  m_isMoveReqPending = 0;
  m_speed = CClientContext::GetInstance().m_speed;
  if (StartWalk(move)) return;
  const SubCell here = GetGameMode()->GetCellAndSubCell(m_pos.x, m_pos.z);
  StartWalk({move.startTime, here.x, here.y, here.subX, here.subY, move.dstX, move.dstY});
}

// The head goes first; the body follows when the head alone isn't enough.
void CPlayer::TurnToCell(int x, int y) {
  if (m_stateId != kStateStand && m_stateId != kStatePushed && m_stateId != kStateSit) return;
  const Vec3 place = GetGameMode()->GetWorldPos(x, y);
  const float angle = GetRotationDeg(m_pos.x, m_pos.z, place.x, place.z);
  int turn = TruncInt(m_roty - angle);
  if (turn < 0) turn += 360;
  const int sector = TruncInt((static_cast<float>(turn) + 22.5f) / 45) & 7, side = sector < 4 ? 1 : 2;
  const bool isSlight = sector == 1 || sector == 7;
  if (sector % 4 == 0 || (isSlight && m_headDir == side)) {
    m_roty = angle;
    m_headDir = 0;
  } else {
    m_headDir = side;
    if (!isSlight) m_roty = std::fmod(angle + (side == 1 ? 45 : 315), 360.f);
  }
  m_curMotion = m_headDir;
  // Rounded, because due west comes out a hair below 270 degrees.
  GetGameMode()->SendMsg(MM_REQ_TURN, (std::lround(m_roty) + 180) / 45 % 8, m_headDir);
}
