// What a player types goes where he means it, whatever opens and closes meanwhile.
#include <algorithm>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "base/code_page.h"
#include "base/keys.h"
#include "data/items/item_info.h"
#include "game/game_run.h"
#include "game/notices.h"
#include "platform/window/window.h"
#include "replay/replay_file_list.h"
#include "sample/texts/item_catalog.h"
#include "sample/village/places.h"
#include "ui/chat_wnd.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/text/chat_his_box.h"
#include "windows/hud/new_chat_wnd.h"
#include "windows/items/item_drop_cnt_wnd.h"

namespace {

using Kind = platform::Event::Kind;

const Bytes kProposal = ServerPacket(0x01E2).U32(2, 5).U32(6, 6).Text(10, "Wren");
Bytes WhisperOf(const char* name) { return ServerPacket(0x0097).Text(4, name).Grow(32).Text(32, "hey"); }

struct Typing : GameRun {
  Typing() { isEnglish = true; }

  static UIEditCtrl& Line() { return *Windows().Get<UIChatWnd>(kWndNewChat)->GetInputEdit(); }

  // Either the chat's line is always open, or Enter opens it and letters are hot keys until then.
  void Begin(bool isAlwaysOpen) {
    Windows().m_inputLineToggle = !isAlwaysOpen;
    if (Windows().m_chatInputShown != isAlwaysOpen) Windows().Get<UIChatWnd>(kWndNewChat)->ToggleInputLine();
    if (isAlwaysOpen) Windows().FocusChatEdit();
    Step();
    Skip(5000);
    Sent();
  }

  UIWindow& OpenWhisperOf(const char* name) {
    Receive(WhisperOf(name));
    Step();
    return **std::ranges::find_if(Windows().m_whisperWnds[name]->m_children, &UIWindow::CanFocus);
  }

  // With that letter the player would eat.
  void PutApplesOnO() {
    constexpr int kPlaceOfO = 26;
    ITEM_INFO apples;
    apples.SetItemId(goods::kApple);
    apples.m_itemIndex = 5;
    apples.m_count = 9;
    apples.m_isIdentified = 1;
    Context().m_invenItemList.Add(apples);
    Context().SetShortcutSlot(0, goods::kApple, 9, kPlaceOfO);
    Step();
  }

  // For answerBox.
  static int PressInBox(int key) {
    platform::Event event;
    event.key = key;
    platform::PushEvent(event);
    return 0;
  }
  static void LoadMeadow() {
    CModeController::GetInstance().ChangeMode(kGameMode, std::string(places::kMeadow) + ".rsw");
  }

  void AskYesOrNo() {
    Receive(ServerPacket(0x00B7).U32(4, 7).Text(8, "Yes:No"));
    Step();
    Skip(1000);
    Sent();
  }

