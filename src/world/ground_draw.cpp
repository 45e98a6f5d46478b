#include <algorithm>

#include "base/math3d.h"
#include "render/d3d_device.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"
#include "world/env_effect.h"
#include "world/ground.h"

void C3dGround15::RenderCells(const Matrix& view, const CellRect& cells, bool isClipped) {
  const std::uint32_t frame = CRenderer::GetInstance()->m_frameCount;
  for (int row = cells.z0; row <= cells.z1; ++row) {
    for (int col = cells.x0; col <= cells.x1; ++col) {
      GroundCell& cell = GetCell(col, row);
      if (cell.lastFrame == frame) continue;
      cell.lastFrame = frame;
      if (cell.top) {
        RenderWater(view, cell, col, row);
        RenderFace(view, *cell.top, isClipped);
      }
      if (cell.front) RenderFace(view, *cell.front, isClipped);
      if (cell.right) RenderFace(view, *cell.right, isClipped);
    }
  }
}

void C3dGround15::RenderCellsTranslucent(const Matrix& view, const CellRect& cells, bool isClipped) {
  const std::uint32_t frame = CRenderer::GetInstance()->m_frameCount;
  for (int row = cells.z0; row <= cells.z1; ++row) {
    for (int col = cells.x0; col <= cells.x1; ++col) {
      GroundCell& cell = GetCell(col, row);
      if (cell.lastFrame == frame) continue;
      cell.lastFrame = frame;
      for (GroundFace* face : {cell.top, cell.front, cell.right}) {
        if (face) RenderFaceTranslucent(view, *face, isClipped);
      }
    }
  }
}

// False when the whole face lies beside the screen.
static bool ProjectFace(const CRenderer& renderer, const Matrix& view, const GroundFace& face, bool isClipped,
                        TLVertex (&out)[4]) {
  for (int i = 0; i < 4; ++i) {
    const GroundVertex& corner = face.corner[i];
    renderer.ProjectVertex({corner.x, corner.y, corner.z}, view, out[i]);
  }
  if (!isClipped) return true;
  // A corner behind the eye has no place on the screen that would tell anything.
  const auto [least, most] = std::minmax({out[0].rhw, out[1].rhw, out[2].rhw, out[3].rhw});
  if (least <= 0) return most > 0;
  const auto [left, right] = std::minmax({out[0].x, out[1].x, out[2].x, out[3].x});
  const auto [top, bottom] = std::minmax({out[0].y, out[1].y, out[2].y, out[3].y});
  return left < static_cast<float>(renderer.m_width) && right >= 0 && top < static_cast<float>(renderer.m_height) &&
         bottom >= 0;
}

static std::uint32_t Tint(std::uint32_t color, const float (&tint)[3]) {
  const auto scale = [&](int shift, float by) {
    return static_cast<std::uint32_t>(static_cast<float>(color >> shift & 0xFF) * by) << shift;
  };
  return (color & 0xFF000000) | scale(16, tint[0]) | scale(8, tint[1]) | scale(0, tint[2]);
}

static void QueueFace(CRenderer& renderer, const GroundFace& face, const TLVertex (&vertices)[4], bool usesLightmap) {
  RPQuad* quad = renderer.BorrowQuadRP();
  for (int i = 0; i < 4; ++i) {
    quad->quad[i] = vertices[i];
    quad->quad[i].u = usesLightmap ? face.corner[i].lu : face.corner[i].u;
    quad->quad[i].v = usesLightmap ? face.corner[i].lv : face.corner[i].v;
  }
  quad->texture = usesLightmap ? face.lightmapTexture : face.texture;
  renderer.AddRP(quad, usesLightmap ? kRenderLightmap : kRenderGround);
}

void C3dGround15::RenderFace(const Matrix& view, GroundFace& face, bool isClipped) {
  CRenderer& renderer = *CRenderer::GetInstance();
  TLVertex vertices[4];
  if (!ProjectFace(renderer, view, face, isClipped, vertices)) return;
  const bool isSeeThrough = face.seeThrough && !g_isPlayerBlind;
  const auto& tint = CEnvEffectMgr::GetInstance().m_modelColor;
  for (int i = 0; i < 4; ++i) {
    const std::uint32_t color = face.corner[i].color;
    vertices[i].color = isSeeThrough ? (color & 0xFFFFFF) | 0x80000000 : Tint(color, tint);
  }
  if (g_twoStageLightmap && g_lightmapOn) {
    LightmapQuad* quad = renderer.BorrowLightmapQuad();
    for (int i = 0; i < 4; ++i) {
      const TLVertex& v = vertices[i];
      const GroundVertex& corner = face.corner[i];
      quad->verts[i] = {v.x, v.y, v.z, v.rhw, v.color, v.specular, corner.u, corner.v, corner.lu, corner.lv};
    }
    quad->texture0 = face.texture;
    quad->texture1 = face.lightmapTexture;
    renderer.AddLightmapQuad(quad);
    return;
  }
  if (g_lightmapOn) QueueFace(renderer, face, vertices, true);
  QueueFace(renderer, face, vertices, false);
}

