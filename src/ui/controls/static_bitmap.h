#pragma once

#include <string>
#include <string_view>

#include "ui/window.h"

// A picture. m_state 1 hides it.
class UIStaticBitmap : public UIWindow {
 public:
  void OnDraw() override;
  void OnMouseHover(int x, int y) override;
  void SetBitmap(std::string_view name);  // takes its size; the owner creates the window with it
  void SetToolTip(std::string_view text) { m_toolTip = text; }

  std::string m_bitmapName, m_toolTip;
  int m_forwardHover = 0;
};

// Stands for one slot that can be chosen.
class UISlotBitmap : public UIStaticBitmap {
 public:
  explicit UISlotBitmap(int slotIndex) : m_slotIndex(slotIndex) {}
  void OnLBtnDown(int x, int y) override;
  void OnLBtnDblClk(int x, int y) override;
  void OnRBtnDown(int x, int y) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  int m_slotIndex;

 private:
  void Choose(int value);
};
