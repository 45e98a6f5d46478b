#pragma once

#include <optional>

#include "actors/pc/figure_scripts.h"
#include "actors/pc/pc.h"

// What the layers of one drawing share.
struct CPc::Figure {
  static constexpr int kFloatingJob = 4048;

  Standpoint at;
  PickRect rect{at};
  int job = 0;  // with its mount
  bool isWeaponGlowing = false;
  bool isNear = false;  // the camera
  bool isRobeOnTop = false, isAnyDrawn = false;
  int sequence = 0;                           // what is drawn later lies nearer
  const FigureScripts::Seat* seat = nullptr;  // of a rider
  const CSprRes* headSprite = nullptr;
  const CActRes* headActions = nullptr;
  std::optional<float> bob = {};  // how high he floats
};
