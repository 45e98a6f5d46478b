#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/color.h"
#include "base/rect.h"

struct SprImage;
namespace platform {
class GpuTexture;
}

// A rectangle of pixels that can be shown on the screen.
class CSurface {
 public:
  CSurface();
  CSurface(int width, int height);
  virtual ~CSurface();
  CSurface(const CSurface&) = delete;
  CSurface& operator=(const CSurface&) = delete;

  bool Create(int width, int height);  // sizes are rounded up to multiples of 4
  // The pitch counts pixels; 0 means the width.
  virtual void Update(int x, int y, int width, int height, const std::uint32_t* pixels, int flag = 0, int pitch = 0);
  virtual void Clear(const Rect* rect, ColorRef color);
  virtual void Draw(int x, int y, int width, int height);
  virtual void DrawStretched(int x, int y, int width, int height);

  int m_width = 0, m_height = 0;

 protected:
  std::vector<std::uint32_t> m_bits;  // 0xAARRGGBB
  bool m_isDirty = false;
  std::unique_ptr<platform::GpuTexture> m_gpu;
};

class CSurfaceWallpaper : public CSurface {
 public:
  using CSurface::CSurface;
  void Update(int x, int y, int width, int height, const std::uint32_t* pixels, int flag, int pitch) override;
};

enum TextureFormat : int { kArgb1555 = 0, kArgb4444 = 1, kRgb565 = 2, kArgb8888 = 4 };

// Keeps its texels in memory with a dirty mark; the main thread uploads them when it draws. So any thread may make
// one, and windows may read it.
class CTexture : public CSurface {
 public:
  CTexture(int width, int height, int format);
  ~CTexture() override;

  bool CreateSurface(int width, int height, int format);
  void Update(int x, int y, int width, int height, const std::uint32_t* pixels, int blackIsClear, int pitch) override;
  void UploadSprite(int x, int y, int cellWidth, int cellHeight, const SprImage& image, const std::uint32_t* palette);
  bool BlitFrom(const CTexture& source, int sourceX, int sourceY, int width, int height, int x, int y);
  void RegenerateMipmaps(const Rect* rect);
  void Clear(const Rect* rect, ColorRef color) override;

  // Queue a screen quad.
  void Draw(int x, int y, int width, int height) override { DrawTinted(x, y, width, height, Argb(0xFFFFFFFF)); }
  void Draw(int x, int y, int width, int height, Argb color);
  void DrawStretched(int x, int y, int width, int height) override;
  void DrawTinted(int x, int y, int width, int height, Argb color);

  // A texel as 0xAARRGGBB, as the texture's format keeps it; 0 outside.
  std::uint32_t GetTexel(int x, int y) const;

  int AddRef();
  int Release();  // only counts down: the manager deletes

  // For the renderer: the texture on the device, with everything uploaded.
  platform::GpuTexture* GetGpu();

  int m_format = kArgb1555;
  int m_blackIsClear = 0;
  int m_imageWidth = 0, m_imageHeight = 0;  // the part of the texture that the image fills
  std::string m_name;
  int m_useCount = 0;
  std::uint32_t m_lastUse = 0;
};

CTexture* GetDummyTexture();
