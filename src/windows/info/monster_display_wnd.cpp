#include <string>

#include "ui/frame_window.h"
#include "ui/npc_figure.h"
#include "ui/window_mgr.h"
#include "windows/info/windows.h"

namespace {

// Shows whom a quest's text speaks of.
class UIMonsterDisplayWnd : public UIFrameWnd {
  static constexpr Rect kStage{12, kTitleBarHeight, 12 + 75, kTitleBarHeight + 125};

  void OnCreate(int /*cx*/, int /*cy*/) override { MakeCloseButton(); }

  void OnDraw() override {
    DrawTitleBar(true, {});
    DrawBody(kTitleBarHeight);
    DrawNpcFigure(*this, kStage, m_spriteName);
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_SHOWLINK) return UIFrameWnd::OnMessage(message);
    m_spriteName = TextFromMsgArg(message.a);
    Invalidate();
    UIWindowMgr::GetInstance().BringToFront(this);
    return 0;
  }

  std::string m_spriteName;
};

}  // namespace

void AddMonsterDisplayWnd() {
  AddWindowSpec({.id = kWndMonsterDisplay, .make = New<UIMonsterDisplayWnd>, .size = {100, 150}});
}
