#include <string>

#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "base/keys.h"
#include "game/game_run.h"
#include "game/input/targets.h"
#include "ui/edits/edit_ctrl.h"
#include "windows/companions/pet_egg.h"
#include "windows/companions/sheet.h"

namespace {

struct CompanionWnds : GameRun {
  CompanionWnds() { isEnglish = true; }

  void NamePet(std::string_view name) {
    Fill(kWndPetInfo, 0, name);
    Push(kWndPetInfo, kBtnOk);
  }
};

TEST_F(CompanionWnds, APetIsNamedOnceAndGoesBackIntoItsEgg) {
  EXPECT_FALSE(Windows().MakeWindow(kWndPetInfo));
  ITEM_INFO egg;
  egg.SetItemId(9071);
  egg.m_itemIndex = 9, egg.m_count = 1;
  Context().AddOrRemoveItem(egg);
  HatchEgg(9);
  Context().m_petClass = 1002;
  Windows().MakeWindow(kWndPetInfo);
  Context().m_petName = "Moss";
  Step();
  EXPECT_EQ(Find<UIEditCtrl>(kWndPetInfo).GetText(), "Moss") << "the server's answer comes later";
  Look("pet");

  NamePet(std::string(24, 'a'));
  EXPECT_EQ(boxes, std::vector<std::string>{GetMsgString(682)});
  answerBox = [] { return kBtnNo; };
  NamePet("Fern");
  EXPECT_EQ(Find<UIEditCtrl>(kWndPetInfo).GetText(), "Moss");
  EXPECT_EQ(SentHex(), "");
  answerBox = [] { return kBtnYes; };
  NamePet("Fern");
  Step();
  EXPECT_TRUE(SentHex().starts_with("01A5 4665726E00"));
  EXPECT_LT(Control(kWndPetInfo, kBtnOk).m_x, 0);
  EXPECT_FALSE(Find<UIEditCtrl>(kWndPetInfo).IsFocused());

  for (int row = 0; row < 4; ++row) {
    Click(Window(kWndPetInfo), 200, 50);
    Look("pet_orders");
    Click(Window(kWndComboBox), 20, 8 + 16 * row);
  }
  EXPECT_EQ(SentHex(), "01A1 01|01A1 02|01A1 04|01A1 03|");
  EXPECT_FALSE(Context().GetItemByIndex(9).m_isDamaged || IsOpen(kWndPetInfo) || Windows().MakeWindow(kWndPetInfo));

  EXPECT_STREQ(GetLadderWord({{10, 667}, {25, 668}}, 10), GetMsgString(667));
  EXPECT_STREQ(GetLadderWord({{10, 667}, {25, 668}}, 11), GetMsgString(668));
  for (const int value : {-1, 26}) EXPECT_STREQ(GetLadderWord({{10, 667}, {25, 668}}, value), GetMsgString(676));
}

TEST_F(CompanionWnds, FightersAreFedAndSentAwayOnlyAfterAYes) {
  constexpr int kBtnFeed = 246, kBtnDelete = 247, kBtnDismiss = 306;
  CClientContext& own = Context();
  own.m_homunActorValue = 6001, own.m_merActorValue = 6030, own.m_homunKnown = own.m_merKnown = 1;
  own.m_homunStats = own.m_merStats = {120, 88, 1234, 9, 45, 12, 130, 1000};
  own.m_homunHp = 10500, own.m_homunMaxHp = 12000, own.m_homunSp = 20, own.m_homunMaxSp = 80, own.m_homunExp = 300000;
  own.m_merHp = 900, own.m_merMaxHp = 1200, own.m_merSp = 20, own.m_merMaxSp = 80, own.m_homunName = "Pip";
  Windows().MakeWindow(kWndHomunInfo);
  Windows().MakeWindow(kWndMerInfo)->Move(450, 100);
  Look("fighters");
  for (const int answer : {kBtnNo, kBtnYes}) {
    answerBox = [=] { return answer; };
    Push(kWndHomunInfo, kBtnFeed);
    Push(kWndHomunInfo, kBtnDelete);
    Push(kWndMerInfo, kBtnDismiss);
    EXPECT_EQ(SentHex(), answer == kBtnYes ? "0944 000001|0944 000002|029F 02|" : "");
  }
  EXPECT_FALSE(IsOpen(kWndHomunInfo) || IsOpen(kWndMerInfo) || own.m_homunKnown || own.m_merKnown);
}

// His sheet comes before him or after him, and says nothing of his job.
TEST_F(CompanionWnds, AFightersWindowOpensWhileHeIsThere) {
  constexpr int kHomunculus = 900, kMercenary = 901, kPutToRest = 244;
  const auto appear = [this](int id, int job) { Receive(ServerPacket(0x0078).U32(3, id).U16(7, 150).U16(15, job)); };
  const auto canOpen = [](int windowId) {
    Windows().DeleteWindow(windowId);
    return Windows().MakeWindow(windowId) != nullptr;
  };
  EXPECT_FALSE(canOpen(kWndHomunInfo) || canOpen(kWndMerInfo));
  Receive(ServerPacket(0x0230).U32(4, kHomunculus));
  Receive(ServerPacket(0x022E).Text(2, "Pip"));
  Receive(ServerPacket(0x029B).U32(2, kMercenary));
  appear(kHomunculus, 6001);
  appear(kMercenary, 6037);
  EXPECT_TRUE(canOpen(kWndHomunInfo) && canOpen(kWndMerInfo));
  for (const int key : {kKeyAlt, kKeyCtrl}) {  // with F they wait
    PressWith(key, 'F');
  }
  EXPECT_TRUE(canOpen(kWndHomunInfo) && canOpen(kWndMerInfo));

  Receive(ServerPacket(0x0080).U32(2, kMercenary));  // his time is over, or he is only out of sight
  EXPECT_FALSE(canOpen(kWndMerInfo));
  Receive(ServerPacket(0x02A2).U16(2, 5).U32(4, 33));
  appear(kMercenary, 6037);
  EXPECT_TRUE(canOpen(kWndMerInfo));
  EXPECT_EQ(Context().m_merHp, 33) << "he was hurt meanwhile";

  Receive(ServerPacket(0x011A).U16(2, kPutToRest).U32(6, kAccountId).U32(10, kAccountId).U8(14, 1));
  Receive(ServerPacket(0x0080).U32(2, kMercenary).U8(6, 1));
  Step(2);
  EXPECT_FALSE(IsOpen(kWndHomunInfo) || IsOpen(kWndMerInfo));
  EXPECT_FALSE(canOpen(kWndHomunInfo) || canOpen(kWndMerInfo)) << "there is nobody to feed or to dismiss";
}

TEST_F(CompanionWnds, TheTamingMachineWaitsForTheServer) {
  for (const bool isLucky : {false, true}) {
    Mode().SendMsg(MM_USE_ON_ACTOR, kAimTame, 7);
    Click(Window(kWndPetTamingDeceive), 98, 128);
    Wait(5000);
    ASSERT_TRUE(IsOpen(kWndPetTamingDeceive));
    Receive(ServerPacket(0x01A0).U8(2, isLucky));
    Wait(2000);
    EXPECT_TRUE(IsOpen(kWndPetTamingDeceive)) << "the result is to be seen";
    Wait(2000);
    EXPECT_FALSE(IsOpen(kWndPetTamingDeceive));
  }
  for (const auto& [skill, window] : {std::pair(kAimTame, kWndPetTamingDeceive), {kAimCollect, kWndCollectionSystem}}) {
    Mode().SendMsg(MM_USE_ON_ACTOR, skill, 7);
    Click(Window(window), 98, 128);
    Skip(40000);
    Step(2);
    EXPECT_FALSE(IsOpen(window)) << "no answer will come";
  }
}

TEST_F(CompanionWnds, TheNextTryToTameDoesntWaitForTheLastToEnd) {
  for (const char* request : {"019F 07000000|", "019F 08000000|"}) {
    Mode().SendMsg(MM_USE_ON_ACTOR, kAimTame, request[6] - '0');
    Click(Window(kWndPetTamingDeceive), 98, 128);
    EXPECT_EQ(SentHex(), request);
    Receive(ServerPacket(0x01A0).U8(2, 0));
    Wait(1000);
    ASSERT_TRUE(IsOpen(kWndPetTamingDeceive));
  }
}

TEST_F(CompanionWnds, TheMachinesAskOnceAndCloseAfterTheirResult) {
  const struct {
    int skill;
    WindowId window;
    int result, isLucky;
    const char* request;
  } kCases[] = {{kAimTame, kWndPetTamingDeceive, 0x01A0, 0, "019F 07000000|"},
                {kAimTame, kWndPetTamingDeceive, 0x01A0, 1, "019F 07000000|"},
                {kAimCollect, kWndCollectionSystem, 0x08B6, 1, "08B5 07000000|"}};
  for (const auto& [skill, window, result, isLucky, request] : kCases) {
    Mode().SendMsg(MM_USE_ON_ACTOR, skill, 7);
    Wait(2500);
    const Point lever = At(Window(window), 98, 128);
    DoubleClick(lever);
    Click(lever);
    EXPECT_EQ(SentHex(), request);
    Receive(ServerPacket(result).U8(2, isLucky));
    Wait(1400);
    EXPECT_TRUE(IsOpen(window));
    Look("wheel" + std::to_string(window + isLucky));
    Wait(2500);
    EXPECT_FALSE(IsOpen(window)) << result;
  }
  EXPECT_EQ(boxes, std::vector<std::string>());
}

}  // namespace
