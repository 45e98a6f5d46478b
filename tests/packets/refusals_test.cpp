#include "app/client_info.h"
#include "app/messages.h"
#include "data/items/item_table.h"
#include "game/game_run.h"
#include "game/notices.h"
#include "platform/window/window.h"
#include "ui/window.h"

using Refusals = GameRun;

TEST_F(Refusals, ADismissalTellsItsReasonAndEndsTheProgram) {
  const std::pair<int, std::string> kCases[] = {{2, GetMsgString(5) + std::string("(2)")},
                                                {7, GetMsgString(3) + std::string("(7)")},
                                                {115, GetMsgString(2347) + std::string("(115)")},
                                                {15, GetMsgString(1816)}};
  for (const auto& [reason, text] : kCases) {
    Mode().m_loopCond = 1;
    Mode().DispatchPacket(Packet(Bytes(ServerPacket(0x0081).U8(2, reason))));
    EXPECT_EQ(boxes.back(), text);
  }
  EXPECT_FALSE(CQrvConnection::GetInstance().IsOpen());
  EXPECT_FALSE(CModeController::GetInstance().m_isRunning);
}

TEST_F(Refusals, ADismissalUnderAnOpenBoxCanBeReadAndClickedAway) {
  int frame = 0;
  answerBox = [&] {
    if (++frame == 1) Receive(ServerPacket(0x0081).U8(2, 3));
    if (frame == 5) {
      const UIWindow& button = **std::ranges::find(Windows().m_modalWnd->m_children, kBtnOk, &UIWindow::m_id);
      CMouseDevice& mouse = CMouseDevice::GetInstance();
      mouse.m_x = mouse.m_y = 5;
      button.GetGlobalPos(mouse.m_x, mouse.m_y);
    }
    platform::HoldMouseButtons(frame == 7, false);
    return 0;
  };
  NoticeBox("Something else");
  EXPECT_GT(frame, 7);
  EXPECT_EQ(boxes.back(), GetMsgString(241) + std::string("(3)"));
}

TEST_F(Refusals, NoticesGoToTheChat) {
  Context().SetQuestState({.id = 5000, .isActive = 1, .end = {}, .huntCount = 0, .hunts = {}});
  Receive(ServerPacket(0x00B3).U8(2, 0));
  Receive(ServerPacket(0x00CD).U8(2, 0));
  Receive(ServerPacket(0x00CD).U8(2, 1));
  Receive(ServerPacket(0x00C2).U32(2, 70000));
  g_serviceType = kServiceChina;
  Receive(ServerPacket(0x00C2).U32(2, 70000));
  Receive(ServerPacket(0x02B4).U32(2, 4999));
  Receive(ServerPacket(0x02B4).U32(2, 5000));
  const std::vector<ChatLine> expected = {{GetMsgString(152), 0x0032FF},
                                          {GetMsgString(151), 0x0032FF},
                                          {FormatMsg(178, 70000), 0x00FFFF},
                                          {GetMsgString(827), 0x00FFFF},
                                          {FormatMsg(1611, GetQuestDisplayInfo(5000).m_title), 0x00FFFF, kChatQuest}};
  EXPECT_EQ(chat, expected);
  EXPECT_TRUE(Context().m_questList.empty());
  EXPECT_TRUE(Mode().m_loopCond);
}
