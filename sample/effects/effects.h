#pragma once

#include <string>
#include <string_view>

#include "sample/figures/doll_files.h"
#include "sample/files.h"

// What the scripts of the effects ask for by name.
namespace art {

void AddEffectPictures(SampleFiles& files);
void AddEffectSprites(SampleFiles& files);
void AddEffectShows(SampleFiles& files);
void AddEffectAnimations(SampleFiles& files);

// Under the first of the names, which bars part; the others lead to it.
void AddSpriteWithAliases(SampleFiles& files, const std::string& folder, std::string_view allNames,
                          const SpriteFile& sprite, const ActionFile& actions);

}  // namespace art
