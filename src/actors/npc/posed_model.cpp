#include "actors/npc/posed_model.h"

#include <algorithm>

#include "base/clock.h"
#include "base/trunc_int.h"
#include "render/renderer.h"

int PosedModel::GetAnimationOf(int action) {
  constexpr std::pair<int, int> kAnimations[] = {{8, kMove}, {24, 5},    {32, 11},      {40, 12},
                                                 {48, 4},    {64, kDie}, {80, kAttack}, {88, kAttack}};
  const auto* found = std::ranges::find(kAnimations, action, &std::pair<int, int>::first);
  return found == std::end(kAnimations) ? kStand : found->second;
}

void PosedModel::Load(std::string_view name) {
  m_modelRes = ResRef(CResourceCache::GetInstance().Get<C3dGrannyModelRes>(name));
  m_modelInstance = m_modelRes ? m_modelRes->Instantiate() : nullptr;
  m_controls = {};
  m_pose = nullptr;
  m_isLying = name.find("90") != name.npos;
  m_lastClock = NowMs();
  m_animTime = 0;
  int most = 0;
  for (int mesh = 0; mesh < GetMeshCount(); ++mesh) most = std::max(most, m_modelRes->GetVertexCount(mesh));
  m_meshVerts.resize(most);
  m_projected.resize(most);
}

void PosedModel::Restart(int animation, bool isOnce) {
  for (GrannyControl& control : m_controls) C3dGrannyModelRes::FreeControl(control);
  m_animTime = 0;
  m_lastClock = NowMs();
  Play(animation, isOnce);
}

void PosedModel::Play(int animation, bool isOnce) {
  if (!m_modelInstance) return;
  m_controls[animation] = m_modelRes->PlayAnimation(animation, *m_modelInstance, m_controls[animation], isOnce ? 1 : 0);
}

bool PosedModel::HasEnded(int animation) const { return m_controls[animation] && GetTimeLeft(animation) <= 0; }

float PosedModel::GetTimeLeft(int animation) const {
  return m_controls[animation] ? m_controls[animation]->GetDurationLeft() : 0;
}

// The animations are made for a clock that runs twice as fast as ours.
void PosedModel::Advance(float speed) {
  const std::uint32_t now = NowMs();
  m_animTime += 2 * speed * static_cast<float>(now - m_lastClock) / 1000;
  m_lastClock = now;
  if (m_modelInstance) m_pose = m_modelRes->UpdatePose(m_animTime, *m_modelInstance);
}

Matrix PosedModel::GetPlacement(const Vec3& position, float yaw) const {
  Matrix placement;
  placement.MakeXRotation(m_isLying ? 1.570796f : 3.141592f);
  placement.RotateY((yaw + 180) / 180 * 3.141592f);
  placement.Translate(position);
  return placement;
}

int PosedModel::GetMeshCount() const { return m_modelInstance ? std::min(m_modelRes->GetMeshCount(), kMostMeshes) : 0; }

GrannyMeshData PosedModel::GetMesh(int mesh, const platform::WorldPose* pose) {
  m_modelRes->m_deformBuffer = m_meshVerts;
  const GrannyMeshData data = m_modelRes->GetMeshData(mesh, pose);
  m_modelRes->m_deformBuffer = {};
  return data;
}

void PosedModel::RenderMesh(const GrannyMeshData& mesh, const Matrix& placement, const Matrix& view,
                            const Shading& shading) {
  if (mesh.vertices.empty() || mesh.indices.empty() || !mesh.texture) return;
  CRenderer& renderer = *CRenderer::GetInstance();
  Matrix toWorld, toView;
  toWorld.Multiply(mesh.matrix, placement);
  toView.Multiply(toWorld, view);
  const auto contrast = static_cast<float>(shading.contrast);
  TLVertex* out = m_projected.data();
  for (const GrannyVertex& vertex : mesh.vertices) {
    const float lit = std::clamp(vertex.normal.Dot(shading.light), 0.f, 1.f);
    const auto grey = static_cast<std::uint32_t>(TruncInt(contrast * lit + 255 - contrast));
    renderer.ProjectVertex(vertex.position, toView, *out);
    out->color = static_cast<std::uint32_t>(shading.alpha) << 24 | grey * 0x010101;
    out->u = vertex.u;
    out->v = vertex.v;
    ++out;
  }
  RPFace primitive{.verts = m_projected.data(),
                   .numVerts = static_cast<int>(mesh.vertices.size()),
                   .texture = mesh.texture,
                   .indices = mesh.indices.data(),
                   .numIndices = static_cast<int>(mesh.indices.size()),
                   .primType = kTriangleList};
  renderer.AddRP(&primitive, shading.alpha == 255 ? 0 : kRenderBlend | kRenderDepth);
}
