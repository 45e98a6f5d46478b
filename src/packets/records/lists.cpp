// What the server lists for a window: mail, auctions, the stalls that have an item, piles that could be one.
#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "base/code_page.h"
#include "data/client_context.h"
#include "net/packet_builder.h"
#include "packets/item_layouts.h"
#include "packets/open_window.h"
#include "packets/result_lines.h"
#include "packets/routes.h"

namespace {

// No more than are there, whatever the count says.
std::vector<Packet> TakeRecords(Packet packet, int count, std::size_t offset, std::size_t size) {
  return packet.Slice(offset, std::max(count, 0) * size).Records(0, size);
}

// ---- Mail ----

void ShowMailList() { UIWindowMgr::GetInstance().Tell(kWndMailList, UM_REFRESH); }

void OnMailList(CGameMode&, Packet packet) {
  constexpr std::size_t kHeader = 8;
  std::vector<MailRecord>& mails = CClientContext::GetInstance().m_mailList;
  mails.clear();
  if (packet.I32(4) != 0 && (packet.Size() == kHeader || !UIWindowMgr::GetInstance().GetWindow(kWndMailList))) return;
  for (const Packet mail : TakeRecords(packet, packet.I32(4), kHeader, 73)) {
    mails.push_back({mail.U32(0), mail.Text(4, 40), mail.Text(45, 24), mail.U8(44), mail.U32(69)});
  }
  ShowMailList();
}

void OnMailContents(CGameMode&, Packet packet) {
  constexpr std::size_t kLongestText = 599;
  CClientContext& context = CClientContext::GetInstance();
  const std::string title = packet.Text(8, 40), text(CutText(packet.Lines(99), kLongestText));
  context.m_mail = {.id = packet.U32(4),
                    .title = title.empty() ? "     " : title,
                    .sender = packet.Text(48, 24),
                    .text = text,
                    .deleteTime = packet.U32(72),
                    .money = packet.U32(76),
                    .item = item_layout::kMailed.Read(packet)};
  OpenAndTell(kWndMailView, UM_REFRESH, std::ssize(text), ToMsgArg(text.c_str()));
  const auto listed = std::ranges::find(context.m_mailList, packet.U32(4), &MailRecord::id);
  if (listed != context.m_mailList.end()) listed->isRead = 1;
  ShowMailList();
}

void OnMailDeleted(CGameMode&, Packet packet) {
  if (packet.I16(6) != 0) return Chat(GetMsgString(kTextLetterNotDeleted), kChatRed);
  Chat(GetMsgString(kTextLetterDeleted), kChatWhite);
  UIWindowMgr::GetInstance().DeleteWindow(kWndMailView);
  std::erase_if(CClientContext::GetInstance().m_mailList,
                [&](const MailRecord& mail) { return mail.id == packet.U32(2); });
  ShowMailList();
}

// ---- Auctions ----

constexpr int kServerHasAnswered = 1;  // the first value of UM_REFRESH, for auctions and stalls

void OnAuctionList(CGameMode&, Packet packet) {
  constexpr std::size_t kHeader = 12;
  std::vector<AuctionRecord>& lots = CClientContext::GetInstance().m_auctionList;
  lots.clear();
  if (packet.I32(8) != 0 && packet.Size() == kHeader) return;
  for (const Packet lot : TakeRecords(packet, packet.I32(8), kHeader, item_layout::kAuctioned.size)) {
    lots.push_back({lot.U32(0), lot.Text(4, 24), lot.Text(55, 24), item_layout::kAuctioned.Read(lot), lot.U32(47),
                    lot.U32(51), lot.U32(79)});
  }
  UIWindowMgr::GetInstance().Tell(kWndAuction, UM_REFRESH, kServerHasAnswered, packet.U32(4));
}

// ---- The search among stalls ----

void TellStallSearch(int news) {
  UIWindowMgr::GetInstance().Tell(kWndSerachStoreInfo, UM_REFRESH, kServerHasAnswered, news);
}

void OnStallSearchOpened(CGameMode&, Packet packet) {
  CClientContext::GetInstance().m_storeSearch.terms = {packet.U16(2), packet.U8(4)};
  UIWindowMgr::GetInstance().MakeWindow(kWndSerachStoreInfo);
}

void OnStallsFound(CGameMode&, Packet packet) {
  CClientContext::StoreSearch& search = CClientContext::GetInstance().m_storeSearch;
  if (packet.U8(4) != 0) {
    TellStallSearch(search.kNewSearch);
    search.results.clear();
  }
  search.hasMore = packet.U8(5);
  search.searchesLeft = packet.U8(6);
  for (const Packet found : packet.Records(7, item_layout::kFoundInStall.size)) {
    search.results.push_back({found.U32(0), found.U32(4), found.Text(8, 80), item_layout::kFoundInStall.Read(found)});
    search.results.back().item.m_isIdentified = 1;
  }
  TellStallSearch(search.kMoreRows);
}

void OnStallSearchRefused(CGameMode&, Packet packet) { TellStallSearch(packet.U8(2)); }

// ---- Merging piles ----

void OnMergeablePiles(CGameMode&, Packet packet) {
  std::vector<std::uint16_t> indexes;
  for (const Packet index : packet.Records(4, 2)) indexes.push_back(index.U16(0));
  if (indexes.empty()) {
    PacketBuilder(PACKET_CZ_MERGE_CANCEL).Send();
  } else {
    OpenAndTell(kWndMergeItem, UM_SETINFO, ToMsgArg(indexes.data()), std::ssize(indexes));
  }
}

void OnPilesMerged(CGameMode&, Packet packet) {
  constexpr int kMerged = 0;
  constexpr ResultLine kLines[] = {
      {kMerged, kTextItemsMerged, kChatPaleYellow}, {1, kTextItemsNotMerged}, {2, kTextCantBeMerged}};
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  ShowResult(kLines, packet.U8(6));
  if (packet.U8(6) == kMerged) windows.Tell(kWndMergeItem, UM_REFRESH, packet.U16(2), packet.U16(4));
  windows.DeleteWindow(kWndMergeItem);
}

constexpr Route kListRoutes[] = {
    {0x0240, OnMailList},           {0x0242, OnMailContents},      {0x0257, OnMailDeleted},
    {0x0252, OnAuctionList},        {0x083A, OnStallSearchOpened}, {0x0836, OnStallsFound},
    {0x0837, OnStallSearchRefused}, {0x096D, OnMergeablePiles},    {0x096F, OnPilesMerged},
};

}  // namespace

Routes GetListRoutes() { return kListRoutes; }
