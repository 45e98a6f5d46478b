#pragma once

#include <list>
#include <span>

#include "base/clock.h"
#include "sample/server/accounts.h"
#include "sample/server/zone/actor.h"

namespace zone {

// A request's bytes begin behind its id and length.
struct Request {
  int id;
  void (*answer)(Player& player, ByteReader packet);
};
using Requests = std::span<const Request>;
std::vector<Requests> GetAllRequests();  // theme by theme; answers to a question are awaited instead

// The maps with all who are on them. Both zone ports lead here.
class Zone {
 public:
  struct Setup {
    std::string homeMap;  // where newcomers and the dead arrive
    Cell home;
    std::array<std::uint16_t, 2> ports;
    bool isPeopled;
  };
  Zone(Accounts& allAccounts, Setup given);
  ~Zone() { Save(); }

  // ---- For the server ----
  Player& Enter(Peer& peer, Account& account, const CHARACTER_INFO& info);
  void Answer(const Peer& peer, int id, ByteReader packet);
  void OnHungUp(const Peer& peer);
  void Leave(Id playerId);  // nothing for who isn't here
  void Step();
  void Save();
  std::string GetMapOf(const CHARACTER_INFO& info) const;

  // ---- Who is here ----
  Actor& Add(Actor::Kind kind, int job, const std::string& map, Cell cell);
  enum Exit { kOutOfSight, kDied, kLoggedOut, kTeleported };
  void Remove(Actor& actor, Exit exit = kOutOfSight);  // a player only leaves the map
  Actor* Find(Id id);
  Actor* FindSeen(const Player& player, Id id) { return player.seen.contains(id) ? Find(id) : nullptr; }
  Player* FindPlayer(Id id);
  Player* FindPlayer(std::string_view name);
  Player* FindCharacter(Id charId);
  void SendAround(const Actor& actor, const PacketBuilder& packet, const Actor* except = nullptr);

  // ---- Places and times ----
  void People(const std::string& map);  // when the first player comes
  bool IsFree(const std::string& map, Cell cell);
  Cell FindFreeCell(const std::string& map, Cell middle, int radius);  // by chance; the middle when there is none
  bool FindPath(Actor& actor, Cell from, Cell sixteenths, Cell goal);
  void After(std::uint32_t ms, std::function<void()> action);
  void After(std::uint32_t ms, const Player& player, Action action);  // unless the player has left by then
  int Roll(int sides);                                                // 0 to sides - 1
  Id NextId() { return ++lastId_; }

  const Setup setup;
  Accounts& accounts;
  Records& records;
  std::map<Id, Player> players;
  std::map<Id, Actor> actors;  // all others
  std::map<Id, ChatRoom> rooms;

 private:
  struct Timer {
    std::uint32_t end;
    std::function<void()> action;
  };
  Player* FindPlayer(const Peer& peer);

  std::map<int, Request> requests_;
  std::list<Timer> timers_;
  std::set<std::string> peopledMaps_;
  CPathPlanner planner_;
  Id lastId_ = 50000;  // far below the accounts'
  std::uint32_t dice_ = 1, lastSave_ = NowMs();
};

}  // namespace zone
