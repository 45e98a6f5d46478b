#include "res/gnd_res.h"

#include <algorithm>

#include "fs/data_file.h"

constexpr std::size_t kLightmapSize = 256, kChannelSize = 40;

bool CGndRes::Load(const std::string& fullName) {
  Reset();
  CDataFile file;
  if (!file.Open(fullName)) return false;
  ByteReader in = file.Reader();
  if (!in.Magic("NMGN")) return false;
  m_loaded = 1;
  m_major = in.U8();
  m_minor = in.U8();
  if (m_major != 1 || m_minor < 7) return false;

  m_width = in.I32();
  m_height = in.I32();
  m_zoom = in.F32();
  const int textureCount = in.I32(), nameLength = in.I32();
  if (m_width <= 0 || m_height <= 0 || !(m_zoom > 0) || nameLength <= 0) return false;
  m_textures.resize(in.Count(textureCount, nameLength));
  for (std::string& name : m_textures) name = in.Text(nameLength);

  m_lightmapCount = in.I32();
  in.Skip(12);
  if (m_minor == 7) {
    const ByteSpan lightmaps = in.Span(in.Count(m_lightmapCount, kLightmapSize) * kLightmapSize);
    m_lightmaps.assign(lightmaps.begin(), lightmaps.end());
  } else {
    m_lightmapParts.resize(in.Count(m_lightmapCount, 16));
    for (auto& parts : m_lightmapParts) {
      for (int& channel : parts) channel = in.I32();
    }
    const ByteSpan channels = in.Span(in.Count(in.I32(), kChannelSize) * kChannelSize);
    m_channels.assign(channels.begin(), channels.end());
  }

  m_surfaces.resize(in.Count(in.I32(), 40));
  for (GndSurface& surface : m_surfaces) {
    for (float& u : surface.u) u = in.F32();
    for (float& v : surface.v) v = in.F32();
    surface.texture = in.I16();
    surface.lightmap = in.U16();
    surface.color = in.U32();
  }
  m_cells.resize(in.Count(std::int64_t{m_width} * m_height, 28));
  for (GndCell& cell : m_cells) {
    for (float& height : cell.height) height = in.F32();
    cell.top = in.I32();
    cell.front = in.I32();
    cell.right = in.I32();
  }
  return in.Ok();
}

void CGndRes::Reset() {
  m_loaded = m_width = m_height = m_lightmapCount = 0;
  m_textures.clear();
  m_surfaces.clear();
  m_cells.clear();
  m_lightmaps.clear();
  m_lightmapParts.clear();
  m_channels.clear();
}

GndLightmap CGndRes::GetLightmap(int index) const {
  GndLightmap lightmap{};
  if (index < 0 || index >= m_lightmapCount) return lightmap;
  if (m_minor == 7) {
    std::copy_n(m_lightmaps.begin() + index * kLightmapSize, kLightmapSize, lightmap.begin());
    return lightmap;
  }
  for (int part = 0; part < 4; ++part) {
    const int channel = m_lightmapParts[index][part];
    if (channel < 0 || static_cast<std::size_t>(channel) >= m_channels.size() / kChannelSize) continue;
    std::uint8_t texels[64];
    UnpackChannel(&m_channels[channel * kChannelSize], texels);
    for (int i = 0; i < 64; ++i) {
      const int texel = i % 8 * 8 + i / 8;  // the channels run down the columns
      lightmap[part == 0 ? texel : 64 + texel * 3 + part - 1] = texels[i];
    }
  }
  return lightmap;
}

// Texel i begins at bit 5 * i, counted from the top of the first byte, and may run on into the next one.
int GetPackedTexel(const std::uint8_t* channel, int index) {
  const int byte = index * 5 / 8, bit = index * 5 % 8;
  const int pair = channel[byte] << 8 | (bit > 3 ? channel[byte + 1] : 0);
  return pair >> (11 - bit) & 31;
}

void SetPackedTexel(std::uint8_t* channel, int index, int value) {
  const int byte = index * 5 / 8, bit = index * 5 % 8;
  const int mask = 31 << (11 - bit), bits = (value & 31) << (11 - bit);
  channel[byte] = static_cast<std::uint8_t>((channel[byte] & ~(mask >> 8)) | bits >> 8);
  if (bit > 3) channel[byte + 1] = static_cast<std::uint8_t>((channel[byte + 1] & ~mask) | bits);
}

void UnpackChannel(const std::uint8_t* channel, std::uint8_t* texels) {
  for (int i = 0; i < 64; ++i) texels[i] = static_cast<std::uint8_t>(GetPackedTexel(channel, i) * 8);
}

void PackChannel(std::uint8_t* channel, const std::uint8_t* texels) {
  for (int i = 0; i < 64; ++i) SetPackedTexel(channel, i, texels[i] / 8);
}
