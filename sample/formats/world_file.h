#pragma once

#include "res/world_res.h"

// A world file of any version. Like every real one it has a light source, which the client skips.
Bytes WriteWorld(const C3dWorldRes& world, int major = 2, int minor = 1);
