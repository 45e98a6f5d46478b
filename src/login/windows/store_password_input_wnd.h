#pragma once

#include <array>
#include <string>

#include "data/client_context.h"
#include "ui/frame_window.h"

// What is typed on the keypads of the second password: up to three codes, one after the other.
class UIStorePasswordInputWnd : public UIFrameWnd {
 public:
  enum Row { kCode, kNewCode, kConfirmation, kRows };
  enum Mode { kEnterCode, kEnterOldCode, kEnterNewCode, kConfirmCode };

  UIStorePasswordInputWnd() {
    if (CClientContext::GetInstance().m_charSelectData.secondPassword.isCreating) m_mode = kEnterNewCode;
  }

  Row GetRow() const { return m_mode == kEnterNewCode ? kNewCode : m_mode == kConfirmCode ? kConfirmation : kCode; }
  // The row begins anew, and so do those behind it.
  virtual void SetMode(Mode mode) {
    m_mode = mode;
    m_digitCount = 0;
    for (int row = GetRow(); row < kRows; ++row) m_input[row].clear();
  }

  std::array<std::string, kRows> m_input;  // places on the keypad, '0' to '9'
  int m_digitCount = 0;                    // keys pressed for the row
  Mode m_mode = kEnterCode;
  bool m_changeFlag = false;  // the code is to be changed
};
