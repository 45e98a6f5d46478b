#pragma once

#include "sample/files.h"

// What floats above people: the numbers of their wounds, words, moods, and the marks of what ails them.
void AddSigns(SampleFiles& files);
