#include "app/mouse_device.h"

#include <algorithm>

#include "app/options.h"
#include "base/clock.h"
#include "platform/window/window.h"
#include "render/d3d_device.h"

namespace {

// What a button does between two polls.
int GetButtonState(bool isDown, bool wasDown, std::uint32_t now, std::uint32_t doubleClickTime,
                   std::uint32_t& pressTime) {
  if (!isDown) return wasDown ? CMouseDevice::kReleased : CMouseDevice::kUp;
  if (wasDown) return CMouseDevice::kHeld;
  if (now - pressTime < doubleClickTime) {
    pressTime = now - doubleClickTime;  // a third quick press is a new single one
    return CMouseDevice::kDoubleClick;
  }
  pressTime = now;
  return CMouseDevice::kPressed;
}

}  // namespace

CMouseDevice& CMouseDevice::GetInstance() {
  static CMouseDevice instance;
  return instance;
}

void CMouseDevice::Create() {
  m_hasDevice = true;
  SetAcquire(true);
  m_x = 320;
  m_y = 240;
  ClearButtons();
}

void CMouseDevice::Release() {
  SetAcquire(false);
  m_hasDevice = false;
}

bool CMouseDevice::IsExclusive() const { return CD3DDevice::GetInstance().m_isFullscreen && g_options.mouseExclusive; }

void CMouseDevice::Poll() {
  m_dx = m_dy = m_wheel = 0;
  if (!m_hasDevice) return;
  const platform::MouseSample sample = platform::PollMouse();
  m_isTakenAway = sample.isTakenAway;
  if (m_isTakenAway) ClearButtons();
  m_dx = sample.dx;
  m_dy = sample.dy;
  m_wheel = sample.wheel;
  if (IsExclusive()) {
    const CD3DDevice& screen = CD3DDevice::GetInstance();
    m_x = std::clamp(m_x + m_dx, 0, std::max(screen.m_width - 1, 0));
    m_y = std::clamp(m_y + m_dy, 0, std::max(screen.m_height - 1, 0));
  }
  const std::uint32_t now = NowMs();
  // A press after a movement is no double click.
  if (m_dx != 0 || m_dy != 0) m_leftTime = m_rightTime = now - m_doubleClickTime;
  m_leftState = GetButtonState(sample.isLeftDown, m_leftDown, now, m_doubleClickTime, m_leftTime);
  m_rightState = GetButtonState(sample.isRightDown, m_rightDown, now, m_doubleClickTime, m_rightTime);
  m_leftDown = sample.isLeftDown;
  m_rightDown = sample.isRightDown;
}

void CMouseDevice::Reset() {
  m_x = CD3DDevice::GetInstance().m_width / 2;
  m_y = CD3DDevice::GetInstance().m_height / 2;
  m_dx = m_dy = m_wheel = 0;
  ClearButtons();
}

void CMouseDevice::ClearButtons() {
  m_leftDown = m_rightDown = 0;
  m_leftState = m_rightState = kUp;
  m_leftTime = m_rightTime = NowMs() - m_doubleClickTime;
}

int CMouseDevice::SetAcquire(bool isAcquired) {
  if (!m_hasDevice) return 1;
  platform::SetMouseGrab(isAcquired && IsExclusive());
  return 0;
}
