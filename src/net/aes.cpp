#include "net/aes.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstring>
#include <stdexcept>

#include "app/site_config.h"
#include "base/log.h"

namespace {

// Multiplication in the field of 256 elements that the cipher calculates in.
constexpr std::uint8_t Multiply(std::uint8_t a, std::uint8_t b) {
  std::uint8_t product = 0;
  for (; b; b >>= 1, a = static_cast<std::uint8_t>(a << 1 ^ (a & 0x80 ? 0x1B : 0))) {
    if (b & 1) product ^= a;
  }
  return product;
}

struct Boxes {
  std::uint8_t forward[256] = {}, inverse[256] = {};
  constexpr Boxes() {
    std::uint8_t p = 1, q = 1;  // always each other's inverse
    do {
      p = Multiply(p, 3);
      q = Multiply(q, 0xF6);
      Set(p, q);
    } while (p != 1);
    Set(0, 0);
  }
  constexpr void Set(std::uint8_t value, std::uint8_t x) {
    forward[value] =
        static_cast<std::uint8_t>(x ^ std::rotl(x, 1) ^ std::rotl(x, 2) ^ std::rotl(x, 3) ^ std::rotl(x, 4) ^ 0x63);
    inverse[forward[value]] = value;
  }
};
constexpr Boxes kBoxes;

// Each column of the state becomes its product with a fixed polynomial.
void MixColumns(std::uint8_t* state, int length, std::array<std::uint8_t, 4> factors) {
  for (std::uint8_t* column = state; column != state + length; column += 4) {
    std::uint8_t mixed[4] = {};
    for (int row = 0; row < 4; ++row) {
      for (int i = 0; i < 4; ++i) mixed[row] ^= Multiply(column[i], factors[(i - row + 4) % 4]);
    }
    std::memcpy(column, mixed, 4);
  }
}

bool IsLength(int length) { return length == 16 || length == 24 || length == 32; }

// The chain lies behind the key: long keys run on into it.
std::array<char, 48> GetSiteKey() {
  std::array<char, 48> bytes{};
  std::size_t position = 0;
  for (const char* name : {"cipher_key", "cipher_chain"}) {
    const std::vector<std::uint32_t> values = SiteConfig::GetInstance().GetNumbers(name);
    if (values.size() != 16) LogOnce(std::string("site.conf: \"") + name + "\" needs 16 bytes");
    std::copy_n(values.begin(), std::min<std::size_t>(values.size(), 16), bytes.begin() + position);
    position += 16;
  }
  return bytes;
}

}  // namespace

CAES::CAES(int keyLength, int blockLength) {
  const auto key = GetSiteKey();
  SetKey(key.data(), key.data() + 16, keyLength, blockLength);
}

void CAES::SetKey(const char* key, const char* initialChain, int keyLength, int blockLength) {
  if (!key) throw std::invalid_argument("Empty key");
  if (!IsLength(keyLength)) throw std::invalid_argument("Incorrect key length");
  if (!IsLength(blockLength)) throw std::invalid_argument("Incorrect block length");
  m_blockLength = blockLength;
  m_rounds = 6 + std::max(keyLength, blockLength) / 4;
  std::memcpy(m_chain, initialChain, blockLength);

  std::memcpy(m_roundKeys, key, keyLength);
  std::uint8_t constant = 1;
  for (int i = keyLength; i < blockLength * (m_rounds + 1); i += 4) {
    std::uint8_t word[4];
    std::memcpy(word, m_roundKeys + i - 4, 4);
    if (i % keyLength == 0) std::rotate(word, word + 1, word + 4);
    if (i % keyLength == 0 || (keyLength == 32 && i % keyLength == 16)) {
      for (std::uint8_t& byte : word) byte = kBoxes.forward[byte];
    }
    if (i % keyLength == 0) {
      word[0] ^= constant;
      constant = Multiply(constant, 2);
    }
    for (int k = 0; k < 4; ++k) m_roundKeys[i + k] = m_roundKeys[i + k - keyLength] ^ word[k];
  }
  m_isInitialized = true;
}

