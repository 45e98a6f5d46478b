#include "spare/sky_model.h"

#include "res/models/model_res.h"
#include "world/model_instance.h"

CSkyModel::CSkyModel() : m_model(CResourceCache::GetInstance().Get<C3dModelRes>("skybox.rsm")) {
  if (!m_model) return;
  m_instance = std::make_unique<C3dModelInstance>();
  m_instance->SetScale({30, 30, 30});
  m_instance->Build(*m_model.get());
}

CSkyModel::~CSkyModel() = default;

void CSkyModel::Render(const SkyView& camera) {
  if (m_instance) {
    m_instance->SetPosition({camera.eye.x, camera.eye.y + 1200, camera.eye.z});
    m_instance->Render(camera.view, false);
  }
  RenderHazeAndFlare(camera);
}
