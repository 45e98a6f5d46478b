#pragma once

#include <array>

#include "login/windows/patch_notice.h"
#include "ui/frame_window.h"
#include "ui/window_mgr.h"

class UIScrollBar;
class UIStaticText;

// Shows the patcher's notice, page by page.
class UINoticeWnd : public UIFrameWnd {
 public:
  static WindowSpec GetSpec();
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  void OnWheel(int delta) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  void ShowPage();

  PatchNotice m_notice;
  int m_curPage = 0;
  int m_topLine = 0;
  UIScrollBar* m_scrollBar = nullptr;

 private:
  void GoToPage(int page);
  int Scroll(int lines);  // how far it went

  std::array<UIStaticText*, PatchNotice::kShownLines> m_texts{};
};
