#pragma once

#include "sample/files.h"

// The models of the sample maps with their textures, and the world files that place them.
void AddVillageModels(SampleFiles& files);
void AddWorlds(SampleFiles& files);
