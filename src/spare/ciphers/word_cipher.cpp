#include <bit>
#include <vector>

#include "spare/ciphers/cipher_parts.h"
#include "spare/ciphers/ciphers.h"

namespace {

// Box n reads six bits from bit 4n on and gives the four bits there.
std::vector<std::uint16_t> MakeWordTable() {
  const auto boxes = cipher::MakeBoxes<std::uint8_t, 4, 64>(1);
  std::vector<std::uint16_t> table(0x10000);
  for (std::size_t word = 0; word < table.size(); ++word) {
    for (int n = 0; n < 4; ++n) {
      table[word] |= (boxes[n][std::rotr(static_cast<std::uint16_t>(word), 4 * n) & 63] & 15) << 4 * n;
    }
  }
  return table;
}

// A round has four steps. Each undoes itself, since it doesn't read the word that it changes.
void StepWords(std::array<std::uint16_t, 4>& words, int step, std::span<const std::uint16_t> keys) {
  static const std::vector<std::uint16_t> table = MakeWordTable();
  for (int n = 0; n < 4; ++n) {
    std::uint16_t index = 0;
    for (int other = 0; other < 3; ++other) {
      const std::uint16_t twoBits = std::rotl(std::uint16_t{3}, 4 * n + 2 * other);
      index |= (words[(step + 1 + other) % 4] ^ keys[3 * step + other]) & twoBits;
    }
    words[step % 4] ^= table[index] & 15 << 4 * n;
  }
}

constexpr int kWordSteps = 8 * 4;

}  // namespace

int WordCipher::SetKey(std::string_view text) {
  std::array<std::uint8_t, 16> key{};
  if (text.size() > key.size()) return -1;
  std::ranges::copy(text, key.begin());
  keys_ = {};
  for (const Block64 half : {std::span(key).first<8>(), std::span(key).last<8>()}) {
    for (int step = 0; step < kWordSteps; ++step) {
      Encrypt(half);
      const auto words = cipher::Load<std::uint16_t>(half);
      for (int i = 0; i < 3; ++i) keys_[3 * step + i] ^= words[i];
    }
  }
  return 0;
}

void WordCipher::Encrypt(Block64 block) const {
  auto words = cipher::Load<std::uint16_t>(block);
  for (int step = 0; step < kWordSteps; ++step) StepWords(words, step, keys_);
  cipher::Store(words, block);
}

void WordCipher::Decrypt(Block64 block) const {
  auto words = cipher::Load<std::uint16_t>(block);
  for (int step = kWordSteps - 1; step >= 0; --step) StepWords(words, step, keys_);
  cipher::Store(words, block);
}
