#include "res/picture_files.h"

#include <algorithm>
#include <array>

#include "base/errors.h"

namespace {

constexpr std::uint32_t kOpaque = 0xFF000000;

std::uint32_t FromBgr(const std::uint8_t* bytes) { return kOpaque | bytes[2] << 16 | bytes[1] << 8 | bytes[0]; }

std::uint32_t* RowFromBottom(Picture& picture, int row) {
  return &picture.pixels[static_cast<std::size_t>(picture.height - 1 - row) * picture.width];
}

// Null when the file is too short for a picture of that size.
std::optional<Picture> MakePicture(int width, int height, std::uint64_t maxPixels) {
  if (width <= 0 || height <= 0 || static_cast<std::uint64_t>(width) * height > maxPixels) return std::nullopt;
  return Picture{width, height, std::vector<std::uint32_t>(static_cast<std::size_t>(width) * height)};
}

}  // namespace

bool IsScrambledBmp(ByteSpan file) { return ByteReader(file).Magic("총알이빨토니"); }

std::optional<Picture> ReadBmp(ByteSpan file, bool isEmblem) {
  constexpr std::uint32_t kHeaders = 54;
  ByteReader in(file);
  if (!in.Magic("BM")) return std::nullopt;
  in.Seek(10);
  const std::uint32_t start = in.U32();
  in.Seek(18);
  const int width = in.I32(), height = in.I32();
  in.Seek(28);
  const int bitCount = in.U16();
  in.Seek(46);
  const std::uint32_t colorsUsed = in.U32();
  if (bitCount != 8 && bitCount != 24) {
    if (!isEmblem) ShowErrorMessage("Only 16M or 8bit color format supported");
    return std::nullopt;
  }
  if (isEmblem && (width != kEmblemSize || height != kEmblemSize)) return std::nullopt;

  std::array<std::uint32_t, 256> palette;
  palette.fill(kOpaque);
  const std::uint64_t colorCount = bitCount == 24 ? 0 : colorsUsed ? colorsUsed : palette.size();
  if (start > kHeaders + colorCount * 4) return std::nullopt;
  in.Seek(kHeaders);
  const ByteSpan colors = in.Span(std::min<std::size_t>(colorCount, palette.size()) * 4);
  for (std::size_t i = 0; i < colors.size() / 4; ++i) palette[i] = FromBgr(&colors[i * 4]);

  auto picture = MakePicture(width, height, file.size());
  if (!picture) return std::nullopt;
  const std::size_t rowSize = (static_cast<std::size_t>(width) * (bitCount / 8) + 3) & ~std::size_t{3};
  in.Seek(start);
  for (int row = 0; row < height; ++row) {
    const ByteSpan bytes = in.Span(rowSize);
    if (bytes.empty()) return std::nullopt;
    std::uint32_t* out = RowFromBottom(*picture, row);
    for (int x = 0; x < width; ++x) out[x] = bitCount == 8 ? palette[bytes[x]] : FromBgr(&bytes[x * 3]);
  }
  return picture;
}

std::optional<Picture> ReadTga(ByteSpan file) {
  constexpr int kPlain = 2, kRuns = 10, kMaxRun = 128;
  ByteReader in(file);
  const int idLength = in.U8(), colorMap = in.U8(), type = in.U8();
  if (colorMap != 0 || (type != kPlain && type != kRuns)) return std::nullopt;
  in.Seek(12);
  const int width = in.U16(), height = in.U16();
  const std::size_t pixelSize = in.U8() == 32 ? 4 : 3;
  in.Seek(18 + idLength);
  auto picture = MakePicture(width, height, type == kPlain ? file.size() : file.size() * kMaxRun);
  if (!picture) return std::nullopt;

  const auto toPixel = [=](const std::uint8_t* bytes) {
    return pixelSize == 4 ? (FromBgr(bytes) & 0xFFFFFF) | std::uint32_t{bytes[3]} << 24 : FromBgr(bytes);
  };
  for (int row = 0; row < height; ++row) {
    std::uint32_t* out = RowFromBottom(*picture, row);
    for (int x = 0; x < width;) {
      const int packet = type == kRuns ? in.U8() : 0;
      const int length = type == kRuns ? (packet & 0x7F) + 1 : width;
      const int used = std::min(length, width - x);  // a packet doesn't go on in the next row
      const bool isRepeated = packet & 0x80;
      const ByteSpan bytes = in.Span(pixelSize * (isRepeated ? 1 : length));
      if (bytes.empty()) return std::nullopt;
      for (int i = 0; i < used; ++i) out[x + i] = toPixel(&bytes[isRepeated ? 0 : i * pixelSize]);
      x += used;
    }
  }
  return picture;
}

std::optional<Picture> ReadJpg(ByteSpan file) {
  constexpr std::uint32_t kSeeThrough = 0x000A0A0A;
  auto picture = platform::ReadJpeg(file);
  if (!picture) return std::nullopt;
  for (std::uint32_t& pixel : picture->pixels) {
    const bool isMagenta = (pixel & 0xFEFCFE) == 0xFE00FE;  // red and blue from 254, green up to 3
    pixel = isMagenta ? kSeeThrough : pixel;
  }
  return picture;
}
