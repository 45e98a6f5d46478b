#pragma once

#include <string>

#include "ui/frame_window.h"

class UIEditCtrl;
class UIStaticText;

// Asks for a number, which goes to the mode as the value of a message. It has no window id.
class UICntWnd : public UIFrameWnd {
 public:
  static UICntWnd* Open(int modeMessage, const std::string& prompt);

  void OnCreate(int cx, int cy) override;
  void OnDraw() override { DrawSysBox(); }

 private:
  MsgArg OnMessage(const Message& message) override;
  void OnCommand(const Command& command) override;

  UIEditCtrl* m_edit = nullptr;
  UIStaticText* m_prompt = nullptr;
  int m_modeMsg = 0;
};
