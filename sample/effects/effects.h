#pragma once

#include "sample/files.h"

// What the scripts of the effects ask for by name.
namespace art {

void AddEffectPictures(SampleFiles& files);
void AddEffectSprites(SampleFiles& files);
void AddEffectAnimations(SampleFiles& files);

}  // namespace art
