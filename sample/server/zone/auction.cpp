// The auction house. Goods and money leave it by mail.
#include <ctime>
#include <utility>

#include "base/text.h"
#include "sample/server/zone/rules.h"

namespace zone {
namespace {

// clang-format off
enum Verdict {
  kNotListed, kListed, kWithdrawn, kHasBidder, kTooManyLots, kBidTaken = 6, kBidRefused, kBidTooDear,
};
// clang-format on
constexpr int kLotsPerPage = 5, kLotsPerSeller = 5, kHour = 3600;

std::uint32_t GetUnixTime() { return static_cast<std::uint32_t>(std::time(nullptr)); }
void SendVerdict(const Player& player, Verdict verdict) { player.Send(PacketBuilder(0x0250).U8(verdict)); }

// The recipient may be away, and with it its language.
void PostFromAuction(Zone& zone, Id charId, const Item& item, int money) {
  const Player* player = zone.FindCharacter(charId);
  const std::string house(player ? player->Read({"경매장", "Auction"}) : "Auction");
  if (charId) Post(zone, charId, {.sender = house, .title = house, .money = money, .item = item});
}

void Settle(Zone& zone, Id id) {
  const Lot lot = zone.records.lots.extract(id).mapped();
  PostFromAuction(zone, lot.bidder ? lot.bidder : lot.seller, lot.item, 0);
  if (lot.bidder) PostFromAuction(zone, lot.seller, {}, lot.price);
}

std::map<Id, Lot>& GetOpenLots(Zone& zone) {
  SettleAuction(zone);
  return zone.records.lots;
}

Lot* FindLot(Zone& zone, Id id) { return GetOpenLots(zone).contains(id) ? &zone.records.lots[id] : nullptr; }

void ListLots(Player& player, int page, const std::function<bool(Id, const Lot&)>& fits) {
  const auto nameOf = [&](Id charId) {
    const CHARACTER_INFO* info = player.zone.accounts.FindChar(charId);
    return info ? info->name : "";
  };
  std::vector<Id> found;
  for (const auto& [id, lot] : GetOpenLots(player.zone)) {
    if (fits(id, lot)) found.push_back(id);
  }
  const int all = static_cast<int>(found.size()), first = std::clamp((page - 1) * kLotsPerPage, 0, all);
  const int count = std::min(all - first, kLotsPerPage);
  PacketBuilder list(0x0252);
  list.U32(std::max((all + kLotsPerPage - 1) / kLotsPerPage, 1)).U32(count);
  for (const Id id : std::span(found).subspan(first, count)) {
    const Lot& lot = player.zone.records.lots[id];
    list.U32(id).Text(lot.seller ? nameOf(lot.seller) : player.Read({"창고지기", "Storekeeper"}), 24);
    PutMarks(list.U16(lot.item.id).U32(Describe(lot.item).kind).U16(lot.item.count), lot.item);
    list.U32(lot.price).U32(lot.instantPrice).Text(nameOf(lot.bidder), 24).U32(lot.endTime);
  }
  player.Send(list);
}

void Search(Player& player, ByteReader packet) {
  enum { kAll, kWeapons, kArmours, kOthers, kByName, kByNumber };
  const int kind = packet.U16();
  const Id number = packet.U32();
  const std::string text = LowerAscii(packet.Text(24));
  ListLots(player, packet.U16(), [&](Id id, const Lot& lot) {
    const goods::Item& item = Describe(lot.item);
    if (kind == kByNumber) return id == number;
    if (kind == kByName) return LowerAscii(player.Read({item.korean.name, item.english.name})).find(text) != text.npos;
    return kind == kAll || kind == (item.kind == goods::kWeapon   ? kWeapons
                                    : item.kind == goods::kArmour ? kArmours
                                                                  : kOthers);
  });
}

void ListOwn(Player& player, ByteReader packet) {
  const bool areBids = packet.U16() != 0;
  ListLots(player, 1, [&](Id, const Lot& lot) { return (areBids ? lot.bidder : lot.seller) == player.info.charId; });
}

// What lies on the form stays in the bag until it is listed; only the client shows it no more.
void ClearForm(Player& player) {
  if (std::exchange(player.auctionedIndex, 0)) SendInventory(player);
}

void ChooseItem(Player& player, ByteReader packet) {
  const int index = packet.U16();
  ClearForm(player);
  if (FindLoose(player, index)) player.auctionedIndex = index;
  player.Send(PacketBuilder(0x0256).U16(index).U8(player.auctionedIndex == 0));
}

void Register(Player& player, ByteReader packet) {
  const int price = packet.I32(), instantPrice = packet.I32(), hours = packet.U16();
  std::map<Id, Lot>& lots = GetOpenLots(player.zone);
  const auto isOwn = [&](const auto& entry) { return entry.second.seller == player.info.charId; };
  if (std::ranges::count_if(lots, isOwn) >= kLotsPerSeller) return SendVerdict(player, kTooManyLots);
  if (!FindLoose(player, player.auctionedIndex) || price <= 0 || instantPrice < price || instantPrice > kMostMoney ||
      hours == 0) {
    return SendVerdict(player, kNotListed);
  }
  lots[++player.zone.records.lastNumber] = {Take(player.own.items, std::exchange(player.auctionedIndex, 0), 1),
                                            player.info.charId,
                                            0,
                                            price,
                                            instantPrice,
                                            GetUnixTime() + hours * kHour};
  SendWeight(player);
  SendVerdict(player, kListed);
}

void Bid(Player& player, ByteReader packet) {
  const Id id = packet.U32();
  Lot* lot = FindLot(player.zone, id);
  if (!lot || lot->seller == player.info.charId || player.IsBusy()) return SendVerdict(player, kBidRefused);
  const int sum = std::min(packet.I32(), lot->instantPrice);
  if (sum < lot->price + (lot->bidder != 0)) return SendVerdict(player, kBidRefused);
  if (!Pay(player, sum)) return SendVerdict(player, kBidTooDear);
  PostFromAuction(player.zone, lot->bidder, {}, lot->price);
  lot->bidder = player.info.charId;
  lot->price = sum;
  if (sum == lot->instantPrice) Settle(player.zone, id);
  SendVerdict(player, kBidTaken);
}

void Withdraw(Player& player, ByteReader packet) {
  const Id id = packet.U32();
  const Lot* lot = FindLot(player.zone, id);
  if (!lot || lot->seller != player.info.charId) return;
  SendVerdict(player, lot->bidder ? kHasBidder : kWithdrawn);
  if (!lot->bidder) Settle(player.zone, id);
}

void EndEarly(Player& player, ByteReader packet) {
  const Id id = packet.U32();
  const Lot* lot = FindLot(player.zone, id);
  const int result = !lot ? 2 : lot->seller != player.info.charId || !lot->bidder;
  if (result == 0) Settle(player.zone, id);
  player.Send(PacketBuilder(0x025D).U32(result));
}

constexpr Request kAuctionRequests[] = {{PACKET_CZ_AUCTION_SEARCH, Search},
                                        {PACKET_CZ_AUCTION_OWN, ListOwn},
                                        {PACKET_CZ_AUCTION_ITEM, ChooseItem},
                                        {PACKET_CZ_AUCTION_REGISTER, Register},
                                        {PACKET_CZ_AUCTION_BID, Bid},
                                        {PACKET_CZ_AUCTION_WITHDRAW, Withdraw},
                                        {PACKET_CZ_AUCTION_END, EndEarly},
                                        {PACKET_CZ_AUCTION_RESET, [](Player& player, ByteReader) { ClearForm(player); }}};

}  // namespace

Requests GetAuctionRequests() { return kAuctionRequests; }

void SettleAuction(Zone& zone) {
  for (const auto& [id, lot] : std::map(zone.records.lots)) {
    if (lot.endTime <= GetUnixTime()) Settle(zone, id);
  }
}

// The storekeeper sees to it that there is something to bid on.
void OpenAuction(Player& player) {
  std::map<Id, Lot>& lots = GetOpenLots(player.zone);
  if (std::ranges::none_of(lots, [](const auto& entry) { return entry.second.seller == 0; })) {
    for (const int id :
         {goods::kHatchet, goods::kElmStaff, goods::kCape, goods::kBoots, goods::kOwletCard, goods::kOldCoin}) {
      const int price = Describe({id}).price;
      lots[++player.zone.records.lastNumber] = {{id}, 0, 0, price / 2, price, GetUnixTime() + 12 * kHour};
    }
  }
  player.Send(PacketBuilder(0x025F).U32(0));
}

}  // namespace zone
