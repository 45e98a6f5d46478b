#pragma once

#include "ui/text/chat_his_box.h"

// On a ground of its own colour.
class UIChatHisBox2 : public UIChatHisBox {
 public:
  bool IsPassThrough() const override { return false; }
  void OnCreate(int cx, int cy) override;
  void OnRBtnUp(int x, int y) override;
  using UIChatHisBox::Create;
  void Create(int x, int y, int cx, int cy, bool isTransparent) override;

  int m_fillR = 255, m_fillG = 255, m_fillB = 255;  // magenta: no ground

 protected:
  void DrawBack() override;
  void DrawLine(int line, ColorRef& color) override;
};
