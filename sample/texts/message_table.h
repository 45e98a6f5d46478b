#pragma once

#include "sample/files.h"

// All texts of the client, in Korean and in English.
void AddMessageTables(SampleFiles& files);
