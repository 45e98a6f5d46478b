#include "res/bitmap_res.h"

#include <zlib.h>

#include <algorithm>
#include <array>

#include "base/code_page.h"
#include "base/errors.h"
#include "base/log.h"
#include "base/text.h"
#include "fs/data_file.h"
#include "platform/files.h"
#include "res/picture_files.h"

bool CBitmapRes::Load(const std::string& fullName) {
  CDataFile file;
  return !fullName.empty() && file.Open(fullName) && Decode(fullName, file.Data());
}

void CBitmapRes::Reset() {
  m_width = m_height = 0;
  m_pixels.clear();
  m_tinted.clear();
}

bool CBitmapRes::Decode(std::string_view name, ByteSpan data, bool isEmblem) {
  Reset();
  const std::size_t dot = name.rfind('.');
  if (dot == name.npos) return false;
  const std::string extension = LowerAscii(name.substr(dot));
  std::optional<Picture> picture;
  if (extension == ".bmp") {
    if (IsScrambledBmp(data)) LogOnce("Can't read " + ToUtf8(name, platform::kNameCodePage) + ": it is scrambled");
    picture = ReadBmp(data, isEmblem);
  } else if (extension == ".tga") {
    picture = ReadTga(data);
  } else if (extension == ".jpg") {
    picture = ReadJpg(data);
  } else {
    ShowErrorMessage("Unsupport fileformat!");
  }
  if (!picture) return false;
  m_hasAlpha = extension == ".tga";
  m_width = picture->width;
  m_height = picture->height;
  m_pixels = std::move(picture->pixels);
  return true;
}

std::uint32_t CBitmapRes::GetPixel(int column, int row) const {
  constexpr std::uint32_t kOutside = 0x00FF0000;
  if (column < 0 || column >= m_width || row < 0 || row >= m_height) return kOutside;
  return m_pixels[static_cast<std::size_t>(row) * m_width + column];
}

void CBitmapRes::MakeBlank(int width, int height) {
  m_hasAlpha = 0;
  m_width = width;
  m_height = height;
  m_pixels.assign(static_cast<std::size_t>(width) * height, 0xFFFFFFFF);
}

bool CBitmapRes::MakeTinted(int kind) {
  if (m_pixels.empty() || !m_tinted.empty()) return false;
  m_tinted.resize(m_pixels.size());
  std::transform(m_pixels.begin(), m_pixels.end(), m_tinted.begin(), [kind](std::uint32_t pixel) {
    constexpr std::uint32_t kMagenta = 0xFF00FF, kStrong = 200, kDarkest = 100;
    if ((pixel & 0xFFFFFF) == kMagenta) return pixel;
    const std::uint32_t light = std::max(((pixel >> 16 & 0xFF) + (pixel >> 8 & 0xFF) + (pixel & 0xFF)) / 3, kDarkest);
    const auto channel = [&](int number) { return kind == number ? kStrong : light; };
    return (pixel & 0xFF000000) | channel(1) << 16 | channel(2) << 8 | channel(3);
  });
  return true;
}

bool CBitmapRes::LoadAlphaFrom(const std::string& name) {
  CBitmapRes alpha;
  if (!alpha.Load(name)) {
    ShowErrorMessage("Error reading alpha bitmap");
    return false;
  }
  for (std::size_t i = 0; i < m_pixels.size(); ++i) {
    const std::uint32_t pixel = alpha.GetPixel(static_cast<int>(i % m_width), static_cast<int>(i / m_width));
    const std::uint32_t average = ((pixel >> 16 & 0xFF) + (pixel >> 8 & 0xFF) + (pixel & 0xFF)) / 3;
    m_pixels[i] = (m_pixels[i] & 0xFFFFFF) | average << 24;
  }
  return !m_pixels.empty();
}

bool CEmblemRes::Load(const std::string& fullName) {
  constexpr int kSize = 24;
  CDataFile file;
  if (!file.Open(fullName)) return false;
  std::array<std::uint8_t, 8192> bitmap;
  uLongf length = bitmap.size();
  const bool isUnpacked = file.GetSize() <= bitmap.size() &&
                          uncompress(bitmap.data(), &length, file.Data().data(), file.GetSize()) == Z_OK &&
                          length < bitmap.size();
  if (!isUnpacked || !m_emblem.Decode("_emblem.bmp", ByteSpan(bitmap).first(length), true)) {
    m_emblem.Reset();
    m_emblem.MakeBlank(kSize, kSize);
  }
  return true;
}
