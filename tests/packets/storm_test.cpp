// The running game is sent every routed packet, in any order and with any content.
#include <algorithm>
#include <cstdlib>
#include <random>

#include "game/game_run.h"
#include "net/connection.h"
#include "net/packed_pos.h"
#include "net/packet_builder.h"
#include "packets/routes.h"
#include "sample/texts/item_catalog.h"
#include "sample/village/places.h"

namespace {

class PacketStorm : public GameRun, public testing::WithParamInterface<unsigned> {
 protected:
  int Below(int count) { return static_cast<int>(random() % count); }

  // Its fields are mostly what names something real: actors, small indexes, items, skills and cells nearby.
  Bytes Invent(std::uint16_t id) {
    constexpr std::uint16_t kItems[] = {goods::kApple,        goods::kBread,         goods::kFeather,
                                        goods::kPineCone,     goods::kPracticeSword, goods::kFruitKnife,
                                        goods::kWoodenShield, goods::kCoat};
    const bool isFixed = PacketBuilder(id).Finish().size() == 2;
    const std::size_t length = CQrvConnection::GetPacketSize(id) + (isFixed ? 0 : Below(4) * Below(80));
    const auto actor = [&] { return Below(4) == 0 ? kAccountId : 1000200u + Below(6); };
    ByteWriter bytes;
    bytes.U16(id);
    if (!isFixed) bytes.U16(length);
    if (Below(2) == 0) bytes.U32(actor());
    for (const int kinds = Below(4) == 0 ? 12 : 9; bytes.Size() < length;) {
      const int kind = Below(kinds);
      if (kind == 0) bytes.U32(actor());
      if (kind == 1) bytes.U16(kItems[Below(std::size(kItems))]);
      if (kind == 2) bytes.Span(EncodeMovePos(places::kStart.x + Below(5), places::kStart.y + Below(5), Below(8)));
      if (kind == 3) bytes.U8(Below(3));
      if (kind == 4) bytes.U16(Below(1100));
      if (kind == 5 || kind == 6) bytes.U16(Below(8));
      if (kind == 7 || kind == 8) bytes.U16(0);
      if (kind == 9) bytes.U32(random());
      if (kind == 10) bytes.U32(Below(2) ? 0x7FFFFFFF : 0x80000000);
      if (kind == 11) bytes.Raw("%s%n..\\^ff");
    }
    Bytes packet = bytes.Take();
    packet.resize(length);
    return packet;
  }

  // Some packets end the mode, or the program.
  void ComeBack() {
    CModeController& modes = CModeController::GetInstance();
    Step(2);
    if (modes.GetMode()) modes.LeaveMode();
    modes.m_isRunning = true;
    HangUp();
    CQrvConnection::GetInstance().Disconnect();
    Connect();
    Context().m_mapName = places::kVillage;
    Context().SetPlayerPosition(places::kStart.x, places::kStart.y, 0);
    modes.EnterMode(kGameMode, Context().m_mapName + ".rsw");
    Step();
  }

  std::mt19937 random{GetParam()};
};

// STORM_ROUNDS and STORM_SEED in the environment make it longer, or another one.
TEST_P(PacketStorm, LeavesTheClientRunning) {
  const char *rounds = std::getenv("STORM_ROUNDS"), *seed = std::getenv("STORM_SEED");
  if (seed) random.seed(std::atoi(seed));
  std::vector<Route> routes = GatherRoutes();
  std::vector<std::uint16_t> endings;
  for (int left = rounds ? std::atoi(rounds) : 2; left > 0; --left) {
    std::ranges::shuffle(routes, random);
    for (const Route& route : routes) {
      // Mostly the game goes on for long, so that much piles up in it.
      if (std::ranges::count(endings, route.id) && left % 50 != 1) continue;
      Receive(Invent(route.id));
      if (!Mode().m_loopCond || Mode().m_zoneChangeTime || !CQrvConnection::GetInstance().IsOpen()) {
        endings.push_back(route.id);
        ComeBack();
      }
      if (Below(25) == 0) Step();
      ASSERT_TRUE(GetGameMode() && Mode().m_loopCond) << std::hex << route.id;
    }
    DrawFrame();
    Sent(), chat.clear(), sounds.clear(), boxes.clear();
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, PacketStorm, testing::Values(1, 2, 3));

}  // namespace
