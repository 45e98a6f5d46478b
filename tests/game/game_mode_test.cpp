#include "game/game_run.h"
#include "sample/server/server.h"

using GameLife = GameRun;

TEST_F(GameLife, TellsTheServerThatTheMapStands) {
  std::vector<int> ids;
  for (const Bytes& packet : sentOnEntering) ids.push_back(Packet(packet).Id());
  const auto loaded = std::ranges::find(ids, 0x007D);
  EXPECT_NE(std::find(loaded, ids.end(), 0x0364), ids.end());
}

TEST_F(ServedGameRun, EntersTheVillage) {
  const auto isLoaded = [](const Bytes& packet) { return Packet(packet).Id() == 0x007D; };
  EXPECT_TRUE(StepUntil([&] { return std::ranges::any_of(server->zoneRequests, isLoaded); }));
}
