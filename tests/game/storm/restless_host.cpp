#include "game/storm/restless_host.h"

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "game/game_mode.h"
#include "net/connection.h"
#include "sample/figures/cast.h"
#include "sample/server/zone/rules.h"
#include "sample/texts/skill_catalog.h"

namespace {

// As if the player's client had sent it.
void RequestAs(zone::Player& player, PacketBuilder request) {
  const Bytes& bytes = request.Finish();
  const int id = CQrvConnection::GetPacketId(bytes.data());
  const ByteReader fields(ByteSpan(bytes).subspan(CQrvConnection::IsFixedLength(id) ? 2 : 4));
  if (const auto question = player.awaited.extract(id)) return question.mapped()(player, fields);
  for (const zone::Requests theme : zone::GetAllRequests()) {
    const auto row = std::ranges::find(theme, id, &zone::Request::id);
    if (row != theme.end()) row->answer(player, fields);
  }
}

// Villagers speak to who is free to listen.
bool IsFree(const zone::Player& player) { return !player.IsBusy() && !GetGameMode()->m_npcInteraction; }

}  // namespace

RestlessHost::RestlessHost(SampleServer& server, Dice& dice) : zone_(*server.zone), dice_(dice) {
  Account& account = *server.accounts.FindById(server.Admit("Wren").accountId);
  Peer nobody(nullptr);
  wren_ = &zone_.Enter(nobody, account, account.chars.front());
  wren_->peer = nullptr;
  RequestAs(*wren_, PacketBuilder(0x007D));
}

std::string RestlessHost::Stir(zone::Player& player) {
  static constexpr struct {
    int weight;
    void (RestlessHost::*act)(zone::Player&);
    const char* name;
  } kEvents[] = {{16, &RestlessHost::GiveGoods, "gifts"},
                 {60, &RestlessHost::ShowTrick, "a trick"},
                 {16, &RestlessHost::Accost, "a villager"},
                 {20, &RestlessHost::ActAsWren, "Wren"},
                 {3, &RestlessHost::Befriend, "company"},
                 {6, &RestlessHost::ChangeMap, "a change of map"},
                 {1, &RestlessHost::SendToCharacters, "to the characters"},
                 {1, &RestlessHost::HangUp, "hanging up"}};
  const auto& event = dice_.PickWeighted(kEvents);
  (this->*event.act)(player);
  return event.name;
}

void RestlessHost::Befriend(zone::Player& player) {
  const bool isLeader = !dice_.OneIn(3);
  zone::Player &host = isLeader ? player : *wren_, &guest = isLeader ? *wren_ : player;
  const std::string name = "Club" + std::to_string(dice_.Below(1000));
  RequestAs(host, PacketBuilder(0x01E8).Text(name, 24).U8(0).U8(0));
  RequestAs(host, PacketBuilder(0x0897).Text(guest.info.name, 24));
  RequestAs(host, PacketBuilder(0x0165).U32(0).Text(name, 24));
  RequestAs(host, PacketBuilder(0x0168).U32(guest.id).U32(0).U32(0));
  RequestAs(host, PacketBuilder(PACKET_CZ_REQ_FRIEND).Text(guest.info.name, 24));
}

void RestlessHost::KeepCompany(zone::Player& player) {
  zone::Player& wren = *wren_;
  if (wren.map != player.map || zone::Distance(wren.cell, player.cell) > 8) {
    zone::Warp(wren, player.map, zone_.FindFreeCell(player.map, player.cell, 4));
  }
  RequestAs(wren, PacketBuilder(0x007D));
  RequestAs(wren, PacketBuilder(0x02C7).U32(0).U8(1));
  RequestAs(wren, PacketBuilder(0x016B).U32(0).U32(1));
  RequestAs(wren, PacketBuilder(0x0208).U32(0).U32(0).U32(1));
  RequestAs(wren, PacketBuilder(0x00E6).U8(3));
  if (!wren.trade || !dice_.OneIn(8)) return;
  RequestAs(wren, PacketBuilder(0x00E8).U16(dice_.Below(6)).U32(1));
  if (dice_.OneIn(2)) RequestAs(wren, PacketBuilder(0x00EB));
  RequestAs(wren, PacketBuilder(0x00EF));
}

