#pragma once

#include <string>

#include "ui/frame_window.h"
#include "ui/lists/server_list_box.h"
#include "ui/window_mgr.h"

// The list of the login's screens: account servers, character servers, zones. OK sends the login mode the message that
// UM_SETOKMSG has set, with the line; the line is selected again next time.
class UISelectServerWnd : public UIFrameWnd {
 public:
  static WindowSpec GetSpec();
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  UIServerListBox* m_listBox = nullptr;
  std::string m_regValueName;  // remembers the line on this machine
  int m_savedIndex = 0;
  int m_okMessage = 0;

 private:
  void RunCommand(int id);
  void Choose();
  void ReadSavedIndex();
  void SaveIndex(int index);
};
