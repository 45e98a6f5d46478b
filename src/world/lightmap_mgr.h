#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "res/gnd_res.h"

class CTexture;

struct LightmapSlot {
  std::uint8_t r = 0, g = 0, b = 0;
  CTexture* page = nullptr;
  float uv[4][2] = {};
  std::uint32_t sample[4] = {};  // intensity, red, green, blue from the high byte down
};

// The ground's light maps, 1024 to a texture.
class CLightmapMgr {
 public:
  CLightmapMgr();
  ~CLightmapMgr();
  CLightmapMgr(const CLightmapMgr&) = delete;  // the ground's faces point into it
  void Create(const CGndRes& ground);
  void Release();
  void Resize(int count) { m_slots.assign(count, {}); }

  std::vector<LightmapSlot> m_slots;
  std::vector<std::unique_ptr<CTexture>> m_pages;
};
