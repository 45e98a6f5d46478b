#include <string>
#include <vector>

#include "ui/text/text_viewer.h"
#include "windows/window_hand.h"

namespace {

struct AcceptWnds : WindowHand<GameRun> {
  AcceptWnds() { isEnglish = true; }

  static void Ask(int windowId, int message, MsgArg a, MsgArg b = 0, MsgArg c = 0) {
    Windows().MakeWindow(windowId)->SendMsg(nullptr, message, a, b, c);
  }
  static const std::vector<std::string>& GetLines(int windowId) { return Control<UITextViewer>(windowId).m_items; }

  const MsgArg wren = ToMsgArg("Wren");
};

TEST_F(AcceptWnds, SayYesAndNo) {
  const struct {
    WindowId window;
    int request;
    MsgArg a, b, c;
    const char *start, *yes, *no;
  } cases[] = {
      {kWndExchangeAccept, UM_SETPARTNER, wren, 1203, 99, "(Wren) wants to trade", "00E6 03|", "00E6 04|"},
      {kWndAllyGuildAccept, UM_ALLYREQUEST, 5, wren, 0, "(Wren) offers", "0172 0500000001000000|",
       "0172 0500000000000000|"},
      {kWndJoinPartyAccept, UM_PARTYINVITE, 5, wren, 0, "(Wren): you are invited", "02C7 0500000001|",
       "02C7 0500000000|"},
      {kWndJoinGuildAccept, UM_GUILDINVITE, 5, wren, 0, "(Wren): you are invited", "016B 0500000001000000|",
       "016B 0500000000000000|"},
      {kWndCoupleAccept, UM_COUPLEREQUEST, 5, wren, 0, "(Wren) asks for", "01E3 000000000000000001000000|",
       "01E3 000000000000000000000000|"},
      {kWndJoinFriendAccept, UM_FRIENDREQUEST, 5, 6, wren, "(Wren) wants to be", "0208 050000000600000001000000|",
       "0208 050000000600000000000000|"},
      {kWndStarPlaceAccept, UM_ASKCONSENT, 10, 0, 0, "Remember this map anew", "0254 0A|", ""},
      {kWndYourItem, UM_ASKCONSENT, 5, 2, 0, "This item", "00A9 05000200|", ""},
      {kWndBabyAccept, UM_ASKCONSENT, 5, wren, 0, "(Wren) would", "", "01F7 000000000000000000000000|"},
      {kWndBabyAccept2, UM_ASKCONSENT, 5, 0, 0, "An adoption", "01F7 000000000000000001000000|",
       "01F7 000000000000000000000000|"},
  };
  ITEM_INFO worn;
  worn.m_itemIndex = 5;
  Context().AddOrRemoveItem(worn);
  for (const auto& [window, request, a, b, c, start, yes, no] : cases) {
    SCOPED_TRACE(window);
    for (const int button : {kBtnCancel, kBtnOk}) {
      Ask(window, request, a, b, c);
      EXPECT_TRUE(GetLines(window).front().starts_with(start)) << GetLines(window).front();
      Look("accept" + std::to_string(window));
      Push(window, button);
      EXPECT_EQ(Answers(), button == kBtnOk ? yes : no);
      EXPECT_FALSE(IsOpen(window));
    }
    EXPECT_EQ(IsOpen(kWndBabyAccept2), window == kWndBabyAccept);
  }
}

TEST_F(AcceptWnds, ATraderIsDescribedAndComesBackWithASnapshot) {
  const auto getLastLine = [](int level) {
    GameRun::Windows().Tell(kWndExchangeAccept, UM_SETPARTNER, ToMsgArg("Wren"), 1203, level);
    return GetLines(kWndExchangeAccept).back();
  };
  Receive(ServerPacket(0x00E5).Text(2, "Wren"));
  const std::vector<std::string> question = GetLines(kWndExchangeAccept);
  EXPECT_EQ(getLastLine(0), question.back());
  EXPECT_EQ(getLastLine(100), question.back());
  EXPECT_EQ(getLastLine(99), "PN : MRKT     Lv.99");

  Mode().m_tradePartnerName.clear();
  RestoreSnapshot(kWndExchangeAccept);
  EXPECT_EQ(GetLines(kWndExchangeAccept), question);
  EXPECT_EQ(Mode().m_tradePartnerName, "Wren");
}

}  // namespace
