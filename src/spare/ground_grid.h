#pragma once

#include "base/color.h"
#include "base/math3d.h"

class C3dAttr;

// Outlines the cells up to `reach` cells around a place, as they lie on the ground.
void DrawGroundGrid(const C3dAttr& attr, const Matrix& view, const Vec3& center, int reach, Argb color);
