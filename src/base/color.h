#pragma once

#include <cstdint>

// Textures, screen quads, window bitmaps: alpha, red, green, blue from the high byte down.
struct Argb {
  std::uint32_t value = 0;
  constexpr Argb() = default;
  constexpr explicit Argb(std::uint32_t v) : value(v) {}
  constexpr std::uint8_t A() const { return value >> 24; }
  constexpr std::uint8_t R() const { return value >> 16; }
  constexpr std::uint8_t G() const { return value >> 8; }
  constexpr std::uint8_t B() const { return value; }
  constexpr bool operator==(const Argb&) const = default;
};

// Texts and fills: alpha, blue, green, red from the high byte down.
struct ColorRef {
  std::uint32_t value = 0;
  constexpr ColorRef() = default;
  constexpr explicit ColorRef(std::uint32_t v) : value(v) {}
  constexpr bool operator==(const ColorRef&) const = default;
};

constexpr std::uint32_t SwapRedBlue(std::uint32_t c) { return (c & 0xFF00FF00u) | (c >> 16 & 0xFF) | (c & 0xFF) << 16; }
constexpr Argb ToArgb(ColorRef c) { return Argb(SwapRedBlue(c.value)); }
constexpr ColorRef ToColorRef(Argb c) { return ColorRef(SwapRedBlue(c.value)); }
constexpr ColorRef Rgb(int red, int green, int blue) {
  return ColorRef((red & 0xFF) | (green & 0xFF) << 8 | (blue & 0xFF) << 16);
}

// Pixels of window bitmaps that are equal to this in all 32 bits are not drawn.
inline constexpr Argb kColorKey{0xFFFF00FF};
