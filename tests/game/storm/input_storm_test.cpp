// A restless player meets a restless server: in the game, in its boxes, and on the way back in.
//   STORM_SEED, STORM_ROUNDS   another storm, or a longer one; a round is one gesture
//   STORM_TRACE                tells each gesture, request and deed of the server
#include <algorithm>
#include <cstdlib>
#include <iostream>
#include <map>
#include <optional>
#include <set>
#include <typeinfo>

#include "app/app_window.h"
#include "app/client_info.h"
#include "app/mouse_device.h"
#include "base/code_page.h"
#include "base/random.h"
#include "base/text.h"
#include "game/game_run.h"
#include "game/storm/restless_hand.h"
#include "game/storm/restless_host.h"
#include "login/login_mode.h"
#include "net/connection.h"
#include "replay/replay_mgr.h"
#include "sample/texts/item_catalog.h"
#include "ui/window.h"

namespace {

int GetStormSetting(const char* name, int usual) {
  const char* value = std::getenv(name);
  return value ? std::atoi(value) : usual;
}

// Both sides count the same. What is worn is in another list of the client's, and a hatched egg in none.
bool AgreeOnInventory(const zone::Player& player) {
  const CClientContext& context = CClientContext::GetInstance();
  const auto isThere = [&](const ITEM_INFO& item) { return player.own.items.contains(item.m_itemIndex); };
  const auto isShown = [&](const auto& entry) {
    const auto& [index, item] = entry;
    return item.wornAt || item.id == goods::kMossbackEgg || context.GetItemByIndex(index).m_count == item.count;
  };
  return std::ranges::all_of(context.m_invenItemList, isThere) && std::ranges::all_of(player.own.items, isShown);
}

// An odd seed plays in English, an even one in Korean.
class InputStorm : public ServedGameRun, public testing::WithParamInterface<int> {
 protected:
  InputStorm() { isEnglish = seed % 2 != 0; }

  void Begin() {
    SeedGameRand(seed);
    SetBoxHook([](const std::string& text, const std::string&, BoxButtons) {
      ADD_FAILURE() << "an error box: " << ToUtf8(text);
      return BoxResult::Ok;
    });
    answerBox = [this] { return AnswerSomeTime(); };
    host.emplace(*server, dice);
    ASSERT_TRUE(StepUntil([this] { return FindPlayer(); }));
    host->Befriend(*FindPlayer());
    isRaging = true;
  }

  // The launcher's part: whenever the program has ended, it starts again with a new ticket.
  void StartAgain() {
    CModeController& modes = CModeController::GetInstance();
    Tell("the program starts again");
    if (modes.GetMode()) modes.LeaveMode();
    CReplayMgr::GetInstance().FinishRecording();
    CQrvConnection::GetInstance().Disconnect();
    g_isQuitRequested = 0;
    modes.m_isRunning = true;
    Context().m_ticket.isGiven = true;
    Context().m_ticket.text = Context().m_ticket.name = "Robin";
    GetClientInfo().port = std::to_string(server->GetAccountPort());
    CLoginMode::s_startState = kStateLogin;
    modes.EnterMode(kLoginMode, "login.rsw");
  }

  const int seed = GetStormSetting("STORM_SEED", GetParam());
  int round = 0;
  bool isRaging = false;

  // What has really happened.
  std::set<int> windowsSeen, requestsSeen;
  int requests = 0, drags = 0, boxesSeen = 0, mapChanges = 0, returns = 0;

 private:
  // Before each frame, also those that a box runs.
  void Serve() override {
    ServedGameRun::Serve();
    if (!isRaging) return;
    Watch();
    if (hand.IsIdle()) PlanRound();
    hand.Move();
    // Most of all in the middle of something.
    zone::Player* player = FindPlayer();
    if (player && dice.OneIn(Windows().m_modalWnd ? 4 : Windows().GetCapture() || wasDragging ? 20 : 40)) {
      Tell("server: " + host->Stir(*player));
    }
  }

