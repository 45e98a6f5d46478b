#pragma once

#include "sample/files.h"

// All pictures that the windows are made of.
void AddInterfacePictures(SampleFiles& files);
