#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstring>
#include <numeric>
#include <random>
#include <span>
#include <utility>

#include "base/byte_reader.h"

// What the ciphers and hashes share. Their tables are drawn from a seed: the engine's numbers are the same everywhere,
// those of the library's distributions and of std::shuffle are not.
namespace cipher {

template <class Word, std::size_t kBoxes, std::size_t kSize = 256>
std::array<std::array<Word, kSize>, kBoxes> MakeBoxes(std::uint64_t seed) {
  std::mt19937_64 engine(seed);
  std::array<std::array<Word, kSize>, kBoxes> boxes;
  for (auto& box : boxes) std::ranges::generate(box, [&] { return static_cast<Word>(engine()); });
  return boxes;
}

// `draw` gives the random numbers.
template <class Word, std::size_t kSize>
std::array<Word, kSize> MakePermutation(auto&& draw) {
  std::array<Word, kSize> values;
  std::iota(values.begin(), values.end(), Word{});
  for (std::size_t i = kSize - 1; i > 0; --i) std::swap(values[i], values[draw() % (i + 1)]);
  return values;
}

inline std::array<std::uint8_t, 256> Invert(const std::array<std::uint8_t, 256>& permutation) {
  std::array<std::uint8_t, 256> inverse{};
  for (int i = 0; i < 256; ++i) inverse[permutation[i]] = static_cast<std::uint8_t>(i);
  return inverse;
}

constexpr std::uint8_t ByteOf(std::uint64_t word, int index) { return static_cast<std::uint8_t>(word >> 8 * index); }

// Little-endian, like all that the client reads.
template <class Word, class Byte, std::size_t kSize>
std::array<Word, kSize / sizeof(Word)> Load(std::span<Byte, kSize> bytes) {
  std::array<Word, kSize / sizeof(Word)> words;
  std::memcpy(words.data(), bytes.data(), kSize);
  return words;
}

template <class Word, std::size_t kCount>
void Store(const std::array<Word, kCount>& words, std::span<std::uint8_t, kCount * sizeof(Word)> bytes) {
  std::memcpy(bytes.data(), words.data(), bytes.size());
}

// Hands over the rest of a message in blocks of 64 bytes, closed by the mark, zeros and the message's length in bits.
void CompressPadded(ByteSpan rest, std::uint8_t mark, std::uint64_t totalBytes, auto compress) {
  for (; rest.size() >= 64; rest = rest.subspan(64)) compress(rest.first<64>());
  ByteWriter tail;
  tail.Span(rest).U8(mark);
  while (tail.Size() % 64 != 56) tail.U8(0);
  tail.Put(totalBytes * 8);
  for (ByteSpan left = tail.Data(); !left.empty(); left = left.subspan(64)) compress(left.first<64>());
}

}  // namespace cipher
