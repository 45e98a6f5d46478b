#include "quest/entry_queue_mgr.h"

#include <algorithm>
#include <span>

#include "app/messages.h"
#include "data/client_context.h"
#include "data/tables/entry_queue_info.h"
#include "game/notices.h"
#include "net/packet.h"
#include "net/packet_builder.h"
#include "res/wave.h"
#include "ui/window_mgr.h"
#include "windows/quests/entry_queue_stand_by_wnd.h"

namespace {

constexpr std::uint32_t kBattleNewsColor = 0x4763FF;
constexpr int kGranted = 1;

struct QueueResult {
  int result, message;
};
constexpr QueueResult kApplyResults[] = {{2, 2100}, {3, 2101}, {4, 2102}, {5, 2103},  {6, 2104},
                                         {7, 2105}, {8, 2106}, {9, 2108}, {10, 2107}, {15, 2109}};
constexpr QueueResult kCancelResults[] = {{1, 2110}, {3, 2111}, {11, 2112}, {14, 2113}};
constexpr QueueResult kRequestResults[] = {{3, 2111}, {11, 2112}};

void ShowQueueResult(std::span<const QueueResult> rows, int result) {
  for (const QueueResult& row : rows) {
    if (row.result == result) NoticeBox(GetMsgString(row.message));
  }
}

// Under a box a window closes later, and DeleteWindow doesn't tell whether there was one.
bool CloseIfOpen(WindowId id) {
  const bool isOpen = UIWindowMgr::GetInstance().GetWindow(id);
  UIWindowMgr::GetInstance().DeleteWindow(id);
  return isOpen;
}

}  // namespace

CEntryQueueMgr::~CEntryQueueMgr() { GetEntryQueues().clear(); }

// The script answers with a call of AddEntryQueue for each battle.
void CEntryQueueMgr::LoadList() {
  if (CLuaHost* scripts = CClientContext::GetInstance().m_luaHost) scripts->CallFunc("ReadEntryQueueList", "");
}

// The player may have applied before he logged in, or his leader has done it for him; and he may look at another battle
// while he waits. Packets have room for the beginning of a long name.
void CEntryQueueMgr::FindCurrent(std::string_view name) {
  const auto isMeant = [name = name.substr(0, kNameField - 1)](const auto& entry) {
    return std::string_view(entry.second.m_name).substr(0, kNameField - 1) == name;
  };
  const auto battle = std::ranges::find_if(GetEntryQueues(), isMeant);
  if (battle != GetEntryQueues().end()) m_current = &battle->second;
}

void CEntryQueueMgr::Tell(int message, std::uint32_t color) const {
  Chat(FormatToString("[%s]%s", m_current ? m_current->m_displayName : "", GetMsgString(message)), color);
}

// ---- Requests ----

void CEntryQueueMgr::RequestApply(Applicant kind, std::string_view name) {
  PacketBuilder(PACKET_CZ_ENTRY_QUEUE_APPLY).U16(kind).Text(name, kNameField).Send();
}

void CEntryQueueMgr::SendQueueRequest(std::string_view name, std::uint8_t value) {
  PacketBuilder(PACKET_CZ_ENTRY_QUEUE_REQUEST).U8(value).Text(name, kNameField).Send();
}

void CEntryQueueMgr::RequestCancel() {
  if (!m_current) return;
  FindCurrent(m_name1);
  PacketBuilder(PACKET_CZ_ENTRY_QUEUE_CANCEL).Text(m_current->m_name, kNameField).Send();
}

void CEntryQueueMgr::RequestStatus() {
  if (!m_current) return;
  FindCurrent(m_name1);
  PacketBuilder(PACKET_CZ_ENTRY_QUEUE_STATUS).Text(m_current->m_name, kNameField).Send();
}

void CEntryQueueMgr::AnswerEntry(Answer answer) {
  if (answer == kRefuse) m_applied = false;
  FindCurrent(m_name1);
  if (!m_current) return;
  PacketBuilder(PACKET_CZ_ENTRY_QUEUE_ANSWER)
      .U8(answer)
      .Text(m_current->m_name, kNameField)
      .Text(m_name2, kNameField)
      .Send();
}

// ---- The server's word ----

void CEntryQueueMgr::OnApplyResult(Packet packet) {
  constexpr int kApplied = 2099;
  if (packet.U8(2) != kGranted) return ShowQueueResult(kApplyResults, packet.U8(2));
  if (!CloseIfOpen(kWndEntryQueueStandBy)) UIWindowMgr::GetInstance().MakeWindow(kWndEntryQueueStandBy);
  m_name1 = packet.Text(3, kNameField);
  FindCurrent(m_name1);
  PlayWave("se_btg_request.wav");
  Tell(kApplied, kBattleNewsColor);
  m_applied = true;
}

void CEntryQueueMgr::OnQueuePosition(Packet packet) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  m_name1 = packet.Text(2, kNameField);
  m_applied = true;
  auto* standBy = static_cast<UIEntryQueueStandByWnd*>(windows.MakeWindow(kWndEntryQueueStandBy));
  FindCurrent(m_name1);
  if (standBy && m_current)
    standBy->SetInfo(m_name1, m_current->m_teamSize + m_current->m_otherTeamSize, packet.I32(26));
  windows.DeleteWindow(kWndEntryQueue);
}

// The box comes last: the server may speak of another battle while it waits.
void CEntryQueueMgr::OnCancelResult(Packet packet) {
  constexpr int kWithdrawn = 2114;
  Tell(kWithdrawn, kChatRed);
  OnReset();
  ShowQueueResult(kCancelResults, packet.U8(2));
}

void CEntryQueueMgr::OnRequestResult(Packet packet) {
  constexpr int kNotInQueue = 11;
  if (packet.U8(2) == kNotInQueue) OnReset();
  ShowQueueResult(kRequestResults, packet.U8(2));
}

void CEntryQueueMgr::OnEntryCall(Packet packet) {
  constexpr int kWillYouEnter = 2115;
  m_name1 = packet.Text(2, kNameField);
  m_name2 = packet.Text(26, kNameField);
  if (CloseIfOpen(kWndEntryQueueRequest)) return;
  FindCurrent(m_name1);
  UIWindowMgr::GetInstance().MakeWindow(kWndEntryQueueRequest);
  PlayWave("se_btg_ready.wav");
  Tell(kWillYouEnter, kBattleNewsColor);
}

void CEntryQueueMgr::OnAnswerResult(Packet packet) {
  if (packet.U8(2) == kGranted) PlayWave("se_btg_forward.wav");
}

void CEntryQueueMgr::OnReset(Packet /*packet*/) {
  m_current = nullptr;
  m_applied = false;
  UIWindowMgr::GetInstance().DeleteWindow(kWndEntryQueueStandBy);  // its buttons would speak of no battle
}
