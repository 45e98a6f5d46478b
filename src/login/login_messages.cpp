// What windows ask of the login mode.
#include <algorithm>

#include "app/client_info.h"
#include "app/language/language.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "login/login_boxes.h"
#include "login/login_mode.h"
#include "login/replay_viewer.h"
#include "replay/replay_mgr.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kServerClosed = 764, kNoBilling = 100;  // messages
constexpr std::size_t kNameLength = 63, kEmailLength = 127;

// Texts that windows hand over fit the login's fields.
std::string TakeText(MsgArg text, std::size_t length) {
  const auto* characters = FromMsgArg<const char>(text);
  return std::string(characters ? characters : "").substr(0, length);
}

std::string FormatTime(int message, std::uint32_t seconds) {
  return FormatMsg(message, seconds / 3600, seconds / 60 % 60, seconds % 60);
}

}  // namespace

MsgArg CLoginMode::SendMsg(int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  CClientContext& context = CClientContext::GetInstance();
  switch (message) {
    case LM_COMMAND:
      RunCommand(static_cast<int>(a));
      return 0;
    case LM_DISCONNECTED:
      GiveUp(kTextConnectionLost);
      return 0;
    case LM_GET_CHARINFO:
      return ToMsgArg(FindChar(static_cast<int>(a)));
    case LM_MENU_SELECTED:
      RunCharMenu(a);
      return 0;
    case LM_RETURN_TO_LOGIN:
      m_isAccountIdAwaited = false;
      GoTo(kStateLogin);
      return 0;
    case LM_GET_LAST_CHARINFO:
      return m_charList.empty() ? 0 : ToMsgArg(&m_charList.back());
    case LM_CONNECT_ACCOUNT:
      GoTo(kStateAccountServer);
      return 0;
    case LM_SELECT_SERVER:
      SelectServer(static_cast<int>(a));
      return 0;
    case LM_MAKE_CHAR:
      GoTo(kStateSendNewChar);
      return 0;
    case LM_CANCEL:
      CancelList();
      return 0;
    case LM_SET_PASSWORD:
      m_password = TakeText(a, kNameLength);
      return 0;
    case LM_SET_ACCOUNT_ID:
      m_accountId = context.m_accountName = TakeText(a, kNameLength);
      return 0;
    case LM_APPLY_SELECTED_CHAR:
      ApplySelectedChar();
      return 0;
    case LM_DISCONNECT:
      ReturnToLogin();
      return 0;
    case LM_SET_EMAIL:
      UIWindowMgr::GetInstance().InvalidateAllWindows();
      m_emailAddress = TakeText(a, kEmailLength);
      return 0;
    case LM_GET_EMAIL:
      return ToMsgArg(m_emailAddress.c_str());
    case LM_GET_CHAR_NAME:
      return ToMsgArg(m_newCharName.c_str());
    case LM_SET_CHAR_NAME:
      m_newCharName = TakeText(a, kNameLength);
      return 0;
    case LM_GET_MAKECHAR_INFO:
      return ToMsgArg(&m_makeCharInfo);
    case LM_SET_MAKECHAR_INFO:
      if (a) m_makeCharInfo = *FromMsgArg<const MakeCharInfo>(a);
      return 0;
    case LM_AGREEMENT:
      if (b == kDisagree) return SendMsg(MM_QUIT);
      GoTo(kStateAccountList);
      return 0;
    case LM_SELECT_ACCOUNT_LIST:
      SelectAccountList(static_cast<int>(a));
      return 0;
    case LM_GET_BILLING_TEXT:
      if (a) *FromMsgArg<std::string>(a) = GetBillingText();
      return 0;
    case LM_CANCEL_WAIT:
      GiveUp();
      return 0;
    case LM_SELECT_SUB_ACCOUNT:
      m_subAccountIndex = static_cast<int>(a);
      m_subAccountList.clear();
      SelectSubConnection(m_accountListIndex, m_subAccountIndex);
      GoTo(kStateLogin);
      return 0;
    case LM_SELECT_ZONE:
      if (a < 0 || a >= static_cast<MsgArg>(m_zoneList.size())) return 0;
      m_zoneList = {m_zoneList[a]};
      GoTo(kStateSendZone);
      return 0;
    case LM_REPLAY_SELECTED:
      LeaveReplayViewer(*this);
      return 0;
    case LM_REPLAY_LIST:
      EnterReplayViewer(*this);
      return 0;
    case LM_REPLAY_START:
      SetSex(CReplayMgr::GetInstance().m_sex);
      GoTo(kStateReplayStart);
      return 0;
    case LM_REPLAY_OPEN_FILE:
      OpenGivenReplay(*this);
      return 0;
    default:
      return CMode::SendMsg(message, a, b, c, d);
  }
}

