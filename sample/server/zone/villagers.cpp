// The people of the two maps with what they say, and the gates between the maps.
#include "base/text.h"
#include "sample/figures/cast.h"
#include "sample/server/zone/rules.h"

namespace zone {
namespace {

std::string LinkTo(std::string_view words, std::string_view map, Cell cell) {
  return FormatToString("<NAVI>%s<INFO>%s,%d,%d</INFO></NAVI>", words, map, cell.x, cell.y);
}

void ReadSignpost(Player& player) {
  struct Sight {
    Words name;
    std::string_view map;
    Cell cell;
  };
  constexpr Sight kSights[] = {{{"잡화점", "Shop"}, places::kVillage, places::kShopkeeper},
                               {{"대장간", "Smithy"}, places::kVillage, places::kSmith},
                               {{"여관", "Inn"}, places::kVillage, places::kInnkeeper},
                               {{"들판", "Meadow"}, places::kMeadow, places::kHunter}};
  Say(player, {"이름을 누르면 길을 안내합니다.", "Click a name to be shown the way."});
  int number = 0;
  for (const auto& [name, map, cell] : kSights) {
    SayText(player, LinkTo(player.Read(name), map, cell));
    if (map != player.map) continue;
    player.Send(
        PacketBuilder(PACKET_ZC_COMPASS).U32(player.speaker).U32(0).U32(cell.x).U32(cell.y).U8(++number).U32(0xFFD24F));
  }
  EndTalk(player, {"<URL>마을 소식<INFO>http://quorvane.example/</INFO></URL>",
                   "<URL>Village news<INFO>http://quorvane.example/</INFO></URL>"});
}

void BuyBread(Player& player, int count) {
  const Item bread{goods::kBread, count};
  if (count < 1 || count > 20)
    return EndTalk(player, {"한 개에서 스무 개까지만 팔아요.", "I sell from one to twenty."});
  if (!CanCarry(player, {&bread, 1}) || !Pay(player, count * Describe(bread).price)) {
    return EndTalk(player, {"그만큼은 무리인 것 같네요.", "That's more than you can manage."});
  }
  HandOver(player, bread);
  EndTalk(player, {"따뜻할 때 드세요.", "Eat them while they're warm."});
}

void SignGuestBook(Player& player, const std::string& words) {
  SayText(player, "\"" + words + "\" - " + player.info.name);
  EndTalk(player, {"고마워요. 오래 간직할게요.", "Thank you. I shall keep that."});
}

void TalkToInnkeeper(Player& player) {
  Say(player, {"어서 오세요! 무엇을 도와드릴까요?", "Come in! What can I do for you?"});
  Ask(player, {{{"쉬어 가기", "Rest a while"},
                [](Player& guest) {
                  Heal(guest, guest.info.maxHp, guest.info.maxSp);
                  StartStatus(guest, kBlessed, 180000);
                  EndTalk(guest, {"한결 좋아 보이네요.", "You look much better."});
                }},
               {{"보리빵 사기", "Buy barley loaves"},
                [](Player& guest) {
                  Say(guest, {"몇 개 드릴까요?", "How many?"});
                  AskNumber(guest, BuyBread);
                }},
               {{"방명록 쓰기", "Sign the guest book"}, [](Player& guest) { AskText(guest, SignGuestBook); }},
               {{"도울 일이 있나요?", "Do you need help?"}, [](Player& guest) { TalkOfQuest(guest, kMossbackHunt); }}});
}

void TalkToShopkeeper(Player& player) {
  using namespace goods;
  static constexpr int kWares[] = {kApple,      kBerryJuice, kHoneyWater, kFeather,      kLens,
                                   kMossCake,   kFireScroll, kToolBox,    kPineCone,     kReedArrow,
                                   kStrawHat,   kWreath,     kCoat,       kCape,         kBoots,
                                   kCopperRing, kPetRibbon,  kOwletCard,  kMossbackCard, kVillageHistory};
  OpenShop(player, kWares);
}

void OpenSmithsShop(Player& player) {
  using namespace goods;
  static constexpr int kWares[] = {kFruitKnife, kPracticeSword, kFishingSpear, kHatchet,    kMallet, kElmStaff,
                                   kHuntersBow, kWoodenShield,  kIron,         kRiverStone, kOldCoin};
  OpenShop(player, kWares);
}

Choice Service(Words label, Words lastWords, Action then) {
  return {label, [=](Player& player) { EndTalk(player, lastWords, then); }};
}

void TalkToSmith(Player& player) {
  Say(player, {"쇠로 된 일이라면 뭐든 말해 보게.", "If it's made of iron, just ask."});
  Ask(player,
      {Service({"사고팔기", "Buy or sell"}, {"천천히 보게.", "Take your time."}, OpenSmithsShop),
       Service({"만들기", "Make something"},
               {"과도는 철 하나, 큰 것은 셋까지 드네.", "A knife takes one iron, an axe three."},
               [](Player& player) { OfferMaking(player); }),
       Service({"고치기", "Repair"}, {"망가진 걸 보여 주게.", "Show me what's broken."}, OfferRepair),
       Service({"제련하기", "Refine a weapon"},
               {"손에 들지 않은 무기와 철 하나가 필요하네.", "I need one iron, and a weapon that isn't in your hand."},
               OfferRefining),
       Service({"감정하기", "Identify"}, {"어디 한번 보세.", "Let me have a look."},
               [](Player& player) { OfferIdentifying(player); }),
       Service({"화살 깎기", "Cut arrows"}, {"재료를 고르게.", "Choose what to cut them from."}, OfferArrows),
       Service({"카드 끼우기", "Cards"},
               {"가방 속 카드를 두 번 누르고, 끼울 물건을 고르게. 입고 있는 것은 먼저 벗어야 하네.",
                "Double-click a card in your bag and choose where it goes. If you're wearing it, take it off first."},
               {})});
}

void TalkToStorekeeper(Player& player) {
  Say(player, {"맡기신 물건은 모두 잘 있습니다.", "All that you left with me is safe."});
  Ask(player, {Service({"창고", "Storage"}, {"열어 드리겠습니다.", "I'll open it for you."}, OpenStorage),
               Service({"손수레 빌리기", "Borrow a cart"}, {"조심해서 끄세요.", "Mind the corners."}, GiveCart),
               Service({"편지", "Mail"}, {"여기 있습니다.", "Here is your box."},
                       [](Player& guest) { guest.Send(PacketBuilder(0x0260).U32(0)); }),
               Service({"경매", "Auction"}, {"좋은 물건 찾으세요.", "Good luck."}, OpenAuction)});
}

void TalkToHunter(Player& player) {
  ShowPicture(player, "mossback");
  Say(player, {"이 녀석이 이끼등이야. 누르면 공격하고, Ctrl을 누른 채 누르면 쓰러질 때까지 공격하지.",
               "This is a mossback. Click one to strike it; with Ctrl you go on until it falls."});
  Next(player, [](Player& pupil) {
    EndTalk(pupil,
            {"엉겅퀴벌과 덥석풀은 먼저 덤비니 조심해. 부엉돌이는 아직 건드리지 말고.",
             "Thistlebees and snapweeds don't wait for you to begin. And leave the hootling alone for now."},
            [](Player& reader) { SendMonsterSheet(reader, cast::kMossback); });
  });
}

struct Villager {
  int job;
  Words name;
  std::string_view map;
  Cell cell;
  void (*talk)(Player& player);
};

constexpr Villager kVillagers[] = {
    {cast::kGardener,
     {"정원사 솔이", "Sori the Gardener"},
     places::kVillage,
     places::kGardener,
     [](Player& player) { TalkOfQuest(player, kPineCones); }},
    {cast::kInnkeeper,
     {"여관 주인 나래", "Narae the Innkeeper"},
     places::kVillage,
     places::kInnkeeper,
     TalkToInnkeeper},
    {cast::kSmith, {"대장장이 무쇠", "Muse the Smith"}, places::kVillage, places::kSmith, TalkToSmith},
    {cast::kShopkeeper, {"잡화점 주인", "Shopkeeper"}, places::kVillage, places::kShopkeeper, TalkToShopkeeper},
    {cast::kStorekeeper, {"창고지기", "Storekeeper"}, places::kVillage, places::kStorekeeper, TalkToStorekeeper},
    {cast::kShowman, {"재주꾼", "Showman"}, places::kVillage, places::kShowman, TalkToShowman},
    {cast::kSignpost, {"안내판", "Signpost"}, places::kVillage, places::kSignpost, ReadSignpost},
    {cast::kGuildFlag,
     {"마을 깃발", "Village Flag"},
     places::kVillage,
     places::kGuildFlag,
     [](Player& player) {
       EndTalk(player, {"깃발이 바람에 펄럭입니다.", "The flag flaps in the wind."});
     }},
    {cast::kHunter, {"사냥꾼", "Hunter"}, places::kMeadow, places::kHunter, TalkToHunter},
};

}  // namespace

void AddVillagers(Zone& zone, const std::string& map) {
  for (const Villager& villager : kVillagers) {
    if (villager.map != map) continue;
    Actor& actor = zone.Add(Actor::kPerson, villager.job, map, villager.cell);
    actor.name = villager.name;
    actor.onContact = villager.talk;
    actor.isNew = false;
  }
  for (const places::Portal& portal : places::kPortals) {
    if (portal.map != map) continue;
    const bool changesPort = portal.at == places::kEastGate.at || portal.at == places::kMeadowWestGate.at;
    Actor& actor = zone.Add(Actor::kPerson, cast::kPortal, map, portal.at);
    actor.name =
        portal.toMap == places::kMeadow ? Words{"들판으로", "To the meadow"} : Words{"마을로", "To the village"};
    actor.onContact = [&portal, changesPort](Player& player) {
      Warp(player, portal.toMap, portal.arrival, changesPort);
    };
  }
}

}  // namespace zone
