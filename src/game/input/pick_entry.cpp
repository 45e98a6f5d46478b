// What lies under the cursor: the shape that the cursor takes, and what a press does to it.
#include "actors/objects/skill.h"
#include "actors/pc/player.h"
#include "data/client_context.h"
#include "data/id_list.h"
#include "game/game_mode.h"
#include "game/input/actor_orders.h"
#include "game/input/companion_orders.h"
#include "game/input/controls.h"
#include "game/input/targets.h"
#include "net/packet_builder.h"
#include "world/actor_pick.h"
#include "world/world.h"

namespace {

constexpr int kAlsoForCompanions = 231;  // skill

// What takes a press lets a button that stays down walk on.
Handled TakeUnlessHeld() { return IsPrimaryHeld() ? kMouseShared : kMouseTaken; }

bool IsAnyPressed() { return IsPrimaryPressed() || IsSecondaryPressed(); }

// A player or a mercenary. True when a click would act on him.
bool ShowCursorOnPerson(CGameMode& mode, bool isHostile, bool isLiving) {
  const bool isAiming = IsAimingAtActor(mode);
  if (isHostile && isLiving) {
    mode.SetCursor(isAiming ? kCursorAimAtTarget : kCursorAttack);
    return true;
  }
  mode.SetCursor(isAiming && isLiving ? kCursorAimAtNothing : kCursorNormal);
  return false;
}

bool IsPet(const CGameActor* actor) { return actor && actor->m_clevel == CGameActor::kPetLevel; }

void PickSelf(CGameMode& mode, const PickEntry& entry) {
  const bool isMeant = IsMeantForPlayers(mode) || entry.extra || mode.m_world->m_mapFlags[CWorld::kRankingMap] ||
                       CClientContext::GetInstance().m_isPickingLimited;
  if (!IsPrimaryPressed() || !isMeant || OrderCompanionsAt(mode, entry.id, false, true)) return;
  if (mode.m_targetMode == kAimAnybody) BeginActorOrder(mode, entry.id);
}

Handled PickPlayer(CGameMode& mode, const PickEntry& entry, const CGameActor* actor) {
  const bool isHostile = IsHostile(mode, entry.id, actor, &entry);
  const bool isTarget = ShowCursorOnPerson(mode, isHostile, IsLiving(actor));
  if (isTarget || (IsPrimaryIdle() && !mode.m_actionMode && !mode.m_monsterCandidateId)) {
    mode.m_playerCandidateId = entry.id;
  }
  if (IsAnyPressed()) ClickPlayer(mode, entry.id, isHostile, IsLiving(actor));
  return isTarget ? kMouseTaken : kMouseFree;
}

Handled PickTalker(CGameMode& mode, const PickEntry& entry, const CGameActor* actor) {
  CPlayer& player = mode.GetPlayer();
  mode.SetCursor(kCursorTalk);
  if (IsAnyPressed() && actor && (player.IsStanding() || player.m_stateId == kStateSit)) {
    const Point cell = mode.GetCellPos(actor->m_pos.x, actor->m_pos.z);
    player.SendMsg(nullptr, AM_TURN_TO_CELL, cell.x, cell.y);
    PacketBuilder(PACKET_CZ_CONTACT_NPC).U32(entry.id).U8(1).Send();
  }
  return TakeUnlessHeld();
}

Handled PickMonster(CGameMode& mode, const PickEntry& entry, const CGameActor* actor) {
  const bool isPrey = IsPrey(mode, actor);
  if (mode.m_walkRepeatAllowed) {
    if (IsAimingAtActor(mode)) {
      mode.SetCursor(isPrey ? kCursorAimAtTarget : kCursorAimAtNothing);
    } else {
      mode.SetCursor(isPrey && !IsPet(actor) ? kCursorAttack : kCursorNormal);
    }
  }
  if (IsPrimaryIdle() && !mode.m_actionMode) mode.m_monsterCandidateId = entry.id;
  if (IsAnyPressed()) ClickMonster(mode, entry.id, isPrey);
  return TakeUnlessHeld();
}

Handled PickItem(CGameMode& mode, const PickEntry& entry) {
  mode.SetCursor(kCursorPickUp);
  if (IsPrimaryPressed() && mode.m_targetMode == kAimNothing) {
    mode.GetPlayer().SendMsg(nullptr, AM_ORDER_PICKUP, static_cast<std::uint32_t>(entry.id));
  }
  return TakeUnlessHeld();
}

Handled PickSkillUnit(CGameMode& mode, const PickEntry& entry) {
  constexpr IdRange kHostileInPvp[] = {141, {143, 145}, {147, 153}, {190, 194}, 203, {210, 218}, 222, {229, 233}, 240};
  constexpr IdRange kSkillsThatSpareUnits[] = {{215, 218}};
  const bool canBeHit = CSkill::IsBreakable(entry.code);
  const bool looksHostile = CClientContext::GetInstance().IsPvpMap() ? IsListed(kHostileInPvp, entry.code) : canBeHit;
  const bool isAimed = mode.m_targetMode == kAimTrap;
  mode.SetCursor(isAimed ? kCursorAimAtNothing : looksHostile ? kCursorAttack : kCursorNormal);
  if (IsAnyPressed() && (canBeHit ? !IsListed(kSkillsThatSpareUnits, mode.m_targetSkillId) : isAimed)) {
    SKILL_INFO skill;
    skill.m_skillId = mode.m_targetSkillId;
    skill.m_level = mode.m_targetSkillLevel;
    mode.GetPlayer().SendMsg(nullptr, AM_ORDER_ITEM_SKILL, static_cast<std::uint32_t>(entry.id), ToMsgArg(&skill));
  }
  return TakeUnlessHeld();
}

// A press that has given an order stays taken, or the ground would make a walk of it.
Handled PickHomunculus(CGameMode& mode, const PickEntry& entry, const CGameActor* actor) {
  const bool isOwn = CClientContext::GetInstance().IsHomunId(entry.id), isEnemy = IsFreeForAll(mode) && !isOwn;
  mode.SetCursor(kCursorNormal);
  if (!isEnemy && mode.m_targetSkillId != kAlsoForCompanions) return kMouseFree;
  if (IsLiving(actor)) {
    const int* flags = mode.m_world->m_mapFlags;
    const bool isFight = flags[CWorld::kRankingMap] || flags[CWorld::kPvpMap];
    mode.SetCursor(isFight && !isOwn ? kCursorAttack : kCursorAimAtTarget);
    mode.m_monsterCandidateId = entry.id;
  }
  if (IsAnyPressed()) {
    mode.SetCursor(isEnemy ? kCursorAttack : kCursorNormal);
    mode.ActOnActor(entry.id, 1);
    mode.m_continuousAttack = 0;
  }
  return kMouseTaken;
}

Handled PickMercenary(CGameMode& mode, const PickEntry& entry, const CGameActor* actor) {
  const bool isOwn = CClientContext::GetInstance().IsMerId(entry.id), isMeant = IsMeantForPlayers(mode);
  const bool isTarget = ShowCursorOnPerson(mode, isMeant || (IsFreeForAll(mode) && !isOwn), IsLiving(actor));
  if (isTarget) mode.m_playerCandidateId = entry.id;
  if (!IsAnyPressed()) return isTarget ? kMouseTaken : kMouseFree;
  mode.SetCursor(kCursorNormal);
  const bool acts = (isMeant || entry.extra || IsFreeForAll(mode)) && (!isOwn || mode.m_targetMode == kAimAnybody);
  return acts && mode.ActOnActor(entry.id, 1) ? kMouseTaken : kMouseFree;
}

bool HasCursorMoved(const CGameMode& mode) {
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  return mouse.m_x != mode.m_lastMouseX || mouse.m_y != mode.m_lastMouseY;
}

}  // namespace

