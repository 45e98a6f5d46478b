#pragma once

#include "sample/files.h"

// The flag of a guild's castle. Its second mesh shows the guild's emblem.
void AddGuildFlag(SampleFiles& files);
