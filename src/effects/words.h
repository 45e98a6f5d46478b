#pragma once

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <initializer_list>

#include "base/math3d.h"
#include "base/random.h"
#include "base/trunc_int.h"

class CGameActor;

// The words that scripts and kinds both use. World y grows downwards.
namespace fx {

// Angles are cut to whole degrees.
inline int Whole(float value) { return TruncInt(value); }
inline int Whole(std::integral auto value) { return value; }
inline float Sin(auto degrees) { return GetSinByDeg(Whole(degrees)); }
inline float Cos(auto degrees) { return GetCosByDeg(Whole(degrees)); }
inline float Rad(auto degrees) { return GetRadByDeg(Whole(degrees)); }

inline Vec3& operator+=(Vec3& point, const Vec3& by) { return point = point + by; }

inline Vec3 Transformed(const Vec3& point, const Matrix& matrix) {
  Vec3 result;
  result.Transform(point, matrix);
  return result;
}
inline Vec3 TurnedAboutY(const Vec3& point, auto degrees) {
  Matrix turn;
  turn.MakeYRotation(Rad(degrees));
  return Transformed(point, turn);
}

// One step back into 0 to 359.
template <class T>
void Wrap(T& degrees) {
  if (degrees >= 360) degrees -= 360;
  if (degrees < 0) degrees += 360;
}

// The whole degree, 0 to 360, in which a vector of the ground points.
int CalcVectorAngle(float x, float z);
inline int Aim(const Vec3& from, const Vec3& to) { return CalcVectorAngle(to.x - from.x, to.z - from.z); }

// 0 to count - 1. The order of draws matters: one a statement, or all of them within one pair of braces.
inline int Rand(int count) { return count > 0 ? GameRand() % count : 0; }

inline bool Every(int frame, int period) { return period > 0 && frame % period == 0; }
inline bool IsAnyOf(int value, std::initializer_list<int> values) {
  return std::ranges::find(values, value) != values.end();
}
inline float Ratio(float a, float b) { return b != 0 ? a / b : 0; }

struct Color {
  int red = 255, green = 255, blue = 255;
  bool operator==(const Color&) const = default;
};

// What is drawn adds its light to what lies behind it, is mixed with it, or hides it.
enum Blend : int { kAdd = 0, kMix = 1, kSolid = 10 };

struct Paint {
  Color color{};
  Blend blend = kAdd;
  bool isFlat = false;  // before everything else
  bool operator==(const Paint&) const = default;
};

inline std::uint32_t Pack(int alpha, Color color) {
  return static_cast<std::uint32_t>(alpha) << 24 | (color.red & 0xFF) << 16 | (color.green & 0xFF) << 8 |
         (color.blue & 0xFF);
}

// ---- The world around them ----
bool IsMinEffect();
float GetGroundHeight(float x, float z);
float GetCameraLongitude();
float GetCameraLatitude();
Vec3 GetPlayerPos();
Vec3 ToScreen(const Vec3& position);  // x, y and depth

}  // namespace fx

// The player, another actor or a unit on the ground; null for 0.
CGameActor* FindEffectActor(std::uint32_t actorId);
