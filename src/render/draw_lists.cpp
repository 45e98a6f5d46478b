#include "render/draw_lists.h"

#include <algorithm>
#include <bit>

#include "render/d3d_device.h"
#include "render/renderer.h"
#include "render/sort_keys.h"
#include "render/stage_modes.h"
#include "render/texture.h"

namespace {

using platform::GpuState;
using platform::StageOp;
using platform::TexelUse;

using enum DrawLists::List;
using enum DrawLists::Order;

struct Pass {
  DrawLists::List list;
  DrawLists::Order order;
  BlendFactor srcBlend, destBlend;
  bool hasDepthTest, hasDepthWrite, hasFog;
  std::uint8_t alphaRef;
  bool cullsClockwise = false;
  platform::StageSetup setup = GetStageMode(0);
};

// The ground's own texture, then its light map, whose alpha is how much of the ground's colour is seen.
constexpr platform::StageSetup kWithLightmap = {{{StageOp::Modulate, TexelUse::Plain, StageOp::Modulate},
                                                 {StageOp::AddTexelAlphaMod, TexelUse::Plain, StageOp::Off}}};
constexpr platform::StageSetup kTexelOnly = {{{StageOp::Texel, TexelUse::Plain, StageOp::Texel}, {}}};

// Everything that a frame draws, in this order. The effect list starts with these factors, then sets its own.
// clang-format off
constexpr Pass kPasses[] = {
    // list         order      new pixel       frame              test   write  fog    alpha cull  texture stages
    {kOpaque,       ByTexture, kBlendOne,      kBlendZero,        true,  true,  true,  207},
    {kLightmapQuad, ByTexture, kBlendOne,      kBlendZero,        true,  true,  true,  207,  true, kWithLightmap},
    {kGround,       ByTexture, kBlendOne,      kBlendZero,        true,  true,  true,  207,  true},
    {kLightmap,     ByTexture, kBlendOne,      kBlendSrcAlpha,    true,  true,  true,    1,  true, kTexelOnly},
    {kBlendDepth,   ByDepth,   kBlendSrcAlpha, kBlendInvSrcAlpha, true,  true,  true,    1},
    {kAddDepth,     ByDepth,   kBlendOne,      kBlendOne,         true,  true,  true,    1},
    {kBlend,        ByDepth,   kBlendSrcAlpha, kBlendInvSrcAlpha, true,  false, true,    1},
    {kAdd,          ByDepth,   kBlendOne,      kBlendOne,         true,  false, false,   1},
    {kEffect,       Queued,    kBlendOne,      kBlendOne,         true,  false, false,   1},
    {kOverlay,      Queued,    kBlendSrcAlpha, kBlendInvSrcAlpha, false, false, false,   1},
    {kOverlayAdd,   ByDepth,   kBlendOne,      kBlendOne,         false, false, false,   1},
};
// clang-format on

// Light maps come with the ground's quads, in a pass of their own where the device has but one texture stage, or not
// at all.
bool IsShown(DrawLists::List list) {
  const bool hasPairs = g_lightmapOn && g_twoStageLightmap;
  switch (list) {
    case kLightmapQuad:
      return hasPairs;
    case kGround:
      return !hasPairs;
    case kLightmap:
      return g_lightmapOn && !g_twoStageLightmap;
    default:
      return true;
  }
}

// Unsigned numbers in the order of the floats.
std::uint32_t GetSortKey(float value) {
  const auto bits = std::bit_cast<std::uint32_t>(value);
  return bits & 0x80000000 ? ~bits : bits | 0x80000000;
}

constexpr bool IsBlendFactor(int number) { return number >= kBlendZero && number <= kBlendSrcAlphaSat; }

// The strip's vertex for a corner of its separate triangles. Every other triangle of a strip is turned round.
constexpr int GetStripCorner(int i) {
  const int triangle = i / 3, corner = i % 3;
  return triangle + (corner == 2 ? 2 : corner ^ (triangle & 1));
}

std::uint8_t ToByte(int number) { return static_cast<std::uint8_t>(std::clamp(number, 0, 255)); }

}  // namespace

DrawLists::DrawLists() : m_textures(1) {
  for (auto& list : m_lists) list.reserve(1000);
}

std::uint32_t DrawLists::GetTextureNumber(const CTexture* texture) {
  if (!texture || !texture->GetTexels()) return 0;
  const std::shared_ptr<TexelStore>& texels = texture->GetTexels();
  // The number may be that of an earlier frame.
  if (texels->m_number >= m_textures.size() || m_textures[texels->m_number] != texels) {
    texels->m_number = static_cast<std::uint32_t>(m_textures.size());
    m_textures.push_back(texels);
  }
  return texels->m_number;
}

