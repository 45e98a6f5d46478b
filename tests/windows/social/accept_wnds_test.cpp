#include <string>
#include <vector>

#include "app/modes/mode_messages.h"
#include "base/keys.h"
#include "game/game_run.h"
#include "ui/text/text_markup.h"
#include "ui/text/text_viewer.h"
#include "windows/items/item_drop_cnt_wnd.h"

namespace {

struct AcceptWnds : GameRun {
  AcceptWnds() { isEnglish = true; }

  static void Ask(int windowId, int message, MsgArg a, MsgArg b = 0, MsgArg c = 0) {
    Windows().MakeWindow(windowId)->SendMsg(nullptr, message, a, b, c);
  }
  static const std::vector<std::string>& GetLines(int windowId) { return Find<UITextViewer>(windowId).m_items; }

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
      {kWndCoupleAccept, UM_COUPLEREQUEST, 5, wren, 0, "(Wren) has proposed", "01E3 000000000000000001000000|",
       "01E3 000000000000000000000000|"},
      {kWndJoinFriendAccept, UM_FRIENDREQUEST, 5, 6, wren, "(Wren) wants to be", "0208 050000000600000001000000|",
       "0208 050000000600000000000000|"},
      {kWndStarPlaceAccept, UM_ASKCONSENT, 10, 0, 0, "Remember this map instead", "0254 0A|", ""},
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
      EXPECT_EQ(SentHex(), button == kBtnOk ? yes : no);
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

// The second request comes while the first one waits.
TEST_F(AcceptWnds, EachAnswersItsOwnRequest) {
  Receive(ServerPacket(0x01E2).U32(2, 5).U32(6, 6).Text(10, "Ann"));
  Receive(ServerPacket(0x01F6).U32(2, 7).U32(6, 8).Text(10, "Bert"));
  Push(kWndBabyAccept, kBtnCancel);
  EXPECT_EQ(SentHex(), "01F7 070000000800000000000000|");
  Push(kWndCoupleAccept, kBtnOk);
  EXPECT_EQ(SentHex(), "01E3 050000000600000001000000|");

  Receive(ServerPacket(0x01F6).U32(2, 5).U32(6, 6).Text(10, "Ann"));
  Push(kWndBabyAccept, kBtnOk);  // and is asked once more
  Receive(ServerPacket(0x01F6).U32(2, 7).U32(6, 8).Text(10, "Bert"));
  EXPECT_FALSE(IsOpen(kWndBabyAccept2));
  Push(kWndBabyAccept, kBtnCancel);
  EXPECT_EQ(SentHex(), "01F7 050000000600000000000000|01F7 070000000800000000000000|");

  Mode().m_actorNames[50] = "Cleo";
  Receive(ServerPacket(0x01F4).Text(2, "Eve"));
  Mode().SendMsg(MM_REQ_EXCHANGE, 50);
  Receive(ServerPacket(0x01F5).U8(2, 4));
  Push(kWndExchangeAccept, kBtnOk);
  Receive(ServerPacket(0x01F5).U8(2, 3));
  const Bytes trade = Window(kWndExchange).GetWndState();
  EXPECT_NE(std::string(trade.begin(), trade.end()).find("Eve"), std::string::npos);
  Receive(ServerPacket(0x00EE));
  Sent();

  Mode().SendMsg(MM_ORGANIZE_PARTY, ToMsgArg("Larks"));
  Receive(ServerPacket(0x02C6).U32(2, 5).Text(6, "Owls"));
  Push(kWndJoinPartyAccept, kBtnCancel);
  Push(kWndPartySetting, kBtnOk);
  EXPECT_TRUE(SentHex().starts_with("02C7 0500000000|01E8 4C61726B7300"));
}

// The mouse is on its way to a question's OK when other questions come.
TEST_F(AcceptWnds, ANewQuestionTakesNoClickThatIsMeantForAnother) {
  const auto pointAtOk = [](int windowId) {
    const UIWindow& ok = Control(windowId, kBtnOk);
    return At(ok, ok.m_w / 2, ok.m_h / 2);
  };
  Receive(ServerPacket(0x016A).U32(2, 70).Text(6, "Otters"));
  const Point ok = pointAtOk(kWndJoinGuildAccept);
  Receive(ServerPacket(0x01E2).U32(2, 5).U32(6, 6).Text(10, "Ann"));
  Receive(ServerPacket(0x0171).U32(2, 5).Text(6, "Herons"));
  Look("questions");
  Skip(600);
  Click(ok);
  EXPECT_EQ(SentHex(), "016B 4600000001000000|");

  const Point couplesOk = pointAtOk(kWndCoupleAccept);
  Receive(ServerPacket(0x01E2).U32(2, 7).U32(6, 8).Text(10, "Bert"));
  Sent();
  Skip(600);
  Click(couplesOk);
  EXPECT_EQ(SentHex().find("01E3"), std::string::npos) << "it was Ann whom he meant";
}

TEST_F(AcceptWnds, AClickForSomethingElseIsNoConsent) {
  Receive(ServerPacket(0x016A).U32(2, 70).Text(6, "Otters"));
  Step();
  Click(At(Control(kWndJoinGuildAccept, kBtnOk), 5, 5));
  EXPECT_EQ(SentHex(), "");
  ASSERT_TRUE(IsOpen(kWndJoinGuildAccept));
  Push(kWndJoinGuildAccept, kBtnOk);
  EXPECT_EQ(SentHex(), "016B 4600000001000000|");
}

// There is one question of a kind, and it goes to who asked last.
TEST_F(AcceptWnds, NobodyWaitsForAnAnswerInVain) {
  const struct {
    WindowId window;
    Bytes first, second;
    const char *refusal, *yes;
  } cases[] = {
      {kWndJoinFriendAccept, ServerPacket(0x0207).U32(2, 5).U32(6, 6).Text(10, "Ann"),
       ServerPacket(0x0207).U32(2, 7).U32(6, 8).Text(10, "Bert"), "0208 050000000600000000000000|",
       "0208 070000000800000001000000|"},
      {kWndJoinPartyAccept, ServerPacket(0x02C6).U32(2, 5).Text(6, "Larks"),
       ServerPacket(0x02C6).U32(2, 7).Text(6, "Owls"), "02C7 0500000000|", "02C7 0700000001|"},
      {kWndCoupleAccept, ServerPacket(0x01E2).U32(2, 5).U32(6, 6).Text(10, "Ann"),
       ServerPacket(0x01E2).U32(2, 7).U32(6, 8).Text(10, "Bert"), "01E3 050000000600000000000000|",
       "01E3 070000000800000001000000|"},
      {kWndExchangeAccept, ServerPacket(0x01F4).Text(2, "Ann"), ServerPacket(0x01F4).Text(2, "Bert"), "", "00E6 03|"},
  };
  for (const auto& [window, first, second, refusal, yes] : cases) {
    SCOPED_TRACE(window);
    Receive(first);
    Receive(first);  // impatient
    EXPECT_EQ(SentHex(), "");
    Receive(second);
    EXPECT_EQ(SentHex(), refusal);
    Push(window, kBtnOk);
    EXPECT_EQ(SentHex(), yes);
  }
}

TEST_F(AcceptWnds, ShowNamesAsTheyStand) {
  Receive(ServerPacket(0x016A).U32(2, 7).Text(6, "Gift^FFFFFF<URL>a</URL>"));
  std::string seen;
  for (const std::string& line : GetLines(kWndJoinGuildAccept)) seen += StripColorCodes(line);
  EXPECT_TRUE(seen.starts_with("(Gift^FFFFFF<URL>a</URL>)")) << seen;
  EXPECT_TRUE(Find<UITextViewer>(kWndJoinGuildAccept).m_linkButtons.empty());
  Look("name");
}

// Nobody has the caret.
TEST_F(AcceptWnds, EnterAnswersTheTopmostAlone) {
  Receive(ServerPacket(0x01F4).Text(2, "Wren"));
  Receive(ServerPacket(0x02C6).U32(2, 5).Text(6, "Larks"));
  Receive(ServerPacket(0x016A).U32(2, 5).Text(6, "Owls"));
  Skip(600);
  for (const char* answer : {"016B 0500000001000000|", "02C7 0500000001|", "00E6 03|"}) {
    Windows().SetFocusEdit(nullptr);
    Press(kKeyEnter);
    EXPECT_EQ(SentHex(), answer);
  }

  Receive(ServerPacket(0x00B7).U32(4, 7).Text(8, "A:B"));
  int counted = 0;
  UIItemDropCntWnd::Ask(5, [&](int count) { counted = count; });
  Press(kKeyEnter);
  EXPECT_EQ(counted, 5);
  EXPECT_EQ(SentHex(), "");
}

}  // namespace
