#pragma once

// What windows and packet handlers ask of the login mode, by CMode::SendMsg. Texts and records travel as pointers that
// hold for the call only; the result is 0 where nothing else is said.
enum LoginMsg : int {
  LM_COMMAND = 0,              // a LoginCommand
  LM_DISCONNECTED = 1,         // the server has gone: tells the player
  LM_GET_CHARINFO = 8,         // slot; gives its CHARACTER_INFO or null
  LM_MENU_SELECTED = 24,       // line of the characters' pop-up menu
  LM_RETURN_TO_LOGIN = 28,     // to the start of the login
  LM_GET_LAST_CHARINFO = 259,  // gives a CHARACTER_INFO or null
  LM_CONNECT_ACCOUNT = 10000,
  LM_SELECT_SERVER = 10003,  // index in the list of servers, -1 none
  LM_MAKE_CHAR = 10005,      // makes g_newCharInfo
  LM_CANCEL = 10006,         // leaves a list
  LM_SET_PASSWORD = 10007,   // text
  LM_SET_ACCOUNT_ID = 10008,
  LM_APPLY_SELECTED_CHAR = 10009,  // the client context becomes the character of g_selectedSlot
  LM_DISCONNECT = 10011,
  LM_SET_EMAIL = 10012,  // text that confirms a deletion
  LM_GET_EMAIL = 10013,
  LM_GET_CHAR_NAME = 10014,
  LM_SET_CHAR_NAME = 10015,
  LM_GET_MAKECHAR_INFO = 10016,    // gives a MakeCharInfo
  LM_SET_MAKECHAR_INFO = 10017,    // MakeCharInfo
  LM_AGREEMENT = 10018,            // 0, AgreementButton
  LM_SELECT_ACCOUNT_LIST = 10019,  // index
  LM_GET_BILLING_TEXT = 10020,     // a std::string to fill
  LM_CANCEL_WAIT = 10021,          // the wait took too long, or the player has had enough
  LM_SELECT_SUB_ACCOUNT = 10022,   // index
  LM_REPLAY_SELECTED = 10025,
  LM_REPLAY_LIST = 10026,
  LM_REPLAY_START = 10027,
  LM_SELECT_ZONE = 10028,  // index, -1 none
  LM_REPLAY_OPEN_FILE = 10032,
};

enum LoginCommand : int {
  kNewCharacter = 10001,
  kPlayCharacter = 10002,
  kBackToCharacters = 10004,
  kBackToServers = 10006,
  kDeleteCharacter = 10010,
};

enum LoginState : int {
  kStateWarning = 0,
  kStateAgreement = 1,
  kStateAccountList = 2,
  kStateLogin = 3,
  kStateAccountServer = 4,
  kStateCharServer = 5,
  kStateServerList = 6,
  kStateSelectChar = 7,
  kStateMakeChar = 8,
  kStateSendChoice = 9,
  kStateSendNewChar = 10,
  kStateSendDeletion = 11,
  kStateZoneServer = 12,
  kStateSubAccountList = 13,
  kStateMergedChars = 19,
  kStateReplayOpen = 25,
  kStateReplayReturn = 26,
  kStateReplayList = 27,
  kStateReplayStart = 28,
  kStateViewerList = 29,
  kStateZoneList = 30,
  kStateSendZone = 31,
  kStateViewerFile = 34,
};

enum AgreementButton : int { kDisagree = 157, kAgree = 174 };
