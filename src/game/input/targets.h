#pragma once

#include <cstdint>

#include "data/jobs/job_rules.h"

class CGameActor;
class CGameMode;
struct PickEntry;

// Whom a click may be aimed at. The cursor and the order both ask here.

// What is aimed like a skill without being one.
enum PseudoSkill : int { kAimTame = 10000, kAimMarry = 20000, kAimAdopt = 20001, kAimCollect = 40000 };

bool IsAimingAtActor(const CGameMode& mode);
// Shift turns a click towards players and away from monsters. Skills that help turn Shift round.
bool IsMeantForPlayers(const CGameMode& mode);

// An actor may be null: he has left since he was drawn, and counts as dead.
bool IsLiving(const CGameActor* actor);
bool IsHostile(const CGameMode& mode, std::uint32_t playerId, const CGameActor* actor, const PickEntry* entry);
bool IsGuildsOwn(const CGameActor* monster);  // it guards the player's guild in a war
bool IsPrey(const CGameMode& mode, const CGameActor* monster);
bool IsFreeForAll(const CGameMode& mode);  // companions of others may be attacked here
bool IsNameHidden(const CGameMode& mode, const CGameActor* actor);

inline constexpr char kHiddenName[] = "??????";
