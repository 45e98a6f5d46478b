#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "base/byte_reader.h"
#include "res/resource.h"

struct GndSurface {
  float u[4] = {}, v[4] = {};
  std::int16_t texture = 0;
  std::uint16_t lightmap = 0;
  std::uint32_t color = 0;
};

struct GndCell {
  float height[4] = {};
  int top = -1, front = -1, right = -1;  // surfaces; negative: none
};

// 8 x 8 texels: 64 bytes of intensity, then three colour bytes a texel.
using GndLightmap = std::array<std::uint8_t, 256>;

class CGndRes : public CRes {
 public:
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<CGndRes>(); }
  bool Load(const std::string& fullName) override;
  void Reset() override;
  GndLightmap GetLightmap(int index) const;

  int m_loaded = 0;
  std::uint8_t m_major = 0, m_minor = 0;
  int m_width = 0, m_height = 0;
  float m_zoom = 10;
  int m_lightmapCount = 0;
  std::vector<std::string> m_textures;
  std::vector<GndSurface> m_surfaces;
  std::vector<GndCell> m_cells;  // x + z * width

 private:
  Bytes m_lightmaps;                                // version 1.7
  std::vector<std::array<int, 4>> m_lightmapParts;  // later versions: channels of each light map
  Bytes m_channels;                                 // 40 bytes each
};

// 64 values of 5 bits in 40 bytes.
void UnpackChannel(const std::uint8_t* channel, std::uint8_t* texels);
void PackChannel(std::uint8_t* channel, const std::uint8_t* texels);
int GetPackedTexel(const std::uint8_t* channel, int index);
void SetPackedTexel(std::uint8_t* channel, int index, int value);
