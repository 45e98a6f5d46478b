// The showman: his menus bring on what the village's own life doesn't, or not for somebody alone.
#include "sample/figures/cast.h"
#include "sample/server/zone/rules.h"
#include "sample/texts/skill_catalog.h"

namespace zone {
namespace {

Choice Trick(Words label, Action trick) {
  return {label, [=](Player& player) { EndTalk(player, trick); }};
}

Choice Tricks(Words label, std::vector<Choice> tricks) {
  return {label, [=](Player& player) { Ask(player, tricks); }};
}

Choice ByNumber(Words label, int highest, void (*trick)(Player&, int)) {
  return {label, [=](Player& player) {
            AskNumber(player, [=](Player& asker, int number) {
              EndTalk(asker, [=](Player& watcher) { trick(watcher, std::clamp(number, 0, highest)); });
            });
          }};
}

std::string_view GetShowmansName(const Player& player) { return player.ReadName(*player.zone.Find(player.speaker)); }

// ---- Oneself ----

// The job comes with its skills, each at its first level.
Choice Job(Words name, int job) {
  return Trick(name, [job](Player& player) {
    player.info.job = job;
    player.zone.SendAround(player, PacketBuilder(0x01D7).U32(player.id).U8(0).U32(job));
    for (const skills::Skill& skill : skills::kSkills) {
      if (skill.job == job) player.own.skills.try_emplace(skill.id, 1);
    }
    SendSkills(player);
  });
}

void GiveLevel(Player& player) { GainExp(player, GetNextExp(player.info.level), GetNextExp(player.info.jobLevel)); }

void ChangeHair(Player& player) {
  constexpr int kHeadPalette = 6, kDyes = 8;
  player.info.headPalette = (player.info.headPalette + 1) % kDyes;
  player.zone.SendAround(player, PacketBuilder(0x01D7).U32(player.id).U8(kHeadPalette).U32(player.info.headPalette));
}

void GiveOddThings(Player& player) {
  for (const Item& item :
       {Item{.id = goods::kCoat, .isIdentified = false}, Item{.id = goods::kMallet, .isDamaged = true},
        Item{goods::kPracticeSword}, Item{goods::kOwletCard}, Item{goods::kIron, 3}, Item{goods::kRiverStone, 2}}) {
    Give(player, item);
  }
  Pay(player, -1000);
}

// Poison and its like are states of the body, beside the statuses.
Choice Ailment(Words label, int bodyState, int healthState) {
  return Trick(label, [=](Player& player) {
    const auto show = [](Player& ill, int body, int health) {
      ill.zone.SendAround(ill, PacketBuilder(0x0229).U32(ill.id).U16(body).U16(health).U32(ill.info.option).U8(0));
    };
    show(player, bodyState, healthState);
    player.zone.After(6000, player, [show](Player& cured) { show(cured, 0, 0); });
  });
}

Choice Selves() {
  return Tricks(
      {"나를 바꾸기", "Change me"},
      {Tricks({"직업", "Job"}, {Job({"초보자", "Novice"}, 0), Job({"검사", "Swordman"}, 1), Job({"마법사", "Mage"}, 2),
                                Job({"궁수", "Archer"}, 3), Job({"성직자", "Acolyte"}, 4), Job({"상인", "Merchant"}, 5),
                                Job({"도둑", "Thief"}, 6), Job({"기사", "Knight"}, 7), Job({"프리스트", "Priest"}, 8)}),
       Trick({"레벨 올리기", "A level more"}, GiveLevel), Trick({"머리 물들이기", "Dye my hair"}, ChangeHair),
       Trick({"대장간에 가져갈 물건과 용돈", "Work for the smith, and pocket money"}, GiveOddThings),
       Trick({"축복과 가벼운 발걸음", "Blessing and light steps"},
             [](Player& player) {
               StartStatus(player, kBlessed, 60000);
               StartStatus(player, kSwift, 30000);
             }),
       ByNumber({"번호로 고르는 상태", "A status by its number"}, 672,
                [](Player& player, int status) { StartStatus(player, status, 20000); }),
       Ailment({"중독", "Poison"}, 0, 1), Ailment({"얼음", "Frost"}, 2, 0), Ailment({"기절", "A daze"}, 3, 0),
       Trick({"쓰러지기", "Knock me out"},
             [](Player& player) { Hurt(player.zone, player, {.damage = player.info.hp}); })});
}

// ---- Company ----

Choice Company() {
  return Tricks({"길동무", "Companions"},
                {Trick({"펫", "A pet"},
                       [](Player& player) {
                         if (!FindIndex(player.own.items, goods::kMossbackEgg)) Give(player, {goods::kMossbackEgg});
                         OfferEggs(player);
                       }),
                 Trick({"호문클루스", "A homunculus"}, [](Player& player) { Adopt(player, kHomunculus); }),
                 Trick({"용병", "A mercenary"}, [](Player& player) { Adopt(player, kMercenary); }),
                 Trick({"손수레", "A cart"}, GiveCart),
                 Trick({"이끼등 길들이기", "Tame a mossback"}, [](Player& player) { StartTaming(player); }),
                 Trick({"몬스터에게서 채집하기", "Collect from a monster"}, StartCollecting)});
}

// ---- Dealings ----

void PostGift(Player& player) {
  Post(player.zone, player.info.charId,
       {.sender = std::string(GetShowmansName(player)),
        .title = std::string(player.Read({"작은 선물", "A small present"})),
        .text = std::string(player.Read({"구경해 주셔서 고맙습니다!", "Thank you for watching!"})),
        .money = 100,
        .item = {goods::kHoneyWater, 2}});
  player.Send(PacketBuilder(0x0260).U32(0));
}

Choice Dealings() {
  return Tricks(
      {"사고팔기", "Dealings"},
      {Trick({"편지", "Mail"}, PostGift), Trick({"경매", "Auction"}, OpenAuction),
       Trick({"나와 거래하기", "Trade with you"},
             [](Player& player) { ProposeTrade(*player.zone.Find(player.speaker), player); }),
       Trick({"재주꾼의 좌판", "Your stall"}, [](Player& player) { ShowVillagersStall(player, false); }),
       Trick({"재주꾼의 구매 상점", "Your buying store"}, [](Player& player) { ShowVillagersStall(player, true); }),
       Trick({"내 좌판 펴기", "A stall of my own"},
             [](Player& player) {
               GiveCart(player);
               if (player.own.cart.empty()) {  // else the client would add the list to the one that it has
                 Put(player.own.cart, {goods::kBread, 5});
                 SendCart(player);
               }
               OfferVending(player, 5);
             }),
       Trick({"내 구매 상점 열기", "A buying store of my own"}, OfferBuyingStore),
       Trick({"좌판 찾기", "Search the stalls"}, ListStalls), Trick({"포인트 상점", "Point shop"}, OpenPointShop),
       Trick({"강돌을 철로 바꾸기", "River stones for iron"}, [](Player& player) {
         if (!FindIndex(player.own.items, goods::kRiverStone)) Give(player, {goods::kRiverStone, 2});
         OpenBarter(player);
       })});
}

// ---- Invitations: only in jest ----

Choice Invitation(Words label, int packetId, int ids, int answerId) {
  return Trick(label, [=](Player& player) {
    PacketBuilder invitation(packetId);
    for (int i = 0; i < ids; ++i) invitation.U32(player.speaker);
    player.Send(ids ? invitation.Text(GetShowmansName(player), 24) : invitation.U8(0));
    player.awaited[answerId] = [](Player& invited, ByteReader) {
      Tell(invited, {"재주꾼이 웃습니다. 연습이었습니다.", "The showman laughs: it was only a rehearsal."});
    };
  });
}

Choice Invitations() {
  return Tricks(
      {"초대", "Invitations"},
      {Invitation({"파티", "Party"}, 0x02C6, 1, PACKET_CZ_PARTY_INVITE_ANSWER),
       Invitation({"친구", "Friendship"}, 0x0207, 2, PACKET_CZ_FRIEND_ANSWER),
       Invitation({"길드", "Guild"}, 0x016A, 1, PACKET_CZ_GUILD_INVITE_ANSWER),
       Invitation({"동맹", "Alliance"}, 0x0171, 1, PACKET_CZ_GUILD_ALLY_ANSWER),
       Invitation({"청혼", "Marriage"}, 0x01E2, 2, PACKET_CZ_MARRIAGE_ANSWER),
       Invitation({"입양", "Adoption"}, 0x01F6, 2, PACKET_CZ_ADOPTION_ANSWER),
       Invitation({"별의 장소", "A place of the stars"}, 0x0253, 0, PACKET_CZ_STARPLACE_ANSWER),
       Trick({"귓속말", "A whisper"}, [](Player& player) {
         PacketBuilder whisper(0x0097);
         whisper.Text(GetShowmansName(player), 24).U32(0).Raw(player.Read({"쉿, 비밀이에요.", "Psst, it's a secret."}));
         player.Send(whisper.U8(0));
       })});
}

// ---- Lists to choose from ----

void OfferJourney(Player& player) {
  constexpr int kWarpSkill = 27;
  PacketBuilder list(PACKET_ZC_WARP_DESTINATIONS);
  list.U16(kWarpSkill).Text("Random", 16);
  for (const std::string_view map : {places::kVillage, places::kMeadow}) list.Text(std::string(map) + ".gat", 16);
  player.Send(list.Text("", 16));
  player.awaited[PACKET_CZ_WARP_CHOICE] = [](Player& traveller, ByteReader packet) {
    packet.Skip(2);
    const std::string goal = packet.Text(16);
    if (traveller.IsDead()) return;
    if (goal.starts_with(places::kVillage)) Warp(traveller, places::kVillage, places::kStart);
    if (goal.starts_with(places::kMeadow)) Warp(traveller, places::kMeadow, places::kSouthGate.arrival);
    if (goal == "Random")
      Warp(traveller, traveller.map, traveller.zone.FindFreeCell(traveller.map, traveller.cell, 12));
  };
}

void OfferSpells(Player& player) {
  static constexpr int kSpells[] = {skills::kFrostArrow, skills::kFlameArrow, skills::kSparkArrow, skills::kFireHedge};
  PacketBuilder list(PACKET_ZC_SPELL_CHOICES);
  for (const int spell : kSpells) list.U32(spell);
  player.Send(list.Text("", 12));
  player.awaited[PACKET_CZ_SPELL_CHOICE] = [](Player& caster, ByteReader packet) {
    const int* spell = std::ranges::find(kSpells, packet.I32());
    if (spell != std::end(kSpells)) LendSkill(caster, *spell);
  };
}

Choice Lists() {
  return Tricks({"고르는 목록", "Lists to choose from"},
                {Trick({"갈 곳", "Journeys"}, OfferJourney), Trick({"주문", "Spells"}, OfferSpells),
                 Trick({"요리", "Dishes"}, OfferCooking), Trick({"더미 합치기", "Piles to join"}, OfferMerging),
                 Trick({"손수레 모양", "Carts"}, [](Player& player) {
                   GiveCart(player);
                   Heal(player, 0, player.info.maxSp);
                   LendSkill(player, skills::kChangeCart);
                 })});
}

// ---- Sights and news ----

void CallCrowd(Player& player, int size) {
  constexpr std::uint32_t kStays = 90000;
  constexpr int kWeapons[] = {goods::kFruitKnife, goods::kPracticeSword, goods::kElmStaff,  goods::kHuntersBow,
                              goods::kMallet,     goods::kHatchet,       goods::kFruitKnife};
  Zone& zone = player.zone;
  for (int i = 0; i < size && zone.actors.size() < 1000; ++i) {
    const int job = zone.Roll(std::size(kWeapons));
    Actor& visitor = zone.Add(Actor::kPlayer, job, player.map, zone.FindFreeCell(player.map, player.cell, 12));
    visitor.name = {"구경꾼", "Onlooker"};
    visitor.isNew = i < 8;  // more pillars of light would leave the screen white
    visitor.sex = zone.Roll(2);
    visitor.info.weapon = kWeapons[job];
    visitor.info.head = 1 + zone.Roll(3);
    visitor.info.headPalette = zone.Roll(8);
    visitor.info.accessory2 = zone.Roll(3);
    visitor.nextThought += zone.Roll(6000);
    zone.After(kStays + zone.Roll(5000), [&zone, id = visitor.id] { zone.Remove(zone.actors[id], Zone::kTeleported); });
  }
}

// No packet ends an effect, but the client drops them all when it is put on the map anew.
void ClearSkies(Player& player) { Warp(player, player.map, player.cell); }

Choice Weather(Words label, int effect, int times = 1) {
  const Action begin = [=](Player& player) {
    player.hasWeather = true;
    for (int i = 0; i < times; ++i) player.Send(PacketBuilder(0x01F3).U32(player.id).U32(effect));
  };
  return Trick(label, [begin](Player& player) {
    if (!player.hasWeather) return begin(player);
    ClearSkies(player);
    player.onArrival = begin;
  });
}

void Proclaim(Player& player) {
  const std::string_view news =
      player.Read({"오늘 밤 우물가에서 잔치가 열립니다!", "There is a feast at the well tonight!"});
  player.Send(PacketBuilder(0x009A).Raw(news).U8(0));
  PacketBuilder coloured(0x01C3);
  coloured.U32(0x8FE0FF).U16(0).U16(14).U32(0).Raw(player.Read({"사과를 가져오세요.", "Bring apples."}));
  player.Send(coloured.U8(0));
  player.zone.SendAround(player, PacketBuilder(0x08B3).U32(player.speaker).Raw(news).U8(0));
}

void TellRates(Player& player) {
  constexpr int kServer = 2, kWhole = 100000;
  player.Send(PacketBuilder(0x097B).U32(kWhole).U32(0).U32(kWhole).U8(kServer).U32(kWhole).U32(0).U32(kWhole));
}

void GuideToHunter(Player& player) {
  PacketBuilder guide(0x08E2);
  guide.U8(0).U8(101).U8(0).Text(places::kMeadow, 16);
  player.Send(guide.U16(places::kHunter.x).U16(places::kHunter.y).U16(0));
}

Choice Sights() {
  return Tricks(
      {"볼거리", "Sights"},
      {ByNumber({"번호로 고르는 효과", "An effect by its number"}, 9999,
                [](Player& player, int effect) { ShowEffect(player.zone, player, effect); }),
       Tricks({"날씨", "Weather"},
              {Weather({"눈", "Snow"}, 162), Weather({"꽃잎", "Petals"}, 163), Weather({"낙엽", "Leaves"}, 333),
               Weather({"안개", "Mist"}, 515), Weather({"불꽃놀이", "Fireworks"}, 297, 160),
               Trick({"맑음", "Clear skies"}, ClearSkies)}),
       Trick({"구경꾼 40명", "A crowd of 40"}, [](Player& player) { CallCrowd(player, 40); }),
       Trick({"구경꾼 300명", "A crowd of 300"}, [](Player& player) { CallCrowd(player, 300); }),
       Trick({"몬스터 정보", "A monster's sheet"}, [](Player& player) { SendMonsterSheet(player, cast::kPondhopper); }),
       Trick({"책", "A book"},
             [](Player& player) { player.Send(PacketBuilder(0x0294).U32(goods::kVillageHistory).U32(1)); }),
       Trick({"초읽기", "A countdown"}, [](Player& player) { player.Send(PacketBuilder(0x01B1).U8(1).U32(15)); }),
       Trick({"진행 막대", "A progress bar"},
             [](Player& player) { player.Send(PacketBuilder(0x02F0).U32(0).U32(3)); })});
}

Choice News() {
  return Tricks({"소식", "News"},
                {Trick({"방송", "Broadcasts"}, Proclaim), Trick({"순위", "Rankings"}, SendRankings),
                 Trick({"배율", "Rates"}, TellRates), Trick({"던전 예약", "Reserve the dungeon"}, ReserveDungeon),
                 Trick({"전장 대기", "Queue for a battle"}, [](Player& player) { QueueFor(player, "Pond Duel"); }),
                 Trick({"사냥꾼에게 가는 길", "The way to the hunter"}, GuideToHunter)});
}

}  // namespace

// He says nothing, so that no window stands between a choice and its trick.
void TalkToShowman(Player& player) {
  Ask(player, {Selves(), Company(), Dealings(), Invitations(), Lists(), Sights(), News()});
}

}  // namespace zone
