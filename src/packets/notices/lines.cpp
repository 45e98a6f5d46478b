// What the server has written into the chat window, apart from what people say.
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "actors/game_actor.h"
#include "base/code_page.h"
#include "data/client_context.h"
#include "data/items/item_table.h"
#include "net/connection.h"
#include "packets/item_steps.h"
#include "packets/result_lines.h"
#include "packets/routes.h"
#include "ui/window_mgr.h"

namespace {

void RaiseAndChatBoth(std::string_view text, std::uint32_t color) {
  UIWindowMgr::GetInstance().SendMsg(kShowChat);
  ChatBoth(text, color);
}

// ---- Out of the message table ----

void OnTableMessage(CGameMode&, Packet packet) {
  constexpr int kWarnings[] = {1221, 1222, 1879, 1880, 2182};
  RaiseAndChatBoth(GetMsgString(packet.U16(2)), std::ranges::count(kWarnings, packet.U16(2)) ? kChatRed : kChatWhite);
}

void OnTableMessageWithNumber(CGameMode&, Packet packet) {
  const std::string text = FormatMsg(packet.U16(2), packet.I32(4));
  if (!text.empty()) Chat(text, kChatYellow);
}

void OnTableMessageWithTexts(CGameMode&, Packet packet) {
  constexpr std::size_t kMostTexts = 3, kLongestLine = 259;
  const std::string_view format = GetMsgString(packet.U16(4));
  std::vector<std::string> texts;
  Packet unread = packet.Slice(6);
  for (std::string_view rest = format; !rest.empty(); rest.remove_prefix(CharLength(rest))) {
    if (rest.starts_with("%s")) unread = unread.Slice(texts.emplace_back(unread.Text(0)).size() + 1);
  }
  if (texts.size() > kMostTexts) return;
  const std::vector<FormatArg> args(texts.begin(), texts.end());
  Chat(CutText(FormatArgs(format, args.data(), args.size()), kLongestLine), kChatWhite);
}

void OnFixedWarning(CGameMode&, Packet) { Chat(GetMsgString(kTextCantBeDoneNow), kChatRed); }

void OnItemsNotForTrade(CGameMode&, Packet packet) {
  constexpr std::size_t kLongestList = 511;
  std::string names;
  for (const Packet id : packet.Records(4, 2)) {
    const std::string next = (names.empty() ? "" : ", ") + GetItemTableEntry(id.U16(0)).m_identifiedName;
    if (names.size() + next.size() <= kLongestList) names += next;
  }
  ChatRaised(FormatMsg(kTextCantBeTraded, names), kChatRed);
}

void OnRefusedHere(CGameMode& mode, Packet packet) {
  constexpr ResultLine kLines[] = {{0, kTextCantTeleportHere},
                                   {1, kTextCantRememberPlace, kChatCyan},
                                   {2, kTextNoSkillsHere, kChatCyan},
                                   {3, kTextNoItemsHere, kChatCyan}};
  const ResultLine* line = std::ranges::find(kLines, packet.I16(2), &ResultLine::code);
  if (line == std::end(kLines)) return;
  mode.m_itemUsePending = 0;  // a wing or a scroll may have been refused with any of them
  ChatBoth(GetMsgString(line->message), line->color);
}

void OnQuitAnswer(CGameMode& mode, Packet packet) {
  constexpr int kAllowed = 0, kNotNow = 1;
  if (packet.I16(2) == kNotNow) Chat(GetMsgString(kTextCantQuitNow), kChatRed);
  if (packet.I16(2) != kAllowed) return;
  CQrvConnection::GetInstance().Disconnect();
  mode.SendMsg(MM_QUIT);
}

void OnMannerResult(CGameMode&, Packet packet) {
  constexpr ResultLine kLines[] = {{0, kTextMannerPointGiven, kChatCyan},
                                   {3, kTextMutedByGameMaster, kChatYellow},
                                   {4, kTextMutedForFlooding, kChatYellow}};
  ShowResult(kLines, packet.I32(2));
}

void OnMannerPoint(CGameMode&, Packet packet) {
  if (packet.U8(2) == 0) Chat(FormatMsg(kTextMannerPointReceived, packet.Text(3, 24)), kChatCyan);
}

// ---- Bosses, and who has done most against one ----

void OnBossNews(CGameMode& mode, Packet packet) {
  enum { kNoTrace, kHasMoved, kIsFound, kIsToCome };
  const int kind = packet.U8(2), hours = packet.U16(11), minutes = packet.U16(13);
  const std::string name = packet.Text(19);
  const bool isThere = kind == kHasMoved || kind == kIsFound;
  mode.m_bossCellX = isThere ? packet.I32(3) : -1;
  mode.m_bossCellY = isThere ? packet.I32(7) : -1;
  if (kind == kNoTrace) RaiseAndChatBoth(GetMsgString(kTextNoTraceOfBoss), kChatWhite);
  if (kind == kIsFound) RaiseAndChatBoth(FormatMsg(kTextBossIsOnMap, name), kChatWhite);
  if (kind == kIsToCome) {
    const bool isSoon = hours == 0 && minutes == 1;
    RaiseAndChatBoth(
        isSoon ? FormatMsg(kTextBossAppearsSoon, name) : FormatMsg(kTextBossAppearsIn, name, hours, minutes),
        kChatWhite);
  }
}

void OnBossItem(CGameMode&, Packet packet) {
  ChatRaised(GetMsgString(kTextBossReward) + GetUnidentifiedItemName(packet.U16(2)) + GetMsgString(kTextBossRewardEnd),
             kChatCyan);
}

void OnBossExperience(CGameMode&, Packet packet) {
  ChatRaised(
      FormatToString("%s%d%s", GetMsgString(kTextBossExperience), packet.I32(2), GetMsgString(kTextBossExperienceEnd)),
      kChatCyan);
}

void OnBossWinner(CGameMode& mode, Packet packet) {
  if (CGameActor* actor = mode.FindActorOrPlayer(packet.U32(2))) actor->SendMsg(nullptr, AM_MVP);
}

void OnBossItemLost(CGameMode&, Packet) { ChatRaised(GetMsgString(kTextBossRewardLost), kChatRed); }

// ---- In the server's own words ----

void OnColoredLine(CGameMode&, Packet packet) {
  if (const std::string text = packet.Lines(9); !text.empty()) Chat(text, packet.U32(5), packet.U8(4));
}

void OnColoredTalk(CGameMode& mode, Packet packet) {
  const CClientContext& context = CClientContext::GetInstance();
  const std::uint32_t speaker = packet.U32(4), color = packet.U32(8);
  if (context.IsInIdList(speaker)) return;
  const std::string text(CutText(packet.Text(12), 255));
  Chat(text, color);
  if (CGameActor* actor = mode.FindActorOrPlayer(speaker))
    actor->SendMsg(nullptr, AM_SAY, ToMsgArg(text.c_str()), color);
  if (context.m_chatSaveOn) mode.AppendChatLog(text);
}

void OnHuntingList(CGameMode&, Packet packet) {
  Chat("=========== HUNTING LIST =============", kHuntingFrameColor);
  Chat(CutText(packet.Lines(4), 5000), kHuntingListColor);
  Chat("========================================", kHuntingFrameColor);
}

constexpr Route kNoticeRoutes[] = {
    {0x0291, OnTableMessage},
    {0x07E2, OnTableMessageWithNumber},
    {0x02C2, OnTableMessageWithTexts},
    {0x08CE, OnFixedWarning},
    {0x08B1, OnItemsNotForTrade},
    {0x0189, OnRefusedHere},
    {0x018B, OnQuitAnswer},
    {0x014A, OnMannerResult},
    {0x014B, OnMannerPoint},
    {0x0293, OnBossNews},
    {0x081F, OnColoredLine},
    {0x02C1, OnColoredTalk},
    {0x027A, OnHuntingList},
    {0x010A, OnBossItem},
    {0x010B, OnBossExperience},
    {0x010C, OnBossWinner},
    {0x010D, OnBossItemLost},
};

}  // namespace

Routes GetNoticeRoutes() { return kNoticeRoutes; }
