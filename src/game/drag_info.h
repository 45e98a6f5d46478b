#pragma once

#include <array>
#include <cstdint>
#include <string>

class UIWindow;

// What the mouse carries from window to window: an item or a skill.
struct DragInfo {
  int kind = 0;  // set by the window where the drag started; 0: nothing is dragged
  int id = 0;    // the item's index or the skill
  int priceWord1 = 0, priceWord2 = 0;
  int count = 0;
  int extra = -1;
  int itemType = 0, lastWord = 0;
  std::uint8_t identified = 0;
  std::string spriteName;  // drawn at the cursor
  std::string nameText, skillName;
  int level = 0;
  std::array<int, 4> cards{};
  int isSkill = 0;
  UIWindow* targetWnd = nullptr;  // where it was dropped
};
