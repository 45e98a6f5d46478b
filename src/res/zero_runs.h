#pragma once

#include <cstdint>
#include <vector>

#include "base/byte_reader.h"

// Indexed pictures are mostly see-through, so a zero is followed by the length of its run. Runs go on from row to row.
Bytes EncodeZeroRuns(ByteSpan pixels);

// Exactly so many pixels: what the code lacks is 0, what it has more is left out. A run of length 0 counts as one
// pixel.
Bytes DecodeZeroRuns(ByteSpan code, std::size_t pixelCount);

// Straight into 16-bit texels, row by row: pixels of index 0 become 0, the others the palette's lower half. Here a run
// of length 0 clears the rest of the picture, as does the end of the code.
void DecodeTexels(ByteSpan code, const std::uint32_t* palette, int width, int height, std::uint16_t* texels, int pitch);
