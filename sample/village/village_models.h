#pragma once

#include "sample/files.h"
#include "sample/formats/model_file.h"
#include "sample/village/village.h"

// The models of the sample village, with their textures.
SampleModel MakeHouse(const village::House& house, int style);  // 0 to 2
SampleModel MakeWindmill();
SampleModel MakeWell();
SampleModel MakePlinth();
SampleModel MakeLamp(bool isBlue);
SampleModel MakeFencePanel();         // 10 units from post to post
SampleModel MakeFootbridge();         // its height 0 is the map's
SampleModel MakeBroadTree(int kind);  // 0 or 1: the leaves' colour
SampleModel MakeConifer();
SampleModel MakeTuft(int kind);  // 0 to 2: the blossoms' colour
SampleModel MakeRock();          // kRockSize in radius and height
SampleModel MakeGate();
SampleModel MakeTrap();

inline constexpr float kTreeHeight = 40, kBroadTreeRadius = 14.4f, kConiferRadius = 10.4f, kRockSize = 10;
