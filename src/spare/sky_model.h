#pragma once

#include <memory>

#include "render/sky/sky_box.h"
#include "res/resource.h"

class C3dModelInstance;
class C3dModelRes;

// A sky with the model "skybox.rsm" in place of the box.
class CSkyModel : public CSkyBox {
 public:
  CSkyModel();
  ~CSkyModel() override;
  void Render(const SkyView& camera) override;

 private:
  ResRef<C3dModelRes> m_model;
  std::unique_ptr<C3dModelInstance> m_instance;  // none when the model is missing
};
