#include "render/d3d_device.h"
#include "render/texture.h"
#include "res/bitmap_res.h"
#include "ui/window_mgr.h"

void UIWindowMgr::SetWallpaper(const CBitmapRes* bitmap) {
  if (!bitmap) return ReleaseWallpaper();
  m_wallpaper = CD3DDevice::GetInstance().CreateWallpaperSurface(bitmap->m_width, bitmap->m_height);
  if (m_wallpaper) m_wallpaper->Update(0, 0, bitmap->m_width, bitmap->m_height, bitmap->m_pixels.data());
}

void UIWindowMgr::DrawWallpaper() {
  m_autoRefreshDone = 0;
  if (!m_wallpaper) return;
  const CD3DDevice& device = CD3DDevice::GetInstance();
  m_wallpaper->DrawStretched((device.m_width - m_screenWidth) / 2, (device.m_height - m_screenHeight) / 2,
                             m_screenWidth, m_screenHeight);
}

// The chat isn't drawn, but open: whoever is writing there goes on.
void UIWindowMgr::DrawLoadingScreen() {
  DrawWallpaper();
  if (UIWindow* progress = GetWindow(kWndLoading)) DrawWindow(*progress);
}

void UIWindowMgr::ReleaseWallpaper() { m_wallpaper.reset(); }
