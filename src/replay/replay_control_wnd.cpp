// The player's panel while a replay is watched.
#include <algorithm>

#include "app/messages.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "replay/controls.h"
#include "replay/replay_mgr.h"
#include "replay/windows.h"
#include "ui/ask_mode.h"
#include "ui/controls/bar_graph.h"
#include "ui/frame_window.h"
#include "ui/window_spec.h"

namespace {

class UIReplayControlWnd : public UIFrameWnd {
  static constexpr int kElapsed = 1955, kOtherSpeed = 1963;  // texts; those of the speeds lie between
  static constexpr int kPlayKey = 39, kFasterKey = 40, kSlowerKey = 41;
  static constexpr Point kPlayPlace{5, 89};

  static std::string GetKeyText(int key) { return CClientContext::GetInstance().GetHotKeyInfo(1, key).firstText; }

  void OnCreate(int /*cx*/, int /*cy*/) override {
    const CReplayMgr& replay = CReplayMgr::GetInstance();
    m_play = MakeReplayButton<UIReplayButton>(*this, "replay_start_", kBtnReplayPlay, kPlayPlace, GetKeyText(kPlayKey));
    m_pause =
        MakeReplayButton<UIReplayButton>(*this, "replay_pause_", kBtnReplayPause, kOutOfSight, GetKeyText(kPlayKey));
    MakeReplayButton(*this, "replay_stop_", kBtnReplayStop, {101, 89});
    MakeReplayButton(*this, "replay_end_", kBtnReplayEnd, {149, 89});
    MakeReplayButton(*this, "replay_speedadd_", kBtnReplayFaster, {53, 89}, GetKeyText(kFasterKey));
    MakeReplayButton(*this, "replay_speedmin_", kBtnReplaySlower, {53, 111}, GetKeyText(kSlowerKey));
    auto* bar = MakeChild<UIReplayBarGraph>(5, 72, 188, 11);
    bar->SetValue(&replay.m_playTime, &replay.m_totalTime);
    bar->m_noWarning = true;
    m_timeLine = MakeReplayInfoLine(*this, 8, 26, 188, 14);
    m_speedLine = MakeReplayInfoLine(*this, 8, 40, 188, 14);
    m_mapLine = MakeReplayInfoLine(*this, 8, 54, 188, 14);
    m_mapLine->SetFont(0, 11);  // the longest line
    Refresh();
  }

  bool IsAutoRefresh() const override { return true; }
  void OnDraw() override {
    ClearDC(ToColorRef(kColorKey));
    DrawPicture(0, 0, "replay_interface\\replay_base");
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_REPLAYREFRESH) {
      ShowPlayOrPause();
    } else if (message.id == UM_REPLAY_SEEK) {
      if (message.b < message.a) SeekTo(static_cast<int>(message.a));
    } else if (message.id != UM_REFRESH) {
      return UIFrameWnd::OnMessage(message);
    }
    Refresh();
    return 0;
  }

  void OnCommand(const Command& command) override {
    constexpr std::pair<int, ModeMessage> kRequests[] = {
        {kBtnReplayPlay, MM_REPLAY_PLAY}, {kBtnReplayPause, MM_REPLAY_PAUSE},   {kBtnReplayStop, MM_REPLAY_STOP},
        {kBtnReplayEnd, MM_REPLAY_END},   {kBtnReplayFaster, MM_REPLAY_FASTER}, {kBtnReplaySlower, MM_REPLAY_SLOWER}};
    for (const auto& [button, request] : kRequests) {
      if (command.id == button) AskMode(request);
    }
    if (command.id == kBtnReplayEnd) {
      Close();
    } else {
      Refresh();
    }
  }

  // By what the replay does, so that the two never get out of step.
  void ShowPlayOrPause() {
    const bool isPaused = CReplayMgr::GetInstance().GetState() == CReplayMgr::kPaused;
    (isPaused ? m_play : m_pause)->Move(kPlayPlace.x, kPlayPlace.y);
    (isPaused ? m_pause : m_play)->Move(kOutOfSight.x, kOutOfSight.y);
  }

  static void SeekTo(int perMille) {
    constexpr int kFarthest = 990;
    CReplayMgr& replay = CReplayMgr::GetInstance();
    const int time = static_cast<int>(replay.m_totalTime / 1000.0 * std::min(perMille, kFarthest));
    if (time <= replay.m_playTime) return;
    replay.Seek(time);
    replay.SetSeekTarget(time);
  }

  void Refresh() {
    const CReplayMgr& replay = CReplayMgr::GetInstance();
    const int played = replay.m_playTime / 1000, total = replay.m_totalTime / 1000, speed = replay.GetSpeedIndex();
    m_timeLine->SetText(
        FormatMsg(kElapsed, played / 3600, played / 60 % 60, played % 60, total / 3600, total / 60 % 60, total % 60));
    m_speedLine->SetText(GetMsgString(speed != 0 ? kElapsed + speed : kOtherSpeed));
    if (const CGameMode* mode = GetGameMode(); mode && mode->HasPlayer()) m_mapLine->SetText(mode->GetLocationText());
    InvalidateAll();  // the bar can't know that the clock has moved on
  }

  UIWindow *m_play = nullptr, *m_pause = nullptr;
  UIStaticText *m_timeLine = nullptr, *m_speedLine = nullptr, *m_mapLine = nullptr;
};

}  // namespace

void AddReplayControlWnd() {
  AddWindowSpec({.id = kWndReplayControl,
                 .make = New<UIReplayControlWnd>,
                 .size = {197, 138},
                 .place =
                     [](Size screen, Size window) {
                       return Point{screen.width - window.width, screen.height - window.height};
                     },
                 .flags = WindowSpec::kRefuseIfOpen});
}