  // True when the line, and nothing else, is heard by all.
  bool Say(const std::string& line) {
    Sent();
    Skip(3000);
    if (!Windows().m_chatInputShown) Press(kKeyEnter);
    Type(line);
    Press(kKeyEnter);
    return IsHeard(line);
  }
  bool IsHeard(const std::string& line) {
    const std::string sent = SentHex();
    std::string hex;
    for (const char letter : line) hex += FormatToString("%02X", letter);
    const bool isAlone = sent.starts_with("00F3 ") && sent.find('|') == sent.size() - 1;
    EXPECT_TRUE(isAlone) << line << ": " << sent;
    return isAlone && sent.find(hex) != sent.npos;
  }
};

TEST_F(Typing, GoesOnInTheChatWhenAWindowHasTakenItsCaretAlong) {
  const std::pair<const char*, std::function<void()>> kWindows[] = {
      {"a count",
       [this] {
         UIItemDropCntWnd::Ask(5, [](int) {});
         Press(kKeyEnter);
       }},
      {"a notice over other fields",
       [this] {
         Windows().MakeWindow(kWndEmotion);
         Windows().BringToFront(Windows().GetWindow(kWndNewChat));
         Windows().SetFocusEdit(nullptr);
         NoticeBox("Too heavy.");
       }},
      {"the words for whispers while away",
       [this] {
         Windows().MakeWindow(kWndAutoMessage);
         Press(kKeyEsc);
         EXPECT_FALSE(IsOpen(kWndAutoMessage));
         Windows().MakeWindow(kWndAutoMessage);
         Type("I'm away.");
         Press(kKeyEnter);
         EXPECT_EQ(Context().m_autoReplyText, "I'm away.");
         Context().m_autoReply = 0;
       }},
      {"a recording's name, given up",
       [this] {
         constexpr int kStart = 375;
         CReplayFileList::GetInstance().m_isUserNameOn = true;
         Windows().MakeWindow(kWndReplayRECControl)->SendMsg(nullptr, UM_COMMAND, kStart);
         Type("trip");
         Press(kKeyEsc);
         CReplayFileList::GetInstance().m_isUserNameOn = false;
         Windows().DeleteWindow(kWndReplayRECControl);
       }},
  };
  Receive(kProposal);
  int number = 0;
  for (const bool isAlwaysOpen : {true, false}) {
    for (const auto& [name, useWindow] : kWindows) {
      SCOPED_TRACE(name);
      Begin(isAlwaysOpen);
      useWindow();
      Step();
      EXPECT_TRUE(Say("thanks " + std::to_string(++number)));
      EXPECT_TRUE(IsOpen(kWndCoupleAccept));
    }
  }
}

// He is thrown out of a room, say.
TEST_F(Typing, GoesNowhereWhileThePlayerCannotKnowThatHisWindowHasGone) {
  PutApplesOnO();
  Receive(kProposal);
  for (const auto& [isAlwaysOpen, rest] : {std::pair(true, 0), {false, 0}, {true, 2000}, {false, 2000}}) {
    Begin(isAlwaysOpen);
    Receive(ServerPacket(0x00D6).U8(2, 0));
    Type("see y");
    EXPECT_EQ(Find<UIEditCtrl>(kWndChatRoom).GetText(), "see y");
    Skip(rest);
    Step(2);
    Receive(ServerPacket(0x00DD).Text(4, "Robin"));
    Step();
    ASSERT_FALSE(IsOpen(kWndChatRoom));
    Press(kKeyLeft);
    Type("ou");
    Press(kKeyEnter);
    EXPECT_EQ(SentHex(), "");
    EXPECT_EQ(Line().GetText(), "");
    EXPECT_TRUE(IsOpen(kWndCoupleAccept));
    Skip(1000);
    Step();
    EXPECT_TRUE(Say(isAlwaysOpen ? "oh" : "oho"));
  }
}

// Between two lines, too.
TEST_F(Typing, TellsNobodyElseTheNextLineOfATalk) {
  for (const bool isRoom : {true, false}) {
    SCOPED_TRACE(isRoom ? "he is thrown out" : "he goes through a gate");
    Begin(true);
    Receive(isRoom ? ServerPacket(0x00D6).U8(2, 0) : WhisperOf("Wren"));
    Step();
    Type("listen");
    Press(kKeyEnter);
    if (!isRoom) Click({500, 300});  // he walks there
    Skip(2000);
    Step();
    if (isRoom) {
      Receive(ServerPacket(0x00DD).Text(4, "Robin"));
      Skip(2000);  // the next frame is late
      Step();
      Skip(700);
      Step();
    } else {
      ChangeMap();
      Click({500, 300});  // and on
    }
    Sent();
    for (const char* line : {"the key lies", "under the mat"}) {
      Type(line);
      Press(kKeyEnter);
    }
    EXPECT_EQ(SentHex(), "");
    EXPECT_EQ(Line().GetText(), "");
    Skip(1000);
    Step();
    EXPECT_TRUE(Say(isRoom ? "oh" : "hello"));
  }
}

// He puts a notice away, and sees too late what has gone behind it.
TEST_F(Typing, TellsNobodyElseWhatANoticeHasInterrupted) {
  for (const bool isRoom : {true, false}) {
    SCOPED_TRACE(isRoom ? "he is thrown out" : "another map begins");
    Begin(true);
    Receive(isRoom ? ServerPacket(0x00D6).U8(2, 0) : WhisperOf("Wren"));
    Step();
    Type("the key lies ");
    answerBox = [&, isCut = false]() mutable {
      if (std::exchange(isCut, true)) return PressInBox(kKeyEnter);
      isRoom ? Receive(ServerPacket(0x00DD).Text(4, "Robin")) : LoadMeadow();
      return 0;
    };
    NoticeBox("Too heavy.");
    Step(3);
    Sent();
    Type("under the mat");
    Press(kKeyEnter);
    EXPECT_EQ(SentHex(), "");
    Skip(1000);
    Step();
  }
}

// In a room the chat's line speaks there too.
TEST_F(Typing, KnowsWhetherThePlayerHasLeftARoomHimself) {
  const std::string kLeave = "/q", kSecret = "the key lies ";
  for (const auto& [line, isInChat] : {std::pair(kLeave, false), {kLeave, true}, {kSecret, true}}) {
    SCOPED_TRACE(line);
    Begin(true);
    Receive(ServerPacket(0x00D6).U8(2, 0));
    Step();
    if (isInChat) Click(Line());
    Type(line);
    if (line == kLeave) Press(kKeyEnter);
    Receive(ServerPacket(0x00DD).Text(4, "Robin"));
    Step();
    Sent();
    Type("hello");
    Press(kKeyEnter);
    EXPECT_TRUE(line == kLeave ? IsHeard("hello") : SentHex().empty());
  }

  Begin(false);
  Receive(ServerPacket(0x00D6).U8(2, 0));
  Step();
  Press(kKeyEnter);  // puts the room's line away
  Receive(ServerPacket(0x00DD).Text(4, "Robin"));
  Step();
  Sent();
  for (const char* line : {"", "hello"}) {
    Type(line);
    Press(kKeyEnter);
  }
  EXPECT_EQ(SentHex(), "");
}

TEST_F(Typing, KeepsALineFromWhateverTheServerOpens) {
  const Bytes words = ServerPacket(0x00B4).U32(4, 7).Text(8, "Sleep here for 500 dena?");
  const std::vector<Bytes> kOpenings[] = {{words, ServerPacket(0x00B7).U32(4, 7).Text(8, "Yes:No")},
                                          {words, ServerPacket(0x01D4).U32(2, kAccountId)},
                                          {WhisperOf("Wren")}};
  int number = 0;
  for (const std::vector<Bytes>& packets : kOpenings) {
    Begin(true);
    const std::string line = "hello " + std::to_string(++number);
    Type(line.substr(0, 3));
    for (const Bytes& packet : packets) Receive(packet);
    Step();
    Type(line.substr(3));
    Click({500, 300});  // beside it
    Press(kKeyEnter);
    EXPECT_TRUE(IsHeard(line));
  }
}

TEST_F(Typing, StaysWithWhomThePlayerTalksTo) {
  Begin(true);
  UIEditCtrl& name = *Windows().Get<UIChatWnd>(kWndNewChat)->GetWhisperNameBox();
  name.SetText("Wren");
  Receive(WhisperOf("Jay"));
  EXPECT_TRUE(Line().IsFocused());
  name.SetText("");
  for (const char* stranger : {"Wren", "Finch"}) {
    Receive(WhisperOf(stranger));
    Step();
    Type("dear");
    Press(kKeyEnter);
    EXPECT_TRUE(SentHex().ends_with("5772656E" + std::string(40, '0') + "6465617200|")) << "to Wren";
  }
  PressWith(kKeyAlt, 'C');  // he makes a room
  Type("Larks");
  Press(kKeyTab);
  const UIWindow* password = Windows().GetFocusEdit();
  Receive(WhisperOf("Jay"));
  Receive(ServerPacket(0x01D4).U32(2, kAccountId));
  Step();
  EXPECT_EQ(Windows().GetFocusEdit(), password);
}

TEST_F(Typing, AnswersWhomThePlayerHasTurnedTo) {
  Begin(true);
  AskYesOrNo();
  Type(" ");
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "00B8 0700000001|") << "a blank is no line";

