#pragma once

#include "actors/actor_messages.h"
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

// sight.cpp
PacketBuilder& PutPlace(PacketBuilder& packet, const Actor& actor);
PacketBuilder& PutWay(PacketBuilder& packet, const Actor& actor, Cell sixteenths = {8, 8});
void LookAround(Player& player);
void Hide(Player& viewer, const Actor& actor, Zone::Exit exit);
void SendName(Player& viewer, const Actor& actor);
void SendNameAround(Zone& zone, const Actor& actor);
void ShowEffect(Zone& zone, const Actor& actor, int effect);

// walking.cpp
Requests GetWalkRequests();
C3dAttr& GetGround(const std::string& map);
Cell ReadCell(ByteReader& packet);
bool Walk(Zone& zone, Actor& actor, Cell goal);
void SetOut(Player& player);  // to his goal
void Proceed(Player& player);
Cell Advance(Actor& actor);  // to where it is now; gives the place within that cell
void Halt(Zone& zone, Actor& actor);
void ShowDeed(Zone& zone, const Actor& actor, ActorAction deed, Id target = 0, int damage = 0, int motion = 0);

// chat.cpp
Requests GetChatRequests();
void Tell(const Player& player, Words words);  // a line in the chat window
// A question of each kind at a time. True: another one waits for that answer, and the asker is told.
bool IsAskedAlready(const Player& other, int answerId, const Player& asker);
// The line of a chat request; empty when it doesn't begin with the player's own name.
std::string ReadLine(const Player& player, ByteReader packet);
inline std::string ReadRest(ByteReader& packet) { return packet.Text(packet.Left()); }

// status.cpp
Requests GetStatusRequests();
struct Powers {
  int attack, magic, defence;
  int hit, flee, critical;  // in percent: fewer misses, blows that are dodged, blows that count twice
  int motion;               // of a blow, in milliseconds; as long again passes until the next
  int range, weightLimit;
};
Powers GetPowers(const Player& player);
inline int GetMostHp(int level, int vitality) { return 8 * (level + vitality); }
inline int GetMostSp(int level, int intelligence) { return 4 * (level + intelligence); }
void SendStatus(Player& player);  // after anything that the numbers depend on
void SendHealth(const Player& player);
void SendWeight(const Player& player);
bool Pay(Player& player, std::int64_t amount);  // less than 0 is paid out; false when the purse can't
int GetNextExp(int level);
void GainExp(Player& player, int baseExp, int jobExp);
void Heal(Player& player, int hp, int sp);
enum Status { kFirm = 1, kBlessed = 10, kSwift = 12, kStout = 15, kLyingLow = 29, kHasCart = 673 };
inline constexpr std::uint32_t kEndless = 9999;
void StartStatus(Player& player, int status, std::uint32_t ms);
void EndStatus(Player& player, int status);
void ShowStatus(const Player& viewer, Id actor, int status, bool isOn, std::uint32_t ms = kEndless, int value = 0);

// bags.cpp
inline constexpr int kBagSize = 80, kMostInPile = 9999;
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
bool MayReceive(const Player& player, const Item& item);    // false, and says so, when it can't be carried
bool Give(Player& player, const Item& item);                // the same, and hands it over
void HandOver(Player& player, const Item& item);            // without asking
Item* FindLoose(Player& player, int index, int count = 1);  // that the player may part with now
Item Lose(Player& player, int index, int count);
bool Spend(Player& player, int itemId, int count = 1);
bool SpendTool(Player& player, int tool);  // once the work is sure to be done; without a tool there is nothing to spend
const Item* FindWorn(const Player& player, int location);
void DropLoot(Zone& zone, const Actor& from, const Item& item);

// skills.cpp
Requests GetSkillRequests();
int GetSkillLevel(const Player& player, int skill);
PacketBuilder& PutFixedSkill(PacketBuilder& packet, int id);  // of a companion or a guild
void SendSkills(const Player& player);
PacketBuilder& PutSkill(PacketBuilder& packet, int id, int target, int level, int sp, int range, bool mayRise);

// casting.cpp
Requests GetCastRequests();
void BreakCast(Player& player);
void LendSkill(Player& player, int id, int tool = 0);  // for one use
void WorkSkillUnit(Zone& zone, Actor& unit);

// fighting.cpp
void Live(Player& player);
void Strike(Zone& zone, Actor& attacker, Actor& victim, int attack, int motion);
int GetBlowTime(const Actor& attacker, int motion, bool isSpell = false);  // until it lands
void LandBlows(Zone& zone, Actor& victim);
void Hurt(Zone& zone, Actor& victim, const Blow& blow);
void Revive(Player& player);
PacketBuilder MakeGauge(const Actor& monster);

// monsters.cpp
void AddMonsters(Zone& zone, const std::string& map);
Words GetMonsterName(int job);
int GetMonsterLoot(int job);
void SendMonsterSheet(const Player& player, int job);
void Wander(Zone& zone, Actor& actor);
void Approach(Zone& zone, Actor& actor, const Actor& other);
void MoveMonster(Zone& zone, Actor& monster);
void Slay(Zone& zone, Actor& monster, Player* winner);
void ReplaceMonster(Zone& zone, Actor& monster, Zone::Exit exit);  // another comes after a while

