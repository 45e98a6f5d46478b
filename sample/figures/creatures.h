#pragma once

#include "sample/files.h"

// The animals around the village, and the people who live in it.
void AddCreatures(SampleFiles& files);
