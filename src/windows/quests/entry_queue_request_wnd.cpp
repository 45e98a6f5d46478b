#include <utility>

#include "app/messages.h"
#include "base/clock.h"
#include "data/tables/entry_queue_info.h"
#include "game/notices.h"
#include "quest/entry_queue_mgr.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/text/text_viewer.h"
#include "ui/window_mgr.h"
#include "windows/quests/windows.h"

namespace {

// The call to enter a battle. It wants an answer: the cross in its corner gives none, and silence is a refusal.
class UIEntryQueueRequestWnd : public UIFrameWnd {
  static constexpr int kUnknownBattle = 2101, kBegins = 2126, kQuestion = 2127, kFirstNote = 2128, kLastNote = 2131,
                       kOthersAwaited = 2132, kTitle = 2133, kTimeLeft = 2134;  // texts
  static constexpr int kBtnEnter = 0, kBtnRefuse = 1, kLineLength = 38;
  static constexpr std::uint32_t kSecond = 1000;

  void OnCreate(int /*cx*/, int cy) override {
    MakeSysButton();
    MakeCloseButton();
    const EntryQueueInfo* battle = CEntryQueueMgr::GetInstance()->m_current;
    UITextViewer* viewer = MakeTextViewer(*this, 10, 22, 280, cy - 50);
    if (battle) {
      viewer->AddText(FormatMsg(kBegins, battle->m_displayName), kLineLength);
    } else {
      viewer->AddItem("");
    }
    viewer->AddText(GetMsgString(kQuestion), kLineLength);
    viewer->AddItem("");
    for (int note = kFirstNote; note <= kLastNote; ++note) viewer->AddText(GetMsgString(note), kLineLength);
    MakeButton(*this, "btn_ok", kBtnEnter, 209, 226);
    MakeButton(*this, "btn_cancel", kBtnRefuse, 254, 226);
    m_timerText = MakeLabel(*this, "", 10, cy - 20, 150, 20);
  }

  void OnDraw() override { DrawBody(DrawTitleBar(true, GetMsgString(kTitle))); }

  // The first frame counts as a second.
  void OnProcess() override {
    if (m_isAnswered || ElapsedMs(m_lastTick) <= kSecond) return;
    m_lastTick = NowMs();
    m_timerText->SetText(FormatMsg(kTimeLeft, --m_secondsLeft));
    Invalidate();
    if (m_secondsLeft == 0) SendMsg(this, UM_COMMAND, kBtnRefuse);
  }

  void OnCommand(const Command& command) override {
    RecordCommand(command);
    if (command.id != kBtnEnter && command.id != kBtnRefuse) return;
    if (std::exchange(m_isAnswered, true)) return;  // under a box the window outlives its answer
    CEntryQueueMgr& queue = *CEntryQueueMgr::GetInstance();
    queue.AnswerEntry(command.id == kBtnEnter ? CEntryQueueMgr::kEnter : CEntryQueueMgr::kRefuse);
    UIWindowMgr::GetInstance().DeleteWindow(kWndEntryQueueStandBy);
    Close();
    if (command.id == kBtnRefuse) return;
    if (queue.m_current) {
      Chat(GetMsgString(kOthersAwaited), kChatPaleYellow);
    } else {
      Chat(GetMsgString(kUnknownBattle), kChatRed);
    }
  }

  UIStaticText* m_timerText = nullptr;
  int m_secondsLeft = 20;
  std::uint32_t m_lastTick = 0;
};

}  // namespace

void AddEntryQueueRequestWnd() {
  AddWindowSpec({.id = kWndEntryQueueRequest,
                 .make = New<UIEntryQueueRequestWnd>,
                 .size = {300, 250},
                 .place = PlaceShifted(185, 180)});
}
