#pragma once

#include "actors/render_object.h"

// A sprite made in memory: 10 by 20 pixels, red in its left half and blue in its right one, standing on its foot line.
// Each of its 48 actions has the same frames.
struct PlainSprite {
  static constexpr int kActions = 48;

  explicit PlainSprite(int frames = 4, float delay = 1) {
    SprImage& image = sprite.m_images[0].emplace_back();
    image.width = 10, image.height = 20;
    image.serial = NextImageSerial();
    for (int i = 0; i < 200; ++i) image.codedPixels.push_back(i % 10 < 5 ? 1 : 2);
    sprite.m_palette[1] = 0xFC00, sprite.m_palette[2] = 0x801F;
    sprite.m_paletteSerial = NextImageSerial();
    CActMotion motion;
    motion.layers = {{.x = -5, .y = -20}};
    motion.layerCount = 1;
    motion.event = -1;
    actions.m_actions.assign(kActions, CActAction(frames, motion));
    actions.m_delays.assign(kActions, delay);
  }
  void Dress(CRenderObject& object) { object.SetSpriteFiles({ResRef(&sprite), ResRef(&actions)}); }

  CSprRes sprite;
  CActRes actions;
};
