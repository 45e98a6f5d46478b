#include "windows/companions/windows.h"

void AddCompanionWindows() {
  // A line a window, in the order of the alphabet.
  AddHomunInfoWnd();
  AddMerInfoWnd();
  AddMonsterInfoWnd();
  AddPetInfoWnd();
  AddSlotMachineWnds();
}
