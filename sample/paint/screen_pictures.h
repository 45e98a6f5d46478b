#pragma once

#include "sample/files.h"

namespace art {

// What fills the screen while there is no map: the title, the loading pictures, and the marks on screenshots and fades.
void AddScreenPictures(SampleFiles& files);

}  // namespace art
