#include <gtest/gtest.h>

#include <random>

#include "app/messages.h"
#include "app/modes/mode.h"
#include "data/client_context.h"
#include "login/login_mode.h"
#include "login/ping_log.h"
#include "login/reply.h"
#include "platform/files.h"
#include "shown_boxes.h"
#include "temp_folder.h"

namespace {

// Packets as a server might send them; boxes are the desktop's, since no mode runs.
class LoginReplies : public testing::Test {
 protected:
  LoginReplies() {
    platform::MakeFolder("data");
    std::string messages;
    for (int i = 0; i < kMessageCount; ++i)
      messages += std::to_string(i) + (i == 726 ? " %d %d %d %d %d#\r\n" : "#\r\n");
    platform::WriteFile("data\\msgStringTable.txt", messages);
    LoadMsgStringTable();
  }
  void Receive(int id, const ByteWriter& packet) {
    for (const auto replies : {GetAccountReplies(), GetCharacterReplies(), GetSecondPasswordReplies()}) {
      for (const Reply& reply : replies) {
        if (reply.id == id) reply.handle(login, ByteReader(packet.Data()));
      }
    }
  }
  // What was said since the last call.
  std::string TakeSaid() {
    const std::string all = boxes.Texts();
    return all.substr(std::exchange(told_, all.size()));
  }

  TempFolder folder;
  ShownBoxes boxes;
  CLoginMode login;

 private:
  std::size_t told_ = 0;
};

CHARACTER_INFO MakeChar(int slot) {
  CHARACTER_INFO info;
  info.charId = 1000 + slot;
  info.slot = static_cast<std::uint8_t>(slot);
  info.mapName = "pondvillage.gat";
  return info;
}

ByteWriter MakeCharList(int count) {
  ByteWriter packet;
  packet.U8(9).U8(9).U8(8).Raw(std::string(20, '\0'));
  for (int slot = 0; slot < count; ++slot) MakeChar(slot).Write(packet);
  return packet;
}

TEST_F(LoginReplies, TakeAsManyCharactersAsFit) {
  Receive(0x006B, MakeCharList(0));
  EXPECT_EQ(login.m_charList.size(), 0u);
  Receive(0x006B, MakeCharList(50));
  EXPECT_EQ(login.m_charList.size(), 42u);
  EXPECT_EQ(login.m_charList[41].mapName, "pondvillage.rsw");
  EXPECT_EQ(TakeSaid(), "");
  Receive(0x006B, MakeCharList(1).U8(0));
  EXPECT_EQ(login.m_charList.size(), 1u);
  EXPECT_EQ(TakeSaid(), "CHARACTER_INFO size error!! character num : 1  CHARACTER_INFO size : 144|");
  Receive(0x006B, ByteWriter().U8(3));
  EXPECT_EQ(login.m_charList.size(), 1u) << "half a header says nothing";
  EXPECT_EQ(CClientContext::GetInstance().m_charSelectData.normalSlotCount, 9);

  ByteWriter merged;
  merged.Raw(std::string(20, '\0')).Raw("odd");
  MakeChar(7).Write(merged);
  Receive(0x028B, merged);
  EXPECT_EQ(login.m_charList.at(0).charId, 1007u) << "records stand at the end";
}

TEST_F(LoginReplies, OnlyChangeCharactersThatAreThere) {
  Receive(0x006B, MakeCharList(2));
  Receive(0x0828, ByteWriter().U32(1001).U32(1).U32(777));
  Receive(0x0828, ByteWriter().U32(5).U32(1).U32(888));
  EXPECT_EQ(login.m_charList[1].deletionTime, 777u);
  g_selectedSlot = 5;
  Receive(0x006F, ByteWriter());
  EXPECT_EQ(CClientContext::GetInstance().m_charSelectData.charCount, 2);
  g_selectedSlot = 1;
  Receive(0x006F, ByteWriter());
  EXPECT_EQ(CClientContext::GetInstance().m_charSelectData.charCount, 1);
  EXPECT_EQ(login.FindChar(1), nullptr);
  EXPECT_EQ(login.m_nextState, kStateSelectChar);
}

TEST_F(LoginReplies, NoteTheEnteredZoneWhileThePingLogIsOn) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_fileServerName = "Dawn", context.m_mapName = "meadow", g_zoneServer.ip = "10.0.0.7";
  Receive(0x0073, ByteWriter());
  EXPECT_FALSE(platform::FileExists("PingLog.txt"));
  g_isPingLogOn = true;
  Receive(0x02EB, ByteWriter());
  g_isPingLogOn = false;
  const Bytes log = platform::ReadFile("PingLog.txt").value_or(Bytes());
  const std::string text(log.begin(), log.end());
  EXPECT_TRUE(text.starts_with("\nserver:Dawn\nip:10.0.0.7\nmap:meadow.gat\ntime:")) << text;
  EXPECT_TRUE(text.ends_with("\n\n\n")) << text;
}

