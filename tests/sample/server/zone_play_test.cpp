#include <random>

#include "sample/figures/cast.h"
#include "sample/server/zone/rules.h"
#include "sample/server/zone_visit.h"
#include "sample/texts/skill_catalog.h"

class ZonePlay : public ZoneVisit {
 protected:
  zone::Actor& FindByJob(const Guest& guest, int job) {
    for (auto& [id, actor] : server->zone->actors) {
      if (actor.info.job == job && actor.map == guest.Self().map && actor.kind != zone::Actor::kSkillUnit) return actor;
    }
    throw std::runtime_error("nobody has job " + std::to_string(job));
  }
  zone::Id Approach(Guest& guest, int job) {
    const zone::Actor& actor = FindByJob(guest, job);
    guest.Self().cell = actor.cell;
    Pump();
    return actor.id;
  }
  zone::Id TalkTo(Guest& guest, int job, std::initializer_list<int> choices = {}) {
    const zone::Id id = Approach(guest, job);
    guest.Send(PacketBuilder(0x0090).U32(id).U8(1));
    for (const int choice : choices) guest.Send(PacketBuilder(0x00B8).U32(id).U8(choice));
    return id;
  }
  static zone::Id VisitStall(Guest& visitor, int request, int list, const Guest& owner) {  // gives its number
    visitor.Send(PacketBuilder(request).U32(owner.id));
    ByteReader offers = visitor.Take(list);
    offers.Skip(4);
    return offers.U32();
  }
  static int IndexOf(const Guest& guest, int itemId) { return zone::FindIndex(guest.Self().own.items, itemId); }
};

TEST_F(ZonePlay, GatesLeadToTheMeadowOverOnePortAndBackOverTheOther) {
  Guest& ara = Join("Ara");
  zone::StartStatus(ara.Self(), zone::kBlessed, 60000);
  ara.Self().cell = places::kSouthGate.at;
  Pump();
  EXPECT_EQ(ara.Take(0x0091).Text(16), "meadow.gat");
  ara.Send(PacketBuilder(0x007D));
  ara.Self().cell = places::kMeadowWestGate.at;
  Pump();
  ByteReader handOver = ara.Take(0x0092);
  EXPECT_EQ(handOver.Text(16), "pondvillage.gat");
  handOver.Skip(8);
  const std::uint16_t port = handOver.U16();
  EXPECT_NE(port, server->options.zonePort);
  ara.packets.clear();
  Connect(ara, port);
  EXPECT_EQ(ara.Count(0x0073), 1);
  EXPECT_EQ(ara.Self().cell, places::kMeadowWestGate.arrival);
  EXPECT_EQ(ara.Take(0x0983).U16(), zone::kBlessed);
}

TEST_F(ZonePlay, HuntBringsLootLevelsAndTheReward) {
  Guest& ara = Join("Ara");
  TalkTo(ara, cast::kInnkeeper, {4, 1});
  EXPECT_EQ(ara.Take(0x02B3).U32(), zone::kMossbackHunt);
  for (int kills = 0; kills < 3; ++kills) {
    const zone::Id prey = Approach(ara, cast::kMossback);
    ara.Send(PacketBuilder(0x085A).U32(prey).U8(7));
    Wait(13000);  // until it has fallen, and the one before has come again
    ASSERT_FALSE(server->zone->Find(prey));
  }
  EXPECT_EQ(ara.Count(0x02B5), 3);
  EXPECT_GT(ara.Self().info.level, 1);
  const zone::Id loot = ara.Take(0x009E).U32();
  ara.Self().cell = server->zone->Find(loot)->cell;
  Pump();
  ara.Send(PacketBuilder(0x089F).U32(loot));
  EXPECT_EQ(ara.Take(0x00A1).U32(), loot);
  TalkTo(ara, cast::kInnkeeper, {4});
  EXPECT_EQ(ara.CountItems(goods::kStrawHat), 2);
}

