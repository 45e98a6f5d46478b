// What is said: in public, in whispers, in party, guild and battle, and to everybody at once.
#include <cstdlib>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "actors/actor_messages.h"
#include "actors/pc/player.h"
#include "app/client_info.h"
#include "app/messages.h"
#include "base/clock.h"
#include "base/text.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "packets/routes.h"
#include "packets/speaker_tag.h"
#include "render/screen_draw.h"
#include "ui/signs/balloon_text.h"
#include "ui/text/text_markup.h"
#include "ui/window_mgr.h"
#include "world/world.h"

namespace {

constexpr int kAnnouncementTop = 51, kAnnouncementBytes = 72;

std::optional<std::string> ReadSpeech(Packet packet, std::size_t offset) {
  constexpr std::size_t kLongest = 256;
  if (packet.Size() > offset + kLongest) return std::nullopt;
  return packet.Text(offset);
}

void LogSpeech(CGameMode& mode, std::string_view line) {
  if (CClientContext::GetInstance().m_chatSaveOn) mode.AppendChatLog(line);
}

void ShowSpeechOver(CGameActor* speaker, const std::string& text) {
  if (speaker) speaker->SendMsg(nullptr, AM_SAY, ToMsgArg(text.c_str()));
}

// False outside a chat room.
bool SayInChatRoom(const std::string& text, std::uint32_t color) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (!windows.GetWindow(kWndChatRoom)) return false;
  windows.SendMsg(kChatRoomLine, ToMsgArg(text.c_str()), color);
  return true;
}

// Accounts with a colour of their own can't be switched off.
void ShowPublicLine(const std::string& text, std::uint32_t speakerId, std::uint32_t usualColor) {
  const CClientContext& context = CClientContext::GetInstance();
  if (const std::uint32_t color = GetSpecialAccountColor(speakerId)) {
    Chat(text, color);
  } else if (!context.m_isNoTalkMsgOn && !context.m_isNoTalkMsg2On) {
    Chat(text, usualColor, kChatPublic);
  }
}

std::uint32_t GetYellowAccountColor() {
  return g_serviceType == kServiceThai ? kChatCyan : g_serviceType == kServiceGermany ? 0x1D8DFF : kChatYellow;
}

// ---- Whispers ----

// How the chat window names a sender. It warns of one whose name only looks like a known one.
std::string IntroduceWhisperer(const std::string& name, bool isNotice) {
  const CClientContext& context = CClientContext::GetInstance();
  if (context.IsFriend(name)) return "[ Friend " + name + " ]";
  if (isNotice) return "[ " + name + " ]";
  if (context.IsNameInList(name)) return "[ Member " + name + " ]";
  if (const int warning = context.IsLookAlikeOfListedName(name) ? kTextLooksLikeFriend
                          : context.IsLookAlikeName(name)       ? kTextLooksLikeMember
                                                                : 0) {
    Chat(GetMsgString(warning), kChatYellow);
    ChatSecond(GetMsgString(warning), kChatYellow);
  }
  return "( From " + name + " )";
}

void ShowWhisperNotice(CGameMode& mode, const std::string& line) {
  mode.m_secondNoticeTime = NowMs();
  UITransBalloonText& notice = CGameMode::OpenNotice(mode.m_secondNoticeBalloon);
  notice.m_textColor = ColorRef(kChatYellow);
  notice.m_shadowColor = {};
  notice.SetText(line, kAnnouncementBytes);
  CGameMode::CenterNotice(notice, kAnnouncementTop);
}

// Two players who are both away must not answer each other for ever, also where a tag stands before the mark, or where
// the mark is in another language: then the answer's haste gives it away.
void AnswerWhileAway(CGameMode& mode, const std::string& name, std::string_view text) {
  constexpr std::size_t kTagLength = 3;
  static std::map<std::string, std::uint32_t> answerTimes;  // by name
  const CClientContext& context = CClientContext::GetInstance();
  const std::string mark = GetMsgString(kTextAutomaticReply);
  if (text.size() >= kTagLength && FindCharsetTag(text) == 0) text.remove_prefix(kTagLength);
  if (!context.m_autoReply || text.starts_with(mark)) return;
  std::erase_if(answerTimes, [](const auto& answer) {
    constexpr std::uint32_t kHaste = 3000;
    return ElapsedMs(answer.second) > kHaste;
  });
  if (!answerTimes.emplace(name, NowMs()).second) return;
  UIWindowMgr::GetInstance().m_chatText = mark + context.m_autoReplyText;
  mode.SendMsg(MM_WHISPER, ToMsgArg(name.c_str()));
}