  Type("w");
  Click({500, 300});
  AskYesOrNo();
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "00B8 0700000001|") << "a letter is left in the line";
  AskYesOrNo();
  Click(Line());
  Press(kKeyEnter);
  EXPECT_TRUE(IsHeard(" w")) << "he has turned back to it";
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "00B8 0700000001|");
  Type("w");
  Click({500, 300});
  Receive(ServerPacket(0x01D4));
  Step();
  Sent();
  Type("12");
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "01D5 0B0000000000313200|");
  EXPECT_EQ(Line().GetText(), "w");

  Type("ait");
  Press(kKeyEnter);
  PressWith(kKeyAlt, '1');  // the skill that opens a stall
  Receive(ServerPacket(0x012D).U16(2, 5));
  Step();
  EXPECT_EQ(Windows().GetFocusEdit()->GetRoot(), Windows().GetWindow(kWndMerchantShopMake));

  Windows().DeleteWindow(kWndMerchantShopMake);
  Windows().MakeWindow(kWndNavigation);  // where the search stays written
  Type("Hunter");
  Press(kKeyEnter);
  Click({500, 300});
  AskYesOrNo();
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "00B8 0700000001|");
}

// A look at his things, a friend's whisper and a notice that he has put away turn him to no question.
TEST_F(Typing, KeepsItsEnterWhateverThePlayerDoesMeanwhile) {
  UIWindow& whisper = OpenWhisperOf("Wren");
  const std::pair<const char*, std::function<void()>> kAsides[] = {
      {"his money",
       [this] {
         platform::HoldKey(kKeyAlt, true);
         Press('E');
         platform::HoldKey(kKeyAlt, false);
       }},
      {"a notice",
       [this] {
         answerBox = [] { return PressInBox(kKeyEsc); };
         NoticeBox("Too heavy.");
       }},
      {"a whisper",
       [&] {
         Click(whisper);
         Type("dear");
         Press(kKeyEnter);
         Sent();
         Type("/q");
         Press(kKeyEnter);
       }},
  };
  int number = 0;
  for (const auto& [name, turnAside] : kAsides) {
    SCOPED_TRACE(name);
    Begin(true);
    AskYesOrNo();
    const std::string line = "wait " + std::to_string(++number);
    Type(line);
    Skip(2000);
    turnAside();
    Press(kKeyEnter);
    EXPECT_TRUE(IsHeard(line));
  }
}