TEST_F(ZonePlay, MonsterFightsBackAndTheFallenReturn) {
  Guest& ara = Join("Ara");
  zone::Warp(ara.Self(), places::kMeadow, places::kHunter);
  ara.Send(PacketBuilder(0x007D));
  ara.Send(PacketBuilder(0x085A).U32(Approach(ara, cast::kHootling)).U8(0));
  Wait(15000);
  ASSERT_TRUE(ara.Self().IsDead());
  ara.Send(PacketBuilder(0x00B2).U8(0));
  EXPECT_EQ(ara.Self().cell, places::kStart);
  EXPECT_GT(ara.Self().info.hp, 0);
}

TEST_F(ZonePlay, BlowHarmsWhenItLandsAndWhoIsStillThere) {
  Guest& ara = Join("Ara");
  zone::Zone& zone = *server->zone;
  const auto strike = [&] {
    zone::Actor& foe = zone.Add(zone::Actor::kMonster, cast::kMossback, ara.Self().map, ara.Self().cell);
    for (int i = 0; i < 4; ++i) zone::Strike(zone, foe, ara.Self(), 3, 700);  // not all of them miss
    zone.Remove(foe);
  };
  const int hp = ara.Self().info.hp;
  strike();
  Wait(300);
  EXPECT_EQ(ara.Self().info.hp, hp);
  Wait(100);
  EXPECT_LT(ara.Self().info.hp, hp);
  zone::Heal(ara.Self(), hp, 0);
  strike();
  zone::Warp(ara.Self(), places::kMeadow, places::kHunter);
  ara.Send(PacketBuilder(0x007D));
  Wait(500);
  EXPECT_EQ(ara.Self().info.hp, hp);
  // Who falls as he reaches a gate lies there: his client would show him alive behind it.
  ara.Self().cell = places::kMeadowNorthGate.at;
  ara.Self().blows.push_back({.landing = NowMs(), .damage = hp});
  Wait(100);
  EXPECT_TRUE(ara.Self().IsDead());
  EXPECT_EQ(ara.Self().map, places::kMeadow);
}

TEST_F(ZonePlay, SpellTakesItsTimeAndCoolsDown) {
  Guest& ara = Join("Ara");
  TalkTo(ara, cast::kShowman, {1, 1, 3});
  const auto spell = PacketBuilder(0x0862).U16(5).U16(skills::kFlameArrow).U32(Approach(ara, cast::kMossback));
  ara.Send(spell);
  EXPECT_EQ(ara.Count(0x07FB), 1);
  EXPECT_EQ(ara.Count(0x01DE), 0);
  Wait(1200);
  ByteReader hit = ara.Take(0x01DE);
  hit.Seek(28 - 2);
  EXPECT_EQ(hit.U16(), 1) << "no higher than it was learned";
  ara.Send(spell);
  EXPECT_EQ(ara.Take(0x0110).Rest().back(), 4);
}

TEST_F(ZonePlay, ShopSellsOnlyWhatItHasAndCanBePaid) {
  Guest& ara = Join("Ara");
  const struct {
    int count, item, result;
  } kOrders[] = {{2, goods::kApple, 0}, {1, goods::kHatchet, 3}, {9, goods::kOwletCard, 1}, {9000, goods::kApple, 2}};
  for (const auto& [count, item, result] : kOrders) {
    ara.Send(PacketBuilder(0x00C5).U32(TalkTo(ara, cast::kShopkeeper)).U8(0));
    ara.Send(PacketBuilder(0x00C8).U16(count).U16(item));
    EXPECT_EQ(ara.Take(0x00CA).U8(), result) << item;
  }
  EXPECT_EQ(ara.CountItems(goods::kApple), 12);
  EXPECT_EQ(ara.Self().info.money, 1500 - 2 * goods::Find(goods::kApple)->price);
}