  void PlanRound() {
    constexpr int kMostRoundsOutside = 400;
    if (std::exchange(isResting, false)) ExpectNothingStuck();
    ExpectNoEndlessWait();
    ++round;
    zone::Player* player = FindPlayer();
    roundsOutside = player ? 0 : roundsOutside + 1;
    ASSERT_LT(roundsOutside, kMostRoundsOutside) << "there is no way back into the game";
    if (player) host->KeepCompany(*player);
    // Chance might leave these two out of a short storm.
    if (player && round > 200 * (farewells + 1) && farewells < 2) {
      if (farewells++) {
        host->HangUp(*player);
      } else {
        host->SendToCharacters(*player);
      }
    }
    if (!GetGameMode() && dice.OneIn(2)) {
      Tell("on the way in");
      hand.PlanWayIn();
    } else if (dice.OneIn(15)) {
      Tell("rest");
      hand.PlanRest();
      isResting = true;
    } else {
      Tell(hand.PlanAnything());
    }
    if (GetGameMode() && dice.OneIn(8)) Skip(dice.Below(3000));  // many deeds have to be some seconds apart
  }

  // Now and then at once, mostly after further gestures and packets, unless the hand has hit a button by then.
  int AnswerSomeTime() {
    std::vector<int> buttons;
    for (const UIWindow* control : Windows().m_modalWnd->m_children) {
      if (control->m_id >= kBtnOk) buttons.push_back(control->m_id);
    }
    return dice.OneIn(20) ? (buttons.empty() ? kBtnOk : dice.Pick(buttons)) : 0;
  }

  void Watch() {
    constexpr std::size_t kMostWindows = 400;
    for (const auto& [id, window] : Windows().m_windowById) windowsSeen.insert(id);
    for (const Bytes& request : std::exchange(server->zoneRequests, {})) {
      const int id = Packet(request).Id();
      ++requests;
      Tell(FormatToString("request %04X", id));
      requestsSeen.insert(id);
      mapChanges += id == 0x007D;
    }
    returns += GetGameMode() && !wasInGame;
    wasInGame = GetGameMode();
    const bool isDragging = wasInGame && Mode().m_dragInfo.kind != kDragNothing;
    drags += isDragging && !std::exchange(wasDragging, isDragging);
    wasDragging = isDragging;
    for (const ChatLine& line : std::exchange(chat, {}))
      EXPECT_EQ(line.text.find("NO MSG"), line.text.npos) << line.text;
    if (!Windows().m_modalWnd) {
      for (const std::string& text : boxes) EXPECT_EQ(text.find("NO MSG"), text.npos) << text;
      boxesSeen += static_cast<int>(std::exchange(boxes, {}).size());
    }
    sounds.clear();
    ASSERT_LT(Windows().m_windowList.size(), kMostWindows);
  }

  // No button and no key is held.
  void ExpectNothingStuck() {
    UIWindowMgr& windows = Windows();
    if (windows.m_modalWnd || !GetGameMode() || !Mode().m_loopCond) return;
    const auto describe = [](UIWindow* control) {
      return FormatToString("%s of window %d", typeid(*control).name(), control->GetRoot()->m_id);
    };
    if (UIWindow* captor = windows.GetCapture()) ADD_FAILURE() << "the mouse is kept by " << describe(captor);
    if (UIWindow* edit = windows.GetFocusEdit(); edit && !edit->GetRoot()->m_show) {
      ADD_FAILURE() << "the keys go to the hidden " << describe(edit);
    }
    const UIWindow* counter = windows.GetWindow(kWndItemDropCnt);
    if (!counter || !counter->m_show) {
      EXPECT_EQ(Mode().m_dragInfo.kind, kDragNothing) << "it sticks to the cursor";
    }
  }

