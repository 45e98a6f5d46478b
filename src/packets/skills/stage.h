#pragma once

#include <cstdint>
#include <initializer_list>

#include "actors/game_actor.h"
#include "game/game_mode.h"

class CQrvEffect;

// The verbs with which skills are shown. An actor who is out of sight is null, and nothing is shown on him; an effect
// that wasn't made is null too.
namespace stage {

inline constexpr std::uint32_t kHpColor = 0xFF00FF00, kSpColor = 0xFF0000FF;

CQrvEffect* Launch(CGameActor* actor, int effectId);
void Launch(CGameActor* actor, std::initializer_list<int> effectIds);
void Relaunch(CGameActor& actor, int effectId);  // in place of the one that he has
CQrvEffect* LaunchAt(CGameActor* actor, int effectId, const Vec3& point);
void LaunchCounted(CGameActor& actor, int effectId, int count);
void LaunchLinked(CGameActor& actor, int effectId, std::uint32_t targetId);

void ShowNumber(CGameActor& actor, int number, std::uint32_t argb);
void Shake();

// Frames first to last of an action; the last is held until the time is over.
void Pose(CGameActor& actor, int action, int first, int last, int milliseconds);

// These two skills call their target by his name.
inline bool IsPartnerSkill(int skillId) { return skillId == 334 || skillId == 335; }
void Shout(CGameMode& mode, int skillId, const CGameActor* source, MsgArg value);

// Plays the action that the monsters' table names for a skill; false when it has no entry. A faulty entry counts as
// one, and may open a box: the actor can be gone afterwards.
bool PlayMonsterAction(CGameActor& actor, int skillId);
void CheckMonsterAction(const CGameActor& actor, int skillId);  // only the box

}  // namespace stage