TEST_F(ZonePlay, GoodsPassByTradeStallAndMailAndNoneAreMade) {
  Guest& ara = Join("Ara");
  Guest& bom = Join("Bom");
  const int apples = IndexOf(ara, goods::kApple);
  ara.Send(PacketBuilder(0x00E4).U32(bom.id));
  bom.Send(PacketBuilder(0x00E6).U8(3));
  ara.Send(PacketBuilder(0x00E8).U16(apples).U32(4));
  ara.Send(PacketBuilder(0x00E8).U16(apples).U32(7));   // more than is left
  ara.Send(PacketBuilder(0x089E).U16(apples).U16(10));  // promised
  bom.Send(PacketBuilder(0x00E8).U16(0).U32(100));
  for (const int step : {0x00EB, 0x00EF}) ara.Send(PacketBuilder(step)), bom.Send(PacketBuilder(step));
  EXPECT_EQ(ara.CountItems(goods::kApple), 6);
  EXPECT_EQ(ara.Self().info.money, 1600);

  TalkTo(ara, cast::kShowman, {3, 6});
  ara.Send(PacketBuilder(0x0126).U16(apples).U32(3));
  ara.Send(PacketBuilder(0x01B2).Text("Cheap", 80).U8(1).U16(3).U16(3).U32(1));  // behind his bread
  const zone::Id cheapStall = VisitStall(bom, 0x0130, 0x0800, ara);
  ara.Send(PacketBuilder(0x012E));
  ara.packets.clear(), bom.packets.clear();
  TalkTo(ara, cast::kShowman, {3, 6});
  EXPECT_EQ(ara.Count(0x0902), 0) << "the client would add the cart's list to the one that it has";
  ara.Send(PacketBuilder(0x01B2).Text("Apples", 80).U8(1).U16(3).U16(3).U32(10));
  EXPECT_EQ(bom.Take(0x0131).U32(), ara.id);
  bom.Send(PacketBuilder(0x0801).U32(ara.id).U32(cheapStall).U16(3).U16(3));
  EXPECT_EQ(bom.Self().info.money, 1400);
  bom.Send(PacketBuilder(0x0801).U32(ara.id).U32(VisitStall(bom, 0x0130, 0x0800, ara)).U16(3).U16(3).U16(1).U16(3));
  EXPECT_EQ(bom.CountItems(goods::kApple), 17);
  EXPECT_EQ(ara.Self().info.money, 1630);
  EXPECT_EQ(bom.Count(0x0132), 1);

  ara.Send(PacketBuilder(0x0247).U16(apples).U32(3));
  ara.Send(PacketBuilder(0x0248).Text("Bom", 24).Text("The rest", 40).Raw("Enjoy").U8(0));
  const auto take = PacketBuilder(0x0244).U32(bom.Take(0x024A).U32());
  bom.Send(take);
  bom.Send(take);
  EXPECT_EQ(ara.CountItems(goods::kApple), 0);
  EXPECT_EQ(bom.CountItems(goods::kApple), 20);
  EXPECT_EQ(bom.Self().info.money, 1370);
}

TEST_F(ZonePlay, HangingUpInTheMiddleLosesAndDoublesNothing) {
  options.file = "accounts.dat";
  Guest& ara = Join("Ara");
  Guest& bom = Join("Bom");
  const int apples = IndexOf(ara, goods::kApple);
  ara.Send(PacketBuilder(0x0247).U16(apples).U32(3));  // on the form of a mail
  ara.Send(PacketBuilder(0x0247).U16(0).U32(200));
  ara.Send(PacketBuilder(0x00E4).U32(bom.id));
  bom.Send(PacketBuilder(0x00E6).U8(3));
  ara.Send(PacketBuilder(0x00E8).U16(apples).U32(4));
  for (Guest* guest : {&ara, &bom}) guest->Send(PacketBuilder(0x00EB));
  ara.Send(PacketBuilder(0x00EF));
  ara.socket.reset();
  Pump();
  bom.Send(PacketBuilder(0x00EF));
  EXPECT_EQ(bom.Count(0x00EE), 1);
  server.reset();

  for (const char* name : {"Ara", "Bom"}) {
    const Guest& again = Join(name);
    EXPECT_EQ(again.CountItems(goods::kApple), 10) << name;
    EXPECT_EQ(again.Self().info.money, 1500) << name;
  }
}

