// Rules for whatever opens, also for what is added later: a line that was begun is said, whatever the server sends
// meanwhile, and when a window has closed, the next one goes where the player was writing before.
#include <algorithm>
#include <functional>
#include <iterator>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/keys.h"
#include "base/text.h"
#include "game/game_run.h"
#include "net/connection.h"
#include "net/packet_names.h"
#include "packets/routes.h"
#include "ui/chat_wnd.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/frame_window.h"
#include "ui/window_ref.h"
#include "windows/items/item_drop_cnt_wnd.h"

namespace {

// They lead to another map, or out of the game.
constexpr std::uint16_t kWaysOut[] = {0x0073, 0x0081, 0x0091, 0x0092, 0x00B3, 0x018B, 0x02EB};

// The player has asked for these himself. Unless he is writing a line, they may have the caret and Enter.
constexpr WindowId kAskedFor[] = {
    kWndSayDialog,       kWndChoose,         kWndNpcEditDialog,    kWndNpcTextEditDialog,           kWndChooseSellBuy,
    kWndChooseWarp,      kWndMakeTargetList, kWndMerchantShopMake, kWndMerchantShopMakeBuyingStore, kWndChatRoom,
    kWndStarPlaceAccept,
};

// Of each packet the client gets two: one of zeros, and one of ones that means the player himself.
Bytes MakePlainPacket(std::uint16_t id, bool isOfOnes) {
  constexpr std::size_t kRecords = 120;
  const std::size_t start = CQrvConnection::IsFixedLength(id) ? 2 : 4;
  ServerPacket packet(id);
  if (start == 4) packet.Grow(packet.Size() + kRecords);
  if (!isOfOnes) return packet;
  for (std::size_t at = start; at < packet.Size(); ++at) packet.U8(at, 1);
  if (packet.Size() >= start + 4) packet.U32(start, GameRun::kAccountId);
  return packet;
}

UIEditCtrl* FindField(const UIWindow& window) {
  for (UIWindow* control : window.m_children) {
    auto* edit = dynamic_cast<UIEditCtrl*>(control);
    if (edit && edit->CanFocus() && edit->IsShow() && edit->m_x > 0) return edit;
    if (UIEditCtrl* inner = FindField(*control)) return inner;
  }
  return nullptr;
}

class CaretRules : public GameRun {
 protected:
  CaretRules() { isEnglish = true; }

  // Below the chat lies another window with a field, where the caret may not stray.
  void SetUp() override {
    GameRun::SetUp();
    auto* other = new UIFrameWnd;
    other->Create(200, 100);
    field_ = other->MakeChild<UIEditCtrl>(10, 30, 100, 16);
    Windows().AddWindowBottom(other);
    usual_ = {Windows().m_windowList.begin(), Windows().m_windowList.end()};
  }

  UIEditCtrl* field_ = nullptr;  // of that window

  static UIEditCtrl& Line() { return *Windows().Get<UIChatWnd>(kWndNewChat)->GetInputEdit(); }

  // Either the chat's line is always open, or Enter opens it and letters are hot keys until then.
  void Begin(bool isAlwaysOpen, std::string_view letters = "") {
    if (!letters.empty() && Line().IsFocused() && Line().GetText() == letters) return;
    Windows().m_inputLineToggle = !isAlwaysOpen;
    const bool isOpen = isAlwaysOpen || !letters.empty();
    if (Windows().m_chatInputShown != isOpen) Windows().Get<UIChatWnd>(kWndNewChat)->ToggleInputLine();
    Windows().FocusChatEdit();
    Line().SetText("");
    Pause();
    Type(letters);
  }

  // Nobody floods the map with lines, and after a while he has seen that the window in which he wrote is gone.
  void Pause() {
    Step();
    Skip(3000);
    Step();
  }

  // Nothing but the line may go out.
  void ExpectToSayNextLine(std::size_t begun = 0) {
    const std::string line = "hello " + std::to_string(++lines_);
    Hear();
    if (!Windows().m_chatInputShown) Press(kKeyEnter);
    Type(line.substr(begun));
    Press(kKeyEnter);
    EXPECT_EQ(Hear(), "Robin : " + line + '|');
  }

  // What the player says, and the ids of his other requests. Some the client makes by itself, now and then.
  std::string Hear() {
    constexpr int kByItself[] = {PACKET_CZ_SERVER_TIME_REQ, PACKET_CZ_ACTOR_NAME_REQ, PACKET_CZ_GUILD_EMBLEM_REQ};
    std::string all;
    for (const Bytes& packet : Sent()) {
      const int id = Packet(packet).Id();
      if (!std::ranges::count(kByItself, id))
        all += id == PACKET_CZ_CHAT ? Packet(packet).Text(4) + '|' : FormatToString("%04X|", id);
    }
    return all;
  }

