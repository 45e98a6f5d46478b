#include <algorithm>
#include <vector>

#include "app/home_text.h"
#include "base/text.h"
#include "data/client_context.h"
#include "data/party_booking_list.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/hud/advert_requests.h"
#include "windows/hud/windows.h"

namespace {

// The form for an advert. The server's answer closes it.
class UISeekPartyMBWnd : public UIFrameWnd {
  static constexpr int kTop = 44, kColumns = 3, kRows = 15, kRowHeight = 18, kColumnWidth = 111;
  static constexpr int kMostJobs = BookingEntry::Jobs().size();

  void OnCreate(int cx, int /*cy*/) override {
    MakeCloseButton();
    MakeOkCancel(*this);
    m_scrollBar = MakeScrollBar(*this, cx - 17, kTop, kRows * kRowHeight);
    m_scrollBar->SetRows((static_cast<int>(m_jobs.size()) + kColumns - 1) / kColumns, kRows);
    for (const int job : m_jobs) {
      m_boxes.push_back(MakeCheckBox(*this, CClientContext::GetInstance().GetJobName(job), kCheckBox, 0, 0));
    }
    OnScrolled();
  }

  void OnScrolled() override {
    for (int i = 0; UIWindow * box : m_boxes) {
      const int row = i / kColumns - m_scrollBar->GetPos();
      box->SetShow(row >= 0 && row < kRows);
      box->Move(8 + i++ % kColumns * kColumnWidth, kTop + row * kRowHeight);
    }
    Invalidate();
  }

  std::vector<std::int16_t> GetTicked() const {
    std::vector<std::int16_t> ticked;
    for (std::size_t i = 0; i < m_jobs.size(); ++i) {
      if (m_boxes[i]->m_state) ticked.push_back(m_jobs[i]);
    }
    return ticked;
  }

  void OnDraw() override {
    DrawBody(DrawTitleBar(true, HomeText("파티원 모집", "Advertise for a Party")));
    TextOut(8, 24, HomeText("찾는 직업을 여섯 개까지 고르세요.", "Tick up to six jobs that you are looking for."), 0, 0,
            12, m_isHintLit ? Rgb(200, 40, 30) : Rgb(30, 80, 160));
    TextOut(8, m_h - 21, FormatToString("%d / %d", static_cast<int>(GetTicked().size()), kMostJobs));
  }

  void OnCommand(const Command& command) override {
    const std::vector<std::int16_t> ticked = GetTicked();
    const bool isTooMany = std::ssize(ticked) > kMostJobs;
    if (command.id == kCheckBox && isTooMany) command.sender->SetState(0);
    if (command.id == kBtnOk && !ticked.empty()) RegisterAdvert(ticked);
    m_isHintLit = isTooMany || (command.id == kBtnOk && ticked.empty());
    Invalidate();
    command.id == kBtnCancel ? Close() : UIFrameWnd::OnCommand(command);
  }

  const std::vector<std::int16_t> m_jobs = ListAdvertJobs();
  std::vector<UICheckBox*> m_boxes;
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