  // What keeps the player from acting ends with the server's answer, or he has a window to end it with.
  void ExpectNoEndlessWait() {
    constexpr int kLongestWait = 25;  // rounds
    constexpr WindowId kDealings[] = {kWndSayDialog,
                                      kWndChoose,
                                      kWndNpcEditDialog,
                                      kWndNpcTextEditDialog,
                                      kWndChooseSellBuy,
                                      kWndItemShop,
                                      kWndItemShop2,
                                      kWndMerchantItemShop,
                                      kWndMerchantItemMyShop,
                                      kWndMerchantItemShopBuyingStore,
                                      kWndMerchantItemMyShopBuyingStore};
    const zone::Player* player = FindPlayer();
    if (!player || Windows().m_modalWnd) return waits.clear();
    const CGameMode& mode = Mode();
    const std::pair<const char*, bool> states[] = {
        {"a conversation", mode.m_npcInteraction && !mode.m_playerDead && std::ranges::none_of(kDealings, IsOpen)},
        {"the use of an item", mode.m_itemUsePending},
        {"a drop", mode.m_dropPending},
        {"an offer", mode.m_tradeItemPending && IsOpen(kWndExchange) && player->trade},
        {"the inventory", !AgreeOnInventory(*player) && !player->trade && !player->stall && !player->own.draft.item.id},
        {"the purse", Context().m_money != player->info.money && !player->trade},
        {"a raise", mode.m_statusRequestPending},
        {"his life", mode.m_playerDead && !player->IsDead()},
        {"the trade", player->trade && player->trade->state >= zone::Trade::kOpen && !IsOpen(kWndExchange)},
        {"the storage", player->isAtStorage && !IsOpen(kWndItemStore)},
        {"the chat room", player->room && !IsOpen(kWndChatRoom)},
        {"the stall", player->stall && !IsOpen(kWndMerchantItemMyShop) && !IsOpen(kWndMerchantItemMyShopBuyingStore)}};
    for (const auto& [name, isWaiting] : states) {
      waits[name] = isWaiting ? waits[name] + 1 : 0;
      if (waits[name] == 1) Tell(std::string("waiting for ") + name);
      EXPECT_LT(waits[name], kLongestWait) << "he waits for " << name;
    }
  }

  zone::Player* FindPlayer() const {
    zone::Player* player = server->zone->FindPlayer(Context().m_accountId);
    return GetGameMode() && player && player->peer && player->hasMap ? player : nullptr;
  }

  void Tell(const std::string& what) const {
    if (isTraced) std::cerr << round << ": " << what << '\n';  // the log counts as complaints
  }

  const bool isTraced = GetStormSetting("STORM_TRACE", 0) != 0;
  Dice dice{static_cast<unsigned>(seed)};
  RestlessHand hand{dice};
  std::optional<RestlessHost> host;
  std::map<std::string, int> waits;  // for how many rounds
  int roundsOutside = 0, farewells = 0;
  bool isResting = false, wasInGame = true, wasDragging = false;
};

TEST_P(InputStorm, LeavesTheClientPlayable) {
  const int rounds = GetStormSetting("STORM_ROUNDS", 520);
  const auto hasHappened = [this] {
    return windowsSeen.size() > 40 && requestsSeen.size() > 20 && drags > 3 && boxesSeen > 0 && mapChanges > 2 &&
           returns > 1;
  };
  ASSERT_NO_FATAL_FAILURE(Begin());
  // Chance may leave something out of a short storm, which then goes on.
  while ((round < rounds || (!hasHappened() && round < 4 * rounds)) && !HasFailure()) {
    if (g_isQuitRequested || !CModeController::GetInstance().GetMode()) StartAgain();
    isRasterising = round % 500 == 250;
    Step();
  }
  isRaging = false;
  std::cout << FormatToString(
      "seed %d, %d rounds: %d kinds of windows, %d requests of %d kinds, %d drags, %d boxes, %d maps, %d returns\n",
      seed, round, static_cast<int>(windowsSeen.size()), requests, static_cast<int>(requestsSeen.size()), drags,
      boxesSeen, mapChanges, returns);
  EXPECT_TRUE(HasFailure() || hasHappened());
}

INSTANTIATE_TEST_SUITE_P(Seeds, InputStorm, testing::Values(1, 2));

}  // namespace
