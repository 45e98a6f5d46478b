#pragma once

#include <cstdint>
#include <vector>

#include "base/byte_reader.h"

// Indexed pictures are mostly see-through, so a zero is followed by the length of its run. Runs go on from row to row.
Bytes EncodeZeroRuns(ByteSpan pixels);

// Exactly so many pixels: what the code lacks is 0, what it has more is left out. A run of length 0 counts as one
// pixel.
Bytes DecodeZeroRuns(ByteSpan code, std::size_t pixelCount);
