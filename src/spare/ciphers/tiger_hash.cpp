#include <tuple>

#include "spare/ciphers/cipher_parts.h"
#include "spare/ciphers/ciphers.h"

namespace {

void StirTigerWords(std::array<std::uint64_t, 8>& x) {
  x[0] -= x[7] ^ 0xA5A5A5A5A5A5A5A5;
  x[1] ^= x[0];
  x[2] += x[1];
  x[3] -= x[2] ^ (~x[1] << 19);
  x[4] ^= x[3];
  x[5] += x[4];
  x[6] -= x[5] ^ (~x[4] >> 23);
  x[7] ^= x[6];
  x[0] += x[7];
  x[1] -= x[0] ^ (~x[7] << 19);
  x[2] ^= x[1];
  x[3] += x[2];
  x[4] -= x[3] ^ (~x[2] >> 23);
  x[5] ^= x[4];
  x[6] += x[5];
  x[7] -= x[6] ^ 0x0123456789ABCDEF;
}

}  // namespace

void TigerCompress(Digest192& state, HashBlock block) {
  static const auto boxes = cipher::MakeBoxes<std::uint64_t, 4>(8);
  auto words = cipher::Load<std::uint64_t>(block);
  auto [a, b, c] = state;
  for (const std::uint64_t factor : {5, 7, 9}) {
    for (const std::uint64_t word : words) {
      c ^= word;
      std::uint64_t even = 0, odd = 0;
      for (int n = 0; n < 4; ++n) {
        even ^= boxes[n][cipher::ByteOf(c, 2 * n)];
        odd ^= boxes[3 - n][cipher::ByteOf(c, 2 * n + 1)];
      }
      std::tie(a, b, c) = std::tuple((b + odd) * factor, c, a - even);
    }
    StirTigerWords(words);
  }
  state = {a ^ state[0], b - state[1], c + state[2]};
}

Digest192 TigerHash(ByteSpan data) {
  Digest192 state = {0x0123456789ABCDEF, 0xFEDCBA9876543210, 0xF096A5B4C3B2E187};
  cipher::CompressPadded(data, 0x01, data.size(), [&](HashBlock block) { TigerCompress(state, block); });
  return state;
}
