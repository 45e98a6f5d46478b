// Every entry of the showman's menus, chosen by the keys in both languages.
#include <functional>
#include <string>
#include <vector>

#include "actors/pc/player.h"
#include "quest/navi_mgr.h"
#include "sample/texts/skill_catalog.h"
#include "village/village_run.h"

namespace {

class Showman : public VillageRun, public testing::WithParamInterface<bool> {
 protected:
  using Sign = std::function<bool()>;
  struct Entry {
    std::string label;             // in English
    Sign sign;                     // false before the choice, true soon after it
    std::function<void()> then{};  // the player's part in it
    const char* number = nullptr;  // that he is asked for
    std::vector<Entry> entries{};  // of a menu below
  };

  Showman() { isEnglish = GetParam(); }

  static Entry Menu(const std::string& label, const std::vector<Entry>& entries) {
    return {.label = label, .sign = {}, .entries = entries};
  }
  static Sign Opens(int windowId) {
    return [=] { return IsOpen(windowId); };
  }
  static Sign Shows(int effect) {
    return [=] { return Mode().GetPlayer().HasEffect(effect); };
  }
  Sign Tells(std::size_t lines) {
    return [=, this] { return chat.size() >= lines; };
  }
  Sign Brings(int itemId) {
    return [=] { return CountIn(Context().m_invenItemList, itemId) > 0; };
  }

  // `path` counts the rows from 0, down to the menu that has just these entries.
  void GoThrough(const std::vector<int>& path, const std::vector<Entry>& entries) {
    for (int row = 0; row < std::ssize(entries); ++row) {
      const Entry& entry = entries[row];
      std::vector<int> deeper = path;
      deeper.push_back(row);
      if (!entry.entries.empty()) {
        GoThrough(deeper, entry.entries);
        continue;
      }
      SCOPED_TRACE(entry.label);
      TalkTo(cast::kShowman);
      ASSERT_EQ(GetMenu().GetCount(), kGroups);
      for (const int above : path) Choose(above);
      AwaitWindow(kWndChoose);
      ASSERT_EQ(GetMenu().GetCount(), std::ssize(entries));
      EXPECT_EQ(GetMenu().m_items[row] == entry.label, isEnglish);
      chat.clear();
      EXPECT_FALSE(entry.sign());
      Choose(row);
      if (entry.number) AwaitWindow(kWndNpcEditDialog), Say(entry.number);
      Await("its sign", entry.sign);
      Look((isEnglish ? "en " : "ko ") + entry.label);
      if (entry.then) entry.then();
      CloseWhatOpened();
    }
  }

  void CloseWhatOpened() {
    for (int i = 0; i < 8 && !IsOpen(kWndEscOption); ++i) Press(kKeyEsc);
    Press(kKeyEsc);
    Settle();
    EXPECT_FALSE(Mode().m_npcInteraction);
  }

  std::function<void()> Pushes(int windowId, int button) {
    return [=, this] { Push(windowId, button); };
  }
  void PickFirst(int windowId) { DoubleClick(Window(windowId), 60, 40); }

  void AimAtMossback(int windowId) {
    zone::Actor& prey = *server->zone->Find(FindJob(cast::kMossback)->m_gid);
    prey.path = {};
    prey.isSnared = true;
    prey.cell = {places::kStart.x + 4, places::kStart.y};
    Me().Send(PacketBuilder(0x08D2).U32(prey.id).U16(prey.cell.x).U16(prey.cell.y));
    Pass(1000);
    ClickOn(*FindJob(cast::kMossback));
    AwaitWindow(windowId);
    Look((isEnglish ? "en wheel " : "ko wheel ") + std::to_string(windowId));
    Click(Window(windowId));
    Await(
        "the wheel's end", [=, this] { return Pass(100), !IsOpen(windowId); }, 100);
  }

