#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/color.h"
#include "base/rect.h"
#include "platform/text/glyphs.h"
#include "render/texture.h"

class CSprRes;
struct CActMotion;
using platform::PixelCanvas;

// Something that windows draw into. Fills take a ColorRef, everything else Argb.
class CDC {
 public:
  virtual ~CDC() = default;
  virtual void Resize(int width, int height) = 0;
  virtual bool GetDC(PixelCanvas& canvas) = 0;
  virtual void ReleaseDC() = 0;
  virtual void PutPixels(int x, int y, int width, int height, const std::uint32_t* pixels, bool useColorKey) = 0;
  virtual void PutPixelsScaled(int x, int y, int sourceWidth, int sourceHeight, int width, int height,
                               const std::uint32_t* pixels, bool flag) = 0;
  virtual void CopyFrom(int x, int y, int width, int height, const CDC& source) = 0;
  virtual void DrawActSprite(int centerX, int centerY, const CSprRes& sprite, const CActMotion& motion,
                             const std::uint32_t* palette) = 0;
  virtual void DrawTexture(int x, int y, const CTexture& texture, int sourceX, int sourceY, int sourceWidth,
                           int sourceHeight, bool isMirrored, int repeatX, int repeatY) = 0;
  virtual void Fill(const Rect* rect, ColorRef color) = 0;
  virtual void Present(int x, int y, int width, int height, Argb color) = 0;
  virtual void DrawActTextured(const Rect& clip, const CSprRes& sprite, const CActMotion& motion, int x, int y,
                               float scale) = 0;
  virtual void DrawTextureBlend(const Rect& clip, const CTexture& texture, int sourceWidth, int sourceHeight,
                                float scaleX, float scaleY, Argb color, bool isMirrored, int x, int y, float sourceU,
                                float sourceV) = 0;
};

// A window's picture. What has changed since the last frame is uploaded, in tiles that any device can hold.
class CDCBitmap : public CDC {
 public:
  CDCBitmap(int width, int height);
  ~CDCBitmap() override;

  void Resize(int width, int height) override;
  bool GetDC(PixelCanvas& canvas) override;
  void ReleaseDC() override {}
  void PutPixels(int x, int y, int width, int height, const std::uint32_t* pixels, bool useColorKey) override;
  void PutPixelsScaled(int x, int y, int sourceWidth, int sourceHeight, int width, int height,
                       const std::uint32_t* pixels, bool flag) override;
  void CopyFrom(int x, int y, int width, int height, const CDC& source) override;
  void DrawActSprite(int centerX, int centerY, const CSprRes& sprite, const CActMotion& motion,
                     const std::uint32_t* palette) override;
  void DrawTexture(int x, int y, const CTexture& texture, int sourceX, int sourceY, int sourceWidth, int sourceHeight,
                   bool isMirrored, int repeatX, int repeatY) override;
  void Fill(const Rect* rect, ColorRef color) override;
  void Present(int x, int y, int width, int height, Argb color) override;
  void DrawActTextured(const Rect& clip, const CSprRes& sprite, const CActMotion& motion, int x, int y,
                       float scale) override;
  void DrawTextureBlend(const Rect& clip, const CTexture& texture, int sourceWidth, int sourceHeight, float scaleX,
                        float scaleY, Argb color, bool isMirrored, int x, int y, float sourceU, float sourceV) override;

  std::uint32_t* GetBits() { return m_bits.data(); }
  const std::uint32_t* GetBits() const { return m_bits.data(); }

  int m_width = 0, m_height = 0;
  bool m_dirty = true;

 private:
  void UploadTiles();
  std::uint32_t* Row(int y) { return m_bits.data() + static_cast<std::size_t>(y) * m_width; }

  std::vector<std::uint32_t> m_bits;
  std::vector<std::unique_ptr<CTexture>> m_tiles;  // in rows
};

// Text and pictures straight onto the frame.
class CDCSurface : public CDC {
 public:
  CDCSurface(int width, int height);
  ~CDCSurface() override;

  void Resize(int width, int height) override;
  bool GetDC(PixelCanvas& canvas) override;
  void ReleaseDC() override;
  void PutPixels(int x, int y, int width, int height, const std::uint32_t* pixels, bool useColorKey) override;
  void PutPixelsScaled(int x, int y, int sourceWidth, int sourceHeight, int width, int height,
                       const std::uint32_t* pixels, bool flag) override;
  void CopyFrom(int x, int y, int width, int height, const CDC& source) override;
  void DrawActSprite(int, int, const CSprRes&, const CActMotion&, const std::uint32_t*) override {}
  void DrawTexture(int x, int y, const CTexture& texture, int sourceX, int sourceY, int sourceWidth, int sourceHeight,
                   bool isMirrored, int repeatX, int repeatY) override;
  void Fill(const Rect* rect, ColorRef color) override;
  void Present(int x, int y, int width, int height, Argb color) override;
  void DrawActTextured(const Rect&, const CSprRes&, const CActMotion&, int, int, float) override {}
  void DrawTextureBlend(const Rect&, const CTexture&, int, int, float, float, Argb, bool, int, int, float,
                        float) override {}

  CSurface& GetSurface();

 private:
  struct Surface;
  std::unique_ptr<Surface> m_surface;
};
