// What each state of the login does when it begins.
#include <algorithm>
#include <functional>

#include "app/client_info.h"
#include "app/messages.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "data/party_booking_list.h"
#include "game/game_mode.h"
#include "login/login_mode.h"
#include "login/replay_viewer.h"
#include "login/server_line.h"
#include "login/shorthands.h"
#include "login/windows/second_password_input_wnd.h"
#include "login/windows/select_server_wnd.h"
#include "login/zone_entry.h"
#include "net/connection.h"
#include "net/packet_builder.h"
#include "net/packet_id_scrambler.h"
#include "render/renderer.h"
#include "replay/replay_mgr.h"
#include "ui/window_mgr.h"

namespace {

std::string GetWarningPicture() { return "유저인터페이스\\login_interface\\warning.bmp"; }
std::string GetViewerPicture() { return "유저인터페이스\\login_interface\\warning2.bmp"; }
constexpr int kCreating = 123, kDeleting = 124;  // messages

// ---- Before the login ----

bool AskAgreement(CLoginMode&) {
  Windows().Tell(kWndNoticeConfirm, UM_SETOKMSG, LM_AGREEMENT);
  return true;
}

// The warning's picture stays behind the licence.
bool ShowLicence(CLoginMode& mode) {
  mode.SetWallpaper(mode.m_wallpaperName);
  mode.m_wallpaperName = CLoginMode::GetBackground();
  UIWindow* window = Windows().GetWindow(kWndSayDialog);
  if (!window) return false;
  window->Resize(400, 300);
  window->Move(CenterOnScreenX(120), (Windows().m_screenHeight - 480) / 2 + 90);
  window->SendMsg(nullptr, UM_ADDBUTTON, kDisagree, ToMsgArg("btn_disagree"));
  window->SendMsg(nullptr, UM_ADDBUTTON, kAgree, ToMsgArg("btn_agree"));
  const int lineLength = g_serviceType == kServiceIndonesia ? 53 : 58;
  window->SendMsg(nullptr, UM_SAY, ToMsgArg(GetEulaText().c_str()), 0, lineLength);
  window->SendMsg(nullptr, UM_SETOKMSG, LM_AGREEMENT);
  return true;
}

// ---- Lists ----

template <class Entry>
void ShowList(const std::vector<Entry>& entries, LoginMsg okMessage, const char* valueName,
              const std::function<std::string(const Entry&)>& getLine,
              const std::function<std::string(const Entry&)>& getTip = {}) {
  auto* window = dynamic_cast<UISelectServerWnd*>(Windows().MakeWindow(kWndSelectServer));
  if (!window) return;
  window->SendMsg(nullptr, UM_SETOKMSG, okMessage, ToMsgArg(valueName));
  for (const Entry& entry : entries) {
    window->m_listBox->AddItem(getLine(entry));
    if (getTip) window->m_listBox->m_tips.push_back(getTip(entry));
  }
  window->SendMsg(nullptr, UM_SETCURSEL);
  window->SendMsg(nullptr, UM_PLACESCROLLBAR);
}

void ShowAccountList(const std::vector<ACCOUNT_LIST_ENTRY>& entries, LoginMsg okMessage) {
  ShowList<ACCOUNT_LIST_ENTRY>(
      entries, okMessage, "NUMACCOUNT", [](const auto& entry) { return entry.m_display; },
      [](const auto& entry) { return entry.m_balloon; });
}

bool ShowAccounts(CLoginMode& mode) {
  if (!mode.LoadAccountList()) {
    mode.SendMsg(LM_RETURN_TO_LOGIN);
    return false;
  }
  ShowAccountList(mode.m_accountList, LM_SELECT_ACCOUNT_LIST);
  return true;
}

bool ShowSubAccounts(CLoginMode& mode) {
  if (!mode.LoadSubAccountList(mode.m_accountListIndex)) {
    mode.SendMsg(LM_RETURN_TO_LOGIN);
    return false;
  }
  ShowAccountList(mode.m_subAccountList, LM_SELECT_SUB_ACCOUNT);
  return true;
}

bool ShowServers(CLoginMode& mode) {
  CReplayMgr::GetInstance().SetState(CReplayMgr::kIdle);
  ShowList<ServerEntry>(mode.m_serverList, LM_SELECT_SERVER, "NUMSERVER", GetServerLine);
  return true;
}

bool ShowZones(CLoginMode& mode) {
  ShowList<ZONE_ENTRY>(mode.m_zoneList, LM_SELECT_ZONE, "NUMZONE", [](const ZONE_ENTRY& zone) {
    return Context().GetMapDisplayName(CClientContext::GetRswName(zone.mapName));
  });
  return true;
}

// ---- Servers ----

// The launcher's ticket starts the one login of a run. Where the service knows no tickets, it stands for the name and
// the password that nobody has typed.
bool BeginLogin(CLoginMode& mode) {
  CClientContext::Ticket& ticket = Context().m_ticket;
  if (!ticket.isGiven) {
    CModeController::GetInstance().Quit();
    return false;
  }
  ticket.isGiven = false;
  if (mode.m_accountId.empty()) {
    mode.SendMsg(LM_SET_ACCOUNT_ID, ToMsgArg(ticket.name.c_str()));
    mode.SendMsg(LM_SET_PASSWORD, ToMsgArg(ticket.text.c_str()));
  }
  mode.GoTo(kStateAccountServer);
  return true;
}

void MixPacketIds(std::uint32_t state, std::uint32_t multiplier, std::uint32_t increment) {
  if (CPacketIdScrambler* scrambler = CPacketIdScrambler::GetInstance()) scrambler->Seed(state, multiplier, increment);
}

bool EnterAccountServer(CLoginMode& mode) {
  const ClientInfo& info = GetClientInfo();
  if (!mode.Connect({info.address, static_cast<std::uint16_t>(std::atoi(info.port.c_str()))})) return false;
  MixPacketIds(0, 0, 0);
  if (info.passwordEncrypt || info.passwordEncrypt2) return PacketBuilder(PACKET_CA_KEY_REQ).Send();
  mode.SendLogin();
  return true;
}

bool EnterCharServer(CLoginMode& mode) {
  mode.Disconnect();
  if (!mode.Connect(g_charServer)) return false;
  MixPacketIds(0, 0, 0);
  CPartyBookingList::GetInstance().Reset();
  CClientContext& context = Context();
  context.m_charSelectData.secondPassword.mode = CharSelectData::kNoPassword;  // until this server asks for one
  PacketBuilder(PACKET_CH_ENTER)
      .U32(context.m_accountId)
      .U32(context.m_loginId1)
      .U32(context.m_loginId2)
      .U16(0)
      .U8(static_cast<std::uint8_t>(context.m_sex))
      .Send();
  mode.m_isAccountIdAwaited = true;
  return true;
}

bool EnterZoneServer(CLoginMode& mode) {
  CClientContext& context = Context();
  context.m_memorialDungeon.isWndShown = 0;
  if (!mode.Connect(g_zoneServer)) return false;
  RequestZoneEntry();
  return true;
}

// ---- Characters ----

// The character that was played before leaves nothing behind.
void ForgetMap() {
  CClientContext& context = Context();
  context.SetAmmoIndex(0);
  context.ClearQuestList();
  // The server says nothing of what a character hasn't got.
  context.ClearPartyList();
  context.m_partyLoss = {};
  context.ClearFriendList();
  for (auto* skills : {&context.m_skillList, &context.m_guildSkillList, &context.m_homunSkillList,
                       &context.m_merSkillList, &context.m_addedSkillList}) {
    skills->clear();
  }
  context.m_petId = context.m_petClass = context.m_petEggIndex = -1;
  context.m_cartState = 0;
  context.m_memorialDungeon.name.clear();
  context.m_memorialDungeon.state = context.m_memorialDungeon.isWndShown = 0;
  context.ResetMapEnterState();
  context.m_statusIconList.clear();
  context.m_skillDelayList.clear();
  context.m_isTimerShown = context.m_isBookingWndShown = 0;
  context.m_equipOpen = context.m_isPartyInviteRefused = context.m_canAdopt = 0;
  context.m_firstPlaceTime = 0;
  g_following = {};

  context.m_jobOverride.fill(-1);
  context.m_fourthCompanionId = -1;
  context.m_battleSide = 0;
  context.m_partyOptions = {};
  context.m_autoReply = 0;
  context.m_autoReplyText.clear();
  context.m_shopTitle.clear();
  context.m_mailList.clear();
  g_screenWaveCount = 0;
}

// The keypad of the second password that the server's last word asks for, and the buttons pressed on it at once.
void OpenKeypad() {
  struct Keypad {
    int mode, isCreating;
    WindowId window;
    bool isChanging, isOkPressed;
  };
  constexpr Keypad kKeypads[] = {{CharSelectData::kMustEnterPassword, 0, kWndSecondPasswordInput, false, false},
                                 {CharSelectData::kMustChangePassword, 0, kWndSecondPasswordInput, true, false},
                                 {CharSelectData::kMustMakePassword, 1, kWndSecondPasswordEdit, true, true},
                                 {CharSelectData::kMustMakePasswordAgain, 1, kWndSecondPasswordEdit, false, false}};
  auto& password = Context().m_charSelectData.secondPassword;
  const auto keypad = std::ranges::find(kKeypads, password.mode, &Keypad::mode);
  if (keypad == std::end(kKeypads)) return;
  password.isCreating = keypad->isCreating;
  Windows().MakeWindow(keypad->window);
  if (keypad->isChanging) Windows().Tell(keypad->window, UM_COMMAND, UISecondPasswordInputWnd::kChange);
  if (keypad->isOkPressed) Windows().Tell(keypad->window, UM_COMMAND, kBtnOk, 1);
}

bool ShowChars(CLoginMode&) {
  ForgetMap();
  OpenKeypad();
  return true;
}

bool ShowMergedChars(CLoginMode&) {
  ForgetMap();
  return true;
}

bool SendChoice(CLoginMode&) { return PacketBuilder(PACKET_CH_SELECT_CHAR).U8(g_selectedSlot).Send(); }

bool SendNewChar(CLoginMode&) {
  return PacketBuilder(PACKET_CH_MAKE_CHAR)
      .Text(g_newCharInfo.name, 24)
      .U8(g_selectedSlot)
      .U16(g_newCharInfo.headPalette)
      .U16(g_newCharInfo.head)
      .Send();
}

bool SendDeletion(CLoginMode& mode) {
  mode.SendDeletion();
  return true;
}

bool SendZone(CLoginMode& mode) {
  if (mode.m_zoneList.empty()) return false;
  return PacketBuilder(PACKET_CH_SELECT_ZONE)
      .U8(g_selectedSlot)
      .U8(static_cast<std::uint8_t>(mode.m_zoneList[0].index))
      .Send();
}

struct Entry {
  LoginState state;
  WindowId window;  // kWindowIds: none
  std::string (*getWallpaper)();
  bool (*enter)(CLoginMode&);  // false: the state is over already
  int waitMessage = 0;         // what the player reads while a server is at work
};

constexpr WindowId kNone = kWindowIds;
constexpr auto kWarning = GetWarningPicture, kBackground = CLoginMode::GetBackground;
constexpr Entry kEntries[] = {
    {kStateWarning, kWndNoticeConfirm, kWarning, AskAgreement},
    {kStateAgreement, kWndSayDialog, nullptr, ShowLicence},
    {kStateAccountList, kNone, kBackground, ShowAccounts},
    {kStateSubAccountList, kNone, kBackground, ShowSubAccounts},
    {kStateLogin, kNone, kBackground, BeginLogin},
    {kStateAccountServer, kNone, kBackground, EnterAccountServer, kTextConnecting},
    {kStateServerList, kNone, kBackground, ShowServers},
    {kStateCharServer, kNone, kBackground, EnterCharServer, kTextConnecting},
    {kStateSelectChar, kWndSelectChar, kBackground, ShowChars},
    {kStateMergedChars, kWndSelCharForUServer, kBackground, ShowMergedChars},
    {kStateMakeChar, kWndMakeChar, kBackground, nullptr},
    {kStateSendChoice, kNone, kBackground, SendChoice, kTextConnecting},
    {kStateSendNewChar, kNone, kBackground, SendNewChar, kCreating},
    {kStateSendDeletion, kNone, kBackground, SendDeletion, kDeleting},
    {kStateZoneList, kNone, kBackground, ShowZones},
    {kStateSendZone, kNone, kBackground, SendZone, kTextConnecting},
    {kStateZoneServer, kNone, kBackground, EnterZoneServer, kTextConnecting},
    {kStateViewerList, kWndNoticeConfirm, GetViewerPicture, GreetReplayViewer},
    {kStateViewerFile, kWndNoticeConfirm, GetViewerPicture, GreetReplayViewer},
    {kStateReplayList, kWndSelectReplayData, kBackground, ShowReplayList},
    {kStateReplayReturn, kNone, kBackground, ReturnToReplayList},
    {kStateReplayOpen, kNone, nullptr, ReopenReplay},
    {kStateReplayStart, kNone, nullptr, StartPlayback},
};

}  // namespace

void CLoginMode::OnChangeState(int state) {
  m_stateStartTime = NowMs();
  Windows().RemoveAllWindows();
  m_isConnected = 1;
  const auto entry = std::ranges::find(kEntries, state, &Entry::state);
  if (entry == std::end(kEntries)) return;
  if (entry->getWallpaper) SetWallpaper(entry->getWallpaper());
  if (entry->window != kNone) Windows().MakeWindow(entry->window);
  if (entry->enter && !entry->enter(*this)) return;
  if (entry->waitMessage) ShowWait(entry->waitMessage);
}
