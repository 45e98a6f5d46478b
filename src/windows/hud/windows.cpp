#include "windows/hud/windows.h"

#include "game/chat/chat_line.h"
#include "ui/window_mgr.h"

void AddHudWindows() {
  UIWindowMgr::GetInstance().m_runChatCommand = SubmitChatLine;
  // A line a window, in the order of the alphabet.
  AddBattleMsgOptionWnd();
  AddButtonsOfBasicWnd();
  AddMemorialDunWnd();
  AddMinimapZoomWnd();
  AddNavigationWnd();
  AddNewChatWnd();
  AddNewSkillListWnd();
  AddQvMapWnd();
  AddSeekPartyListWnd();
  AddSeekPartyMBWnd();
  AddSeekPartyWnd();
  AddShortCutWnd();
  AddSkillListWnd();
  AddStopWatchWnd();
  AddSubChatHisWnd();
}
