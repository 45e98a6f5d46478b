#pragma once

#include <cstdint>
#include <string>

#include "ui/frame_window.h"

class UIEditCtrl;
class UIStaticText;

// Asks for a number about somebody. Both go to the mode as the values of a message. It has no window id.
class UICntWnd : public UIFrameWnd {
 public:
  static UICntWnd* Open(int modeMessage, const std::string& prompt, std::uint32_t targetId);

  void OnCreate(int cx, int cy) override;
  void OnDraw() override { DrawSysBox(); }

 private:
  MsgArg OnMessage(const Message& message) override;
  void OnCommand(const Command& command) override;

  UIEditCtrl* m_edit = nullptr;
  UIStaticText* m_prompt = nullptr;
  int m_modeMsg = 0;
  std::uint32_t m_targetId = 0;
};
