#include "ui/frame_window.h"
#include "ui/manager/skin_mgr.h"
#include "ui/window_mgr.h"
#include "windows/unopened/windows.h"

namespace {

// A dot that stands for the second chat history while that is put away. A double click brings it back.
class UISubChatMiniWnd : public UIFrameWnd {
  void OnDraw() override { ClearDC(CSkinMgr::GetInstance().GetColorChip(14, 6)); }

  void OnLBtnDblClk(int /*x*/, int /*y*/) override {
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    if (UIWindow* history = windows.MakeWindow(kWndSubChatHisLower)) history->SetShow(windows.m_onBattleSubChat = 1);
    Close();
  }
};

}  // namespace

void AddSubChatMiniWnd() { AddWindowSpec({.id = kWndSubChatMini, .make = New<UISubChatMiniWnd>, .size = {5, 5}}); }
