#include "render/renderer.h"

#include <cmath>

#include "base/clock.h"
#include "platform/gpu/gpu.h"
#include "render/d3d_device.h"
#include "render/draw_lists.h"
#include "render/frame_pools.h"
#include "render/sprite_cache.h"

namespace {

constexpr double kHalfFieldOfView = 0.13089966773986816;  // 7.5 degrees, and what is left of 90
constexpr double kRestOfView = 1.4398963451385498;

std::unique_ptr<CRenderer> g_renderer;

}  // namespace

CRenderer* CreateRenderer(CD3DDevice& device) {
  g_renderer = std::make_unique<CRenderer>(device);
  return CRenderer::s_instance = g_renderer.get();
}

void DestroyRenderer() {
  CRenderer::s_instance = nullptr;
  g_renderer.reset();
}

CRenderer::CRenderer(CD3DDevice& device)
    : m_windowStart(NowMs()),
      m_device(device),
      m_lists(std::make_unique<DrawLists>()),
      m_pools(std::make_unique<FramePools>()),
      m_spriteCache(std::make_unique<SpriteCache>()) {
  SetSize(device.m_width, device.m_height);
  m_clipLeft = -640;
  m_clipTop = -480;
  m_clipRight = static_cast<float>(m_width + 640);
  m_clipBottom = static_cast<float>(m_height + 480);
}

CRenderer::~CRenderer() = default;

void CRenderer::SetSize(int width, int height) {
  m_width = width;
  m_height = height;
  m_centerX = m_halfWidth = width / 2;
  m_centerY = m_halfHeight = height / 2;
  m_aspect = static_cast<float>(height) / static_cast<float>(width);
  m_projScaleY = static_cast<float>(height / 2 / std::tan(kHalfFieldOfView));
  m_projScaleX = static_cast<float>(m_aspect * (width / 2) / std::tan(kHalfFieldOfView));
  m_cot = static_cast<float>(std::tan(kRestOfView));
  m_aspectCot = m_aspect * m_cot;
  m_screenXRatio = static_cast<float>(width) / 640;
  m_screenYRatio = static_cast<float>(height) / 480;
  g_screenHeightFactor = static_cast<float>(height) * 1.34f / 768;
  g_viewScaleX = g_viewScaleY = 0.16f / m_screenYRatio;
}

void CRenderer::Flip(bool waitForBlank) {
  ++m_frameCount;
  if (ElapsedMs(m_windowStart) >= 1000) {
    m_windowStart = NowMs();
    m_fps = m_framesInWindow;
    m_framesInWindow = 0;
  } else {
    ++m_framesInWindow;
  }
  if (m_device.Present(waitForBlank) < 0) m_device.RestoreFrame();
}

void CRenderer::Clear(bool withColor) {
  if (withColor) {
    m_device.ClearTargetAndDepth(Argb(0xFF000000));
  } else {
    m_device.ClearDepth();
  }
}

void CRenderer::ClearBackground() { m_device.ClearTargetAndDepth(m_clearColor); }

void CRenderer::SaveFrame() { m_device.SaveFrame(); }
void CRenderer::RestoreFrame() { m_device.RestoreFrame(); }

bool CRenderer::LockBackBuffer() {
  if (!m_device.IsReady()) return false;
  m_lockedPixels.resize(static_cast<std::size_t>(m_device.m_width) * m_device.m_height);
  platform::ReadFrame(m_lockedPixels.data());
  m_lockedBits = m_lockedPixels.data();
  m_lockPitch = m_device.m_width;
  m_lockedBitCount = m_device.m_bitCount;
  return true;
}

void CRenderer::UnlockBackBuffer() {
  if (m_lockedBits) platform::WriteFrame(m_lockedBits);
  m_lockedBits = nullptr;
}
