// Parties, and the adverts of those who seek one.
#include "sample/server/zone/rules.h"

namespace zone {
namespace {

constexpr std::size_t kPartySize = 8;

Party* GetParty(const Player& player) {
  const Id id = FindPartyOf(player.zone, player.info.charId);
  return id ? &player.zone.records.parties[id] : nullptr;
}

Party* GetLedParty(const Player& player) {
  Party* party = GetParty(player);
  return party && party->members.front() == player.info.charId ? party : nullptr;
}

std::vector<Player*> GetPresent(Zone& zone, const Party* party) {
  std::vector<Player*> present;
  for (const Id charId : party ? party->members : std::vector<Id>()) {
    if (Player* member = zone.FindCharacter(charId)) present.push_back(member);
  }
  return present;
}

void SendToParty(Zone& zone, const Party& party, const PacketBuilder& packet) {
  for (const Player* member : GetPresent(zone, &party)) member->Send(packet);
}

PacketBuilder MakeRules(const Party& party) {
  return PacketBuilder(0x07D8).U32(party.sharesExp).U8(party.sharesPickUp).U8(party.sharesItems);
}

void JoinParty(Player& player, Party& party) {
  party.members.push_back(player.info.charId);
  TellParty(player.zone, player.info.charId);
  player.Send(MakeRules(party));
  SendNameAround(player.zone, player);
}

void FoundParty(Player& player, ByteReader packet) {
  const Party founded{.name = packet.Text(24), .sharesPickUp = packet.U8() != 0, .sharesItems = packet.U8() != 0};
  std::map<Id, Party>& parties = player.zone.records.parties;
  const bool isTaken =
      std::ranges::any_of(parties, [&](const auto& entry) { return entry.second.name == founded.name; });
  const int result = GetParty(player) ? 2 : isTaken || founded.name.empty();
  player.Send(PacketBuilder(0x00FA).U8(result));
  if (result == 0) JoinParty(player, parties[++player.zone.records.lastNumber] = founded);
}

void InviteToParty(Player& player, ByteReader packet) {
  enum { kInAnother, kDeclines, kJoins, kFull, kRefusesAll = 5, kUnknown = 7 };
  const std::string name = packet.Text(24);
  const auto answer = [name](const Player& leader, int result) {
    leader.Send(PacketBuilder(0x02C5).Text(name, 24).U32(result));
  };
  const Party* party = GetLedParty(player);
  Player* guest = player.zone.FindPlayer(name);
  if (!party) return;
  if (!guest || guest->refusesParties || GetParty(*guest)) {
    return answer(player, !guest ? kUnknown : guest->refusesParties ? kRefusesAll : kInAnother);
  }
  if (IsAskedAlready(*guest, PACKET_CZ_PARTY_INVITE_ANSWER, player)) return;
  guest->Send(PacketBuilder(0x02C6).U32(player.id).Text(party->name, 24));
  guest->awaited[PACKET_CZ_PARTY_INVITE_ANSWER] = [answer, leaderId = player.info.charId](Player& invited,
                                                                                          ByteReader reply) {
    reply.Skip(4);
    const Player* leader = invited.zone.FindCharacter(leaderId);
    Party* led = leader ? GetLedParty(*leader) : nullptr;
    if (!led) return;
    const int result = !reply.U8()                         ? kDeclines
                       : GetParty(invited)                 ? kInAnother
                       : led->members.size() >= kPartySize ? kFull
                                                           : kJoins;
    answer(*leader, result);
    if (result == kJoins) JoinParty(invited, *led);
  };
}

void RemoveFromParty(Zone& zone, const CHARACTER_INFO& member, bool isExpelled) {
  const Id id = FindPartyOf(zone, member.charId);
  if (!id) return;
  Party& party = zone.records.parties[id];
  SendToParty(zone, party,
              PacketBuilder(0x0105).U32(GetAccountOf(zone, member.charId)).Text(member.name, 24).U8(isExpelled));
  std::erase(party.members, member.charId);
  if (party.members.empty()) {
    zone.records.parties.erase(id);
  } else {
    TellParty(zone, party.members.front());
  }
  if (const Player* player = zone.FindCharacter(member.charId)) SendNameAround(zone, *player);
}

void ExpelFromParty(Player& player, ByteReader packet) {
  packet.Skip(4);
  const Party* party = GetLedParty(player);
  const CHARACTER_INFO* member = player.zone.accounts.FindChar(packet.Text(24));
  if (party && member && std::ranges::count(party->members, member->charId))
    RemoveFromParty(player.zone, *member, true);
}

void SetRules(Player& player, ByteReader packet) {
  Party* party = GetLedParty(player);
  if (!party) return;
  party->sharesExp = packet.U32() == 1;
  if (packet.Left() > 0) {
    party->sharesPickUp = packet.U8() != 0;
    party->sharesItems = packet.U8() != 0;
  }
  SendToParty(player.zone, *party, MakeRules(*party));
}

void PassLead(Player& player, ByteReader packet) {
  Party* party = GetLedParty(player);
  const Player* heir = player.zone.FindPlayer(packet.U32());
  if (!party || !heir || GetParty(*heir) != party) return;
  std::iter_swap(party->members.begin(), std::ranges::find(party->members, heir->info.charId));
  SendToParty(player.zone, *party, PacketBuilder(0x07FC).U32(player.id).U32(heir->id));
}

void SpeakToParty(Player& player, ByteReader packet) {
  const std::string line = ReadLine(player, packet);
  const Party* party = GetParty(player);
  if (party && !line.empty()) SendToParty(player.zone, *party, PacketBuilder(0x0109).U32(player.id).Raw(line).U8(0));
}

void RefuseParties(Player& player, ByteReader packet) {
  player.refusesParties = packet.U8() != 0;
  player.Send(PacketBuilder(0x02C9).U8(player.refusesParties));
}

// ---- Adverts ----

constexpr int kJobBytes = 12, kNoJob = -1;

PacketBuilder& PutAdvert(PacketBuilder& packet, const Player& seeker) {
  return packet.U32(seeker.id).Text(seeker.info.name, 24).U32(seeker.info.level).U32(0).Span(*seeker.advertisedJobs);
}

void Advertise(Player& player, ByteReader packet) {
  WithdrawAdvert(player);
  player.advertisedJobs.emplace(packet.Rest().begin(), packet.Rest().end()).resize(kJobBytes, 0xFF);
  player.Send(PacketBuilder(0x0803).U16(0));
  PacketBuilder advert(0x0809);
  PutAdvert(advert, player);
  for (const auto& [id, reader] : player.zone.players) reader.Send(advert);
}

std::set<int> ReadJobs(ByteReader jobs) {
  std::set<int> read;
  while (jobs.Left() >= 2) read.insert(jobs.I16());
  read.erase(kNoJob);
  return read;
}

void SearchAdverts(Player& player, ByteReader packet) {
  const std::set<int> wanted = ReadJobs(packet);
  PacketBuilder list(0x0805);
  list.U8(0);
  for (const auto& [id, seeker] : player.zone.players) {
    if (!seeker.advertisedJobs) continue;
    const std::set<int> jobs = ReadJobs(ByteReader(*seeker.advertisedJobs));
    if (wanted.empty() || std::ranges::find_first_of(jobs, wanted) != jobs.end()) PutAdvert(list, seeker);
  }
  player.Send(list);
}

constexpr Request kPartyRequests[] = {
    {PACKET_CZ_PARTY_CREATE, FoundParty},
    {PACKET_CZ_PARTY_INVITE_NAME, InviteToParty},
    {PACKET_CZ_PARTY_LEAVE, [](Player& player, ByteReader) { RemoveFromParty(player.zone, player.info, false); }},
    {PACKET_CZ_PARTY_EXPEL, ExpelFromParty},
    {PACKET_CZ_SET_PARTY_SHARE, SetRules},
    {PACKET_CZ_PARTY_OPTION_CHANGE, SetRules},
    {PACKET_CZ_PARTY_CHANGE_LEADER, PassLead},
    {PACKET_CZ_PARTY_CHAT, SpeakToParty},
    {PACKET_CZ_REFUSE_PARTY_INVITES, RefuseParties},
    {PACKET_CZ_ADVERT, Advertise},
    {PACKET_CZ_ADVERT_SEARCH, SearchAdverts},
    {PACKET_CZ_ADVERT_WITHDRAW,
     [](Player& player, ByteReader) {
       WithdrawAdvert(player);
       player.Send(PacketBuilder(0x0807).U16(0));
     }},
};

}  // namespace

Requests GetPartyRequests() { return kPartyRequests; }

Id FindPartyOf(const Zone& zone, Id charId) {
  for (const auto& [id, party] : zone.records.parties) {
    if (std::ranges::count(party.members, charId)) return id;
  }
  return 0;
}

void TellParty(Zone& zone, Id charId) {
  const Id id = FindPartyOf(zone, charId);
  if (!id) return;
  Party& party = zone.records.parties[id];
  std::erase_if(party.members, [&](Id member) { return !zone.accounts.FindChar(member); });
  PacketBuilder list(0x00FB), news(0x01E9);
  list.Text(party.name, 24);
  for (const Id member : party.members) {
    const Player* present = zone.FindCharacter(member);
    const CHARACTER_INFO& info = *zone.accounts.FindChar(member);
    const std::string map = (present ? present->map : zone.GetMapOf(info)) + ".gat";
    const bool follows = member != party.members.front();
    list.U32(GetAccountOf(zone, member)).Text(info.name, 24).Text(map, 16).U8(follows).U8(!present);
    if (member != charId) continue;
    news.U32(GetAccountOf(zone, member)).U32(follows).U32(0).U8(!present).Text(party.name, 24).Text(info.name, 24);
    SendToParty(zone, party, news.Text(map, 16).U8(party.sharesPickUp).U8(party.sharesItems));
  }
  SendToParty(zone, party, list);
}

void ShowToParty(Player& player) {
  for (const Player* member : GetPresent(player.zone, GetParty(player))) {
    if (member == &player || member->map != player.map) continue;
    member->Send(PacketBuilder(0x0107).U32(player.id).U16(player.cell.x).U16(player.cell.y));
    member->Send(PacketBuilder(0x080E).U32(player.id).U32(player.info.hp).U32(player.info.maxHp));
  }
}

void ShareExp(Player& player, int baseExp, int jobExp) {
  const Party* party = GetParty(player);
  if (!party || !party->sharesExp) return GainExp(player, baseExp, jobExp);
  std::vector<Player*> near = GetPresent(player.zone, party);
  std::erase_if(near, [&](const Player* member) { return member->map != player.map; });
  const int count = static_cast<int>(near.size());
  for (Player* member : near) GainExp(*member, (baseExp + count - 1) / count, (jobExp + count - 1) / count);
}

void WithdrawAdvert(Player& player) {
  if (!player.advertisedJobs) return;
  player.advertisedJobs.reset();
  for (const auto& [id, reader] : player.zone.players) reader.Send(PacketBuilder(0x080B).U32(player.id));
}

}  // namespace zone
