#pragma once

#include "sample/files.h"

// The scripts below sample/scripts: those of "System" for the client's folder, the others for its archive.
void AddScripts(SampleFiles& files);
