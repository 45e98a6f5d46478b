#pragma once

#include <array>
#include <vector>

// Points are row vectors: p' = p * m. The product a * b applies a first. World y grows downwards.
struct Matrix;

struct Vec2 {
  float x = 0, y = 0;
  void Set(float newX, float newY) {
    x = newX;
    y = newY;
  }
  void Normalize();
  float Length() const;
  void Add(const Vec2& v) {
    x += v.x;
    y += v.y;
  }
  void Subtract(const Vec2& v) {
    x -= v.x;
    y -= v.y;
  }
  void Scale(float s) {
    x *= s;
    y *= s;
  }
};

struct Vec3 {
  float x = 0, y = 0, z = 0;

  void SetZero() { *this = {}; }
  void Set(float newX, float newY, float newZ) {
    x = newX;
    y = newY;
    z = newZ;
  }
  void Copy(const Vec3& v) { *this = v; }
  void Add(const Vec3& v) {
    x += v.x;
    y += v.y;
    z += v.z;
  }
  void Cross(const Vec3& a, const Vec3& b);
  float Dot(const Vec3& v) const { return x * v.x + y * v.y + z * v.z; }
  float Length() const;
  void Normalize();
  void Transform(const Vec3& p, const Matrix& m);
  void SetFromColumnZ(const Matrix& m);
  bool operator==(const Vec3&) const = default;
};
inline Vec3 operator+(const Vec3& a, const Vec3& b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
inline Vec3 operator-(const Vec3& a, const Vec3& b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
inline Vec3 operator*(const Vec3& v, float s) { return {v.x * s, v.y * s, v.z * s}; }
inline void Vec3Subtract(Vec3& out, const Vec3& a, const Vec3& b) { out = a - b; }

// Rows 0 to 2 turn and scale, row 3 moves.
struct Matrix {
  float m[4][3] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {0, 0, 0}};

  void MakeIdentity() { *this = {}; }
  void MakeTranslation(float x, float y, float z);
  void MakeScale(float x, float y, float z);
  void MakeXRotation(float angle);
  void MakeYRotation(float angle);
  void MakeZRotation(float angle);
  void MakeFromQuaternion(const float quaternion[4]);  // x, y, z, w
  void MakeAxisRotation(const Vec3& axis, float angle);
  void MakeAxisRotationAt(const Vec3& position, const Vec3& axis, float angle);
  void MakeLookAt(const Vec3& eye, const Vec3& at, const Vec3& up);
  void MakeLookAtRoll(const Vec3& eye, const Vec3& at, int roll);
  void MakeViewFromAxes(const Vec3& eye, const Vec3& forward, const Vec3& up, const Vec3& right);
  void MakeFacing(const Vec3& position, const Vec3& target, int roll);
  void MakeFromRows(const Vec3& position, const Vec3& row2, const Vec3& row1, const Vec3& row0);
  void MakeBasisFromDir(const Vec3& dir);
  void MakeBasisFromDirXYZ(float x, float y, float z);

  void Multiply(const Matrix& a, const Matrix& b);
  void Translate(const Vec3& v);
  void RotateX(float angle);
  void RotateY(float angle);
  void RotateZ(float angle);
  void Scale(float x, float y, float z);
  void PreTranslate(const Vec3& v);
  void PreScale(float x, float y, float z);
  void Invert(const Matrix& source);
  void InvertOrthogonal(const Matrix& source);
  void Unscale(const Matrix& source);
  bool IsIdentity() const;
};

// Every vertex of every frame passes here.
inline void Vec3::Transform(const Vec3& p, const Matrix& matrix) {
  const auto& m = matrix.m;
  *this = {p.x * m[0][0] + p.y * m[1][0] + p.z * m[2][0] + m[3][0],
           p.x * m[0][1] + p.y * m[1][1] + p.z * m[2][1] + m[3][1],
           p.x * m[0][2] + p.y * m[1][2] + p.z * m[2][2] + m[3][2]};
}

struct Ray {
  Vec3 origin, dir;
};

struct RaySegment {
  Vec3 origin, dir;
  float length = 0;
};

struct Box {
  Vec3 min, max;
};

struct OrientedBox {
  float extent[3] = {};  // half sizes along the axes
  Vec3 center;
  Vec3 axis[3];
};

struct Quat {
  float w = 1, x = 0, y = 0, z = 0;
  void Set(float newW, float newX, float newY, float newZ) {
    w = newW;
    x = newX;
    y = newY;
    z = newZ;
  }
  void Add(Quat& out, const Quat& q) const { out = {w + q.w, x + q.x, y + q.y, z + q.z}; }
  void Scale(Quat& out, float s) const { out = {w * s, x * s, y * s, z * s}; }
};

float QuatDot(const Quat& a, const Quat& b);
void QuatMultiply(Quat& out, const Quat& a, const Quat& b);
void QuatFromAxisAngle(Quat& out, const Vec3& axis, float angle);
void QuatToAxisAngle(const Quat& q, Vec3& axis, float& angle);
void QuatFromEuler(Quat& out, float a, float b, float c);
void QuatToMatrix(Matrix& out, const Quat& q);
void QuatFromMatrix(Quat& out, const Matrix& m);
void QuatSlerp(Quat& out, float t, const Quat& a, const Quat& b);

float CalcSqrt(float value);
float CalcSin(float radians);
float CalcCos(float radians);
float CalcTan(float radians);
float CalcAbs(float value);
float CalcMax(float a, float b);
float CalcFmod(float a, float b);
double CalcFactorial(int n);

// Whole degrees, filled by InitDegreeTables at start-up; the Get functions take any number of degrees.
extern std::array<float, 361> RadTable, SinTable, CosTable;
void InitDegreeTables();
float GetRadByDeg(int degrees);
float GetSinByDeg(int degrees);
float GetCosByDeg(int degrees);

// t is the distance along the ray and may be negative.
bool IntersectRayTriangle(const Ray& ray, const Vec3& p0, const Vec3& p1, const Vec3& p2, float& u, float& v, float& t);
bool IntersectSegmentTriangle(const RaySegment& segment, const Vec3& p0, const Vec3& p1, const Vec3& p2, float& u,
                              float& v, float& t);
bool IntersectRayBox(const Ray& ray, const OrientedBox& box);
bool IntersectSegmentBox(const RaySegment& segment, const OrientedBox& box);
bool IntersectBoxOrientedBox(const Box& box, const OrientedBox& oriented);
float DistanceSqPointRay(const Ray& ray, const Vec3& point);

class BezierCurve2D {
 public:
  void AddPoint(float x, float y) { points_.push_back({x, y}); }
  void AddPoint(const Vec2& point) { points_.push_back(point); }
  void AddPoint(int x, int y) { AddPoint(static_cast<float>(x), static_cast<float>(y)); }
  void RemoveLast();
  Vec2 Evaluate(float t) const;

 private:
  std::vector<Vec2> points_;
};
