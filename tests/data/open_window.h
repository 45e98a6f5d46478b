#pragma once

#include <array>
#include <utility>
#include <vector>

#include "ui/window.h"
#include "ui/window_mgr.h"

// An open window of the given id that notes the messages it gets.
class OpenWindow : public UIWindow {
 public:
  explicit OpenWindow(int id) { UIWindowMgr::GetInstance().m_windowById[id] = this; }

  MsgArg SendMsg(UIWindow* /*sender*/, int message, MsgArg val1, MsgArg val2, MsgArg /*val3*/,
                 MsgArg /*val4*/) override {
    m_messages.push_back(message);
    m_lastValues = {val1, val2};
    return 0;
  }
  std::vector<int> Take() { return std::exchange(m_messages, {}); }

  std::array<MsgArg, 2> m_lastValues{};

 private:
  std::vector<int> m_messages;
};
