#pragma once

#include <functional>
#include <string>

#include "ui/frame_window.h"
#include "ui/window_mgr.h"

// A frame window that writes down what reaches it, e.g. "8 down 5,7|", and can answer with anything.
class TestWnd : public UIFrameWnd {
 public:
  static inline std::string s_log;
  static std::string TakeLog() { return std::exchange(s_log, {}); }

  void OnLBtnDown(int x, int y) override { Note("down", x, y); }
  void OnLBtnDblClk(int x, int y) override { Note("double", x, y); }
  void OnLBtnUp(int x, int y) override { Note("up", x, y); }
  void OnRBtnDown(int x, int y) override { Note("right", x, y); }
  void OnRBtnUp(int x, int y) override { Note("right up", x, y); }
  void OnMouseMove(int x, int y) override { Note("move", x, y); }
  void OnMouseHover(int x, int y) override { Note("hover", x, y); }
  void OnWheel(int delta) override { Note("wheel", delta, 0); }
  void OnSetCursor(int, int) override {}
  void StoreInfo() override { ++m_stored; }
  MsgArg SendMsg(UIWindow* /*sender*/, int message, MsgArg a, MsgArg b, MsgArg, MsgArg) override {
    if (message == UM_SETINFO) {
      m_record = FromMsgArg<WndInfo>(a);
      if (m_record->w) Move(m_record->x, m_record->y);
    }
    Note(("message " + std::to_string(message)).c_str(), static_cast<int>(a), static_cast<int>(b));
    return 0;
  }

  const WndInfo* m_record = nullptr;
  int m_stored = 0;
  std::function<void()> m_answer;

 private:
  void Note(const char* what, int x, int y) {
    s_log += std::to_string(m_id) + " " + what + " " + std::to_string(x) + "," + std::to_string(y) + "|";
    if (m_answer) std::exchange(m_answer, nullptr)();
  }
};

// A window manager with rows for test windows; no window is left behind.
class WindowMgrFixture {
 public:
  WindowMgrFixture() { windows.SetScreenSize(640, 480); }
  ~WindowMgrFixture() { windows.RemoveAllWindows(); }
  TestWnd* Make(int id) { return static_cast<TestWnd*>(windows.MakeWindow(id)); }

  UIWindowMgr& windows = UIWindowMgr::GetInstance();
};
