#include "game/game_run.h"

namespace {

// Only the home service has the table of quests' titles.
struct QuestHunt : GameRun {
  QuestHunt() { isEnglish = true; }
};

TEST_F(QuestHunt, IsNamedInTheChatAndPutOnHoldByARightClick) {
  Receive(ServerPacket(0x02B3).U32(2, 1002).U8(6, 1).U16(15, 1).U32(17, 1002).Text(23, "Mossback"));
  chat.clear();
  Receive(ServerPacket(0x02B5).U32(6, 1002).U32(10, 1002).U16(14, 3).U16(16, 1));
  EXPECT_EQ(TakeChat(), "[Moss in the Yard] Mossback 1 / 3|");
  Step();
  Sent();
  ASSERT_TRUE(IsOpen(kWndQuestDisplay));
  Click(Window(kWndQuestDisplay), true);
  EXPECT_EQ(SentHex(), "02B6 EA03000000|");

  Receive(ServerPacket(0x02B7).U32(2, 1002).U8(6, 0));
  UIWindow& window = *Windows().MakeWindow(kWndNewQuest);
  EXPECT_FALSE(IsOpen(kWndNotifyQuest));
  window.SendMsg(nullptr, UM_TABCHANGED, 1);
  Click({window.m_x + 60, window.m_y + 26}, true);
  EXPECT_EQ(SentHex(), "02B6 EA03000001|");
}

}  // namespace
