// What windows show and offer after the people in them have changed.
#include "base/keys.h"
#include "data/guild_info.h"
#include "data/party_booking_list.h"
#include "game/game_run.h"
#include "ui/buttons/check_box.h"
#include "ui/chat_wnd.h"
#include "ui/controls/static_text.h"
#include "ui/edits/edit_ctrl.h"

namespace {

struct CompanyChanges : GameRun {
  static constexpr std::uint32_t kWren = 1000202, kLark = 1000203;

  CompanyChanges() { isEnglish = true; }
};

TEST_F(CompanyChanges, AFriendsMenuIsHisAlsoAfterAnotherHasGone) {
  Receive(ServerPacket(0x0201)
              .U32(4, kWren)
              .U32(8, 1)
              .Text(12, "Wren")
              .U32(36, kLark)
              .U32(40, 2)
              .Text(44, "Lark")
              .Grow(68));
  Windows().MakeWindow(kWndMessengerGroup);
  Windows().Tell(kWndMessengerGroup, UM_COMMAND, kRadioButton, 1);
  answerBox = [] { return kBtnYes; };
  Sent();
  Click(Window(kWndMessengerGroup), 30, 27 + 23, true);
  Receive(ServerPacket(0x020A).U32(2, kWren).U32(6, 1));
  Click(Window(kWndMenu), 10, 7 + 14);
  EXPECT_EQ(SentHex(), "0203 0B430F0002000000|");

  Click(Window(kWndMessengerGroup), 30, 27, true);
  Receive(ServerPacket(0x020A).U32(2, kLark).U32(6, 2));
  Click(Window(kWndMenu), 10, 7 + 14);
  EXPECT_EQ(SentHex(), "");
}

TEST_F(CompanyChanges, ANewLeaderSetsTheRules) {
  Receive(ServerPacket(0x00FB)
              .Text(4, "Herons")
              .U32(28, kWren)
              .Text(32, "Wren")
              .U32(74, kAccountId)
              .Text(78, "Robin")
              .U8(118, 1)
              .Grow(120));
  Windows().MakeWindow(kWndPartySetting);
  Receive(ServerPacket(0x00FB).Text(4, "Herons").U32(28, kAccountId).Text(32, "Robin").Grow(74));  // Wren has left
  Sent();
  Click(Find<UIRadioBtn>(kWndPartySetting, 5));
  Push(kWndPartySetting, kBtnOk);
  EXPECT_EQ(SentHex(), "07D7 000000000001|");

  Receive(ServerPacket(0x07D8).U32(2, 1).U8(6, 1).U8(7, 1));
  Receive(ServerPacket(0x0105).U32(2, kAccountId).Text(6, "Robin"));
  EXPECT_EQ(Context().m_partyOptions, (std::array{0, 0, 0})) << "those of the next party aren't known yet";
}

TEST_F(CompanyChanges, NewsLeavesTheRulesThatTheLeaderIsChoosing) {
  Receive(ServerPacket(0x00FB).Text(4, "Herons").U32(28, kAccountId).Text(32, "Robin").Grow(74));
  Windows().MakeWindow(kWndPartySetting);
  Click(Find<UIRadioBtn>(kWndPartySetting, 5));
  Receive(ServerPacket(0x07D8).U32(2, 1).U8(6, 1));  // as when somebody joins
  Sent();
  Push(kWndPartySetting, kBtnOk);
  EXPECT_EQ(SentHex(), "07D7 010000000101|");
}

// He is put out in mid-sentence.
TEST_F(CompanyChanges, WordsForWhoHasGoneAreNotSaidToAll) {
  const Bytes partyGone = ServerPacket(0x0105).U32(2, kAccountId).Text(6, "Robin").U8(30, 1);
  const Bytes guildGone = ServerPacket(0x0839).Text(2, "Robin").Text(26, "idle");
  const struct {
    int chatMode;
    std::string start;
    Bytes gone;
  } cases[] = {{CClientContext::kChatToParty, "The first gate", partyGone},
               {CClientContext::kChatToAll, "%The second gate", partyGone},
               {CClientContext::kChatToGuild, "The third gate", guildGone}};
  for (const auto& [chatMode, start, gone] : cases) {
    SCOPED_TRACE(chatMode);
    Receive(ServerPacket(0x00FB).Text(4, "Herons").U32(28, kAccountId).Text(32, "Robin").Grow(74));
    CGuildInfo::GetInstance().m_guildId = 7;
    Context().m_chatMode = chatMode;
    Windows().FocusChatEdit();
    Type(start);
    Receive(gone);
    Type(" is open");
    Sent();
    Press(kKeyEnter);
    EXPECT_EQ(SentHex(), "");
    Press(kKeyUp);
    EXPECT_EQ(Windows().Get<UIChatWnd>(kWndNewChat)->GetInputEdit()->GetText(), start + " is open");
    Press(kKeyEnter);
    Skip(5000);
    Press(kKeyUp);
    Press(kKeyEnter);
    EXPECT_EQ(SentHex(), "") << "the next line may have begun before he could read that";
    Skip(10000);
    Press(kKeyUp);
    Press(kKeyEnter);
    EXPECT_TRUE(SentHex().starts_with("00F3")) << "now he knows";
  }
}

TEST_F(CompanyChanges, NorIsAMacroForThem) {
  Context().m_chatMacros[0] = "The fourth gate is open";
  Context().m_chatMode = CClientContext::kChatToParty;
  for (const Bytes& gone : {Bytes(ServerPacket(0x0105).U32(2, kAccountId).Text(6, "Robin").U8(30, 1)),
                            Bytes(ServerPacket(0x00FB).Grow(28))}) {
    Receive(ServerPacket(0x00FB).Text(4, "Herons").U32(28, kAccountId).Text(32, "Robin").Grow(74));
    Receive(gone);
    Sent();
    Windows().RunChatMacro(0);
    EXPECT_EQ(SentHex(), "");
    Skip(10000);
    Windows().RunChatMacro(0);
    EXPECT_TRUE(SentHex().starts_with("00F3")) << "now he knows";
    Skip(60000);
  }
}

TEST_F(CompanyChanges, APartyThatWasFullHasNoName) {
  Receive(ServerPacket(0x00FE).U32(2, 5).Text(6, "Herons"));
  Push(kWndJoinPartyAccept, kBtnOk);
  EXPECT_EQ(Find<UIStaticText>(kWndMessengerGroup).GetText(), "Party");
}

TEST_F(CompanyChanges, AnAdvertTellsItsJobsAlsoWhenItsFormHasGone) {
  CPartyBookingList& list = CPartyBookingList::GetInstance();
  list.m_tickedJobs = {7};
  Receive(ServerPacket(0x0803));
  EXPECT_EQ(list.m_wantedJobs, std::vector<std::int16_t>{7});
  EXPECT_TRUE(IsOpen(kWndSeekParty));
  list.Reset();
}

}  // namespace