// Who has answered a whisper comes back to the line that he had begun.
TEST_F(Typing, AnswersNoQuestionWhileALineIsBegunElsewhere) {
  Begin(true);
  UIWindow& whisper = OpenWhisperOf("Wren");
  Click(Line());
  AskYesOrNo();
  Type("wait");
  Click(whisper);
  Type("dear");
  Press(kKeyEnter);
  Skip(3000);
  Sent();
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "");
  Click(Line());
  Press(kKeyEnter);
  EXPECT_TRUE(IsHeard("wait"));
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "00B8 0700000001|") << "now he answers";

  AskYesOrNo();
  Windows().MakeWindow(kWndNavigation);
  Type("Hunter");
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "");
  Click(Line());
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "00B8 0700000001|") << "a search that he has done";
}

// What he has said before holds him with nobody.
TEST_F(Typing, FollowsThePlayerToWhomHeTalksNext) {
  Begin(true);
  UIWindow& whisper = OpenWhisperOf("Wren");
  Click(whisper);
  Type("brb");
  Receive(ServerPacket(0x01D4));
  Step();
  Press(kKeyEnter);
  Click(Find<UIEditCtrl>(kWndNpcTextEditDialog));
  for (const char* answer : {"my name", "my password"}) {
    Sent();
    Type(answer);
    Press(kKeyEnter);
    EXPECT_TRUE(SentHex().starts_with("01D5 ")) << answer;
    Receive(ServerPacket(0x01D4));
    Step();
  }
  Windows().DismissWindow(kWndNpcTextEditDialog);

  Click(whisper);
  Type("back");
  Press(kKeyEnter);
  Receive(ServerPacket(0x00B4).U32(4, 7).Text(8, "Good day."));
  Step();
  PressWith(kKeyAlt, '1');  // the skill that opens a stall
  Receive(ServerPacket(0x012D).U16(2, 5));
  Step();
  EXPECT_EQ(Windows().GetFocusEdit()->GetRoot(), Windows().GetWindow(kWndMerchantShopMake));
  Windows().DeleteWindow(kWndMerchantShopMake);

  Click(whisper);
  Type("so");
  Click(Line());
  Windows().SendMsg(kOpenWhisper, ToMsgArg("Wren"));  // from the list of friends
  Type("on");
  EXPECT_EQ(static_cast<UIEditCtrl&>(whisper).GetText(), "soon");
}

