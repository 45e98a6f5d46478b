#include <zlib.h>

#include <array>

#include "fs/data_file.h"
#include "res/bitmap_res.h"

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
