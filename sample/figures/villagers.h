#pragma once

#include "sample/files.h"

// The people who live in the village, and its signpost.
void AddVillagers(SampleFiles& files);