TEST_F(Typing, OutlastsThePictureThatHeTakesWithoutWindows) {
  Begin(true);
  UIWindow& whisper = OpenWhisperOf("Wren");
  AskYesOrNo();
  Click(whisper);
  Type("wait");
  const UIWindow& chatWnd = Window(kWndNewChat);
  while (chatWnd.m_show) Windows().ToggleInterface();
  Receive(WhisperOf("Jay"));
  Click({500, 300});
  while (!chatWnd.m_show) Windows().ToggleInterface();
  Step();
  EXPECT_EQ(Windows().GetFocusEdit(), &whisper);
  Sent();
  Press(kKeyEnter);
  EXPECT_TRUE(SentHex().starts_with("0096 ")) << "nor does it agree to anything";
}

TEST_F(Typing, AgreesToNothingWithTheEnterAfterANotice) {
  Begin(true);
  Windows().SetFocusEdit(nullptr);
  Receive(kProposal);
  Step();
  NoticeBox("Too heavy.");
  Skip(2000);
  Step();
  Press(kKeyEnter);
  EXPECT_TRUE(IsOpen(kWndCoupleAccept));
}

TEST_F(Typing, IsAlsoToBringALineBack) {
  Begin(true);
  EXPECT_TRUE(Say("hello"));
  Click({500, 300});
  Press(kKeyUp);
  AskYesOrNo();
  Press(kKeyEnter);
  EXPECT_TRUE(IsHeard("hello"));
}

// The chat is hidden while he writes in a form, and comes back before that is closed.
TEST_F(Typing, RemembersALineThatWasHidden) {
  Begin(true);
  UIWindow& whisper = OpenWhisperOf("Wren");
  Click(whisper);
  Click(Line());
  Type("hel");
  Windows().ShowWindow(kWndNewChat, 0);
  Step();
  Skip(2000);
  Step();
  Type("dear");
  Windows().ShowWindow(kWndNewChat, 1);
  Windows().MakeWindow(kWndAutoMessage);
  Press(kKeyEsc);
  EXPECT_EQ(Windows().GetFocusEdit(), &whisper);
  Windows().Close(whisper.m_parent);
  Step();
  EXPECT_TRUE(Line().IsFocused());
}

