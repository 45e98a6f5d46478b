#pragma once

#include "sample/files.h"

// What lies under everybody's feet.
void AddShadow(SampleFiles& files);
