#include "sample/formats/ground_file.h"

#include <map>

namespace {

using Channel = std::array<std::uint8_t, 40>;

Channel PackPart(const GndLightmap& lightmap, int part) {
  std::uint8_t texels[64];
  for (int i = 0; i < 64; ++i) {
    const int texel = i % 8 * 8 + i / 8;  // the channels run down the columns
    texels[i] = part == 0 ? lightmap[texel] : lightmap[64 + texel * 3 + part - 1];
  }
  Channel channel{};
  PackChannel(channel.data(), texels);
  return channel;
}

void PutPackedLightmaps(ByteWriter& out, const std::vector<GndLightmap>& lightmaps) {
  std::map<Channel, int> numbers;
  ByteWriter channels;
  for (const GndLightmap& lightmap : lightmaps) {
    for (int part = 0; part < 4; ++part) {
      const Channel channel = PackPart(lightmap, part);
      const auto [entry, isNew] = numbers.try_emplace(channel, static_cast<int>(numbers.size()));
      if (isNew) channels.Span(channel);
      out.I32(entry->second);
    }
  }
  out.I32(static_cast<int>(numbers.size())).Span(channels.Data());
}

}  // namespace

Bytes WriteGround(const GroundFile& ground, int minorVersion) {
  constexpr int kNameLength = 80;
  ByteWriter out;
  out.Raw("NMGN").U8(1).U8(static_cast<std::uint8_t>(minorVersion));
  out.I32(ground.width).I32(ground.height).F32(ground.zoom);
  out.I32(static_cast<int>(ground.textures.size())).I32(kNameLength);
  for (const std::string& name : ground.textures) out.Text(name, kNameLength);

  out.I32(static_cast<int>(ground.lightmaps.size())).I32(8).I32(8).I32(1);
  if (minorVersion == 7) {
    for (const GndLightmap& lightmap : ground.lightmaps) out.Span(lightmap);
  } else {
    PutPackedLightmaps(out, ground.lightmaps);
  }

  out.I32(static_cast<int>(ground.surfaces.size()));
  for (const GndSurface& surface : ground.surfaces) {
    for (float u : surface.u) out.F32(u);
    for (float v : surface.v) out.F32(v);
    out.Put(surface.texture).Put(surface.lightmap).U32(surface.color);
  }
  for (const GndCell& cell : ground.cells) {
    for (float height : cell.height) out.F32(height);
    out.I32(cell.top).I32(cell.front).I32(cell.right);
  }
  return out.Take();
}
