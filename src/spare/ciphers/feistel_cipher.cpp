#include <bit>

#include "spare/ciphers/cipher_parts.h"
#include "spare/ciphers/ciphers.h"

int FeistelCipher::SetKey(ByteSpan key) {
  static const auto boxes = cipher::MakeBoxes<std::uint32_t, 4>(5);
  std::array<std::uint8_t, 16> padded{};
  if (key.size() > padded.size()) return -1;
  std::ranges::copy(key, padded.begin());
  rounds_ = key.size() < 11 ? 12 : 16;

  auto words = cipher::Load<std::uint32_t>(std::span(padded));
  const auto draw = [&] {
    for (int i = 0; i < 4; ++i) {
      for (int n = 0; n < 4; ++n) words[i] ^= boxes[n][cipher::ByteOf(words[(i + 3) % 4], n)];
    }
    return words[3];
  };
  std::ranges::generate(masks_, draw);
  std::ranges::generate(rotations_, [&] { return draw() % 32; });
  return 0;
}

std::uint32_t FeistelCipher::Round(int round, std::uint32_t half) const {
  static const auto boxes = cipher::MakeBoxes<std::uint32_t, 4>(6);
  const std::uint32_t mask = masks_[round], masked[] = {mask + half, mask ^ half, mask - half};
  const std::uint32_t index = std::rotl(masked[round % 3], static_cast<int>(rotations_[round]));
  const auto box = [&](int n) { return boxes[n][cipher::ByteOf(index, 3 - n)]; };
  if (round % 3 == 0) return ((box(0) ^ box(1)) - box(2)) + box(3);
  if (round % 3 == 1) return ((box(0) - box(1)) + box(2)) ^ box(3);
  return ((box(0) + box(1)) ^ box(2)) - box(3);
}

void FeistelCipher::Encrypt(Block64 block) const {
  auto [left, right] = cipher::Load<std::uint32_t>(block);
  for (int round = 0; round < rounds_; ++round) left = std::exchange(right, left ^ Round(round, right));
  cipher::Store(std::array{right, left}, block);
}

void FeistelCipher::Decrypt(Block64 block) const {
  auto [left, right] = cipher::Load<std::uint32_t>(block);
  for (int round = rounds_ - 1; round >= 0; --round) left = std::exchange(right, left ^ Round(round, right));
  cipher::Store(std::array{right, left}, block);
}
