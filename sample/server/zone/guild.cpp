// Guilds: who is in them, and what their window shows.
#include "sample/server/zone/rules.h"
#include "sample/texts/skill_catalog.h"

namespace zone {
namespace {

enum Right { kMayInvite = 0x01, kMayExpel = 0x10 };
enum Relation { kAllied, kHostile };
enum Page { kSummaryPage, kMembersPage, kPositionsPage, kSkillsPage, kExpelledPage };
constexpr int kMaster = 0, kPositions = 6;
constexpr std::size_t kGuildSize = 24, kMostRelations = 5, kMostExpelled = 20;

// A player's place in a guild; false without one.
struct Membership {
  explicit Membership(const Player& player) : zone(player.zone), id(FindGuildOf(zone, player.info.charId)) {
    if (id) {
      guild = &zone.records.guilds[id];
      position = guild->members[player.info.charId];
    }
  }
  explicit operator bool() const { return guild; }
  Guild* operator->() const { return guild; }
  bool IsMaster() const { return guild && position == kMaster; }
  bool Has(Right right) const { return guild && (guild->positions[position].rights & right); }
  void ForPresent(const Action& action) const {
    for (const auto& [charId, its] : guild->members) {
      if (Player* member = zone.FindCharacter(charId)) action(*member);
    }
  }
  void Send(const PacketBuilder& packet) const {
    ForPresent([&](Player& member) { member.Send(packet); });
  }

