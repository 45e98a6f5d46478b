#include "actors/game_actor.h"
#include "base/keys.h"
#include "game/game_run.h"
#include "net/packed_pos.h"
#include "ui/signs/chat_room_title.h"
#include "ui/signs/merchant_shop_title.h"
#include "world/world.h"

using SignsOverTheWorld = GameRun;

TEST_F(SignsOverTheWorld, OpenTheirShopsAndRoomsOnADoubleClick) {
  constexpr std::uint32_t kOwner = 0x77;
  Receive(ServerPacket(0x0857).U32(5, kOwner).U16(9, 150).U16(21, 2).U8(54, 1).Span(55, EncodeMovePos(98, 90, 3)));
  const CGameActor* owner = Context().FindActor(kOwner);
  ASSERT_TRUE(owner);
  const auto open = [&](const Bytes& news, const auto& sign) {
    Receive(news);
    Wait(1100);  // such requests keep a second apart
    Sent();
    ASSERT_TRUE(sign);
    DoubleClick(*sign, 5, 5);
  };
  const auto makeRoom = [](int type) -> Bytes {
    return ServerPacket(0x00D7).U32(4, kOwner).U32(8, 5).U16(12, 9).U16(14, 2).U8(16, type).Text(17, "Talk");
  };

  open(ServerPacket(0x0131).U32(2, kOwner).Text(6, "Apples"), owner->m_shopTitle);
  EXPECT_EQ(SentHex(), "0130 77000000|");
  Receive(ServerPacket(0x0132).U32(2, kOwner));
  open(makeRoom(ChatRoomInfo::kOpen), owner->m_chatTitle);
  EXPECT_EQ(SentHex(), "00D9 050000000000000000000000|");
  open(makeRoom(ChatRoomInfo::kLocked), owner->m_chatTitle);
  Type("pass");
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "00D9 050000007061737300000000|");
}

TEST_F(SignsOverTheWorld, ABattlefieldShowsTheArmsOfBothSides) {
  Mode().m_world->m_mapFlags[CWorld::kBattlefieldMap] = 1;
  Wait(300);
  Receive(ServerPacket(0x02DE).U16(2, 12).U16(4, 3));
  DrawFrame();  // they are queued behind one frame for the next
  const std::vector<std::uint32_t> frame = DrawFrame();
  const auto getRedOverBlue = [&](int y) {
    const std::uint32_t pixel = frame[y * 1024 + 1024 - 274];
    return static_cast<int>(pixel >> 16) - static_cast<int>(pixel & 0xFF);
  };
  EXPECT_GT(getRedOverBlue(32), 90);
  EXPECT_LT(getRedOverBlue(90), -60);
  EXPECT_EQ(flaws, std::vector<std::string>());
}
