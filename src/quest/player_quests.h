#pragma once

#include <string>

#include "data/player_quest.h"

// What windows and chat lines need to know of the quests that the player has taken.

bool IsPlayerQuest(int questId);
PlayerQuest GetPlayerQuest(int questId);  // with the id 0 when he hasn't taken it
// By the catalogue, else by the table of the client's data; empty when neither knows the quest.
std::string FindQuestTitle(int questId);
void RequestQuestToggle(int questId);  // an active quest goes on hold, any other becomes active
