#pragma once

#include "sample/files.h"

namespace art {

// What floats above people: the numbers of their wounds, words, moods, and the marks of what ails them.
void AddSigns(SampleFiles& files);

}  // namespace art
