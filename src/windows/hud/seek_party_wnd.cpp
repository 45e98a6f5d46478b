#include "app/home_text.h"
#include "data/client_context.h"
#include "data/party_booking_list.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_spec.h"
#include "windows/hud/advert_requests.h"
#include "windows/hud/windows.h"

namespace {

// The player's own advert. It stays until the server has taken the advert down.
class UISeekPartyWnd : public UIFrameWnd {
  static constexpr int kBtnWithdraw = 1000;

  void OnCreate(int cx, int cy) override {
    UIButton* withdraw = MakeButton(*this, "btn_withdraw", kBtnWithdraw, 0, 0);
    withdraw->Move((cx - withdraw->m_w) / 2, cy - 27);
  }

  void OnDraw() override {
    const CClientContext& context = CClientContext::GetInstance();
    DrawBody(DrawTitleBar(true, HomeText("파티 모집 중", "Your Advert")));
    TextOut(10, 26, HomeText("찾는 직업", "You are looking for:"), 0, 0, 12, Rgb(30, 80, 160));
    for (int y = 28; const int job : CPartyBookingList::GetInstance().m_wantedJobs) {
      TextOut(18, y += 19, GetEllipsisText(context.GetJobName(job), m_w - 26));
    }
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnWithdraw) WithdrawAdvert();
  }
};

}  // namespace

void AddSeekPartyWnd() {
  AddWindowSpec({.id = kWndSeekParty,
                 .make = New<UISeekPartyWnd>,
                 .size = {152, 199},
                 .info = kBookingInfo,
                 .afterMake = [](UIWindow*) { CClientContext::GetInstance().m_isBookingWndShown = 1; },
                 .afterClose = [] { CClientContext::GetInstance().m_isBookingWndShown = 0; }});
}
