#include "spare/ciphers/cipher_parts.h"
#include "spare/ciphers/ciphers.h"

namespace {

std::uint16_t SubstituteNineAndSeven(std::uint16_t word, std::uint16_t key) {
  static const auto box7 = cipher::MakePermutation<std::uint8_t, 128>(std::mt19937_64(10));
  static const auto box9 = cipher::MakePermutation<std::uint16_t, 512>(std::mt19937_64(11));
  const int nine = box9[word >> 7] ^ (word & 0x7F);
  const int seven = ((box7[word & 0x7F] ^ nine) & 0x7F) ^ key >> 9;
  return static_cast<std::uint16_t>(seven << 9 | (box9[nine ^ (key & 0x1FF)] ^ seven));
}

}  // namespace

void MistyCipher::SetKey(const std::array<std::uint16_t, 8>& key) {
  key_ = key;
  for (int i = 0; i < 8; ++i) derived_[i] = SubstituteNineAndSeven(key[i], key[(i + 1) % 8]);
}

std::uint32_t MistyCipher::Round(int round, std::uint32_t half) const {
  constexpr struct { int key, derived; } kSteps[] = {{0, 5}, {2, 1}, {7, 3}};
  std::uint16_t high = half >> 16, low = half & 0xFFFF;
  for (const auto& step : kSteps) {
    const std::uint16_t mixed =
        SubstituteNineAndSeven(high ^ key_[(round + step.key) % 8], derived_[(round + step.derived) % 8]);
    high = std::exchange(low, mixed ^ low);
  }
  return static_cast<std::uint32_t>(high ^ key_[(round + 4) % 8]) << 16 | low;
}

// The linear layer around each pair of rounds: even ones for the left half, odd ones for the right.
std::uint32_t MistyCipher::Layer(int layer, std::uint32_t half, bool isBackwards) const {
  const int n = layer / 2;
  const std::uint32_t andKey = layer % 2 ? derived_[(n + 2) % 8] : key_[n];
  const std::uint32_t orKey = layer % 2 ? key_[(n + 4) % 8] : derived_[(n + 6) % 8];
  if (!isBackwards) half ^= half >> 16 & andKey;
  half ^= (half | orKey) << 16;
  if (isBackwards) half ^= half >> 16 & andKey;
  return half;
}

void MistyCipher::Encrypt(Block64 block) const {
  auto [left, right] = cipher::Load<std::uint32_t>(block);
  for (int round = 0; round < 8; round += 2) {
    left = Layer(round, left, false);
    right = Layer(round + 1, right, false) ^ Round(round, left);
    left ^= Round(round + 1, right);
  }
  cipher::Store(std::array{Layer(9, right, false), Layer(8, left, false)}, block);
}

void MistyCipher::Decrypt(Block64 block) const {
  const auto halves = cipher::Load<std::uint32_t>(block);
  std::uint32_t left = Layer(8, halves[1], true), right = Layer(9, halves[0], true);
  for (int round = 6; round >= 0; round -= 2) {
    left ^= Round(round + 1, right);
    right = Layer(round + 1, right ^ Round(round, left), true);
    left = Layer(round, left, true);
  }
  cipher::Store(std::array{left, right}, block);
}
