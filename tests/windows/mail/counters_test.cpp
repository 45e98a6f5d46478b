// Letters and lots go by mouse to the sample's server and back.
#include "ui/controls/tab_control.h"
#include "windows/goods_run.h"

namespace {

class Counters : public GoodsRun {
 protected:
  void ChooseTab(int windowId, int tab) {
    const auto& tabs = Find<UITabControl>(windowId);
    Click(tabs, tabs.GetTabOffset(tab) + 8, 8);
    Settle();
  }
};

TEST_F(Counters, MailIsWrittenReadAndTakenOut) {
  enum { kSend = 2, kTake = 1, kReply = 2, kDelete = 4 };
  enum { kName, kTitle, kBody, kMoney };
  const int money = Context().m_money;
  Me().Send(PacketBuilder(0x0260).U32(0));
  Settle();
  const auto write = [&](const char* name) {
    ChooseTab(kWndMailList, 1);
    Fill(kWndMailList, kName, name);
    Fill(kWndMailList, kTitle, "%s ^FF0000 Apples");
    Fill(kWndMailList, kBody, "Three of them.");
    Press(kKeyEnter);
    Type("Enjoy them, for they are the last ones of this year and the best.");
    Fill(kWndMailList, kMoney, "120");
    Press(kKeyEnter);
    DragItem(kWndItem, goods::kApple, kWndMailList, "3");
    EXPECT_EQ(Carried(goods::kApple), 7);
  };

  write("Robin");
  Press(kKeyEsc);
  EXPECT_EQ(Carried(goods::kApple), 10);
  Me().Send(PacketBuilder(0x0260).U32(0));
  Settle();
  write("Nobody");
  Push(kWndMailList, kSend);
  EXPECT_EQ(Carried(goods::kApple), 10);
  EXPECT_EQ(Context().m_money, money);

  // Only the name was wrong.
  Fill(kWndMailList, kName, "Robin");
  DragItem(kWndItem, goods::kApple, kWndMailList, "3");
  zone::Post(*server->zone, Context().m_charId, {.sender = "Wren", .title = "Meanwhile"});
  Settle();
  for (const char* sum : {"1.000", "99999999"}) {
    Fill(kWndMailList, kMoney, sum);
    Push(kWndMailList, kSend);
    EXPECT_EQ(Context().m_money, money) << sum;
  }
  Fill(kWndMailList, kMoney, "120");
  ChooseTab(kWndMailList, 0);
  ChooseTab(kWndMailList, 1);
  Push(kWndMailList, kSend);
  EXPECT_EQ(Carried(goods::kApple), 7);
  EXPECT_EQ(Context().m_money, money - 120);
  ASSERT_EQ(Context().m_mailList.size(), 2u);

  DoubleClick(Window(kWndMailList), 100, 55);
  Settle();
  EXPECT_TRUE(Context().m_mail.text.starts_with("Three of them.\r\nEnjoy"));
  Push(kWndMailView, kDelete);
  Push(kWndMailView, kTake);
  EXPECT_EQ(Carried(goods::kApple), 10);
  EXPECT_EQ(Context().m_money, money);
  Push(kWndMailView, kDelete);
  EXPECT_EQ(Context().m_mailList.size(), 1u);

  DoubleClick(Window(kWndMailList), 100, 55);
  Settle();
  const std::uint32_t wren = server->Admit("Wren").charId;
  Windows().Tell(kWndMailList, UM_MAIL_WRITETO, ToMsgArg("Robin"));  // he thinks better of it
  Push(kWndMailView, kReply);
  Push(kWndMailList, kSend);
  EXPECT_EQ(server->zone->records.belongings[wren].mails.size(), 1u);

  // A note from the list of friends.
  Windows().Tell(kWndMailList, UM_MAIL_WRITETO, ToMsgArg("Wren"), 1);
  Push(kWndMailList, kSend);
  EXPECT_FALSE(IsOpen(kWndMailList));
}

TEST_F(Counters, LotsAreFoundBidOnPutUpAndWithdrawn) {
  enum { kKind = 1, kSearch, kPrevious, kFurther, kBid, kRegister, kWithdraw };
  enum { kWanted, kSum, kPrice, kInstantPrice };
  const std::vector<AuctionRecord>& lots = Context().m_auctionList;
  const int money = Context().m_money;
  zone::OpenAuction(Me());
  Settle();
  EXPECT_EQ(lots.size(), 5u);
  Push(kWndAuction, kFurther);
  Push(kWndAuction, kFurther);
  EXPECT_EQ(lots.size(), 1u);
  Push(kWndAuction, kPrevious);
  Push(kWndAuction, kKind);
  Click(Window(kWndImgMenu), 20, 27);
  Settle();
  EXPECT_EQ(lots.size(), 2u);
  Fill(kWndAuction, kWanted, "hatchet");
  Press(kKeyEnter);
  Settle();
  ASSERT_EQ(lots.size(), 1u);

  const int price = static_cast<int>(lots[0].price);
  Click(Window(kWndAuction), 100, 100);
  Press(kKeyEnter);
  Settle();
  EXPECT_EQ(Context().m_money, money);
  Push(kWndAuction, kBid);
  Settle();
  EXPECT_EQ(Context().m_money, money - price);
  ASSERT_EQ(lots.size(), 1u);
  EXPECT_EQ(lots[0].bidder, "Robin");
  ChooseTab(kWndAuction, 3);
  EXPECT_EQ(lots.size(), 1u);

  const auto offer = [&](const char* instantPrice) {
    ChooseTab(kWndAuction, 1);
    DragItem(kWndItem, goods::kApple, kWndAuction);
    EXPECT_EQ(CountIn(Context().m_invenItemList, goods::kApple), 9) << "the server keeps it in the bag until then";
    Fill(kWndAuction, kPrice, "10");
    Fill(kWndAuction, kInstantPrice, instantPrice);
  };
  offer("20");
  ChooseTab(kWndAuction, 0);
  EXPECT_EQ(Carried(goods::kApple), 10);
  offer("9999999999");
  Push(kWndAuction, kRegister);
  EXPECT_EQ(Carried(goods::kApple), 10);
  offer("20");
  Push(kWndAuction, kRegister);
  ChooseTab(kWndAuction, 2);
  EXPECT_EQ(Carried(goods::kApple), 9);
  ASSERT_EQ(lots.size(), 1u);
  Click(Window(kWndAuction), 100, 100);
  Push(kWndAuction, kWithdraw);
  EXPECT_TRUE(lots.empty());
  EXPECT_EQ(Me().own.mails.size(), 1u);
}

// The server sends the inventory anew when the form is cleared, and when a trade is called off.
TEST_F(Counters, WhatLiesOnTheAuctionsFormOrInATradeIsNotInTheBagToo) {
  constexpr int kRegister = 6, kPrice = 2, kInstantPrice = 3, kBtnTrade = 500, kAccept = 3;
  const auto fillFormAndTrade = [&] {
    zone::OpenAuction(Me());
    Settle();
    ChooseTab(kWndAuction, 1);
    DragItem(kWndItem, goods::kApple, kWndAuction);
    zone::ProposeTrade(server->zone->actors.begin()->second, Me());
    Settle();
    Mode().SendMsg(MM_TRADE_ANSWER, kAccept);
    Settle();
    DragItem(kWndItem, goods::kApple, kWndExchange, "4");
  };
  fillFormAndTrade();
  Windows().DeleteWindow(kWndAuction);
  Push(kWndExchange, kBtnOk);
  Push(kWndExchange, kBtnTrade);
  EXPECT_EQ(Carried(goods::kApple), 7);

  fillFormAndTrade();
  Push(kWndExchange, kBtnCancel);
  Fill(kWndAuction, kPrice, "10");
  Fill(kWndAuction, kInstantPrice, "20");
  Push(kWndAuction, kRegister);
  EXPECT_EQ(Carried(goods::kApple), 6);
}

}  // namespace
