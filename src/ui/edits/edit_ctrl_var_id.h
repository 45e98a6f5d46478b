#pragma once

#include <string>
#include <string_view>

#include "ui/edits/edit_ctrl.h"

// Reports by UM_COMMAND and its id that the player is done with it: on Enter and when the focus goes.
class UIEditCtrlVarId : public UIEditCtrl {
 public:
  // Reports what he has typed so far, too: for a window where it has to show at once.
  void ReportTyping() {
    if (GetText() != m_reported) SendMsg(this, UM_ENTER);
  }
  void SetText(std::string_view text) override {
    UIEditCtrl::SetText(text);
    m_reported = m_text;
  }
  void OnKillFocus() override {
    UIEditCtrl::OnKillFocus();
    SendMsg(this, UM_ENTER);
  }
  void OnWheel(int delta) override {
    if (m_parent) m_parent->OnWheel(delta);
  }
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override {
    if (message != UM_ENTER) return UIEditCtrl::SendMsg(sender, message, val1, val2, val3, val4);
    m_reported = GetText();
    return m_parent ? m_parent->SendMsg(this, UM_COMMAND, m_id) : 0;
  }

 private:
  std::string m_reported;
};
