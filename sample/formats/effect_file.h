#pragma once

#include "base/byte_reader.h"
#include "res/ezeffect_res.h"

// An effect animation. The first layer is never shown; it may tell how long the animation lasts.
struct EffectLayer {
  std::vector<std::string> textures;  // below "texture\effect\"
  std::vector<StrKey> keys;
};

Bytes WriteEffect(const std::vector<EffectLayer>& layers, int version = 148);
