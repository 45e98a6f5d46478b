#include "spare/granny_pc.h"

#include <cmath>

#include "actors/crowd_run.h"

using GrannyPc = CrowdRun;

TEST_F(GrannyPc, LivesWithoutItsFiles) {
  CGameActor& figure = *World().AddActor(std::make_unique<CGrannyPc>());
  ActorInfo info;
  info.gid = 7, info.x = 102, info.y = 92;
  figure.SendMsg(nullptr, AM_APPEAR, ToMsgArg(&info));
  figure.SetState(kStateAttack);
  Step(3);
  EXPECT_EQ(figure.m_stateId, kStateStand);
}

TEST_F(GrannyPc, IsWholeAndShadesTheGround) {
  auto& figure = static_cast<CGrannyPc&>(*World().AddActor(std::make_unique<CGrannyPc>()));
  ActorInfo info;
  info.gid = 7, info.x = 103, info.y = 92;
  figure.SendMsg(nullptr, AM_APPEAR, ToMsgArg(&info));
  Wait(400);
  const Point ground = ToScreen(figure.m_pos + Vec3{0, 0, -2});
  const auto getRed = [&] { return DrawFrame()[ground.y * 1024 + ground.x] >> 16 & 255; };
  const std::uint32_t bare = getRed();
  PosedModel& part = figure.m_parts[0];
  part.Load("hootling_7.gr2");
  EXPECT_LT(getRed(), bare * 9 / 10);
  EXPECT_TRUE(std::ranges::all_of(part.GetMesh(0).vertices, [](const GrannyVertex& vertex) {
    return std::isfinite(vertex.position.x + vertex.position.y + vertex.position.z);
  }));
}
