// Chat commands with a behaviour of their own. The switches and those that are only passed on have their tables.
#include <algorithm>
#include <cstdlib>
#include <initializer_list>

#include "actors/pc/player.h"
#include "app/client_info.h"
#include "app/messages.h"
#include "app/options.h"
#include "app/sound.h"
#include "base/clock.h"
#include "base/keys.h"
#include "base/random.h"
#include "base/text.h"
#include "data/client_context.h"
#include "game/chat/chat_command.h"
#include "game/chat/command_switches.h"
#include "game/chat/forwarded_commands.h"
#include "game/game_mode.h"
#include "game/hub/hub.h"
#include "game/notices.h"
#include "net/packed_pos.h"
#include "net/packet_builder.h"
#include "platform/files.h"
#include "platform/window/window.h"
#include "quest/navi_mgr.h"
#include "ui/ask_mode.h"
#include "ui/window_mgr.h"
#include "windows/hud/web_browser.h"
#include "world/world.h"

namespace {

constexpr std::uint32_t kHelpColor = kChatPaleCyan;

int ReadNumber(const std::string& text) { return std::atoi(text.c_str()); }

void PassOnOrOff(CGameMode& mode, std::string word) {
  MakeLowerString(word);
  if (word == "on" || word == "off") mode.SendMsg(MM_ON_OFF, word == "on");
}

template <class Number>
bool Flip(Number& setting) {
  setting = !setting;
  return setting;
}

void TellUnknownCommand() {
  constexpr int kNoSuchCommand = 95;
  Chat(GetMsgString(kNoSuchCommand), kChatYellow);
}

// ---- Words ----

// "%" or Ctrl asks for the party, "$" or Alt for the guild; where the chat window is set to that one, for the map.
ModeMessage ChooseChannel(bool wantsParty, bool wantsGuild) {
  const CClientContext& context = CClientContext::GetInstance();
  const int hearers = context.GetHearers();
  if (context.m_isBattleChatOn) return MM_BATTLEFIELD_CHAT;
  if (hearers == CClientContext::kChatToGuild) return wantsGuild ? MM_CHAT : MM_GUILD_CHAT;
  if (hearers == CClientContext::kChatToParty) return wantsParty ? MM_CHAT : MM_PARTY_CHAT;
  if (wantsParty && context.HasPartyChat()) return MM_PARTY_CHAT;
  return wantsGuild ? MM_GUILD_CHAT : MM_CHAT;
}

void SayPendingLine(CGameMode& mode, bool isInRoom) {
  std::string& line = UIWindowMgr::GetInstance().m_chatText;
  const bool isForParty = line.starts_with('%'), isForGuild = line.starts_with('$');
  if (isForParty || isForGuild) line.erase(0, 1);
  mode.SendMsg(isInRoom ? MM_CHAT
                        : ChooseChannel(isForParty || platform::IsKeyDown(kKeyCtrl),
                                        isForGuild || platform::IsKeyDown(kKeyAlt)));
}

void GreetFriends(bool hasWords) {
  if (CClientContext::GetInstance().HasActiveStatus107()) return;
  const std::string words = hasWords ? UIWindowMgr::GetInstance().GetChatText() : "*^_^*";
  CClientContext::GetInstance().SendFriendGreeting(words);
  const bool isTagged = hasWords && g_serviceType != kServiceKorea;
  Chat("[ To Friends ] : (Hi) " + (isTagged ? WithCharsetTag(words) : words), kToFriendsColor);
}

void SetWhispersOfAll(CGameMode& mode, bool isAllowed) {
  mode.m_whisperSettingPending = 1;
  PacketBuilder(PACKET_CZ_REFUSE_ALL_WHISPERS).U8(isAllowed).Send();
  if (!isAllowed) return;
  CClientContext::GetInstance().ClearStringList();
  CClientContext::GetInstance().ClearIdList();
}

void SetWhispersOf(CGameMode& mode, const std::string& name, bool isAllowed) {
  if (name.size() > kNameField) return;
  mode.m_whisperSettingPending = 1;
  PacketBuilder(PACKET_CZ_REFUSE_WHISPERS_OF).FullText(name, kNameField).U8(isAllowed).Send();
  CClientContext& context = CClientContext::GetInstance();
  context.m_sentWhisperSettings.Add({name, context.IsNameInStringList(name)});
  if (isAllowed) {
    context.AllowWhisperer(name);
  } else {
    context.RefuseWhisperer(name);
  }
}

void OpenChatRoomForm(CGameMode& mode) {
  if (IsWindowOpen(kWndMerchantItemMyShop)) {
    NoticeBox(GetMsgString(kTextNoStallBesideChatRoom));
  } else if (IsWindowOpen(kWndMerchantShopMake)) {
    mode.SendMsg(MM_REQ_OPENSTORE);
  } else {
    UIWindowMgr::GetInstance().MakeWindow(kWndChatRoomMake);
  }
}

void ToggleChatSaving(CGameMode& mode) {
  CClientContext& context = CClientContext::GetInstance();
  if (!context.IsSpecialAccount(CClientContext::kAdministrator)) return TellUnknownCommand();
  const bool isOn = Flip(context.m_chatSaveOn);
  if (isOn) {
    mode.OpenChatLog();
  } else {
    mode.CloseChatLog();
  }
  Chat(isOn ? "Chatting Auto Save Start.." : "Chatting Auto Save END", kChatYellow);
}

void ToggleAutoReply() {
  constexpr int kAutoReplyOff = 943;
  UIWindowMgr::GetInstance().SendMsg(kShowChat);
  if (Flip(CClientContext::GetInstance().m_autoReply)) {
    UIWindowMgr::GetInstance().MakeWindow(kWndAutoMessage);
  } else {
    Chat(GetMsgString(kAutoReplyOff), kChatPaleYellow);
  }
}

// ---- What the player is told ----

void ShowHelpMessages(int first, int last) {
  for (int message = first; message <= last; ++message) Chat(GetMsgString(message), kHelpColor);
}

void ShowHelp() {
  UIWindowMgr::GetInstance().SendMsg(kShowChat);
  CLuaHost* scripts = CClientContext::GetInstance().m_luaHost;
  int lines = 0;
  if (scripts) scripts->CallFunc("GetTableSizeForC", "s>d", "HelpMsgStr", &lines);
  for (int line = 1; line <= lines; ++line) {
    std::string text;
    scripts->CallFunc("getHelpMsg", "d>s", line, &text);
    if (!text.empty()) Chat(text, kHelpColor);
  }
  if (GameRand() % 10 < 4) return ShowHelpMessages(kTextTipSaveChat, kTextTipSaveChatEnd);
  if (GameRand() % 5 < 2) return ShowHelpMessages(kTextTipWhere, kTextTipWhere);
  if (GameRand() % 3 < 2) ShowHelpMessages(kTextTipEmotion, kTextTipEmotion);
}

void ShowEmotionCommands() {
  constexpr std::pair<int, int> kMessages[] = {{605, 605}, {548, 548}, {555, 573}, {772, 783}};
  for (const auto& [first, last] : kMessages) ShowHelpMessages(first, last);
}

void ShowLocation(const CGameMode& mode) {
  constexpr std::size_t kEnding = 4;
  const std::string& file = mode.m_rswName;
  const Point cell = mode.GetPlayerCellPos();
  const std::string text =
      FormatToString("%s(%s) : %d, %d", CClientContext::GetInstance().GetMapDisplayName(file),
                     file.size() > kEnding ? file.substr(0, file.size() - kEnding) : file, cell.x, cell.y);
  ChatRaised(text, kChatPaleYellow);
  if (g_serviceType != kServiceGermany) ChatSecond(text, kChatPaleYellow);
}

void ShowBuildInfo() {
  Chat("build : Jul  2 2012 - 17:48:44", kChatYellow);
  Chat("ver : 14.2.9", kChatYellow);
  Chat("s/n : QRV7K2M-4XH9TBD-L6W3NZC-8FJ5RPE-Y2G7VSA", kChatYellow);
}

// ---- Settings ----

void SetVolume(const std::string& text, bool isMusic) {
  constexpr int kEffectVolume = 25, kMusicVolume = 26;
  const int volume = std::clamp(ReadNumber(text), 0, kLoudest);
  if (isMusic) {
    SetBgmVolume(g_options.bgmVolume = volume);
  } else {
    SetEffectVolumes(volume);
  }
  Chat(FormatToString("%s %d", GetMsgString(isMusic ? kMusicVolume : kEffectVolume), volume), kChatPaleYellow);
  UIWindowMgr::GetInstance().Tell(kWndOption, UM_REFRESH);
}

void ToggleCompanionTrace() {
  constexpr int kTraceOn = 956, kTraceOff = 957;
  const bool isOn = Flip(CClientContext::GetInstance().m_isTraceAI);
  if (isOn) platform::WriteFile("TraceAI.txt", "");
  ChatRaised(GetMsgString(isOn ? kTraceOn : kTraceOff), kChatPaleYellow);
}

// True when it has been opened.
bool ToggleWindow(WindowId id) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (!IsWindowOpen(id)) return windows.MakeWindow(id) != nullptr;
  windows.DeleteWindow(id);
  return false;
}

