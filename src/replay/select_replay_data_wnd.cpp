// The viewer's list of files, with what the chosen one says about itself.
#include <array>

#include "app/messages.h"
#include "app/modes/mode.h"
#include "app/modes/mode_messages.h"
#include "login/login_boxes.h"
#include "login/login_messages.h"
#include "replay/controls.h"
#include "replay/replay_file_list.h"
#include "replay/replay_mgr.h"
#include "replay/windows.h"
#include "res/wave.h"
#include "ui/ask_mode.h"
#include "ui/frame_window.h"
#include "ui/window_spec.h"

namespace {

class UISelectReplayDataWnd : public UIFrameWnd {
  static constexpr int kService = 1964, kCharacter = 1965, kMap = 1966, kRecordTime = 1967, kPlayTime = 1968,
                       kNoFile = 1969, kOtherServer = 1970;  // texts
  static constexpr int kExitX = 234, kButtonY = 286;
  using Lines = std::array<std::string, 5>;

  void OnCreate(int /*cx*/, int /*cy*/) override {
    m_list = MakeList<UIReplayListBox>(*this, 6, 127, 268, 141, kBtnOk, 240);
    MakeButton(*this, "btn_ok", kBtnOk, 189, kButtonY);
    MakeButton(*this, "btn_cancel", kBtnCancel, kOutOfSight.x, kOutOfSight.y);
    m_exitButton = MakeButton(*this, "login_interface\\btn_exit", kBtnExit, kExitX, kButtonY);
    MakeButton(*this, "replay_interface\\btn_selectserver", kBtnReplay, kOutOfSight.x, kOutOfSight.y);
    for (int y = 35; UIStaticText * &line : m_lines) {
      line = MakeReplayInfoLine(*this, 12, y, 268, 15);
      y += 15;
    }
    m_enterId = kBtnOk;
  }

  void OnDraw() override { DrawPicture(0, 0, "replay_interface\\win_replaycelect1"); }

  MsgArg OnMessage(const Message& message) override {
    switch (message.id) {
      case UM_ADDITEM:
        m_list->AddItem(TextFromMsgArg(message.a));
        return 0;
      case UM_ARROWUP:
      case UM_ARROWDOWN:
      case UM_SETCURSEL:
        PassTo(m_list, message);
        [[fallthrough]];
      case UM_SELCHANGED:
        ShowFacts();
        return 0;
      case UM_PLACESCROLLBAR:
        m_exitButton->Move(kExitX, kButtonY);
        return 0;
      default:
        return UIFrameWnd::OnMessage(message);
    }
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnOk) {
      Play();
    } else if (command.id == kBtnCancel || command.id == kBtnReplay) {
      CReplayMgr::GetInstance().SetState(CReplayMgr::kIdle);
      Close();
      AskMode(LM_REPLAY_SELECTED);
    } else if (command.id == kBtnExit && AskYesNo(GetMsgString(kTextReallyQuit))) {
      AskMode(MM_QUIT);
    }
  }

  bool HasChoice() const { return m_list->m_curSel >= 0 && m_list->m_curSel < m_list->GetCount(); }

  bool OpenChoice() const {
    CReplayFileList& files = CReplayFileList::GetInstance();
    files.Select(m_list->m_curSel);
    return files.OpenFile(CReplayFileList::kOpenSelected) == CReplayFileList::kDone;
  }

  void Play() {
    const CReplayFileList& files = CReplayFileList::GetInstance();
    if (!HasChoice()) return;
    ShowFacts();
    if (!OpenChoice()) return ShowNotice(files.ExplainOpenFailure(GetMsgString(kNoFile)));
    if (!files.IsOfOwnServer()) {
      CReplayMgr::GetInstance().CloseFile();
      return ShowNotice(GetMsgString(kOtherServer));
    }
    AskMode(LM_REPLAY_START);
    Close();
    PlayWave("버튼소리.wav");
  }

  Lines ReadFacts() const {
    constexpr const char* kServers[] = {"Primary", "Lumvek", "Local", "InstantEvent", "PVP", "PK"};
    if (!HasChoice()) return {};
    if (!OpenChoice()) return {"", GetMsgString(kNoFile)};
    CReplayMgr& replay = CReplayMgr::GetInstance();
    replay.CloseFile();
    const std::uint32_t server = replay.m_serverType, date = replay.m_dateWord, time = replay.m_timeWord;
    const std::uint32_t length = replay.GetTotalTimeHms();
    return {FormatMsg(kService, server < std::size(kServers) ? kServers[server] : "Data Error"),
            FormatMsg(kCharacter, replay.m_charName), FormatMsg(kMap, replay.m_mapName),
            FormatMsg(kRecordTime, date & 0xFFFF, date >> 16 & 0xFF, date >> 24, time >> 8 & 0xFF, time >> 16 & 0xFF,
                      time >> 24),
            FormatMsg(kPlayTime, length & 0xFFFF, length >> 16 & 0xFF, length >> 24)};
  }

  void ShowFacts() {
    const Lines facts = ReadFacts();
    for (std::size_t i = 0; i < facts.size(); ++i) m_lines[i]->SetText(facts[i]);
    Invalidate();
  }

  UIReplayListBox* m_list = nullptr;
  UIWindow* m_exitButton = nullptr;
  std::array<UIStaticText*, 5> m_lines{};
};

}  // namespace

void AddSelectReplayDataWnd() {
  AddWindowSpec({.id = kWndSelectReplayData,
                 .make = New<UISelectReplayDataWnd>,
                 .size = {280, 311},
                 .place = PlaceShifted(180, 80),
                 .flags = WindowSpec::kAlwaysNew | WindowSpec::kClosesItself});
}
