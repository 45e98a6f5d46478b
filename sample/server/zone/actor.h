#pragma once

#include <functional>
#include <optional>
#include <set>
#include <string_view>

#include "login/login_records.h"
#include "net/packet_builder.h"
#include "sample/server/zone/records.h"
#include "world/path.h"

class Peer;
struct Account;

namespace zone {

class Zone;
struct Player;

struct Words {
  std::string_view korean, english;
};

using Action = std::function<void(Player&)>;
using Answer = std::function<void(Player&, ByteReader)>;

// On its way: it harms when the client shows it to land, whatever becomes of the attacker until then.
struct Blow {
  std::uint32_t landing = 0;
  Id foe = 0;  // who answers for it
  int damage = 0;
  bool isFelt = true;  // else he who is struck walks on
};

// Whatever can be seen on a map.
struct Actor {
  // As the client numbers them; things that lie on the ground have packets of their own.
  enum Kind { kPlayer = 0, kMonster = 5, kPerson = 6, kPet = 7, kHomunculus = 8, kMercenary = 9, kLoot, kSkillUnit };
  enum Stance { kStanding, kDead, kSitting };

  Id id = 0;
  Kind kind = kPlayer;
  std::string map;
  Cell cell;
  int direction = 4;
  Stance stance = kStanding;
  CHARACTER_INFO info;  // looks, level and health, of creatures too
  int sex = 0;
  Words name;      // empty: the one of `info`, in any language
  CPathInfo path;  // empty while it stands
  bool isNew = true, isGone = false;

  Id target = 0;  // of its blows
  std::uint32_t nextBlow = 0, nextThought = 0, nextStep = 0;
  std::vector<Blow> blows;  // that are on their way to it
  Id owner = 0;             // of a companion or skill unit
  Cell home;                // of a monster
  bool isSnared = false;
  Item loot;
  Action onContact;  // when a player clicks it, or steps into a portal

  bool IsWalking() const { return !path.m_cells.empty(); }
  bool IsDead() const { return stance == kDead; }
  Id GetMaster() const { return owner ? owner : id; }
};

struct Offer {
  int index = 0;  // in the cart; of a buying store: the item's id
  int count = 0, price = 0;
};

struct Stall {
  bool isBuying = false;
  std::string title{};
  std::vector<Offer> offers{};
  int moneyLimit = 0;
  Id number = 0;  // new with each opening: nobody deals at prices that he hasn't seen
};

struct Trade {
  Id partner = 0;
  enum State { kAsking, kAsked, kOpen, kLocked, kAgreed } state = kAsking;
  std::map<int, int> counts{};  // by index; 0 is money
};

struct ChatRoom {
  std::string title{}, password{};
  int limit = 0, isPublic = 0;
  std::vector<Id> members{};  // the owner first
};

// A character in play. Its id is its account's.
struct Player : Actor {
  Player(Zone& itsZone, Account& itsAccount, Belongings& belongings)
      : zone(itsZone), account(itsAccount), own(belongings) {}

  void Send(PacketBuilder packet) const;
  std::string_view Read(Words words) const { return isKorean ? words.korean : words.english; }
  std::string_view ReadName(const Actor& actor) const {
    return actor.name.korean.empty() ? actor.info.name : Read(actor.name);
  }
  // Its goods are promised to somebody, or it can't lift a hand.
  bool IsBusy() const { return IsDead() || stall || (trade && trade->state >= Trade::kOpen); }

  Zone& zone;
  Account& account;
  Belongings& own;
  Peer* peer = nullptr;  // null on the way from one port to the other
  bool isKorean = true, isOnSecondPort = false;
  bool hasMap = false;     // the client has loaded it
  bool isGreeted = false;  // by what comes with the first map only
  std::set<Id> seen;
  bool hasWeather = false;  // by the showman; it lasts as long as the map
  Action onArrival;         // once, when the next map is loaded

  std::optional<Cell> goal;  // asked for while he couldn't take a step
  bool isShaken = false;     // by a blow, since he last arrived somewhere
  bool keepsAttacking = false;
  int lentSkill = 0, lentLevel = 0;                  // for one use
  int lendingTool = 0;                               // the scroll that goes with it; 0: none
  Id cast = 0;                                       // the number of the spell that is being cast
  std::map<int, std::uint32_t> cooldowns, statuses;  // when they end

  std::map<int, Answer> awaited;  // by the request that answers a question; each is taken once
  Id speaker = 0;
  bool hasTalkWindow = false, isAtStorage = false;
  int auctionedIndex = 0;  // of the item on the auction's form

  std::optional<Trade> trade;
  std::optional<Stall> stall;
  Id room = 0;
  std::array<Id, 3> companions{};  // their actors
  std::set<std::string> refusedNames;
  bool refusesWhispers = false, refusesParties = false;
  std::string battle;                   // that it queues for
  std::optional<Bytes> advertisedJobs;  // that it seeks for a party
};

}  // namespace zone
