#pragma once

#include "sample/files.h"

// What lies on the ground, or is dragged about, looks as in the bag: needs the pictures of items.
void AddGroundItems(SampleFiles& files);