TEST_F(Typing, GoesOnInMidLine) {
  Begin(true);
  Type("not yet");
  for (int i = 0; i < 3; ++i) Press(kKeyLeft);
  Skip(2000);
  NoticeBox("Too heavy.");
  Type("just ");
  Press(kKeyEnter);
  EXPECT_TRUE(IsHeard("not just yet"));

  UIEditCtrl& names = *Windows().Get<UIChatWnd>(kWndNewChat)->GetWhisperNameBox();
  Click(names);
  Type("Wr");
  Skip(2000);
  NoticeBox("Too heavy.");
  Type("en");
  EXPECT_EQ(names.GetText(), "Wren");
}

TEST_F(Typing, ReturnsFromAnotherWindowToTheLineAndNotToTheNameBesideIt) {
  Begin(true);
  Click(OpenWhisperOf("Wren"));
  Click(*Windows().Get<UIChatWnd>(kWndNewChat)->GetWhisperNameBox());
  Windows().MakeWindow(kWndAutoMessage);
  Press(kKeyEsc);
  EXPECT_TRUE(Say("hello"));
}

TEST_F(Typing, IsNeverWhereThePlayerCannotSeeIt) {
  PutApplesOnO();
  Windows().MakeWindow(kWndNavigation);
  Push(kWndNavigation, kBtnMini);
  Begin(false);
  Press(kKeyTab);
  Press('O');
  EXPECT_EQ(SentHex().substr(0, 5), "0439 ") << "in the folded route guide";
  Windows().DeleteWindow(kWndNavigation);

  Begin(true);
  UIWindow& whisper = OpenWhisperOf("Wren");
  Click(whisper);
  while (Window(kWndNewChat).m_show) Windows().ToggleInterface();
  Type("x");
  Skip(2000);
  Windows().ToggleInterface();
  Step();
  EXPECT_EQ(Windows().GetFocusEdit(), &whisper);
}

TEST_F(Typing, GoesOnWhereThePlayerClicks) {
  Begin(true);
  Type("hello");
  Click(*Windows().Get<UIChatWnd>(kWndNewChat)->GetWhisperNameBox());
  Type("Wren");
  AskYesOrNo();
  Click(Line());
  Press(kKeyEnter);
  EXPECT_TRUE(SentHex().ends_with("68656C6C6F00|")) << "the line, not the menu";
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "00B8 0700000001|");

  Type("w");
  Click(Find<UIChatHisBox>(kWndNewChat, 1));  // a person stands behind it
  AskYesOrNo();
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "00B8 0700000001|");
  Type("w");
  Push(kWndNewChat, UINewChatWnd::kBtnNames);
  ASSERT_TRUE(IsOpen(kWndComboBox));
  Click({500, 300});
  AskYesOrNo();
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "00B8 0700000001|") << "the list was no question";
}

// Also beside its line, unless he is in the middle of another.
TEST_F(Typing, GoesToTheFriendWhoseWindowThePlayerClicks) {
  Begin(true);
  const UIWindow& window = *OpenWhisperOf("Wren").m_parent;
  Click(Line());
  Type("hel");
  Click(window, 100, 50);
  Type("lo");
  Press(kKeyEnter);
  EXPECT_TRUE(IsHeard("hello"));
  Click(window, 100, 50, true);  // opens a menu
  Click(window, window.m_w - 5, window.m_h - 5);
  EXPECT_TRUE(Line().IsFocused()) << "he only makes it larger";
  Click(window, 100, 50);
  for (const char* line : {"", "dear"}) {
    Type(line);
    Press(kKeyEnter);
  }
  EXPECT_TRUE(SentHex().starts_with("0096 "));
}

TEST_F(Typing, IsAlsoToPaste) {
  Begin(true);
  Receive(kProposal);
  Windows().SetFocusEdit(nullptr);  // as after a count
  Sent();
  platform::SetClipboardText("thanks");
  PressWith(kKeyCtrl, 'V');
  Press(kKeyEnter);
  EXPECT_TRUE(IsHeard("thanks"));
}

