// What one message leaves behind, and the next no longer fits: answers that refuse, come late or never, or are about
// another thing.
#include <functional>
#include <string>
#include <utility>

#include "actors/pc/player.h"
#include "base/keys.h"
#include "game/asking_run.h"
#include "sample/texts/item_catalog.h"
#include "ui/controls/scroll_bar.h"
#include "ui/controls/tab_control.h"
#include "ui/text/text_viewer.h"
#include "windows/info/show_info.h"

namespace {

class LateAnswers : public AskingRun {
 protected:
  static constexpr int kApples = 5, kBread = 6;

  LateAnswers() { isEnglish = true; }

  void SetUp() override {
    AskingRun::SetUp();
    Windows().DeleteWindow(kWndTipOfTheDay);
    Context().m_invenItemList.Add(MakeItem(kApples, goods::kApple, 20));
    Context().m_invenItemList.Add(MakeItem(kBread, goods::kBread, 20));
  }

  static int CountOf(int index) { return Context().GetItemByIndex(index).m_count; }

  void BeginTrade() { Receive(ServerPacket(0x01F5).U8(2, 3)); }

  void AnswerOffer(int index, int result = 0) { Receive(ServerPacket(0x00EA).U16(2, index).U8(4, result)); }
};

TEST_F(LateAnswers, WordsAboutOtherThingsLeaveTheOfferOnTheTable) {
  BeginTrade();
  Ask(MM_EXCHANGE_OFFER, kApples, 4);
  AnswerOffer(kApples);
  Receive(ServerPacket(0x00B1).U16(2, 20).U32(4, 700));
  Receive(ServerPacket(0x07FA).U16(4, kBread).U16(6, 1));
  EXPECT_EQ(Context().GetExchangeItemCount(), 1);

  Receive(ServerPacket(0x00F0));
  Receive(ServerPacket(0x00B1).U16(2, 20).U32(4, 800));
  EXPECT_EQ(Context().GetExchangeItemCount(), 0);
}

TEST_F(LateAnswers, ARefusedOfferLeavesTheWayFreeForTheNext) {
  BeginTrade();
  ASSERT_TRUE(Mode().TakeItemMoveTurn());
  Ask(MM_EXCHANGE_OFFER, kApples, 4);
  AnswerOffer(kApples, 1);
  EXPECT_TRUE(Mode().TakeItemMoveTurn());
}

TEST_F(LateAnswers, ARefusalOfAnyKindEndsTheWaitForAnItem) {
  for (const int reason : {0, 1, 2, 3}) {
    EXPECT_NE(Ask(MM_USE_ITEM, kApples), "") << reason;
    Receive(ServerPacket(0x0189).U16(2, reason));
  }
}

// Neither the bag nor the ground stays out of reach.
TEST_F(LateAnswers, WhatIsNeverAnsweredIsForgotten) {
  CPlayer& player = Mode().GetPlayer();
  const Point here = Mode().GetPlayerCellPos();
  Receive(ServerPacket(0x009D).U32(2, 77).U16(6, goods::kBread).U16(9, here.x).U16(11, here.y).U16(13, 1));
  const std::pair<const char*, std::function<void()>> asks[] = {
      {"089E ", [&] { Mode().SendMsg(MM_DROP_ITEM, kApples, 1); }},
      {"0439 ", [&] { Mode().SendMsg(MM_USE_ITEM, kApples); }},
      {"089F ",
       [&] {
         player.SendMsg(nullptr, AM_ORDER_PICKUP, 77);
         Step(3);
       }},
  };
  for (const auto& [request, ask] : asks) {
    SCOPED_TRACE(request);
    const auto isSent = [&] { return ask(), SentHex().find(request) != std::string::npos; };
    EXPECT_TRUE(isSent());
    Wait(1000);
    EXPECT_FALSE(isSent());
    Wait(1100);
    EXPECT_TRUE(isSent());
    Wait(2100);
  }
}

// Only the server knows who lives in an egg. Meanwhile the player looks at something else.
TEST_F(LateAnswers, APetIsDescribedOnlyBesideItsEgg) {
  const Bytes answer = ServerPacket(0x01A2).Text(2, "Pebble").U16(27, 10005).U16(35, 1002);
  ITEM_INFO egg = MakeItem(9, goods::kMossbackEgg, 1);
  egg.m_isIdentified = 1;
  const auto isDescribed = [] {
    return Find<UITextViewer>(kWndItemCollection).GetAllText().find("Pebble") != std::string::npos;
  };
  ShowItemInfo(egg);
  Receive(answer);
  EXPECT_TRUE(isDescribed());
  ShowItemInfo(MakeItem(kApples, goods::kApple, 1));
  Receive(answer);
  EXPECT_FALSE(isDescribed());
}

TEST_F(LateAnswers, NewMailLeavesTheListWhereThePlayerReads) {
  const auto list = [](int letters) {
    ServerPacket packet(0x0240);
    packet.U32(4, letters).Grow(8 + 73 * letters);
    for (int i = 0; i < letters; ++i) packet.U32(8 + 73 * i, i + 1).Text(12 + 73 * i, "Hello");
    return packet;
  };
  Receive(ServerPacket(0x0260));
  Receive(list(30));
  UIScrollBar& bar = Find<UIScrollBar>(kWndMailList);
  bar.SetPos(7);
  Receive(list(31));
  EXPECT_EQ(bar.GetPos(), 7);
}

// The answers don't repeat how many. The first letter was given up, and its answer comes while the second is written.
TEST_F(LateAnswers, EachAttachmentTakesItsOwnAmount) {
  const auto attach = [this](int index, std::string_view count) {
    Mode().BeginItemDrag(kDragInventory, Context().GetItemByIndex(index), CountOf(index), 0);
    Window(kWndMailList).DragAndDrop(9, 9, &Mode().m_dragInfo);
    Type(count);
    Press(kKeyEnter);
    return SentHex();
  };
  const auto answer = [this](int index, int result = 0) { Receive(ServerPacket(0x0255).U16(2, index).U8(4, result)); };
  for (const int firstResult : {0, 1}) {
    const int apples = CountOf(kApples), bread = CountOf(kBread);
    Receive(ServerPacket(0x0260));
    Windows().Tell(kWndMailList, UM_MAIL_WRITETO, ToMsgArg("Wren"));
    Sent();
    EXPECT_EQ(attach(kApples, "3"), "0247 050003000000|");
    Push(kWndMailList, kBtnCancel);
    Windows().Tell(kWndMailList, UM_MAIL_WRITETO, ToMsgArg("Wren"));
    Sent();
    EXPECT_EQ(attach(kBread, "5"), "0247 060005000000|");
    answer(kApples, firstResult);
    answer(kBread);
    EXPECT_EQ(CountOf(kApples), apples - (firstResult == 0 ? 3 : 0));
    EXPECT_EQ(CountOf(kBread), bread - 5);
    EXPECT_EQ(attach(kApples, "1"), "") << "the letter holds the bread";
    Windows().DeleteWindow(kWndMailList);
    Step();
  }

  // One that is never answered doesn't stand before the next of the same things.
  Ask(MM_MAIL_ATTACH, kApples, 3);
  Skip(6000);
  Ask(MM_MAIL_ATTACH, kApples, 5);
  const int apples = CountOf(kApples);
  answer(kApples);
  EXPECT_EQ(CountOf(kApples), apples - 5);
  EXPECT_TRUE(Context().m_mailAttachments.empty());
}

// The window has gone with the map; what lies with the server is asked back.
TEST_F(LateAnswers, AHalfWrittenLetterGivesItsThingsBack) {
  Receive(ServerPacket(0x0260));
  Ask(MM_MAIL_ATTACH, kApples, 3);
  Context().m_isMailAttachPending = 1;
  Receive(ServerPacket(0x0091).Text(2, Context().m_mapName + ".gat").U16(18, 100).U16(20, 92));
  Step(3);
  Sent();
  Receive(ServerPacket(0x0260));
  EXPECT_NE(SentHex().find("0246 0000|"), std::string::npos);
}

TEST_F(LateAnswers, ARefusedLotLeavesTheNextOneOnTheForm) {
  constexpr int kSell = 1;
  Receive(ServerPacket(0x025F));
  Window(kWndAuction).SendMsg(&Find<UITabControl>(kWndAuction), UM_TABCHANGED, kSell);
  Sent();
  for (const int index : {kApples, kBread}) {
    Mode().BeginItemDrag(kDragInventory, Context().GetItemByIndex(index), 1, 0);
    Window(kWndAuction).DragAndDrop(9, 9, &Mode().m_dragInfo);
  }
  EXPECT_EQ(SentHex(), "024C 050001000000|024B 0000|024C 060001000000|");
  Receive(ServerPacket(0x0256).U16(2, kApples).U8(4, 1));
  Receive(ServerPacket(0x0256).U16(2, kBread));
  Windows().DeleteWindow(kWndAuction);
  EXPECT_EQ(SentHex(), "024B 0000|");
}

// Pressed twice before the first list has come, the button goes on from the page that is shown.
TEST_F(LateAnswers, AListIsTakenForThePageThatItIs) {
  constexpr int kFurther = 4;
  const auto turn = [this](int presses) {
    while (presses-- > 0) Window(kWndAuction).SendMsg(nullptr, UM_COMMAND, kFurther);
    int page = 0;
    for (const Bytes& request : Sent()) {
      if (Packet(request).Id() != 0x0251) continue;
      page = Packet(request).U16(32);
      Receive(ServerPacket(0x0252).U32(4, 5).Grow(12));
    }
    return page;
  };
  Receive(ServerPacket(0x025F));
  EXPECT_EQ(turn(0), 1);
  EXPECT_EQ(turn(2), 2);
  EXPECT_EQ(turn(1), 3);
}

// The bar would still offer it.
TEST_F(LateAnswers, ALostSkillIsGone) {
  constexpr int kSkill = 28;
  Receive(ServerPacket(0x0111).U16(2, kSkill).U32(4, 16).U16(8, 1).U16(12, 9));
  EXPECT_TRUE(Context().GetSkillById(kSkill).m_isValid);
  Receive(ServerPacket(0x0441).U16(2, kSkill));
  EXPECT_FALSE(Context().GetSkillById(kSkill).m_isValid);
}

}  // namespace
