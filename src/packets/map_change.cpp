// The server moves the player: within the map, to another one, or to another zone's server.
#include <string>

#include "actors/pc/player.h"
#include "app/messages.h"
#include "app/playback.h"
#include "base/clock.h"
#include "base/text.h"
#include "data/client_context.h"
#include "game/map_looks.h"
#include "game/notices.h"
#include "login/login_records.h"
#include "login/zone_entry.h"
#include "net/connection.h"
#include "net/packed_pos.h"
#include "packets/routes.h"
#include "replay/replay_mgr.h"
#include "ui/control_id.h"
#include "ui/dialogs/wait_wnd.h"
#include "ui/window_mgr.h"

namespace {

// Files are named after it, so one that leads out of their folder counts as none.
std::string ReadDestinationMap(Packet packet) {
  const std::string name = CutEnding(packet.Text(2, 16));
  const bool isPath = name.find_first_of("\\/:") != name.npos || name.find("..") != name.npos;
  return isPath ? std::string() : name;
}

void TakeEntryCell(Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_cellX = packet.I16(18);
  context.m_cellY = packet.I16(20);
}

// Until the new map stands.
void SuspendReplay() {
  CReplayMgr& replay = CReplayMgr::GetInstance();
  if (replay.GetState() == CReplayMgr::kRecording) {
    replay.SetState(CReplayMgr::kRecordingMapChange);
    UIWindowMgr::GetInstance().Tell(kWndReplayRECControl, UM_STOREPOS);
    UIWindowMgr::GetInstance().DeleteWindow(kWndReplayRECControl);
  } else if (replay.GetState() == CReplayMgr::kPlaying) {
    replay.SetState(CReplayMgr::kPlayingMapChange);
  }
}

// What is open would speak to the next server, about things and people of this one. Nobody hears it cancel: the
// connection is closed.
void LeaveWindowsBehind(CGameMode& mode) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  mode.SendMsg(MM_END_ITEM_DRAG);
  windows.Tell(kWndReplayRECControl, UM_STOREPOS);
  windows.m_modalResult = kBtnCancel;
  windows.RemoveAllWindowsExceptChat();
}

// A box that waits for an answer is cancelled.
void ShowMapWait(int message) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (auto* wait = dynamic_cast<UIWaitWnd*>(windows.MakeWindow(kWndWait))) wait->SetText(GetMsgString(message));
  windows.m_modalResult = kBtnCancel;
}

void LoadCurrentMap() {
  CModeController::GetInstance().ChangeMode(kGameMode, CClientContext::GetInstance().m_mapName + ".rsw");
}

constexpr Route kMapChangeRoutes[] = {
    {0x0073, ModeHandler<&CGameMode::OnMapEntered>},
    {0x0091, ModeHandler<&CGameMode::OnMapChange>},
    {0x0092, ModeHandler<&CGameMode::OnZoneChange>},
    {0x02EB, ModeHandler<&CGameMode::OnMapEntered>},
};

}  // namespace

void CGameMode::OnMapEntered(Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  const CellPos cell = DecodeCellPos(packet.ReadAt(6));
  SuspendReplay();
  context.SetServerTime(packet.U32(2));
  context.SetPlayerPosition(cell.x, cell.y, cell.dir);
  if (packet.Id() == 0x02EB) context.m_balloonStyle = packet.U8(11);
  m_zoneChangeTime.reset();
  LoadCurrentMap();
  CQrvConnection::GetInstance().SetHold(false);
}

void CGameMode::OnMapChange(Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  const std::string name = ReadDestinationMap(packet);
  TakeEntryCell(packet);
  SuspendReplay();
  if (name != context.m_mapName) {
    context.m_mapName = name;
    LoadCurrentMap();
    ShowMapWait(kTextPleaseWait);
    context.ResetMapEnterState();
  } else {
    RestartWorld();
    ResetForMap();
    FadeOut(false);
  }
}

void CGameMode::OnZoneChange(Packet packet) {
  constexpr std::uint32_t kHandOverTime = 1000;  // the new server hears of the character first
  CClientContext& context = CClientContext::GetInstance();
  CQrvConnection& connection = CQrvConnection::GetInstance();
  m_actorNames.clear();
  m_charNames.clear();
  context.ResetMapEnterState();
  context.ClearInvenAndEquip();
  context.m_mapName = ReadDestinationMap(packet);
  TakeEntryCell(packet);
  g_zoneServer = {FormatToString("%d.%d.%d.%d", packet.U8(22), packet.U8(23), packet.U8(24), packet.U8(25)),
                  packet.U16(26)};
  connection.Disconnect();
  m_warpPending = 1;
  m_warpPendingTime = NowMs();
  GetPlayer().SendMsg(nullptr, AM_STAND);
  if (!g_isReplayPlayback) {
    LeaveWindowsBehind(*this);
    m_zoneChangeTime = NowMs();
    if (!connection.Connect(g_zoneServer)) return GiveUpZoneChange();
    connection.SetHoldUntil(NowMs() + kHandOverTime);
    RequestZoneEntry();
  }
  ShowMapWait(kTextConnecting);
}

// The new server can't be reached or stays silent, or the player has had enough.
void CGameMode::GiveUpZoneChange() {
  if (!m_zoneChangeTime) return;
  m_zoneChangeTime.reset();
  CQrvConnection::GetInstance().Disconnect();
  if (LastNoticeBox(GetMsgString(kTextConnectFailed)) != kAnswerStay) SendMsg(MM_RETURN_TO_LOGIN);
}

Routes GetMapChangeRoutes() { return kMapChangeRoutes; }
