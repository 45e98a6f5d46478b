// Letters and parcels.
#include <ctime>
#include <utility>

#include "sample/server/zone/rules.h"

namespace zone {
namespace {

constexpr std::size_t kMailboxSize = 100;

Mail* FindMail(Player& player, Id id) { return player.own.mails.contains(id) ? &player.own.mails[id] : nullptr; }

void ListMails(Player& player, ByteReader) {
  const std::size_t count = std::min(player.own.mails.size(), kMailboxSize);
  PacketBuilder list(0x0240);
  list.U32(count);
  auto entry = player.own.mails.rbegin();
  for (std::size_t i = 0; i < count; ++i, ++entry) {
    const Mail& mail = entry->second;
    list.U32(entry->first).Text(mail.title, 40).U8(mail.isRead).Text(mail.sender, 24).U32(mail.time);
  }
  player.Send(list);
}

void ReadMail(Player& player, ByteReader packet) {
  const Id id = packet.U32();
  Mail* mail = FindMail(player, id);
  if (!mail) return;
  mail->isRead = true;
  const Item& item = mail->item;
  PacketBuilder letter(0x0242);
  letter.U32(id).Text(mail->title, 40).Text(mail->sender, 24).U32(0).U32(mail->money);
  letter.U32(item.id ? item.count : 0).U16(item.id).U16(item.id ? Describe(item).kind : 0);
  player.Send(PutMarks(letter, item).Raw(mail->text));
}

void TakeParcel(Player& player, ByteReader packet) {
  enum { kTaken, kFailed, kTooHeavy };
  Mail* mail = FindMail(player, packet.U32());
  const int result = !mail || player.IsBusy()                               ? kFailed
                     : mail->item.id && !CanCarry(player, {&mail->item, 1}) ? kTooHeavy
                     : Pay(player, -mail->money)                            ? kTaken
                                                                            : kFailed;
  if (result == kTaken) {
    if (mail->item.id) HandOver(player, mail->item);
    mail->item = {};
    mail->money = 0;
  }
  player.Send(PacketBuilder(0x0245).U8(result));
}

void Discard(Player& player, Id id) {
  player.own.mails.erase(id);
  player.zone.records.senders.erase(id);
}

void DeleteMail(Player& player, ByteReader packet) {
  const Id id = packet.U32();
  const Mail* mail = FindMail(player, id);
  const bool isEmpty = mail && !mail->item.id && !mail->money;
  if (isEmpty) Discard(player, id);
  player.Send(PacketBuilder(0x0257).U32(id).U16(!isEmpty));
}

void SendBack(Player& player, ByteReader packet) {
  const Id id = packet.U32();
  const Mail* mail = FindMail(player, id);
  const auto sender = player.zone.records.senders.find(id);
  const bool canReturn =
      mail && sender != player.zone.records.senders.end() && player.zone.accounts.FindChar(sender->second);
  if (canReturn) {
    Mail returned = *mail;
    returned.sender = player.info.name;
    Post(player.zone, sender->second, returned, player.info.charId);
    Discard(player, id);
  }
  player.Send(PacketBuilder(0x0274).U32(id).U16(!canReturn));
}

void Attach(Player& player, ByteReader packet) {
  const int index = packet.U16();
  player.Send(PacketBuilder(0x0255).U16(index).U8(!PutOnDraft(player, index, packet.I32())));
}

void SendMail(Player& player, ByteReader packet) {
  const CHARACTER_INFO* recipient = player.zone.accounts.FindChar(packet.Text(24));
  const bool arrives = recipient && player.zone.records.belongings[recipient->charId].mails.size() < kMailboxSize;
  player.Send(PacketBuilder(0x0249).U8(!arrives));
  if (!arrives) return ReturnDraft(player);
  Mail mail = std::exchange(player.own.draft, {});
  mail.sender = player.info.name;
  mail.title = packet.Text(40);
  mail.text = ReadRest(packet).substr(0, 599);
  Post(player.zone, recipient->charId, mail, player.info.charId);
}

constexpr Request kMailRequests[] = {
    {PACKET_CZ_MAIL_LIST, ListMails},  {PACKET_CZ_MAIL_OPEN, ReadMail},
    {PACKET_CZ_MAIL_TAKE, TakeParcel}, {PACKET_CZ_MAIL_DELETE, DeleteMail},
    {PACKET_CZ_MAIL_RETURN, SendBack}, {PACKET_CZ_MAIL_ATTACH, Attach},
    {PACKET_CZ_MAIL_SEND, SendMail},   {PACKET_CZ_MAIL_RESET, [](Player& player, ByteReader) { ReturnDraft(player); }}};

}  // namespace

Requests GetMailRequests() { return kMailRequests; }

void Post(Zone& zone, Id charId, Mail mail, Id sender) {
  const Id id = ++zone.records.lastNumber;
  mail.time = static_cast<std::uint32_t>(std::time(nullptr));
  mail.isRead = false;
  zone.records.belongings[charId].mails[id] = mail;
  if (sender) zone.records.senders[id] = sender;
  if (const Player* player = zone.FindCharacter(charId)) {
    player->Send(PacketBuilder(0x024A).U32(id).Text(mail.title, 40).Text(mail.sender, 24));
  }
}

bool PutOnDraft(Player& player, int index, int count) {
  Mail& draft = player.own.draft;
  if (index == 0) {
    if (player.IsBusy() || count <= 0 || count > player.info.money || count > kMostMoney - draft.money) return false;
    player.info.money -= count;
    draft.money += count;
    return true;
  }
  if (draft.item.id || !FindLoose(player, index, count)) return false;
  draft.item = Take(player.own.items, index, count);
  SendWeight(player);
  return true;
}

void ReturnDraft(Player& player) {
  Mail& draft = player.own.draft;
  if (draft.item.id) HandOver(player, std::exchange(draft.item, {}));
  if (draft.money && Pay(player, -draft.money)) draft.money = 0;
}

}  // namespace zone
