#include <bit>

#include "spare/ciphers/cipher_parts.h"
#include "spare/ciphers/ciphers.h"

namespace {

// Two boxes a pass.
Digest128 MixNeighbours(HashBlock block, std::span<const std::array<std::uint32_t, 256>> boxes) {
  constexpr int kRotations[] = {16, 8, 16, 24};
  const auto input = cipher::Load<std::uint32_t>(block);
  auto words = input;
  for (std::size_t pass = 0; pass < boxes.size() / 2; ++pass) {
    for (int i = 0; i < 16; ++i) {
      const std::uint32_t entry = boxes[2 * pass + i / 2 % 2][words[i] & 0xFF];
      words[(i + 1) % 16] ^= entry;
      words[(i + 15) % 16] ^= entry;
    }
    for (std::uint32_t& word : words) word = std::rotr(word, kRotations[pass % 4]);
  }
  return {input[0] ^ words[15], input[1] ^ words[14], input[2] ^ words[13], input[3] ^ words[12]};
}

}  // namespace

Digest128 SboxHash(HashBlock block) {
  static const auto boxes = cipher::MakeBoxes<std::uint32_t, 16>(2);
  return MixNeighbours(block, boxes);
}

Digest128 LongSboxHash(HashBlock block) {
  static const auto boxes = cipher::MakeBoxes<std::uint32_t, 32>(3);
  return MixNeighbours(block, boxes);
}
