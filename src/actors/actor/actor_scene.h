#pragma once

// What the sources of actors share.

#include <cstdint>

#include "actors/game_actor.h"
#include "base/trunc_int.h"
#include "game/game_mode.h"
#include "world/world.h"

// Null also while a map is taken down, when actors still tell each other things.
inline CGameMode* GetPlayedMode() {
  CGameMode* mode = GetGameMode();
  return mode && mode->m_world && mode->m_world->m_attr ? mode : nullptr;
}

inline void TellPlayedMode(int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0) {
  if (CGameMode* mode = GetPlayedMode()) mode->SendMsg(message, a, b, c);
}

inline CGameActor* FindActorInSight(std::uint32_t id) {
  const CGameMode* mode = GetPlayedMode();
  return mode ? mode->FindActorOrPlayer(id) : nullptr;
}

inline void SetOnGround(Vec3& position) {
  if (const CGameMode* mode = GetPlayedMode()) position.y = mode->m_world->m_attr->GetHeight(position.x, position.z);
}

// After a status has kept the server from answering a request to use an item.
inline void AllowItemUse() {
  if (CGameMode* mode = GetPlayedMode()) mode->m_itemUsePending = 0;
}

template <class T>
void CloseActorWindow(WindowRef<T>& window) {
  if (window) UIWindowMgr::GetInstance().DeferDelete(window);
  window = {};
}

// ---- Blows ----

inline constexpr int kHitInterval = 200;  // milliseconds between the hits of one action

// Whom a blow is meant for: an actor or a unit on the ground. Without one it goes away from the player.
struct BlowTarget {
  explicit BlowTarget(const CGameActor& attacker);

  CGameActor* actor = nullptr;
  bool isUnit = false;
  Vec3 aim;
};

inline int GetHitCount(int told) { return told >= 1 && told <= 36 ? told : 1; }
inline bool IsMultiHitAction(int action) { return action == kActBlows || action == kActEnduredBlows; }
inline float GetHitMotionFactor(int hitMotionTime) { return static_cast<float>(hitMotionTime) / 288; }

// These monsters' arrows are long on their way, also when they use a skill.
inline int GetArrowTime(int job) { return job == 1016 || job == 1420 ? 192 : 0; }

// Milliseconds until the running action hits.
inline int GetBlowDelay(const CGameActor& attacker) {
  return TruncInt(attacker.m_attackMotion * attacker.m_motionSpeed * 24);
}

// ---- Themes that others reach into ----

void StartStatePose(CGameActor& actor, int state, int action);  // nothing for a state without one
void OnAttackAction(CGameActor& attacker, const AttackInfo& attack);
void ShowLevelAura(CGameActor& actor);
