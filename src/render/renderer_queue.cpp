#include "platform/window/window.h"
#include "render/d3d_device.h"
#include "render/draw_lists.h"
#include "render/frame_pools.h"
#include "render/renderer.h"

void CRenderer::AddRP(RPFace* primitive, int flags) {
  using enum DrawLists::List;
  auto list = kOpaque;
  if (!(flags & kRenderBlend)) {
    list = flags & kRenderGround ? kGround : flags & kRenderLightmap ? kLightmap : kOpaque;
  } else if (flags & kRenderEffect) {
    list = kEffect;
  } else if (flags & kRenderAdd) {
    list = flags & kRenderDepth ? kAddDepth : flags & kRenderOverlay ? kOverlayAdd : kAdd;
  } else {
    list = flags & kRenderDepth ? kBlendDepth : flags & kRenderOverlay ? kOverlay : kBlend;
  }
  m_lists->Add(list, *primitive, m_vertexFog && m_fogEnabled);
}

void CRenderer::AddLightmapQuad(LightmapQuad* quad) { m_lists->Add(*quad, m_vertexFog && m_fogEnabled); }

void CRenderer::AddTriangle(TriFace* triangle, int flags) {
  RPFace face;
  face.verts = triangle->verts;
  face.numVerts = 3;
  face.texture = triangle->texture;
  face.srcBlend = triangle->srcBlend;
  face.destBlend = triangle->destBlend;
  face.primType = kTriangleList;
  AddRP(&face, flags);
}

RPQuad* CRenderer::BorrowQuadRP() {
  RPQuad& quad = m_pools->quads.Borrow();
  quad.Reset();
  return &quad;
}

RPFace* CRenderer::BorrowTriRP() {
  RPFace& face = m_pools->faces.Borrow();
  face = {.primType = kTriangleList};
  return &face;
}

LightmapQuad* CRenderer::BorrowLightmapQuad() {
  LightmapQuad& quad = m_pools->lightmapQuads.Borrow();
  quad = {};
  return &quad;
}

TLVertex* CRenderer::AllocVertices(int count) { return m_pools->vertices.Alloc(count); }

bool CRenderer::DrawScene() {
  m_frameWidth = m_device.m_width;
  m_frameHeight = m_device.m_height;
  const bool isSeen = m_device.IsReady() && !platform::IsIconified();
  if (isSeen) {
    ApplyFogState();
    m_lists->Draw(m_fogEnabled != 0);
  }
  ResetDrawLists();
  return isSeen;
}

void CRenderer::ResetDrawLists() {
  if (s_onFrameDrawn) s_onFrameDrawn();
  m_lists->Reset();
  m_pools->faces.Rewind();
  m_pools->quads.Rewind();
  m_pools->lightmapQuads.Rewind();
  m_pools->vertices.Rewind();
}
