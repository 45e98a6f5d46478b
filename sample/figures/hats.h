#pragma once

#include "sample/files.h"

namespace art {

// What players wear on their heads.
void AddHats(SampleFiles& files);

}  // namespace art
