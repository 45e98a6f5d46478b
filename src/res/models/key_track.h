#pragma once

#include <vector>

#include "base/byte_reader.h"
#include "base/math3d.h"

struct PosKey {
  int frame = 0;
  float x = 0, y = 0, z = 0;
  void Set(int newFrame, float newX, float newY, float newZ) { *this = {newFrame, newX, newY, newZ}; }
  void Lerp(float t, const PosKey& a, const PosKey& b);
};

struct RotKey {
  int frame = 0;
  float x = 0, y = 0, z = 0, w = 1;
  void Set(int newFrame, float newX, float newY, float newZ, float newW) { *this = {newFrame, newX, newY, newZ, newW}; }
  void Slerp(float t, const RotKey& a, const RotKey& b, int spin);
};

struct ScaleKey {
  int frame = 0;
  float sx = 1, sy = 1, sz = 1;
  float x = 0, y = 0, z = 0, w = 1;
  void Set(int newFrame, float newSx, float newSy, float newSz, float newX, float newY, float newZ, float newW) {
    *this = {newFrame, newSx, newSy, newSz, newX, newY, newZ, newW};
  }
  void Interpolate(float t, const ScaleKey& a, const ScaleKey& b, int spin);
};

// Keys in ascending order of their frames. At or after the last of several keys GetMatrix leaves the matrix alone.
class PosKeyTrack {
 public:
  void AddKey(int frame, float x, float y, float z) { m_keys.push_back({frame, x, y, z}); }
  void Read(ByteReader& file);
  void GetMatrix(int frame, Matrix& out) const;
  std::vector<PosKey> m_keys;
};

class RotKeyTrack {
 public:
  void AddAxisAngleKey(int frame, float ax, float ay, float az, float angle);
  void Read(ByteReader& file);
  void GetMatrix(int frame, Matrix& out) const;
  std::vector<RotKey> m_keys;
};

class ScaleKeyTrack {
 public:
  void AddKey(int frame, float sx, float sy, float sz, float ax, float ay, float az, float angle);
  void Read(ByteReader& file);
  void GetMatrix(int frame, Matrix& out) const;
  std::vector<ScaleKey> m_keys;
};