TEST_F(Typing, GoesOnOnTheNextMap) {
  PutApplesOnO();
  for (const auto& [isAlwaysOpen, map] : {std::pair(true, places::kMeadow), {false, places::kVillage}}) {
    Begin(isAlwaysOpen);
    if (!isAlwaysOpen) Press(kKeyEnter);
    Type("wait ");
    CModeController::GetInstance().ChangeMode(kGameMode, std::string(map) + ".rsw");
    isAlwaysOpen ? Press(kKeyEnter) : Type("f");  // while it loads
    Step(3);
    Skip(3000);
    Sent();
    Type(isAlwaysOpen ? "for me" : "or me");
    Press(kKeyEnter);
    EXPECT_TRUE(IsHeard("wait for me"));
  }
  for (const auto& [isAlwaysOpen, map] : {std::pair(true, places::kMeadow), {false, places::kVillage}}) {
    Begin(isAlwaysOpen);
    Windows().SetFocusEdit(nullptr);  // he has chosen where to go, say
    CModeController::GetInstance().ChangeMode(kGameMode, std::string(map) + ".rsw");
    if (!isAlwaysOpen) Press(kKeyEnter);
    Type("hel");
    Step(3);
    Sent();
    Type("lo");
    Press(kKeyEnter);
    EXPECT_TRUE(IsHeard("hello"));
  }
}

TEST_F(Typing, WaitsForTheNextServer) {
  Begin(true);
  Type("wait");
  Receive(ServerPacket(0x0092).Text(2, "meadow.gat").U8(22, 127).U8(25, 1).U16(26, GetPort()));
  Skip(1500);
  Step();
  Press(kKeyEnter);
  Receive(ServerPacket(0x0073));
  Step(3);
  Sent();
  Press(kKeyEnter);
  EXPECT_TRUE(IsHeard("wait"));
}

// What is left of a whisper is for nobody, whenever he has paused. Who has looked at the new map means all.
TEST_F(Typing, KnowsAWhisperThatAnotherMapCutsShort) {
  enum { kNever, kBefore, kBeforeOnly, kWhileItLoads };
  for (const auto pause : {kNever, kBefore, kBeforeOnly, kWhileItLoads}) {
    for (const bool hasLooked : {false, true}) {
      Begin(true);
      Receive(WhisperOf("Wren"));
      Step();
      Type("the key lies ");
      if (pause == kBefore || pause == kBeforeOnly) Skip(2000), Step();
      platform::HoldKey(kKeyAlt, true);
      Press('Q');  // he looks at his equipment meanwhile
      platform::HoldKey(kKeyAlt, false);
      LoadMeadow();
      if (pause == kWhileItLoads) Skip(2000);
      Step();
      if (pause == kBeforeOnly) Type("und");  // before he has seen it
      Skip(hasLooked ? 1000 : 400);
      Step(3);
      Sent();
      Type("er the mat");
      Press(kKeyEnter);
      const std::string heard = SentHex();
      EXPECT_EQ(heard.starts_with("00F3"), hasLooked) << pause << ": " << heard;
    }
  }
}

