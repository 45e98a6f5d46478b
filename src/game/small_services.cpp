// Small things that actors, windows and packet handlers ask of the mode.
#include <algorithm>
#include <string>

#include "actors/game_actor.h"
#include "actors/objects/mouse_pointer.h"
#include "actors/pc/player.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "effects/effect_id.h"
#include "effects/qrv_effect.h"
#include "game/game_mode.h"
#include "game/input/targets.h"
#include "particles/effect_mgr.h"
#include "ui/control_id.h"
#include "ui/signs/gage.h"
#include "ui/window_mgr.h"
#include "world/world.h"

bool LaunchSkillEffect(int effectId, CGameActor* source, CGameActor* target, int parameter) {
  if (!source || !target) return false;
  CEffectMgr& particles = *CEffectMgr::GetInstance();
  if (particles.IsRegistered(effectId)) {
    const auto spawn = [&](int id) {
      CEffect* effect = particles.SpawnAnew(source->m_gid, id, source->m_pos, target->m_gid);
      if (effect && parameter != -1) effect->m_param = parameter;
      return effect != nullptr;
    };
    if (!spawn(effectId)) return false;
    if (effectId == kEffectFireAndAcidBottles) spawn(kEffectAcidBottle);
    return true;
  }
  CQrvEffect* effect = source->LaunchEffect(effectId);
  if (!effect) return false;
  effect->SetPoint(target->m_pos);
  if (parameter != -1) effect->SetValue(parameter);
  return true;
}

void CGameMode::SetMousePointerPos(float x, float z, int isRed) {
  const Vec2 place{x, z};
  if (m_mousePointer) m_mousePointer->SendMsg(nullptr, CMousePointer::kShowAt, ToMsgArg(&place), isRed);
}

void CGameMode::SendMousePointer(int showTicks) {
  if (m_mousePointer) m_mousePointer->SendMsg(nullptr, CMousePointer::kHideIn, showTicks);
}

bool CGameMode::CanDropItemOnGround() const {
  constexpr WindowId kInTheWay[] = {kWndEquip, kWndExchange, kWndItemStore, kWndMailList, kWndMailView, kWndAuction};
  const auto isOpen = [](WindowId id) { return UIWindowMgr::GetInstance().GetWindow(id) != nullptr; };
  return !m_npcInteraction && std::ranges::none_of(kInTheWay, isOpen);
}

bool CGameMode::HasItem(int itemId) const {
  return CClientContext::GetInstance().GetItemByIdText(std::to_string(itemId), false).m_count > 0;
}

bool CGameMode::HasEscapeItem() const {
  constexpr int kEscapeItem = 7621;
  const int* flags = m_world->m_mapFlags;
  if (flags[CWorld::kRankingMap] || flags[CWorld::kPvpMap] || flags[CWorld::kFourthMapFlag]) return false;
  return HasItem(kEscapeItem);
}

void CGameMode::RefreshPlayerGauge() {
  if (m_playerGauge) m_playerGauge->Invalidate();
  UIWindowMgr::GetInstance().Tell(kWndMessengerGroup, UM_COMMAND, kCmdMemberHp,
                                  CClientContext::GetInstance().m_accountId);
}

// The effect that draws the status icons lays them out anew, unless the interface is hidden.
void CGameMode::NotifyOwnStatus(std::uint32_t accountId) {
  constexpr int kAllHidden = 2;
  if (accountId != CClientContext::GetInstance().m_accountId) return;
  if (UIWindowMgr::GetInstance().m_hideState == kAllHidden) return;
  if (CQrvEffect* icons = GetPlayer().m_selfEffect) icons->SetValue(1);
}

void CGameMode::SetFollowTimes(int stepTime, int lossTime) {
  if (stepTime != -1) g_following.stepTime = stepTime;
  if (lossTime != -1) g_following.lossTime = lossTime;
}

bool CGameMode::IsPickupRequested(std::uint32_t objectId) const {
  return std::ranges::find(m_pickupRequests, objectId) != m_pickupRequests.end();
}

void CGameMode::AddPickupRequest(std::uint32_t objectId) {
  m_pickupRequests.push_back(objectId);
  m_pickupTime = NowMs();
}

void CGameMode::RemovePickupRequest(std::uint32_t objectId) {
  const auto request = std::ranges::find(m_pickupRequests, objectId);
  if (request != m_pickupRequests.end()) m_pickupRequests.erase(request);
}

int CGameMode::QuerySkillAttackRange(int skillId, int level) const {
  if (skillId == kAimTame) return 5;
  const CClientContext& context = CClientContext::GetInstance();
  SKILL_INFO skill = context.GetSkillById(skillId);
  if (!skill.m_isValid) skill = context.GetAddedSkillById(skillId);
  if (!skill.m_isValid) return 1;
  // What the server tells beyond the script's range of the learned level is a bonus at every level.
  int rangeOfLevel = 1, rangeOfLearned = 0;
  if (context.m_luaHost) {
    context.m_luaHost->CallFunc("GetSkillAttackRange", "ddd>dd", skillId, level, skill.m_level, &rangeOfLevel,
                                &rangeOfLearned);
  }
  return rangeOfLevel + (skill.m_attackRange - rangeOfLearned);
}
