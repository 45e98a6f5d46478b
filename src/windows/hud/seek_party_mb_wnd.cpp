#include <cstdint>
#include <vector>

#include "app/home_text.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/hud/advert_requests.h"
#include "windows/hud/job_boxes.h"
#include "windows/hud/windows.h"

namespace {

// The form for an advert. The server's answer closes it.
class UISeekPartyMBWnd : public UIFrameWnd {
  void OnCreate(int /*cx*/, int /*cy*/) override {
    MakeCloseButton();
    MakeOkCancel(*this);
    m_scrollBar = m_jobs.Make(*this, {.top = 44, .columns = 3, .rows = 15});
  }

  void OnScrolled() override {
    m_jobs.Scroll(m_scrollBar->GetPos());
    Invalidate();
  }

  void OnDraw() override {
    DrawBody(DrawTitleBar(true, HomeText("파티원 모집", "Advertise for a Party")));
    TextOut(8, 24, HomeText("찾는 직업을 여섯 개까지 고르세요.", "Tick up to six jobs that you are looking for."), 0, 0,
            12, m_isHintLit ? Rgb(200, 40, 30) : Rgb(30, 80, 160));
    TextOut(8, m_h - 21, m_jobs.GetCountText());
  }

  void OnCommand(const Command& command) override {
    const bool isTooMany = command.id == kCheckBox && m_jobs.UntickIfTooMany(command.sender);
    const std::vector<std::int16_t> ticked = m_jobs.GetTicked();
    if (command.id == kBtnOk && !ticked.empty()) RegisterAdvert(ticked);
    m_isHintLit = isTooMany || (command.id == kBtnOk && ticked.empty());
    Invalidate();
    if (command.id == kBtnCancel) {
      Close();
    } else {
      UIFrameWnd::OnCommand(command);
    }
  }

  JobBoxes m_jobs;
  bool m_isHintLit = false;
};

}  // namespace

// Asked for again, it closes. A player has one advert.
void AddSeekPartyMBWnd() {
  AddWindowSpec(
      {.id = kWndSeekPartyMB, .make = New<UISeekPartyMBWnd>, .size = {360, 350}, .info = kBookingMbInfo, .mayOpen = [] {
         UIWindowMgr& windows = UIWindowMgr::GetInstance();
         return !windows.GetWindow(kWndSeekParty) && !windows.DeleteWindow(kWndSeekPartyMB);
       }});
}
