#pragma once

#include "sample/files.h"

// All pictures that the windows are made of.
void AddInterfacePictures(SampleFiles& files);

namespace art {

void AddWorldMap(SampleFiles& files);  // it is large, and takes its time
void AddSkin(SampleFiles& files);      // made from the interface's pictures, so after them

}  // namespace art
