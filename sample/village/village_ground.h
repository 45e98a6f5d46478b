#pragma once

#include "res/attr.h"
#include "sample/files.h"
#include "sample/formats/ground_file.h"
#include "sample/village/village_cover.h"

// The ground of the map "pondvillage" with all that it is drawn with, and its cells to walk on.
void AddVillageGround(SampleFiles& files);

GroundFile MakeVillageGround(VillageCover& cover);
C3dAttr MakeVillageAttr();
