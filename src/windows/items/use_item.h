#pragma once

struct ITEM_INFO;

// What a double click on an item of the inventory asks for: it is used, worn, or set into equipment.
void UseInventoryItem(const ITEM_INFO& item);