void CLoginMode::RunCommand(int command) {
  constexpr std::pair<int, LoginState> kStates[] = {{kNewCharacter, kStateMakeChar},
                                                    {kPlayCharacter, kStateSendChoice},
                                                    {kBackToCharacters, kStateSelectChar},
                                                    {kDeleteCharacter, kStateSendDeletion}};
  for (const auto& [id, state] : kStates) {
    if (id == command) GoTo(state);
  }
  if (command != kBackToServers || m_state != kStateSelectChar) return;
  UIWindowMgr::GetInstance().RemoveAllWindows();
  Disconnect();
  GoTo(kStateServerList);
}

// The lists of account servers come back: there is no other way on.
void CLoginMode::CancelList() {
  if (m_state == kStateServerList || m_state == kStateReplayList) ReturnToLogin();
  if (m_state == kStateZoneList) GoTo(kStateSelectChar);
  if (m_state == kStateAccountList || m_state == kStateSubAccountList) GoTo(kStateAccountList);
}

void CLoginMode::SelectServer(int index) {
  m_selectedServer = index;
  if (index < 0 || index >= static_cast<int>(m_serverList.size())) return;
  const ServerEntry& server = m_serverList[index];
  if (server.state == ServerEntry::kClosed) {
    GoTo(kStateServerList);
    ShowNotice(GetMsgString(kServerClosed));
    return;
  }
  CClientContext& context = CClientContext::GetInstance();
  context.m_serverName = context.m_fileServerName = server.name;
  context.m_exchangeMoney = 0;
  g_charServer = {server.ip, server.port};
  GoTo(kStateCharServer);
}

// One service shows its texts in either of two languages, as the chosen server has it.
void CLoginMode::SelectAccountList(int index) {
  m_accountListIndex = index;
  m_subAccountList.clear();
  SelectConnection(index);
  if (g_serviceType == kServiceUae) {
    g_isRightToLeft = index == 1;
    if (g_isRightToLeft) {
      GetLanguage()->SetUserLanguage(1, "uae\\");
    } else {
      GetLanguage()->SetUserLanguage(9, "english\\");
    }
    CClientContext::GetInstance().ReloadTextTables();
  }
  GoTo(g_serviceType == kServiceThai ? kStateSubAccountList : kStateLogin);
}

std::string CLoginMode::GetBillingText() const {
  const auto [code, first, second] = m_billingInfo;
  switch (code) {
    case 100:
      return FormatMsg(kTextPaidByDay, first / 60);
    case 200:
      return FormatTime(kTextTimeLeft, first);
    case 400:
      return FormatTime(kTextMayPlayAnother, second - first);
    case 500:
      return first == 0 ? FormatTime(kTextSecondTicketLeft, second) : FormatTime(kTextFirstTicketLeft, first);
    case 300:
      return GetMsgString(kTextMayPlayNow);
    case 600:
    case 700:
    case 800:
      return GetMsgString(kTextTicketChecked + (code - 600) / 100);
    default:
      return GetMsgString(kNoBilling);
  }
}