// ---- The player's figure ----

void ShakeHead(CGameMode& mode) {
  CPlayer& player = mode.GetPlayer();
  player.m_headDir = player.m_headDir == 2 ? 1 : 2;
  mode.SendMsg(MM_REQ_TURN, GetDirFromRotation(player.m_roty), player.m_headDir);
  if (player.m_stateId != kStateSit) return;
  auto& times = mode.m_headShakeTimes;
  std::shift_left(times.begin(), times.end(), 1);
  times.back() = NowMs();
  const std::uint32_t span = times.back() - times.front();
  if (span <= 1500 || span >= 3000) return;
  mode.SendMsg(MM_HEAD_SHAKEN);
  times.fill(0);
}

void TurnBody(CGameMode& mode, float degrees) {
  float& angle = mode.GetPlayer().m_roty;
  angle += degrees;
  if (angle >= 360) angle -= 360;
  if (angle < 0) angle += 360;
  mode.SendMsg(MM_REQ_TURN, GetDirFromRotation(angle), 0);
}

// ---- The rest ----

void CreateRepeatedly(CGameMode& mode, int times, std::initializer_list<const char*> names) {
  while (times-- > 0) {
    for (const char* name : names) mode.SendMsg(MM_CREATE_BY_NAME, ToMsgArg(name));
  }
}

