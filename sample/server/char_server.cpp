// Shows an account its characters, makes, changes and deletes them, and names the zone server.
#include <algorithm>
#include <ctime>

#include "sample/server/server.h"
#include "sample/server/zone/rules.h"

namespace {

using Request = SampleServer::Request;

constexpr int kSlots = 9;

template <int id>
void RefuseWithByte(SampleServer& server, Peer& peer, int code) {
  PacketBuilder packet(id);
  packet.U8(static_cast<std::uint8_t>(code));
  server.Reply(peer, packet);
}

template <int id>
void RefuseChar(SampleServer& server, Peer& peer, int code) {  // character, result
  PacketBuilder packet(id);
  packet.U32(0).U32(code);
  if (id == 0x0828) packet.U32(0);
  server.Reply(peer, packet);
}

void SendCharResult(SampleServer& server, Peer& peer, int id, std::uint32_t charId, std::uint32_t result) {
  PacketBuilder packet(id);
  packet.U32(charId).U32(result);
  server.Reply(peer, packet);
}

Bytes Pack(const CHARACTER_INFO& info) {
  ByteWriter writer;
  info.Write(writer);
  return writer.Take();
}

// ---- In and on ----

// Four bytes come before any packet.
void RefuseEntry(SampleServer& server, Peer& peer, int code) {
  peer.Send(ByteWriter().U32(0).Take());
  RefuseWithByte<0x006C>(server, peer, code);
}

void Enter(SampleServer& server, Peer& peer, ByteReader packet) {
  const std::uint32_t accountId = packet.U32(), loginId1 = packet.U32();
  const Account* account = server.FindSession(accountId, loginId1);
  if (!account) return RefuseEntry(server, peer, 0);
  peer.accountId = accountId;
  server.zone->Leave(accountId);
  peer.Send(ByteWriter().U32(accountId).Take());
  server.SendChars(peer, *account);
  server.SendPasswordState(peer, *account);
}

// Where the character would play: the client asks the player when there is a choice.
void OfferZones(SampleServer& server, Peer& peer, int isOpen) {
  PacketBuilder packet(0x0840);
  packet.U32(isOpen ? 0 : 1).Text(server.options.mapName + ".gat", 16);
  server.Reply(peer, packet);
}

void Choose(SampleServer& server, Peer& peer, ByteReader packet) {
  Account* account = server.GetAccount(peer);
  const CHARACTER_INFO* info = account ? account->FindBySlot(packet.U8()) : nullptr;
  if (!info) return OfferZones(server, peer, 0);
  server.sessions[account->id].charId = info->charId;
  PacketBuilder zone(0x0071);
  zone.U32(info->charId)
      .Text(server.zone->GetMapOf(*info) + ".gat", 16)
      .U32(PackIp("127.0.0.1"))
      .U16(server.options.zonePort);
  server.Reply(peer, zone);
}

// ---- Characters that come and go ----

// A name that fills its field would be cut in every answer and in the file, and might then be somebody else's.
bool IsFitName(std::string_view name) {
  return !name.empty() && name.size() < 24 && std::ranges::none_of(name, [](unsigned char c) { return c < ' '; });
}

void Make(SampleServer& server, Peer& peer, ByteReader packet) {
  Account* account = server.GetAccount(peer);
  if (!account) return;
  CHARACTER_INFO info = MakeNewcomer(server, packet.Text(24));
  info.slot = packet.U8();
  info.headPalette = packet.I16();
  info.head = packet.I16();
  if (!IsFitName(info.name)) return RefuseWithByte<0x006E>(server, peer, 2);
  if (server.accounts.IsNameTaken(info.name)) return RefuseWithByte<0x006E>(server, peer, 0);
  if (info.slot >= kSlots || account->FindBySlot(info.slot)) return RefuseWithByte<0x006E>(server, peer, 11);
  account->chars.push_back(info);
  server.zone->Save();
  PacketBuilder made(0x006D);
  made.Span(Pack(info));
  server.Reply(peer, made);
}

void Erase(SampleServer& server, Account& account, std::uint32_t charId) {
  std::erase_if(account.chars, [=](const CHARACTER_INFO& info) { return info.charId == charId; });
  server.zone->Save();
}

// Where a deletion has to be reserved, the time must be over.
void DeleteReserved(SampleServer& server, Peer& peer, ByteReader packet) {
  Account* account = server.GetAccount(peer);
  const std::uint32_t charId = packet.U32();
  const CHARACTER_INFO* info = account ? account->FindById(charId) : nullptr;
  const bool isDue = info && info->deletionTime != 0 && info->deletionTime <= std::time(nullptr);
  if (isDue) Erase(server, *account, charId);
  SendCharResult(server, peer, 0x082A, charId, isDue ? 1 : 4);
}

void Delete(SampleServer& server, Peer& peer, ByteReader packet) {
  Account* account = server.GetAccount(peer);
  const std::uint32_t charId = packet.U32();
  if (!account || !account->FindById(charId)) return RefuseWithByte<0x0070>(server, peer, 2);
  Erase(server, *account, charId);
  PacketBuilder deleted(0x006F);
  server.Reply(peer, deleted);
}

void SetDeletionTime(SampleServer& server, Peer& peer, ByteReader packet, int reply, std::uint32_t time) {
  Account* account = server.GetAccount(peer);
  const std::uint32_t charId = packet.U32();
  CHARACTER_INFO* info = account ? account->FindById(charId) : nullptr;
  if (info) info->deletionTime = time;
  server.zone->Save();
  PacketBuilder answer(reply);
  answer.U32(charId).U32(info ? 1 : 3);
  if (reply == 0x0828) answer.U32(time);
  server.Reply(peer, answer);
}

void Reserve(SampleServer& server, Peer& peer, ByteReader packet) {
  const auto due = static_cast<std::uint32_t>(std::time(nullptr) + server.options.deletionDelay);
  SetDeletionTime(server, peer, packet, 0x0828, due);
}

void CancelDeletion(SampleServer& server, Peer& peer, ByteReader packet) {
  SetDeletionTime(server, peer, packet, 0x082C, 0);
}

// ---- Characters that change ----

void Move(SampleServer& server, Peer& peer, ByteReader packet) {
  Account* account = server.GetAccount(peer);
  const int from = packet.U16(), to = packet.U16();
  CHARACTER_INFO* info = account ? account->FindBySlot(from) : nullptr;
  PacketBuilder moved(0x08D5);
  if (!info || info->moveCount <= 0 || to >= kSlots) {
    moved.U16(1).U16(0);
    return server.Reply(peer, moved);
  }
  if (CHARACTER_INFO* other = account->FindBySlot(to)) other->slot = static_cast<std::uint8_t>(from);
  info->slot = static_cast<std::uint8_t>(to);
  --info->moveCount;
  server.zone->Save();
  moved.U16(0).U16(0);
  for (const CHARACTER_INFO& each : account->chars) moved.Span(Pack(each));
  server.Reply(peer, moved);
}

void Rename(SampleServer& server, Peer& peer, ByteReader packet) {
  constexpr int kDone = 0, kNoRight = 1, kUnfit = 3, kTaken = 4;
  Account* account = server.GetAccount(peer);
  CHARACTER_INFO* info = account ? account->FindById(packet.U32()) : nullptr;
  const std::string name = packet.Text(24);
  int result = kDone;
  if (!info || info->renameCount <= 0) {
    result = kNoRight;
  } else if (!IsFitName(name)) {
    result = kUnfit;
  } else if (server.accounts.IsNameTaken(name)) {
    result = kTaken;
  } else {
    info->name = name;
    --info->renameCount;
    server.zone->Save();
  }
  PacketBuilder answer(0x08FD);
  answer.U32(result);
  server.Reply(peer, answer);
  if (result != kDone) return;
  PacketBuilder record(0x08E3);
  record.Span(Pack(*info));
  server.Reply(peer, record);
}

constexpr Request kCharRequests[] = {
    {PACKET_CH_ENTER, Enter, RefuseEntry},
    {PACKET_CH_SELECT_CHAR, Choose, OfferZones},
    {PACKET_CH_SELECT_ZONE, Choose, OfferZones},
    {PACKET_CH_MAKE_CHAR, Make, RefuseWithByte<0x006E>},
    {PACKET_CH_RESERVE_DELETION, Reserve, RefuseChar<0x0828>},
    {PACKET_CH_CANCEL_DELETION, CancelDeletion, RefuseChar<0x082C>},
    {PACKET_CH_DELETE_RESERVED_CHAR, DeleteReserved, RefuseChar<0x082A>},
    {PACKET_CH_DELETE_CHAR, Delete, RefuseWithByte<0x0070>},
    {PACKET_CH_MOVE_CHAR, Move,
     [](SampleServer& server, Peer& peer, int) {
       PacketBuilder packet(0x08D5);
       packet.U16(1).U16(0);
       server.Reply(peer, packet);
     }},
    {PACKET_CH_RENAME_CHAR, Rename,
     [](SampleServer& server, Peer& peer, int code) {
       PacketBuilder packet(0x08FD);
       packet.U32(code);
       server.Reply(peer, packet);
     }},
};

}  // namespace

