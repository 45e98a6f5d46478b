#pragma once

#include "sample/files.h"

namespace art {

// The animals around the village, and the people who live in it.
void AddCreatures(SampleFiles& files);

}  // namespace art