// talk.cpp
Requests GetTalkRequests();
struct Choice {
  Words label;
  Action action;
};
void Say(Player& player, Words words);
void SayText(Player& player, std::string_view text);
void ShowPicture(const Player& player, std::string_view name);
void Next(Player& player, Action then);
void Ask(Player& player, std::vector<Choice> choices);
void AskNumber(Player& player, std::function<void(Player&, int)> then);
void AskText(Player& player, std::function<void(Player&, const std::string&)> then);
void EndTalk(Player& player, Action then = {});  // once the player has closed the window
void EndTalk(Player& player, Words lastWords, Action then = {});

// villagers.cpp
void AddVillagers(Zone& zone, const std::string& map);

// quests.cpp
Requests GetQuestRequests();
enum QuestId { kPineCones = 1001, kMossbackHunt = 1002 };
void SendQuests(const Player& player);
void TalkOfQuest(Player& player, QuestId id);
void CountKill(Player& player, int job);

// shop.cpp
void OpenShop(Player& player, std::span<const int> wares);
void OpenPointShop(Player& player);
void OpenBarter(Player& player);

// storage.cpp
Requests GetStorageRequests();
void OpenStorage(Player& player);
void CloseStorage(Player& player);
void GiveCart(Player& player);
void SendCart(const Player& player);
Item TakeFromCart(Player& player, int index, int count);

// crafts.cpp
Requests GetCraftRequests();
void OfferMaking(Player& player, int tool = 0);
void OfferRepair(Player& player);
void OfferRefining(Player& player);
void OfferIdentifying(Player& player, int tool = 0);
void OfferArrows(Player& player);
void OfferCooking(Player& player);
void OfferMerging(Player& player);
// Sends the indexes of the loose items that fit.
void SendItemChoice(Player& player, int packetId, const std::function<bool(const Item&)>& fits);

// usables.cpp
Requests GetUseRequests();

// trade.cpp
Requests GetTradeRequests();
void ProposeTrade(const Actor& asker, Player& asked);  // a villager gives an apple for anything
void CancelTrade(Player& player);

// stalls.cpp
Requests GetStallRequests();
void OfferVending(Player& player, int slots);
void OfferBuyingStore(Player& player);
void CloseStall(Player& player);
PacketBuilder MakeStallTitle(const Player& owner);
void ShowVillagersStall(Player& player, bool isBuying);  // of the one who speaks
void ListStalls(Player& player);

// mail.cpp
Requests GetMailRequests();
void Post(Zone& zone, Id charId, Mail mail, Id sender = 0);  // 0: somebody who takes nothing back
bool PutOnDraft(Player& player, int index, int count);       // the client takes it out of its inventory by itself
void ReturnDraft(Player& player);

// auction.cpp
Requests GetAuctionRequests();
void OpenAuction(Player& player);
void SettleAuction(Zone& zone);  // what has run out

// companions.cpp
Requests GetCompanionRequests();
enum CompanionKind { kPet, kHomunculus, kMercenary };
void Adopt(Player& player, CompanionKind kind);                // a homunculus or a mercenary
bool DressPet(Player& player, int index);                      // false without a pet
bool UseCompanionSkill(Player& player, int skill, Id target);  // false for the skills of others
void OfferEggs(Player& player);
void StartTaming(Player& player, int tool = 0);
void StartCollecting(Player& player);
void ShowCompanions(Player& player);
void HideCompanions(Player& player);
void MoveCompanion(Zone& zone, Actor& companion);

// party.cpp
Requests GetPartyRequests();
Id FindPartyOf(const Zone& zone, Id charId);
void TellParty(Zone& zone, Id charId);  // who is in it, and where
void ShowToParty(Player& player);       // place and health
void ShareExp(Player& player, int baseExp, int jobExp);
void WithdrawAdvert(Player& player);

// friends.cpp
Requests GetFriendRequests();
void SendFriends(const Player& player);
void TellFriends(Zone& zone, Id charId);  // whether it is in play
Id GetAccountOf(Zone& zone, Id charId);

// chat_rooms.cpp
Requests GetRoomRequests();
std::optional<PacketBuilder> MakeRoomTitle(const Player& owner);
void LeaveRoom(Player& player, bool isExpelled = false);

// guild.cpp
Requests GetGuildRequests();
Id FindGuildOf(const Zone& zone, Id charId);
void SendGuild(Player& player);
void TellGuild(Zone& zone, Id charId);  // whether it is in play
void ShowToGuild(Player& player);       // its place

// contests.cpp
Requests GetContestRequests();
void QueueFor(Player& player, const std::string& name);
void SendRankings(Player& player);
void ReserveDungeon(Player& player);

// showman.cpp
void TalkToShowman(Player& player);

}  // namespace zone