void C3dGround15::RenderFaceTranslucent(const Matrix& view, GroundFace& face, bool isClipped) {
  CRenderer& renderer = *CRenderer::GetInstance();
  TLVertex vertices[4];
  if (!ProjectFace(renderer, view, face, isClipped, vertices)) return;
  for (int i = 0; i < 4; ++i) vertices[i].color = (face.corner[i].color & 0xFFFFFF) | 0x80000000;
  QueueFace(renderer, face, vertices, false);
}

// What the ray meets before that distance stands between the camera and the player.
void C3dGround15::MarkRayOccluders(const Ray& ray, int col, int row, float maxDistance) {
  if (!IsInside(col, row)) return;
  const GroundCell& cell = GetCell(col, row);
  for (GroundFace* face : {cell.top, cell.front, cell.right}) {
    if (!face) continue;
    Vec3 p[4];
    for (int i = 0; i < 4; ++i) p[i] = {face->corner[i].x, face->corner[i].y, face->corner[i].z};
    float u, v, t;
    if ((IntersectRayTriangle(ray, p[0], p[1], p[2], u, v, t) && t < maxDistance) ||
        (IntersectRayTriangle(ray, p[1], p[3], p[2], u, v, t) && t < maxDistance)) {
      face->seeThrough = 1;
    }
  }
}

void C3dGround15::DrawOnCell(const Matrix& view, int ax, int ay, Argb color, CTexture* texture, const Vec2* uv,
                             float depthBias) {
  GroundQuad quad;
  if (!GetAttrCellQuad(quad, ax, ay)) return;
  // The quad spans the ground cell; this cell is one quarter of it.
  const float middleX = (quad[0].x + quad[1].x) / 2, middleZ = (quad[0].z + quad[2].z) / 2;
  for (int i = 0; i < 4; ++i) {
    if (i % 2 != ax % 2) quad[i].x = middleX;
    if (i / 2 != ay % 2) quad[i].z = middleZ;
  }
  CRenderer& renderer = *CRenderer::GetInstance();
  RPQuad* rp = renderer.BorrowQuadRP();
  // Without a texture the cell takes the plain colour.
  const float scaleU = texture ? static_cast<float>(texture->m_imageWidth) / static_cast<float>(texture->m_width) : 0;
  const float scaleV = texture ? static_cast<float>(texture->m_imageHeight) / static_cast<float>(texture->m_height) : 0;
  for (int i = 0; i < 4; ++i) {
    TLVertex& vertex = rp->quad[i];
    renderer.ProjectVertex(quad[i], view, vertex);
    vertex.z -= depthBias;
    vertex.color = color.value;
    vertex.u = uv[i].x * scaleU;
    vertex.v = uv[i].y * scaleV;
  }
  rp->texture = texture;
  rp->srcBlend = kBlendSrcAlpha;
  rp->destBlend = kBlendInvSrcAlpha;
  renderer.AddRP(rp, kRenderBlend);
}

constexpr float kOnGround = 0.000030517578125f;

void C3dGround15::DrawCellTexture(const Matrix& view, int ax, int ay, Argb color, CTexture* texture, const Vec2* uv) {
  DrawOnCell(view, ax, ay, color, texture, uv, kOnGround);
}

void C3dGround15::DrawCellTextureBiased(const Matrix& view, int ax, int ay, Argb color, CTexture* texture,
                                        const Vec2* uv) {
  DrawOnCell(view, ax, ay, color, texture, uv, 0.1f + kOnGround);
}

void C3dGround15::DrawCellGrid(const Matrix& view, int ax, int ay, Argb color) {
  const GroundCell* cell = GetAttrGroundCell(ax, ay);
  if (!cell || !cell->top) return;
  constexpr Vec2 kWhole[4] = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};
  DrawCellTexture(view, ax, ay, color, CTextureMgr::GetInstance().GetTexture("grid.tga"), kWhole);
}
