#include "render/d3d_device.h"
#include "render/dc.h"
#include "render/texture_mgr.h"

std::unique_ptr<CSurface> CD3DDevice::CreateWallpaperSurface(int width, int height) {
  if (width <= m_maxTextureWidth && height <= m_maxTextureHeight) {
    return CTextureMgr::GetInstance().CreateTexture(width, height, kArgb1555);
  }
  return std::make_unique<CSurfaceWallpaper>(m_width, m_height);
}

std::unique_ptr<CDCBitmap> CreateDCBitmap(int width, int height) {
  auto bitmap = std::make_unique<CDCBitmap>(width, height);
  bitmap->Fill(nullptr, ToColorRef(kColorKey));
  return bitmap;
}
