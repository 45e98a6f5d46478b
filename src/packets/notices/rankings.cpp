// The ten best of a trade, and the player's own points.
#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>

#include "app/home_text.h"
#include "app/messages.h"
#include "game/notices.h"
#include "packets/routes.h"

namespace {

struct Ranking {
  int listId, gainId, job;  // three of them share their packets, which then end in the job
  std::string_view banner;
  std::uint32_t bannerColor, entryColor;
  int gainMessage;
  std::uint32_t gainColor;
  std::string_view englishBanner = banner;
  std::size_t ruleLength = 43;
};

// clang-format off
constexpr Ranking kRankings[] = {
    {0x0219, 0x021B, 0,    "========== BLACKSMITH RANK ============",   0x9B9B9B, 0xCDCDCD, 901,  0xCDCDCD},
    {0x021A, 0x021C, 0,    "=========== ALCHEMIST RANK =============",  0x9BCD9B, 0xCDFFCD, 902,  0xCDFFCD},
    {0x0226, 0x0224, 0,    "============ TAEKWON RANK =============",   0xCD9B9B, 0xFFCDCD, 926,  0xFFCDCD},
    {0x0238, 0x0236, 0,    "=========== 학살자 RANK ==============",    0x9B9B9B, 0xCDCDCD, 953,  0xCDCDCD,
                           "=========== SLAYER RANK ==============", 38},
    {0x0282, 0x0280, 4050, "============ TAIMING RANK ===============", 0x9B9BCD, 0xCDCDFF, 1189, 0xFFCDCD},
    {0x0282, 0x0280, 4051, "========== DEATHKNIGHT RANK ===========",   0x050505, 0x9B9B9B, 1209, 0xFFCDCD},
    {0x0282, 0x0280, 4052, "========== COLLECTOR RANK ===========",     0x9BCDCD, 0xCDFFFF, 1264, 0xFFCDCD},
};
// clang-format on

const Ranking* FindRanking(int packetId, int job) {
  const Ranking* ranking = std::ranges::find_if(kRankings, [=](const Ranking& row) {
    return (row.listId == packetId || row.gainId == packetId) && row.job == job;
  });
  return ranking == std::end(kRankings) ? nullptr : ranking;
}

void OnRankingList(CGameMode&, Packet packet) {
  constexpr int kPlaces = 10;
  const Ranking* ranking = FindRanking(packet.Id(), packet.I16(282));
  if (!ranking) return;
  Chat(HomeText(ranking->banner, ranking->englishBanner), ranking->bannerColor);
  for (int i = 0; i < kPlaces; ++i) {
    Chat(FormatToString("%s[ %d ] %16s  :  %4d POINT", i + 1 < kPlaces ? " " : "", i + 1, packet.Text(2 + 24 * i, 24),
                        packet.I32(242 + 4 * i)),
         ranking->entryColor);
  }
  Chat(std::string(ranking->ruleLength, '='), ranking->bannerColor);
}

void OnRankingPoints(CGameMode&, Packet packet) {
  if (const Ranking* ranking = FindRanking(packet.Id(), packet.I16(10))) {
    Chat(FormatMsg(ranking->gainMessage, packet.I32(2), packet.I32(6)), ranking->gainColor);
  }
}

constexpr Route kRankingRoutes[] = {
    {0x0219, OnRankingList},   {0x021A, OnRankingList},   {0x0226, OnRankingList},   {0x0238, OnRankingList},
    {0x0282, OnRankingList},   {0x021B, OnRankingPoints}, {0x021C, OnRankingPoints}, {0x0224, OnRankingPoints},
    {0x0236, OnRankingPoints}, {0x0280, OnRankingPoints},
};

}  // namespace

Routes GetRankingRoutes() { return kRankingRoutes; }
