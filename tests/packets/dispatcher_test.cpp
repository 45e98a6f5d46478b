#include <set>

#include "app/site_config.h"
#include "base/clock.h"
#include "data/guild_info.h"
#include "game/game_run.h"
#include "packets/routes.h"
#include "render/renderer.h"
#include "ui/signs/balloon_text.h"

namespace {

class Dispatcher : public GameRun {
 protected:
  static ServerPacket Range(int cells) { return ServerPacket(0x013A).U16(2, cells); }
  void ReceiveAtOnce(const std::vector<Bytes>& packets) {
    Bytes burst;
    for (const Bytes& packet : packets) burst.insert(burst.end(), packet.begin(), packet.end());
    Receive(burst);
  }
};

}  // namespace

TEST_F(Dispatcher, KnowsEachIdOnceAndAnswersTheOperatorsPairs) {
  std::set<int> ids;
  for (const Route& route : GatherRoutes()) EXPECT_TRUE(ids.insert(route.id).second) << std::hex << route.id;
  const std::vector<std::uint32_t> pairs = SiteConfig::GetInstance().GetNumbers("answer_pairs");
  ASSERT_EQ(pairs.size(), 2 * 84u);
  for (std::size_t i = 0; i < pairs.size(); i += 2) {
    EXPECT_TRUE(ids.insert(pairs[i]).second) << std::hex << pairs[i];
    Receive(ServerPacket(pairs[i]));
    EXPECT_EQ(Sent(), std::vector<Bytes>{ServerPacket(pairs[i + 1])});
  }
}

TEST_F(Dispatcher, SetsTheSingleValues) {
  Mode().m_warpPending = 1;
  ReceiveAtOnce({ServerPacket(0x0093), Range(9), ServerPacket(0x014E).U32(2, 0xD7),
                 ServerPacket(0x02DE).U16(2, 3).U16(4, -1), ServerPacket(0x083D).U16(2, 40).U16(4, 50)});
  EXPECT_EQ(Mode().m_warpPending, 0);
  EXPECT_EQ(Context().m_attackRange, 9);
  EXPECT_EQ(CGuildInfo::GetInstance().m_guildState, 0xD7);
  EXPECT_EQ(std::pair(g_battleScoreA, g_battleScoreB), std::pair(3, -1));
  EXPECT_EQ(std::pair(Context().m_storeSearch.x, Context().m_storeSearch.y), std::pair(40, 50));
}

TEST_F(Dispatcher, OnlyAnUnknownIdDropsWhatFollows) {
  const Bytes tooShort{0xE7, 0x02, 4, 0}, replayEvent{0xAE, 0x08, 6, 0, 0x89, 0x03}, unknown{0xFF, 0xFF, 4, 0};
  int cells = 1;
  for (const Bytes& skipped : {Bytes(ServerPacket(0x0283)), Bytes(ServerPacket(0x01C7)), tooShort, replayEvent}) {
    ReceiveAtOnce({skipped, Range(++cells)});
    EXPECT_EQ(Context().m_attackRange, cells);
  }
  EXPECT_EQ(SentHex(), "");
  EXPECT_EQ(boxes, std::vector<std::string>{"No Packet Encryption !!!"});
  ReceiveAtOnce({Range(20), unknown, Range(21)});
  EXPECT_EQ(Context().m_attackRange, 20);
  Receive(Range(22));
  EXPECT_EQ(Context().m_attackRange, 22);
}

TEST_F(Dispatcher, AFloodOfSlowPacketsLeavesRoomForFrames) {
  const ServerPacket move = ServerPacket(0x0091).Text(2, "pondvillage.gat").U16(18, 100).U16(20, 80);
  ReceiveAtOnce({move, move, Range(7)});
  EXPECT_EQ(Context().m_attackRange, 1);
  Step(2);
  EXPECT_EQ(Context().m_attackRange, 7);
}

TEST_F(Dispatcher, TellsEachHourOfPlayOnce) {
  constexpr std::uint32_t kHour = 3600000;
  Skip(kHour - 100);
  Step();
  EXPECT_FALSE(Mode().m_noticeBalloon);
  Wait(100);
  ASSERT_TRUE(Mode().m_noticeBalloon);
  const UITransBalloonText& notice = *Mode().m_noticeBalloon;
  EXPECT_EQ(notice.m_lines.at(0), "1 시간이 경과했습니다.");
  EXPECT_EQ(notice.m_x + notice.m_w / 2, 512);
  const std::uint32_t shown = Mode().m_noticeTime;
  Step(3);
  EXPECT_EQ(Mode().m_noticeTime, shown);
  Skip(kHour);
  Step();
  EXPECT_EQ(Mode().m_noticeBalloon->m_lines.at(0), "2 시간이 경과했습니다.");
}
