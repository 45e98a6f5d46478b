#pragma once

// Hands the rows of this folder's windows to the window manager.
void AddSocialWindows();

// Each stands beside its window.
void AddAcceptWnds();
void AddChatRoomForms();
void AddChatRoomWnd();
void AddFriendOptionWnd();
void AddMessengerGroupWnd();
void AddPartyWnds();
void AddProhibitListWnd();
void AddWhisperWnd();