// A greeting to all friends comes back once for each of them; the player needn't read that.
void ShowDeliveredWhisper(CGameMode& mode, const CClientContext::SentWhisper& whisper) {
  const auto& [name, text, isGreeting] = whisper;
  const CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const std::string words = context.GetCharName() + " : " + text;
  if (!isGreeting && windows.OnWhisper(name, words, ColorRef(kRoomOwnWordsColor))) return;
  const bool isKnown = context.IsFriend(name) || context.IsNameInList(name);
  const std::string line = FormatToString(isKnown ? "[ To %s ] : %s" : "( To %s ) : %s", name, text);
  if (!isGreeting) {
    windows.SendMsg(kShowChat);
    Chat(line, kChatYellow, kChatWhisper, name.c_str());
  }
  LogSpeech(mode, line);
}

// ---- Broadcasts ----

struct Announcement {
  std::string text;
  std::uint32_t color = kChatYellow;
  int category = kChatEverywhere;
  bool isLower = false;  // of the two balloons
  std::string sender{};
};

// Two hexadecimal digits each for red, green and blue.
std::uint32_t ReadAnnouncementColor(const std::string& digits) {
  char* end = nullptr;
  auto rgb = static_cast<std::uint32_t>(std::strtoul(digits.c_str(), &end, 16));
  if (end == digits.c_str()) rgb = 0x00FFFF;
  return (rgb & 0xFF) << 16 | (rgb & 0xFF00) | (rgb >> 16 & 0xFF);
}

// Its first four bytes may tell how it is shown.
Announcement ReadAnnouncement(Packet body) {
  const std::string text = body.Lines(0), prefix = LowerAscii(text.substr(0, 4));
  const auto from = [&](std::size_t offset) { return text.substr(std::min(offset, text.size())); };
  if (prefix == "tool") return {from(10), ReadAnnouncementColor(text.substr(4, 6))};
  if (prefix == "blue" || prefix == "블루") return {from(4), kChatCyan};
  if (prefix == "micc") {
    return {body.Text(34), ReadAnnouncementColor(body.Text(28, 6)), kChatSystem, true, body.Text(4, 24)};
  }
  if (prefix == "ssss") return {.text = from(4), .category = kChatBroadcast, .isLower = true};
  const std::string shown = DropSpeakerTag(text);
  return {.text = shown, .isLower = shown != text};
}

void ShowAnnouncementBalloon(CGameMode& mode, const Announcement& news) {
  std::vector<std::string> lines;
  WrapText(news.text, lines, kAnnouncementBytes);
  if (lines.empty()) return;
  (news.isLower ? mode.m_noticeTime : mode.m_secondNoticeTime) = NowMs();
  UITransBalloonText& balloon = CGameMode::OpenNotice(news.isLower ? mode.m_noticeBalloon : mode.m_secondNoticeBalloon);
  balloon.SetColorText(lines[0], ColorRef(news.color));
  for (std::size_t i = 1; i < lines.size(); ++i) balloon.AddColorText(lines[i], ColorRef(news.color));
  CGameMode::CenterNotice(balloon, kAnnouncementTop);
}

constexpr Route kChatRoutes[] = {
    {0x008D, ModeHandler<&CGameMode::OnActorChat>}, {0x008E, ModeHandler<&CGameMode::OnPlayerChat>},
    {0x0097, ModeHandler<&CGameMode::OnWhisper>},   {0x0098, ModeHandler<&CGameMode::OnWhisperResult>},
    {0x009A, ModeHandler<&CGameMode::OnBroadcast>}, {0x0109, ModeHandler<&CGameMode::OnPartyChat>},
    {0x017F, ModeHandler<&CGameMode::OnGuildChat>}, {0x02DC, ModeHandler<&CGameMode::OnBattlefieldChat>},
};

}  // namespace

Routes GetChatRoutes() { return kChatRoutes; }

void CGameMode::OnActorChat(Packet packet) {
  const std::uint32_t speakerId = packet.U32(4);
  const auto text = ReadSpeech(packet, 8);
  if (!text || CClientContext::GetInstance().IsInIdList(speakerId)) return;
  if (!SayInChatRoom(*text, kRoomWordsColor)) {
    if (IsYellowAccount(speakerId)) {
      Chat(*text, GetYellowAccountColor(), kChatPublic);
    } else {
      ShowPublicLine(*text, speakerId, kChatWhite);
    }
    ShowSpeechOver(m_world->FindActorById(speakerId), *text);
  }
  LogSpeech(*this, *text);
}

