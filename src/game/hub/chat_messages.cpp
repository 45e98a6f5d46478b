// What the player says. The line is the window manager's pending chat text, which is emptied once it has been dealt
// with.
#include <algorithm>
#include <array>
#include <optional>
#include <string>
#include <utility>

#include "actors/game_actor.h"
#include "app/client_info.h"
#include "app/home_text.h"
#include "app/language/language.h"
#include "app/messages.h"
#include "base/clock.h"
#include "base/random.h"
#include "data/client_context.h"
#include "data/guild_info.h"
#include "fs/data_file.h"
#include "game/game_mode.h"
#include "game/hub/chat_flood.h"
#include "game/hub/hub.h"
#include "game/notices.h"
#include "net/connection.h"
#include "net/packet_builder.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

namespace {
constexpr std::size_t kLongestMapLine = 246, kLongestGuildLine = 1019, kLongestWhisper = 221;

std::string TakePendingLine() { return std::exchange(UIWindowMgr::GetInstance().m_chatText, {}); }

// Nothing when there is no line, the player may not chat, or the line has a banned word.
std::optional<std::string> TakeAllowedLine() {
  if (CClientContext::GetInstance().HasActiveStatus107()) return std::nullopt;
  std::string line = TakePendingLine();
  if (line.empty() || RefuseBannedWord(line)) return std::nullopt;
  return line;
}

void CountRepeat(CGameMode& mode, std::string_view line) {
  mode.m_chatRepeatCount = line == mode.m_lastChatLine ? mode.m_chatRepeatCount + 1 : 0;
}

// The same, and nothing for a line said twice already, in whichever channels.
std::optional<std::string> TakeFreshLine(CGameMode& mode) {
  const std::optional<std::string> line = TakeAllowedLine();
  if (!line) return std::nullopt;
  CountRepeat(mode, *line);
  if (mode.IsChatRepeatRefused(mode.m_chatRepeatCount)) return std::nullopt;
  return mode.m_lastChatLine = *line;
}

std::string WithOwnName(std::string_view text) {
  return FormatToString("%s : %s", CClientContext::GetInstance().GetCharName(), text);
}

void SendLine(std::uint16_t packetId, std::string_view text, std::size_t longest = std::string::npos) {
  PacketBuilder(packetId).ZeroText(text.substr(0, longest)).Send();
}

void SayOnMap(CGameMode& mode) {
  const std::optional<std::string> line = TakeFreshLine(mode);
  if (!line) return;
  WatchMapChat(mode, *line);
  SendLine(PACKET_CZ_CHAT, WithOwnName(WithCharsetTag(*line)), kLongestMapLine);
}

void SayInChannel(CGameMode& mode, std::uint16_t packetId, std::size_t longest = std::string::npos) {
  const std::optional<std::string> line = TakeFreshLine(mode);
  if (!line) return;
  const std::string text = WithOwnName(WithCharsetTag(*line));
  if (text.size() <= longest) SendLine(packetId, text);
}

bool IsForNobody(RecentLoss& loss, bool isThere) {
  if (isThere || !loss.IsUnseen()) return false;
  if (loss.toldTime == 0) loss.toldTime = NowMs();
  TakePendingLine();
  ChatRaised(HomeText("들을 파티나 길드가 없어 말하지 않았습니다. 모두에게 할 말이면 잠시 뒤에 다시 하십시오.",
                      "Not said: the party or guild it was for is gone. If it is for all, say it again in a moment."),
             kChatRed);
  return true;
}

// Kinds come in pairs, to all maps and to this one: with the speaker's name, without it, in blue.
void Broadcast(int kind) {
  const std::string line = TakePendingLine();
  if (line.empty() || kind < 0 || kind > 5) return;
  const std::string starts[] = {CClientContext::GetInstance().GetCharName() + ": ", "", "blue"};
  SendLine(kind % 2 ? PACKET_CZ_MAP_BROADCAST : PACKET_CZ_BROADCAST, starts[kind / 2] + line, kLongestMapLine);
}

// NOLINTNEXTLINE(performance-unnecessary-value-param): the name's owner may go while a box waits
void Whisper(CGameMode& mode, std::string name, bool isGreeting) {
  CClientContext& context = CClientContext::GetInstance();
  const std::optional<std::string> line = TakeAllowedLine();
  if (!line) return;
  // Greetings to all friends and automatic answers repeat themselves by nature.
  if (!isGreeting) {
    CountRepeat(mode, *line);
    if (!context.m_autoReply && mode.IsChatRepeatRefused(mode.m_chatRepeatCount)) return;
  }
  mode.m_lastChatLine = *line;
  name = name.substr(0, kNameField);
  const std::string text = WithCharsetTag(*line);
  if (name == context.GetCharName() || text.size() > kLongestWhisper) return;
  mode.RecordWhisperForReplay(name, text);
  PacketBuilder(PACKET_CZ_WHISPER_SEND).FullText(name, kNameField).ZeroText(text).Send();
  context.m_sentWhispers.Add({std::move(name), text, isGreeting});
}

void ShoutSkillName(CGameMode& mode, int skillId, CGameActor* actor, int actorId) {
  constexpr std::array kSilentSkills = {389, 2290, 2342, 318, 326, 492};
  constexpr int kHealPartner = 334, kStrengthenPartner = 335, kCallPartner = 336, kDevotion = 759;
  mode.m_skillShoutTime = NowMs();
  if (!actor || actorId < 0 || skillId < 0 || std::ranges::count(kSilentSkills, skillId)) return;
  std::string text;
  if (skillId == kHealPartner || skillId == kStrengthenPartner) {
    text = mode.GetCachedName(actorId) + " !!  " + GetMsgString(kDevotion);
  } else if (skillId == kCallPartner) {
    text = mode.m_partnerText + " !!  " + GetSkillName(skillId) + (g_serviceType == kServiceKorea ? " ♡" : "");
  } else {
    text = GetSkillName(skillId) + " !!";
  }
  actor->SendMsg(nullptr, AM_SAY, ToMsgArg(text.c_str()));
}

// One line of a file, but never its heading.
void ShoutRandomLine(bool isJoke) {
  const std::string name = isJoke ? "BA_frostjoke.txt" : "DC_scream.txt";
  CDataFile file;
  if (!file.Open(g_serviceType == kServiceGermany ? "english\\" + name : name)) return;
  const int wanted = GameRand() % (isJoke ? 117 : 114) + 1;
  std::string text;
  int line = 0;
  for (const char byte : file.Text()) {
    line += byte == '\r';
    if (line == wanted && byte != '\r' && byte != '\n' && byte != '\t') text += byte;
  }
  ScrambleTableKey(text);
  TakePendingLine();
  SendLine(PACKET_CZ_CHAT, WithOwnName(text), kLongestMapLine);
}

// Its length field counts the id alone, so the builder can't make it.
void SendEmptyChat() {
  Bytes packet = ByteWriter().U16(PACKET_CZ_CHAT).U16(2).Take();
  CQrvConnection::GetInstance().SendPacket(static_cast<int>(packet.size()), packet.data());
}

void RequestChatBan(std::uint32_t accountId, int kind, int minutes) {
  constexpr int kLongestBan = 30000;
  if (g_serverType == kServerGuild) return;
  PacketBuilder(PACKET_CZ_GM_CHAT_BAN).U32(accountId).U8(kind).U16(std::clamp(minutes, 0, kLongestBan)).Send();
}

void TellOfGuildMember(std::string_view name, MsgArg hasCome) {
  constexpr int kMemberCame = 485, kMemberLeft = 486;
  if (CClientContext::GetInstance().m_isLoginOutMsgOn != 1 || (hasCome != 0 && hasCome != 1)) return;
  Chat(FormatMsg(hasCome ? kMemberCame : kMemberLeft, name), kChatCyan, kChatGuild);
}

}  // namespace

