#pragma once

#include "sample/files.h"

namespace art {

// The flag of a guild's castle. Its second mesh shows the guild's emblem.
void AddGuildFlag(SampleFiles& files);

}  // namespace art
