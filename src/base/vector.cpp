#include <cmath>

#include "base/math3d.h"

void Vec2::Normalize() { Scale(1 / Length()); }
float Vec2::Length() const { return CalcSqrt(x * x + y * y); }

void Vec3::Cross(const Vec3& a, const Vec3& b) {
  *this = {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - b.x * a.y};
}

float Vec3::Length() const { return CalcSqrt(Dot(*this)); }
void Vec3::Normalize() { *this = *this * (1 / Length()); }

void Vec3::SetFromColumnZ(const Matrix& matrix) { *this = {matrix.m[0][2], matrix.m[1][2], matrix.m[2][2]}; }

float CalcSqrt(float value) { return std::sqrt(value); }
float CalcSin(float radians) { return static_cast<float>(std::sin(static_cast<double>(radians))); }
float CalcCos(float radians) { return static_cast<float>(std::cos(static_cast<double>(radians))); }
float CalcTan(float radians) { return static_cast<float>(std::tan(static_cast<double>(radians))); }
float CalcAbs(float value) { return std::fabs(value); }
float CalcMax(float a, float b) { return a > b ? a : b; }
float CalcFmod(float a, float b) { return std::fmod(a, b); }