  static constexpr int kGroups = 7;
};

TEST_P(Showman, ChangesThePlayer) {
  std::vector<Entry> jobs;
  for (const char* name :
       {"Novice", "Swordman", "Mage", "Archer", "Acolyte", "Merchant", "Thief", "Knight", "Priest"}) {
    jobs.push_back({name, [job = std::ssize(jobs)] { return Mode().GetPlayer().m_job == job; }});
  }
  Me().info.job = 1;
  Me().Send(PacketBuilder(0x01D7).U32(Me().id).U8(0).U32(1));
  Settle();
  const auto ails = [](int body, std::uint32_t health) {
    return [=] { return Mode().GetPlayer().m_bodyState == body && Mode().GetPlayer().m_healthState == health; };
  };
  const auto recover = [&] { Skip(6000), Await("the cure", ails(0, 0)); };
  const auto rise = [this] {
    constexpr int kSavePoint = 328;
    answerBox = [] { return kBtnYes; };
    Push(kWndEscOption, kSavePoint);
    Await("the return", [] { return !Mode().m_playerDead; });
  };
  GoThrough({0}, {Menu("Job", jobs),
                  {"A level more", [] { return Context().m_baseLevel == 2; }},
                  {"Dye my hair", [] { return Context().m_headPalette == 1; }},
                  {"Work for the smith, and pocket money", Brings(goods::kRiverStone)},
                  {"Blessing and light steps", [] { return Mode().IsStatusActive(zone::kSwift); }},
                  {"A status by its number", [] { return Mode().IsStatusActive(zone::kFirm); }, {}, "1"},
                  {"Poison", ails(0, 1), recover},
                  {"Frost", ails(2, 0), recover},
                  {"A daze", ails(3, 0), recover},
                  {"Knock me out", Opens(kWndEscOption), rise}});
}

TEST_P(Showman, GivesCompany) {
  const auto isAiming = [] { return Mode().m_targetMode != 0; };
  const auto hatch = [this] {
    PickFirst(kWndPetEggList);
    Await("the pet", [] { return Mode().FindActorOrPlayer(Context().m_petId); });
  };
  const auto tame = [this] {
    AimAtMossback(kWndPetTamingDeceive);
    EXPECT_EQ(Carried(goods::kMossbackEgg), 2);
    Skip(12000);  // another comes
    Settle();
  };
  GoThrough({1}, {{"A pet", Opens(kWndPetEggList), hatch},
                  {"A homunculus", [] { return Context().m_homunKnown != 0; }},
                  {"A mercenary", [] { return Context().m_merKnown != 0; }},
                  {"A cart", [] { return Context().m_cartState > 0; }},
                  {"Tame a mossback", isAiming, tame},
                  {"Collect from a monster", isAiming, [this] { AimAtMossback(kWndCollectionSystem); }}});
}

TEST_P(Showman, DealsAndInvites) {
  const auto trade = [this] {
    Push(kWndExchangeAccept, kBtnOk);
    Look(isEnglish ? "en trade" : "ko trade");
    Push(kWndExchange, kBtnCancel);
  };
  GoThrough({2}, {{"Mail", [] { return IsOpen(kWndMailList) && Context().m_mailList.size() == 1; }},
                  {"Auction", Opens(kWndAuction)},
                  {"Trade with you", Opens(kWndExchangeAccept), trade},
                  {"Your stall", Opens(kWndMerchantItemShop)},
                  {"Your buying store", Opens(kWndMerchantItemShopBuyingStore),
                   Pushes(kWndMerchantItemPurchaseBuyingStore, kBtnCancel)},
                  {"A stall of my own",
                   [] { return IsOpen(kWndMerchantShopMake) && Context().GetMerchantMirrorItemCount() > 0; }},
                  {"A buying store of my own", Opens(kWndMerchantShopMakeBuyingStore),
                   Pushes(kWndMerchantShopMakeBuyingStore, kBtnCancel)},
                  {"Search the stalls", Opens(kWndSerachStoreInfo)},
                  {"Point shop", Opens(kWndItemShop), Pushes(kWndItemPurchase, kBtnCancel)},
                  {"River stones for iron", [] { return IsOpen(kWndItemShop2) && Context().GetShopItemCount() > 0; },
                   Pushes(kWndItemSell2, kBtnCancel)}});

  const auto invitation = [this](const char* label, int windowId) {
    const auto accept = [=, this] {
      chat.clear();
      Push(windowId, kBtnOk);
      if (windowId == kWndBabyAccept) Push(kWndBabyAccept2, kBtnOk);
      EXPECT_TRUE(HasHeard(isEnglish ? "only a rehearsal" : "연습이었습니다"));
    };
    return Entry{label, Opens(windowId), accept};
  };
  GoThrough({3}, {invitation("Party", kWndJoinPartyAccept),
                  invitation("Friendship", kWndJoinFriendAccept),
                  invitation("Guild", kWndJoinGuildAccept),
                  invitation("Alliance", kWndAllyGuildAccept),
                  invitation("Marriage", kWndCoupleAccept),
                  invitation("Adoption", kWndBabyAccept),
                  invitation("A place of the stars", kWndStarPlaceAccept),
                  {"A whisper", [this] { return !Windows().m_whisperWnds.empty() || !chat.empty(); }}});
}

TEST_P(Showman, OffersListsAndNews) {
  const auto travel = [this] {
    Press(kKeyDown);
    Press(kKeyEnter);
    Pass(1500);
    EXPECT_FALSE(IsOpen(kWndChooseWarp));
  };
  const auto takeSpell = [this] {
    PickFirst(kWndSpellList);
    Await("the spell", [] { return Mode().m_targetSkillId == skills::kFrostArrow; });
    Click(Point{512, 200}, true);
  };
  const auto cook = [this] {
    PickFirst(kWndMakingArrowList);
    EXPECT_EQ(Carried(goods::kBread), 1);
  };
  const auto join = [this] {
    for (const int pile : {0, 1}) Click(ItemAt(kWndMergeItem, goods::kAcornCap, pile));
    Push(kWndMergeItem, kBtnOk);
    EXPECT_EQ(Carried(goods::kAcornCap), 6);
  };
  GoThrough({4}, {{"Journeys", Opens(kWndChooseWarp), travel},
                  {"Spells", Opens(kWndSpellList), takeSpell},
                  {"Dishes", Opens(kWndMakingArrowList), cook},
                  {"Piles to join", Opens(kWndMergeItem), join},
                  {"Carts", Opens(kWndSelectCart), Pushes(kWndSelectCart, kBtnClose)}});

  const auto seeDungeonOut = [this] {
    Pass(7000);
    Look(isEnglish ? "en dungeon open" : "ko dungeon open");
    for (const int wait : {14000, 40000}) Skip(wait), Settle();
    EXPECT_FALSE(IsOpen(kWndMemorialDun));
  };
  const auto decline = [this] {
    Skip(8000);
    AwaitWindow(kWndEntryQueueRequest);
    Look(isEnglish ? "en battle ready" : "ko battle ready");
    constexpr int kBtnRefuse = 1;
    Push(kWndEntryQueueRequest, kBtnRefuse);
  };
  answerBox = [] { return kBtnYes; };  // the guide asks before it closes
  GoThrough({6}, {{"Broadcasts", Tells(2)},
                  {"Rankings", Tells(13)},
                  {"Rates", Tells(3)},
                  {"Reserve the dungeon", Opens(kWndMemorialDun), seeDungeonOut},
                  {"Queue for a battle", Opens(kWndEntryQueueStandBy), decline},
                  {"The way to the hunter", [] { return CNaviMgr::GetInstance().GetRouteLength() > 0; }}});
}

TEST_P(Showman, ShowsSights) {
  const auto weather = [this](const char* label, int effect) {
    const auto isAlone = [=, this] {
      Pass(1000);
      for (const int other : {162, 163, 333, 515, 297}) EXPECT_EQ(Shows(other)(), other == effect) << other;
      Look(std::string("weather ") + label, 7000);
    };
    return Entry{label, Shows(effect), isAlone};
  };
  const auto crowd = [this](std::size_t size) {
    const auto hasCome = [=] { return Mode().m_world->m_actors.size() > size; };
    const auto seeOff = [=, this] { Skip(95000), Await("the crowd's going", [=] { return Skip(200), !hasCome(); }); };
    return Entry{"A crowd of " + std::to_string(size), hasCome, seeOff};
  };
  GoThrough({5}, {{"An effect by its number", Shows(42), {}, "42"},
                  Menu("Weather", {weather("Snow", 162),
                                   weather("Petals", 163),
                                   weather("Leaves", 333),
                                   weather("Mist", 515),
                                   weather("Fireworks", 297),
                                   {"Clear skies", std::not_fn(Shows(297)), [this] { Pass(1000); }}}),
                  crowd(40),
                  crowd(300),
                  {"A monster's sheet", Opens(kWndMonsterInfo), Pushes(kWndMonsterInfo, kBtnOk)},
                  {"A book", Opens(kWndBook)},
                  {"A countdown", [] { return Context().m_isTimerShown != 0; }},
                  {"A progress bar", [] { return Mode().m_isProgressGaugeOn != 0; }}});
}

INSTANTIATE_TEST_SUITE_P(In, Showman, testing::Bool(),
                         [](const auto& run) { return run.param ? "English" : "Korean"; });

}  // namespace
