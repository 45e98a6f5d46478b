#pragma once

#include <cstdint>
#include <functional>
#include <string>

// Names are empty until the server has told them. Start-up sets both to the game mode's.

// A character's, wherever it is: CGameMode::GetNameOrRequest, which asks the server for one that it doesn't know.
inline std::function<std::string(std::uint32_t charId)> g_getCharName;
// That of an actor on this map: CGameMode::GetCachedName, which asks nobody.
inline std::function<std::string(std::uint32_t actorId)> g_getActorName;
