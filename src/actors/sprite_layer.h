#pragma once

#include <cstdint>
#include <string_view>

#include "base/rect.h"
#include "res/act_res.h"
#include "res/palette_res.h"
#include "res/spr_res.h"

struct PickEntry;

// A sprite and its actions, held.
struct SpriteFiles {
  static SpriteFiles Load(std::string_view sprName, std::string_view actName);
  static SpriteFiles Load(std::string_view stem);  // with ".spr" and ".act"
  explicit operator bool() const { return sprite && actions; }

  ResRef<CSprRes> sprite;
  ResRef<CActRes> actions;
};

// Where an object stands on the screen, found once for all its layers.
struct Standpoint {
  float x = 0, y = 0;
  float viewDepth = 0, oow = 0;  // and 1 / view depth
  float scale = 0;               // screen pixels for one of the sprite, before the object's zoom
  float shift = 0;               // to the right, in screen pixels
  struct Light {
    float red = 1, green = 1, blue = 1;
  } light;
};

// How one layer lies among the others of its object.
struct LayerPlacement {
  int order = 0;  // a higher one is nearer to the camera
  Point offset;   // in sprite pixels
  bool isGentleSlope = false;
};

// The draw lists that a layer can go to.
enum SpriteMode : int {
  kSpriteOpaque = 0,
  kSpriteTranslucent = 1,
  kSpriteAdditive = 5,
  kSpriteOrdinary = 257,  // writes its depth
  kSpriteOverlay = 513,
};

// A picture on the screen. In a mirrored one `left` is the greater side.
struct LayerQuad {
  bool IsOnScreen() const;
  void Move(float x, float y) {
    left += x;
    right += x;
    top += y;
    bottom += y;
  }
  void Grow(float pixels);  // on every side
  void Raise(float oow) {   // towards the camera
    topDepth += oow;
    bottomDepth += oow;
  }
  void SetPalette(const CPaletteRes* resource);  // null keeps the sprite's own

  float top = 0, left = 0, bottom = 0, right = 0;
  float bottomDepth = 0, topDepth = 0;  // 1 / view depth
  std::uint32_t color = 0;
  float angle = 0;  // degrees
  const SprImage* image = nullptr;
  const Palette* palette = nullptr;
  std::uint32_t paletteSerial = 0;
};

// A layer on its way to the screen.
struct SpriteLayer {
  LayerQuad quad;   // what will be queued: whoever draws changes it
  LayerQuad plain;  // as projected, on whole pixels and without spin: copies start from this
  SpriteMode mode = kSpriteOrdinary;

  void SetPalette(const CPaletteRes* resource) {
    quad.SetPalette(resource);
    plain.SetPalette(resource);
  }
};

// What an object covers of the screen, for the mouse.
struct PickRect : Rect {
  explicit PickRect(const Standpoint& at);  // inside out, until a quad is added
  PickRect(float x0, float y0, float x1, float y1, float depth);
  void Add(const LayerQuad& quad);
  // At least `leastSize` wide and high, counted on a screen 640 pixels wide. The higher priority wins the mouse.
  PickEntry MakeEntry(float priority, int leastSize) const;

  float oow;
};

// While it runs, the world and everybody in it stand on their heads.
bool IsCountdownKind2Running();
