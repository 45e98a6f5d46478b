#include <bit>

#include "spare/ciphers/cipher_parts.h"
#include "spare/ciphers/ciphers.h"

namespace {

std::uint8_t RotateSum(std::uint8_t a, std::uint8_t b, int carry) {
  return std::rotl(static_cast<std::uint8_t>(a + b + carry), 2);
}

// The key schedule's function. With a key of 0 it is the rounds' function too.
std::uint32_t MixFealWord(std::uint32_t word, std::uint32_t key) {
  const auto [a0, a1, a2, a3] = std::bit_cast<std::array<std::uint8_t, 4>>(word);
  const auto [k0, k1, k2, k3] = std::bit_cast<std::array<std::uint8_t, 4>>(key);
  const std::uint8_t f1 = RotateSum(a0 ^ a1, a2 ^ a3 ^ k0, 1);
  const std::uint8_t f2 = RotateSum(a2 ^ a3, f1 ^ k1, 0);
  return std::bit_cast<std::uint32_t>(std::array{RotateSum(a0, f1 ^ k2, 0), f1, f2, RotateSum(a3, f2 ^ k3, 1)});
}

}  // namespace

void FealCipher::SetKey(std::span<const std::uint8_t, 8> key) {
  auto [a, b] = cipher::Load<std::uint32_t>(key);
  std::uint32_t before = 0;
  for (int i = 0; i < 8; ++i) {
    const std::uint32_t word = MixFealWord(a, b ^ before);
    before = std::exchange(a, std::exchange(b, word));
    if (i < 4) {
      keys_[2 * i] = static_cast<std::uint16_t>(word);
      keys_[2 * i + 1] = static_cast<std::uint16_t>(word >> 16);
    } else {
      whitening_[i - 4] = word;
    }
  }
}

void FealCipher::Encrypt(Block64 block) const { Run(block, false); }
void FealCipher::Decrypt(Block64 block) const { Run(block, true); }

void FealCipher::Run(Block64 block, bool isBackwards) const {
  const int in = isBackwards ? 2 : 0, out = 2 - in;
  auto [left, right] = cipher::Load<std::uint32_t>(block);
  left ^= whitening_[in];
  right ^= whitening_[in + 1] ^ left;
  for (int round = 0; round < 8; ++round) {
    const std::uint32_t key = keys_[isBackwards ? 7 - round : round];
    left = std::exchange(right, left ^ MixFealWord(right ^ key << 8, 0));
  }
  cipher::Store(std::array{right ^ whitening_[out], left ^ right ^ whitening_[out + 1]}, block);
}
