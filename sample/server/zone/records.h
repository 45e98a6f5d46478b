#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstdlib>
#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "base/byte_reader.h"
#include "sample/village/places.h"

// What the zone keeps from one run to the next. Each record names its fields once, for reading and for writing.
namespace zone {

using Id = std::uint32_t;

using places::Cell;
inline int Distance(Cell a, Cell b) { return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y)); }

struct Item {
  int id = 0, count = 1;
  bool isIdentified = true;
  bool isDamaged = false;  // of an egg: its pet is out
  int refinement = 0;
  std::array<int, 4> cards{};
  int wornAt = 0;
  auto Fields() { return std::tie(id, count, isIdentified, isDamaged, refinement, cards, wornAt); }
};
using Bag = std::map<int, Item>;  // by the index that the client knows

struct Mail {
  std::string sender{}, title{}, text{};
  int money = 0;
  Item item{};
  std::uint32_t time = 0;
  bool isRead = false;
  auto Fields() { return std::tie(sender, title, text, money, item, time, isRead); }
};

struct Companion {
  int job = 0;         // 0: there is none
  std::string name{};  // empty until the owner gives one
  int hunger = 40, intimacy = 500, accessory = 0, egg = 0;
  auto Fields() { return std::tie(job, name, hunger, intimacy, accessory, egg); }
};

struct Quest {
  bool isActive = true;
  int kills = 0;
  auto Fields() { return std::tie(isActive, kills); }
};

// What a character has beyond what the character server shows.
struct Belongings {
  static constexpr int kShortcuts = 38;
  bool isNew = true;
  Cell cell;
  Bag items, cart;
  int cartLook = 0;           // 0: no cart
  std::map<int, int> skills;  // levels
  std::array<std::array<std::uint8_t, 7>, kShortcuts> shortcuts{};
  bool showsEquipment = false;
  std::map<int, Quest> quests;
  std::map<Id, Mail> mails;
  Mail draft;                           // holds what lies on the form of a mail
  std::array<Companion, 3> companions;  // pet, homunculus, mercenary
  std::vector<Id> friends;              // characters
  auto Fields() {
    return std::tie(isNew, cell.x, cell.y, items, cart, cartLook, skills, shortcuts, showsEquipment, quests, mails,
                    draft, companions, friends);
  }
};

// Something at auction. A seller or bidder of 0 is a villager or nobody.
struct Lot {
  Item item{};
  Id seller = 0, bidder = 0;
  int price = 0, instantPrice = 0;
  std::uint32_t endTime = 0;
  auto Fields() { return std::tie(item, seller, bidder, price, instantPrice, endTime); }
};

struct Party {
  std::string name{};
  std::vector<Id> members{};  // characters, the leader first
  int sharesExp = 0, sharesPickUp = 0, sharesItems = 0;
  auto Fields() { return std::tie(name, members, sharesExp, sharesPickUp, sharesItems); }
};

struct Position {
  std::string name{};
  int rights = 0, tax = 0;
  auto Fields() { return std::tie(name, rights, tax); }
};

struct Guild {
  std::string name, subject, notice;
  std::map<Id, int> members;  // the positions of characters; the master's is 0
  std::vector<Position> positions;
  std::map<Id, int> relations;                  // to other guilds: 0 allied, 1 hostile
  std::map<std::string, std::string> expelled;  // who and why
  Bytes emblem;
  int emblemVersion = 0;
  auto Fields() {
    return std::tie(name, subject, notice, members, positions, relations, expelled, emblem, emblemVersion);
  }
};

struct Records {
  std::map<Id, Belongings> belongings;  // by character
  std::map<Id, Bag> storages;           // by account
  std::map<Id, Lot> lots;
  std::map<Id, Party> parties;
  std::map<Id, Guild> guilds;
  Id lastNumber = 0;           // of mails, lots, parties and guilds
  std::map<Id, Id> senders{};  // characters, by the number of their mail
  auto Fields() { return std::tie(belongings, storages, lots, parties, guilds, lastNumber); }

  void Read(ByteReader& reader, bool hasSenders);
  void Write(ByteWriter& writer);
};

}  // namespace zone
