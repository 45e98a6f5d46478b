#pragma once

#include "sample/files.h"

namespace art {

// The pictures, sprites and animations that particle effects name. What another maker has painted stays.
void AddParticles(SampleFiles& files);

}  // namespace art