void RestlessHost::GiveGoods(zone::Player& player) {
  if (player.IsBusy()) return;
  for (int i = 0; i < 5; ++i) {
    zone::Item item{.id = dice_.Pick(goods::kItems).id};
    if (zone::IsPile(item)) {
      item.count += dice_.Below(5);
    } else {
      item.isIdentified = !dice_.OneIn(6);
    }
    zone::Give(player, item);
  }
  zone::Pay(player, -dice_.Below(20000));
  if (const skills::Skill skill = dice_.Pick(skills::kSkills); skill.job != skills::kOfGuilds && skill.id < 1000) {
    player.own.skills[skill.id] = 1 + dice_.Below(skill.maxLevel);
    zone::SendSkills(player);
  }
  zone::GainExp(player, zone::GetNextExp(player.info.level) / 2, zone::GetNextExp(player.info.jobLevel) / 2);
  zone::Heal(player, 0, player.info.maxSp);
}

// The first two of the showman's menus are answered here; the client only sees what follows.
void RestlessHost::ShowTrick(zone::Player& player) {
  constexpr int kSights = 6, kGreatCrowd = 4;  // takes too long under the sanitizers
  constexpr int kThemes[] = {1, 1, 2, 2, 3, 3, 3, 3, 4, 5, 6, 7}, kTricks[] = {0, 10, 6, 10, 8, 5, 8, 6};
  const auto showman = std::ranges::find(zone_.actors, cast::kShowman, [](auto& one) { return one.second.info.job; });
  const int theme = dice_.Pick(kThemes), trick = 1 + dice_.Below(kTricks[theme]);
  if (showman == zone_.actors.end() || !IsFree(player) || (theme == kSights && trick == kGreatCrowd)) return;
  player.speaker = showman->first;
  player.hasTalkWindow = false;
  Peer* peer = std::exchange(player.peer, nullptr);
  zone::TalkToShowman(player);
  RequestAs(player, PacketBuilder(0x00B8).U32(player.speaker).U8(theme));
  player.peer = peer;
  RequestAs(player, PacketBuilder(0x00B8).U32(player.speaker).U8(trick));
}

void RestlessHost::Accost(zone::Player& player) {
  std::vector<const zone::Actor*> villagers;
  for (const auto& [id, actor] : zone_.actors) {
    if (actor.onContact && actor.info.job != cast::kPortal) villagers.push_back(&actor);
  }
  if (villagers.empty() || !IsFree(player)) return;
  if (dice_.OneIn(4)) return zone::OpenStorage(player);
  const zone::Actor* villager = dice_.Pick(villagers);
  player.speaker = villager->id;
  player.hasTalkWindow = false;
  villager->onContact(player);
}

void RestlessHost::ActAsWren(zone::Player& player) {
  const std::vector<PacketBuilder> deeds = {PacketBuilder(0x00E4).U32(player.id),
                                            PacketBuilder(0x00E4).U32(player.id),
                                            PacketBuilder(0x00ED),
                                            PacketBuilder(0x0096).Text(player.info.name, 24).ZeroText("psst"),
                                            PacketBuilder(0x00F3).ZeroText("Wren : hello"),
                                            PacketBuilder(0x0108).ZeroText("Wren : party"),
                                            PacketBuilder(0x017E).ZeroText("Wren : guild"),
                                            PacketBuilder(0x00BF).U8(dice_.Below(30)),
                                            PacketBuilder(0x00D5).U16(5).U8(dice_.Below(2)).Text("1", 8).Raw("Come in"),
                                            PacketBuilder(0x00D9).U32(player.room).Text("", 8),
                                            PacketBuilder(0x00E3),
                                            PacketBuilder(0x0100)};
  RequestAs(*wren_, dice_.Pick(deeds));
}

void RestlessHost::ChangeMap(zone::Player& player) {
  if (player.IsDead()) return RequestAs(player, PacketBuilder(0x00B2).U8(0));
  const std::string map(dice_.OneIn(3) ? places::kMeadow : places::kVillage);
  const zone::Cell middle = map == places::kVillage ? places::kStart : places::kMonsterField.high;
  zone::Warp(player, map, zone_.FindFreeCell(map, middle, 8), dice_.OneIn(4));
}

void RestlessHost::SendToCharacters(zone::Player& player) { RequestAs(player, PacketBuilder(0x00B2).U8(1)); }

void RestlessHost::HangUp(zone::Player& player) {
  if (dice_.OneIn(3)) player.Send(PacketBuilder(0x0081).U8(dice_.Below(16)));
  zone_.Leave(player.id);
}
