#include <bit>

#include "spare/ciphers/cipher_parts.h"
#include "spare/ciphers/ciphers.h"

namespace {

// Powers of 45 modulo 257; 256 stands as 0.
constexpr std::array<std::uint8_t, 256> kPowers = [] {
  std::array<std::uint8_t, 256> powers{};
  for (int i = 0, power = 1; i < 256; ++i, power = power * 45 % 257) powers[i] = static_cast<std::uint8_t>(power);
  return powers;
}();

std::uint8_t Logarithm(std::uint8_t value) {
  static const auto logarithms = cipher::Invert(kPowers);
  return logarithms[value];
}

// Bytes 0, 3, 4 and 7 take their key by XOR and are raised; the others add it and take the logarithm.
constexpr bool IsRaised(int i) { return (i + 1) % 4 < 2; }

void AddKeyBytes(Block64 block, const std::array<std::uint8_t, 8>& key, bool xorsRaised, int sign) {
  for (int i = 0; i < 8; ++i) block[i] = IsRaised(i) == xorsRaised ? block[i] ^ key[i] : block[i] + sign * key[i];
}

}  // namespace

int SaferCipher::SetKey(KeyHalf first, KeyHalf second, int rounds, bool isStrengthened) {
  if (rounds < 1 || rounds > kMaxRounds) return -1;
  rounds_ = rounds;
  std::uint8_t halves[2][9] = {};  // the ninth byte is the parity of the others
  for (int i = 0; i < 8; ++i) {
    halves[0][8] ^= halves[0][i] = std::rotl(first[i], 5);
    halves[1][8] ^= halves[1][i] = keys_[0][i] = second[i];
  }
  for (int n = 1; n <= 2 * rounds; ++n) {
    auto& half = halves[(n + 1) % 2];
    for (std::uint8_t& byte : half) byte = std::rotl(byte, 6);
    for (int i = 0; i < 8; ++i) keys_[n][i] = half[isStrengthened ? (i + n) % 9 : i] + kPowers[kPowers[9 * n + 10 + i]];
  }
  return 0;
}

void SaferCipher::Encrypt(Block64 block) const {
  for (int round = 0; round < rounds_; ++round) {
    AddKeyBytes(block, keys_[2 * round], true, 1);
    for (int i = 0; i < 8; ++i) block[i] = IsRaised(i) ? kPowers[block[i]] : Logarithm(block[i]);
    AddKeyBytes(block, keys_[2 * round + 1], false, 1);
    for (int level = 0; level < 3; ++level) {
      const auto in = cipher::Load<std::uint8_t>(block);
      for (int i = 0; i < 4; ++i) {
        const bool isShuffled = level < 2;
        block[isShuffled ? i : 2 * i] = 2 * in[2 * i] + in[2 * i + 1];
        block[isShuffled ? i + 4 : 2 * i + 1] = in[2 * i] + in[2 * i + 1];
      }
    }
  }
  AddKeyBytes(block, keys_[2 * rounds_], true, 1);
}

void SaferCipher::Decrypt(Block64 block) const {
  AddKeyBytes(block, keys_[2 * rounds_], true, -1);
  for (int round = rounds_ - 1; round >= 0; --round) {
    for (int level = 2; level >= 0; --level) {
      const auto in = cipher::Load<std::uint8_t>(block);
      for (int i = 0; i < 4; ++i) {
        const bool isShuffled = level < 2;
        const int a = in[isShuffled ? i : 2 * i], b = in[isShuffled ? i + 4 : 2 * i + 1];
        block[2 * i] = a - b;
        block[2 * i + 1] = 2 * b - a;
      }
    }
    AddKeyBytes(block, keys_[2 * round + 1], false, -1);
    for (int i = 0; i < 8; ++i) block[i] = IsRaised(i) ? Logarithm(block[i]) : kPowers[block[i]];
    AddKeyBytes(block, keys_[2 * round], true, -1);
  }
}