std::span<const Request> GetCharRequests() { return kCharRequests; }

CHARACTER_INFO MakeNewcomer(SampleServer& server, const std::string& name) {
  constexpr int kFirstAttributes = 10;
  CHARACTER_INFO info;
  info.name = name;
  info.charId = server.accounts.GetNextCharId();
  info.attr.fill(kFirstAttributes);
  info.hp = info.maxHp = zone::GetMostHp(info.level, kFirstAttributes);
  info.sp = info.maxSp = zone::GetMostSp(info.level, kFirstAttributes);
  info.statusPoint = 20;
  info.moveCount = info.renameCount = 1;
  info.mapName = server.options.mapName + ".gat";
  return info;
}

Account* SampleServer::FindAccount(const Peer& peer) {
  return zone->FindPlayer(peer.accountId) ? nullptr : accounts.FindById(peer.accountId);
}

void SampleServer::SendChars(Peer& peer, const Account& account) {
  PacketBuilder packet(0x006B);
  packet.U8(kSlots).U8(kSlots).U8(kSlots - 1);  // no slots that cost extra
  constexpr int kMayPlay = 300;                 // big-endian, as the whole block: how the account is paid
  packet.U8(0).U16(0).U8(kMayPlay >> 8).U8(kMayPlay & 0xFF).Raw(std::string(15, '\0'));
  for (const CHARACTER_INFO& info : account.chars) packet.Span(Pack(info));
  Reply(peer, packet);
}
