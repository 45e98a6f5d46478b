#pragma once

#include <span>
#include <string>
#include <vector>

#include "res/act_res.h"
#include "sample/paint/color_table.h"

// The pictures of one sprite: in 256 shared colours, and in full colour with opacity.
struct SpriteFile {
  art::ColorTable colors{};
  std::vector<art::IndexedPicture> indexed;
  std::vector<art::Canvas> trueColor;
};

SpriteFile MakeSprite(std::span<const art::Canvas> pictures);  // all of them indexed

// Versions 0x100, 0x101, 0x200 and 0x201; full colour needs 0x200.
Bytes WriteSprite(const SpriteFile& sprite, int version = 0x201);
Bytes WritePalette(const art::ColorTable& colors);

// What the pictures do. A layer's x and y are the middle of its picture, counted from the sprite's feet.
struct ActionFile {
  std::vector<CActAction> actions;
  std::vector<std::string> events;  // sounds mostly, named by CActMotion::event
  std::vector<float> delays;        // by action; 4 where there is none
};

// Versions 0x100 to 0x205; what a version lacks is left out.
Bytes WriteActions(const ActionFile& file, const SpriteFile& sprite, int version = 0x205);
