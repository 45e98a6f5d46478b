#include <algorithm>
#include <string>
#include <vector>

#include "actors/game_actor.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "base/keys.h"
#include "game/game_run.h"
#include "sample/server/server.h"
#include "sample/village/places.h"
#include "ui/buttons/button.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/frame_window.h"
#include "ui/lists/list_box.h"
#include "world/world.h"

namespace {

struct NpcQuestions : GameRun {
  void ShowMenu(const std::string& entries) { Receive(ServerPacket(0x00B7).U32(4, 7).Text(8, entries)); }
};

TEST_F(NpcQuestions, AMenuCountsWhatItHides) {
  ITEM_INFO item;
  item.SetItemId(582);
  item.m_isIdentified = 1;
  ShowMenu(std::string("A::B") + GetMsgString(666) + ":^nItemID^582 each:^nItemID^:^nItemID^0");
  const std::vector<std::string> rows = {"A", item.GetBaseName(), "^nItemID^", ""};
  EXPECT_EQ(Find<UIListBox>(kWndChoose).m_items, rows);
  DoubleClick(Window(kWndChoose), 30, 26 + 16 + 8);
  EXPECT_EQ(SentHex(), "00B8 0700000003|");
  EXPECT_FALSE(IsOpen(kWndChoose));

  ShowMenu("A:B");
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "") << "too soon after the last answer";
  Click(Window(kWndChoose), 30, 26 + 3 * 16 + 8);
  Push(kWndChoose, kBtnOk);
  EXPECT_EQ(SentHex(), "") << "nothing is selected";
  RestoreSnapshot(kWndChoose);
  EXPECT_EQ(Find<UIListBox>(kWndChoose).m_items, (std::vector<std::string>{"A", "B"}));

  ShowMenu(":");
  Push(kWndChoose, kBtnOk);
  EXPECT_EQ(SentHex(), "00B8 07000000FF|");
  EXPECT_FALSE(IsOpen(kWndChoose) || Mode().m_npcInteraction);
}

TEST_F(NpcQuestions, TypedAnswers) {
  const std::pair<const char*, const char*> kNumbers[] = {{"12ab", "0C000000"},          {"x", "00000000"},
                                                          {"9999999999999", "FFFFFF7F"}, {"1 000", "E8030000"},
                                                          {"1,00", "64000000"},          {"５０", "32000000"}};
  auto asker = Mode().NewActorByJob(1002);
  asker->SetGid(7);
  Mode().m_world->AddActor(std::move(asker));
  for (const auto& [typed, sent] : kNumbers) {
    Receive(ServerPacket(0x0142).U32(2, 7));
    Type(typed);
    Press(kKeyEnter);
    EXPECT_EQ(SentHex(), std::string("0143 07000000") + sent + "|");
  }

  Receive(ServerPacket(0x01D4));
  Press(kKeyEnter);
  EXPECT_TRUE(IsOpen(kWndNpcTextEditDialog)) << "an empty line is no answer";
  Type("Hi");
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "01D5 0B0000000000486900|");

  const CellSkill trap{125, 3, 4, 1};
  Windows().MakeWindow(kWndTalkboxTrapInput)->SendMsg(nullptr, UM_SETSKILL, ToMsgArg(&trap));
  Type("Boo");
  Look("trap");
  Press(kKeyEnter);
  EXPECT_TRUE(SentHex().starts_with("0889 01007D0003000400426F6F00"));
  EXPECT_FALSE(IsOpen(kWndTalkboxTrapInput));

  Windows().MakeWindow(kWndAutoMessage);
  Click(Find<UIEditCtrl>(kWndAutoMessage));
  Type("Away");
  Press(kKeyEnter);
  EXPECT_EQ(Context().m_autoReplyText, "Away");
  EXPECT_FALSE(IsOpen(kWndAutoMessage));
}

TEST_F(NpcQuestions, WarpsAreAnsweredByTheServersNames) {
  const auto offer = ServerPacket(0x011C).U16(2, 27).Text(4, "Random").Text(36, "0123456789abcdef");
  Receive(offer);
  EXPECT_EQ(Find<UIListBox>(kWndChooseWarp).m_items.front(), GetMsgString(212));
  EXPECT_EQ(Find<UIListBox>(kWndChooseWarp).GetCount(), 3);
  Press(kKeyDown);
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "011B 1B0030313233343536373839616263646566|");
  Receive(offer);
  Push(kWndChooseWarp, kBtnCancel);
  EXPECT_TRUE(SentHex().starts_with("011B 1B0063616E63656C00"));
}

