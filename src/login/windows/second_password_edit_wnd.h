#pragma once

#include "login/windows/second_password_input_wnd.h"

// Makes a second password where there is none, or deletes it.
class UISecondPasswordEditWnd : public UISecondPasswordInputWnd {
 public:
  static WindowSpec GetSpec() { return MakeSpec(kWndSecondPasswordEdit, New<UISecondPasswordEditWnd>); }

 protected:
  void SendCurrentCode() override { SendCode(0x08BC, kCode); }
  void SendNewCode() override { SendCode(0x08BA, kConfirmation); }
  bool IsOldCodeNeeded() const override { return false; }
};
