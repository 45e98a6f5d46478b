#pragma once

#include <string>

#include "ui/window.h"

class UIStaticText;

struct ChatRoomInfo {
  enum Type { kLocked = 0, kOpen = 1, kEvent = 3 };
  std::string title, password;
  int type = kOpen, memberCount = 0, memberLimit = 0;
  int roomId = 0;
};

// The board over whoever has opened a chat room. A double click goes in.
class UIChatRoomTitle : public UIWindow {
 public:
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  void OnSetCursor(int x, int y) override;
  void OnLBtnDblClk(int x, int y) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  UIStaticText* m_label = nullptr;
  ChatRoomInfo m_room;
  int m_fontStyle = 0;
};