// The characters come back after each of them that is made or deleted, and ask then as the server's last word has it.
TEST_F(LoginReplies, EndWhatTheServerHasAskedOfTheSecondPassword) {
  constexpr int kMustMake = 2, kIsOff = 7;
  const struct {
    int asked, reply;
    CharSelectData::PasswordMode mode;
  } kCases[] = {{kMustMake, 0x08BB, CharSelectData::kNoPassword},
                {kMustMake, 0x08C4, CharSelectData::kPasswordIsOff},
                {kIsOff, 0x08C6, CharSelectData::kNoPassword}};
  const auto& password = CClientContext::GetInstance().m_charSelectData.secondPassword;
  for (const auto& [asked, reply, mode] : kCases) {
    Receive(0x08B9, ByteWriter().U32(5).U32(7).U16(asked));
    const int before = password.mode;
    Receive(reply, ByteWriter().U16(1).U32(6));
    EXPECT_EQ(password.mode, before) << "refused";
    Receive(reply, ByteWriter().U16(0).U32(6));
    EXPECT_EQ(password.mode, mode) << std::hex << reply;
  }
}

TEST_F(LoginReplies, OfferOpenZonesOnly) {
  ByteWriter zones;
  zones.U32(1).Text("closed.gat", 16).U32(0).Text("open.gat", 16);
  Receive(0x0840, zones);
  ASSERT_EQ(login.m_zoneList.size(), 1u);
  EXPECT_EQ(login.m_zoneList[0].index, 1);
  EXPECT_EQ(login.m_nextState, kStateZoneList);
  Receive(0x0840, zones.U8(0));
  EXPECT_EQ(TakeSaid(), "mismatch MapState size(size = 20)|");
  EXPECT_EQ(login.m_nextState, kStateSelectChar);
}

// Codes with a text of their own, in a row, sharing one, and unknown; the program ends after each.
TEST_F(LoginReplies, TellWhyALoginIsRefused) {
  const std::pair<int, const char*> kCodes[] = {{0, "6(0)|"}, {13, "707(13)|"}, {5057, "1838(5057)|"}, {77, "9(77)|"}};
  for (const auto& [code, text] : kCodes) {
    CModeController::GetInstance().m_isRunning = 1;
    Receive(0x083E, ByteWriter().U32(code).Text("", 20));
    EXPECT_EQ(TakeSaid(), text);
    EXPECT_EQ(CModeController::GetInstance().m_isRunning, 0);
  }
}

TEST_F(LoginReplies, TellHowLongTheAccountLasts) {
  constexpr std::uint32_t kMinusOne = 0xFFFFFFFF;
  const std::tuple<std::uint32_t, std::uint32_t, const char*> kTimes[] = {
      {kMinusOne, kMinusOne, "725|"}, {1500, 61, "726 1 1 0 1 1|"}, {1500, 0, "533\n677|"}, {0, 61, "541\n679|"}};
  for (const auto& [days, hours, text] : kTimes) {
    Receive(0x01B5, ByteWriter().U32(days).U32(hours).U32(0).U32(0));
    EXPECT_EQ(TakeSaid(), text);
  }
}

// Whatever a server sends, in whatever state: nothing breaks.
TEST_F(LoginReplies, MayBeAnything) {
  std::mt19937 random(11);
  for (int round = 0; round < 30; ++round) {
    for (const auto replies : {GetAccountReplies(), GetCharacterReplies(), GetSecondPasswordReplies()}) {
      for (const Reply& reply : replies) {
        Bytes packet(random() % (round % 3 == 0 ? 2000 : 40));
        for (std::uint8_t& byte : packet) byte = static_cast<std::uint8_t>(random() % 4 == 0 ? random() : 0);
        g_selectedSlot = static_cast<std::uint8_t>(random() % 10);
        reply.handle(login, ByteReader(packet));
        login.SendMsg(LM_APPLY_SELECTED_CHAR);
      }
    }
  }
  EXPECT_LE(login.m_charList.size(), 42u);
}

TEST_F(LoginReplies, TellTheBillingOfTheAccount) {
  const auto ask = [&](std::uint32_t code, std::uint32_t first, std::uint32_t second) {
    login.m_billingInfo = {code, first, second};
    std::string text;
    login.SendMsg(LM_GET_BILLING_TEXT, ToMsgArg(&text));
    return text;
  };
  EXPECT_EQ(ask(500, 0, 60), "538");
  EXPECT_EQ(ask(500, 60, 0), "537");
  EXPECT_EQ(ask(800, 0, 0), "541");
  EXPECT_EQ(ask(450, 1, 1), "100");
}

}  // namespace
