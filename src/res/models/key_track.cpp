#include "res/models/key_track.h"

#include <cmath>

void PosKey::Lerp(float t, const PosKey& a, const PosKey& b) {
  x = a.x * (1 - t) + b.x * t;
  y = a.y * (1 - t) + b.y * t;
  z = a.z * (1 - t) + b.z * t;
}

// Along the shorter arc; each spin adds half a turn.
void RotKey::Slerp(float t, const RotKey& a, const RotKey& b, int spin) {
  const float dot = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w, cosine = std::fabs(dot);
  float weightA = 1 - t, weightB = t;
  if (1 - cosine >= 0.000001f) {
    const float angle = std::acos(cosine), arc = angle + static_cast<float>(spin) * 3.141592f, sine = CalcSin(angle);
    weightA = CalcSin(angle - t * arc) / sine;
    weightB = CalcSin(t * arc) / sine;
  }
  if (dot < 0) weightB = -weightB;
  x = weightA * a.x + weightB * b.x;
  y = weightA * a.y + weightB * b.y;
  z = weightA * a.z + weightB * b.z;
  w = weightA * a.w + weightB * b.w;
}

void ScaleKey::Interpolate(float t, const ScaleKey& a, const ScaleKey& b, int spin) {
  sx = a.sx * (1 - t) + b.sx * t;
  sy = a.sy * (1 - t) + b.sy * t;
  sz = a.sz * (1 - t) + b.sz * t;
  RotKey turn;
  turn.Slerp(t, {0, a.x, a.y, a.z, a.w}, {0, b.x, b.y, b.z, b.w}, spin);
  x = turn.x;
  y = turn.y;
  z = turn.z;
  w = turn.w;
}

static RotKey AxisAngleKey(int frame, float ax, float ay, float az, float angle) {
  const float s = CalcSin(angle * 0.5f);
  return {frame, ax * s, ay * s, az * s, CalcCos(angle * 0.5f)};
}

void RotKeyTrack::AddAxisAngleKey(int frame, float ax, float ay, float az, float angle) {
  m_keys.push_back(AxisAngleKey(frame, ax, ay, az, angle));
}

void ScaleKeyTrack::AddKey(int frame, float sx, float sy, float sz, float ax, float ay, float az, float angle) {
  const RotKey turn = AxisAngleKey(frame, ax, ay, az, angle);
  m_keys.push_back({frame, sx, sy, sz, turn.x, turn.y, turn.z, turn.w});
}

void PosKeyTrack::Read(ByteReader& file) {
  for (std::size_t left = file.Count(file.I32(), 20); left > 0; --left) {
    PosKey& key = m_keys.emplace_back();
    key.frame = file.I32();
    key.x = file.F32();
    key.y = file.F32();
    key.z = file.F32();
    file.Skip(4);
  }
}

void RotKeyTrack::Read(ByteReader& file) {
  for (std::size_t left = file.Count(file.I32(), 20); left > 0; --left) {
    RotKey& key = m_keys.emplace_back();
    key.frame = file.I32();
    key.x = file.F32();
    key.y = file.F32();
    key.z = file.F32();
    key.w = file.F32();
  }
}

void ScaleKeyTrack::Read(ByteReader& file) {
  for (std::size_t left = file.Count(file.I32(), 32); left > 0; --left) {
    ScaleKey& key = m_keys.emplace_back();
    key.frame = file.I32();
    key.sx = file.F32();
    key.sy = file.F32();
    key.sz = file.F32();
    key.x = file.F32();
    key.y = file.F32();
    key.z = file.F32();
    key.w = file.F32();
  }
}

// The key that ends the segment around a frame, and how far into it the frame lies: below 0 before the first key.
// Null at or after the last key.
template <class Key>
static const Key* FindSegmentEnd(const std::vector<Key>& keys, int frame, float& t) {
  for (std::size_t i = 1; i < keys.size(); ++i) {
    if (keys[i].frame <= frame) continue;
    const double length = static_cast<double>(keys[i].frame) - keys[i - 1].frame;
    // Of two keys on one frame the later counts.
    t = length == 0 ? 1 : static_cast<float>((static_cast<double>(frame) - keys[i - 1].frame) / length);
    return &keys[i];
  }
  return nullptr;
}

void PosKeyTrack::GetMatrix(int frame, Matrix& out) const {
  float t = 0;
  if (m_keys.empty()) {
    out.MakeIdentity();
  } else if (m_keys.size() == 1) {
    out.MakeTranslation(m_keys[0].x, m_keys[0].y, m_keys[0].z);
  } else if (const PosKey* end = FindSegmentEnd(m_keys, frame, t)) {
    PosKey key;
    key.Lerp(t, end[-1], end[0]);
    out.MakeTranslation(key.x, key.y, key.z);
  }
}

static void MakeTurn(Matrix& out, const RotKey& key) {
  const float quaternion[4] = {key.x, key.y, key.z, key.w};
  out.MakeFromQuaternion(quaternion);
}

void RotKeyTrack::GetMatrix(int frame, Matrix& out) const {
  float t = 0;
  if (m_keys.empty()) {
    out.MakeIdentity();
  } else if (m_keys.size() == 1) {
    MakeTurn(out, m_keys[0]);
  } else if (const RotKey* end = FindSegmentEnd(m_keys, frame, t)) {
    if (end[-1].w == 1 && end[0].w == 1) {
      out.MakeIdentity();
    } else {
      RotKey key;
      key.Slerp(t, end[-1], end[0], 0);
      MakeTurn(out, key);
    }
  }
}

void ScaleKeyTrack::GetMatrix(int frame, Matrix& out) const {
  float t = 0;
  if (m_keys.empty()) {
    out.MakeIdentity();
  } else if (m_keys.size() == 1) {
    out.MakeScale(m_keys[0].sx, m_keys[0].sy, m_keys[0].sz);
  } else if (const ScaleKey* end = FindSegmentEnd(m_keys, frame, t)) {
    ScaleKey key;
    key.Interpolate(t, end[-1], end[0], 0);
    out.MakeScale(key.sx, key.sy, key.sz);
  }
}
