#include <bit>

#include "spare/ciphers/cipher_parts.h"
#include "spare/ciphers/ciphers.h"

namespace {

using StreamKey = std::array<std::uint32_t, 5>;

// The key, compressed with a block that holds only the number.
StreamKey CompressNumber(const StreamKey& key, std::uint32_t number) {
  static const auto constants = cipher::MakeBoxes<std::uint32_t, 1, 4>(9)[0];
  std::array<std::uint32_t, 80> w{number};
  for (int i = 16; i < 80; ++i) w[i] = std::rotl(w[i - 3] ^ w[i - 8] ^ w[i - 14] ^ w[i - 16], 1);
  StreamKey state = key;
  for (int i = 0; i < 80; ++i) {
    const auto [a, b, c, d, e] = state;
    const std::uint32_t kinds[] = {(b & c) | (~b & d), b ^ c ^ d, (b & c) | (b & d) | (c & d), b ^ c ^ d};
    state = {std::rotl(a, 5) + kinds[i / 20] + e + w[i] + constants[i / 20], a, std::rotl(b, 30), c, d};
  }
  for (int i = 0; i < 5; ++i) state[i] += key[i];
  return state;
}

void ExpandStreamKey(const StreamKey& key, std::uint32_t first, std::span<std::uint32_t> table) {
  for (std::uint32_t i = 0; i < table.size(); ++i) table[i] = CompressNumber(key, (first + i) / 5)[(first + i) % 5];
}

}  // namespace

void KeystreamCipher::SetKey(std::span<const std::uint8_t, 20> key) {
  const StreamKey words = cipher::Load<std::uint32_t>(key);
  ExpandStreamKey(words, 0, mixing_);
  ExpandStreamKey(words, 0x1000, masking_);
  ExpandStreamKey(words, 0x2000, positions_);
  wordsUsed_ = 0;
}

KeystreamCipher::Chunk KeystreamCipher::MakeChunk(std::uint32_t counter) const {
  Chunk chunk;
  auto out = chunk.begin();
  for (int quarter = 0; quarter < 4; ++quarter) {
    std::array<std::uint32_t, 4> r;
    const auto stir = [&] {
      for (int i = 0; i < 4; ++i) {
        r[(i + 1) % 4] += mixing_[r[i] / 4 % 512];
        r[i] = std::rotr(r[i], 9);
      }
    };
    for (int i = 0; i < 4; ++i) r[i] = std::rotr(counter, 8 * i) ^ positions_[4 * quarter + i];
    stir();
    stir();
    const auto start = r;
    stir();
    for (int step = 0; step < 64; ++step) {
      stir();
      stir();
      for (int i = 0; i < 4; ++i) {
        const std::uint32_t word = r[(i + 1) % 4], mask = masking_[4 * step + i];
        *out++ = i % 2 ? word ^ mask : word + mask;
      }
      r[0] += start[step % 2];
      r[2] += start[step % 2 + 2];
    }
  }
  return chunk;
}

void KeystreamCipher::Apply(std::span<std::uint32_t> words) {
  for (std::uint32_t& word : words) {
    if (wordsUsed_ % chunk_.size() == 0) chunk_ = MakeChunk(static_cast<std::uint32_t>(wordsUsed_ / chunk_.size()));
    word ^= chunk_[wordsUsed_++ % chunk_.size()];
  }
}
