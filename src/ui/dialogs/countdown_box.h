#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "ui/frame_window.h"

class UITextViewer;

// A box that may answer by itself when its time is up. Its text then is a format that shows the seconds left.
class UICountdownBox : public UIFrameWnd {
 public:
  void OnProcess() override;

  UITextViewer* m_viewer = nullptr;
  int m_countdown = 0;
  std::uint32_t m_startTime = 0, m_endTime = 0;
  int m_secondsLeft = 0;
  std::string m_formatText, m_shownText;

 protected:
  void SetText(std::string_view text, std::uint32_t timeout);  // 0: it stays until somebody answers
  void PlaceOnScreen();
  virtual void Answer(int id);
};
