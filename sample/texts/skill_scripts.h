#pragma once

#include "sample/files.h"

// The catalog of skills as the table that the scripts of "SkillInfoz" read.
void AddSkillList(SampleFiles& files);
