#include "net/packed_pos.h"

namespace {

constexpr std::uint64_t kCoordMask = 0x3FF, kNibbleMask = 0xF;

template <std::size_t kBytes>
std::array<std::uint8_t, kBytes> HighByteFirst(std::uint64_t bits) {
  std::array<std::uint8_t, kBytes> bytes;
  for (std::size_t i = kBytes; i-- > 0; bits >>= 8) bytes[i] = static_cast<std::uint8_t>(bits);
  return bytes;
}

std::uint64_t ReadHighByteFirst(ByteReader& bytes, int count) {
  std::uint64_t bits = 0;
  while (count-- > 0) bits = bits << 8 | bytes.U8();
  return bits;
}

int CoordAt(std::uint64_t bits, int shift) { return static_cast<int>(bits >> shift & kCoordMask); }
int NibbleAt(std::uint64_t bits, int shift) { return static_cast<int>(bits >> shift & kNibbleMask); }

}  // namespace

std::array<std::uint8_t, 3> EncodeMovePos(int x, int y, int dir) {
  return HighByteFirst<3>((x & kCoordMask) << 14 | (y & kCoordMask) << 4 | (dir & kNibbleMask));
}

std::array<std::uint8_t, 6> EncodeMoveData(const MovePos& move) {
  return HighByteFirst<6>((move.srcX & kCoordMask) << 38 | (move.srcY & kCoordMask) << 28 |
                          (move.dstX & kCoordMask) << 18 | (move.dstY & kCoordMask) << 8 |
                          (move.subX & kNibbleMask) << 4 | (move.subY & kNibbleMask));
}

CellPos DecodeCellPos(ByteReader bytes) {
  const std::uint64_t bits = ReadHighByteFirst(bytes, 3);
  return {CoordAt(bits, 14), CoordAt(bits, 4), NibbleAt(bits, 0)};
}

MovePos DecodeMovePos(ByteReader bytes) {
  const std::uint64_t bits = ReadHighByteFirst(bytes, 6);
  return {CoordAt(bits, 38), CoordAt(bits, 28), CoordAt(bits, 18),
          CoordAt(bits, 8),  NibbleAt(bits, 4), NibbleAt(bits, 0)};
}

void SplitCellCoord(float value, int& cell, int& subCell) {
  const float shifted = value > 0 ? value + 0.5f : 0;
  cell = static_cast<int>(shifted);
  subCell = static_cast<int>((shifted - static_cast<float>(cell)) * 16);
}

int GetDirFromRotation(float degrees) { return (static_cast<int>(degrees) + 180) / 45 % 8; }
