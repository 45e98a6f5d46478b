#pragma once

#include <cstdint>

class CGameMode;

// What the buttons do to an actor, be he found under the cursor just now or some steps ago. False: the click was a
// companion's skill.
bool ClickPlayer(CGameMode& mode, std::uint32_t id, bool isHostile, bool isLiving);
bool ClickMonster(CGameMode& mode, std::uint32_t id, bool isPrey);

void BeginActorOrder(CGameMode& mode, std::uint32_t id);  // an attack, or the skill that is aimed