struct ChoiceLists : GameRun {
  void SetUp() override {
    GameRun::SetUp();
    for (int index = 21; index <= 25; ++index) {
      ITEM_INFO item;
      item.SetItemId(index % 2 ? 582 : 586);
      item.m_itemIndex = index, item.m_count = item.m_isIdentified = 1;
      Context().AddOrRemoveItem(item);
    }
    Mode().m_cardTargetIndex = 25;
  }

  static ServerPacket Offer(int id, std::size_t start, std::initializer_list<int> values) {
    ServerPacket offer(id);
    for (const int value : values) offer.U16(start, value), start += 2;
    return offer;
  }

  static Point Row(int windowId, int row) { return At(Window(windowId), 60, 40 + 32 * row); }
};

TEST_F(ChoiceLists, EachAnswersInItsOwnWay) {
  const struct {
    WindowId window;
    ServerPacket offer;
    const char *second, *cancelled;
  } cases[] = {
      {kWndItemIdentify, Offer(0x0177, 4, {21, 99, 22}), "0178 1600|", "0178 FFFF|"},
      {kWndItemComposition, Offer(0x017B, 4, {21, 22}), "017C 19001600|", "017C FFFFFFFF|"},
      {kWndPetEggList, Offer(0x01A6, 4, {21, 22}), "01A7 1600|", ""},
      {kWndMakingArrowList, Offer(0x01AD, 4, {582, 586}), "01AE 4A02|", "01AE FFFF|"},
      {kWndMakingArrowList, Offer(0x025A, 4, {1, 582, 586}), "025B 01004A02|", "025B 0100FFFF|"},
      {kWndSpellList, Offer(0x01CD, 2, {14, 0, 0, 0, 19}), "01CE 13000000|", "01CE 00000000|"},
      {kWndSpellList, Offer(0x0442, 4, {3, 0, 14, 19}), "0443 030000001300|", "0443 030000000000|"},
  };
  for (const auto& [window, offer, second, cancelled] : cases) {
    SCOPED_TRACE(second);
    Receive(offer);
    Receive(offer);  // replaces the first
    DoubleClick(Row(window, 2));
    Push(window, kBtnOk);
    EXPECT_EQ(SentHex(), "");
    Click(Row(window, 1));
    Look("list" + std::to_string(window));
    DoubleClick(Row(window, 1));
    EXPECT_EQ(SentHex(), second);
    EXPECT_FALSE(IsOpen(window));
    Receive(offer);
    Push(window, kBtnCancel);
    EXPECT_EQ(SentHex(), cancelled);
  }
  EXPECT_TRUE(Context().GetItemByIndex(22).m_isDamaged) << "the egg";
  EXPECT_EQ(Context().m_petEggIndex, 22);
}

TEST_F(ChoiceLists, ScrollAndComeBackWithASnapshot) {
  Receive(Offer(0x0177, 4, {21, 22, 23, 24, 25}));
  RestoreSnapshot(kWndItemIdentify);
  Click(Row(kWndItemIdentify, 0));
  Wheel(-1);
  DoubleClick(Row(kWndItemIdentify, 3));
  EXPECT_EQ(SentHex(), "0178 1900|");

  Receive(Offer(0x025A, 4, {1, 582, 586}));
  RestoreSnapshot(kWndMakingArrowList);
  DoubleClick(Row(kWndMakingArrowList, 1));
  EXPECT_EQ(SentHex(), "025B 01004A02|");
}

TEST_F(ChoiceLists, MarkWhatIsDamaged) {
  constexpr std::uint32_t kRedShadow = 0xFA5050;
  Wait(1000);  // the picture comes out of the dark
  for (const int isDamaged : {0, 1}) {
    Context().m_invenItemList.Find(21)->m_isDamaged = isDamaged;
    Receive(Offer(0x0177, 4, {21}));
    EXPECT_EQ(std::ranges::count(DrawFrame(), kRedShadow) > 0, isDamaged);
  }
}

TEST_F(ChoiceLists, CartsComeWithTheLevel) {
  const struct { int level, carts, height; } kCases[] = {{40, 1, 98}, {41, 2, 98}, {100, 5, 98}, {131, 9, 196}};
  for (const auto& [level, carts, height] : kCases) {
    Context().m_baseLevel = level;
    EXPECT_EQ(Windows().MakeWindow(kWndSelectCart)->m_h, height);
    Look("carts" + std::to_string(carts));
    Click(Find<UISpriteButton>(kWndSelectCart, carts - 1));
    EXPECT_EQ(SentHex(), "01AF 0" + std::to_string(carts) + "00|");
  }
}

// ---- With the sample's people ----

struct Villagers : ServedGameRun {
  Villagers() { isEnglish = true; }

