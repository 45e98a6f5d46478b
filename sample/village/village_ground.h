#pragma once

#include "res/attr.h"
#include "sample/files.h"

// The grounds of both maps with all that they are drawn with, and their cells to walk on.
void AddGrounds(SampleFiles& files);

C3dAttr MakeVillageAttr();
C3dAttr MakeMeadowAttr();
