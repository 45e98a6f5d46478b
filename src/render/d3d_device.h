#pragma once

#include <cstdint>
#include <memory>

#include "base/color.h"
#include "base/rect.h"

class CDCBitmap;
class CRenderer;
class CSurface;

// Offsets, in texels, that make a screen quad copy its texture pixel by pixel.
inline float g_texelOffsetU = 0.5f, g_texelOffsetV = 0.5f;
inline bool g_twoStageLightmap = true;
inline constexpr std::uint32_t g_colorKeyValue = 0x0421;

struct DeviceMode {
  int width = 640, height = 480, bitCount = 32, refreshRate = 0;
};

// The screen: its size, what it can do, the frame that is being drawn.
class CD3DDevice {
 public:
  static constexpr int kFullscreen = 0x01, kBackBuffer = 0x02, kWindowFlags = 6, kFullscreenFlags = 7;

  // What the functions below return; 0 when all went well.
  static constexpr int kNoWindow = static_cast<int>(0x80070057), kNoDevice = static_cast<int>(0x82000004),
                       kNotReady = static_cast<int>(0x8200000E);

  static CD3DDevice& GetInstance();

  int Init(const DeviceMode& mode, int flags);  // draws in the open window
  int CreateBuffers(int width, int height);
  int DestroyObjects();
  int Present(bool waitForBlank);
  int ClearTargetAndDepth(Argb color);
  int ClearDepth();
  int SaveFrame();
  int RestoreFrame();
  int RestoreAllSurfaces() { return 0; }  // nothing gets lost here
  void FlipToGDISurface() {}              // boxes lie above the window
  void ConvertPalette(std::uint32_t* out, const std::uint8_t* entries, int count) const;
  std::uint32_t PackColor(int red, int green, int blue) const;
  void UpdateMipmapFlags();
  std::unique_ptr<CSurface> CreateWallpaperSurface(int width, int height);
  void RoundTextureSize(int& width, int& height) const;
  bool IsReady() const { return m_isReady; }

  int m_width = 0, m_height = 0;
  Rect m_screenRect, m_viewportRect;
  bool m_isFullscreen = false;
  int m_bitCount = 32;
  int m_maxTextureWidth = 4096, m_maxTextureHeight = 4096;
  bool m_useMipmaps = false;  // for textures made from now on

 private:
  bool m_isReady = false;
};

// A bitmap filled with the colour key.
std::unique_ptr<CDCBitmap> CreateDCBitmap(int width, int height);
CRenderer* CreateRenderer(CD3DDevice& device);
void DestroyRenderer();
