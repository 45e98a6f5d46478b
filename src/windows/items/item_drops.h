#pragma once

#include <cstdint>
#include <functional>

#include "base/message_arg.h"
#include "data/drag_info.h"
#include "data/items/item_info.h"

inline constexpr int kMostInOrder = INT16_MAX;  // of one kind: the requests carry its count in 16 bits

// Does what dropping the dragged thing on that window means, if anything. The drag ends, at the latest when the player
// has told how many.
void DropItemOn(int windowId, const DragInfo& drag);

// For a window with its own use for an item of the inventory: refuses the ammunition in use, asks how many, ends the
// drag. The item has the chosen count. Nothing is called when the drag is another, or the window has closed meanwhile.
void TakeFromInventory(int windowId, const DragInfo& drag, const std::function<void(const ITEM_INFO&)>& take);
// The same for one of the pile, without the question.
void TakeOneFromInventory(int windowId, const DragInfo& drag, const std::function<void(const ITEM_INFO&)>& take);

void EndItemDrag();

// A mode message that only asks the server for something; a replay asks nothing.
void AskServer(int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0);
