#pragma once

#include "base/math3d.h"
#include "render/sky/lens_flare.h"

// Where the camera stands and looks: angles in degrees.
struct SkyView {
  Matrix view;
  float heading = 0, pitch = 0;
  Vec3 eye, target;
  Vec3 light;  // towards the sun: CEnvEffectMgr::GetLightDir
};

// A sky behind the map: a painted box that drifts slowly round the camera, haze and a lens flare. No map of today has
// one.
class CSkyBox {
 public:
  virtual ~CSkyBox() = default;
  virtual void Render(const SkyView& camera);

  float m_drift = 0;  // degrees
  CLensFlare m_lensFlare;

 protected:
  void RenderHazeAndFlare(const SkyView& camera);
};
