#include "render/sky/sky_box.h"

#include "render/renderer.h"
#include "render/texture_mgr.h"

namespace {

constexpr float kBehindAll = 1;  // depth
constexpr float kHalfSize = 500;

// Corners by number: 1 is right, 2 down, 4 ahead, seen at heading 0. Each face from its top left, as seen from inside.
struct Face {
  const char* texture;
  int corners[4];
};
constexpr Face kBack{"effect\\skybox_back.bmp", {4, 5, 6, 7}};
constexpr Face kRight{"effect\\skybox_right.bmp", {5, 1, 7, 3}};
constexpr Face kFront{"effect\\skybox_front.bmp", {1, 0, 3, 2}};
constexpr Face kLeft{"effect\\skybox_left.bmp", {0, 4, 2, 6}};
constexpr Face kTop{"effect\\skybox_top.bmp", {0, 1, 4, 5}};

void AddFace(const Face& face, const TLVertex* corners) {
  CRenderer* renderer = CRenderer::GetInstance();
  RPQuad* quad = renderer->BorrowQuadRP();
  for (int i = 0; i < 4; ++i) {
    const TLVertex& corner = corners[face.corners[i]];
    quad->SetVertexPosition(i, corner.x, corner.y, kBehindAll, corner.rhw);
    quad->quad[i].color = 0xFFFFFFFF;
    quad->quad[i].u = i & 1 ? 1 : 0;
    quad->quad[i].v = i & 2 ? 1 : 0;
  }
  quad->texture = CTextureMgr::GetInstance().GetTexture(face.texture);
  renderer->AddRP(quad, 0);
}

}  // namespace

void CSkyBox::Render(const SkyView& camera) {
  m_drift += 0.1f;
  if (m_drift >= 360) m_drift -= 360;
  Matrix drift;
  drift.MakeYRotation(m_drift / 180 * 3.141592f);
  TLVertex corners[8];
  for (int i = 0; i < 8; ++i) {
    Vec3 corner;
    corner.Transform({i & 1 ? kHalfSize : -kHalfSize, i & 2 ? kHalfSize : -kHalfSize, i & 4 ? kHalfSize : -kHalfSize},
                     drift);
    CRenderer::GetInstance()->ProjectVertex(corner + camera.eye, camera.view, corners[i]);
  }
  float heading = camera.heading - m_drift;
  if (heading < 0) heading += 360;
  if (heading > 270 || heading < 90) AddFace(kBack, corners);
  if (heading >= 90 && heading < 270) AddFace(kFront, corners);
  AddFace(heading >= 180 ? kLeft : kRight, corners);
  if (camera.pitch > -11) AddFace(kTop, corners);
  RenderHazeAndFlare(camera);
}

// The haze thickens towards the bottom. It lies behind the map, as the sky does.
void CSkyBox::RenderHazeAndFlare(const SkyView& camera) {
  CRenderer* renderer = CRenderer::GetInstance();
  RPQuad* quad = renderer->BorrowQuadRP();
  for (int i = 0; i < 4; ++i) {
    quad->SetVertexPosition(i, i & 1 ? renderer->m_width : 0, i & 2 ? renderer->m_height : 0, kBehindAll, 1);
    quad->quad[i].color = i & 2 ? 0xFFFFFFFF : 0x00FFFFFF;
  }
  quad->srcBlend = kBlendSrcAlpha;
  quad->destBlend = kBlendInvSrcAlpha;
  renderer->AddRP(quad, kRenderBlend | kRenderEffect);
  m_lensFlare.Place(camera.eye, camera.target, camera.light);
  m_lensFlare.Render(camera.view, camera.eye, camera.target);
}
