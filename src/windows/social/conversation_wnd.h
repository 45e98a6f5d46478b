#pragma once

#include <string>
#include <string_view>

#include "ui/chat_wnd.h"
#include "ui/frame_window.h"

class UIChatEditCtrl;
class UIChatHisBox2;

// What whisper windows and the chat room share: a history over an input line, in a frame that grows in steps.
class ConversationWnd : public UIFrameWnd, public ChatLogKeeper {
 public:
  void SaveReportLog() override;

 protected:
  void MakeConversation(int historyWidth);
  MsgArg OnMessage(const Message& message) override;
  void OnTakeLayout(const WndInfo& info) override;

  static bool RefuseForeignLetters(std::string_view line);  // and tell the player, where the service has that rule
  static void WhisperLine(const std::string& name, std::string_view line);

  UIChatEditCtrl* m_inputEdit = nullptr;
  UIChatHisBox2* m_historyBox = nullptr;
};
