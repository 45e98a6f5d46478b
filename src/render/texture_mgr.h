#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>

#include "render/texture.h"

// Textures by file name, shared. Loads under the resource cache's lock; finds without it.
class CTextureMgr {
 public:
  static CTextureMgr& GetInstance();

  // Never null; a missing file gives a clear texel. Who asks first for a name decides on both flags. In full detail a
  // texture keeps its size whatever the player has chosen.
  CTexture* GetTexture(std::string_view name, bool blackIsClear = false, bool isFullDetail = false);
  std::unique_ptr<CTexture> CreateTexture(int width, int height, int format);
  std::unique_ptr<CTexture> CreateTextureFromImage(int width, int height, const std::uint32_t* pixels, int format,
                                                   bool blackIsClear, bool isFullDetail = false);
  void UnloadTexture(CTexture* texture);
  void PurgeTextures();  // not used for 15 seconds, held by nobody
  void ReloadAll();
  void Clear();

  // 1, 2 or 4: images loaded by name are made that much smaller.
  static inline int s_detailDivisor = 1;

 private:
  CTexture* Find(std::string_view name);
  std::unique_ptr<CTexture> LoadTexture(std::string_view name, bool blackIsClear, bool isFullDetail);

  std::map<std::string, std::unique_ptr<CTexture>, std::less<>> m_textures;
  std::mutex m_tableLock;  // of the map; taken after the cache's lock, and only for a moment
};
