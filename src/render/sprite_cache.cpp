#include "render/sprite_cache.h"

#include "app/client_info.h"
#include "base/clock.h"
#include "render/texture_mgr.h"

namespace {

constexpr int kSmallestCell = 32;

std::uint64_t MakeKey(const SprImage& image, std::uint32_t paletteSerial) {
  return std::uint64_t{image.serial} << 32 | paletteSerial;
}

}  // namespace

CRenderer::SpriteCache::SpriteCache() {
  for (int i = 0; i < kSpareTextures; ++i) {
    auto texture = CTextureMgr::GetInstance().CreateTexture(kPageSize, kPageSize, kArgb1555);
    if (!texture) return;
    texture->AddRef();
    m_spares.push_back(std::move(texture));
  }
}

CRenderer::SpriteCache::~SpriteCache() = default;

// Up to 32, 64, 128, 256, and whatever is larger.
int CRenderer::SpriteCache::GetSizeClass(int size) {
  int sizeClass = 0;
  while (sizeClass < kSizeClasses - 1 && size > kSmallestCell << sizeClass) ++sizeClass;
  return sizeClass;
}

int CRenderer::SpriteCache::GetPageSize(int imageSize) {
  return imageSize <= kPageSize ? kPageSize : (imageSize / kPageSize + 1) * kPageSize;
}

CRenderer::SpriteCache::Bucket& CRenderer::SpriteCache::GetBucket(const SprImage& image) {
  return m_buckets[GetSizeClass(image.width) * kSizeClasses + GetSizeClass(image.height)];
}

CRenderer::SpriteCache::Entry CRenderer::SpriteCache::FindFreeCell(const SprImage& image, std::uint32_t now) {
  for (const auto& page : GetBucket(image)) {
    if (page->cellWidth < image.width || page->cellHeight < image.height) continue;  // the largest class has no limit
    for (Cell& cell : page->cells) {
      if (cell.key == 0 || now - cell.lastUse > kReuseAge) return {page.get(), &cell};
    }
  }
  return {};
}

void CRenderer::SpriteCache::AddPage(const SprImage& image) {
  auto page = std::make_unique<Page>();
  page->width = GetPageSize(image.width);
  page->height = GetPageSize(image.height);
  const auto getCellSize = [](int size, int pageSize) {
    const int cellSize = kSmallestCell << GetSizeClass(size);
    return size <= cellSize ? cellSize : pageSize;
  };
  page->cellWidth = getCellSize(image.width, page->width);
  page->cellHeight = getCellSize(image.height, page->height);
  if (page->width == kPageSize && page->height == kPageSize && !m_spares.empty()) {
    page->texture = std::move(m_spares.back());
    m_spares.pop_back();
  } else {
    page->texture = CTextureMgr::GetInstance().CreateTexture(page->width, page->height, kArgb1555);
  }
  if (!page->texture) return;
  page->texture->Clear(nullptr, ColorRef(0));
  for (int y = 0; y + page->cellHeight <= page->height; y += page->cellHeight) {
    for (int x = 0; x + page->cellWidth <= page->width; x += page->cellWidth) page->cells.push_back({0, 0, x, y, {}});
  }
  GetBucket(image).push_back(std::move(page));
}

void CRenderer::SpriteCache::DropPages(bool onlyOld) {
  const std::uint32_t now = NowMs();
  for (Bucket& bucket : m_buckets) {
    std::erase_if(bucket, [&](const std::unique_ptr<Page>& page) {
      if (onlyOld && now - page->lastUse <= kPurgeAge) return false;
      for (const Cell& cell : page->cells) m_index.erase(cell.key);
      if (page->texture->m_useCount > 0) m_spares.push_back(std::move(page->texture));
      return true;
    });
  }
}

SpriteTexture CRenderer::FindSpriteTexture(const SprImage& image, const Palette&, std::uint32_t paletteSerial) {
  const auto found = m_spriteCache->m_index.find(MakeKey(image, paletteSerial));
  if (found == m_spriteCache->m_index.end()) return {};
  const auto [page, cell] = found->second;
  cell->lastUse = page->lastUse = NowMs();
  return cell->place;
}

SpriteTexture CRenderer::AddSpriteTexture(const SprImage& image, const Palette& palette, std::uint32_t paletteSerial) {
  SpriteCache& cache = *m_spriteCache;
  const std::uint32_t now = NowMs();
  SpriteCache::Entry entry = cache.FindFreeCell(image, now);
  if (!entry.cell) {
    cache.AddPage(image);
    entry = cache.FindFreeCell(image, now);
  }
  if (!entry.cell) return {GetDummyTexture()};
  const auto [page, cell] = entry;
  cache.m_index.erase(cell->key);
  cell->key = MakeKey(image, paletteSerial);
  cache.m_index[cell->key] = entry;

  const auto width = static_cast<float>(page->texture->m_width), height = static_cast<float>(page->texture->m_height);
  cell->place = {page->texture.get(), cell->x / width, cell->y / height, (cell->x + image.width) / width,
                 (cell->y + image.height) / height};
  if (g_serviceType == kServiceGermany) {
    constexpr float kTrimmed = 0.005f;
    if (image.width > 64) cell->place.u1 -= kTrimmed;
    if (image.height > 64) cell->place.v1 -= kTrimmed;
  }
  page->texture->UploadSprite(cell->x, cell->y, page->cellWidth, page->cellHeight, image, palette.data());
  cell->lastUse = page->lastUse = now;
  return cell->place;
}

SpriteTexture CRenderer::GetSpriteTexture(const SprImage& image, const Palette& palette, std::uint32_t paletteSerial) {
  if (const CTexture* texture = image.texture.get()) {
    return {image.texture.get(), 0, 0, static_cast<float>(texture->m_imageWidth) / static_cast<float>(texture->m_width),
            static_cast<float>(texture->m_imageHeight) / static_cast<float>(texture->m_height)};
  }
  const SpriteTexture found = FindSpriteTexture(image, palette, paletteSerial);
  return found.texture ? found : AddSpriteTexture(image, palette, paletteSerial);
}

std::uint32_t CRenderer::PurgeSpriteTextures() {
  m_spriteCache->DropPages(true);
  return NowMs() - SpriteCache::kPurgeAge;
}

void CRenderer::ReleaseSpriteTextures() { m_spriteCache->DropPages(false); }
