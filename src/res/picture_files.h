#pragma once

#include <optional>

#include "platform/jpeg.h"

using platform::Picture;

inline constexpr int kEmblemSize = 24;

// A guild's emblem may only be a BMP file of that size; other players make it, so it fails in silence.
std::optional<Picture> ReadBmp(ByteSpan file, bool isEmblem);
// A variant with its bytes in an order that nobody knows any more.
bool IsScrambledBmp(ByteSpan file);

std::optional<Picture> ReadTga(ByteSpan file);
// Magenta becomes see-through: the format can't keep it exact.
std::optional<Picture> ReadJpg(ByteSpan file);
