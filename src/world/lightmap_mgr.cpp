#include "world/lightmap_mgr.h"

#include "render/texture_mgr.h"

namespace {

constexpr int kPageSize = 256, kMapSize = 8, kMapsPerRow = kPageSize / kMapSize, kMapsPerPage = 1024;

std::uint32_t GetTexel(const GndLightmap& lightmap, int column, int row) {
  const int texel = row * kMapSize + column;
  const std::uint8_t* color = &lightmap[64 + texel * 3];
  return static_cast<std::uint32_t>(lightmap[texel]) << 24 | color[0] << 16 | color[1] << 8 | color[2];
}

}  // namespace

CLightmapMgr::CLightmapMgr() = default;
CLightmapMgr::~CLightmapMgr() { Release(); }

void CLightmapMgr::Release() {
  m_slots.clear();
  while (!m_pages.empty()) m_pages.pop_back();
}

void CLightmapMgr::Create(const CGndRes& ground) {
  Release();
  Resize(ground.m_lightmapCount);
  std::vector<std::uint32_t> page(kPageSize * kPageSize);
  for (std::size_t first = 0; first < m_slots.size(); first += kMapsPerPage) {
    const std::size_t end = std::min(first + kMapsPerPage, m_slots.size());
    for (std::size_t i = first; i < end; ++i) {
      const GndLightmap lightmap = ground.GetLightmap(static_cast<int>(i));
      const int left = static_cast<int>(i - first) % kMapsPerRow * kMapSize;
      const int top = static_cast<int>(i - first) / kMapsPerRow * kMapSize;
      for (int row = 0; row < kMapSize; ++row) {
        for (int column = 0; column < kMapSize; ++column) {
          page[(top + row) * kPageSize + left + column] = GetTexel(lightmap, column, row);
        }
      }
      LightmapSlot& slot = m_slots[i];
      const std::uint32_t middle = GetTexel(lightmap, 4, 4);
      slot.r = static_cast<std::uint8_t>(middle >> 16);
      slot.g = static_cast<std::uint8_t>(middle >> 8);
      slot.b = static_cast<std::uint8_t>(middle);
      for (int corner = 0; corner < 4; ++corner) {
        // A face spans the inner 6 x 6 texels; those around them are there for smooth edges.
        slot.uv[corner][0] = static_cast<float>(left + (corner % 2 ? 7 : 1)) / kPageSize;
        slot.uv[corner][1] = static_cast<float>(top + (corner / 2 ? 7 : 1)) / kPageSize;
        slot.sample[corner] = GetTexel(lightmap, corner % 2 ? 5 : 1, corner / 2 ? 5 : 1);
      }
    }
    m_pages.push_back(
        CTextureMgr::GetInstance().CreateTextureFromImage(kPageSize, kPageSize, page.data(), kArgb4444, false));
    for (std::size_t i = first; i < end; ++i) m_slots[i].page = m_pages.back().get();
  }
}
