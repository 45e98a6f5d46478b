#include "sample/server/zone/zone.h"

#include <cassert>

#include "sample/server/peer.h"
#include "sample/server/zone/rules.h"

namespace zone {

void Player::Send(PacketBuilder packet) const {
  const Bytes& bytes = packet.Finish();
  [[maybe_unused]] const int packetId = CQrvConnection::GetPacketId(bytes.data());
  assert(!CQrvConnection::IsFixedLength(packetId) || std::ssize(bytes) == CQrvConnection::GetPacketSize(packetId));
  if (peer) peer->Send(bytes);
}

std::vector<Requests> GetAllRequests() {
  return {GetEntryRequests(),   GetWalkRequests(),      GetChatRequests(),  GetStatusRequests(), GetItemRequests(),
          GetSkillRequests(),   GetCastRequests(),      GetTalkRequests(),  GetQuestRequests(),  GetStorageRequests(),
          GetCraftRequests(),   GetUseRequests(),       GetTradeRequests(), GetStallRequests(),  GetMailRequests(),
          GetAuctionRequests(), GetCompanionRequests(), GetPartyRequests(), GetFriendRequests(), GetRoomRequests(),
          GetGuildRequests(),   GetContestRequests()};
}

Zone::Zone(Accounts& allAccounts, Setup given)
    : setup(std::move(given)), accounts(allAccounts), records(allAccounts.records) {
  for (const Requests theme : GetAllRequests()) {
    for (const Request& request : theme) requests_[request.id] = request;
  }
}

// ---- Coming and going ----

Player& Zone::Enter(Peer& peer, Account& account, const CHARACTER_INFO& info) {
  Player* player = FindPlayer(account.id);
  if (!player || player->peer || player->info.charId != info.charId) {
    Leave(account.id);
    player = &players.try_emplace(account.id, *this, account, records.belongings[info.charId]).first->second;
    player->id = account.id;
    player->sex = account.sex;
    player->info = info;
    Wake(*player);
  }
  player->peer = &peer;
  return *player;
}

void Zone::OnHungUp(const Peer& peer) {
  if (const Player* player = FindPlayer(peer)) Leave(player->id);
}

void Zone::Leave(Id playerId) {
  Player* player = FindPlayer(playerId);
  if (!player) return;
  if (player->peer) {
    constexpr int kTakenOver = 2;  // by another login: who leaves by himself has no line any more
    player->Send(PacketBuilder(0x0081).U8(kTakenOver));
    player->peer->Close();
  }
  player->peer = nullptr;
  LeaveMap(*player, kLoggedOut);
  WithdrawAdvert(*player);
  Save();
  const Id charId = player->info.charId;
  players.erase(playerId);
  TellFriends(*this, charId);
  TellParty(*this, charId);
  TellGuild(*this, charId);
}

// Before the map is there, only the clock and the ways out are asked for.
void Zone::Answer(const Peer& peer, int id, ByteReader packet) {
  Player* player = FindPlayer(peer);
  if (!player) return;
  if (const auto question = player->awaited.extract(id)) return question.mapped()(*player, packet);
  const auto request = requests_.find(id);
  if (request == requests_.end()) return;
  const Requests early = GetEntryRequests();
  if (player->hasMap || std::ranges::find(early, id, &Request::id) != early.end()) {
    request->second.answer(*player, packet);
  }
}

void Zone::Step() {
  constexpr std::uint32_t kSavePeriod = 10000;
  std::list<Timer> due;
  for (auto timer = timers_.begin(); timer != timers_.end();) {
    const auto at = timer++;
    if (HasPassed(at->end)) due.splice(due.end(), timers_, at);
  }
  for (const Timer& timer : due) timer.action();

  for (auto& [id, player] : players) {
    if (!player.hasMap) continue;
    Proceed(player);
    LandBlows(*this, player);
    Live(player);
  }
  for (auto& [id, actor] : actors) {
    Advance(actor);
    LandBlows(*this, actor);
    if (actor.isGone || !HasPassed(actor.nextThought)) continue;
    if (actor.kind == Actor::kMonster) {
      MoveMonster(*this, actor);
    } else if (actor.kind == Actor::kSkillUnit) {
      WorkSkillUnit(*this, actor);
    } else if (actor.owner) {
      MoveCompanion(*this, actor);
    } else if (actor.kind == Actor::kPlayer) {
      Wander(*this, actor);
    }
  }
  for (auto& [id, player] : players) LookAround(player);
  for (auto& [id, player] : players) player.isNew = !player.hasMap;
  for (auto& [id, actor] : actors) actor.isNew = false;
  std::erase_if(actors, [](const auto& entry) { return entry.second.isGone; });
  if (players.empty() || ElapsedMs(lastSave_) <= kSavePeriod) return;
  SettleAuction(*this);
  Save();
}

void Zone::Save() {
  for (auto& [id, player] : players) {
    player.own.cell = player.cell;
    player.info.mapName = player.map + ".gat";
    if (CHARACTER_INFO* kept = player.account.FindById(player.info.charId)) *kept = player.info;
  }
  accounts.Save();
  lastSave_ = NowMs();
}

std::string Zone::GetMapOf(const CHARACTER_INFO& info) const {
  const std::string map = info.mapName.substr(0, info.mapName.rfind('.'));
  return map.empty() ? setup.homeMap : map;
}

// ---- Who is here ----

Actor& Zone::Add(Actor::Kind kind, int job, const std::string& map, Cell cell) {
  const Id id = NextId();
  Actor& actor = actors[id];
  actor.id = id;
  actor.kind = kind;
  actor.map = map;
  actor.cell = actor.home = cell;
  actor.info.job = static_cast<std::int16_t>(job);
  actor.info.head = 0;
  actor.nextBlow = actor.nextThought = actor.nextStep = NowMs();
  return actor;
}

void Zone::Remove(Actor& actor, Exit exit) {
  for (auto& [id, player] : players) {
    if (player.seen.contains(actor.id)) Hide(player, actor, exit);
  }
  actor.isGone = actors.contains(actor.id);
}

Actor* Zone::Find(Id id) {
  if (const auto actor = actors.find(id); actor != actors.end()) return actor->second.isGone ? nullptr : &actor->second;
  Player* player = FindPlayer(id);
  return player && player->hasMap ? player : nullptr;
}

Player* Zone::FindPlayer(Id id) {
  const auto found = players.find(id);
  return found == players.end() ? nullptr : &found->second;
}

Player* Zone::FindPlayer(std::string_view name) {
  const auto found = std::ranges::find_if(players, [=](const auto& entry) { return entry.second.info.name == name; });
  return found == players.end() ? nullptr : &found->second;
}

Player* Zone::FindPlayer(const Peer& peer) {
  const auto found = std::ranges::find_if(players, [&](const auto& entry) { return entry.second.peer == &peer; });
  return found == players.end() ? nullptr : &found->second;
}

Player* Zone::FindCharacter(Id charId) {
  const auto found =
      std::ranges::find_if(players, [=](const auto& entry) { return entry.second.info.charId == charId; });
  return found == players.end() ? nullptr : &found->second;
}

void Zone::SendAround(const Actor& actor, const PacketBuilder& packet, const Actor* except) {
  for (const auto& [id, player] : players) {
    if (&player != except && (id == actor.id || player.seen.contains(actor.id))) player.Send(packet);
  }
}

// ---- Places and times ----

void Zone::People(const std::string& map) {
  if (!setup.isPeopled || !peopledMaps_.insert(map).second) return;
  AddVillagers(*this, map);
  AddMonsters(*this, map);
}

bool Zone::IsFree(const std::string& map, Cell cell) { return GetGround(map).IsPassable(cell.x, cell.y); }

Cell Zone::FindFreeCell(const std::string& map, Cell middle, int radius) {
  for (int tries = 0; tries < 30; ++tries) {
    const Cell cell{middle.x - radius + Roll(2 * radius + 1), middle.y - radius + Roll(2 * radius + 1)};
    if (IsFree(map, cell)) return cell;
  }
  return middle;
}

// The client's own planner, so that both ends agree on the way and its time.
bool Zone::FindPath(Actor& actor, Cell from, Cell sixteenths, Cell goal) {
  planner_.m_attr = &GetGround(actor.map);
  return IsFree(actor.map, goal) && planner_.FindPath(NowMs(), from.x, from.y, sixteenths.x, sixteenths.y, goal.x,
                                                      goal.y, actor.info.speed, actor.path);
}

void Zone::After(std::uint32_t ms, std::function<void()> action) {
  timers_.push_back({NowMs() + ms, std::move(action)});
}

void Zone::After(std::uint32_t ms, const Player& player, Action action) {
  After(ms, [this, charId = player.info.charId, action = std::move(action)] {
    if (Player* still = FindCharacter(charId)) action(*still);
  });
}

// Dice of its own: in a test, the client's random numbers are those of this process too.
int Zone::Roll(int sides) {
  dice_ = dice_ * 1664525 + 1013904223;
  return static_cast<int>((dice_ >> 8) % sides);
}

}  // namespace zone
