#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "ui/frame_window.h"

class UIBarGraph2;
class UITextViewer;

// A question or a notice. In return mode its answer goes to UIWindowMgr::m_modalResult.
class UIMessageBox : public UIFrameWnd {
 public:
  void OnProcess() override;
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  using UIWindow::Create;
  void Create(std::string_view text, int kind, bool isFirstDefault, std::uint32_t timeout, std::string_view caption,
              int width, int height, int returnMode, std::string_view picture = {});

  UITextViewer* m_viewer = nullptr;
  int m_countdown = 0;
  std::uint32_t m_startTime = 0, m_endTime = 0;
  int m_secondsLeft = 0;
  std::string m_formatText, m_shownText, m_caption;
  int m_returnMode = 0;
};

class UIMessageBoxAutoreturn : public UIFrameWnd {
 public:
  void OnProcess() override;
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  using UIWindow::Create;
  void Create(std::string_view text, std::uint32_t timeout);

  UITextViewer* m_viewer = nullptr;
  UIBarGraph2* m_bar = nullptr;
  int m_countdown = 0, m_secondsLeft = 0, m_totalSeconds = 0;
  std::uint32_t m_startTime = 0, m_endTime = 0;
  std::string m_formatText, m_shownText;
};
