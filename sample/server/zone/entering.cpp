// Into a map, from one to the next, and out of the game.
#include <utility>

#include "sample/server/peer.h"
#include "sample/server/server.h"
#include "sample/server/zone/rules.h"
#include "sample/texts/skill_catalog.h"

namespace zone {
namespace {

constexpr int kFacingCamera = 4;  // south; his client keeps it from map to map

void Outfit(Player& player) {
  for (const Item& item : {Item{goods::kApple, 10}, Item{goods::kBerryJuice, 3}, Item{goods::kFeather, 2},
                           Item{goods::kStrawHat}, Item{.id = goods::kFruitKnife, .wornAt = goods::kRightHand}}) {
    Put(player.own.items, item);
  }
  player.own.skills = {{skills::kBasics, 9}, {skills::kBandage, 1}};
  player.info.money += 1500;
  const auto putOnBar = [&](int slot, bool isSkill, int id, int level) {
    std::ranges::copy(ByteWriter().U8(isSkill).U32(id).U16(level).Data(), player.own.shortcuts[slot].begin());
  };
  putOnBar(0, false, goods::kApple, 0);
  putOnBar(1, true, skills::kBandage, 1);
}

// A file of an earlier run may hold skills that the catalog has lost since: their points come back.
void GiveBackLostSkills(Player& player) {
  const auto isLost = [](int id) { return skills::Find(id) == nullptr; };
  for (const auto& [id, level] : player.own.skills) {
    if (isLost(id)) player.info.skillPoint += level;
  }
  std::erase_if(player.own.skills, [&](const auto& known) { return isLost(known.first); });
  for (auto& slot : player.own.shortcuts) {
    ByteReader reader(slot);
    if (const bool isSkill = reader.U8() != 0; isSkill && isLost(reader.I32())) slot = {};
  }
}

// Three lines, which the chat window shows at once.
void ShowFirstSteps(const Player& player) {
  Tell(player, {"땅을 누르면 걷고, 사람을 누르면 이야기합니다. Alt+E는 아이템을, Esc 두 번은 메뉴를 엽니다.",
                "Click the ground to walk, and people to talk. Alt+E shows your things, Esc twice the menu."});
  Tell(player, {"우물 뒤에 있는 정원사 솔이가 일손을 찾고 있습니다.",
                "Sori the Gardener, behind the well, is looking for a helping hand."});
  Tell(player, {"몬스터가 사는 들판은 남쪽 문과 동쪽 문 너머에 있습니다.",
                "The meadow and its monsters lie behind the south and east gates."});
}

void SendShortcuts(const Player& player) {
  constexpr int kOnBar = 36;
  PacketBuilder packet(0x07D9);
  for (int i = 0; i < Belongings::kShortcuts; ++i) {
    const ByteSpan slot = player.own.shortcuts[i];
    if (i < kOnBar) {
      packet.Span(slot);
    } else {
      packet.Span(slot.subspan(1)).U8(slot[0]);  // the two others have their kind last
    }
  }
  player.Send(packet);
}

void KeepShortcut(Player& player, ByteReader packet) {
  const int slot = packet.U16();
  if (slot < Belongings::kShortcuts) std::ranges::copy(packet.Span(7), player.own.shortcuts[slot].begin());
}

// The client forgets its lists with each map.
void OnMapLoaded(Player& player, ByteReader) {
  if (player.hasMap) return;
  player.hasMap = true;
  player.zone.People(player.map);
  player.Send(PacketBuilder(0x01D6).U16(0));
  player.Send(PacketBuilder(0x02E7).U16(0).Text("", 27));
  player.auctionedIndex = 0;  // the form has gone with the last map
  SendInventory(player);
  SendStatus(player);
  SendSkills(player);
  SendShortcuts(player);
  for (const auto& [status, end] : player.statuses) ShowStatus(player, player.id, status, true, end - NowMs());
  SendCart(player);
  ReturnDraft(player);
  SendQuests(player);
  ShowCompanions(player);
  TellParty(player.zone, player.info.charId);
  SendGuild(player);
  if (const Action action = std::exchange(player.onArrival, {})) action(player);
  if (std::exchange(player.isGreeted, true)) return;
  SendFriends(player);
  TellFriends(player.zone, player.info.charId);
  TellGuild(player.zone, player.info.charId);
  if (player.own.showsEquipment) player.Send(PacketBuilder(0x02DA).U8(1));
  if (player.zone.setup.isPeopled && player.info.level == 1) ShowFirstSteps(player);
}

void TellTime(Player& player, ByteReader) { player.Send(PacketBuilder(0x007F).U32(NowMs())); }

void Restart(Player& player, ByteReader packet) {
  constexpr int kToCharacters = 1;
  if (packet.U8() == kToCharacters) {
    player.Send(PacketBuilder(0x00B3).U8(kToCharacters));
    player.peer = nullptr;  // the client hangs up itself: it would take a closed line for a lost one
    player.zone.Leave(player.id);
  } else if (player.IsDead()) {
    player.stance = Actor::kStanding;
    player.info.hp = (player.info.maxHp + 1) / 2;
    WarpHome(player);
  }
}

void Quit(Player& player, ByteReader) {
  player.Send(PacketBuilder(0x018B).U16(0));
  player.peer = nullptr;
  player.zone.Leave(player.id);
}

constexpr Request kEntryRequests[] = {{PACKET_CZ_MAP_LOADED, OnMapLoaded},
                                      {PACKET_CZ_SERVER_TIME_REQ, TellTime},
                                      {PACKET_CZ_RESTART, Restart},
                                      {PACKET_CZ_QUIT, Quit},
                                      {PACKET_CZ_SHORTCUT_CHANGED, KeepShortcut}};

}  // namespace

Requests GetEntryRequests() { return kEntryRequests; }

void Wake(Player& player) {
  player.map = player.zone.GetMapOf(player.info);
  player.cell = player.own.cell;
  if (player.own.isNew) {
    player.cell = player.zone.setup.home;
    Outfit(player);
  }
  GiveBackLostSkills(player);
  SendStatus(player);  // to nobody yet, but it works out the most HP and SP
  if (player.own.isNew) {
    player.info.hp = player.info.maxHp;
    player.info.sp = player.info.maxSp;
  }
  player.info.hp = std::max(player.info.hp, 1);
  player.own.isNew = false;
  player.direction = kFacingCamera;
  player.nextBlow = player.nextThought = player.nextStep = NowMs();
}

void LeaveMap(Player& player, Zone::Exit exit) {
  CancelTrade(player);
  CloseStall(player);
  CloseStorage(player);
  LeaveRoom(player);
  HideCompanions(player);
  player.awaited.clear();
  player.zone.Remove(player, exit);
  player.hasMap = player.hasWeather = player.isShaken = false;
  player.seen.clear();
  player.path = {};
  player.goal.reset();
  player.blows.clear();
  player.target = player.cast = 0;
  if (player.stance == Actor::kSitting) player.stance = Actor::kStanding;
}

void Warp(Player& player, std::string_view map, Cell cell, bool changesPort) {
  LeaveMap(player, Zone::kTeleported);
  player.map = map;
  player.cell = cell;
  player.direction = kFacingCamera;
  PacketBuilder packet(changesPort ? 0x0092 : 0x0091);
  packet.Text(player.map + ".gat", 16).U16(cell.x).U16(cell.y);
  if (!changesPort) return player.Send(packet);

  player.isOnSecondPort = !player.isOnSecondPort;
  player.Send(packet.U32(PackIp("127.0.0.1")).U16(player.zone.setup.ports[player.isOnSecondPort]));
  player.peer = nullptr;
  constexpr std::uint32_t kLongestWay = 30000;
  player.zone.After(kLongestWay, player, [](Player& late) {
    if (!late.peer) late.zone.Leave(late.id);
  });
}

void WarpHome(Player& player) { Warp(player, player.zone.setup.homeMap, player.zone.setup.home); }

}  // namespace zone
