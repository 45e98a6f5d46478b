#pragma once

#include <array>
#include <cstdint>
#include <string>

class UIWindow;

// Where a drag has started.
enum DragKind : int {
  kDragNothing = 0,
  kDragInventory = 1,
  kDragWorn = 2,
  kDragShopGoods = 3,
  kDragPurchase = 4,
  kDragSale = 5,
  kDragStorage = 6,
  kDragShortcut = 7,
  kDragSkillList = 8,
  kDragCart = 9,
  kDragOwnStall = 10,
  kDragMirror = 11,  // what the player could lay out
  kDragStallGoods = 12,
  kDragStallPurchase = 13,
  kDragNamedItem = 14,
  kDragQuickSlot = 16,
  kDragOwnBuyingStall = 19,
  kDragSellMirror = 20,  // what he could sell to a buying stall
  kDragCostume = 22,
};

// What the mouse carries from window to window: an item or a skill.
struct DragInfo {
  int kind = kDragNothing;
  int id = 0;  // the item's index or the skill
  int priceWord1 = 0, priceWord2 = 0;
  int count = 0;
  int extra = -1;
  int itemType = 0, lastWord = 0;  // the second: how far it is refined
  std::uint8_t identified = 0;
  std::string spriteName;  // drawn at the cursor
  std::string nameText, skillName;
  int level = 0;
  std::array<int, 4> cards{};
  int isSkill = 0;
  UIWindow* targetWnd = nullptr;  // where it was dropped
};
