#pragma once

#include "login/windows/second_password_input_wnd.h"

// Makes a second password where there is none, or deletes it.
class UISecondPasswordEditWnd : public UISecondPasswordInputWnd {
 public:
  static WindowSpec GetSpec() { return MakeSpec(kWndSecondPasswordEdit, New<UISecondPasswordEditWnd>); }

 protected:
  void SendCurrentCode() override { SendCode(PACKET_CH_CHANGE_SECOND_PASSWORD, kCode); }
  void SendNewCode() override { SendCode(PACKET_CH_NEW_SECOND_PASSWORD, kConfirmation); }
  bool IsOldCodeNeeded() const override { return false; }
};
