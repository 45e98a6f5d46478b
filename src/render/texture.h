#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/color.h"
#include "base/rect.h"
#include "render/texel_store.h"

struct SprImage;

// A rectangle of pixels that can be copied onto the frame. Magenta is not drawn.
class CSurface {
 public:
  CSurface() = default;
  CSurface(int width, int height) { Create(width, height); }
  virtual ~CSurface() = default;
  CSurface(const CSurface&) = delete;
  CSurface& operator=(const CSurface&) = delete;

  bool Create(int width, int height);  // sizes are rounded up to multiples of 4
  // The pitch counts pixels; 0 means the width.
  virtual void Update(int x, int y, int width, int height, const std::uint32_t* pixels, int flag = 0, int pitch = 0);
  virtual void Clear(const Rect* rect, ColorRef color);
  virtual void Draw(int x, int y, int width, int height);
  virtual void DrawStretched(int x, int y, int width, int height);  // over the screen's first width x height pixels

  int m_width = 0, m_height = 0;

 protected:
  std::shared_ptr<TexelStore> m_texels;  // null when the surface could not be made
};

// For pictures that are larger than a texture may be: whatever is put into it fills it whole.
class CSurfaceWallpaper : public CSurface {
 public:
  using CSurface::CSurface;
  void Update(int x, int y, int width, int height, const std::uint32_t* pixels, int flag = 0, int pitch = 0) override;
};

// What the draw lists show. Any thread may make one, and windows may read it.
class CTexture : public CSurface {
 public:
  CTexture() { m_width = m_height = 1; }  // draws untextured
  CTexture(int width, int height, int format);

  bool CreateSurface(int width, int height, int format);
  // Large pictures are thinned by whole steps until they fit.
  void Update(int x, int y, int width, int height, const std::uint32_t* pixels, int blackIsClear = 0,
              int pitch = 0) override;
  // Fills what the image leaves free with its last column and row: filters reach beyond its edge.
  void RepeatEdges();
  void UploadSprite(int x, int y, int cellWidth, int cellHeight, const SprImage& image, const std::uint32_t* palette);
  // Stretches one rectangle onto another; false when either reaches outside.
  bool BlitFrom(const CTexture& source, int sourceX, int sourceY, int sourceWidth, int sourceHeight, int x, int y,
                int width, int height);
  void RegenerateMipmaps(const Rect* rect);               // to be called after texels were changed; null: everywhere
  void Clear(const Rect* rect, ColorRef color) override;  // with the colour's alpha

  // Queue a screen quad: texel by texel, or the whole image stretched.
  void Draw(int x, int y, int width, int height) override { Draw(x, y, width, height, Argb(0xFFFFFFFF)); }
  void Draw(int x, int y, int width, int height, Argb color);
  void DrawStretched(int x, int y, int width, int height) override;
  void DrawTinted(int x, int y, int width, int height, Argb color);

  // A texel as 0xAARRGGBB, the bits that its format lacks being 0; 0 outside.
  std::uint32_t GetTexel(int x, int y) const;
  const std::shared_ptr<TexelStore>& GetTexels() const { return m_texels; }

  int AddRef();
  int Release();  // only counts down: the manager deletes

  int m_format = kArgb1555;
  int m_blackIsClear = 0;
  bool m_isFullDetail = false;
  int m_imageWidth = 0, m_imageHeight = 0;  // the part of the texture that the image fills
  std::string m_name;
  std::atomic<int> m_useCount = 0;  // the map's loader thread holds textures too
  std::atomic<std::uint32_t> m_lastUse = 0;
};

// Stands in for textures that can't be made. Never owned.
CTexture* GetDummyTexture();