TEST_F(ZonePlay, SmithWorksOnWhatTheStorekeeperThenKeeps) {
  Guest& ara = Join("Ara");
  TalkTo(ara, cast::kShowman, {1, 4});
  const auto order = [&](int villager, int service, const PacketBuilder& choice) {
    ara.Send(PacketBuilder(0x0146).U32(TalkTo(ara, villager, {service})));
    ara.Send(choice);
  };
  zone::Bag& items = ara.Self().own.items;
  const int sword = IndexOf(ara, goods::kPracticeSword), mallet = IndexOf(ara, goods::kMallet);
  ara.Send(PacketBuilder(0x0222).U32(goods::kPracticeSword));  // nobody has offered that
  order(cast::kSmith, 2, PacketBuilder(0x018E).U16(goods::kFruitKnife).U16(goods::kRiverStone).U32(0));
  order(cast::kSmith, 3, PacketBuilder(0x01FD).U16(mallet).Text("", 11));
  order(cast::kSmith, 4, PacketBuilder(0x0222).U32(goods::kPracticeSword));
  order(cast::kSmith, 5, PacketBuilder(0x0178).U16(IndexOf(ara, goods::kCoat)));
  ara.Send(PacketBuilder(0x017C).U16(IndexOf(ara, goods::kOwletCard)).U16(sword));
  EXPECT_EQ(items.at(IndexOf(ara, goods::kFruitKnife)).refinement, 1);
  EXPECT_FALSE(items.at(mallet).isDamaged);
  EXPECT_TRUE(items.at(IndexOf(ara, goods::kCoat)).isIdentified);
  EXPECT_EQ(ara.CountItems(goods::kIron), 1);

  order(cast::kStorekeeper, 1, PacketBuilder(0x08A0).U16(sword).U32(1));
  EXPECT_EQ(ara.CountItems(goods::kPracticeSword), 0);
  ara.Send(PacketBuilder(0x0861).U16(ara.Take(0x01C4).U16()).U32(1));
  const zone::Item& back = items.at(IndexOf(ara, goods::kPracticeSword));
  EXPECT_EQ(back.refinement, 1);
  EXPECT_EQ(back.cards[0], goods::kOwletCard);
}

TEST_F(ZonePlay, BuyingStoreAndAuctionPayOnce) {
  Guest& ara = Join("Ara");
  Guest& bom = Join("Bom");
  TalkTo(ara, cast::kShowman, {3, 7});
  ara.Send(PacketBuilder(0x092C).U32(50).U8(1).Text("Apples wanted", 80).U16(goods::kApple).U16(9).U32(10));
  const zone::Id store = VisitStall(bom, 0x0877, 0x0818, ara);
  for (const int count : {6, 5}) {  // the first is more than the limit pays for
    bom.Send(
        PacketBuilder(0x0883).U32(ara.id).U32(store).U16(IndexOf(bom, goods::kApple)).U16(goods::kApple).U16(count));
  }
  EXPECT_EQ(ara.CountItems(goods::kApple), 15);
  EXPECT_EQ(ara.Count(0x081A), 1);

  ara.Send(PacketBuilder(0x024C).U16(IndexOf(ara, goods::kStrawHat)).U32(1));
  ara.Send(PacketBuilder(0x024D).U32(10).U32(30).U16(1));
  const auto bid = PacketBuilder(0x024F).U32(server->zone->records.lots.begin()->first).U32(999);
  bom.Send(bid);
  bom.Send(bid);
  for (Guest* guest : {&ara, &bom}) guest->Send(PacketBuilder(0x0244).U32(guest->Take(0x024A).U32()));
  EXPECT_EQ(bom.CountItems(goods::kStrawHat), 2);
  EXPECT_EQ(bom.Self().info.money, 1520);
  EXPECT_EQ(ara.Self().info.money, 1480);
}

