#include "login/login_desk.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "app/messages.h"
#include "data/client_context.h"
#include "login/login_messages.h"
#include "login/windows/windows.h"
#include "net/connection.h"
#include "platform/files.h"
#include "ui/dialogs/message_box.h"
#include "ui/frame_window.h"
#include "ui/text/text_viewer.h"

class LoginDesk::Mode : public CMode {
 public:
  Mode(LoginDesk& desk, const std::function<void(LoginDesk&)>& test) : m_desk(desk), m_test(test) {}

  int OnRun() override {
    m_test(m_desk);
    CModeController::GetInstance().m_isRunning = 0;
    return 0;
  }

  void OnUpdate() override {  // a box waits
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    UIWindow& box = *windows.m_modalWnd;
    if (const auto* notice = dynamic_cast<UIMessageBox*>(&box)) m_desk.m_told += notice->m_viewer->GetAllText() + '|';
    if (m_desk.m_onBox) m_desk.m_onBox(box);
    if (m_desk.m_refuses) {
      windows.m_modalResult = kBtnNo;
    } else {
      box.SendMsg(nullptr, UM_ENTER);
    }
  }

  MsgArg SendMsg(int message, MsgArg a, MsgArg /*b*/, MsgArg /*c*/, MsgArg /*d*/) override {
    switch (message) {
      case LM_GET_CHARINFO:
        for (const CHARACTER_INFO& character : m_desk.m_chars) {
          if (character.slot == a) return ToMsgArg(&character);
        }
        return 0;
      case LM_GET_MAKECHAR_INFO:
        return ToMsgArg(&m_desk.m_makeCharInfo);
      case LM_SET_MAKECHAR_INFO:
        m_desk.m_makeCharInfo = *FromMsgArg<const MakeCharInfo>(a);
        return 0;
      case LM_SET_CHAR_NAME:
      case LM_SET_EMAIL:
      case LM_SET_PASSWORD:
      case LM_SET_ACCOUNT_ID:
        m_desk.m_asked += std::to_string(message) + ':' + FromMsgArg<const char>(a) + '|';
        return 0;
      default:
        m_desk.m_asked += std::to_string(message) + ':' + std::to_string(a) + '|';
        return 0;
    }
  }

 private:
  LoginDesk& m_desk;
  const std::function<void(LoginDesk&)>& m_test;
};

LoginDesk::LoginDesk() {
  m_chars.reserve(42);  // windows keep pointers
  platform::MakeFolder("data");
  std::string messages;
  for (int i = 0; i < kMessageCount; ++i) messages += std::to_string(i) + "#\r\n";
  platform::WriteFile("data\\msgStringTable.txt", messages);
  LoadMsgStringTable();

  m_server = platform::TcpListener::Open("127.0.0.1", 0);
  CQrvConnection& connection = CQrvConnection::GetInstance();
  connection.Connect({"127.0.0.1", m_server->GetPort()});
  while (!m_peer) m_peer = m_server->Accept();
}

void LoginDesk::Run(const std::function<void(LoginDesk& desk)>& test) {
  LoginDesk desk;
  AddLoginWindows();
  CModeController& modes = CModeController::GetInstance();
  modes.m_isRunning = 1;
  modes.SetMaker(kGameMode, [&] { return std::make_unique<Mode>(desk, test); });
  modes.Run(kGameMode, "");
  UIWindowMgr::GetInstance().RemoveAllWindows();
  CQrvConnection::GetInstance().Disconnect();
}

CHARACTER_INFO& LoginDesk::AddChar(int slot, const std::string& name) {
  CHARACTER_INFO& character = m_chars.emplace_back();
  character.charId = 0xC0 + slot;
  character.slot = static_cast<std::uint8_t>(slot);
  character.name = name;
  CClientContext::GetInstance().m_charSelectData.charCount = static_cast<int>(m_chars.size());
  return character;
}

UIWindow& LoginDesk::Open(int id) { return *UIWindowMgr::GetInstance().MakeWindow(id); }

// A mark of one byte behind the packets tells when all have come.
std::string LoginDesk::TakeSent() {
  constexpr std::uint8_t kEnd = 0xEE;
  CQrvConnection& connection = CQrvConnection::GetInstance();
  connection.Send(1, &kEnd);
  Bytes sent;
  while (sent.empty() || sent.back() != kEnd) {
    connection.Poll();
    std::uint8_t bytes[256];
    const int count = m_peer->Receive(bytes, sizeof(bytes));
    if (count > 0) sent.insert(sent.end(), bytes, bytes + count);
    std::this_thread::sleep_for(std::chrono::microseconds(100));
  }
  std::string text;
  for (std::size_t i = 0; i + 1 < sent.size(); ++i) {
    char digits[3];
    std::snprintf(digits, sizeof(digits), "%02X", sent[i]);
    text += digits;
  }
  return text;
}
