#pragma once

// What windows and actors ask of the game mode by CMode::SendMsg.
enum ModeMessage : int {
  MM_CONNECTION_LOST = 1,
  MM_QUIT = 2,
  MM_GET_MAP_NAME = 9,
  MM_CONTACTNPC = 10,
  MM_END_DRAG = 18,
  MM_EMOTION = 31,
  MM_SCREENSHOT = 68,
  MM_REQ_OPENSTORE = 82,
  MM_ILLUSTRATION = 100,  // picture, position
  MM_SHAKE_VIEW = 122,
  MM_SHORTCUT_CHANGED = 253,
  MM_REQ_OPENBUYINGSTORE = 267,
};
