#include "app/messages.h"
#include "data/guild_info.h"
#include "data/tables/entry_queue_info.h"
#include "game/game_run.h"
#include "quest/entry_queue_mgr.h"
#include "windows/quests/entry_queue_stand_by_wnd.h"
#include "windows/quests/entry_queue_wnd.h"

namespace {

struct BattleQueue : GameRun {
  BattleQueue() { isEnglish = true; }
  static CEntryQueueMgr& Queue() { return *CEntryQueueMgr::GetInstance(); }

  // The packets of the queue among those sent, with their texts readable and without zero bytes.
  std::string SentToQueue() {
    std::string text;
    for (const Bytes& bytes : Sent()) {
      if (Packet(bytes).Id() < 0x08D7) continue;
      text += FormatToString("%04X ", Packet(bytes).Id());
      for (const std::uint8_t byte : ByteSpan(bytes).subspan(2)) {
        if (byte != 0) text += static_cast<char>(byte < ' ' ? '0' + byte : byte);
      }
      text += '|';
    }
    return text;
  }
};

TEST_F(BattleQueue, AnApplicationIsCheckedAndConfirmed) {
  EntryQueueInfo& second = GetEntryQueues()[9];
  second.m_id = 9, second.m_name = "two", second.m_displayName = "Pairs", second.m_teamSize = 2;
  GetEntryQueues()[10] = second;
  auto* window = static_cast<UIEntryQueueWnd*>(Windows().MakeWindow(kWndEntryQueue));
  EXPECT_EQ(window->m_listBox->m_items, (std::vector<std::string>{"Pond Duel", "Pairs"}));
  EXPECT_EQ(Queue().m_current->m_id, 1);
  Click({window->m_x + 20, window->m_y + 62});
  EXPECT_EQ(Queue().m_current, &second);

  CClientContext& context = Context();
  CGuildInfo& guild = CGuildInfo::GetInstance();
  const struct {
    std::function<void()> change;
    int button, obstacle;
    const char* sent = "";
  } steps[] = {
      {[] {}, 0, 0, "08D7 1two|"},
      {[] {}, 1, 2157},
      {[&] { context.m_partyList.resize(3); }, 1, 2158},
      {[&] { context.m_isPartyLeader = 1; }, 1, 2159},
      {[&] { context.m_partyList.back().m_state = 1; }, 1, 0, "08D7 2two|"},
      {[] {}, 2, 2160},
      {[&] { guild.m_guildId = 5, guild.m_infoWords1[2] = 3; }, 2, 2161},
      {[&] { guild.m_isMaster = 1; }, 2, 2162},
      {[&] { guild.m_infoWords1[2] = 2, Queue().OnReset(); }, 2, 0, "08D7 4two|"},
      {[&] { context.m_statusIconList.push_back({.id = 668}); }, 2, 2156},
      {[&] { context.SetMapProperty(0, Bytes(20, 1)); }, 0, 2155},
  };
  for (const auto& step : steps) {
    step.change();
    answerBox = [&] { return step.obstacle ? kBtnOk : kBtnYes; };
    Push(kWndEntryQueue, step.button);
    EXPECT_EQ(SentToQueue(), step.sent);
    ASSERT_EQ(boxes.size(), 1u);
    EXPECT_TRUE(step.obstacle ? boxes[0] == GetMsgString(step.obstacle) : boxes[0].starts_with("Pairs ")) << boxes[0];
    boxes.clear();
  }
}

TEST_F(BattleQueue, ThePlayerWaitsWithdrawsAndIsCalled) {
  const auto result = [](int id, int code) { return ServerPacket(id).U8(2, code).Text(3, "Pond Duel"); };
  const Bytes call = ServerPacket(0x08DF).Text(2, "Pond Duel").Text(26, "/red");
  Windows().MakeWindow(kWndEntryQueue);
  Receive(result(0x08D8, 9));
  EXPECT_EQ(boxes, std::vector<std::string>{std::string(GetMsgString(2108))});
  EXPECT_FALSE(Queue().m_applied);
  Receive(result(0x08D8, 1));
  Receive(ServerPacket(0x08D9).Text(2, "Pond Duel").U32(26, 4));
  EXPECT_FALSE(IsOpen(kWndEntryQueue));
  const auto* standBy = static_cast<UIEntryQueueStandByWnd*>(Windows().GetWindow(kWndEntryQueueStandBy));
  ASSERT_TRUE(standBy);
  EXPECT_EQ(standBy->m_playersNeeded, 10);
  EXPECT_EQ(standBy->m_position, 4);
  Push(kWndEntryQueueStandBy, 0);
  EXPECT_EQ(SentToQueue(), "08DA Pond Duel|");
  chat.clear();
  Receive(result(0x08DB, 1));
  EXPECT_EQ(TakeChat(), "[Pond Duel]: you no longer wait for the battle.|");
  EXPECT_FALSE(IsOpen(kWndEntryQueueStandBy) || Queue().m_applied || Queue().m_current);

  Receive(call);  // somebody else has applied for him
  Push(kWndEntryQueueRequest, 0);
  EXPECT_EQ(SentToQueue(), "08E0 1Pond Duel/red|");
  EXPECT_EQ(chat.back().text, GetMsgString(2132));

  Receive(call);
  const auto passSeconds = [this](int seconds) {
    while (seconds-- > 0) Skip(1000), Step();
  };
  passSeconds(19);
  EXPECT_EQ(SentToQueue(), "");
  passSeconds(3);
  EXPECT_EQ(SentToQueue(), "08E0 2Pond Duel/red|");
  EXPECT_FALSE(IsOpen(kWndEntryQueueRequest));

  Receive(ServerPacket(0x090E));
  Receive(ServerPacket(0x08DF).Text(2, "Unheard of"));
  Push(kWndEntryQueueRequest, 0);
  EXPECT_EQ(SentToQueue(), "");
  EXPECT_EQ(chat.back().text, GetMsgString(2101));
}

TEST_F(BattleQueue, AnAnswerIsForTheBattleThatCallsNotForOneLookedAt) {
  EntryQueueInfo& second = GetEntryQueues()[9];
  second.m_id = 9, second.m_name = "two", second.m_displayName = "Pairs";
  Queue().m_current = &second;
  Receive(ServerPacket(0x08DF).Text(2, "Pond Duel").Text(26, "/red"));
  EXPECT_EQ(Queue().m_current->m_name, "Pond Duel");
  Queue().m_current = &second;
  Push(kWndEntryQueueRequest, 0);
  EXPECT_EQ(SentToQueue(), "08E0 1Pond Duel/red|");
}

TEST_F(BattleQueue, NoRequestIsForABattleThatIsOnlyLookedAt) {
  const std::string name = "A battle of many words and blows";
  EntryQueueInfo& second = GetEntryQueues()[9];
  second.m_id = 9, second.m_name = name;
  Queue().m_current = &GetEntryQueues().at(1);
  Receive(ServerPacket(0x08DF).Text(2, name.substr(0, 23)).Text(26, "/red"));
  Push(kWndEntryQueueRequest, 0);
  EXPECT_EQ(SentToQueue(), "08E0 1" + name.substr(0, 23) + "/red|");
  Receive(ServerPacket(0x08D8).U8(2, 1).Text(3, "Pond Duel"));
  Queue().m_current = &second;
  Push(kWndEntryQueueStandBy, 0);
  EXPECT_EQ(SentToQueue(), "08DA Pond Duel|");
}

TEST_F(BattleQueue, WhoStandsInNoQueueMayApplyAgain) {
  constexpr int kNotInQueue = 11;
  for (const int answer : {0x08DB, 0x08DE}) {
    Receive(ServerPacket(0x08D9).Text(2, "Pond Duel").U32(26, 4));
    Receive(ServerPacket(answer).U8(2, kNotInQueue));
    EXPECT_FALSE(IsOpen(kWndEntryQueueStandBy));
    Windows().MakeWindow(kWndButtonsOfBasic)->SendMsg(nullptr, UM_COMMAND, kBtnEntryQueue);
    EXPECT_TRUE(IsOpen(kWndEntryQueue)) << std::hex << answer;
  }
}

}  // namespace
