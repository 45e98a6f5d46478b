#pragma once

#include "sample/files.h"

namespace art {

// Players of both sexes: bodies of the first jobs, heads, hats, the colours of hair and clothes.
void AddPeople(SampleFiles& files);

}  // namespace art
