#pragma once

#include "sample/files.h"

// Every sound that the game asks for by name, and its music.
void AddSounds(SampleFiles& files);
