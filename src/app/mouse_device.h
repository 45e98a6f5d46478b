#pragma once

#include <cstdint>

// Who has taken the mouse in this step. Shared: a window or an order let the ground have it too.
enum Handled : int { kMouseFree, kMouseTaken, kMouseShared };

class CMouseDevice {
 public:
  enum Button : int { kUp = 0, kPressed, kHeld, kReleased, kDoubleClick };

  static CMouseDevice& GetInstance();

  void Create();
  void Release();
  void Poll();
  void Reset();
  void ClearButtons();
  int SetAcquire(bool isAcquired);  // 1 when there is no device
  // In full screen the game moves its own cursor; in a window it follows the desktop's pointer.
  bool IsExclusive() const;

  int m_dx = 0, m_dy = 0;
  int m_x = 320, m_y = 240;
  int m_wheel = 0;
  int m_leftState = kUp, m_rightState = kUp;
  bool m_isTakenAway = false;  // by another window since the last poll; no button was let go for us
  int m_isSwapped = 0;         // always 0: the desktop has swapped them already

 private:
  int m_leftDown = 0, m_rightDown = 0;
  std::uint32_t m_leftTime = 0, m_rightTime = 0;
  std::uint32_t m_doubleClickTime = 500;
  bool m_hasDevice = false;
};
