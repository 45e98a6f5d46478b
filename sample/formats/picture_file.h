#pragma once

#include "base/byte_reader.h"
#include "sample/paint/canvas.h"

// BMP and JPG files have no opacity: what is see-through becomes magenta, which the game doesn't draw.
Bytes WriteBmp(const art::Canvas& picture, int bitCount = 24);  // 8: in 256 colours
Bytes WriteJpg(const art::Canvas& picture, int quality = 90);

// With 24 bits all of it is solid; runs make large plain areas small.
Bytes WriteTga(const art::Canvas& picture, int bitCount = 32, bool withRuns = false);

// 24 x 24 pixels, packed as guilds send them.
Bytes WriteEmblem(const art::Canvas& picture, int bitCount = 24);
