#pragma once

#include "base/byte_reader.h"
#include "base/math3d.h"

inline void PutVec3(ByteWriter& file, const Vec3& v) { file.F32(v.x).F32(v.y).F32(v.z); }
