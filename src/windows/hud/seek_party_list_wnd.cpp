#include <string>
#include <vector>

#include "app/home_text.h"
#include "data/client_context.h"
#include "data/party_booking_list.h"
#include "ui/controls/control_mouse.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/manager/skin_mgr.h"
#include "ui/window_mgr.h"
#include "windows/hud/advert_requests.h"
#include "windows/hud/windows.h"

namespace {

// The adverts of all players. A double click whispers to one.
class UISeekPartyListWnd : public UIFrameWnd {
  static constexpr int kBtnSearch = 1000, kTop = 42, kRows = 14, kRowHeight = 20, kLevelX = 150, kJobsX = 190;

  static const auto& GetEntries() { return CPartyBookingList::GetInstance().m_entries; }

  void OnCreate(int cx, int cy) override {
    MakeCloseButton();
    m_scrollBar = MakeScrollBar(*this, cx - 17, kTop, kRows * kRowHeight);
    m_ownJobBox =
        MakeCheckBox(*this, HomeText("내 직업을 찾는 광고만", "Only those that want my job"), kCheckBox, 8, cy - 21);
    UIButton* search = MakeButton(*this, "btn_find", kBtnSearch, 0, 0);
    search->Move(cx - 6 - search->m_w, cy - 24);
  }

  const BookingEntry* FindShown(int shown) const {
    const int row = m_scrollBar->GetPos() + shown;
    if (shown < 0 || shown >= kRows || row >= std::ssize(GetEntries())) return nullptr;
    return &GetEntries()[row];
  }

  const BookingEntry* FindAt(int y) const { return y >= kTop ? FindShown((y - kTop) / kRowHeight) : nullptr; }

  // Its packets only have it drawn again.
  void OnDraw() override {
    constexpr ColorRef kHeading = Rgb(30, 80, 160), kGrey = Rgb(120, 120, 120);
    const ColorRef line = CSkinMgr::GetInstance().GetColorChip(14, 6);
    m_scrollBar->SetRows(static_cast<int>(GetEntries().size()), kRows);
    DrawBody(DrawTitleBar(true, HomeText("파티 모집 목록", "Party Adverts")));
    TextOut(10, 24, HomeText("이름", "Name"), 0, 0, 12, kHeading);
    TextOut(kLevelX, 24, HomeText("레벨", "Level"), 0, 0, 12, kHeading);
    TextOut(kJobsX, 24, HomeText("찾는 직업", "Looks for"), 0, 0, 12, kHeading);
    for (const int y : {kTop - 2, kTop + kRows * kRowHeight}) DrawBox(6, y, m_w - 12, 1, line);
    for (int shown = 0; const BookingEntry* entry = FindShown(shown); ++shown)
      DrawEntry(*entry, kTop + shown * kRowHeight);
    TextOut(220, m_h - 21,
            GetEntries().empty() ? HomeText("검색을 누르면 광고가 나옵니다.", "Search to see the adverts.")
                                 : HomeText("두 번 누르면 귓속말을 합니다.", "A double click whispers."),
            0, 0, 12, kGrey);
  }

  static std::string NameJobs(const BookingEntry& entry) {
    std::string jobs;
    for (const int job : entry.jobs) {
      if (job >= 0) jobs += (jobs.empty() ? "" : ", ") + CClientContext::GetInstance().GetJobName(job);
    }
    return jobs;
  }

  void DrawEntry(const BookingEntry& entry, int y) {
    if (entry.id == m_selectedId) DrawBox(6, y, m_w - 26, kRowHeight - 1, ColorRef(0xFBDFCA));
    TextOut(10, y + 3, GetEllipsisText(entry.name, kLevelX - 14));
    TextOut(kLevelX, y + 3, std::to_string(entry.level));
    TextOut(kJobsX, y + 3, GetEllipsisText(NameJobs(entry), m_w - kJobsX - 22, 0, 11), 0, 0, 11);
  }

  // Six jobs may not fit their column.
  void OnMouseHover(int x, int y) override {
    if (const BookingEntry* entry = FindAt(y); entry && x >= kJobsX) ShowHoverText(*this, NameJobs(*entry), 10, y - 26);
  }

  void OnLBtnDown(int x, int y) override {
    const BookingEntry* entry = FindAt(y);
    if (!entry) return UIFrameWnd::OnLBtnDown(x, y);
    m_selectedId = entry->id;
    Invalidate();
  }

  void OnLBtnDblClk(int /*x*/, int y) override {
    const BookingEntry* entry = FindAt(y);
    if (!entry || entry->name == CClientContext::GetInstance().GetCharName()) return;
    UIWindowMgr::GetInstance().SendMsg(kOpenWhisper, ToMsgArg(entry->name.c_str()));
  }

  void OnCommand(const Command& command) override {
    if (command.id != kBtnSearch) return UIFrameWnd::OnCommand(command);
    SearchAdverts(m_ownJobBox->m_state ? GetOwnJob() : std::vector<std::int16_t>());
  }

  // Under the number by which adverts ask for it.
  static std::vector<std::int16_t> GetOwnJob() {
    const CClientContext& context = CClientContext::GetInstance();
    std::vector<std::int16_t> jobs = ListAdvertJobs();
    std::erase_if(jobs, [&](int job) { return context.GetJobName(job) != context.GetJobName(context.m_job); });
    return jobs;
  }

  UICheckBox* m_ownJobBox = nullptr;
  std::uint32_t m_selectedId = 0;
};

}  // namespace

// Asked for again, it closes.
void AddSeekPartyListWnd() {
  AddWindowSpec({.id = kWndSeekPartyList,
                 .make = New<UISeekPartyListWnd>,
                 .size = {550, 350},
                 .info = kBookingListInfo,
                 .mayOpen = [] { return !UIWindowMgr::GetInstance().DeleteWindow(kWndSeekPartyList); }});
}
