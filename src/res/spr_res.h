#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "res/resource.h"

class CTexture;

using Palette = std::array<std::uint32_t, 256>;  // as CD3DDevice::ConvertPalette makes it

// Halve the sprites' width and height while loading: the sprite quality option.
inline bool g_sprHalfWidth = false;
inline bool g_sprHalfHeight = false;

struct SprImage {
  std::uint16_t width = 0, height = 0;  // after any halving
  bool isHalfWidth = false, isHalfHeight = false;
  std::uint32_t serial = 0;               // never used twice: the sprite-texture cache's key
  std::shared_ptr<CTexture> texture;      // 32-bit images carry their own
  std::vector<std::uint8_t> codedPixels;  // indexed images: a zero is followed by the length of its run
};

class CSprRes : public CRes {
 public:
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<CSprRes>(); }
  bool Load(const std::string& fullName) override;
  void Reset() override;

  // kind 0: indexed, 1: 32-bit. Null when there is no such image.
  const SprImage* GetImage(int kind, int index) const;

  Palette m_palette{};
  std::uint32_t m_paletteSerial = 0;
  std::vector<SprImage> m_images[2];
};

// Numbers for SprImage::serial and palettes.
std::uint32_t NextImageSerial();
