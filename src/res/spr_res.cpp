#include "res/spr_res.h"

#include <algorithm>
#include <atomic>

#include "base/errors.h"
#include "fs/data_file.h"
#include "render/d3d_device.h"
#include "render/texture_mgr.h"
#include "res/zero_runs.h"

namespace {

constexpr int kWithPalette = 0x101, kWithTrueColor = 0x200, kCoded = 0x201;
constexpr std::size_t kPaletteSize = 1024;
constexpr std::size_t kMostPerCodeByte = 128;  // two bytes stand for 255 pixels
constexpr std::size_t kMostCodedPixels = 0xFFFF * kMostPerCodeByte;

SprImage MakeImage(int width, int height) {
  SprImage image;
  image.isHalfWidth = g_sprHalfWidth;
  image.isHalfHeight = g_sprHalfHeight;
  image.width = static_cast<std::uint16_t>(image.isHalfWidth ? width / 2 : width);
  image.height = static_cast<std::uint16_t>(image.isHalfHeight ? height / 2 : height);
  image.serial = NextImageSerial();
  return image;
}

// Every second pixel of the halved dimensions, as far as there are pixels.
Bytes Reduce(const Bytes& pixels, int width, const SprImage& image) {
  const std::size_t stepX = image.isHalfWidth ? 2 : 1, stepY = image.isHalfHeight ? 2 : 1;
  Bytes reduced;
  reduced.reserve(pixels.size() / 2);
  for (std::size_t y = 0; y < image.height && y * stepY * width < pixels.size(); ++y) {
    for (std::size_t x = 0, at = y * stepY * width; x < image.width && at < pixels.size(); ++x, at += stepX) {
      reduced.push_back(pixels[at]);
    }
  }
  return reduced;
}

SprImage ReadIndexed(ByteReader& in, int version) {
  const int width = in.U16(), height = in.U16();
  const std::size_t pixelCount = static_cast<std::size_t>(width) * height;
  const ByteSpan stored = in.Span(version >= kCoded ? in.U16() : pixelCount);
  if (version >= kCoded && pixelCount > kMostCodedPixels) in.Fail();
  SprImage image = MakeImage(width, height);
  if (!in.Ok()) return image;
  if (image.isHalfWidth || image.isHalfHeight) {
    // Where the code ends early, the rest is clear and costs nothing.
    const std::size_t coded = std::min(pixelCount, stored.size() * kMostPerCodeByte);
    const Bytes pixels = version >= kCoded ? DecodeZeroRuns(stored, coded) : Bytes(stored.begin(), stored.end());
    image.codedPixels = EncodeZeroRuns(Reduce(pixels, width, image));
  } else {
    image.codedPixels = version >= kCoded ? Bytes(stored.begin(), stored.end()) : EncodeZeroRuns(stored);
  }
  return image;
}

SprImage ReadTrueColor(ByteReader& in) {
  const int width = in.U16(), height = in.U16();
  const ByteSpan stored = in.Span(std::size_t{4} * width * height);
  SprImage image = MakeImage(width, height);
  if (!in.Ok()) return image;
  std::vector<std::uint32_t> pixels(stored.size() / 4);
  for (int row = 0; row < height; ++row) {
    const std::uint8_t* from = stored.data() + std::size_t{4} * (height - 1 - row) * width;
    std::uint32_t* to = pixels.data() + static_cast<std::size_t>(row) * width;
    for (int x = 0; x < width; ++x, from += 4) to[x] = from[0] << 24 | from[3] << 16 | from[2] << 8 | from[1];
  }
  image.texture = CTextureMgr::GetInstance().CreateTexture(image.width, image.height, kArgb4444);
  if (image.texture) image.texture->Update(0, 0, width, height, pixels.data(), 0, 0);
  return image;
}

}  // namespace

bool CSprRes::Load(const std::string& fullName) {
  Reset();
  CDataFile file;
  if (!file.Open(fullName)) {
    ShowErrorMessage("Spr :: Cannot find File : ", fullName);
    return false;
  }
  ByteReader in = file.Reader();
  if (!in.Magic("SP")) {
    ShowErrorMessage("Illegal File Format");
    ShowErrorMessage("", fullName);
    return false;
  }
  const int version = in.U16();
  if (version > kCoded) {
    ShowErrorMessage("Unsupported Version. Content may be corrupted");
    return false;
  }
  if (version >= kWithPalette) {
    // It stands at the end; the images have the room before it.
    if (in.Left() < kPaletteSize) return false;
    const ByteSpan palette = file.Data().last(kPaletteSize);
    CD3DDevice::GetInstance().ConvertPalette(m_palette.data(), palette.data(), 256);
    m_paletteSerial = NextImageSerial();
    in = ByteReader(in.Rest().first(in.Left() - kPaletteSize));
  }
  const int indexedCount = in.U16();
  const int trueColorCount = version >= kWithTrueColor ? in.U16() : 0;
  for (int i = 0; i < indexedCount && in.Ok(); ++i) m_images[0].push_back(ReadIndexed(in, version));
  for (int i = 0; i < trueColorCount && in.Ok(); ++i) m_images[1].push_back(ReadTrueColor(in));
  if (!in.Ok()) Reset();
  return in.Ok();
}

void CSprRes::Reset() {
  for (auto& images : m_images) images.clear();
}

const SprImage* CSprRes::GetImage(int kind, int index) const {
  if (kind < 0 || kind > 1 || index < 0 || index >= static_cast<int>(m_images[kind].size())) return nullptr;
  return &m_images[kind][index];
}

std::uint32_t NextImageSerial() {
  static std::atomic<std::uint32_t> last = 0;
  return ++last;
}
