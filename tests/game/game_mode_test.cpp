#include "game/game_run.h"
#include "sample/server/server.h"
using GameLife = GameRun;
TEST_F(GameLife, Look) { Wait(400); SaveFrame("/tmp/frame.jpg"); for (auto& p : sentOnEntering) printf("%04X\n", Packet(p).Id());
Receive(ServerPacket(0x013A).U16(2,7)); EXPECT_EQ(Context().m_attackRange, 7); Receive(ServerPacket(0x085B)); EXPECT_EQ(SentHex(), "0929|"); }
TEST_F(GameLife, Empty) {}
TEST_F(ServedGameRun, Enters) { Step(5); EXPECT_GE(server->zoneRequests.size(), 2u); }
