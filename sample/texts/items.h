#pragma once

#include "sample/files.h"

// The item tables in Korean, and the names in English for services that read it.
void AddItems(SampleFiles& files);
