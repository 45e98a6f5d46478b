#include "net/packed_pos.h"

#include <gtest/gtest.h>

TEST(PackedPos, CellsAndMovesHaveTheirBitsHighestFirst) {
  using Three = std::array<std::uint8_t, 3>;
  for (const auto& [cell, bytes] :
       {std::pair<CellPos, Three>{{100, 200, 3}, {0x19, 0x0C, 0x83}}, {{1023, 1023, 15}, {0xFF, 0xFF, 0xFF}}}) {
    EXPECT_EQ(EncodeMovePos(cell.x, cell.y, cell.dir), bytes);
    EXPECT_EQ(DecodeCellPos(ByteReader(bytes)), cell);
  }
  EXPECT_EQ(EncodeMovePos(1024, -1, 16), (Three{0x00, 0x3F, 0xF0})) << "no field reaches into its neighbour";

  using Six = std::array<std::uint8_t, 6>;
  for (const auto& [move, bytes] :
       {std::pair<MovePos, Six>{{1023, 0, 0, 1023, 15, 15}, {0xFF, 0xC0, 0x00, 0x03, 0xFF, 0xFF}},
        {{100, 200, 100, 200, 8, 3}, {0x19, 0x0C, 0x81, 0x90, 0xC8, 0x83}}}) {
    EXPECT_EQ(EncodeMoveData(move), bytes);
    EXPECT_EQ(DecodeMovePos(ByteReader(bytes)), move);
  }
}

TEST(PackedPos, PlacesAndFacingsBecomeWholeNumbers) {
  for (const auto& [value, cell, sixteenths] :
       {std::tuple{10.25f, 10, 12}, {10.5f, 11, 0}, {0.f, 0, 0}, {-3.f, 0, 0}}) {
    int foundCell = -1, foundSixteenths = -1;
    SplitCellCoord(value, foundCell, foundSixteenths);
    EXPECT_EQ(std::pair(foundCell, foundSixteenths), std::pair(cell, sixteenths)) << value;
  }
  for (const auto& [degrees, direction] : {std::pair{0.f, 4}, {360.f, 4}, {179.9f, 7}, {180.f, 0}, {315.f, 3}}) {
    EXPECT_EQ(GetDirFromRotation(degrees), direction) << degrees;
  }
}
