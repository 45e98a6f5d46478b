#include <algorithm>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "actors/game_actor.h"
#include "base/keys.h"
#include "base/text.h"
#include "game/game_run.h"
#include "world/world.h"

namespace {

constexpr std::uint32_t kSpeaker = 7;

// Each dialog, the button that cancels it, and the ids of what that sends.
struct Dialog {
  const char* name;
  WindowId window;
  int cancelButton;
  std::vector<Bytes> opening;
  const char* cancelled;
};

const std::vector<Dialog>& GetDialogs() {
  static const Bytes words = ServerPacket(0x00B4).U32(4, kSpeaker).Text(8, "Hello.");
  static const Bytes menu = ServerPacket(0x00B7).U32(4, kSpeaker).Text(8, "A:B");
  static const Bytes stall = ServerPacket(0x0800).U32(4, 70).U32(8, 6).U32(12, 80).U16(16, 3).U16(18, 5).Grow(34);
  static const Bytes shop = ServerPacket(0x0287).U32(4, 9).U32(8, 9).U32(12, 50).U32(16, 45).U16(21, 501);
  static const std::vector<Dialog> dialogs = {
      {"buy or sell", kWndChooseSellBuy, kBtnCancel, {ServerPacket(0x00C4).U32(2, kSpeaker)}, ""},
      {"shop", kWndItemShop, kBtnClose, {shop}, ""},
      {"menu", kWndChoose, kBtnCancel, {menu}, "00B8 "},
      {"words and a menu", kWndChoose, kBtnCancel, {words, menu}, "00B8 "},
      {"last words", kWndSayDialog, kBtnNext, {words, ServerPacket(0x00B6).U32(2, kSpeaker)}, "0146 "},
      {"stall", kWndMerchantItemShop, kBtnClose, {stall}, ""},
      {"own stall", kWndMerchantShopMake, kBtnCancel, {ServerPacket(0x012D).U16(2, 3)}, "01B2 "},
      {"own buying stall", kWndMerchantShopMakeBuyingStore, kBtnCancel, {ServerPacket(0x0810).U8(2, 3)}, "092C "},
      {"trade", kWndExchangeAccept, kBtnCancel, {ServerPacket(0x01F4).Text(2, "Wren")}, "00E6 "},
      {"party", kWndJoinPartyAccept, kBtnCancel, {ServerPacket(0x02C6).U32(2, 5).Text(6, "Larks")}, "02C7 "},
      {"alliance", kWndAllyGuildAccept, kBtnCancel, {ServerPacket(0x0171).U32(2, 5).Text(6, "Owls")}, "0172 "},
      {"adoption", kWndBabyAccept, kBtnCancel, {ServerPacket(0x01F6).U32(2, 5).Text(10, "Wren")}, "01F7 "},
  };
  return dialogs;
}

struct WaysToClose : GameRun {
  void SetUp() override {
    GameRun::SetUp();
    Windows().DeleteWindow(kWndTipOfTheDay);
    Step();
    Windows().ToggleInterface();  // the first press notes what stays
  }

  // But for walks, signs of life and questions for names.
  std::string TakeSentIds() {
    std::string ids;
    for (const Bytes& packet : Sent()) {
      const int id = Packet(packet).Id();
      if (id != kWalk && id != 0x0364 && id != 0x094A) ids += FormatToString("%04X ", id);
    }
    return ids;
  }

  bool CanWalk() {
    Skip(6000);
    Sent();
    const Point here = Mode().GetPlayerCellPos();
    m_isEast = !m_isEast;
    Click(CellOnScreen(here.x + (m_isEast ? 3 : -3), here.y - 3));
    return std::ranges::any_of(Sent(), [](const Bytes& packet) { return Packet(packet).Id() == kWalk; });
  }

  // Menus and hidden windows, shown again, need more than one press.
  void ToggleInterface(int state) {
    for (int presses = 0; presses < 4 && (presses == 0 || Windows().m_hideState != state); ++presses) {
      Windows().ToggleInterface();
      Step();
    }
    ASSERT_EQ(Windows().m_hideState, state);
  }

