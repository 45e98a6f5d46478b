#pragma once

#include "app/messages.h"
#include "game/notices.h"
#include "packets/item_steps.h"

// A companion was to be fed, and the player has none of its food.
inline void TellOfMissingFood(int itemId) {
  ChatBoth(FormatMsg(kTextNothingToFeed, GetIdentifiedItemName(itemId)), kMissingFoodColor);
}
