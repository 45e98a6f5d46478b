// What the player sees of an emblem that the master of another guild uploads to the sample's server.
#include <zlib.h>

#include "actors/game_actor.h"
#include "app/site_config.h"
#include "platform/files.h"
#include "res/bitmap_res.h"
#include "ui/signs/name_balloon_text.h"
#include "windows/goods_run.h"
#include "world/world.h"

namespace {

// Wren has a connection, but no client.
class ForeignEmblem : public GoodsRun {
 protected:
  void LetWrenFoundAGuild() {
    const SampleServer::Ticket ticket = server->Admit("Wren");
    const std::vector<std::uint32_t> seeds = SiteConfig::GetInstance().GetNumbers("zone_seeds");
    wrenId = ticket.accountId;
    mixer.Seed(seeds.at(0), seeds.at(1), seeds.at(2));
    socket->SetNonBlocking();
    socket->Connect("127.0.0.1", server->options.zonePort);
    WrenSends(PacketBuilder(0x0363).U32(wrenId).U32(ticket.charId).U32(ticket.loginId1).U32(0).U8(1));
    server->zone->FindPlayer(wrenId)->cell = {104, 92};
    WrenSends(PacketBuilder(0x007D));
    WrenSends(PacketBuilder(0x0165).U32(ticket.charId).Text("Herons", 24));
  }

  void WrenSends(PacketBuilder request) {
    Bytes bytes = request.Finish();
    const int mask = mixer.Next();
    bytes[0] ^= mask & 0xFF, bytes[1] ^= mask >> 8;
    socket->Send(bytes.data(), static_cast<int>(bytes.size()));
    Settle();
  }

  void WrenUploads(const std::string& name) {
    const Bytes file = platform::ReadFile("emblem\\" + name).value();
    uLongf size = compressBound(file.size());
    Bytes packed(size);
    ASSERT_EQ(compress(packed.data(), &size, file.data(), file.size()), Z_OK);
    WrenSends(PacketBuilder(0x0153).Span(ByteSpan(packed).first(size)));
    AwaitEmblem();
  }

  // The client paces its requests for emblems.
  void AwaitEmblem() {
    Step(2);
    ASSERT_TRUE(StepUntil([] { return Mode().m_pendingEmblemGuilds.empty(); }));
    Settle();
  }

  CGameActor& Wren() const { return *Context().FindActor(wrenId); }

  void PointAtWren() {
    MoveMouse({Wren().m_screenX, Wren().m_screenY - 30});
    Settle();
    ASSERT_TRUE(Mode().m_hoverBalloon);
  }

  // How often the picture of that file stands on the screen.
  int CountOnScreen(const std::string& name) {
    constexpr int kWidth = 1024, kSize = 24;
    CBitmapRes emblem;
    EXPECT_TRUE(emblem.Decode(name, platform::ReadFile("emblem\\" + name).value()));
    const std::vector<std::uint32_t> frame = DrawFrame();
    int count = 0;
    for (int corner = 0; corner + kSize * kWidth < std::ssize(frame); ++corner) {
      int i = 0;
      while (i < kSize * kSize && frame[corner + i / kSize * kWidth + i % kSize] == (emblem.m_pixels[i] & 0xFFFFFF))
        ++i;
      count += i == kSize * kSize;
    }
    return count;
  }

  std::uint32_t wrenId = 0;
  std::unique_ptr<platform::TcpSocket> socket = platform::TcpSocket::Create();
  CPacketIdScrambler mixer;
};

TEST_F(ForeignEmblem, StandsByTheNameWhileTheGuildLasts) {
  LetWrenFoundAGuild();
  WrenUploads("pond.bmp");
  PointAtWren();
  EXPECT_EQ(CountOnScreen("pond.bmp"), 1);
  WrenUploads("sun.bmp");
  EXPECT_EQ(CountOnScreen("sun.bmp"), 1);

  WrenSends(PacketBuilder(0x0153).Raw("no picture"));
  AwaitEmblem();
  EXPECT_EQ(CountOnScreen("sun.bmp"), 0);
  EXPECT_TRUE(boxes.empty());

  WrenUploads("pond.bmp");
  WrenSends(PacketBuilder(0x015D).Text("Herons", 40));
  EXPECT_EQ(CountOnScreen("pond.bmp"), 0);
}

TEST_F(ForeignEmblem, FloatsAboveFightersThoughItComesAfterThem) {
  LetWrenFoundAGuild();
  WrenUploads("pond.bmp");
  Mode().m_world->m_mapFlags[CWorld::kPvpMap] = 1;
  Wren().AttachEmblem();
  Step(2);
  EXPECT_EQ(CountOnScreen("pond.bmp"), 1);
  WrenUploads("sun.bmp");
  EXPECT_EQ(CountOnScreen("sun.bmp"), 1);
  WrenSends(PacketBuilder(0x015D).Text("Herons", 40));
  EXPECT_EQ(CountOnScreen("sun.bmp"), 0);
}

}  // namespace
