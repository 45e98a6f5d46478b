#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "app/modes/mode.h"
#include "login/login_records.h"
#include "platform/socket.h"
#include "temp_folder.h"
#include "ui/window_mgr.h"

// Stands in for the login mode: hands out characters and notes all that windows ask it, tell the player or send to the
// server. Messages of the client are their numbers here, so that a box reads "21|". Boxes are answered by their first
// button, or refused.
class LoginDesk {
 public:
  static void Run(const std::function<void(LoginDesk& desk)>& test);

  LoginDesk();
  CHARACTER_INFO& AddChar(int slot, const std::string& name);
  UIWindow& Open(int id);
  bool IsOpen(int id) const { return UIWindowMgr::GetInstance().GetWindow(id) != nullptr; }

  std::string TakeTold() { return std::exchange(m_told, {}); }
  std::string TakeAsked() { return std::exchange(m_asked, {}); }  // "message:value|"
  std::string TakeSent();  // packets as they left, in hexadecimal digits; the id first

  std::vector<CHARACTER_INFO> m_chars;
  MakeCharInfo m_makeCharInfo;
  bool m_refuses = false;
  std::function<void(UIWindow& box)> m_onBox;  // fills a box before it is answered

 private:
  class Mode;

  TempFolder m_folder;
  std::unique_ptr<platform::TcpListener> m_server;
  std::unique_ptr<platform::TcpSocket> m_peer;
  std::string m_told, m_asked;
};
