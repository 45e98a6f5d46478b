#include "res/gnd_res.h"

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