Handled CGameMode::ProcessPickEntry(const PickEntry& entry, Handled handled) {
  if (CClientContext::GetInstance().IsMyActorId(entry.id)) {
    PickSelf(*this, entry);
    return handled;
  }
  if (entry.kind == kPickItem) return PickItem(*this, entry);
  if (entry.kind == kPickSkillUnit) return PickSkillUnit(*this, entry);
  if (entry.kind == kPickPet) {
    SetCursor(kCursorNormal);
    return kMouseFree;
  }
  const CGameActor* actor = m_world->FindActorById(entry.id);
  if (entry.kind == kPickCompanion) {
    return CClientContext::IsHomunJobEx(entry.code) ? PickHomunculus(*this, entry, actor)
                                                    : PickMercenary(*this, entry, actor);
  }
  if (entry.code == kPortalJob) {
    SetCursor(kCursorPortal);
    return kMouseShared;
  }
  if (CClientContext::IsPlayerJob(entry.code)) return PickPlayer(*this, entry, actor);
  if (IsTalkerJob(entry.code)) return PickTalker(*this, entry, actor);
  if (IsMonsterJob(entry.code)) return PickMonster(*this, entry, actor);
  return handled;
}

// A candidate is an actor whom the cursor has found. He stays chosen while it rests, whoever else walks by.
Handled CGameMode::ProcessObjectUnderCursor(Handled handled, const PickEntry* entry) {
  if (UIWindowMgr::GetInstance().GetWindow(kWndCollectionSystem) || m_targetMode == kAimCell) return handled;
  const bool isOverWindow = handled == kMouseTaken;
  if (isOverWindow) {
    entry = nullptr;
    if (!m_continuousAttack) m_playerCandidateId = m_monsterCandidateId = 0;
  }

  if (m_actionMode) {
    if (!isOverWindow) SetCursor(kCursorAttack);
    if (!m_continuousAttack) {
      if (IsPrimaryHeld()) return kMouseTaken;
      if (!entry && !m_playerCandidateId && !m_monsterCandidateId) m_actionMode = 0;
    } else if (IsPrimaryPressed()) {
      SendMsg(MM_SET_ACTION_MODE, 0);
      m_continuousAttack = 0;
    } else if (!isOverWindow) {
      SetCursor(kCursorNormal);
    }
  }
  if (!m_actionMode && !entry) {
    if (!m_continuousAttack && !IsPrimaryPressed() && HasCursorMoved(*this)) {
      m_playerCandidateId = m_monsterCandidateId = 0;
    }
    return handled;
  }

  if (!m_continuousAttack && m_monsterCandidateId) {
    if (entry && entry->kind == kPickPet) {
      SetCursor(kCursorNormal);
      return kMouseFree;
    }
    if (entry && entry->kind == kPickCompanion) {
      SetCursor(kCursorNormal);
      ShowHoverName(entry->id);
      return ProcessPickEntry(*entry, handled);
    }
    CGameActor* monster = m_world->FindActorById(m_monsterCandidateId);
    if (monster) {
      ProcessMonsterCandidate(handled, entry, *monster);
    } else {
      m_monsterCandidateId = 0;
    }
  } else if (!m_continuousAttack && m_playerCandidateId) {
    CGameActor* player = m_world->FindActorById(m_playerCandidateId);
    if (player) {
      ProcessPlayerCandidate(handled, entry, *player);
    } else {
      m_playerCandidateId = 0;
    }
  } else if (entry && handled == kMouseFree) {
    ShowHoverName(entry->id);
    handled = ProcessPickEntry(*entry, handled);
  }
  return handled;
}