  Zone& zone;
  Id id;
  Guild* guild = nullptr;
  int position = kMaster;
};

// ---- Pages ----

void SendSummary(const Player& player, const Membership& own) {
  int levels = 0;
  std::string master;
  for (const auto& [charId, position] : own->members) {
    const CHARACTER_INFO* info = player.zone.accounts.FindChar(charId);
    if (info) levels += info->level;
    if (info && position == kMaster) master = info->name;
  }
  PacketBuilder summary(0x01B6), relations(0x014C);
  summary.U32(own.id).U32(1).U32(own->members.size()).U32(kGuildSize).U32(levels / own->members.size());
  summary.U32(0).U32(1000).U32(0).U32(0).U32(0).U32(own->emblemVersion).Text(own->name, 24).Text(master, 24);
  player.Send(summary.Text("", 16).U32(0));
  for (const auto& [id, relation] : own->relations)
    relations.U32(relation).U32(id).Text(own.zone.records.guilds[id].name, 24);
  player.Send(relations);
}

void SendPositions(const Player& player, const Membership& own) {
  PacketBuilder names(0x0166), settings(0x0160);
  for (int i = 0; i < std::ssize(own->positions); ++i) {
    names.U32(i).Text(own->positions[i].name, 24);
    settings.U32(i).U32(own->positions[i].rights).U32(i).U32(own->positions[i].tax);
  }
  player.Send(names);
  player.Send(settings);
}

void SendMembers(const Player& player, const Membership& own) {
  PacketBuilder list(0x0154);
  for (const auto& [charId, position] : own->members) {
    Account* account = nullptr;
    const CHARACTER_INFO* info = player.zone.accounts.FindChar(charId, &account);
    if (!info) continue;
    list.U32(account->id).U32(charId).U16(info->head).U16(info->headPalette).U16(account->sex).U16(info->job);
    list.U16(info->level).U32(0).U32(player.zone.FindCharacter(charId) != nullptr).U32(position);
    list.Text("", 50).Text(info->name, 24);
  }
  player.Send(list);
}

void SendPage(const Player& player, int page) {
  const Membership own(player);
  if (!own) return;
  if (page == kSummaryPage) SendSummary(player, own);
  if (page == kMembersPage || page == kPositionsPage) SendPositions(player, own);
  if (page == kMembersPage) SendMembers(player, own);
  if (page == kSkillsPage) player.Send(PutFixedSkill(PacketBuilder(0x0162).U16(0), skills::kFellowship));
  if (page != kExpelledPage) return;
  PacketBuilder list(0x0163);
  for (const auto& [name, reason] : own->expelled) list.Text(name, 24).Text(reason, 40);
  player.Send(list);
}

void SendRights(const Player& player, const Membership& own) {
  PacketBuilder packet(0x016C);
  packet.U32(own.id).U32(own->emblemVersion).U32(own->positions[own.position].rights).U8(own.IsMaster());
  player.Send(packet.U32(0).Text(own->name, 24));
}

void ShowMembership(Player& player) {
  const Membership own(player);
  player.zone.SendAround(player, PacketBuilder(0x01B4).U32(player.id).U32(own.id).U16(own ? own->emblemVersion : 0),
                         &player);
  SendNameAround(player.zone, player);
}

void Refresh(const Membership& changed) {
  changed.ForPresent([](Player& member) {
    SendRights(member, Membership(member));
    SendPage(member, kSummaryPage);
    SendPage(member, kMembersPage);
    ShowMembership(member);
  });
}

PacketBuilder MakeNotice(const Guild& guild) {
  return PacketBuilder(0x016F).Text(guild.subject, 60).Text(guild.notice, 120);
}

// ---- Members ----

void FoundGuild(Player& player, ByteReader packet) {
  packet.Skip(4);
  const std::string name = packet.Text(24);
  std::map<Id, Guild>& guilds = player.zone.records.guilds;
  const bool isTaken = std::ranges::any_of(guilds, [&](const auto& entry) { return entry.second.name == name; });
  const int result = Membership(player) ? 1 : isTaken || name.empty() ? 2 : 0;
  player.Send(PacketBuilder(0x0167).U8(result));
  if (result != 0) return;
  Guild& guild = guilds[++player.zone.records.lastNumber];
  guild.name = name;
  guild.members[player.info.charId] = kMaster;
  guild.positions.assign(kPositions, {std::string(player.Read({"길드원", "Member"}))});
  guild.positions[kMaster] = {std::string(player.Read({"길드장", "Master"})), kMayInvite | kMayExpel};
  Refresh(Membership(player));
}

void InviteToGuild(Player& player, Player* guest) {
  enum { kInAnother, kDeclines, kJoins, kFull, kUnknown };
  const Membership own(player);
  if (!own.Has(kMayInvite)) return;
  if (!guest || Membership(*guest)) return player.Send(PacketBuilder(0x0169).U8(guest ? kInAnother : kUnknown));
  if (IsAskedAlready(*guest, PACKET_CZ_GUILD_INVITE_ANSWER, player)) return;
  guest->Send(PacketBuilder(0x016A).U32(own.id).Text(own->name, 24));
  guest->awaited[PACKET_CZ_GUILD_INVITE_ANSWER] = [hostId = player.info.charId, id = own.id](Player& invited,
                                                                                             ByteReader reply) {
    const Player* host = invited.zone.FindCharacter(hostId);
    if (!host || Membership(*host).id != id) return;
    const Membership joined(*host);
    reply.Skip(4);
    const int result = !reply.U32()                           ? kDeclines
                       : Membership(invited)                  ? kInAnother
                       : joined->members.size() >= kGuildSize ? kFull
                                                              : kJoins;
    host->Send(PacketBuilder(0x0169).U8(result));
    if (result != kJoins) return;
    joined->members[invited.info.charId] = kPositions - 1;
    Refresh(joined);
    invited.Send(MakeNotice(*joined.guild));
  };
}

// The master stays until the guild ends.
template <bool kIsExpelled>
void RemoveFromGuild(Player& player, ByteReader packet) {
  const Membership own(player);
  packet.Skip(8);
  const Id named = packet.U32(), charId = kIsExpelled ? named : player.info.charId;
  const std::string reason = packet.Text(40);
  const CHARACTER_INFO* info = player.zone.accounts.FindChar(charId);
  if (!own || !info || !own->members.contains(charId) || own->members[charId] == kMaster) return;
  if (kIsExpelled && !own.Has(kMayExpel)) return;
  own.Send(PacketBuilder(kIsExpelled ? 0x0839 : 0x015A).Text(info->name, 24).Text(reason, 40));
  own->members.erase(charId);
  if (kIsExpelled && own->expelled.size() < kMostExpelled) own->expelled[info->name] = reason;
  if (Player* gone = player.zone.FindCharacter(charId)) ShowMembership(*gone);
  Refresh(own);
}

void Disband(Player& player, ByteReader packet) {
  const Membership own(player);
  if (!own.IsMaster()) return;
  std::erase_if(own->members, [&](const auto& member) { return !player.zone.accounts.FindChar(member.first); });
  const int result = packet.Text(40) != own->name ? 1 : own->members.size() > 1 ? 2 : 0;
  player.Send(PacketBuilder(0x015E).U32(result));
  if (result != 0) return;
  player.zone.records.guilds.erase(own.id);
  for (auto& [id, other] : player.zone.records.guilds) other.relations.erase(own.id);
  ShowMembership(player);
}

void SpeakToGuild(Player& player, ByteReader packet) {
  const std::string line = ReadLine(player, packet);
  if (const Membership own(player); own && !line.empty()) own.Send(PacketBuilder(0x017F).Raw(line).U8(0));
}

// ---- What the master sets ----

void PlaceMembers(Player& player, ByteReader packet) {
  const Membership own(player);
  if (!own.IsMaster()) return;
  while (packet.Left() >= 12) {
    packet.Skip(4);
    const auto member = own->members.find(packet.U32());
    const int position = packet.I32();
    if (member != own->members.end() && member->second != kMaster && position > kMaster && position < kPositions) {
      member->second = position;
    }
  }
  Refresh(own);
}

void SetPositions(Player& player, ByteReader packet) {
  const Membership own(player);
  if (!own.IsMaster()) return;
  while (packet.Left() >= 40) {
    const std::uint32_t id = packet.U32();
    const int rights = packet.I32() & (kMayInvite | kMayExpel);
    packet.Skip(4);
    const int tax = std::clamp(packet.I32(), 0, 50);
    const std::string name = packet.Text(24);
    if (id < kPositions) own->positions[id] = {name, id == kMaster ? kMayInvite | kMayExpel : rights, tax};
  }
  Refresh(own);
}

void SetNotice(Player& player, ByteReader packet) {
  const Membership own(player);
  if (!own.IsMaster()) return;
  packet.Skip(4);
  own->subject = packet.Text(60);
  own->notice = packet.Text(120);
  own.Send(MakeNotice(*own.guild));
}

PacketBuilder MakeEmblem(Id id, const Guild& guild) {
  return PacketBuilder(0x0152).U32(id).U32(guild.emblemVersion).Span(guild.emblem);
}

void SetEmblem(Player& player, ByteReader packet) {
  const Membership own(player);
  if (!own.IsMaster() || packet.Left() > 2048) return;
  own->emblem.assign(packet.Rest().begin(), packet.Rest().end());
  ++own->emblemVersion;
  own.Send(MakeEmblem(own.id, *own.guild));
  Refresh(own);
}

void SendEmblem(Player& player, ByteReader packet) {
  const auto found = player.zone.records.guilds.find(packet.U32());
  if (found != player.zone.records.guilds.end() && !found->second.emblem.empty())
    player.Send(MakeEmblem(found->first, found->second));
}

// ---- Other guilds ----

void ProposeAlliance(Player& player, ByteReader packet) {
  enum { kAlready, kDeclines, kAgrees, kTheyHaveEnough, kWeHaveEnough, kImpossible };
  const Membership own(player);
  Player* other = player.zone.FindPlayer(packet.U32());
  if (!own.IsMaster() || !other || other == &player || !Membership(*other).IsMaster()) {
    return player.Send(PacketBuilder(0x0173).U8(kImpossible));
  }
  if (IsAskedAlready(*other, PACKET_CZ_GUILD_ALLY_ANSWER, player)) return;
  other->Send(PacketBuilder(0x0171).U32(player.id).Text(own->name, 24));
  other->awaited[PACKET_CZ_GUILD_ALLY_ANSWER] = [askerId = player.info.charId](Player& asked, ByteReader reply) {
    const Player* asker = asked.zone.FindCharacter(askerId);
    if (!asker) return;
    const Membership ours(*asker), theirs(asked);
    reply.Skip(4);
    const int result = !ours.IsMaster() || !theirs.IsMaster()       ? kImpossible
                       : !reply.U32()                               ? kDeclines
                       : ours->relations.size() >= kMostRelations   ? kWeHaveEnough
                       : theirs->relations.size() >= kMostRelations ? kTheyHaveEnough
                                                                    : kAgrees;
    asker->Send(PacketBuilder(0x0173).U8(result));
    if (result != kAgrees) return;
    ours->relations[theirs.id] = theirs->relations[ours.id] = kAllied;
    Refresh(ours);
    Refresh(theirs);
  };
}

void DeclareHostility(Player& player, ByteReader packet) {
  enum { kDeclared, kTooMany, kAlready, kImpossible };
  const Membership own(player);
  const Player* other = player.zone.FindPlayer(packet.U32());
  const Id id = other ? Membership(*other).id : 0;
  const int result = !own.IsMaster() || !id || id == own.id    ? kImpossible
                     : own->relations.contains(id)             ? kAlready
                     : own->relations.size() >= kMostRelations ? kTooMany
                                                               : kDeclared;
  player.Send(PacketBuilder(0x0181).U8(result));
  if (result != kDeclared) return;
  own->relations[id] = kHostile;
  Refresh(own);
}

void EndRelation(Player& player, ByteReader packet) {
  const Membership own(player);
  const Id id = packet.U32();
  if (!own.IsMaster() || !own->relations.contains(id)) return;
  if (own->relations.extract(id).mapped() == kAllied) player.zone.records.guilds[id].relations.erase(own.id);
  Refresh(own);
}

constexpr int kAllTabs = 0xD7;

constexpr Request kGuildRequests[] = {
    {PACKET_CZ_GUILD_TABFLAGS_REQ,
     [](Player& player, ByteReader) { player.Send(PacketBuilder(0x014E).U32(kAllTabs)); }},
    {PACKET_CZ_GUILD_PAGE_REQ, [](Player& player, ByteReader packet) { SendPage(player, packet.I32()); }},
    {PACKET_CZ_GUILD_CREATE, FoundGuild},
    {PACKET_CZ_GUILD_INVITE,
     [](Player& player, ByteReader packet) { InviteToGuild(player, player.zone.FindPlayer(packet.U32())); }},
    {PACKET_CZ_GUILD_INVITE_NAME,
     [](Player& player, ByteReader packet) { InviteToGuild(player, player.zone.FindPlayer(packet.Text(24))); }},
    {PACKET_CZ_GUILD_LEAVE, RemoveFromGuild<false>},
    {PACKET_CZ_GUILD_EXPEL, RemoveFromGuild<true>},
    {PACKET_CZ_GUILD_DISBAND, Disband},
    {PACKET_CZ_GUILD_CHAT, SpeakToGuild},
    {PACKET_CZ_GUILD_MEMBER_POSITIONS, PlaceMembers},
    {PACKET_CZ_GUILD_POSITION_TABLE, SetPositions},
    {PACKET_CZ_GUILD_NOTICE, SetNotice},
    {PACKET_CZ_GUILD_EMBLEM_UPLOAD, SetEmblem},
    {PACKET_CZ_GUILD_EMBLEM_REQ, SendEmblem},
    {PACKET_CZ_REQ_ALLIANCE, ProposeAlliance},
    {PACKET_CZ_DECLARE_HOSTILE, DeclareHostility},
    {PACKET_CZ_GUILD_RELATION_END, EndRelation},
};

}  // namespace

Requests GetGuildRequests() { return kGuildRequests; }

Id FindGuildOf(const Zone& zone, Id charId) {
  for (const auto& [id, guild] : zone.records.guilds) {
    if (guild.members.contains(charId)) return id;
  }
  return 0;
}

void SendGuild(Player& player) {
  const Membership own(player);
  if (!own) return;
  SendRights(player, own);
  SendSummary(player, own);
  own.Send(PacketBuilder(0x01EC).U32(own.id).U32(player.id).Text(player.map + ".gat", 16));
  if (!player.isGreeted) player.Send(MakeNotice(*own.guild));
}

void TellGuild(Zone& zone, Id charId) {
  const Id id = FindGuildOf(zone, charId);
  for (const auto& [playerId, other] : zone.players) {
    if (!id || other.info.charId == charId || Membership(other).id != id) continue;
    other.Send(
        PacketBuilder(0x016D).U32(GetAccountOf(zone, charId)).U32(charId).U32(zone.FindCharacter(charId) != nullptr));
  }
}

void ShowToGuild(Player& player) {
  const Membership own(player);
  if (!own) return;
  own.ForPresent([&](Player& member) {
    if (&member == &player || member.map != player.map) return;
    member.Send(PacketBuilder(0x01EB).U32(player.id).U16(player.cell.x).U16(player.cell.y));
  });
}

}  // namespace zone
