#include "app/home_text.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_spec.h"
#include "windows/hud/advert_requests.h"
#include "windows/hud/job_boxes.h"
#include "windows/unopened/windows.h"

namespace {

// Searches the party adverts for those that want one of the ticked jobs.
class UIJobListWnd : public UIFrameWnd {
  void OnCreate(int cx, int cy) override {
    MakeCloseButton();
    MakeButton(*this, "btn_find", kBtnOk, cx - 54, cy - 24);
    m_scrollBar = m_jobs.Make(*this, {.top = 22, .columns = 1, .rows = 8});
  }

  void OnScrolled() override {
    m_jobs.Scroll(m_scrollBar->GetPos());
    Invalidate();
  }

  void OnDraw() override {
    DrawBody(DrawTitleBar(true, HomeText("직업 목록", "Jobs")));
    DrawButtonBar();
    TextOut(8, m_h - 20, m_jobs.GetCountText());
  }

  void OnCommand(const Command& command) override {
    if (command.id == kCheckBox) m_jobs.UntickIfTooMany(command.sender);
    if (command.id == kBtnOk) SearchAdverts(m_jobs.GetTicked());
    Invalidate();
    if (command.id == kBtnOk) {
      Close();
    } else {
      UIFrameWnd::OnCommand(command);
    }
  }

  JobBoxes m_jobs;
};

}  // namespace

void AddJobListWnd() {
  AddWindowSpec({.id = kWndJobList,
                 .make = New<UIJobListWnd>,
                 .size = {152, 199},
                 .info = kBookingMbCheckInfo,
                 .flags = WindowSpec::kRefuseIfOpen});
}
