#pragma once

#include "res/spr_res.h"

class CPaletteRes;
class UIWindow;
struct CActLayer;

// Draws one picture of a sprite in a window, x and y being the sprite's feet. With a zoom it goes onto the frame above
// everything in the window, for this frame only; with a zoom of 0 into the window's own picture, as large as it is.
// Without a palette the sprite's own colours count.
void DrawSpriteLayer(UIWindow& window, int x, int y, const CSprRes& sprite, const CActLayer& layer, float zoom,
                     const CPaletteRes* palette = nullptr);
