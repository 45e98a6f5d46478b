#pragma once

#include <string_view>

#include "sample/paint/canvas.h"

namespace art {

// A small thing: an item, a skill, a sign. Drawn once in a square of kIconRoom, seen in any size.
inline constexpr float kIconRoom = 96;
struct Icon {
  std::string_view name;
  void (*draw)(Canvas& canvas);
};

const Icon* FindIcon(std::string_view name);  // null: nobody has drawn it
Canvas DrawIcon(const Icon& icon, int size);

}  // namespace art