void DrawLists::Add(List list, const RPFace& primitive, bool hasFog) {
  const TLVertex* verts = primitive.verts;
  if (primitive.numVerts <= 0) return;
  if (g_queueHook) g_queueHook(primitive);
  // The blend list goes by its first vertex, the others by the middle of the first two.
  const bool hasPair = list != kBlend && primitive.numVerts > 1;
  const float depth = hasPair ? verts[1].rhw + (verts[0].rhw - verts[1].rhw) * 0.5f : verts[0].rhw;

  const int count = primitive.numIndices ? primitive.numIndices : primitive.numVerts;
  const bool isStrip = primitive.primType == kTriangleStrip, isQuad = isStrip && count == 4;
  const int vertexCount = isQuad ? 4 : isStrip ? 3 * std::max(0, count - 2) : count - count % 3;
  const std::size_t firstVertex = m_vertices.size();
  m_vertices.resize(firstVertex + vertexCount);
  for (int i = 0; i < vertexCount; ++i) {
    const int corner = isStrip && !isQuad ? GetStripCorner(i) : i;
    const TLVertex& v = verts[primitive.numIndices ? primitive.indices[corner] : corner];
    m_vertices[firstVertex + i] = {v.x, v.y, v.z, v.rhw, v.color, hasFog ? CalcVertexFog(v.rhw) : v.specular,
                                   v.u, v.v, 0,   0};
  }
  m_lists[list].push_back({.firstVertex = static_cast<std::uint32_t>(firstVertex),
                           .vertexCount = static_cast<std::uint32_t>(vertexCount),
                           .textures = {GetTextureNumber(primitive.texture), 0},
                           .depth = depth,
                           .srcBlend = ToByte(primitive.srcBlend),
                           .destBlend = ToByte(primitive.destBlend),
                           .stageMode = ToByte(primitive.stageMode)});
}

void DrawLists::Add(const LightmapQuad& quad, bool hasFog) {
  const auto firstVertex = static_cast<std::uint32_t>(m_vertices.size());
  for (const LightmapVertex& v : quad.verts) {
    m_vertices.push_back(
        {v.x, v.y, v.z, v.rhw, v.color, hasFog ? CalcVertexFog(v.rhw) : v.specular, v.u0, v.v0, v.u1, v.v1});
  }
  m_lists[kLightmapQuad].push_back(
      {firstVertex, 4, {GetTextureNumber(quad.texture0), GetTextureNumber(quad.texture1)}, 0, 0, 0, 0});
}

void DrawLists::Draw(bool hasFog) {
  m_indices.clear();
  m_draws.clear();
  for (const Pass& pass : kPasses) {
    const std::vector<Primitive>& list = m_lists[pass.list];
    if (list.empty() || !IsShown(pass.list)) continue;
    Sort(list, pass.order);
    GpuState state{.setup = pass.setup,
                   .srcBlend = pass.srcBlend,
                   .destBlend = pass.destBlend,
                   .alphaRef = pass.alphaRef,
                   .hasDepthTest = pass.hasDepthTest,
                   .hasDepthWrite = pass.hasDepthWrite,
                   .hasFog = pass.hasFog && hasFog,
                   .cullsClockwise = pass.cullsClockwise};
    for (const std::uint64_t entry : m_order) {
      const Primitive& primitive = list[static_cast<std::uint32_t>(entry)];
      if (pass.list == kEffect) {
        // Numbers that mean nothing change nothing.
        if (IsBlendFactor(primitive.srcBlend)) state.srcBlend = static_cast<BlendFactor>(primitive.srcBlend);
        if (IsBlendFactor(primitive.destBlend)) state.destBlend = static_cast<BlendFactor>(primitive.destBlend);
        if (primitive.stageMode < kStageModeCount) state.setup = GetStageMode(primitive.stageMode);
      }
      AddToDraws(primitive, state);
    }
  }
  platform::DrawTriangles(m_vertices, m_indices, m_draws);
}

// Fills m_order with the places of the list's primitives, in their low halves.
void DrawLists::Sort(const std::vector<Primitive>& list, Order order) {
  m_order.resize(list.size());
  for (std::size_t i = 0; i < list.size(); ++i) {
    const Primitive& primitive = list[i];
    std::uint64_t key = 0;
    if (order == ByTexture) key = primitive.textures[0] << 16 | primitive.textures[1];
    if (order == ByDepth) key = GetSortKey(primitive.depth);
    m_order[i] = key << 32 | i;
  }
  if (order != Queued) SortByUpperHalf(m_order, m_sortScratch);
}

// Neighbours that differ in nothing but their vertices become one draw.
void DrawLists::AddToDraws(const Primitive& primitive, const GpuState& state) {
  const auto getGpu = [&](std::uint32_t number) { return number ? &m_textures[number]->GetGpu() : nullptr; };
  platform::GpuTexture* textures[] = {getGpu(primitive.textures[0]), getGpu(primitive.textures[1])};
  if (m_draws.empty() || m_draws.back().state != state || !std::ranges::equal(m_draws.back().textures, textures)) {
    m_draws.push_back({state, {textures[0], textures[1]}, static_cast<std::uint32_t>(m_indices.size()), 0});
  }
  const std::uint32_t first = primitive.firstVertex;
  if (primitive.vertexCount == 4) {
    m_indices.insert(m_indices.end(), {first, first + 1, first + 2, first + 2, first + 1, first + 3});
  } else {
    for (std::uint32_t i = 0; i < primitive.vertexCount; ++i) m_indices.push_back(first + i);
  }
  m_draws.back().indexCount = static_cast<std::uint32_t>(m_indices.size()) - m_draws.back().firstIndex;
}

void DrawLists::Reset() {
  for (auto& list : m_lists) list.clear();
  m_vertices.clear();
  m_textures.resize(1);
}
