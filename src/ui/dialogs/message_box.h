#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "ui/dialogs/countdown_box.h"

class UIBarGraph2;

// A question or a notice. In return mode its answer goes to UIWindowMgr::m_modalResult.
class UIMessageBox : public UICountdownBox {
 public:
  enum Kind { kOk = 0, kOkCancel = 2, kCancel = 4 };  // others have no buttons

  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  using UIWindow::Create;
  void Create(std::string_view text, int kind, bool isFirstDefault, std::uint32_t timeout, std::string_view caption,
              int width, int height, int returnMode, std::string_view picture = {});

  std::string m_caption;
  int m_returnMode = 0;

 protected:
  void Answer(int id) override;

 private:
  void MakeButtons(int kind, bool isFirstDefault);
};

// A notice with a bar that shows how much of its time has gone.
class UIMessageBoxAutoreturn : public UICountdownBox {
 public:
  void OnProcess() override;
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  using UIWindow::Create;
  void Create(std::string_view text, std::uint32_t timeout);

  UIBarGraph2* m_bar = nullptr;
  int m_totalSeconds = 0;
};
