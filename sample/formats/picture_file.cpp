#include "sample/formats/picture_file.h"

#include <zlib.h>

#include "platform/jpeg.h"
#include "sample/paint/color_table.h"

namespace {

void PutColor(ByteWriter& out, art::Color color) { out.U8(color).U8(color >> 8).U8(color >> 16); }

}  // namespace

Bytes WriteBmp(const art::Canvas& picture, int bitCount) {
  const art::Canvas solid = picture.Keyed();
  const int width = solid.Width(), height = solid.Height();
  const std::size_t rowSize = (static_cast<std::size_t>(width) * (bitCount / 8) + 3) & ~std::size_t{3};
  const int colorCount = bitCount == 8 ? 256 : 0, start = 54 + colorCount * 4;
  ByteWriter out;
  out.Raw("BM").U32(static_cast<std::uint32_t>(start + rowSize * height)).U32(0).U32(start);
  out.U32(40).I32(width).I32(height).U16(1).U16(static_cast<std::uint16_t>(bitCount));
  for (int i = 0; i < 6; ++i) out.U32(0);

  art::IndexedPicture indexed;
  if (colorCount) {
    const art::ColorTable colors = art::MakeColorTable({&picture, 1});
    indexed = art::ToIndexed(picture, colors);
    for (art::Color color : colors) out.U32(color & 0xFFFFFF);
  }
  Bytes row(rowSize);
  for (int y = height - 1; y >= 0; --y) {
    const std::size_t first = static_cast<std::size_t>(y) * width;
    const art::Color* colors = solid.Pixels().data() + first;
    std::uint8_t* to = row.data();
    for (int x = 0; x < width; ++x) {
      if (colorCount) {
        *to++ = indexed.pixels[first + x];
      } else {
        *to++ = colors[x];
        *to++ = colors[x] >> 8;
        *to++ = colors[x] >> 16;
      }
    }
    out.Span(row);
  }
  return out.Take();
}

Bytes WriteJpg(const art::Canvas& picture, int quality) {
  const art::Canvas solid = picture.Keyed();
  return platform::WriteJpeg(solid.Width(), solid.Height(), solid.Pixels().data(), quality);
}

Bytes WriteTga(const art::Canvas& picture, int bitCount, bool withRuns) {
  constexpr int kLongestRun = 128;
  const int width = picture.Width();
  ByteWriter out;
  out.U8(0).U8(0).U8(withRuns ? 10 : 2);
  while (out.Size() < 12) out.U8(0);
  out.U16(static_cast<std::uint16_t>(width)).U16(static_cast<std::uint16_t>(picture.Height()));
  out.U8(static_cast<std::uint8_t>(bitCount)).U8(bitCount == 32 ? 8 : 0);
  for (int y = picture.Height() - 1; y >= 0; --y) {
    for (int x = 0; x < width;) {
      const art::Color color = picture.Get(x, y);
      int length = 1;
      while (withRuns && length < kLongestRun && x + length < width && picture.Get(x + length, y) == color) ++length;
      if (withRuns) out.U8(static_cast<std::uint8_t>(0x80 | (length - 1)));
      PutColor(out, color);
      if (bitCount == 32) out.U8(color >> 24);
      x += length;
    }
  }
  return out.Take();
}

Bytes WriteEmblem(const art::Canvas& picture, int bitCount) {
  const Bytes bitmap = WriteBmp(picture, bitCount);
  uLongf size = compressBound(bitmap.size());
  Bytes packed(size);
  compress(packed.data(), &size, bitmap.data(), bitmap.size());
  packed.resize(size);
  return packed;
}
