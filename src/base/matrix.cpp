#include <cmath>

#include "base/math3d.h"

void Matrix::MakeTranslation(float x, float y, float z) { *this = {{{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {x, y, z}}}; }
void Matrix::MakeScale(float x, float y, float z) { *this = {{{x, 0, 0}, {0, y, 0}, {0, 0, z}, {0, 0, 0}}}; }

void Matrix::MakeXRotation(float angle) {
  const float s = CalcSin(angle), c = CalcCos(angle);
  *this = {{{1, 0, 0}, {0, c, s}, {0, -s, c}, {0, 0, 0}}};
}

void Matrix::MakeYRotation(float angle) {
  const float s = CalcSin(angle), c = CalcCos(angle);
  *this = {{{c, 0, -s}, {0, 1, 0}, {s, 0, c}, {0, 0, 0}}};
}

void Matrix::MakeZRotation(float angle) {
  const float s = CalcSin(angle), c = CalcCos(angle);
  *this = {{{c, s, 0}, {-s, c, 0}, {0, 0, 1}, {0, 0, 0}}};
}

void Matrix::MakeFromQuaternion(const float quaternion[4]) {
  const float x = quaternion[0], y = quaternion[1], z = quaternion[2], w = quaternion[3];
  *this = {{{1 - 2 * (y * y + z * z), 2 * (x * y + w * z), 2 * (x * z - w * y)},
            {2 * (x * y - w * z), 1 - 2 * (x * x + z * z), 2 * (y * z + w * x)},
            {2 * (x * z + w * y), 2 * (y * z - w * x), 1 - 2 * (x * x + y * y)},
            {0, 0, 0}}};
}

void Matrix::MakeAxisRotation(const Vec3& axis, float angle) {
  const Vec3 v = axis * CalcSin(angle * 0.5f);
  const float quaternion[4] = {v.x, v.y, v.z, CalcCos(angle * 0.5f)};
  MakeFromQuaternion(quaternion);
}

void Matrix::MakeAxisRotationAt(const Vec3& position, const Vec3& axis, float angle) {
  MakeAxisRotation(axis, angle);
  m[3][0] = position.x;
  m[3][1] = position.y;
  m[3][2] = position.z;
}

static Vec3 NormalizedCross(const Vec3& a, const Vec3& b) {
  Vec3 result;
  result.Cross(a, b);
  result.Normalize();
  return result;
}

// To the right of a view direction; one straight up or down has no right side of its own.
static Vec3 RightOf(const Vec3& forward) {
  return forward.x == 0 && forward.z == 0 ? Vec3{1, 0, 0} : NormalizedCross({0, 1, 0}, forward);
}

static Vec3 Direction(const Vec3& from, const Vec3& to) {
  Vec3 result = to - from;
  result.Normalize();
  return result;
}

void Matrix::MakeLookAt(const Vec3& eye, const Vec3& at, const Vec3& up) {
  const Vec3 forward = Direction(eye, at);
  const Vec3 right = NormalizedCross(up, forward);
  MakeViewFromAxes(eye, forward, NormalizedCross(forward, right), right);
}

void Matrix::MakeLookAtRoll(const Vec3& eye, const Vec3& at, int roll) {
  const Vec3 forward = Direction(eye, at), right = RightOf(forward);
  MakeViewFromAxes(eye, forward, NormalizedCross(forward, right), right);
  RotateZ(static_cast<float>(roll));
}

void Matrix::MakeViewFromAxes(const Vec3& eye, const Vec3& forward, const Vec3& up, const Vec3& right) {
  *this = {{{right.x, up.x, forward.x},
            {right.y, up.y, forward.y},
            {right.z, up.z, forward.z},
            {-right.Dot(eye), -up.Dot(eye), -forward.Dot(eye)}}};
}

void Matrix::MakeFacing(const Vec3& position, const Vec3& target, int roll) {
  const Vec3 forward = Direction(position, target), right = RightOf(forward);
  MakeFromRows(position, forward, NormalizedCross(forward, right), right);
  RotateZ(static_cast<float>(roll));
}

void Matrix::MakeFromRows(const Vec3& position, const Vec3& row2, const Vec3& row1, const Vec3& row0) {
  *this = {{{row0.x, row0.y, row0.z},
            {row1.x, row1.y, row1.z},
            {row2.x, row2.y, row2.z},
            {position.x, position.y, position.z}}};
}

void Matrix::MakeBasisFromDir(const Vec3& dir) {
  const Vec3 right = RightOf(dir);
  MakeViewFromAxes({}, dir, NormalizedCross(dir, right), right);
}

void Matrix::MakeBasisFromDirXYZ(float x, float y, float z) {
  const Vec3 up = Direction({}, {x, y, z});
  const Vec3 right = NormalizedCross(up, {0, 0, 1});
  MakeFromRows({}, NormalizedCross(up, right), up, right);
}

void Matrix::Multiply(const Matrix& a, const Matrix& b) {
  for (int row = 0; row < 4; ++row) {
    for (int col = 0; col < 3; ++col) {
      m[row][col] = a.m[row][0] * b.m[0][col] + a.m[row][1] * b.m[1][col] + a.m[row][2] * b.m[2][col];
      if (row == 3) m[row][col] += b.m[3][col];
    }
  }
}

static void Append(Matrix& matrix, const Matrix& next) {
  const Matrix before = matrix;
  matrix.Multiply(before, next);
}

void Matrix::Translate(const Vec3& v) {
  m[3][0] += v.x;
  m[3][1] += v.y;
  m[3][2] += v.z;
}

void Matrix::RotateX(float angle) {
  Matrix rotation;
  rotation.MakeXRotation(angle);
  Append(*this, rotation);
}

void Matrix::RotateY(float angle) {
  Matrix rotation;
  rotation.MakeYRotation(angle);
  Append(*this, rotation);
}

void Matrix::RotateZ(float angle) {
  Matrix rotation;
  rotation.MakeZRotation(angle);
  Append(*this, rotation);
}

void Matrix::Scale(float x, float y, float z) {
  for (auto& row : m) {
    row[0] *= x;
    row[1] *= y;
    row[2] *= z;
  }
}

void Matrix::PreTranslate(const Vec3& v) {
  Vec3 moved;
  moved.Transform(v, *this);
  m[3][0] = moved.x;
  m[3][1] = moved.y;
  m[3][2] = moved.z;
}

void Matrix::PreScale(float x, float y, float z) {
  for (int col = 0; col < 3; ++col) {
    m[0][col] *= x;
    m[1][col] *= y;
    m[2][col] *= z;
  }
}

// Moves the origin to where the source's translation is undone.
static void UndoTranslation(Matrix& inverse, const Matrix& source) {
  Vec3 moved;
  moved.Transform({source.m[3][0], source.m[3][1], source.m[3][2]}, inverse);
  inverse.m[3][0] = -moved.x;
  inverse.m[3][1] = -moved.y;
  inverse.m[3][2] = -moved.z;
}

void Matrix::Invert(const Matrix& source) {
  const Matrix from = source;
  const auto& s = from.m;
  const auto cofactor = [&s](int row, int col) {
    const int r1 = (row + 1) % 3, r2 = (row + 2) % 3, c1 = (col + 1) % 3, c2 = (col + 2) % 3;
    return s[r1][c1] * s[r2][c2] - s[r1][c2] * s[r2][c1];
  };
  const float scale = 1 / (s[0][0] * cofactor(0, 0) + s[0][1] * cofactor(0, 1) + s[0][2] * cofactor(0, 2));
  MakeIdentity();
  for (int row = 0; row < 3; ++row) {
    for (int col = 0; col < 3; ++col) m[row][col] = cofactor(col, row) * scale;
  }
  UndoTranslation(*this, from);
}

static float RowLength(const Matrix& matrix, int row) {
  return Vec3{matrix.m[row][0], matrix.m[row][1], matrix.m[row][2]}.Length();
}

void Matrix::InvertOrthogonal(const Matrix& source) {
  const Matrix from = source;
  MakeIdentity();
  for (int row = 0; row < 3; ++row) {
    for (int col = 0; col < 3; ++col) m[row][col] = from.m[col][row];
  }
  UndoTranslation(*this, from);
  for (int col = 0; col < 3; ++col) {
    const float length = RowLength(from, col);
    for (auto& row : m) row[col] /= length * length;
  }
}

void Matrix::Unscale(const Matrix& source) {
  const Matrix from = source;
  for (int col = 0; col < 3; ++col) {
    const float length = RowLength(from, col);
    for (int row = 0; row < 4; ++row) m[row][col] = from.m[row][col] / length;
  }
}

bool Matrix::IsIdentity() const {
  const Matrix identity;
  for (int row = 0; row < 4; ++row) {
    for (int col = 0; col < 3; ++col) {
      if (!(std::fabs(m[row][col] - identity.m[row][col]) <= 0.00001)) return false;
    }
  }
  return true;
}