void CGameMode::OnPlayerChat(Packet packet) {
  const auto text = ReadSpeech(packet, 4);
  if (!text) return;
  if (!SayInChatRoom(*text, kRoomOwnWordsColor)) {
    Chat(*text, kChatGreen, kChatPublic);
    ShowSpeechOver(m_world->m_player, *text);
  }
  LogSpeech(*this, *text);
}

void CGameMode::OnWhisper(Packet packet) {
  const CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const std::string name = packet.Text(4, 24);
  const bool isNotice = packet.U32(28) != 0;  // it must reach the player
  const auto text = ReadSpeech(packet, 32);
  if (!text || (!isNotice && context.IsNameInStringList(name))) return;
  if (windows.OnWhisper(name, name + " : " + *text, ColorRef(kRoomWordsColor))) {
    if (isNotice) ShowWhisperNotice(*this, "[ " + name + " ] : " + *text);
  } else if (const std::string line = IntroduceWhisperer(name, isNotice) + " : " + *text;
             name != context.GetCharName()) {
    windows.SendMsg(kShowChat);
    Chat(line, kChatYellow, isNotice ? kChatEverywhere : kChatWhisper, name.c_str());
    windows.AddWhisperNameIfNew(name);
    if (isNotice) ShowWhisperNotice(*this, line);
    LogSpeech(*this, line);
  }
  AnswerWhileAway(*this, name, *text);
}

void CGameMode::OnWhisperResult(Packet packet) {
  enum Result { kDelivered, kNobody, kRefusesPlayer, kRefusesAll };
  const int result = packet.U8(2);
  const CClientContext::SentWhisper whisper = CClientContext::GetInstance().m_sentWhispers.Take();
  const std::string& name = whisper.name;
  if (name.empty() || (result == kNobody && whisper.isGreeting)) return;
  if (result == kDelivered) return ShowDeliveredWhisper(*this, whisper);
  const int message = result == kRefusesPlayer ? kTextBlocksYourWhispers
                      : result == kRefusesAll  ? kTextBlocksAllWhispers
                                               : kTextNoSuchCharacter;
  const std::string line = '(' + name + ')' + GetMsgString(message);
  if (whisper.isGreeting || !UIWindowMgr::GetInstance().OnWhisper(name, line, ColorRef(kRoomOwnWordsColor)))
    Chat(line, kChatYellow, kChatWhisper);
  if (result > kRefusesAll) LogSpeech(*this, line);
}

void CGameMode::OnPartyChat(Packet packet) {
  const std::uint32_t speakerId = packet.U32(4);
  const auto text = ReadSpeech(packet, 8);
  if (!text) return;
  if (speakerId == CClientContext::GetInstance().m_accountId) {
    Chat(*text, kOwnPartyWordsColor, kChatParty);
  } else {
    ChatRaised(*text, kChatPink, kChatParty);
  }
  ShowSpeechOver(FindActorOrPlayer(speakerId), *text);
  LogSpeech(*this, *text);
}

void CGameMode::OnGuildChat(Packet packet) {
  const auto text = ReadSpeech(packet, 4);
  if (!text || CClientContext::GetInstance().m_isNoTalkMsg2On) return;
  Chat(*text, kGuildWordsColor, kChatGuild);
  LogSpeech(*this, *text);
}

void CGameMode::OnBattlefieldChat(Packet packet) {
  const std::uint32_t speakerId = packet.U32(4);
  const auto text = ReadSpeech(packet, 32);
  if (!text || CClientContext::GetInstance().IsInIdList(speakerId)) return;
  ShowPublicLine(*text, speakerId, kBattlefieldWordsColor);
  ShowSpeechOver(m_world->FindActorById(speakerId), *text);
  LogSpeech(*this, *text);
}

void CGameMode::OnBroadcast(Packet packet) {
  constexpr std::size_t kLongest = 1023;
  const Announcement news = ReadAnnouncement(packet.Slice(4, kLongest));
  UIWindowMgr::GetInstance().SendMsg(kShowChat);
  Chat(news.text, news.color, news.category, news.sender.c_str());
  if (news.category != kChatBroadcast) ChatSecond(news.text, news.color, news.category, news.sender.c_str());
  ShowAnnouncementBalloon(*this, news);
}
