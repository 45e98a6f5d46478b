#pragma once

#include "base/math3d.h"
#include "sample/village/land.h"

// The light that a map's ground is baked with: sun and soft shadows as intensity, lamps as colours on top.
class VillageLight {
 public:
  struct Light {
    float intensity, red, green, blue;  // 0 to 255
  };

  // What can reach a place within a ground cell.
  VillageLight(const village::Land& land, float centerX, float centerZ);
  Light At(const Vec3& place) const;
  Light AtWall(const Vec3& place, const Vec3& outward) const;

 private:
  struct Crown {
    Vec3 middle;
    float radius;
  };

  float GetSun(const Vec3& place) const;
  void AddLamps(const Vec3& place, Light& light) const;

  const village::Land& land_;
  std::vector<Crown> crowns_;
  std::vector<village::Place> trunks_;
  std::vector<village::House> houses_;
  std::vector<village::Lamp> lamps_;
  bool hasHillShade_ = false;
};
