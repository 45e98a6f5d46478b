#pragma once

#include "sample/files.h"

// What players wear on their heads.
void AddHats(SampleFiles& files);
