#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "platform/gpu/gpu.h"
#include "render/primitives.h"
#include "render/texel_store.h"

// Sees each primitive that is queued.
inline void (*g_queueHook)(const RPFace& primitive) = nullptr;

// What a frame has queued: one vertex store for all primitives, and a list for each way of drawing them.
// Primitives are copied when they are queued, so their owners may go before the frame is drawn.
class DrawLists {
 public:
  enum List {
    kOpaque,
    kGround,
    kLightmap,
    kLightmapQuad,
    kBlendDepth,
    kAddDepth,
    kBlend,
    kAdd,
    kEffect,
    kOverlay,
    kOverlayAdd,
    kListCount
  };

  enum class Order { Queued, ByTexture, ByDepth };  // ByDepth: the farthest first

  DrawLists();
  // With fog, each vertex gets the fog of its depth.
  void Add(List list, const RPFace& primitive, bool hasFog);
  void Add(const LightmapQuad& quad, bool hasFog);
  void Draw(bool hasFog);
  void Reset();

 private:
  struct Primitive {
    std::uint32_t firstVertex, vertexCount;  // four are a strip, other numbers separate triangles
    std::uint32_t textures[2];               // numbers in m_textures
    float depth;                             // 1 / view depth: what sorted lists go by
    std::uint8_t srcBlend, destBlend, stageMode;
  };

  std::uint32_t GetTextureNumber(const CTexture* texture);
  void Sort(const std::vector<Primitive>& list, Order order);
  void AddToDraws(const Primitive& primitive, const platform::GpuState& state);

  std::vector<Primitive> m_lists[kListCount];
  std::vector<platform::GpuVertex> m_vertices;
  std::vector<std::shared_ptr<TexelStore>> m_textures;  // the first is none

  // For Draw, kept for their storage.
  std::vector<std::uint64_t> m_order, m_sortScratch;
  std::vector<std::uint32_t> m_indices;
  std::vector<platform::GpuDraw> m_draws;
};
