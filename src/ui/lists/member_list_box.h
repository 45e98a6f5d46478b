#pragma once

#include "ui/text/chat_his_box2.h"

// The people in a chat room. A right click tells the parent UM_RIGHTCLICK.
class UIMemberListBox : public UIChatHisBox2 {
 public:
  void OnLBtnDown(int x, int y) override;
  void OnMouseHover(int x, int y) override;  // shows names that are cut off
  void OnRBtnDown(int x, int y) override { OnLBtnDown(x, y); }
  void OnRBtnUp(int x, int y) override;

 protected:
  void DrawLine(int line, ColorRef& color) override;
};
