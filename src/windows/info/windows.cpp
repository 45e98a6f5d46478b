#include "windows/info/windows.h"

void AddInfoWindows() {
  // A line a window, in the order of the alphabet.
  AddBasicInfoWnd();
  AddBookWnd();
  AddCardItemIllustWnd();
  AddEquipWnds();
  AddItemCollectionWnds();
  AddItemParamChangeDisplayWnd();
  AddMenuWnd();
  AddMonsterDisplayWnd();
  AddNoticeButtonWnds();
  AddNotifyItemObtainWnd();
  AddQuestDetailWnd();
  AddSkillDescribeWnd();
  AddStatusWnd();
}