  // Judges each packet that opens something, or moves the caret or changes the line.
  void SendAllPackets(const std::function<void()>& begin, const std::function<void()>& judge) {
    for (const Route& route : GatherRoutes()) {
      if (std::ranges::count(kWaysOut, route.id)) continue;
      for (const bool isOfOnes : {false, true}) {
        SCOPED_TRACE(FormatToString("packet 0x%04X of %s", route.id, isOfOnes ? "ones" : "zeros"));
        begin();
        const auto getLine = [] { return std::pair(Windows().GetFocusEdit(), Line().GetText()); };
        const auto line = getLine();
        Receive(MakePlainPacket(route.id, isOfOnes));
        ASSERT_TRUE(Mode().m_loopCond && !Mode().m_zoneChangeTime) << "one more way out";
        Step();
        if (boxes.empty() && GetNewWindows().empty() && getLine() == line) continue;
        judge();
        CloseNewWindows();
      }
    }
  }

  std::vector<UIWindow*> GetNewWindows() const {
    std::vector<UIWindow*> windows;
    std::ranges::copy_if(Windows().m_windowList, std::back_inserter(windows), [this](const UIWindow* window) {
      return window->IsFrameWnd() && window->m_show && std::ranges::count(usual_, window) == 0;
    });
    return windows;
  }
  void CloseNewWindows() {
    for (UIWindow* window : GetNewWindows()) Windows().Close(window);
    Step();
    boxes.clear();
  }

 private:
  std::vector<WindowRef<>> usual_;
  int lines_ = 0;
};

}  // namespace

TEST_F(CaretRules, NoPacketTakesALineThatWasBegun) {
  for (const bool isAlwaysOpen : {true, false}) {
    SendAllPackets([=, this] { Begin(isAlwaysOpen, "hel"); }, [this] { ExpectToSayNextLine(3); });
  }
}

// Of a form the next field is still empty, and of a talk the next line.
TEST_F(CaretRules, NoPacketTakesTheCaretFromAFieldInUse) {
  SendAllPackets(
      [this] {
        if (field_->IsFocused()) return;
        Windows().SetFocusEdit(field_);
        Pause();
        Type("x");
        Press(kKeyBackspace);
      },
      [this] { EXPECT_TRUE(field_->IsFocused()); });
}

TEST_F(CaretRules, EnterThatOpensTheLineAnswersNoPacket) {
  SendAllPackets([this] { Begin(false); },
                 [this] {
                   if (std::ranges::none_of(kAskedFor, IsOpen)) ExpectToSayNextLine();
                 });
}

TEST_F(CaretRules, AfterAnyWindowThePlayerGoesOnWhereHeWas) {
  constexpr int kOfTheLogin[] = {kWndSelectServer, kWndLogin, kWndMakeChar, kWndSelectChar, kWndWait, kWndLoading};
  constexpr int kWhisper = kWindowIds;  // has no id
  const std::pair<const char*, std::function<void(UIWindow&)>> kWaysToClose[] = {
      {"closed", [](UIWindow& window) { Windows().Close(&window); }},
      {"left by Esc", [this](UIWindow&) { Press(kKeyEsc); }},
      {"answered by Enter", [this](UIWindow&) { Press(kKeyEnter); }},
      {"cancelled", [](UIWindow& window) { window.SendMsg(nullptr, UM_COMMAND, kBtnCancel); }},
  };
  const auto open = [this](int id) {
    if (id == kWndItemDropCnt) UIItemDropCntWnd::Ask(5, [](int) {});
    if (id != kWhisper) return Windows().MakeWindow(id);
    Receive(ServerPacket(0x0097).Text(4, "Wren").Grow(32).Text(32, "hey"));
    return Windows().m_whisperWnds.begin()->second;
  };
  Context().m_petClass = Context().m_homunActorValue = Context().m_merActorValue = 1;  // or they have no window
  enum { kInTheOpenLine, kWithTheLineClosed, kInAWindow };
  for (const auto begun : {kInTheOpenLine, kWithTheLineClosed, kInAWindow}) {
    for (int id = 0; id <= kWhisper; ++id) {
      if (std::ranges::count(kOfTheLogin, id) || (IsOpen(id) && id != kWndItemDropCnt)) continue;
      for (const auto& [way, close] : kWaysToClose) {
        SCOPED_TRACE(FormatToString("window %d, %s, begun %d", id, way, begun));
        Begin(begun != kWithTheLineClosed);
        if (begun == kInAWindow) Windows().SetFocusEdit(field_);
        const WindowRef<> window(open(id));
        if (!window || !window->m_show) break;
        UIEditCtrl* field = FindField(*window);
        if (field) {
          Windows().SetFocusEdit(field);
          Type("5");
        }
        close(*window);
        Pause();
        const bool isGone = !window || !window->m_show;
        EXPECT_TRUE(!isGone || begun != kInAWindow || field_->IsFocused());
        if (isGone && begun != kInAWindow) ExpectToSayNextLine();
        CloseNewWindows();
        if (!field) break;  // it never had the caret
      }
    }
  }
  Context().m_autoReply = 0;  // one of the windows has switched it on, also for the next test
}
