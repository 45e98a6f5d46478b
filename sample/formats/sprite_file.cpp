#include "sample/formats/sprite_file.h"

#include "base/rect.h"
#include "res/zero_runs.h"

SpriteFile MakeSprite(std::span<const art::Canvas> pictures) {
  SpriteFile sprite;
  sprite.colors = art::MakeColorTable(pictures);
  for (const art::Canvas& picture : pictures) sprite.indexed.push_back(art::ToIndexed(picture, sprite.colors));
  return sprite;
}

Bytes WriteSprite(const SpriteFile& sprite, int version) {
  ByteWriter out;
  out.Raw("SP").U16(static_cast<std::uint16_t>(version)).U16(static_cast<std::uint16_t>(sprite.indexed.size()));
  if (version >= 0x200) out.U16(static_cast<std::uint16_t>(sprite.trueColor.size()));
  for (const art::IndexedPicture& picture : sprite.indexed) {
    out.U16(static_cast<std::uint16_t>(picture.width)).U16(static_cast<std::uint16_t>(picture.height));
    if (version < 0x201) {
      out.Span(picture.pixels);
      continue;
    }
    const Bytes code = EncodeZeroRuns(picture.pixels);
    out.U16(static_cast<std::uint16_t>(code.size())).Span(code);
  }
  if (version >= 0x200) {
    for (const art::Canvas& picture : sprite.trueColor) {
      out.U16(static_cast<std::uint16_t>(picture.Width())).U16(static_cast<std::uint16_t>(picture.Height()));
      for (int y = picture.Height() - 1; y >= 0; --y) {
        for (int x = 0; x < picture.Width(); ++x) {
          const art::Color color = picture.Get(x, y);
          out.U8(color >> 24).U8(color).U8(color >> 8).U8(color >> 16);
        }
      }
    }
  }
  if (version >= 0x101) out.Span(WritePalette(sprite.colors));
  return out.Take();
}

Bytes WritePalette(const art::ColorTable& colors) {
  ByteWriter out;
  for (art::Color color : colors) out.U8(color >> 16).U8(color >> 8).U8(color).U8(0);
  return out.Take();
}

Bytes WriteActions(const ActionFile& file, const SpriteFile& sprite, int version) {
  ByteWriter out;
  out.Raw("AC").U16(static_cast<std::uint16_t>(version)).U16(static_cast<std::uint16_t>(file.actions.size()));
  while (out.Size() < 16) out.U8(0);
  const auto sizeOf = [&](const CActLayer& layer) {
    if (layer.image < 0) return Size{};
    if (layer.imageType == 0) return Size{sprite.indexed[layer.image].width, sprite.indexed[layer.image].height};
    return Size{sprite.trueColor[layer.image].Width(), sprite.trueColor[layer.image].Height()};
  };
  for (const CActAction& action : file.actions) {
    out.U32(static_cast<std::uint32_t>(action.size()));
    for (const CActMotion& motion : action) {
      for (int value : motion.rect1) out.I32(value);
      for (int value : motion.rect2) out.I32(value);
      out.U32(static_cast<std::uint32_t>(motion.layers.size()));
      for (const CActLayer& layer : motion.layers) {
        out.I32(layer.x).I32(layer.y).I32(layer.image).I32(layer.isMirrored);
        if (version < 0x200) continue;
        for (std::uint8_t channel : layer.color) out.U8(channel);
        out.F32(layer.scaleX);
        if (version >= 0x204) out.F32(layer.scaleY);
        out.I32(layer.angle).I32(layer.imageType);
        if (version >= 0x205) out.I32(sizeOf(layer).width).I32(sizeOf(layer).height);
      }
      if (version >= 0x200) out.I32(file.events.empty() ? -1 : motion.event);
      if (version < 0x203) continue;
      out.U32(static_cast<std::uint32_t>(motion.attachPoints.size()));
      for (const ActAttachPoint& point : motion.attachPoints) {
        out.U32(0).I32(point.x).I32(point.y).I32(point.attribute);
      }
    }
  }
  if (version >= 0x201) {
    out.U32(static_cast<std::uint32_t>(file.events.size()));
    for (const std::string& name : file.events) out.Text(name, 40);
  }
  if (version >= 0x202) {
    for (std::size_t i = 0; i < file.actions.size(); ++i) out.F32(i < file.delays.size() ? file.delays[i] : 4);
  }
  return out.Take();
}
