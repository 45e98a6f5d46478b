#include "game/input/companion_orders.h"

#include <utility>

#include "actors/game_actor.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "game/input/controls.h"
#include "game/input/targets.h"

namespace {

// One of the two, as the mouse leads it. One that isn't ready takes no order, but still uses the click up.
class LedCompanion {
 public:
  explicit LedCompanion(CompanionKind kind) : m_kind(kind) {}

  bool IsPresent() const { return m_kind == kHomunculus ? m_context.m_homunKnown : m_context.m_merKnown; }
  bool IsButtonPressed() const { return m_kind == kHomunculus ? IsSecondaryPressed() : IsPrimaryPressed(); }
  bool IsOwnSkill(int id) const {
    return m_kind == kHomunculus ? CClientContext::IsHomunSkillId(id) : CClientContext::IsMerSkillId(id);
  }
  CClientContext::CompanionChoice& GetChoice() const {
    return m_kind == kHomunculus ? m_context.m_homunChoice : m_context.m_merChoice;
  }

  CGameActor* FindReady() const {
    CGameActor* actor = m_context.FindActor(m_kind == kHomunculus ? m_context.m_homunId : m_context.m_merId);
    return actor && (m_kind == kHomunculus ? actor->HasHomunAI() : actor->HasMercAI()) ? actor : nullptr;
  }
  void Order(const CompanionCommand& command) const {
    if (CGameActor* actor = FindReady()) actor->SetIntArray(command, m_kind);
  }
  void OrderNext(const CompanionCommand& command) const {
    if (CGameActor* actor = FindReady()) actor->SetIntArray2(command, m_kind);
  }

  void PointAtEnemy(CGameMode& mode, int targetId) const {
    const CompanionCommand attack{kOrderAttack, 0, 0, 0, 0, targetId};
    CClientContext::CompanionChoice& choice = GetChoice();
    if (IsShiftHeld()) {
      OrderNext(attack);
    } else if (choice.isTargetChosen && choice.targetId == targetId) {
      Order(attack);
      choice.isTargetChosen = 0;
    } else {
      mode.SetCursor(kCursorAimAtTarget);
      choice = {.targetId = targetId, .isTargetChosen = 1};
    }
    choice.isClickUsed = 1;
  }

  void PointAtCell(Point cell) const {
    if (std::exchange(GetChoice().isClickUsed, 0)) return;
    const CompanionCommand move{kOrderMove, cell.x, cell.y};
    if (IsShiftHeld()) return OrderNext(move);
    GetChoice() = {.x = cell.x, .y = cell.y, .isMoveSet = 1};
    Order(move);
  }

  void UseSkillOn(const CGameMode& mode, int targetId) const {
    Order({kOrderSkillOnActor, 0, 0, mode.m_targetSkillLevel, mode.m_targetSkillId, targetId});
  }

  void UseSkillOn(const CGameMode& mode, Point cell) const {
    const CGameActor* actor = FindReady();
    const int state = actor ? actor->m_stateId : kStateDead;
    if (state != kStateStand && state != kStateWalk && state != kStatePushed) return;
    Order({kOrderSkillOnCell, cell.x, cell.y, mode.m_targetSkillLevel, mode.m_targetSkillId, 0});
  }

 private:
  CompanionKind m_kind;
  CClientContext& m_context = CClientContext::GetInstance();
};

}  // namespace

bool OrderCompanionsAt(CGameMode& mode, std::uint32_t targetId, bool mayAttack, bool isEnemy) {
  const auto target = static_cast<int>(targetId);
  for (const CompanionKind kind : {kHomunculus, kMercenary}) {
    const LedCompanion companion(kind);
    if (!companion.IsPresent()) continue;
    if (mayAttack && companion.IsButtonPressed() && IsAltHeld()) companion.PointAtEnemy(mode, target);
    if (IsPrimaryPressed() && companion.IsOwnSkill(mode.m_targetSkillId) && (isEnemy || kind == kHomunculus)) {
      companion.UseSkillOn(mode, target);
      return true;
    }
  }
  return false;
}

bool OrderCompanionsTo(CGameMode& mode, Point cell, Handled& handled) {
  for (const CompanionKind kind : {kHomunculus, kMercenary}) {
    const LedCompanion companion(kind);
    if (!companion.IsPresent() || !companion.IsButtonPressed()) continue;
    if (IsAltHeld()) {
      companion.PointAtCell(cell);
      return true;
    }
    companion.GetChoice() = {};
    if (kind == kMercenary && mode.m_targetMode == kAimCell && companion.IsOwnSkill(mode.m_targetSkillId)) {
      companion.UseSkillOn(mode, cell);
      handled = kMouseTaken;
      return true;
    }
  }
  return false;
}

void DismissCompanionOrder(CompanionKind kind) { LedCompanion(kind).Order({}); }
