#pragma once

#include <string>

#include "sample/figures/doll.h"
#include "sample/files.h"

namespace art {

// Adds both files of a sprite; the name lies below its folder and has no ending.
void AddSprite(SampleFiles& files, const std::string& name, const SpriteFile& sprite, const ActionFile& actions);
inline void AddSprite(SampleFiles& files, const std::string& name, const DollSprite& sprite,
                      const ActionFile& actions) {
  AddSprite(files, name, sprite.GetSprite(), actions);
}

}  // namespace art
