#include "platform/gpu/gpu.h"
#include "platform/window/window.h"
#include "render/d3d_device.h"

int CD3DDevice::Init(const DeviceMode& mode, int flags) {
  if (!platform::HasWindow()) return kNoWindow;
  m_isFullscreen = (flags & kFullscreen) != 0;
  m_screenRect = platform::GetWindowRect();
  const Size size = m_isFullscreen ? Size{mode.width, mode.height} : Size{m_screenRect.Width(), m_screenRect.Height()};
  m_viewportRect = {0, 0, size.width, size.height};
  const int result = CreateBuffers(size.width, size.height);
  if (result < 0) DestroyObjects();
  return result;
}

int CD3DDevice::DestroyObjects() {
  if (m_isReady) platform::CloseGpu();
  m_isReady = false;
  return 0;
}

int CD3DDevice::Present(bool waitForBlank) {
  if (!m_isReady) return kNotReady;
  m_screenRect = platform::GetWindowRect();
  platform::ShowFrame(platform::GetPictureRect());
  platform::SwapBuffers(waitForBlank);
  return 0;
}