// Where Enter opens the line, it does nothing else.
TEST_F(Typing, BeginsWithAnEnterThatAnswersNothing) {
  Begin(false);
  for (const WindowId id : {kWndGuildLeaveReasonDesc, kWndPartyInvitationTo}) {
    Windows().MakeWindow(id);
    Step();
    Type("Larks");
    Windows().SetFocusEdit(nullptr);
  }
  Receive(kProposal);
  Skip(2000);
  Step();
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "");
  EXPECT_TRUE(Line().IsFocused());
  Press(kKeyEnter);

  Press(kKeyEnter);
  Type("/automsg");
  Press(kKeyEnter);
  EXPECT_TRUE(IsOpen(kWndAutoMessage));
  EXPECT_FALSE(Windows().m_chatInputShown);
  Press(kKeyEsc);

  PutApplesOnO();
  UIWindow& whisper = OpenWhisperOf("Wren");
  Sent();
  Press('O');
  EXPECT_EQ(SentHex().substr(0, 5), "0439 ") << "a stranger's words don't take the hot keys";
  for (const auto& [way, isLineOpen] :
       {std::pair(kKeyEnter, false), {kKeyEsc, false}, {kKeyEnter, true}, {kKeyEsc, true}}) {
    if (isLineOpen) Press(kKeyEnter);
    Click(whisper);
    Type("later");
    Press(kKeyEnter);
    Press(way);
    Skip(5000);
    Step();
    Sent();
    Press('O');
    EXPECT_EQ(SentHex().substr(0, 5), "0439 ") << "nor does the answer, once he has left it";
  }
}

// In the middle of a line he only reads there.
TEST_F(Typing, GoesFromOneFriendToAnotherWithAClick) {
  UIWindow& wren = OpenWhisperOf("Wren");
  const UIWindow& jay = *OpenWhisperOf("Jay").m_parent;
  for (const bool isInMidLine : {false, true}) {
    Begin(isInMidLine);
    Click(wren, 5, 8);  // Jay's window lies over the rest
    Type("the key lies ");
    if (!isInMidLine) Press(kKeyEnter);
    Click({700, 300});
    Click(jay, 270, 50);
    Sent();
    Type("under the mat");
    Press(kKeyEnter);
    EXPECT_NE(SentHex().find(isInMidLine ? "5772656E" : "4A6179"), std::string::npos) << "the friend's name";
  }
}

// The way there is no look at it: he waits for another server, or a second map follows at once.
TEST_F(Typing, TellsNobodyElseWhatALongWayHasInterrupted) {
  for (const bool isOtherServer : {true, false}) {
    SCOPED_TRACE(isOtherServer ? "another server" : "two gates");
    Begin(true);
    Receive(WhisperOf("Wren"));
    Step();
    Type("the key lies ");
    if (isOtherServer) {
      Receive(ServerPacket(0x0092).Text(2, "meadow.gat").U8(22, 127).U8(25, 1).U16(26, GetPort()));
      Wait(1500);
      Receive(ServerPacket(0x0073));
    } else {
      ChangeMap();
      LoadMeadow();
      Skip(2000);
    }
    Step(3);
    Sent();
    Type("under the mat");
    Press(kKeyEnter);
    EXPECT_EQ(SentHex(), "");
    Skip(1000);
    Step();
  }
}

TEST_F(Typing, NamesAStallThoughALetterIsLeftElsewhere) {
  Begin(true);
  Type("w");
  Skip(2000);
  PressWith(kKeyAlt, '1');  // the skill that opens it
  Receive(ServerPacket(0x012D).U16(2, 5));
  Step();
  Wait(400);
  Type("Larks");
  EXPECT_EQ(static_cast<UIEditCtrl*>(Windows().GetFocusEdit())->GetText(), "Larks");
}

struct KoreanTyping : Typing {
  KoreanTyping() { isEnglish = false; }
  void Compose(Kind kind, const char* text = "") {
    platform::Event event;
    event.kind = kind;
    event.text = ToUtf8(text);
    platform::PushEvent(event);
  }
};

TEST_F(KoreanTyping, KeepsItsSyllablesInOrder) {
  Begin(true);
  Windows().SetFocusEdit(nullptr);
  Compose(Kind::CompositionStart);
  Compose(Kind::CompositionChange, "안");
  Step();
  EXPECT_EQ(Line().GetText(), "안") << "begins the line";
  NoticeBox("Too heavy.");
  Step();
  Compose(Kind::CompositionStart);
  Compose(Kind::CompositionResult, "녕");
  Compose(Kind::CompositionEnd);
  Step();
  EXPECT_EQ(Line().GetText(), "안녕");
}

}  // namespace
