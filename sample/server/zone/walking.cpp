// Walking, turning and sitting.
#include <cmath>
#include <utility>

#include "sample/server/zone/rules.h"
#include "sample/village/village_ground.h"

namespace zone {
namespace {

C3dAttr MakeOpenGround() {
  C3dAttr ground;
  ground.Create(400, 400);
  return ground;
}

bool MayMove(const Player& player) {
  return player.stance == Actor::kStanding && !player.stall && !player.room && !player.statuses.contains(kLyingLow);
}

PacketBuilder MakePlace(const Actor& actor) {
  return PacketBuilder(0x0088).U32(actor.id).U16(actor.cell.x).U16(actor.cell.y);
}

void WalkTo(Player& player, ByteReader packet) {
  if (!MayMove(player) || player.cast) return;
  player.target = 0;
  player.goal = ReadCell(packet);
  if (HasPassed(player.nextStep)) SetOut(player);
}

void Turn(Player& player, ByteReader packet) {
  const int head = packet.U16();
  player.direction = packet.U8() % 8;
  player.zone.SendAround(player, PacketBuilder(0x009C).U32(player.id).U16(head % 3).U8(player.direction), &player);
}

void Act(Player& player, ByteReader packet) {
  const Id target = packet.U32();
  const int deed = packet.U8();
  // The client may still have to show the blow that he staggers from, and would stand up again.
  if (player.IsDead() || (deed == kActSit && !HasPassed(player.nextStep))) return;
  if (deed == kActSit || deed == kActStand) {
    Halt(player.zone, player);
    player.target = 0;
    player.stance = deed == kActSit ? Actor::kSitting : Actor::kStanding;
    ShowDeed(player.zone, player, static_cast<ActorAction>(deed));
  } else if ((deed == kActBlow || deed == kActKeepStriking) && MayMove(player)) {
    player.target = target;
    player.keepsAttacking = deed == kActKeepStriking;
  }
}

constexpr Request kWalkRequests[] = {{PACKET_CZ_REQ_MOVE, WalkTo},
                                     {PACKET_CZ_REQ_TURN, Turn},
                                     {PACKET_CZ_REQ_ACTION, Act},
                                     {PACKET_CZ_STOP_ATTACK, [](Player& player, ByteReader) { player.target = 0; }}};

}  // namespace

Requests GetWalkRequests() { return kWalkRequests; }

C3dAttr& GetGround(const std::string& map) {
  if (map == places::kVillage) {
    static C3dAttr village = MakeVillageAttr();
    return village;
  }
  if (map == places::kMeadow) {
    static C3dAttr meadow = MakeMeadowAttr();
    return meadow;
  }
  static C3dAttr open = MakeOpenGround();
  return open;
}

Cell ReadCell(ByteReader& packet) {
  const int first = packet.U8(), second = packet.U8(), third = packet.U8();
  return {first << 2 | second >> 6, (second & 0x3F) << 4 | third >> 4};
}

// Who asks for the cell that he is on sees himself elsewhere. If he was only passing, he stays there.
void SetOut(Player& player) {
  const Cell goal = *std::exchange(player.goal, {});
  if (!MayMove(player) || player.cast || Walk(player.zone, player, goal) || goal != player.cell) return;
  player.path = {};
  player.zone.SendAround(player, MakePlace(player));
}

// A client that hung has shown the blow late, and may have stopped him on this way.
void Proceed(Player& player) {
  const bool wasWalking = player.IsWalking();
  Advance(player);
  if (wasWalking && !player.IsWalking() && std::exchange(player.isShaken, false)) {
    player.zone.SendAround(player, MakePlace(player));
  }
}

bool Walk(Zone& zone, Actor& actor, Cell goal) {
  if (!HasPassed(actor.nextStep)) return false;
  const Cell sixteenths = Advance(actor);
  if (!zone.FindPath(actor, actor.cell, sixteenths, goal)) return false;
  if (const Player* player = zone.FindPlayer(actor.id)) {
    player->Send(PutWay(PacketBuilder(0x0087).U32(NowMs()), actor, sixteenths));
  }
  zone.SendAround(actor, PutWay(PacketBuilder(0x0086).U32(actor.id), actor, sixteenths).U32(NowMs()), &actor);
  return true;
}

Cell Advance(Actor& actor) {
  if (!actor.IsWalking()) return {8, 8};
  float x = 0, y = 0;
  if (actor.path.GetPosition(NowMs(), x, y, actor.direction) < 0) actor.path = {};
  const Cell fine{static_cast<int>(std::floor(x * 16)) + 8, static_cast<int>(std::floor(y * 16)) + 8};
  actor.cell = {fine.x / 16, fine.y / 16};
  return {fine.x % 16, fine.y % 16};
}

void Halt(Zone& zone, Actor& actor) {
  Advance(actor);
  if (!actor.IsWalking()) return;
  actor.path = {};
  zone.SendAround(actor, MakePlace(actor));
}

void ShowDeed(Zone& zone, const Actor& actor, ActorAction deed, Id target, int damage, int motion) {
  constexpr int kFlinch = 300;
  PacketBuilder packet(0x02E1);
  packet.U32(actor.id).U32(target).U32(NowMs()).U32(motion).U32(kFlinch).U32(damage).U16(1).U8(deed).U32(0);
  zone.SendAround(actor, packet);
}

}  // namespace zone
