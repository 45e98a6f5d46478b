#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <string_view>
#include <vector>

#include "base/color.h"
#include "base/math3d.h"
#include "base/rect.h"
#include "render/primitives.h"
#include "res/spr_res.h"

class CBitmapRes;
class CD3DDevice;
class CTexture;
class DrawLists;
struct FramePools;

// Sprite sizes on the screen; the camera keeps the last four up to date.
inline float g_screenHeightFactor = 1.34f;
inline float g_viewScaleX = 0.16f, g_viewScaleY = 0.16f;
inline float g_spriteLayerDepth = 0, g_spriteDepthScale = 0;

inline int g_lightmapOn = 1;

// Linear fog between two fractions of the visible range.
inline float g_fogNear = 0, g_fogFar = 1, g_fogDensity = 0;
inline Argb g_fogColor{0xFFFFFFFF};

// Rows of the finished frame are moved while the count is above 0; mode 2 is not drawn here.
inline int g_screenWaveCount = 0;
inline std::uint8_t g_screenWaveMode = 0;
inline std::int16_t g_screenWavePhase = 0;
inline int g_screenEffectOn = 0;

// Negative: not shown.
inline int g_battleScoreA = -1, g_battleScoreB = -1;

// Where an image lies in its cached texture.
struct SpriteTexture {
  CTexture* texture = nullptr;
  float u0 = 0, v0 = 0, u1 = 1, v1 = 1;
};

// Collects a frame's primitives in draw lists and draws them.
class CRenderer {
 public:
  static CRenderer* GetInstance() { return s_instance; }  // null until the device is ready

  explicit CRenderer(CD3DDevice& device);
  ~CRenderer();

  void AddRP(RPFace* primitive, int flags);
  void AddLightmapQuad(LightmapQuad* quad);
  void AddTriangle(TriFace* triangle, int flags);
  // Valid until the end of the frame.
  RPQuad* BorrowQuadRP();
  RPFace* BorrowTriRP();
  LightmapQuad* BorrowLightmapQuad();
  TLVertex* AllocVertices(int count);

  bool DrawScene();
  void ResetDrawLists();
  void Flip(bool waitForBlank);
  void Clear(bool withColor);
  void ClearBackground();
  void SaveFrame();
  void RestoreFrame();
  bool LockBackBuffer();  // the frame's pixels in m_lockedBits, written back by UnlockBackBuffer
  void UnlockBackBuffer();

  // Vertices arrive with their light: the device's own would reach nothing.
  void SetLight(const Vec3& /*direction*/, const Vec3& /*diffuse*/, const Vec3& /*ambient*/) {}
  void SetSize(int width, int height);
  void SetPixelMode(int mode) { m_pixelMode = mode; }
  float GetScreenXRatio() const { return m_screenXRatio; }
  float GetScreenYRatio() const { return m_screenYRatio; }

  void SetFog(int on);
  void ApplyFogState();
  void ProjectVertex(const Vec3& point, const Matrix& view, TLVertex& out) const;
  void ProjectPoint(const Vec3& point, const Matrix& view, float& x, float& y, float& oow) const;
  float GetPixelRatio(float oow) const { return m_projScaleX * oow / 7; }
  Ray UnprojectRay(float screenX, float screenY, const Vec3& eye, const Matrix& inverseView) const;

  bool SaveBMP(std::string_view path, const CBitmapRes* logo);
  bool SaveJPG(std::string_view path, const CBitmapRes* logo);
  void RenderFrameOverlays();
  void DrawScreenWave();

  // The cached texture of an indexed image under a palette. FindSpriteTexture gives no texture when it isn't cached.
  SpriteTexture FindSpriteTexture(const SprImage& image, const Palette& palette, std::uint32_t paletteSerial);
  SpriteTexture AddSpriteTexture(const SprImage& image, const Palette& palette, std::uint32_t paletteSerial);
  // Both steps, and 32-bit images, which carry their own texture.
  SpriteTexture GetSpriteTexture(const SprImage& image, const Palette& palette, std::uint32_t paletteSerial);
  std::uint32_t PurgeSpriteTextures();
  void ReleaseSpriteTextures();

  // Called when a frame's primitives are done with: the particle effects let go of theirs.
  static inline void (*s_onFrameDrawn)() = nullptr;

  float m_projScaleX = 0, m_projScaleY = 0, m_aspectCot = 0, m_cot = 0, m_aspect = 0;
  Vec3 m_viewDir;  // where the camera looked when it drew last
  float m_screenXRatio = 1, m_screenYRatio = 1;
  int m_centerX = 0, m_centerY = 0, m_width = 0, m_height = 0, m_halfWidth = 0, m_halfHeight = 0;
  std::uint32_t m_frameCount = 0;
  std::uint32_t m_framesInWindow = 0, m_windowStart = 0, m_fps = 0;
  int m_fogEnabled = 0, m_fogDirty = 0, m_vertexFog = 1;
  float m_clipLeft = -640, m_clipRight = 0, m_clipTop = -480, m_clipBottom = 0;
  Argb m_clearColor{0xFF000000};
  int m_pixelMode = 4;
  int m_frameWidth = 0, m_frameHeight = 0;
  std::uint32_t* m_lockedBits = nullptr;
  int m_lockPitch = 0;  // in pixels
  int m_lockedBitCount = 32;

 private:
  friend CRenderer* CreateRenderer(CD3DDevice& device);
  friend void DestroyRenderer();
  struct SpriteCache;
  static inline CRenderer* s_instance = nullptr;
  CD3DDevice& m_device;
  std::unique_ptr<DrawLists> m_lists;
  std::unique_ptr<FramePools> m_pools;
  std::vector<std::uint32_t> GetPicture(const CBitmapRes* logo);
  std::vector<std::uint32_t> m_lockedPixels;
  std::unique_ptr<SpriteCache> m_spriteCache;
};

std::uint32_t CalcVertexFog(float rhw);
float CalcZBufferDepth(float oow);
int SetProjectionMatrix(float out[4][4], float fieldOfView, float aspect, float near, float far);
