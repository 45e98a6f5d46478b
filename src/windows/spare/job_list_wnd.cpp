#include <cstdint>
#include <string>
#include <vector>

#include "app/home_text.h"
#include "base/text.h"
#include "data/client_context.h"
#include "data/party_booking_list.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_spec.h"
#include "windows/hud/advert_requests.h"
#include "windows/spare/windows.h"

namespace {

// Searches the party adverts for those that want one of the ticked jobs.
class UIJobListWnd : public UIFrameWnd {
  static constexpr int kTop = 22, kRows = 8, kRowHeight = 18;
  static constexpr int kMostJobs = BookingEntry::Jobs().size();

  void OnCreate(int cx, int cy) override {
    MakeCloseButton();
    MakeButton(*this, "btn_find", kBtnOk, cx - 54, cy - 24);
    m_scrollBar = MakeScrollBar(*this, cx - 17, kTop, kRows * kRowHeight);
    m_scrollBar->SetRows(static_cast<int>(m_jobs.size()), kRows);
    for (const int job : m_jobs) {
      const std::string name = GetEllipsisText(CClientContext::GetInstance().GetJobName(job), cx - 46);
      m_boxes.push_back(MakeCheckBox(*this, name, kCheckBox, 0, 0));
    }
    OnScrolled();
  }

  void OnScrolled() override {
    for (int row = -m_scrollBar->GetPos(); UIWindow * box : m_boxes) {
      box->SetShow(row >= 0 && row < kRows);
      box->Move(8, kTop + row++ * kRowHeight);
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
    DrawBody(DrawTitleBar(true, HomeText("직업 목록", "Jobs")));
    DrawButtonBar();
    TextOut(8, m_h - 20, FormatToString("%d / %d", GetTicked().size(), kMostJobs));
  }

  void OnCommand(const Command& command) override {
    if (command.id == kCheckBox && std::ssize(GetTicked()) > kMostJobs) command.sender->SetState(0);
    if (command.id == kBtnOk) SearchAdverts(GetTicked());
    Invalidate();
    command.id == kBtnOk ? Close() : UIFrameWnd::OnCommand(command);
  }

  const std::vector<std::int16_t> m_jobs = ListAdvertJobs();
  std::vector<UICheckBox*> m_boxes;
};

}  // namespace

void AddJobListWnd() {
  AddWindowSpec({.id = kWndJobList,
                 .make = New<UIJobListWnd>,
                 .size = {152, 199},
                 .info = kBookingMbCheckInfo,
                 .flags = WindowSpec::kRefuseIfOpen});
}
