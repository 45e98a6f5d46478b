#pragma once

#include <array>
#include <cstdint>

#include "base/byte_reader.h"

// Cells travel with ten bits a coordinate, the highest bit first.

struct CellPos {
  int x = 0, y = 0, dir = 0;
  bool operator==(const CellPos&) const = default;
};

// The sixteenths tell the place within the first cell.
struct MovePos {
  int srcX = 0, srcY = 0, dstX = 0, dstY = 0, subX = 0, subY = 0;
  bool operator==(const MovePos&) const = default;
};

std::array<std::uint8_t, 3> EncodeMovePos(int x, int y, int dir);
std::array<std::uint8_t, 6> EncodeMoveData(const MovePos& move);
CellPos DecodeCellPos(ByteReader bytes);
MovePos DecodeMovePos(ByteReader bytes);

void SplitCellCoord(float value, int& cell, int& subCell);
int GetDirFromRotation(float degrees);
