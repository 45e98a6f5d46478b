#pragma once

#include "sample/server/zone/zone.h"
#include "sample/texts/item_catalog.h"

class C3dAttr;

// What the zone's themes ask of each other, source by source.
namespace zone {

inline constexpr int kMostMoney = 1'000'000'000;

// entering.cpp
Requests GetEntryRequests();
void Wake(Player& player);  // from what was kept
void LeaveMap(Player& player, Zone::Exit exit);
void Warp(Player& player, std::string_view map, Cell cell, bool changesPort = false);
void WarpHome(Player& player);
void OnCharacterLeft(Zone& zone, Id charId);

// sight.cpp
PacketBuilder& PutPlace(PacketBuilder& packet, const Actor& actor);
PacketBuilder& PutWay(PacketBuilder& packet, const Actor& actor, Cell sixteenths = {8, 8});
void LookAround(Player& player);
void Hide(Player& viewer, const Actor& actor, Zone::Exit exit);
void SendName(Player& viewer, const Actor& actor);
void ShowEffect(Zone& zone, const Actor& actor, int effect);

// walking.cpp
Requests GetWalkRequests();
C3dAttr& GetGround(const std::string& map);
bool Walk(Zone& zone, Actor& actor, Cell goal);
Cell Advance(Actor& actor);  // to where it is now; gives the place within that cell
void Halt(Zone& zone, Actor& actor);
enum Deed { kBlow = 0, kPickUp = 1, kSit = 2, kStand = 3, kCriticalBlow = 10 };
void ShowDeed(Zone& zone, const Actor& actor, Deed deed, Id target = 0, int damage = 0, int motion = 0);

// chat.cpp
Requests GetChatRequests();
void Tell(const Player& player, Words words);  // a line in the chat window
// The line of a chat request; empty when it doesn't begin with the player's own name.
std::string ReadLine(const Player& player, ByteReader packet);
inline std::string ReadRest(ByteReader& packet) { return packet.Text(packet.Left()); }

// status.cpp
Requests GetStatusRequests();
struct Powers {
  int attack, magic, defence, hit, flee, critical;
  int motion;  // of a blow, in milliseconds; as long again passes until the next
  int range, weightLimit;
};
Powers GetPowers(const Player& player);
void SendStatus(Player& player);  // after anything that the numbers depend on
void SendHealth(const Player& player);
void SendWeight(const Player& player);
bool Pay(Player& player, std::int64_t amount);  // less than 0 is paid out; false when the purse can't
void GainExp(Player& player, int baseExp, int jobExp);
void Heal(Player& player, int hp, int sp);
enum Status { kFirm = 1, kBlessed = 10, kSwift = 12, kStout = 15, kLyingLow = 29, kHasCart = 673 };
inline constexpr std::uint32_t kEndless = 9999;
void StartStatus(Player& player, int status, std::uint32_t ms);
void EndStatus(Player& player, int status);
void ShowStatus(const Player& viewer, Id actor, int status, bool isOn, std::uint32_t ms = kEndless, int value = 0);

// bags.cpp
inline constexpr int kBagSize = 100, kMostInPile = 30000;
const goods::Item& Describe(const Item& item);
bool IsPile(const Item& item);
int GetWeight(const Bag& bag);
bool HasRoom(const Bag& bag, const Item& item);
int Put(Bag& bag, const Item& item);  // gives its index
Item Take(Bag& bag, int index, int count);
Item* FindIn(Bag& bag, int index, int count = 1);                  // null unless so many are there
int FindIndex(const Bag& bag, int itemId);                         // of one that isn't worn; 0: none
PacketBuilder& PutMarks(PacketBuilder& packet, const Item& item);  // identified, damaged, refinement, cards
PacketBuilder& PutGear(PacketBuilder& packet, int index, const Item& item);
void SendBag(const Player& player, const Bag& bag, int pilesPacket, int gearPacket);

// items.cpp
Requests GetItemRequests();
void SendInventory(Player& player);
bool CanCarry(const Player& player, std::span<const Item> items);
bool Give(Player& player, const Item& item);                // false, and says so, when it can't be carried
void HandOver(Player& player, const Item& item);            // whatever it weighs
Item* FindLoose(Player& player, int index, int count = 1);  // that the player may part with now
Item Lose(Player& player, int index, int count);
bool Spend(Player& player, int itemId, int count = 1);
const Item* FindWorn(const Player& player, int location);
void DropLoot(Zone& zone, const Actor& from, const Item& item);

// skills.cpp
Requests GetSkillRequests();
int GetSkillLevel(const Player& player, int skill);
void SendSkills(const Player& player);
PacketBuilder& PutSkill(PacketBuilder& packet, int id, int target, int level, int sp, int range, bool mayRise);

// fighting.cpp
void Live(Player& player);
void Think(Zone& zone, Actor& actor);
void People(Zone& zone, const std::string& map);

}  // namespace zone
