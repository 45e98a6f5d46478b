#pragma once

#include "render/dc/dc.h"

// What both kinds of drawing contexts do with pixels.

// The part of a block that lies on the canvas, counted from the block's corner. May be empty or turned inside out.
Rect GetVisiblePart(const PixelCanvas& canvas, int x, int y, int width, int height);

// Each texel with any alpha fills a block of repeatX x repeatY pixels; the others leave what is there.
void DrawTexels(const PixelCanvas& canvas, int x, int y, const CTexture& texture, int sourceX, int sourceY,
                int sourceWidth, int sourceHeight, bool isMirrored, int repeatX, int repeatY);
