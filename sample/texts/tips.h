#pragma once

#include "sample/files.h"

// The tips of the day, those for guilds, and the words that nobody may write.
void AddTips(SampleFiles& files);
