#pragma once

#include <functional>
#include <span>

#include "sample/paint/canvas.h"

// What the models of the sample village are covered with.
namespace art {

struct ModelTexture {
  const char* name;  // below "texture\"
  std::function<Canvas()> paint;
};
std::span<const ModelTexture> ModelTextures();

}  // namespace art
