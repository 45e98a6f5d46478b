#pragma once

#include "sample/files.h"

namespace art {

// What lies on the ground, or is dragged about, looks as in the bag: needs the pictures of items.
void AddGroundItems(SampleFiles& files);

}  // namespace art