bool CGameMode::IsChatRepeatRefused(int count) {
  constexpr int kDontRepeat = 49;
  if (g_serverType == kServerGuild || g_serviceType == kServiceGermany || count < 2) return false;
  ChatRaised(GetMsgString(kDontRepeat), kChatRed);
  TakePendingLine();
  return true;
}

void CGameMode::SendChatFloodPenalty() {
  constexpr int kForFlooding = 2, kMinutes = 10;
  const std::uint32_t accountId = CClientContext::GetInstance().m_accountId;
  if (!IsAdminAccount(accountId)) RequestChatBan(accountId, kForFlooding, kMinutes);
}

bool OnChatMessage(CGameMode& mode, const ModeCall& call) {
  const auto [message, a, b, c, d] = call;
  CClientContext& context = CClientContext::GetInstance();
  CGuildInfo& guild = CGuildInfo::GetInstance();
  switch (message) {
    case MM_CHAT:
      SayOnMap(mode);
      break;
    case MM_PARTY_CHAT:
      if (!IsForNobody(context.m_partyLoss, context.GetPartyMemberCount() != 0))
        SayInChannel(mode, PACKET_CZ_PARTY_CHAT);
      break;
    case MM_GUILD_CHAT:
      if (!IsForNobody(guild.m_loss, guild.m_guildId != 0) && guild.m_guildId)
        SayInChannel(mode, PACKET_CZ_GUILD_CHAT, kLongestGuildLine);
      break;
    case MM_BATTLEFIELD_CHAT:
      SayInChannel(mode, PACKET_CZ_BATTLE_CHAT);
      break;
    case MM_BROADCAST:
      Broadcast(a);
      break;
    case MM_WHISPER:
      Whisper(mode, std::string(TextFromMsgArg(a)), b != 0);
      break;
    case MM_CHAT_COMMAND:
      mode.ExecuteChatCommand(a, FromMsgArg<const ChatArgs>(b));
      if (UIWindow* list = UIWindowMgr::GetInstance().GetWindow(kWndCommandList)) list->Invalidate();
      break;
    case MM_SHOUT_SKILL_NAME:
      ShoutSkillName(mode, a, FromMsgArg<CGameActor>(b), c);
      break;
    case MM_RANDOM_SHOUT:
      ShoutRandomLine(a != 0);
      break;
    case MM_EMPTY_CHAT:
      SendEmptyChat();
      break;
    case MM_GM_CHAT_BAN:
      RequestChatBan(a, b, c);
      break;
    case MM_GUILD_MEMBER_NOTICE:
      TellOfGuildMember(TextFromMsgArg(a), b);
      break;
    default:
      return false;
  }
  return true;
}