TEST_F(ZonePlay, ToolIsSpentByItsWorkOnly) {
  Guest& ara = Join("Ara");
  zone::Bag& items = ara.Self().own.items;
  const int lens = zone::Put(items, {goods::kLens}), scroll = zone::Put(items, {goods::kFireScroll});
  const int box = zone::Put(items, {goods::kToolBox});
  for (const int tool : {lens, scroll, box}) ara.Send(PacketBuilder(0x0439).U16(tool).U32(ara.id));
  ara.Send(PacketBuilder(0x018E).U16(goods::kFruitKnife).U16(0).U32(0));  // without iron
  EXPECT_EQ(ara.CountItems(goods::kLens) + ara.CountItems(goods::kFireScroll) + ara.CountItems(goods::kToolBox), 3);

  const int coat = zone::Put(items, {.id = goods::kCoat, .isIdentified = false});
  ara.Send(PacketBuilder(0x0439).U16(lens).U32(ara.id));
  ara.Send(PacketBuilder(0x0178).U16(coat));
  EXPECT_TRUE(items.at(coat).isIdentified);
  EXPECT_EQ(ara.CountItems(goods::kLens), 0);
}

TEST_F(ZonePlay, NothingIsSpentOnWhatCannotBeCarried) {
  Guest& ara = Join("Ara");
  ara.Self().own.quests[zone::kPineCones] = {};
  for (const int stuff : {goods::kIron, goods::kPineCone}) zone::Put(ara.Self().own.items, {stuff, 2000});
  const std::size_t size = ara.Self().own.items.size();
  ara.Send(PacketBuilder(0x0146).U32(TalkTo(ara, cast::kSmith, {2})));
  ara.Send(PacketBuilder(0x018E).U16(goods::kFruitKnife).U16(0).U32(0));
  ara.Send(PacketBuilder(0x0146).U32(TalkTo(ara, cast::kSmith, {6})));
  ara.Send(PacketBuilder(0x01AE).U16(goods::kPineCone));
  TalkTo(ara, cast::kGardener);
  EXPECT_EQ(ara.CountItems(goods::kIron) + ara.CountItems(goods::kPineCone), 4000);
  EXPECT_EQ(ara.Self().own.items.size(), size);
  EXPECT_TRUE(ara.Self().own.quests.contains(zone::kPineCones));
}

TEST_F(ZonePlay, WhoComesAloneToTheDuelIsToldAndBroughtBack) {
  Guest& ara = Join("Ara");
  const zone::Cell from = ara.Self().cell;
  ara.Send(PacketBuilder(0x08D7).U16(0).Text("Pond Duel", 24));
  Wait(9000);
  ara.Send(PacketBuilder(0x08E0).U8(1).Text("Pond Duel", 24).Text("Pond Duel", 24));
  EXPECT_EQ(ara.Take(0x0091).Text(16), "meadow.gat");
  ara.Send(PacketBuilder(0x007D));
  EXPECT_EQ(ara.Count(0x00B4), 2);
  const zone::Id hunter = ara.Take(0x00B7).U32();
  EXPECT_TRUE(ara.Self().seen.contains(hunter));
  ara.Send(PacketBuilder(0x00B8).U32(hunter).U8(1));
  ara.Send(PacketBuilder(0x0146).U32(hunter));
  EXPECT_EQ(ara.Take(0x0091).Text(16), "pondvillage.gat");
  EXPECT_EQ(ara.Self().cell, from);
}

