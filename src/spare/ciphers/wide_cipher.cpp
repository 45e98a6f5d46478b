#include <bit>

#include "app/site_config.h"
#include "spare/ciphers/cipher_parts.h"
#include "spare/ciphers/ciphers.h"

namespace {

using WideState = std::array<std::uint32_t, 4>;

// A byte's share of a mixed word. The masks are such that mixing a word twice gives it back.
constexpr std::uint32_t SpreadByte(std::uint8_t byte, int row) {
  return byte * 0x01010101u & std::rotr(0x3FCFF3FCu, 8 * row);
}

struct WideTables {
  WideTables() {
    boxes[0] = cipher::MakePermutation<std::uint8_t, 256>(std::mt19937_64(7));
    boxes[1] = cipher::Invert(boxes[0]);
    for (int row = 0; row < 4; ++row) {
      for (int byte = 0; byte < 256; ++byte) mixed[row][byte] = SpreadByte(boxes[row % 2][byte], row);
    }
  }
  std::array<std::uint8_t, 256> boxes[2];
  std::array<std::uint32_t, 256> mixed[4];
};

const WideTables& GetWideTables() {
  static const WideTables tables;
  return tables;
}

WideState XorWords(const WideState& a, const WideState& b) {
  return {a[0] ^ b[0], a[1] ^ b[1], a[2] ^ b[2], a[3] ^ b[3]};
}

// Each column is substituted and becomes a word; all rounds but the last also mix it.
WideState WideRound(const WideState& state, bool isLast) {
  const WideTables& tables = GetWideTables();
  WideState result{};
  for (int column = 0; column < 4; ++column) {
    for (int row = 0; row < 4; ++row) {
      const std::uint8_t byte = cipher::ByteOf(state[row], column);
      result[column] ^= isLast ? std::uint32_t{tables.boxes[row % 2][byte]} << 8 * row : tables.mixed[row][byte];
    }
  }
  return result;
}

WideState UndoWideRound(const WideState& state, bool isLast) {
  const WideTables& tables = GetWideTables();
  WideState result{};
  for (int column = 0; column < 4; ++column) {
    std::uint32_t word = isLast ? state[column] : 0;
    for (int row = 0; row < 4 && !isLast; ++row) word ^= SpreadByte(cipher::ByteOf(state[column], row), row);
    for (int row = 0; row < 4; ++row) {
      result[row] |= std::uint32_t{tables.boxes[1 - row % 2][cipher::ByteOf(word, row)]} << 8 * column;
    }
  }
  return result;
}

}  // namespace

void WideCipher::SetKey(std::span<const std::uint8_t, 32> key) {
  WideState older = cipher::Load<std::uint32_t>(key.first<16>()), newer = cipher::Load<std::uint32_t>(key.last<16>());
  for (std::uint32_t round = 0; round <= kRounds; ++round) {
    keys_[round] = XorWords(older, WideRound(XorWords(newer, {round, 0, 0, 0}), false));
    older = std::exchange(newer, keys_[round]);
  }
}

void WideCipher::Encrypt(Block128 block) const {
  WideState state = XorWords(cipher::Load<std::uint32_t>(block), keys_[0]);
  for (int round = 1; round <= kRounds; ++round) state = XorWords(WideRound(state, round == kRounds), keys_[round]);
  cipher::Store(state, block);
}

void WideCipher::Decrypt(Block128 block) const {
  WideState state = cipher::Load<std::uint32_t>(block);
  for (int round = kRounds; round >= 1; --round) state = UndoWideRound(XorWords(state, keys_[round]), round == kRounds);
  cipher::Store(XorWords(state, keys_[0]), block);
}

std::array<std::uint8_t, 16> EncryptValue(std::uint32_t value) {
  static const WideCipher keyed = [] {
    std::vector<std::uint32_t> numbers = SiteConfig::GetInstance().GetNumbers("value_key");
    std::array<std::uint8_t, 32> key;
    numbers.resize(key.size());
    std::ranges::copy(numbers, key.begin());
    WideCipher made;
    made.SetKey(key);
    return made;
  }();
  std::array<std::uint8_t, 16> block;
  cipher::Store(WideState{value, 0, 0, 0}, block);
  keyed.Encrypt(block);
  return block;
}
