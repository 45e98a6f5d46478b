#include "windows/hud/job_boxes.h"

#include "base/text.h"
#include "data/client_context.h"
#include "data/party_booking_list.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"

namespace {

constexpr int kMostTickedJobs = BookingEntry::Jobs().size();
constexpr Size kJobCell{111, 18};

}  // namespace

UIScrollBar* JobBoxes::Make(UIFrameWnd& window, Grid grid) {
  constexpr int kLongestName = 106;
  grid_ = grid;
  UIScrollBar* bar = MakeScrollBar(window, window.m_w - 17, grid.top, grid.rows * kJobCell.height);
  bar->SetRows((static_cast<int>(jobs_.size()) + grid.columns - 1) / grid.columns, grid.rows);
  for (const int job : jobs_) {
    const std::string name = window.GetEllipsisText(CClientContext::GetInstance().GetJobName(job), kLongestName);
    boxes_.push_back(MakeCheckBox(window, name, kCheckBox, 0, 0));
  }
  Scroll(0);
  return bar;
}

void JobBoxes::Scroll(int firstRow) {
  for (int i = 0; UIWindow * box : boxes_) {
    const int row = i / grid_.columns - firstRow;
    box->SetShow(row >= 0 && row < grid_.rows);
    box->Move(8 + i++ % grid_.columns * kJobCell.width, grid_.top + row * kJobCell.height);
  }
}

std::vector<std::int16_t> JobBoxes::GetTicked() const {
  std::vector<std::int16_t> ticked;
  for (std::size_t i = 0; i < boxes_.size(); ++i) {
    if (boxes_[i]->m_state) ticked.push_back(jobs_[i]);
  }
  return ticked;
}

std::string JobBoxes::GetCountText() const {
  return FormatToString("%d / %d", static_cast<int>(GetTicked().size()), kMostTickedJobs);
}

bool JobBoxes::UntickIfTooMany(UIWindow* box) const {
  const bool isTooMany = std::ssize(GetTicked()) > kMostTickedJobs;
  if (isTooMany) box->SetState(0);
  return isTooMany;
}
