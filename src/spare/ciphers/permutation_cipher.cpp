#include "spare/ciphers/cipher_parts.h"
#include "spare/ciphers/ciphers.h"

namespace {

// Two states of four permutations each, which give a byte in turn.
class KeyedBytes {
 public:
  explicit KeyedBytes(ByteSpan key) {
    std::size_t next = 0;
    std::uint8_t j = 0;
    for (State& state : states_) {
      for (auto& box : state.boxes) {
        std::iota(box.begin(), box.end(), std::uint8_t{});
        for (int i = 0; i < 8 * 256; ++i) {
          j += box[i % 256] + key[next++ % key.size()];
          std::swap(box[i % 256], box[j]);
        }
      }
    }
  }

  std::uint8_t operator()() {
    State& state = states_[turn_ ^= 1];
    std::uint8_t byte = 0;
    ++state.i;
    for (auto& box : state.boxes) {
      state.j += box[state.i];
      std::swap(box[state.i], box[state.j]);
      byte ^= box[(box[state.i] + box[state.j]) % 256];
    }
    return byte;
  }

 private:
  struct State {
    std::array<std::uint8_t, 256> boxes[4];
    std::uint8_t i = 0, j = 0;
  } states_[2];
  int turn_ = 0;
};

}  // namespace

int PermutationCipher::SetKey(ByteSpan key, int blockSize) {
  if (key.empty() || blockSize < 4 || blockSize > 8) return -1;
  blockSize_ = blockSize;
  KeyedBytes bytes(key);
  permutations_.resize(blockSize_ * blockSize_);
  for (auto& permutation : permutations_) permutation = cipher::MakePermutation<std::uint8_t, 256>(bytes);
  return 0;
}

int PermutationCipher::Encrypt(std::span<std::uint8_t> block) const { return Run(block, false); }
int PermutationCipher::Decrypt(std::span<std::uint8_t> block) const { return Run(block, true); }

int PermutationCipher::Run(std::span<std::uint8_t> block, bool isBackwards) const {
  if (permutations_.empty() || block.size() != blockSize_) return -1;
  Mix(block, 0, isBackwards);
  return 0;
}

// Four rounds whose function is the same network over one half. The rounds that led to a single byte choose its
// permutation.
void PermutationCipher::Mix(std::span<std::uint8_t> piece, std::size_t path, bool isBackwards) const {
  if (piece.size() == 1) {
    piece[0] = permutations_[path % permutations_.size()][piece[0]];
    return;
  }
  const std::span<std::uint8_t> halves[] = {piece.first(piece.size() / 2), piece.subspan(piece.size() / 2)};
  for (int step = 0; step < 4; ++step) {
    const int round = isBackwards ? 3 - step : step;
    const auto source = halves[round % 2], target = halves[1 - round % 2];
    Bytes mask(source.begin(), source.end());
    Mix(mask, 4 * path + round, false);
    for (std::size_t i = 0; i < halves[1].size(); ++i) target[i % target.size()] ^= mask[i % mask.size()];
  }
}
