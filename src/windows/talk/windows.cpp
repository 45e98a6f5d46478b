#include "windows/talk/windows.h"

void AddTalkWindows() {
  // A line a window, in the order of the alphabet.
  AddAutoMessageWnd();
  AddChoiceListWnds();
  AddChooseSellBuyWnd();
  AddChooseWarpWnd();
  AddChooseWnd();
  AddGroundTextWnds();
  AddNpcEditDialogWnds();
  AddSayDialogWnd();
  AddSelectCartWnd();
  AddSkillNameChangeWnd();
}
