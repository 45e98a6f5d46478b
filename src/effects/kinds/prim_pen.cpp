#include "effects/kinds/prim_pen.h"

#include <algorithm>
#include <cmath>

#include "render/renderer.h"

namespace fx {
namespace {

constexpr int kMostFaces = 510;

float GetSegmentEdge(int segment) { return static_cast<float>(segment) / PrimBand::kSegments; }

int GetSourceFactor(Blend blend) { return blend == kSolid ? kBlendOne : kBlendSrcAlpha; }
int GetDestFactor(Blend blend) { return blend == kSolid ? kBlendZero : blend == kAdd ? kBlendOne : kBlendInvSrcAlpha; }

}  // namespace

const Look* FindLook(std::span<const Look> looks, int mode) {
  const auto found = std::ranges::find(looks, mode, &Look::mode);
  return found == looks.end() ? nullptr : &*found;
}

void PrimPen::AddQuad(const Quad& quad) {
  const auto [far, near, left, right] = quad.uv;
  AddFaces(quad, {{{left, near}, {right, near}, {right, far}, {left, far}}});
}

void PrimPen::AddColumnQuad(int column, int alpha, const Corners& at, int texture) {
  AddQuad({.alpha = alpha,
           .at = at,
           .color = m_prim.m_paint.color,
           .blend = m_prim.m_paint.blend,
           .texture = texture,
           .uv = {.left = GetSegmentEdge(column), .right = GetSegmentEdge(column + 1)}});
}

void PrimPen::AddStripQuad(int row, int alpha, const Corners& at, Blend blend, Color color) {
  const float top = GetSegmentEdge(row), bottom = GetSegmentEdge(row + 1);
  AddFaces({.alpha = alpha, .at = at, .color = color, .blend = blend == kAdd ? kAdd : kMix},
           {{{1, top}, {1, bottom}, {0, bottom}, {0, top}}});
}

void PrimPen::AddFaces(const Quad& quad, const std::array<Vec2, 4>& uv) {
  Color color = quad.color;
  m_prim.ApplyColorOverride(color.red, color.green, color.blue);
  std::array<TLVertex, 4> vertices;
  for (int i = 0; i < 4; ++i) {
    vertices[i] =
        Project(quad.isWorld ? quad.at[i] : quad.at[i] + m_prim.m_pos, Pack(quad.alpha, color), uv[i].x, uv[i].y);
    if (quad.isFlat && vertices[i].rhw > 0) {
      vertices[i].z = 0.000000001f;
      vertices[i].rhw = 1;
    }
  }
  CTexture* texture = m_prim.GetTexture(quad.texture);
  const int source = GetSourceFactor(quad.blend);
  int destination = GetDestFactor(quad.blend);
  if (quad.blend != kSolid) m_prim.GetBlendOverride(destination);
  Queue({{vertices[0], vertices[1], vertices[2]}, texture, source, destination}, m_prim.m_renderFlags);
  Queue({{vertices[3], vertices[2], vertices[0]}, texture, source, destination}, m_prim.m_renderFlags);
}

TLVertex PrimPen::Project(const Vec3& point, std::uint32_t argb, float u, float v) const {
  TLVertex vertex;
  CRenderer::GetInstance()->ProjectVertex(point, m_view, vertex);
  vertex.color = argb, vertex.u = u, vertex.v = v;
  return vertex;
}

TLVertex PrimPen::OnScreen(float x, float y, std::uint32_t argb, float u, float v) {
  return {.x = x, .y = y, .z = 0.000001f, .rhw = 0.999999f, .color = argb, .u = u, .v = v};
}

void PrimPen::AddFace(const TLVertex& a, const TLVertex& b, const TLVertex& c, CTexture* texture, Blend blend,
                      std::optional<int> renderFlags) {
  Queue({{a, b, c}, texture, GetSourceFactor(blend), GetDestFactor(blend)}, renderFlags.value_or(m_prim.m_renderFlags));
}

void PrimPen::AddStrip(const Corners& at, TexRect uv, std::uint32_t argb, CTexture* texture, int renderFlags) {
  const TLVertex b = Project(at[1], argb, uv.right, uv.far), c = Project(at[2], argb, uv.left, uv.near);
  AddFace(Project(at[0], argb, uv.left, uv.far), b, c, texture, kAdd, renderFlags);
  AddFace(Project(at[3], argb, uv.right, uv.near), c, b, texture, kAdd, renderFlags);
}

void PrimPen::AddScreenFace(const TLVertex& a, const TLVertex& b, const TLVertex& c, CTexture* texture) {
  Queue({{a, b, c}, texture}, kRenderBlend);
}

void PrimPen::Queue(TriFace face, int flags) {
  const auto isSound = [](const TLVertex& vertex) {
    return vertex.rhw > 0 && std::isfinite(vertex.x + vertex.y + vertex.rhw);
  };
  if (m_faceCount++ < kMostFaces && std::ranges::all_of(face.verts, isSound)) {
    CRenderer::GetInstance()->AddTriangle(&face, flags);
  }
}

}  // namespace fx