TEST_F(ZonePlay, LetterTakesNothingFromTheAuctionAndFindsItsRenamedSender) {
  Guest& ara = Join("Ara");
  Guest& bom = Join("Bom");
  ara.Send(PacketBuilder(0x024C).U16(IndexOf(ara, goods::kStrawHat)).U32(1));
  ara.Send(PacketBuilder(0x0248).Text("Bom", 24).Text("Hello", 40).Raw("No hat").U8(0));
  const zone::Id letter = bom.Take(0x024A).U32();
  bom.Send(PacketBuilder(0x0244).U32(letter));
  EXPECT_EQ(ara.CountItems(goods::kStrawHat), 1);
  EXPECT_EQ(bom.CountItems(goods::kStrawHat), 1);
  server->accounts.FindChar("Ara")->name = ara.Self().info.name = "Ada";
  bom.Send(PacketBuilder(0x0273).U32(letter).Text("Ara", 24));
  EXPECT_EQ(ara.Count(0x024A), 1);
}

TEST_F(ZonePlay, TamedPetHatchesEatsAndComesAlong) {
  Guest& ara = Join("Ara");
  TalkTo(ara, cast::kShowman, {2, 5});
  ara.Send(PacketBuilder(0x019F).U32(Approach(ara, cast::kMossback)));
  Wait(4000);
  ara.Send(PacketBuilder(0x01A7).U16(ara.Take(0x01A6).U16()));
  ara.Send(PacketBuilder(0x01A1).U8(1));
  EXPECT_EQ(ara.Take(0x01A3).U8(), 1);
  ara.Send(PacketBuilder(0x01A5).Text("Tuft", 24));
  zone::Warp(ara.Self(), places::kMeadow, places::kHunter);
  ara.packets.clear();
  ara.Send(PacketBuilder(0x007D));
  EXPECT_EQ(ara.Take(0x01A2).Text(24), "Tuft");

  zone::Put(ara.Self().own.items, {goods::kIron, 2000});
  ara.Self().own.companions[zone::kPet].accessory = goods::kStrawHat;
  ara.packets.clear();
  ara.Send(PacketBuilder(0x01A1).U8(3));
  EXPECT_EQ(ara.Take(0x01A2).Text(24), "Tuft") << "nobody can carry what it wears, so it stays out";
}

TEST_F(ZonePlay, PartyGuildAndRoomCarryTheirOwnTalk) {
  Guest& ara = Join("Ara");
  Guest& bom = Join("Bom");
  Guest& outsider = Join("Cho");
  ara.Send(PacketBuilder(0x01E8).Text("Walkers", 24).U16(0));
  ara.Send(PacketBuilder(0x0897).Text("Bom", 24));
  ara.Send(PacketBuilder(0x0165).U32(0).Text("Pond", 24));
  ara.Send(PacketBuilder(0x0916).Text("Bom", 24));
  ara.Send(PacketBuilder(0x00D5).U16(5).U8(0).Text("word", 8).Raw("Ours"));
  for (Guest* guest : {&bom, &outsider}) {
    guest->Send(PacketBuilder(0x02C7).U32(ara.id).U8(1));
    guest->Send(PacketBuilder(0x016B).U32(zone::FindGuildOf(*server->zone, ara.ticket.charId)).U32(1));
    guest->Send(PacketBuilder(0x00D9).U32(ara.Self().room).Text(guest == &bom ? "word" : "guess", 8));
  }
  for (const auto& [request, line] : {std::pair{0x0108, 0x0109}, {0x017E, 0x017F}, {0x00F3, 0x008D}}) {
    ara.Send(PacketBuilder(request).Raw("Ara : Hello").U8(0));
    EXPECT_EQ(bom.Count(line), 1) << line;
    EXPECT_EQ(outsider.Count(line), 0) << line;
  }
  zone::Warp(bom.Self(), "meadow", {60, 70});
  bom.Send(PacketBuilder(0x007D));
  ByteReader news = ara.Take(0x01EC);
  news.Skip(4);
  EXPECT_EQ(news.U32(), bom.id) << "else his mark would stay on her map";
  EXPECT_EQ(news.Text(16), "meadow.gat");
}

