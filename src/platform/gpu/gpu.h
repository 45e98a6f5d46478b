#pragma once

#include <compare>
#include <cstdint>
#include <span>

#include "base/color.h"
#include "base/rect.h"
#include "platform/gpu/blend_factor.h"

// The 3D device: it draws triangles that are projected already into one frame and shows the frame in the window.
// Main thread only, except where it says otherwise.
namespace platform {

enum class TexelFormat { Argb1555, Argb4444, Argb8888 };

class GpuTexture {
 public:
  GpuTexture(int width, int height, TexelFormat format, bool hasMipmaps);
  ~GpuTexture();  // on any thread
  GpuTexture(const GpuTexture&) = delete;
  GpuTexture& operator=(const GpuTexture&) = delete;

  // `texels` is the whole picture, top row first; only the rectangle is taken from it.
  void Upload(const void* texels, const Rect& rect);
  unsigned GetName() const { return m_name; }
  bool HasMipmaps() const { return m_hasMipmaps; }

 private:
  unsigned m_name = 0;
  int m_width, m_height;
  TexelFormat m_format;
  bool m_hasMipmaps;
};

// How a texture stage joins its texel with the colour so far: the vertex colour in stage 0, the result of stage 0 in
// stage 1.
enum class StageOp : std::uint8_t {
  Off,    // the colour so far
  Texel,  // the texel alone
  Modulate,
  Modulate2X,
  Add,
  AddSigned,
  BlendTexelAlpha,   // towards the texel by its alpha
  BlendVertexAlpha,  // towards the texel by the vertex's alpha
  AddTexelAlphaMod,  // texel + its alpha * colour so far
};
enum class TexelUse : std::uint8_t { Plain, Complement, Alpha };

struct TextureStage {
  StageOp color = StageOp::Off;
  TexelUse use = TexelUse::Plain;
  StageOp alpha = StageOp::Off;
  auto operator<=>(const TextureStage&) const = default;  // NOLINT(modernize-use-nullptr)
};
struct StageSetup {
  TextureStage stages[2];
  auto operator<=>(const StageSetup&) const = default;  // NOLINT(modernize-use-nullptr)
};

struct GpuState {
  StageSetup setup{};
  BlendFactor srcBlend = kBlendOne, destBlend = kBlendZero;
  std::uint8_t alphaRef = 0;                         // pixels below are not drawn
  bool hasDepthTest = false, hasDepthWrite = false;  // writing takes place only with the test
  bool hasFog = false;
  bool cullsClockwise = false;  // as seen on the screen
  bool operator==(const GpuState&) const = default;
};

struct GpuVertex {
  float x, y, z, rhw;   // pixels, whole numbers at their centres; depth 0 to 1; 1 / view depth
  std::uint32_t color;  // 0xAARRGGBB
  std::uint32_t fog;    // the top byte: 255 is no fog
  float u0, v0, u1, v1;
};

struct GpuDraw {
  GpuState state;
  GpuTexture* textures[2];  // a stage without a texture is off
  std::uint32_t firstIndex, indexCount;
};

bool OpenGpu(int width, int height);  // in the current window
void CloseGpu();
int GetMaxTextureSize();

void ClearFrame(Argb color);
void ClearFrameDepth();
void SetFogColor(Argb color);
// Each three indices are a triangle.
void DrawTriangles(std::span<const GpuVertex> vertices, std::span<const std::uint32_t> indices,
                   std::span<const GpuDraw> draws);

void SaveFrame();
void RestoreFrame();
// 0xAARRGGBB, top row first, as many as the frame has.
void ReadFrame(std::uint32_t* pixels);
void WriteFrame(const std::uint32_t* pixels);
// In the window, when its buffers are swapped.
void ShowFrame(const Rect& place);
void ShowSeenFrame(const Rect& place);  // once more the last one that was shown; the next may be half drawn
void ShowPicture(const Rect& place, const std::uint32_t* pixels);  // over it; both work without a frame too

}  // namespace platform
