#pragma once

#include "base/math3d.h"
#include "effects/words.h"

namespace fx {

// A matrix that is told in the order in which its steps apply. Angles are degrees, fractions included.
struct Placement : Matrix {
  Placement() = default;
  explicit Placement(const Matrix& start) : Matrix(start) {}

  Placement& Stretch(float x, float y, float z) { return Scale(x, y, z), *this; }
  Placement& Size(float size) { return Stretch(size, size, 1); }
  Placement& TurnX(auto degrees) { return RotateX(ToRadians(degrees)), *this; }
  Placement& TurnY(auto degrees) { return RotateY(ToRadians(degrees)), *this; }
  Placement& TurnZ(auto degrees) { return RotateZ(ToRadians(degrees)), *this; }
  Placement& TiltToCamera() { return TurnX(GetCameraLatitude()); }
  Placement& Move(const Vec3& by) { return Translate(by), *this; }
  Placement& Then(const Matrix& next) { return Multiply(Matrix(*this), next), *this; }

 private:
  static float ToRadians(auto degrees) { return static_cast<float>(degrees) * 3.141592f / 180; }
};

}  // namespace fx
