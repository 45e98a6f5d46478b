#pragma once

#include <optional>
#include <string>

#include "base/color.h"
#include "base/rect.h"

class CGameMode;

// The part of the map's picture that the minimap shows, in fractions of it.
struct MinimapView {
  float uMin = 0, vMin = 0, uMax = 1, vMax = 1;
};

struct MinimapMark {
  enum Kind { kPicture, kTriangle, kSquare, kCross, kPlayerArrow, kBoss, kTownPlace };

  MinimapView view;
  int x = 0, y = 0;  // the cell
  int size = 0;      // half of it, in pixels
  std::string texture;
  int kind = kPicture;
  Argb color;                // of a town's place: its index
  bool keepsToEdge = false;  // when it lies outside
};

// The cell that the minimap shows at a place on the screen; none beside the map.
std::optional<Point> PickMinimapCell(const CGameMode& mode, Point place);
