#pragma once

#include <cstdint>

#include "actors/pc/pc.h"

class CQrvEffect;

// The order that the player's character carries out.
enum ProceedType : int {
  kProceedNone,
  kProceedAttack,
  kProceedPickUp,
  kProceedSkill,
  kProceedGroundSkill,
  kProceedAttackSlow,  // the target is much slower: it is sought where it is, not where it walks to
  kProceedUnitSkill,
};

// The actor of the signed-in character. He turns orders into requests to the game mode, and walks when the server says.
class CPlayer : public CPc {
 public:
  static constexpr int kSingleAttack = 2;  // of m_attackMode; other values but 0 repeat it

  CPlayer();
  bool OnProcess() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  void SetState(int state, int endsPush = 1) override;
  void ReportPosition() override {}  // he is never in his own way
  void ReportRemoval() override {}

  void ApplyStatusEffects() { ReapplyStatuses(); }
  bool IsStanding() const;      // if only in the pose of a skill: he keeps it until he does something else
  void LaunchHideModeEffect();  // the mark that he has while the windows are shown

  int m_proceedType = kProceedNone;
  std::uint32_t m_proceedTargetGid = 0;  // an actor, an item or a skill's unit
  int m_attackMode = 0, m_isAttackRequested = 0, m_attackReqCount = 0;
  int m_skillId = 0, m_skillLevel = 0, m_skillCellX = 0, m_skillCellY = 0;
  int m_reqMoveX = -1, m_reqMoveY = -1;  // where an order has asked to walk
  int m_isMoveReqPending = 0;
  int m_hasDeferredMove = 0, m_deferredMoveX = -1, m_deferredMoveY = -1;  // clicked while he couldn't walk
  std::uint32_t m_lastAttackReqTime, m_lastChaseReqTime, m_lastMoveReqTime;
  std::uint32_t m_lastUnitAttackTime = 0;  // at something on the ground
  ObjectRef<CQrvEffect> m_selfEffect;      // draws the icons of his statuses

 private:
  static constexpr std::uint32_t kAttackPause = 1200;  // no request waits longer for its turn

  void WearCharacterLook();
  void Move(const MoveInfo& move);
  void OrderMove(int x, int y);
  void RequestMove(int x, int y);
  void TurnToCell(int x, int y);
  bool IsWalkDeferred() const;

  // Orders: taken, then driven in each tick.
  bool OnOrderMessage(int message, MsgArg a, MsgArg b, MsgArg c);
  void OrderAttack(std::uint32_t targetId, int mode);
  void OnButtonReleased();
  void RequestAttack(int action, std::uint32_t unitId, int unitJob);
  void UseGroundSkill();
  void DriveOrder();
  void DriveAttack();
  void DrivePickUp();
  void DriveSkill();
  void DriveGroundSkill();
  void DriveUnitSkill();
  void FinishOrder(int lastMessage);
  bool HasReached(float distance, int range) const;
  bool TakeGoal(Point cell);  // false: he has asked for that one already

  Point m_guidedCell{-1, -1};  // what the route guide heard last
};
