#pragma once

#include <array>
#include <cstdint>

#include "base/math3d.h"

// A point with the fourth number that a projection gives it. The client doesn't use it.
struct Vec4 {
  float x = 0, y = 0, z = 0, w = 0;

  void Set(float newX, float newY, float newZ, float newW) { *this = {newX, newY, newZ, newW}; }
  void Transform(const Vec3& p, const float (&m)[4][4]);
};

// Twelve rings of light along the line from the middle of the view towards the sun.
class CLensFlare {
 public:
  struct Element {
    int texture;
    float distance, size;
    float red, green, blue;
    Vec3 position{};
    float scaledSize = 0;

    void Set(int newTexture, float newDistance, float newSize, float r, float g, float b) {
      *this = {newTexture, newDistance, newSize, r, g, b};
    }
    void ResetPosition() { position = {}; }
  };

  CLensFlare();
  void ResetPositions();
  void Place(const Vec3& eye, const Vec3& target, const Vec3& light);
  void Render(const Matrix& view, const Vec3& eye, const Vec3& target);

  std::array<Element, 12> m_elements;
  std::array<std::uint32_t, 12> m_colors;
};
