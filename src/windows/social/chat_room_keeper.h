#pragma once

#include "ui/signs/chat_room_title.h"

// What the server's word needs of the chat room's window (kWndChatRoom), which derives from this too.
struct ChatRoomKeeper {
  ChatRoomInfo m_room;  // as UM_SETINFO has last brought it
};
