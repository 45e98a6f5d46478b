#pragma once

#include "platform/models/skeletal.h"

// A model as a binary glTF file. Each mesh hangs on a node of its own: one more bone.
Bytes MakeSkeletalFile(const platform::SkeletalModel& model);
