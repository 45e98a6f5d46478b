#include "game/hub/chat_flood.h"

#include <algorithm>
#include <span>

#include "actors/pc/player.h"
#include "app/client_info.h"
#include "app/messages.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "game/game_mode.h"
#include "game/hub/hub.h"
#include "game/notices.h"
#include "net/packet_builder.h"

namespace {

constexpr int kEarlierLines = 10;  // that are kept beside the newest
constexpr std::uint32_t kBurstTime = 10000, kFloodTime = 30000, kThreeFloodsTime = 90000;

void RememberLine(CGameMode& mode, const std::string& line) {
  if (mode.m_recentChatCount > kEarlierLines) {
    std::shift_left(mode.m_recentChats.begin(), mode.m_recentChats.end(), 1);
    std::shift_left(mode.m_recentChatTimes.begin(), mode.m_recentChatTimes.end(), 1);
    --mode.m_recentChatCount;
  }
  mode.m_recentChats[mode.m_recentChatCount] = line;
  mode.m_recentChatTimes[mode.m_recentChatCount++] = NowMs();
}

// Equal but for a last letter, of one byte or two, that was doubled or left out.
bool IsNearCopy(const std::string& line, const std::string& other) {
  constexpr std::size_t kLongestInnocent = 6;
  if (line.size() <= kLongestInnocent) return false;
  for (const std::size_t letter : {0, 1, 2}) {
    const std::size_t last = line.size() - letter;
    if (other == line + line.substr(last) || other == line.substr(0, last)) return true;
  }
  return false;
}

void Punish(CGameMode& mode) {
  mode.SendChatFloodPenalty();
  mode.m_floodCount = 0;
}

void CountFlood(CGameMode& mode) {
  auto& times = mode.m_floodTimes;
  if (mode.m_floodCount == std::ssize(times)) {
    std::shift_left(times.begin(), times.end(), 1);
    --mode.m_floodCount;
  }
  times[mode.m_floodCount++] = NowMs();
  if (mode.m_floodCount == std::ssize(times) && times.back() - times.front() < kThreeFloodsTime) Punish(mode);
}

// Three lines, and any fourth. Of the middle one, which holds the player's name, nothing is asked.
void HearPrayer(CGameMode& mode) {
  constexpr int kOpening = 790, kPlea = 793, kTooGrown = 2015;
  const CClientContext& context = CClientContext::GetInstance();
  const int job = context.GetEffectiveJob();
  if (!IsSuperNoviceJobEx(job) || mode.GetPlayer().m_stateId == kStateDead) return;
  const auto getText = g_serviceType == kServiceKorea ? GetMsgString : GetMsgTableEntry;
  if (mode.m_recentChats[7] != getText(kOpening) || mode.m_recentChats[9] != getText(kPlea)) return;
  if ((context.IsSuperNoviceJob(job) && context.m_baseLevel >= 99) ||
      (context.IsExSuperNoviceJob(job) && context.m_baseLevel >= 150)) {
    Refuse(kTooGrown);
  } else {
    PacketBuilder(PACKET_CZ_PRAYER).Send();
  }
}

// False when the player has been punished for speed alone.
bool JudgeFullHistory(CGameMode& mode, std::uint32_t span) {
  constexpr std::size_t kLongLine = 20;
  if (span && span < kBurstTime) {
    Punish(mode);
    return false;
  }
  const auto isLong = [](const std::string& line) { return line.size() >= kLongLine; };
  if (span && span < kFloodTime && std::ranges::all_of(std::span(mode.m_recentChats).first(kEarlierLines), isLong)) {
    Chat("TOO FAST CHATTING!", kChatSalmon);
    Punish(mode);
  }
  HearPrayer(mode);
  return true;
}

}  // namespace

void WatchMapChat(CGameMode& mode, const std::string& line) {
  constexpr int kCopiesOfFlood = 3;
  RememberLine(mode, line);
  const std::uint32_t span = ElapsedMs(mode.m_recentChatTimes[0]);
  int copies = 0;
  for (int i = 0; i < mode.m_recentChatCount && copies < kCopiesOfFlood; ++i) {
    if (i == kEarlierLines && !JudgeFullHistory(mode, span)) return;
    copies += span && IsNearCopy(line, mode.m_recentChats[i]) && ElapsedMs(mode.m_recentChatTimes[i]) < kFloodTime;
  }
  if (copies == kCopiesOfFlood) CountFlood(mode);
}
