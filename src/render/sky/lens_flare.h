#pragma once

#include <array>
#include <cstdint>

#include "base/math3d.h"

// Twelve rings of light along the line from the middle of the view towards the sun.
class CLensFlare {
 public:
  struct Element {
    int texture;
    float distance, size;
    float red, green, blue;
    Vec3 position{};
    float scaledSize = 0;
  };

  CLensFlare();
  void Place(const Vec3& eye, const Vec3& target, const Vec3& light);
  void Render(const Matrix& view, const Vec3& eye, const Vec3& target);

  std::array<Element, 12> m_elements;
  std::array<std::uint32_t, 12> m_colors;
};
