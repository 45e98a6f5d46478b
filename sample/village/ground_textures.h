#pragma once

#include "sample/paint/canvas.h"
#include "sample/paint/tile.h"

// What lies on the ground of the sample maps. Each tile covers 4 x 4 ground cells.
namespace art {

inline constexpr int kGroundTileSize = 512;

Tile PaintGrass(int seed);
Tile PaintFlowers(Tile meadow);
Tile PaintEarth();
Tile PaintCobbles();
Tile PaintSand();
Tile PaintField();
Tile PaintStairs();   // rising towards the left
Tile PaintMasonry();  // from the top of a wall down

// Marks a cell to walk on; the game gives it a colour.
Canvas PaintCellMark();

// One of 32 pictures of moving water; after the last comes the first.
Tile PaintWater(int frame);

}  // namespace art
