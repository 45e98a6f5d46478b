#include "windows/guild/windows.h"

void AddGuildWindows() {
  AddGuildBanishedMemberWnd();
  AddGuildHelperWnds();
  AddGuildInfoManageWnd();
  AddGuildMemberManageWnd();
  AddGuildNoticeWnd();
  AddGuildPositionManageWnd();
  AddGuildReasonWnds();
  AddGuildSkillWnd();
  AddGuildTotalInfoWnd();
  AddGuildWnd();
}
