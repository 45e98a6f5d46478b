#pragma once

#include <functional>
#include <string>

#include "ui/frame_window.h"

class UIEditCtrl;

// Asks how many of the dragged pile. It lives hidden between two questions. Only the four functions that the password
// window replaces touch its controls.
class UIItemDropCntWnd : public UIFrameWnd {
 public:
  // The answer is from 1 to the greatest; it doesn't come when the player thinks better of it. The field starts with
  // the first count, or with the greatest. The question ends when the pile may no longer go.
  static void Ask(int greatest, std::function<void(int count)> answer, int first = 0, std::function<bool()> mayGo = {});

  void SetShow(int show) override;
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  void OnProcess() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

 private:
  void Begin(int greatest, int first, std::function<void(int)> answer);
  void Answer(int count);

  UIEditCtrl* m_countEdit = nullptr;
  int m_greatest = 0;
  std::function<void(int)> m_answer;
  std::function<bool()> m_mayGo;
  std::string m_replayedName;
};
