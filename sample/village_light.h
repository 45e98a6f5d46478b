#pragma once

#include "base/math3d.h"
#include "sample/village.h"

// The light that the village's ground is baked with: sun and soft shadows as intensity, lamps and the blue of the sky
// in the shade as colours on top.
class VillageLight {
 public:
  struct Light {
    float intensity, red, green, blue;  // 0 to 255
  };

  // What can reach a place within a ground cell.
  VillageLight(float centerX, float centerZ);
  Light At(const Vec3& place) const;

 private:
  float GetSun(const Vec3& place) const;

  std::vector<village::Tree> trees_;
  std::vector<village::House> houses_;
  std::vector<village::Lamp> lamps_;
};
