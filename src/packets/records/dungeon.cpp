// The dungeon that is reserved for the player's party.
#include <utility>

#include "data/client_context.h"
#include "net/connection.h"
#include "packets/open_window.h"
#include "packets/result_lines.h"
#include "packets/routes.h"

namespace {

enum DungeonState { kDungeonQueued, kDungeonEmpty, kDungeonEntered };
constexpr std::size_t kDungeonName = 61;

void ShowDungeonQueue() {
  CClientContext::GetInstance().m_memorialDungeon.state = kDungeonQueued;
  OpenAndTell(kWndMemorialDun, UM_REFRESH);
}

void OnDungeonReserved(CGameMode&, Packet packet) {
  CClientContext::MemorialDungeon& dungeon = CClientContext::GetInstance().m_memorialDungeon;
  dungeon.name = packet.Text(2, kDungeonName);
  dungeon.waitingNumber = packet.I16(63);
  ShowDungeonQueue();
}

void OnDungeonQueue(CGameMode&, Packet packet) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  CClientContext::GetInstance().m_memorialDungeon.waitingNumber = packet.I16(2);
  if (!windows.MakeWindow(kWndMemorialDun)) return;
  if (packet.I16(2) >= 0) return ShowDungeonQueue();
  windows.DeleteWindow(kWndMemorialDun);
  Chat(GetMsgString(kTextDungeonBookingCancelled), kChatPaleYellow);
}

// An empty dungeon has a time by which somebody must come. True when the window has something to show.
bool SetDungeonDeadline(std::uint32_t time) {
  CClientContext::MemorialDungeon& dungeon = CClientContext::GetInstance().m_memorialDungeon;
  dungeon.secondTime = time;
  const int before = std::exchange(dungeon.state, time != 0 ? kDungeonEmpty : kDungeonEntered);
  return before != dungeon.state || time != 0 || dungeon.isWndShown;
}

void OnDungeonReady(CGameMode&, Packet packet) {
  CClientContext::MemorialDungeon& dungeon = CClientContext::GetInstance().m_memorialDungeon;
  dungeon.name = packet.Text(2, kDungeonName);
  dungeon.firstTime = packet.U32(63);
  if (SetDungeonDeadline(packet.U32(67))) OpenAndTell(kWndMemorialDun, UM_REFRESH);
}

void OnDungeonNews(CGameMode&, Packet packet) {
  constexpr ResultLine kEndings[] = {{1, kTextDungeonTimeOver, kChatPaleYellow},
                                     {2, kTextDungeonNotEntered, kChatPaleYellow},
                                     {3, kTextDungeonRemoved, kChatPaleYellow}};
  const bool isShown = SetDungeonDeadline(packet.U32(6));
  if (const int ending = packet.I32(2); ending != 0) {
    UIWindowMgr::GetInstance().DeleteWindow(kWndMemorialDun);
    ShowResult(kEndings, ending);
  } else if (isShown) {
    OpenAndTell(kWndMemorialDun, UM_REFRESH);
  }
}

void OnDungeonFault(CGameMode& mode, Packet) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (!windows.GetWindow(kWndMemorialDun)) return;
  windows.DeleteWindow(kWndMemorialDun);
  CQrvConnection::GetInstance().Disconnect();
  if (LastNoticeBox(GetMsgString(kTextDungeonSystemError)) != kAnswerStay) mode.SendMsg(MM_RETURN_TO_LOGIN);
}

constexpr Route kDungeonRoutes[] = {
    {0x02CB, OnDungeonReserved}, {0x02CC, OnDungeonQueue}, {0x02CD, OnDungeonReady},
    {0x02CE, OnDungeonNews},     {0x02D5, OnDungeonFault},
};

}  // namespace

Routes GetDungeonRoutes() { return kDungeonRoutes; }
