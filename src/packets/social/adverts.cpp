// Players who look for a party.
#include <string>
#include <vector>

#include "app/messages.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "data/context/tell_window.h"
#include "data/party_booking_list.h"
#include "game/notices.h"
#include "packets/routes.h"
#include "ui/window_mgr.h"

namespace {

BookingEntry::Jobs ReadAdvertJobs(ByteReader reader) {
  BookingEntry::Jobs jobs;
  for (std::int16_t& job : jobs) job = reader.I16();
  return jobs;
}

BookingEntry ReadAdvert(Packet record) {
  return {record.U32(0), record.Text(4, 24), record.I32(28), ReadAdvertJobs(record.ReadAt(36))};
}

void OnAdvertTaken(CGameMode&, Packet packet) {
  constexpr int kTooSoon = 2;
  if (const int result = packet.I16(2); result != 0) {
    NoticeBox(GetMsgString(result == kTooSoon ? kTextAdvertIsWaiting : kTextPartyNotAdvertised));
    return;
  }
  CPartyBookingList& list = CPartyBookingList::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  list.m_requestTime = NowMs();
  list.TakeWantedJobs(list.m_tickedJobs);
  windows.MakeWindow(kWndSeekParty);
  RedrawWindow(kWndSeekParty);
  windows.DeleteWindow(kWndSeekPartyMB);
}

void OnAdvertWithdrawn(CGameMode&, Packet packet) {
  constexpr int kFailed = 2, kUnknown = 3;
  const int result = packet.U16(2);
  if (result == kFailed || result == kUnknown)
    NoticeBox(GetMsgString(result == kFailed ? kTextAdvertNotDeleted : kTextNoSuchAdvert));
  if (result < kFailed || result == kUnknown) UIWindowMgr::GetInstance().DeleteWindow(kWndSeekParty);
}

void OnAdvertList(CGameMode&, Packet packet) {
  constexpr std::size_t kHeader = 5;
  CPartyBookingList& list = CPartyBookingList::GetInstance();
  list.m_hasResult = 1;
  if (!UIWindowMgr::GetInstance().GetWindow(kWndSeekPartyList)) return;
  if (packet.Size() == kHeader) {
    NoticeBox(GetMsgString(kTextNothingFound));
    list.m_page = 0;
  } else {
    std::vector<BookingEntry> entries;
    for (const Packet record : packet.Records(kHeader, 48)) entries.push_back(ReadAdvert(record));
    list.SetBookingEntries(entries, packet.U8(4));
  }
  RedrawWindow(kWndSeekPartyList);
}

void OnAdvertAdded(CGameMode&, Packet packet) {
  CPartyBookingList::GetInstance().AddBookingEntry(ReadAdvert(packet.Slice(2)));
  RedrawWindow(kWndSeekPartyList);
}

void OnAdvertChanged(CGameMode&, Packet packet) {
  CPartyBookingList::GetInstance().ChangeBookingEntry(packet.U32(2), ReadAdvertJobs(packet.ReadAt(6)));
  RedrawWindow(kWndSeekPartyList);
}

void OnAdvertRemoved(CGameMode&, Packet packet) {
  CPartyBookingList::GetInstance().RemoveBookingEntry(packet.U32(2));
  RedrawWindow(kWndSeekPartyList);
}

void OnPartySought(CGameMode& mode, Packet packet) {
  const CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const std::string text =
      FormatMsg(kTextLooksForParty, packet.Text(2, 24), packet.I32(30), context.GetJobName(packet.I32(26)));
  if (windows.GetWindow(kWndChatRoom)) {
    windows.SendMsg(kChatRoomLine, ToMsgArg(text.c_str()), kRoomWordsColor);
  } else if (!context.m_isNoTalkMsgOn && !context.m_isNoTalkMsg2On) {
    Chat(text, kChatCyan, kChatPublic);
  }
  if (context.m_chatSaveOn) mode.AppendChatLog(text);
}

constexpr Route kAdvertRoutes[] = {
    {0x0803, OnAdvertTaken},   {0x0807, OnAdvertWithdrawn}, {0x0805, OnAdvertList},  {0x0809, OnAdvertAdded},
    {0x080A, OnAdvertChanged}, {0x080B, OnAdvertRemoved},   {0x07DD, OnPartySought},
};

}  // namespace

Routes GetAdvertRoutes() { return kAdvertRoutes; }
