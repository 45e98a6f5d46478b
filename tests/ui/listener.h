#pragma once

#include <ostream>
#include <vector>

#include "ui/window.h"

// A parent that notes what its controls tell it.
class Listener : public UIWindow {
 public:
  struct Heard {
    int message;
    MsgArg val1 = 0, val2 = 0;
    bool operator==(const Heard&) const = default;
    friend std::ostream& operator<<(std::ostream& out, const Heard& heard) {
      return out << heard.message << " (" << heard.val1 << ", " << heard.val2 << ")";
    }
  };

  Listener() { Create(200, 200); }
  MsgArg SendMsg(UIWindow* /*sender*/, int message, MsgArg val1, MsgArg val2, MsgArg /*val3*/,
                 MsgArg /*val4*/) override {
    m_heard.push_back({message, val1, val2});
    return m_answer;
  }
  std::vector<Heard> Take() { return std::exchange(m_heard, {}); }

  MsgArg m_answer = 0;

 private:
  std::vector<Heard> m_heard;
};
