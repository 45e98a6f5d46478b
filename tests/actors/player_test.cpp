#include "actors/pc/player.h"

#include "base/clock.h"
#include "data/client_context.h"
#include "world/path.h"
#include "world/test_map.h"

namespace {

class Player : public MapTest {};

}  // namespace

TEST_F(Player, WalksCellByCellInTimeWithTheServer) {
  WriteMap();
  EXPECT_TRUE(Load([](CWorld& world) {
    CPathPlanner::GetInstance().m_attr = world.m_attr;
    std::uint32_t now = 50000000;
    FreezeClock(now);
    CPlayer& player = *world.m_player;
    player.m_pos = {2.5f, 0, 2.5f};  // the middle of the cell (60, 60)
    world.Process();
    player.m_moveStartTime = CClientContext::GetInstance().GetServerTime();
    ASSERT_TRUE(player.FindPath(kCells, kCells, 8, 8, kCells + 4, kCells, 150));
    player.SetState(1);
    EXPECT_EQ(player.m_baseAction, 8);

    for (int tick = 0; tick < 19; ++tick) {
      FreezeClock(now += 16);
      world.Process();
    }
    EXPECT_NEAR(player.m_pos.x, 2.5f + 5 * 304 / 150.0f, 0.2f);
    EXPECT_EQ(player.m_pos.z, 2.5f);
    EXPECT_NEAR(player.m_roty, 90, 0.01f) << "to the east";

    FreezeClock(now += 5000);  // a long frame
    world.Process();
    EXPECT_EQ(player.m_pos.x, 22.5f);
    EXPECT_EQ(player.m_stateId, 0);
    ResumeClock();
  }));
}
