#include "render/texture_mgr.h"

#include <mutex>

#include "base/clock.h"
#include "res/bitmap_res.h"
#include "res/resource.h"

namespace {

constexpr std::uint32_t kPurgeAge = 15000;

std::lock_guard<std::recursive_mutex> Lock() { return std::lock_guard(CResourceCache::GetInstance().GetLock()); }

}  // namespace

CTextureMgr& CTextureMgr::GetInstance() {
  static CTextureMgr instance;
  return instance;
}

CTexture* CTextureMgr::Find(std::string_view name) {
  const std::lock_guard tableLock(m_tableLock);
  const auto found = m_textures.find(name);
  if (found == m_textures.end()) return nullptr;
  found->second->m_lastUse = NowMs();
  return found->second.get();
}

CTexture* CTextureMgr::GetTexture(std::string_view name, bool blackIsClear, bool isFullDetail) {
  if (CTexture* texture = Find(name)) return texture;
  const auto lock = Lock();
  if (CTexture* texture = Find(name)) return texture;  // the other thread has loaded it meanwhile
  std::unique_ptr<CTexture> texture = LoadTexture(name, blackIsClear, isFullDetail);
  if (!texture) return GetDummyTexture();
  texture->m_name = name;
  texture->m_lastUse = NowMs();
  const std::lock_guard tableLock(m_tableLock);
  return m_textures.emplace(name, std::move(texture)).first->second.get();
}

std::unique_ptr<CTexture> CTextureMgr::LoadTexture(std::string_view name, bool blackIsClear, bool isFullDetail) {
  CResourceCache& cache = CResourceCache::GetInstance();
  auto* bitmap = cache.Get<CBitmapRes>(name);
  if (!bitmap) {
    constexpr std::uint32_t kClear = 0;
    return CreateTextureFromImage(1, 1, &kClear, kArgb1555, blackIsClear, isFullDetail);
  }
  auto texture = CreateTextureFromImage(bitmap->m_width, bitmap->m_height, bitmap->m_pixels.data(),
                                        bitmap->m_hasAlpha ? kArgb4444 : kArgb1555, blackIsClear, isFullDetail);
  cache.Unload(bitmap);
  return texture;
}

std::unique_ptr<CTexture> CTextureMgr::CreateTexture(int width, int height, int format) {
  auto texture = std::make_unique<CTexture>(width, height, format);
  if (!texture->GetTexels()) return nullptr;
  return texture;
}

std::unique_ptr<CTexture> CTextureMgr::CreateTextureFromImage(int width, int height, const std::uint32_t* pixels,
                                                              int format, bool blackIsClear, bool isFullDetail) {
  const int divisor = isFullDetail ? 1 : s_detailDivisor;
  auto texture = CreateTexture(width / divisor, height / divisor, format);
  if (!texture) return nullptr;
  texture->m_isFullDetail = isFullDetail;
  texture->Update(0, 0, width, height, pixels, blackIsClear, 0);
  texture->RepeatEdges();
  return texture;
}

void CTextureMgr::UnloadTexture(CTexture* texture) {
  const auto lock = Lock();
  if (!texture || texture == GetDummyTexture() || texture->m_useCount > 0) return;
  const std::lock_guard tableLock(m_tableLock);
  const auto found = m_textures.find(texture->m_name);
  if (found != m_textures.end() && found->second.get() == texture) m_textures.erase(found);
}

void CTextureMgr::PurgeTextures() {
  const auto lock = Lock();
  const std::lock_guard tableLock(m_tableLock);
  std::erase_if(m_textures, [](const auto& entry) {
    const CTexture& texture = *entry.second;
    return texture.m_useCount <= 0 && ElapsedMs(texture.m_lastUse) > kPurgeAge;
  });
}

void CTextureMgr::ReloadAll() {
  const auto lock = Lock();
  CResourceCache& cache = CResourceCache::GetInstance();
  for (auto& [name, texture] : m_textures) {
    auto* bitmap = cache.Get<CBitmapRes>(name);
    if (!bitmap) continue;
    const int divisor = texture->m_isFullDetail ? 1 : s_detailDivisor;
    texture->CreateSurface(bitmap->m_width / divisor, bitmap->m_height / divisor, texture->m_format);
    texture->Update(0, 0, bitmap->m_width, bitmap->m_height, bitmap->m_pixels.data(), texture->m_blackIsClear);
    texture->RepeatEdges();
    cache.Unload(bitmap);
  }
}

void CTextureMgr::Clear() {
  const auto lock = Lock();
  const std::lock_guard tableLock(m_tableLock);
  m_textures.clear();
}
