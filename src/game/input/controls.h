#pragma once

#include "app/mouse_device.h"
#include "base/keys.h"
#include "platform/window/window.h"

// The mouse's buttons and the keys that change what they do, as they are at this moment.

inline int GetPrimaryButton() {
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  return mouse.m_isSwapped ? mouse.m_rightState : mouse.m_leftState;
}

inline int GetSecondaryButton() {
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  return mouse.m_isSwapped ? mouse.m_leftState : mouse.m_rightState;
}

inline bool IsPrimaryPressed() { return GetPrimaryButton() == CMouseDevice::kPressed; }
inline bool IsPrimaryHeld() { return GetPrimaryButton() == CMouseDevice::kHeld; }
inline bool IsPrimaryIdle() { return GetPrimaryButton() == CMouseDevice::kUp; }
inline bool IsSecondaryPressed() { return GetSecondaryButton() == CMouseDevice::kPressed; }

inline bool IsShiftHeld() { return platform::IsKeyDown(kKeyShift); }
inline bool IsCtrlHeld() { return platform::IsKeyDown(kKeyCtrl); }
inline bool IsAltHeld() { return platform::IsKeyDown(kKeyAlt); }
