#include "base/math3d.h"

#include <cmath>

std::array<float, 361> RadTable, SinTable, CosTable;

void InitDegreeTables() {
  constexpr double kPi = 3.141592f;
  for (int degrees = 0; degrees <= 360; ++degrees) {
    RadTable[degrees] = static_cast<float>(degrees / 180.0 * kPi);
    SinTable[degrees] = CalcSin(RadTable[degrees]);
    CosTable[degrees] = CalcCos(RadTable[degrees]);
  }
}

// A full turn has an entry of its own, so only what lies beyond is taken back.
static int ReduceDegrees(int degrees) { return degrees > 360 || degrees < -360 ? degrees % 360 : degrees; }

static float LookUpOdd(const std::array<float, 361>& table, int degrees) {
  const int reduced = ReduceDegrees(degrees);
  return reduced < 0 ? -table[-reduced] : table[reduced];
}

float GetRadByDeg(int degrees) { return LookUpOdd(RadTable, degrees); }
float GetSinByDeg(int degrees) { return LookUpOdd(SinTable, degrees); }

float GetCosByDeg(int degrees) {
  const int reduced = ReduceDegrees(degrees);
  return CosTable[reduced < 0 ? -reduced : reduced];
}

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

double CalcFactorial(int n) { return n < 2 ? 1 : n * CalcFactorial(n - 1); }

void BezierCurve2D::RemoveLast() {
  if (!points_.empty()) points_.pop_back();
}

Vec2 BezierCurve2D::Evaluate(float t) const {
  const int last = static_cast<int>(points_.size()) - 1;
  Vec2 sum;
  for (int i = 0; i <= last; ++i) {
    const double binomial = CalcFactorial(last) / (CalcFactorial(i) * CalcFactorial(last - i));
    Vec2 part = points_[i];
    part.Scale(static_cast<float>(binomial * std::pow(t, i) * std::pow(1.0 - t, last - i)));
    sum.Add(part);
  }
  return sum;
}
