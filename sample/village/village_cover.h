#pragma once

#include <deque>
#include <string>
#include <vector>

#include "sample/files.h"
#include "sample/paint/tile.h"
#include "sample/village/land.h"

// Which picture covers each ground cell of a map. Cells of one kind share a tile that repeats every 4 cells;
// where grass meets a road, the shore, the green or the field, a cell has a picture of its own, 64 to a sheet.
class VillageCover {
 public:
  struct Part {
    int texture;
    float u0, v0, u1, v1;  // the south-west and the north-east corner
  };

  explicit VillageCover(const village::Land& land) : land_(land), tiles_(GetTiles()) {}
  Part Cover(int col, int row);
  int GetMasonry() const { return kMasonry; }

  std::vector<std::string> GetTextures() const;  // by number, as the ground file names them
  void AddPictures(SampleFiles& files) const;

 private:
  enum Kind { kGrass, kMeadow, kEarth, kCobbles, kSand, kField, kStairs, kMasonry, kKinds };
  static constexpr int kSheetSize = 1024, kCellPixels = 128;

  static const std::vector<art::Tile>& GetTiles();

  const village::Land& land_;
  const std::vector<art::Tile>& tiles_;  // by kind
  std::deque<art::Tile> sheets_;
  int ownCount_ = 0;
};
