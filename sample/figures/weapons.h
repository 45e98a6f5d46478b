#pragma once

#include "sample/files.h"

// What the first jobs hold in their hands, and the light that a blow leaves behind.
void AddWeapons(SampleFiles& files);