  void TalkTo(int x, int y) {
    const auto find = [=]() -> CGameActor* {
      for (auto& actor : Mode().m_world->m_actors) {
        const Vec3 away = actor->m_pos - Mode().GetWorldPos(x, y);
        if (std::abs(away.x) + std::abs(away.z) < 2) return &*actor;
      }
      return nullptr;
    };
    ASSERT_TRUE(StepUntil(find));
    const NpcContact contact{find()->m_gid};
    Mode().SendMsg(MM_CONTACTNPC, ToMsgArg(&contact));
  }

  void Await(int windowId) {
    ASSERT_TRUE(StepUntil([=] { return IsOpen(windowId); }, 300)) << windowId;
  }

  // By the keys.
  void Choose(const std::string& entry) {
    Await(kWndChoose);
    const std::vector<std::string> rows = Find<UIListBox>(kWndChoose).m_items;
    ASSERT_NE(std::ranges::find(rows, entry), rows.end()) << entry;
    for (auto row = rows.begin(); *row != entry; ++row) Press(kKeyDown);
    Look("menu " + entry);
    Skip(600);
    Press(kKeyEnter);
  }
};

TEST_F(Villagers, TheShowmanOffersHisLists) {
  const struct {
    const char *group, *trick;
    WindowId window;
  } kTricks[] = {{"Lists to choose from", "Journeys", kWndChooseWarp},
                 {"Lists to choose from", "Spells", kWndSpellList},
                 {"Dealings", "Trade with you", kWndExchangeAccept},
                 {"Invitations", "Party", kWndJoinPartyAccept},
                 {"Invitations", "Friendship", kWndJoinFriendAccept},
                 {"Invitations", "Guild", kWndJoinGuildAccept},
                 {"Invitations", "Alliance", kWndAllyGuildAccept},
                 {"Invitations", "Marriage", kWndCoupleAccept},
                 {"Invitations", "Adoption", kWndBabyAccept},
                 {"Invitations", "A place of the stars", kWndStarPlaceAccept},
                 {"Sights", "A monster's sheet", kWndMonsterInfo}};
  for (const auto& [group, trick, window] : kTricks) {
    TalkTo(places::kShowman.x, places::kShowman.y);
    Choose(group);
    Choose(trick);
    Await(window);
    Look(trick);
    Push(window, window == kWndMonsterInfo ? kBtnOk : kBtnCancel);
    EXPECT_FALSE(IsOpen(window) || Mode().m_npcInteraction) << trick;
  }
  EXPECT_EQ(boxes, std::vector<std::string>());
}

TEST_F(Villagers, TheShowmanGivesCompany) {
  const std::pair<const char*, WindowId> kCompanions[] = {
      {"A pet", kWndPetInfo}, {"A homunculus", kWndHomunInfo}, {"A mercenary", kWndMerInfo}};
  for (const auto& [trick, window] : kCompanions) {
    TalkTo(places::kShowman.x, places::kShowman.y);
    Choose("Companions");
    Choose(trick);
    if (window == kWndPetInfo) {
      Await(kWndPetEggList);
      DoubleClick(Window(kWndPetEggList), 60, 40);
    }
    ASSERT_TRUE(StepUntil([id = window] { return Windows().MakeWindow(id) != nullptr; }, 300)) << trick;
    Look(trick);
    Push(window, kBtnClose);
  }
  EXPECT_EQ(boxes, std::vector<std::string>());
}

TEST_F(Villagers, TheInnkeeperSellsBread) {
  Mode().SendMsg(MM_REQ_MOVE, 101, 106);
  Wait(3000);
  TalkTo(places::kInnkeeper.x, places::kInnkeeper.y);
  Choose("Buy barley loaves");
  Await(kWndNpcEditDialog);
  const int money = Context().m_money;
  Type("3.000");
  Press(kKeyEnter);
  ASSERT_TRUE(IsOpen(kWndNpcEditDialog)) << "three loaves aren't what he meant";
  for (int i = 0; i < 4; ++i) Press(kKeyBackspace);
  Look("bread");
  Press(kKeyEnter);
  ASSERT_TRUE(StepUntil([] { return static_cast<UIFrameWnd&>(Window(kWndSayDialog)).m_enterId == kBtnClose; }));
  EXPECT_LT(Context().m_money, money);
  Push(kWndSayDialog, kBtnNext);
  EXPECT_FALSE(IsOpen(kWndSayDialog) || Mode().m_npcInteraction);

  TalkTo(places::kShopkeeper.x, places::kShopkeeper.y);
  Await(kWndChooseSellBuy);
  Look("shopkeeper");
  Push(kWndChooseSellBuy, 180);
  EXPECT_TRUE(StepUntil([] { return Context().m_shopItemList.Count() == 20; }, 300));
}

}  // namespace
