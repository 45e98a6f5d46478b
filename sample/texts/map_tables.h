#pragma once

#include "sample/files.h"

// What the client's text tables say of maps.
void AddMapTables(SampleFiles& files);
