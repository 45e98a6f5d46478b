#include "windows/quests/entry_queue_stand_by_wnd.h"

#include "app/messages.h"
#include "quest/entry_queue_mgr.h"
#include "ui/make_controls.h"
#include "ui/text/text_viewer.h"
#include "ui/window_spec.h"
#include "windows/quests/windows.h"

void UIEntryQueueStandByWnd::OnCreate(int /*cx*/, int /*cy*/) {
  MakeSysButton();
  m_viewer = MakeTextViewer(*this, 10, 22, 260, 65);
  MakeButton(*this, "cancel_waiting", kBtnWithdraw, 159, 96);
  MakeButton(*this, "btn_close", kBtnDone, 234, 96);
}

void UIEntryQueueStandByWnd::OnDraw() {
  constexpr int kTitle = 2135;
  DrawBody(DrawTitleBar(true, GetMsgString(kTitle)));
}

void UIEntryQueueStandByWnd::SetInfo(std::string_view name, int playersNeeded, int position) {
  constexpr int kName = 2136, kPlayers = 2137, kPosition = 2138, kLineLength = 38;
  m_battleName = name;
  m_playersNeeded = playersNeeded;
  m_position = position;
  m_viewer->ClearItems();
  m_viewer->AddText(FormatMsg(kName, m_battleName), kLineLength);
  m_viewer->AddText(FormatMsg(kPlayers, m_playersNeeded), kLineLength);
  m_viewer->AddText(FormatMsg(kPosition, m_position), kLineLength);
}

void UIEntryQueueStandByWnd::OnCommand(const Command& command) {
  RecordCommand(command);
  if (command.id == kBtnWithdraw) CEntryQueueMgr::GetInstance()->RequestCancel();  // the answer closes the window
  if (command.id == kBtnDone) Close();
}

void AddEntryQueueStandByWnd() {
  AddWindowSpec({.id = kWndEntryQueueStandBy, .make = New<UIEntryQueueStandByWnd>, .place = PlaceShifted(185, 180)});
}
