#pragma once

#include "sample/files.h"

// What one hears in the sample village: water, birds, the mill.
void AddVillageSounds(SampleFiles& files);
