#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "render/renderer.h"
#include "render/texture.h"

// Indexed sprite images as textures: pages cut into cells of one size, a cell for each image under each palette.
// Private to the renderer.
struct CRenderer::SpriteCache {
  static constexpr int kPageSize = 256, kSpareTextures = 50, kSizeClasses = 5;
  static constexpr std::uint32_t kPurgeAge = 15000, kReuseAge = kPurgeAge / 4;

  struct Cell {
    std::uint64_t key = 0;  // image and palette; 0: never used
    std::uint32_t lastUse = 0;
    int x = 0, y = 0;
    SpriteTexture place;
  };
  struct Page {
    std::unique_ptr<CTexture> texture;
    int width = 0, height = 0, cellWidth = 0, cellHeight = 0;
    std::uint32_t lastUse = 0;
    std::vector<Cell> cells;
  };
  struct Entry {
    Page* page;
    Cell* cell;
  };
  using Bucket = std::vector<std::unique_ptr<Page>>;

  SpriteCache();
  ~SpriteCache();

  static int GetSizeClass(int size);
  static int GetPageSize(int imageSize);
  Bucket& GetBucket(const SprImage& image);
  Entry FindFreeCell(const SprImage& image, std::uint32_t now);
  void AddPage(const SprImage& image);
  void DropPages(bool onlyOld);  // textures that came from the spares go back there

  std::array<Bucket, kSizeClasses * kSizeClasses> m_buckets;
  std::vector<std::unique_ptr<CTexture>> m_spares;  // each holds one use reference
  std::unordered_map<std::uint64_t, Entry> m_index;
};
