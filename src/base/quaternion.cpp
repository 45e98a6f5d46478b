#include <algorithm>
#include <cmath>

#include "base/math3d.h"

float QuatDot(const Quat& a, const Quat& b) { return a.w * b.w + a.x * b.x + a.y * b.y + a.z * b.z; }

void QuatMultiply(Quat& out, const Quat& a, const Quat& b) {
  out = {a.w * b.w - (a.x * b.x + a.y * b.y + a.z * b.z), a.w * b.x + b.w * a.x + (a.y * b.z - a.z * b.y),
         a.w * b.y + b.w * a.y + (a.z * b.x - a.x * b.z), a.w * b.z + b.w * a.z + (a.x * b.y - a.y * b.x)};
}

void QuatFromAxisAngle(Quat& out, const Vec3& axis, float angle) {
  const float s = CalcSin(angle * 0.5f);
  out = {CalcCos(angle * 0.5f), axis.x * s, axis.y * s, axis.z * s};
}

void QuatToAxisAngle(const Quat& q, Vec3& axis, float& angle) {
  const float half = std::acos(std::clamp(q.w, -1.0f, 1.0f));
  angle = 2 * half;
  axis = angle == 0 ? Vec3{} : Vec3{q.x, q.y, q.z} * (1 / CalcSin(half));
}

void QuatFromEuler(Quat& out, float a, float b, float c) {
  const float sa = CalcSin(a * 0.5f), ca = CalcCos(a * 0.5f);
  const float sb = CalcSin(b * 0.5f), cb = CalcCos(b * 0.5f);
  const float sc = CalcSin(c * 0.5f), cc = CalcCos(c * 0.5f);
  out = {ca * cb * cc + sa * sb * sc, ca * cb * sc - sa * sb * cc, ca * sb * cc + sa * cb * sc,
         sa * cb * cc - ca * sb * sc};
}

// Turns the other way than Matrix::MakeFromQuaternion.
void QuatToMatrix(Matrix& out, const Quat& q) {
  const float conjugate[4] = {-q.x, -q.y, -q.z, q.w};
  out.MakeFromQuaternion(conjugate);
}

void QuatFromMatrix(Quat& out, const Matrix& matrix) {
  const auto& m = matrix.m;
  const float candidates[4] = {m[0][0] - m[1][1] - m[2][2] + 1, m[1][1] - m[0][0] - m[2][2] + 1,
                               m[2][2] - m[0][0] - m[1][1] + 1, m[0][0] + m[1][1] + m[2][2] + 1};
  const int largest = static_cast<int>(std::max_element(candidates, candidates + 4) - candidates);
  const float s = 2 * CalcSqrt(candidates[largest]), own = candidates[largest];
  const float xy = m[0][1] + m[1][0], xz = m[0][2] + m[2][0], yz = m[1][2] + m[2][1];
  const float wx = m[2][1] - m[1][2], wy = m[0][2] - m[2][0], wz = m[1][0] - m[0][1];
  const Quat scaled[4] = {{wx, own, xy, xz}, {wy, xy, own, yz}, {wz, xz, yz, own}, {own, wx, wy, wz}};
  scaled[largest].Scale(out, scaled[largest].w < 0 ? -1 / s : 1 / s);
}

void QuatSlerp(Quat& out, float t, const Quat& a, const Quat& b) {
  const float dot = QuatDot(a, b), cosine = std::fabs(dot);
  float weightA = 1 - t, weightB = t;
  if (1 - cosine > 0.00001f) {
    const float angle = std::acos(cosine), sine = CalcSin(angle);
    weightA = CalcSin((1 - t) * angle) / sine;
    weightB = CalcSin(t * angle) / sine;
  }
  if (dot < 0) weightB = -weightB;  // the shorter arc
  Quat partA, partB;
  a.Scale(partA, weightA);
  b.Scale(partB, weightB);
  partA.Add(out, partB);
}
