#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ui/edits/edit_ctrl.h"

// Brings back with the arrow keys what was typed before. The position behind the last entry is the line that is being
// typed.
class UIHistoryEditCtrl : public UIEditCtrl {
 public:
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  std::vector<std::string> m_history;
  std::string m_pendingLine;
  int m_historyPos = 0;

 protected:
  int GetCount() const { return static_cast<int>(m_history.size()); }
  void Append(std::string_view text);
};