// Pump checks the framing of all that comes.
TEST_F(ZonePlay, EveryMenuOfEveryVillagerLeadsSomewhere) {
  Guest& ara = Join("Ara", true);
  int tricks = 0;
  const std::function<void(int, std::vector<int>)> follow = [&](int job, std::vector<int> path) {
    ara.Self().own.quests.clear();
    zone::Revive(ara.Self());
    zone::WarpHome(ara.Self());
    ara.Send(PacketBuilder(0x007D));
    const zone::Id id = Approach(ara, job);
    ara.packets.clear();
    ara.Send(PacketBuilder(0x0090).U32(id).U8(1));
    for (const int choice : path) ara.packets.clear(), ara.Send(PacketBuilder(0x00B8).U32(id).U8(choice));
    if (ara.Count(0x00B7)) {
      const auto entries = std::ranges::count(ara.Take(0x00B7).Rest().subspan(4), ':');
      for (path.push_back(1); path.back() <= entries; ++path.back()) follow(job, path);
      return;
    }
    ara.Send(PacketBuilder(0x0143).U32(id).U32(2));
    ara.Send(PacketBuilder(0x01D5).U32(id).Raw("Hi").U8(0));
    if (ara.Count(0x00B5)) ara.Send(PacketBuilder(0x00B9).U32(id));
    EXPECT_EQ(ara.Count(0x00B6) + ara.Count(0x00C4), 1) << job << testing::PrintToString(path);
    ara.Send(PacketBuilder(0x0146).U32(id));
    ++tricks;
  };
  for (const int job : {cast::kGardener, cast::kInnkeeper, cast::kSmith, cast::kShopkeeper, cast::kStorekeeper,
                        cast::kSignpost, cast::kShowman}) {
    follow(job, {});
  }
  EXPECT_GT(tricks, 70);
}

// Requests of every id, made of the numbers and names that mean something here; then plain noise.
TEST_F(ZonePlay, SurvivesWhateverComes) {
  Guest* const pair[] = {&Join("Ara"), &Join("Bom")};
  TalkTo(*pair[0], cast::kShowman, {2, 2});
  std::mt19937 random(1);
  std::vector<int> ids;
  for (const zone::Requests theme : zone::GetAllRequests()) {
    for (const zone::Request& request : theme) ids.push_back(request.id);
  }
  std::erase_if(ids, [](int id) { return id == 0x00B2 || id == 0x018A; });
  for (int round = 0; round < 20000; ++round) {
    Guest& guest = *pair[random() % 2];
    const zone::Player& self = guest.Self();
    int id = self.hasMap ? ids[random() % ids.size()] : 0x007D;
    if (!self.awaited.empty() && random() % 2)
      id = std::next(self.awaited.begin(), random() % self.awaited.size())->first;
    ByteWriter fields;
    while (fields.Size() < 200) {
      const zone::Id near = self.seen.empty() ? 0 : *std::next(self.seen.begin(), random() % self.seen.size());
      switch (random() % 8) {
        case 0:
          fields.U32(near);
          break;
        case 1:
          fields.U32(pair[random() % 2]->id);
          break;
        case 2:
          fields.Text(random() % 2 ? "Ara" : "Bom", 24);
          break;
        case 3:
          fields.U32(random());
          break;
        case 4:
          fields.U32(random() % 2 ? self.speaker : 1).U8(random() % 8);
          break;
        default:
          fields.U16(random() % 8);
      }
    }
    const bool isFixed = CQrvConnection::IsFixedLength(id);
    const std::size_t size = isFixed ? CQrvConnection::GetPacketSize(id) - 2 : random() % 200;
    guest.Send(PacketBuilder(id).Span(ByteSpan(fields.Data()).first(size)));
    guest.packets.clear();
    if (round % 20 == 0) Wait(100);
    zone::Revive(guest.Self());
  }
  Bytes noise(100000);
  std::ranges::generate(noise, random);
  pair[0]->socket->Send(noise.data(), static_cast<int>(noise.size()));
  Wait(3000);
  EXPECT_EQ(Join("Cho").Count(0x0073), 1);
}
