#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "ui/window.h"

// m_state: 1 checked. Tells its parent UM_COMMAND with its id and the new state.
class UICheckBox : public UIWindow {
 public:
  UICheckBox() { m_id = kCheckBox; }
  void OnDraw() override;
  void OnLBtnDown(int x, int y) override;
  void OnMouseHover(int x, int y) override;
  void OnSetCursor(int x, int y) override;
  void SetCheck(int state);
  void SetHide(std::uint8_t isHidden);
  void SetBitmap(std::string_view checked, std::string_view unchecked);
  void SetBitmapAndText(std::string_view checked, std::string_view unchecked, std::string_view text);
  void SetToolTip(std::string_view text) { m_toolTip = text; }

  int m_disabled = 0;
  std::string m_checkedBitmap, m_uncheckedBitmap, m_text, m_toolTip;
  std::uint8_t m_hide = 0;
  int m_extraMsgValue = 0, m_sendExtraMsg = 0;  // after a click the parent also gets UM_CLICKVALUE
};

// m_state: 1 selected. It only asks: the parent tells each button of a group by UM_SETSTATE.
class UIRadioBtn : public UIWindow {
 public:
  UIRadioBtn() { m_id = kRadioButton; }
  void OnDraw() override;
  void OnLBtnDown(int x, int y) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  void SetText(std::string_view text);

  std::string m_text;
  int m_enabled = 1, m_altOnBitmap = 0;
};