void CAES::CheckKey() const {
  if (!m_isInitialized) throw std::logic_error("Object not Initialized");
}

void CAES::CheckLength(unsigned length) const {
  CheckKey();
  if (length == 0 || length % m_blockLength != 0) throw std::invalid_argument("Data not multiple of Block Size");
}

void CAES::AddRoundKey(std::uint8_t* state, int round) const {
  for (int i = 0; i < m_blockLength; ++i) state[i] ^= m_roundKeys[round * m_blockLength + i];
}

void CAES::ShiftRows(std::uint8_t* state, int direction) const {
  const int columns = m_blockLength / 4;
  std::uint8_t old[32];
  std::memcpy(old, state, m_blockLength);
  for (int row = 1; row < 4; ++row) {
    const int shift = row + (columns == 8 && row > 1);
    for (int i = 0; i < columns; ++i) state[i * 4 + row] = old[(i + columns + direction * shift) % columns * 4 + row];
  }
}

void CAES::EncryptOneBlock(const char* in, char* out) const {
  CheckKey();
  std::uint8_t state[32] = {};
  std::memcpy(state, in, m_blockLength);
  AddRoundKey(state, 0);
  for (int round = 1; round <= m_rounds; ++round) {
    for (std::uint8_t& byte : state) byte = kBoxes.forward[byte];
    ShiftRows(state, 1);
    if (round < m_rounds) MixColumns(state, m_blockLength, {2, 3, 1, 1});
    AddRoundKey(state, round);
  }
  std::memcpy(out, state, m_blockLength);
}

void CAES::DecryptOneBlock(const char* in, char* out) const {
  CheckKey();
  std::uint8_t state[32] = {};
  std::memcpy(state, in, m_blockLength);
  for (int round = m_rounds; round > 0; --round) {
    AddRoundKey(state, round);
    if (round < m_rounds) MixColumns(state, m_blockLength, {14, 11, 13, 9});
    ShiftRows(state, -1);
    for (std::uint8_t& byte : state) byte = kBoxes.inverse[byte];
  }
  AddRoundKey(state, 0);
  std::memcpy(out, state, m_blockLength);
}

void CAES::XorBlock(char* block, const char* data) const {
  CheckKey();
  for (int i = 0; i < m_blockLength; ++i) block[i] ^= data[i];
}

void CAES::EncryptData(const char* in, char* out, unsigned length, int mode) {
  CheckLength(length);
  for (const char* end = in + length; in != end; in += m_blockLength, out += m_blockLength) {
    if (mode == kCbc) {
      XorBlock(m_chain, in);
      EncryptOneBlock(m_chain, out);
      std::memcpy(m_chain, out, m_blockLength);
    } else if (mode == kCfb) {
      EncryptOneBlock(m_chain, m_chain);
      XorBlock(m_chain, in);
      std::memcpy(out, m_chain, m_blockLength);
    } else {
      EncryptOneBlock(in, out);
    }
  }
}

void CAES::DecryptData(const char* in, char* out, unsigned length, int mode) {
  CheckLength(length);
  for (const char* end = in + length; in != end; in += m_blockLength, out += m_blockLength) {
    char block[32];  // the same buffer may serve for both
    std::memcpy(block, in, m_blockLength);
    if (mode == kCbc) {
      DecryptOneBlock(block, out);
      XorBlock(out, m_chain);
    } else if (mode == kCfb) {
      EncryptOneBlock(m_chain, out);
      XorBlock(out, block);
    } else {
      DecryptOneBlock(block, out);
    }
    if (mode == kCbc || mode == kCfb) std::memcpy(m_chain, block, m_blockLength);
  }
}

void EncryptWithBuiltInKey(const char* in, char* out, int length) { CAES(length, length).EncryptOneBlock(in, out); }

void DecryptWithBuiltInKey(const char* in, char* out, int length) { CAES(length, length).DecryptOneBlock(in, out); }
