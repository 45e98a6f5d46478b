#pragma once

#include "sample/files.h"

namespace art {

// An owlet with an acorn for a hat: the village's model with bones. Its job is 1286, whose name is the model's file
// name, "hootling_7.gr2".
void AddCreature(SampleFiles& files);

}  // namespace art
