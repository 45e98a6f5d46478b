#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "base/byte_reader.h"

// These are no standard ciphers and must protect nothing: they have the shapes of well-known ones, but most of their
// tables are made up (cipher_parts.h).
//
// Blocks are changed in place. A SetKey that can refuse its arguments answers 0, or -1 and keeps the key it had.

using Block64 = std::span<std::uint8_t, 8>;
using Block128 = std::span<std::uint8_t, 16>;
using HashBlock = std::span<const std::uint8_t, 64>;
using Digest128 = std::array<std::uint32_t, 4>;

// Four words of 16 bits, each changed by the three others.
class WordCipher {
 public:
  int SetKey(std::string_view text);  // up to 16 characters
  void Encrypt(Block64 block) const;
  void Decrypt(Block64 block) const;

 private:
  std::array<std::uint16_t, 96> keys_{};
};

class SaferCipher {
 public:
  using KeyHalf = std::span<const std::uint8_t, 8>;
  static constexpr int kMaxRounds = 13;

  int SetKey(KeyHalf first, KeyHalf second, int rounds, bool isStrengthened);
  void Encrypt(Block64 block) const;
  void Decrypt(Block64 block) const;

 private:
  std::array<std::array<std::uint8_t, 8>, 2 * kMaxRounds + 1> keys_{};
  int rounds_ = 0;
};

class FeistelCipher {
 public:
  int SetKey(ByteSpan key);  // up to 16 bytes; below 11 there are 12 rounds in place of 16
  void Encrypt(Block64 block) const;
  void Decrypt(Block64 block) const;

 private:
  std::uint32_t Round(int round, std::uint32_t half) const;
  std::array<std::uint32_t, 16> masks_{}, rotations_{};
  int rounds_ = 16;
};

class WideCipher {
 public:
  void SetKey(std::span<const std::uint8_t, 32> key);
  void Encrypt(Block128 block) const;
  void Decrypt(Block128 block) const;

 private:
  static constexpr int kRounds = 12;
  std::array<std::array<std::uint32_t, 4>, kRounds + 1> keys_{};
};

// The value and twelve zero bytes under "value_key" of the site's settings, as it stood at the first call.
std::array<std::uint8_t, 16> EncryptValue(std::uint32_t value);

class PermutationCipher {
 public:
  int SetKey(ByteSpan key, int blockSize);           // any key but an empty one; blocks of 4 to 8 bytes
  int Encrypt(std::span<std::uint8_t> block) const;  // -1 for a block of another size
  int Decrypt(std::span<std::uint8_t> block) const;

 private:
  int Run(std::span<std::uint8_t> block, bool isBackwards) const;
  void Mix(std::span<std::uint8_t> piece, std::size_t path, bool isBackwards) const;
  std::vector<std::array<std::uint8_t, 256>> permutations_;
  std::size_t blockSize_ = 0;
};

class FealCipher {
 public:
  void SetKey(std::span<const std::uint8_t, 8> key);
  void Encrypt(Block64 block) const;
  void Decrypt(Block64 block) const;

 private:
  void Run(Block64 block, bool isBackwards) const;
  std::array<std::uint16_t, 8> keys_{};
  std::array<std::uint32_t, 4> whitening_{};
};

class MistyCipher {
 public:
  void SetKey(const std::array<std::uint16_t, 8>& key);
  void Encrypt(Block64 block) const;
  void Decrypt(Block64 block) const;

 private:
  std::uint32_t Round(int round, std::uint32_t half) const;
  std::uint32_t Layer(int layer, std::uint32_t half, bool isBackwards) const;
  std::array<std::uint16_t, 8> key_{}, derived_{};
};

class KeystreamCipher {
 public:
  using Chunk = std::array<std::uint32_t, 1024>;

  void SetKey(std::span<const std::uint8_t, 20> key);  // the stream starts anew
  Chunk MakeChunk(std::uint32_t counter) const;
  void Apply(std::span<std::uint32_t> words);  // goes on where the last call ended; enciphers and deciphers

 private:
  std::array<std::uint32_t, 512> mixing_{};
  std::array<std::uint32_t, 256> masking_{};
  std::array<std::uint32_t, 16> positions_{};
  Chunk chunk_{};
  std::uint64_t wordsUsed_ = 0;
};

Digest128 SboxHash(HashBlock block);
Digest128 LongSboxHash(HashBlock block);  // twice the passes, over boxes of its own

struct TwoLineHash {
  void Start();
  void Compress(HashBlock block);
  void Finish(ByteSpan rest, std::uint64_t totalBytes);  // what has not been compressed; the state is then the digest

  Digest128 state{};
};

using Digest192 = std::array<std::uint64_t, 3>;
void TigerCompress(Digest192& state, HashBlock block);
Digest192 TigerHash(ByteSpan data);
