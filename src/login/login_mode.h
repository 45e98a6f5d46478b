#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "app/message_names.h"
#include "app/modes/mode.h"
#include "login/login_messages.h"
#include "login/login_records.h"

// The way in: from the first screen over the account server and the character server to a zone server. The game mode
// takes over when a zone has let the character in, and comes back here for another one.
//   login_states      what each state does when it begins      account_replies     what the account server says
//   login_messages    what windows ask                         character_replies   what the character server says
//   login_requests    what the servers are asked               second_password_replies   ... about its keypads
class CLoginMode : public CMode {
 public:
  static constexpr std::size_t kMostChars = 42;

  // The state in which the next login mode begins.
  static inline int s_startState = kStateLogin;

  static std::string GetBackground();  // the wallpaper that the operator has chosen; empty: none

  CLoginMode();
  ~CLoginMode() override;
  int OnRun() override;
  void OnInit(const std::string& name) override;
  void OnExit() override;
  void OnUpdate() override;
  void OnStep(int withPoll) override;
  MsgArg SendMsg(int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  void OnChangeState(int state) override;

  void GoTo(LoginState state);  // at the next frame without a box; a return to the login is final
  void SetWallpaper(std::string_view name);
  bool Connect(const SERVER_ADDR& server);  // tells the player when it can't be done
  void Disconnect();
  void ReturnToLogin();                           // without a connection
  void GiveUp(int message = kTextConnectFailed);  // the same, and tells the player when no other box is open
  void EndProgram(const std::string& message);    // once the player has read it
  void ShowWait(int message);                     // a window with a button that gives up

  // Adds an entry for the character that was clicked with the right button: '-' it may move, '.' it may move here, '/'
  // it may be renamed. True when the menu stands.
  bool ShowCharMenu(char entry, bool isAppended);
  CHARACTER_INFO* FindChar(int slot);
  void SetChars(const std::vector<CHARACTER_INFO>& chars);
  void SetSex(int sex);  // of the account; some names of jobs depend on it
  void SetJobNamesBySex();

  // The account servers of the client information. False when the player is not to choose.
  bool LoadAccountList();
  bool LoadSubAccountList(int index);

  // ---- Requests ----
  void SendLogin();
  void SendTicketLogin();
  void SendDigestLogin(std::string_view key);
  void SendMachineLogin();
  void SendDeletion();
  bool SendLogDatagram() const;

  MakeCharInfo m_makeCharInfo;
  std::string m_newCharName, m_emailAddress;
  std::string m_accountId, m_password;  // as typed
  int m_selectedServer = -1;
  std::uint32_t m_stateStartTime = 0;
  std::vector<ServerEntry> m_serverList;
  std::vector<CHARACTER_INFO> m_charList;  // windows keep pointers into it
  std::string m_wallpaperName;
  struct BillingInfo {
    std::uint32_t code = 0, first = 0, second = 0;  // the values in seconds
  };
  BillingInfo m_billingInfo;
  std::uint32_t m_nextKeepAliveTime;
  int m_secondPwdFailCount = 0;
  std::vector<int> m_charMenuEntries;
  std::vector<ACCOUNT_LIST_ENTRY> m_accountList, m_subAccountList;
  int m_accountListIndex = -1, m_subAccountIndex = -1;
  std::string m_logText;
  std::vector<ZONE_ENTRY> m_zoneList;
  bool m_isEnding = false;            // the player reads the last message
  bool m_isAccountIdAwaited = false;  // the character server begins with four bytes that are no packet

 private:
  void ProcessPackets();
  void SendKeepAlive();
  void CheckTimeOut();
  void HideWait();
  void TellWhyGivenUp();
  void RunFrame(bool withBuildMark);
  void Draw(bool withBuildMark);
  std::string GetBillingText() const;
  void RunCommand(int command);
  void RunCharMenu(MsgArg line);
  void CancelList();
  void SelectServer(int index);
  void ApplySelectedChar();
  void SelectAccountList(int index);

  int m_savedLanguageFlag;
  int m_untoldReason = 0;  // message
};
