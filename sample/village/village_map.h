#pragma once

#include "sample/files.h"

// The models of the sample village with their textures, and the world file that places them.
void AddVillageModels(SampleFiles& files);
void AddVillageWorld(SampleFiles& files);
