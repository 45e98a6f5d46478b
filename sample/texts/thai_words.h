#pragma once

#include "sample/files.h"

// "ftwrk.lex": a few words that players of a Thai service use.
void AddThaiWords(SampleFiles& files);
