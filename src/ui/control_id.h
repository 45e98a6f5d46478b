#pragma once

// Ids of the controls that many windows share, or that others press from outside by UM_COMMAND. What only one window
// knows stands in its own file.
enum ControlId : int {
  kCmdMemberHp = 34,  // party list: account id, HP, greatest HP
  kNoControl = 139,   // also: close
  kBtnOk = 140,
  kBtnCancel = 141,
  kBtnYes = 143,
  kBtnNo = 144,
  kBtnClose = 157,
  kBtnMini = 158,
  kCheckBox = 169,
  kRadioButton = 171,
  kBtnNext = 174,
  kBtnExit = 177,
  kCmdRightClick = 182,  // on a place for a character
  kBtnFirstRaise = 195,  // and the skill's row
  kBtnBack = 202,
  kBtnCommands = 224,
  kCmdButtonTouched = 227,  // the mouse moves over a button of the basic information: whether it's lit
  kDropButton = 229,
  kBtnRead = 243,
  kBtnAutoRead = 244,
  kCmdLineDblClk = 303,  // chat history: the name

  // The basic information and its row of buttons open and close windows.
  kBtnStatus = 148,
  kBtnEscMenu = 149,
  kBtnItems = 150,
  kBtnEquip = 151,
  kBtnSkills = 152,
  kBtnFriends = 155,
  kBtnChatRoom = 170,
  kBtnWorldMap = 175,
  kBtnCloseAll = 178,
  kBtnCart = 203,
  kBtnDetailLevel = 226,
  kBtnQuests = 317,
  kBtnGuild = 329,
  kBtnEntryQueue = 332,
  kBtnRecord = 354,

  // Replays.
  kBtnReplay = 355,
  kBtnReplayPlay = 356,
  kBtnReplayPause = 357,
  kBtnReplayStop = 358,
  kBtnReplayEnd = 359,
  kBtnReplayFaster = 360,
  kBtnReplaySlower = 361,

  // Keys that act as buttons.
  kCmdMapTab = 148,
  kCmdSkillTab = 172,
  kCmdMapAlt = 175,

  // The minimap is told each place of a town: index, left, top on the screen.
  kCmdTownPlace = 408,
  kCmdTownPlaceBeyond = 410,
};
