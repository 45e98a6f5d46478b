#pragma once

#include <cstdint>
#include <span>

#include "base/byte_reader.h"

// Unpacks a zlib stream that holds exactly as many bytes as there is room for. False for anything else.
bool Inflate(ByteSpan packed, std::span<std::uint8_t> destination);