void Navigate(const ChatArgs& args, bool hasOptions) {
  constexpr int kBadRequest = -100, kIntoChat = 1, kAnyTarget = 1002;
  CNaviMgr& guide = CNaviMgr::GetInstance();
  const Point cell = CNaviMgr::ParseCellPair(args[1]);
  bool byScroll = false, byService = true, byPlane = true;
  if (cell.x == -1 || cell.y == -1 ||
      (hasOptions && !CNaviMgr::ParseOptionFlags(args[2], byScroll, byService, byPlane))) {
    return guide.ShowResultMessage(kBadRequest, kIntoChat);
  }
  guide.NavigateTo({args[0], 0, byService | byScroll << 1 | byPlane << 2, 1, cell.x, cell.y, kAnyTarget});
}

}  // namespace

void CClientContext::SendFriendGreeting(std::string_view text) {
  const std::string greeting = "(Hi) " + std::string(text);
  for (const FriendInfo& person : m_friendList) {
    UIWindowMgr::GetInstance().m_chatText = greeting;
    AskMode(MM_WHISPER, ToMsgArg(person.m_name.c_str()), true);
  }
}

void CGameMode::ExecuteChatCommand(int command, const ChatArgs* givenArgs) {
  const ChatArgs args = givenArgs ? *givenArgs : ChatArgs();
  CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (command == kCommandWho && (g_serviceType == kServiceVietnam || g_serviceType == kServiceTaiwan)) {
    command = kCommandUnknown;
  }
  if (ToggleCommandSwitch(*this, command) || ForwardChatCommand(*this, command, args)) return;
  switch (command) {
    case kCommandUnknown:
      return TellUnknownCommand();

    case kCommandSay:
    case kCommandSayInRoom:
      return SayPendingLine(*this, command == kCommandSayInRoom);
    case kCommandGuildChat:
      windows.m_chatText = args[0];
      SendMsg(MM_GUILD_CHAT);
      return;
    case kCommandHi:
      return GreetFriends(!args[0].empty());
    case kCommandListRefused:
      PacketBuilder(PACKET_CZ_REFUSED_WHISPERS_REQ).Send();
      return;
    case kCommandRefuseAll:
    case kCommandAllowAll:
      return SetWhispersOfAll(*this, command == kCommandAllowAll);
    case kCommandRefuseWhispers:
    case kCommandAllowWhispers:
      return SetWhispersOf(*this, args[0], command == kCommandAllowWhispers);
    case kCommandMakeChatRoom:
      return OpenChatRoomForm(*this);
    case kCommandSaveChat:
      windows.SendMsg(kSaveChatLog);
      return;
    case kCommandSaveRoomChat:
      windows.SendMsg(kSaveChatRoomLog);
      return;
    case kCommandReportRoom:
      windows.SendMsg(kReportChatRoom);
      return;
    case kCommandAutoSaveChat:
      return ToggleChatSaving(*this);
    case kCommandAutoMessage:
      return ToggleAutoReply();

    case kCommandHelp:
      return ShowHelp();
    case kCommandListEmotions:
      return ShowEmotionCommands();
    case kCommandWhere:
      return ShowLocation(*this);
    case kCommandBuildInfo:
      return ShowBuildInfo();
    case kCommandTip:
      ToggleWindow(kWndTipOfTheDay);
      return;
    case kCommandStopWatch:
      context.m_stopWatchTime = 0;
      context.m_isStopWatchShown = ToggleWindow(kWndStopWatch);
      return;
    case kCommandNavi:
    case kCommandNavi2:
      return Navigate(args, command == kCommandNavi2);
    case kCommandWeb:
      if (CWebBrowser* browser = windows.GetBrowser(windows.m_screenWidth, windows.m_screenHeight)) {
        browser->Navigate(args[0]);
      }
      return;
    case kCommandAddressBar:
      if (windows.m_browser) windows.m_browser->ShowAddressBar(!windows.m_browser->IsAddressBarShown());
      return;

    case kCommandEffectVolume:
    case kCommandBgmVolume:
      return SetVolume(args[0], command == kCommandBgmVolume);
    case kCommandEmblem:
      return Chat(Flip(context.m_isEmblemOn) ? "Guild Emblem On" : "Guild Emblem Off", kChatYellow);
    case kCommandLoading:
      return Chat(Flip(context.m_isRandomLoadingScreen) ? "RANDOM LOADING SCREEN ON" : "RANDOM LOADING SCREEN OFF",
                  kChatSalmon);
    case kCommandCopyName:
      if (!IsAdminAccount(context.m_accountId)) return;
      return Chat(Flip(m_copyNameSwitch) ? "Copy_Name_On!!" : "Copy_Name_Off!!", kChatPaleYellow);
    case kCommandTraceAI:
      return ToggleCompanionTrace();
    case kCommandNextNamePlace:
      m_nameBalloonPos = (m_nameBalloonPos + 1) % 4;
      return;
    case kCommandFont:
      Flip(m_nameBalloonPos);
      return;
    case kCommandEquipOpen:
      SendMsg(MM_EQUIP_OPEN, !context.m_equipOpen);
      return;
    case kCommandAcceptInvitations:
    case kCommandRefuseInvitations:
      PacketBuilder(PACKET_CZ_REFUSE_PARTY_INVITES).U8(command == kCommandRefuseInvitations).Send();
      return;

    case kCommandStand:
    case kCommandSit:
      if (HasPlayer()) GetPlayer().SendMsg(nullptr, command == kCommandStand ? AM_TOGGLE_SIT : AM_TOGGLE_SIT_2);
      return;
    case kCommandShakeHead:
      return ShakeHead(*this);
    case kCommandTurnRight:
    case kCommandTurnLeft:
      return TurnBody(*this, command == kCommandTurnRight ? 45 : -45);
    case kCommandDice:
      SendMsg(MM_EMOTION, 58 + GameRand() % 6);
      return;
    case kCommandDeal:
      if (const std::uint32_t partnerId = FindIdByName(args[0])) SendMsg(MM_REQ_EXCHANGE, partnerId);
      return;
    case kCommandPvpInfo:
      if (m_world->m_mapFlags[CWorld::kPvpMap])
        PacketBuilder(PACKET_CZ_PVP_INFO_REQ).U32(context.m_accountId).U32(context.m_charId).Send();
      return;

    case kCommandOnOff:
      return PassOnOrOff(*this, args[0]);
    case kCommandAddValue:
    case kCommandSubtractValue:
      SendMsg(MM_ADD_VALUE, MsgArg{command == kCommandAddValue ? 1 : -1} * ReadNumber(args[0]));
      return;
    case kCommandMapMove:
      SendMsg(MM_MOVE_TO_MAP, ToMsgArg(args[0].c_str()), ReadNumber(args[1]), ReadNumber(args[2]));
      return;
    case kCommandChangeMapType:
      SendMsg(MM_SET_CELL_TYPE, ReadNumber(args[0]), ReadNumber(args[1]), ReadNumber(args[2]));
      return;
    case kCommandLevels:
      return CreateRepeatedly(*this, 32, {"LEVEL"});
    case kCommandSkillPoints:
      return CreateRepeatedly(*this, 5, {"SPPOINT", "JOBLEVEL"});
  }
}
