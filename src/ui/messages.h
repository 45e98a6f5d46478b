#pragma once

// What windows say to each other by UIWindow::SendMsg. Values that a message doesn't use are 0; texts and records
// travel as pointers that hold for the call only.
enum UIMessage : int {
  UM_ENTER = 0,
  UM_ESCAPE = 1,
  UM_CLICKVALUE = 2,
  UM_COMMAND = 6,  // control id, value
  UM_VSCROLL = 7,  // lines; the result tells how many were moved
  UM_HSCROLL = 8,
  UM_PAGEUP = 9,
  UM_PAGEDOWN = 10,
  UM_PAGELEFT = 11,
  UM_PAGERIGHT = 12,
  UM_SETSTATE = 13,
  UM_RESIZE = 14,  // edge or corner, width, height
  UM_SETPROGRESS = 17,
  UM_ARROWUP = 18,
  UM_ARROWDOWN = 19,
  UM_ARROWLEFT = 20,
  UM_ARROWRIGHT = 21,
  UM_TABCHANGED = 22,
  UM_REFRESHITEM = 23,
  UM_SHOWITEMINFO = 24,  // ITEM_INFO
  UM_SETNAID = 28,
  UM_ADDTEXT = 29,      // text, bytes a line
  UM_ADDITEM = 31,      // text, colour
  UM_SETINFO = 34,      // a record, as the receiver defines it: a window's layout for one
  UM_ADDCHATLINE = 37,  // text, colour
  UM_COMBOBOX_SELECTED = 39,
  UM_SETCURSEL = 40,
  UM_IMGMENU_SELECTED = 48,
  UM_RIGHTCLICK = 49,
  UM_MSGBOX_TEXT = 57,
  UM_REFRESH = 60,
  UM_SHOWSKILLINFO = 61,
  UM_SHOWLINK = 62,
  UM_IME_CANDIDATES = 65,
  UM_IME_COMPOSITION = 66,
  UM_MSGBOX_FORMAT = 67,
  UM_SETOKMSG = 80,
  UM_SETOWNERID = 83,
  UM_LAYOUT = 88,
  UM_TV_DBLCLK = 97,
  UM_BTNCLICK = 98,
  UM_BTNRCLICK = 99,
  UM_BMPBTNCLICK = 100,
  UM_BMPBTNRCLICK = 101,
  UM_SETID = 102,
  UM_IMGMENU_MARK = 105,
  UM_IMGMENU_DISABLE = 106,
  UM_TV_BEGINDRAG = 107,
  UM_TV_DRAGOVER = 108,
  UM_TV_DROP = 109,
  UM_TV_RENAME = 110,
  UM_ADDCHATLINE2 = 115,
  UM_PAINTBACK = 116,
  UM_TABDRAG = 117,
  UM_SETWNDSTATE = 123,  // bytes, count
  UM_ITEMDBLCLK = 124,
  UM_REPLAY_SEEK = 125,
  UM_KEYDOWN = 256,  // key, key data; 3 keeps the key from the edit line
};

// What UIWindowMgr::SendMsg is asked for.
enum UIMgrMessage : int {
  kChatLine = 1,  // text, colour
  kChatPush = 2,
  kShowChat = 3,
  kLoadingProgress = 4,
  kChatRoomLine = 5,
  kSaveChatLog = 6,
  kSaveChatRoomLog = 7,
  kOpenCandidates = 8,
  kChangeCandidates = 9,
  kCloseCandidates = 10,
  kOpenWhisper = 14,  // name, tag
  kReportChatRoom = 18,
  kChatLine2 = 19,
};
