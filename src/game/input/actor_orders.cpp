// Orders on actors: attacking, using a skill, following.
#include "game/input/actor_orders.h"

#include <algorithm>

#include "actors/pc/player.h"
#include "app/messages.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "game/input/companion_orders.h"
#include "game/input/controls.h"
#include "game/input/targets.h"
#include "game/notices.h"
#include "world/world.h"

void BeginActorOrder(CGameMode& mode, std::uint32_t id) {
  const CClientContext& context = CClientContext::GetInstance();
  mode.SendMsg(MM_SET_ACTION_MODE, 1);
  mode.m_actionTargetId = id;
  mode.m_walkRepeatAllowed = 0;
  mode.m_continuousAttack = !context.IsPvpMap() && (IsCtrlHeld() || context.m_isNoCtrl);
  mode.ActOnActor(id, !mode.m_continuousAttack);
}

bool ClickPlayer(CGameMode& mode, std::uint32_t id, bool isHostile, bool isLiving) {
  const bool mayAttack = (isHostile || CClientContext::GetInstance().IsPvpMap()) && isLiving && !IsAimingAtActor(mode);
  if (OrderCompanionsAt(mode, id, mayAttack, isHostile)) return false;
  if (IsPrimaryPressed() && isHostile && !IsAltHeld()) BeginActorOrder(mode, id);
  if (IsSecondaryPressed() && IsShiftHeld() && !mode.IsOverweight()) {
    mode.SendMsg(MM_SET_ACTION_MODE, 1);
    g_following.targetId = id;
    mode.m_walkRepeatAllowed = 0;
  }
  return true;
}

bool ClickMonster(CGameMode& mode, std::uint32_t id, bool isPrey) {
  if (OrderCompanionsAt(mode, id, true, isPrey)) return false;
  if (IsPrimaryPressed() && isPrey && !IsAltHeld()) {
    mode.m_monsterCandidateId = id;
    BeginActorOrder(mode, id);
  } else if (!mode.m_continuousAttack && GetPrimaryButton() == CMouseDevice::kReleased) {
    mode.m_monsterCandidateId = 0;
  }
  return true;
}

// 1 when the player has got an order.
int CGameMode::ActOnActor(std::uint32_t actorId, int isSingleAttack) {
  if (m_targetSkillId != kAimTame && IsOverweight() && m_targetSkillId != kAimCollect) return 0;
  CPlayer& player = GetPlayer();
  if (m_targetMode == kAimNothing) {
    player.SendMsg(nullptr, AM_ORDER_ATTACK, actorId, isSingleAttack);
    return 1;
  }
  if (!IsAimingAtActor(*this)) return 0;
  player.SendMsg(nullptr, AM_ORDER_SKILL, actorId, m_targetSkillId);
  player.SendMsg(nullptr, AM_SET_SKILL_LEVEL, m_targetSkillLevel);
  return 1;
}

void CGameMode::AimAtPartyMember(std::uint32_t actorId) {
  if (m_playerDead || !IsAimingAtActor(*this)) return;
  if (actorId != CClientContext::GetInstance().m_accountId || m_targetMode == kAimAnybody) ActOnActor(actorId, 1);
}

bool CGameMode::IsOverweight() const {
  const CClientContext& context = CClientContext::GetInstance();
  if (std::int64_t{context.m_weight} * 100 / std::max(context.m_maxWeight, 1) < 90) return false;
  ChatRaised(GetMsgString(kTextTooLoadedToFight), kChatRed);
  return true;
}

void CGameMode::UpdateActionTarget() {
  if (!g_following.targetId && !m_actionMode) {
    SendMsg(MM_HIDE_GROUND_CURSOR);
    return;
  }
  CGameActor* target = m_world->FindActorById(g_following.targetId ? g_following.targetId : m_actionTargetId);
  if (!target) return;
  m_targetBalloonStale = 0;
  ShowTargetNameBalloon(*target);
  if (target->GetEffectiveJob() == kPortalJob) {
    SendMsg(MM_HIDE_GROUND_CURSOR);
  } else {
    SendMsg(MM_PLACE_GROUND_CURSOR, static_cast<int>(target->m_pos.x), static_cast<int>(target->m_pos.z));
  }
}
