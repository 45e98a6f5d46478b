#pragma once

#include "sample/files.h"

// What pets and monsters say, and how monsters move when they use skills.
void AddTalk(SampleFiles& files);