  static constexpr int kWalk = 0x0953, kShown = 1, kHidden = 2;
  bool m_isEast = false;
};

// Whatever closes a dialog, its Cancel is sent once and the player can walk. One that stays can be answered.
TEST_F(WaysToClose, LeaveNobodyWaiting) {
  using Open = std::function<void()>;
  const std::pair<const char*, std::function<void(const Open&)>> ways[] = {
      {"its button", [](const Open& open) { open(); }},
      {"Esc",
       [&](const Open& open) {
         open();
         Windows().MakeWindow(kWndItem);
         for (int i = 0; i < 2; ++i) Press(kKeyEsc);
         Windows().DeleteWindow(kWndEscOption);
       }},
      {"a cleared screen",
       [&](const Open& open) {
         open();
         ToggleInterface(kHidden);
         ToggleInterface(kShown);
       }},
      {"opened on a cleared screen",
       [&](const Open& open) {
         ToggleInterface(kHidden);
         open();
         ToggleInterface(kShown);
       }},
      {"death",
       [&](const Open& open) {
         open();
         Receive(ServerPacket(0x0080).U32(2, kAccountId).U8(6, 1));
         Step();
         Receive(ServerPacket(0x0148).U32(2, kAccountId));
       }},
      {"a trade",
       [&](const Open& open) {
         open();
         Receive(ServerPacket(0x01F5).U8(2, 3));
         Step();
         Receive(ServerPacket(0x00F0));
       }},
  };
  for (const auto& [way, go] : ways) {
    for (const Dialog& dialog : GetDialogs()) {
      SCOPED_TRACE(std::string(dialog.name) + ", " + way);
      Sent();
      go([&] {
        for (const Bytes& packet : dialog.opening) Receive(packet);
        Step();
        ASSERT_TRUE(IsOpen(dialog.window));
      });
      Step();
      std::string sent = TakeSentIds();
      if (UIWindow* window = Windows().GetWindow(dialog.window)) {
        EXPECT_TRUE(sent.empty() && window->m_show);
        Skip(1000);
        window->SendMsg(nullptr, UM_COMMAND, dialog.cancelButton);
        sent += TakeSentIds();
      }
      EXPECT_EQ(sent, dialog.cancelled);
      EXPECT_TRUE(CanWalk());
      EXPECT_EQ(TakeSentIds(), "");
    }
  }
}

// The one who asks leaves before the answer, or before the question.
TEST_F(WaysToClose, EscTakesThePictureOfWhoSpeaksAway) {
  Receive(ServerPacket(0x00B4).U32(4, kSpeaker).Text(8, "Hello."));
  Receive(ServerPacket(0x01B3).Text(2, "hunter").U8(66, 2));
  Step();
  ASSERT_TRUE(IsOpen(kWndIllust));
  for (int i = 0; i < 2; ++i) Press(kKeyEsc);  // the first closes the chat line
  Step();
  EXPECT_FALSE(IsOpen(kWndIllust));
  EXPECT_TRUE(IsOpen(kWndSayDialog));
}

TEST_F(WaysToClose, AnAnswerThatNobodyHearsEndsTheConversation) {
  const Bytes words = ServerPacket(0x00B4).U32(4, kSpeaker).Text(8, "How many?");
  for (const int question : {0x0142, 0x01D4}) {
    for (const bool isThereAtFirst : {true, false}) {
      if (isThereAtFirst) {
        auto asker = Mode().NewActorByJob(1002);
        asker->SetGid(kSpeaker);
        Mode().m_world->AddActor(std::move(asker));
      }
      Receive(words);
      Receive(ServerPacket(question).U32(2, kSpeaker));
      Receive(ServerPacket(0x0080).U32(2, kSpeaker));
      ASSERT_TRUE(StepUntil([] { return !Mode().m_world->FindActorById(kSpeaker); }));
      if (isThereAtFirst) {
        Type("5");
        Press(kKeyEnter);
      }
      EXPECT_FALSE(IsOpen(kWndSayDialog) || IsOpen(kWndNpcEditDialog) || IsOpen(kWndNpcTextEditDialog));
      EXPECT_TRUE(CanWalk()) << question;
    }
  }
}

TEST_F(WaysToClose, RefusingATradeLeavesTheRestAlone) {
  Receive(ServerPacket(0x00B7).U32(4, kSpeaker).Text(8, "A:B"));
  Receive(ServerPacket(0x01F4).Text(2, "Wren"));
  Push(kWndExchangeAccept, kBtnCancel);
  Context().m_isNoTradeOn = 1;
  Receive(ServerPacket(0x01F4).Text(2, "Wren"));
  EXPECT_TRUE(IsOpen(kWndChoose));
  EXPECT_EQ(TakeSentIds(), "00E6 00E6 ");
}

}  // namespace