void CGameMode::ProcessPlayerCandidate(Handled& handled, const PickEntry* entry, CGameActor& actor) {
  const bool isHostile = IsHostile(*this, actor.m_gid, &actor, entry);
  if (ShowCursorOnPerson(*this, isHostile, IsLiving(&actor))) handled = kMouseTaken;
  if (!ClickPlayer(*this, actor.m_gid, isHostile, IsLiving(&actor))) return;
  if (HasCursorMoved(*this)) m_playerCandidateId = 0;
  ShowHoverName(m_playerCandidateId);
}

void CGameMode::ProcessMonsterCandidate(Handled& handled, const PickEntry* /*entry*/, CGameActor& actor) {
  const bool isSpared = IsPet(&actor) || IsGuildsOwn(&actor);
  SetCursor(IsAimingAtActor(*this) ? kCursorAimAtTarget : isSpared ? kCursorNormal : kCursorAttack);
  handled = kMouseTaken;
  if (!ClickMonster(*this, actor.m_gid, IsPrey(*this, &actor))) return;
  if (HasCursorMoved(*this) && !m_continuousAttack && IsPrimaryIdle()) m_monsterCandidateId = 0;
  ShowHoverName(m_monsterCandidateId);
  if (!IsLiving(&actor)) m_monsterCandidateId = 0;
}

void CGameMode::SnapCursorToEntry(const PickEntry* entry, Handled handled) {
  CClientContext& context = CClientContext::GetInstance();
  m_cursorOffsetX = m_cursorOffsetY = 0;
  if (handled != kMouseFree) return;
  context.UpdateMonsterSnap(IsAimingAtActor(*this));
  if (!entry) return;
  const bool isPatient = m_targetSkillId == kAlsoForCompanions && entry->kind == kPickCompanion &&
                         CClientContext::IsHomunJobEx(entry->code);
  const bool isMonster = context.m_monsterSnap && IsPreyJob(entry->code);
  if (!isPatient && !isMonster && !(context.m_isItemSnap && entry->kind == kPickItem)) return;
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  m_cursorOffsetX = (entry->x0 + entry->x1) / 2 - static_cast<float>(mouse.m_x);
  m_cursorOffsetY = (entry->y0 + entry->y1) / 2 - static_cast<float>(mouse.m_y);
}
