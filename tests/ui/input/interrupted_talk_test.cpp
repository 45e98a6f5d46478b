// A player talks, now to all, now in a whisper, while chance lets windows come and go. However he is interrupted, his
// line goes as a whole to whom he was talking, and its Enter does nothing else.
//   TALK_SEED, TALK_LINES   another talk, or a longer one
#include <algorithm>
#include <cstdlib>
#include <initializer_list>
#include <string>
#include <string_view>

#include "base/keys.h"
#include "game/game_run.h"
#include "game/notices.h"
#include "game/storm/dice.h"
#include "net/packet_names.h"
#include "platform/window/window.h"
#include "ui/chat_wnd.h"
#include "ui/edits/edit_ctrl.h"
#include "windows/items/item_drop_cnt_wnd.h"

namespace {

int GetTalkSetting(const char* name, int usual) {
  const char* value = std::getenv(name);
  return value ? std::atoi(value) : usual;
}

// With an odd seed the chat's line is always open. With an even one Enter opens it, and letters are hot keys till then.
class InterruptedTalk : public GameRun, public testing::WithParamInterface<int> {
 protected:
  InterruptedTalk() { isEnglish = true; }

  void SetUp() override {
    GameRun::SetUp();
    Windows().m_inputLineToggle = seed % 2 == 0;
    if (Windows().m_chatInputShown == Windows().m_inputLineToggle) Chat().ToggleInputLine();
    if (!Windows().m_inputLineToggle) Windows().FocusChatEdit();
    Pause();
  }

  static UIChatWnd& Chat() { return *Windows().Get<UIChatWnd>(kWndNewChat); }
  static Bytes WhisperOf(const std::string& name) {
    return ServerPacket(0x0097).Text(4, name).Grow(32).Text(32, "hey");
  }

  static UIWindow& FindField(const UIWindow& window) {
    return **std::ranges::find_if(window.m_children, &UIWindow::CanFocus);
  }

  // He has seen what has changed, and nobody takes him for a flood.
  void Pause() {
    Step();
    Skip(3000);
    Step();
  }

  // Where the chat's line is away, he speaks to all when he has done with whispering.
  void TurnTo(const std::string& name) {
    partner = name;
    if (name != "all") {
      if (!Windows().m_whisperWnds.contains(name)) Receive(WhisperOf(name));
      UIWindow* window = Windows().m_whisperWnds[name];
      Windows().BringToFront(window);
      Click(FindField(*window));
    } else if (Windows().m_chatInputShown) {
      Windows().BringToFront(&Chat());
      Click(*Chat().GetInputEdit());
    } else {
      const auto whispers = Windows().m_whisperWnds;
      for (const auto& [other, window] : whispers) {
        Windows().BringToFront(window);
        Click(FindField(*window));
        Type("/q");
        Press(kKeyEnter);
      }
    }
    Step();
  }

  // Who hears what, and the ids of other requests.
  std::string Hear() {
    std::string all;
    for (const Bytes& bytes : Sent()) {
      const Packet packet(bytes);
      const int id = packet.Id();
      if (id == PACKET_CZ_CHAT) {
        all += "all: " + packet.Text(4).substr(std::string("Robin : ").size()) + '|';
      } else if (id == PACKET_CZ_WHISPER_SEND) {
        all += packet.Text(4, 24) + ": " + packet.Text(28) + '|';
      } else if (id != 0x0364 && id != 0x094A) {  // signs of life
        all += FormatToString("%04X|", id);
      }
    }
    return all;
  }

  // ---- What comes between ----

  void CountAPile() {
    UIItemDropCntWnd::Ask(5, [](int) {});
    Pause();
    Type("2");
    Press(dice.OneIn(2) ? kKeyEnter : kKeyEsc);
  }
  void PutAwayANotice() {
    answerBox = [key = dice.OneIn(2) ? kKeyEnter : kKeyEsc] {
      platform::Event event;
      event.key = key;
      platform::PushEvent(event);
      return 0;
    };
    NoticeBox("Too heavy.");
  }
  void LookAtHisThings() { PressWith(kKeyAlt, dice.Pick(std::string_view("EQS"))); }
  void SearchTheGuide() {
    PressWith(kKeyCtrl, 'G');
    Type("Hunter");
    PressWith(kKeyCtrl, 'G');
  }
  void Trade() {
    Receive(ServerPacket(0x01F5).U8(2, 3));
    Click(FindField(*Windows().GetWindow(kWndExchange)));
    Type("100");
    if (dice.OneIn(2)) Press(kKeyEnter);
    Receive(ServerPacket(0x00EE));
  }
  void VisitARoom() {
    Receive(ServerPacket(0x00D6).U8(2, 0));
    Step();
    Receive(ServerPacket(0x00DD).Text(4, "Robin"));
  }
  void HearAStranger() { Receive(WhisperOf("Jay")); }
  void BeAsked() { Receive(ServerPacket(0x00B7).U32(4, 7).Text(8, "Yes:No")); }

  void Interrupt(bool isInLine) {
    static constexpr struct {
      const char* name;
      void (InterruptedTalk::*act)();
      bool isForLine = false;  // between two lines it may have the caret
    } kInterruptions[] = {{"a count", &InterruptedTalk::CountAPile},
                          {"a notice", &InterruptedTalk::PutAwayANotice},
                          {"a hot key", &InterruptedTalk::LookAtHisThings},
                          {"the guide", &InterruptedTalk::SearchTheGuide},
                          {"a trade", &InterruptedTalk::Trade},
                          {"a room", &InterruptedTalk::VisitARoom},
                          {"a stranger", &InterruptedTalk::HearAStranger, true},
                          {"a question", &InterruptedTalk::BeAsked, true}};
    for (int times = dice.Below(3); times > 0; --times) {
      const auto& [name, act, isForLine] = dice.Pick(kInterruptions);
      if (isForLine && !isInLine) continue;
      story += std::string(", ") + name;
      (this->*act)();
      Pause();
    }
  }

  const int seed = GetTalkSetting("TALK_SEED", GetParam());
  Dice dice{static_cast<unsigned>(seed)};
  std::string partner = "all", story;
};

TEST_P(InterruptedTalk, GoesOnWithWhomItBegan) {
  for (int number = 1; number <= GetTalkSetting("TALK_LINES", 40) && !HasFailure(); ++number) {
    const std::string start = "so " + std::to_string(number), end = " it goes";
    if (dice.OneIn(2)) TurnTo(dice.Pick(std::initializer_list<const char*>{"all", "Wren", "Finch"}));
    story = "to " + partner;
    Interrupt(false);
    if (partner == "all" && !Windows().m_chatInputShown) Press(kKeyEnter);
    Hear();
    Type(start);
    story += ", \"" + start + '"';
    Pause();
    Interrupt(true);
    Hear();
    Type(end);
    Press(kKeyEnter);
    EXPECT_EQ(Hear(), partner + ": " + start + end + '|') << story;
    if (!IsOpen(kWndChoose)) continue;  // a trade ends a conversation
    Press(kKeyEnter);
    EXPECT_EQ(Hear(), "00B8|") << "without a line it answers; " << story;
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, InterruptedTalk, testing::Values(1, 2));

}  // namespace
