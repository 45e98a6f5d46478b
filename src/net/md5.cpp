#include "net/md5.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <cstring>

namespace {

std::array<std::uint32_t, 64> MakeSines() {
  std::array<std::uint32_t, 64> sines;
  for (int i = 0; i < 64; ++i) sines[i] = static_cast<std::uint32_t>(std::fabs(std::sin(i + 1.0)) * 4294967296.0);
  return sines;
}

constexpr int kShifts[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};

}  // namespace

void MD5Init(MD5Context& context) { context = {.state = {0x67452301, 0xEFCDAB89, 0x98BADCFE, 0x10325476}}; }

void MD5Update(MD5Context& context, const void* data, int length) {
  const auto* bytes = static_cast<const std::uint8_t*>(data);
  while (length > 0) {
    const int filled = context.bitCount / 8 % 64;
    const int taken = std::min(length, 64 - filled);
    std::memcpy(context.buffer + filled, bytes, taken);
    context.bitCount += taken * 8;
    if (filled + taken == 64) MD5Transform(context, context.buffer);
    bytes += taken;
    length -= taken;
  }
}

void MD5Final(MD5Context& context, std::uint8_t digest[16]) {
  const std::uint64_t bitCount = context.bitCount;
  const std::uint8_t padding[64] = {0x80};
  MD5Update(context, padding, ((55 - bitCount / 8) & 63) + 1);
  MD5Update(context, &bitCount, sizeof bitCount);
  std::memcpy(digest, context.state, 16);
}

void MD5Transform(MD5Context& context, const void* block) {
  static const std::array<std::uint32_t, 64> sines = MakeSines();
  std::uint32_t words[16];
  std::memcpy(words, block, sizeof words);
  auto [a, b, c, d] = context.state;
  for (int i = 0; i < 64; ++i) {
    std::uint32_t mixed = 0;
    int word = 0;
    switch (i / 16) {
      case 0:
        mixed = (b & c) | (~b & d);
        word = i;
        break;
      case 1:
        mixed = (b & d) | (c & ~d);
        word = 5 * i + 1;
        break;
      case 2:
        mixed = b ^ c ^ d;
        word = 3 * i + 5;
        break;
      case 3:
        mixed = c ^ (b | ~d);
        word = 7 * i;
        break;
    }
    const std::uint32_t sum = a + mixed + words[word % 16] + sines[i];
    a = d;
    d = c;
    c = b;
    b += std::rotl(sum, kShifts[i / 16][i % 4]);
  }
  context.state[0] += a;
  context.state[1] += b;
  context.state[2] += c;
  context.state[3] += d;
}
