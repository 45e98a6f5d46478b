#include <bit>

#include "spare/ciphers/cipher_parts.h"
#include "spare/ciphers/ciphers.h"

namespace {

std::uint32_t CombineBits(int kind, std::uint32_t x, std::uint32_t y, std::uint32_t z) {
  const std::uint32_t kinds[] = {x ^ y ^ z, (x & y) | (~x & z), (x | ~y) ^ z, (x & z) | (y & ~z)};
  return kinds[kind];
}

Digest128 RunHashLine(Digest128 state, const std::array<std::uint32_t, 16>& words, bool isRight) {
  constexpr std::uint32_t kConstants[2][4] = {{0, 0x5A827999, 0x6ED9EBA1, 0x8F1BBCDC},
                                              {0x50A28BE6, 0x5C4DD124, 0x6D703EF3, 0}};
  constexpr int kWordInNextRound[] = {7, 4, 13, 1, 10, 6, 15, 3, 12, 0, 9, 5, 2, 14, 11, 8};
  constexpr int kRotationOfWord[4][16] = {{11, 14, 15, 12, 5, 8, 7, 9, 11, 13, 14, 15, 6, 7, 9, 8},
                                          {12, 13, 11, 15, 6, 9, 9, 7, 12, 15, 11, 13, 7, 8, 7, 7},
                                          {13, 15, 14, 11, 7, 7, 6, 8, 13, 14, 13, 12, 5, 5, 6, 9},
                                          {14, 11, 12, 14, 8, 6, 5, 5, 15, 12, 15, 14, 9, 9, 8, 6}};
  std::array<int, 16> order;
  for (int i = 0; i < 16; ++i) order[i] = isRight ? (9 * i + 5) % 16 : i;
  for (int round = 0; round < 4; ++round) {
    for (int& word : order) {
      const auto [a, b, c, d] = state;
      const std::uint32_t sum =
          a + CombineBits(isRight ? 3 - round : round, b, c, d) + words[word] + kConstants[isRight][round];
      state = {d, std::rotl(sum, kRotationOfWord[round][word]), b, c};
      word = kWordInNextRound[word];
    }
  }
  return state;
}

}  // namespace

void TwoLineHash::Start() { state = cipher::MakeBoxes<std::uint32_t, 1, 4>(4)[0]; }

void TwoLineHash::Compress(HashBlock block) {
  const auto words = cipher::Load<std::uint32_t>(block);
  const Digest128 before = state, left = RunHashLine(state, words, false), right = RunHashLine(state, words, true);
  for (int i = 0; i < 4; ++i) state[i] = before[(i + 1) % 4] + left[(i + 2) % 4] + right[(i + 3) % 4];
}

void TwoLineHash::Finish(ByteSpan rest, std::uint64_t totalBytes) {
  cipher::CompressPadded(rest, 0x80, totalBytes, [this](HashBlock block) { Compress(block); });
}
