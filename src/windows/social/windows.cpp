#include "windows/social/windows.h"

void AddSocialWindows() {
  // A line a window, in the order of the alphabet.
  AddAcceptWnds();
  AddChatRoomForms();
  AddChatRoomWnd();
  AddFriendOptionWnd();
  AddMessengerGroupWnd();
  AddPartyWnds();
  AddProhibitListWnd();
  AddWhisperWnd();
}
