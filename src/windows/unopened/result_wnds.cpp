// Small windows that tell how something went.
#include "app/home_text.h"
#include "data/items/item_info.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/text/text_viewer.h"
#include "ui/window_spec.h"
#include "windows/unopened/windows.h"

namespace {

// UM_SETRESULT brings the server's result and the item's id.
class UIMakeTargetResultWnd : public UIFrameWnd {
  static constexpr int kForged = 0, kBrewed = 2;

  void OnCreate(int cx, int cy) override { MakeButton(*this, "btn_ok", kBtnClose, cx - 46, cy - 24); }

  void OnDraw() override {
    DrawBody(DrawTitleBar(true, HomeText("만들기 결과", "Result")));
    DrawButtonBar();
    if (m_target.GetItemId() == 0) return;
    DrawItemIcon(12, 28, m_target, true);
    DrawItemNameText(44, 34, m_w - 66, m_target);
    TextOut(12, 66,
            m_isMade ? HomeText("만들었습니다.", "It is made.") : HomeText("실패했습니다.", "The work has failed."));
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_SETRESULT) return UIFrameWnd::OnMessage(message);
    m_isMade = message.a == kForged || message.a == kBrewed;
    m_target.SetItemId(static_cast<int>(message.b));
    m_target.m_isIdentified = 1;
    Invalidate();
    return 0;
  }

  ITEM_INFO m_target;
  bool m_isMade = false;
};

// A word from the auction house, by UM_ADDTEXT.
class UIAuctionMsgWnd : public UIFrameWnd {
  void OnCreate(int cx, int cy) override {
    m_text = MakeTextViewer(*this, 10, 24, cx - 11, cy - 56);
    MakeButton(*this, "btn_ok", kBtnClose, cx - 46, cy - 24);
  }

  void OnDraw() override {
    DrawBody(DrawTitleBar(true, HomeText("경매장", "Auction")));
    DrawButtonBar();
  }

  MsgArg OnMessage(const Message& message) override {
    return message.id == UM_ADDTEXT ? PassTo(m_text, message) : UIFrameWnd::OnMessage(message);
  }

  UITextViewer* m_text = nullptr;
};

}  // namespace

void AddResultWnds() {
  AddWindowSpec({.id = kWndMakeTargetResult, .make = New<UIMakeTargetResultWnd>, .place = PlaceLowDialog});
  AddWindowSpec({.id = kWndAuctionMsg, .make = New<UIAuctionMsgWnd>, .place = PlaceLowDialog});
}
