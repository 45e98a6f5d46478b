// Takes the zone server's packets, or a replay's, and hands each to its handler.
#include <array>
#include <unordered_map>
#include <utility>

#include "app/home_text.h"
#include "app/playback.h"
#include "app/site_config.h"
#include "base/chat_colors.h"
#include "base/clock.h"
#include "base/log.h"
#include "base/text.h"
#include "data/client_context.h"
#include "net/connection.h"
#include "packets/routes.h"
#include "replay/replay_mgr.h"
#include "ui/signs/balloon_text.h"
#include "ui/window_mgr.h"

namespace {

constexpr Routes (*kThemes[])() = {
    GetSmallRoutes,     GetAppearanceRoutes,  GetMovementRoutes,     GetGroundRoutes,      GetCompanionRoutes,
    GetMapChangeRoutes, GetMapPropertyRoutes, GetRefusalRoutes,      GetCompassRoutes,     GetPlayerStatusRoutes,
    GetInventoryRoutes, GetEquipmentRoutes,   GetNpcRoutes,          GetExchangeRoutes,    GetStorageRoutes,
    GetStallRoutes,     GetCraftingRoutes,    GetMailRoutes,         GetActorLookRoutes,   GetActorActionRoutes,
    GetSkillRoutes,     GetSkillShowRoutes,   GetStatusChangeRoutes, GetActorEffectRoutes, GetChatRoutes,
    GetChatRoomRoutes,  GetPartyRoutes,       GetFriendRoutes,       GetGuildRoutes,       GetQuestRoutes,
    GetRankingRoutes,   GetNoticeRoutes,      GetSettingRoutes,      GetListRoutes,        GetReplayRoutes,
    GetShopRoutes,      GetAdvertRoutes,      GetGuildListRoutes,    GetPetRoutes,         GetBalloonRoutes,
    GetBillingRoutes,   GetCueRoutes,         GetSkillListRoutes,    GetDungeonRoutes,
};

// Some packets only ask for a sign of life, each for another. The operator knows the pairs.
struct RouteTable {
  RouteTable() {
    for (const Route& route : GatherRoutes()) handlers.emplace(route.id, route.handle);
    const std::vector<std::uint32_t> pairs = SiteConfig::GetInstance().GetNumbers("answer_pairs");
    for (std::size_t i = 0; i + 1 < pairs.size(); i += 2) answers.emplace(pairs[i], pairs[i + 1]);
  }

  std::unordered_map<int, decltype(Route::handle)> handlers;
  std::unordered_map<int, std::uint16_t> answers;
};

}  // namespace

std::vector<Route> GatherRoutes() {
  std::vector<Route> routes;
  for (const auto getRoutes : kThemes) {
    for (const Route& route : getRoutes()) routes.push_back(route);
  }
  return routes;
}

void CGameMode::DispatchPacket(Packet packet) {
  static const RouteTable table;
  CQrvConnection& connection = CQrvConnection::GetInstance();
  const int id = packet.Id();
  if (id == CReplayMgr::kEventRecord && !g_isReplayPlayback) return;  // it would let a server work the windows
  if (const auto route = table.handlers.find(id); route != table.handlers.end()) {
    if (static_cast<int>(packet.Size()) < CQrvConnection::GetPacketSize(id)) return;
    bool& isServersTurn = UIWindowMgr::GetInstance().m_isServersTurn;
    const bool before = std::exchange(isServersTurn, true);
    route->second(*this, packet);
    isServersTurn = before;
  } else if (const auto answer = table.answers.find(id); answer != table.answers.end()) {
    std::uint16_t answerId = answer->second;
    connection.SendPacket(sizeof answerId, &answerId);
  } else {
    LogOnce(FormatToString("unknown packet 0x%04X: what came with it is dropped", id));
    connection.ResetQueues();
  }
}

// A handler may open a box, under which this runs again: each call has its own packet. A mode that is over leaves the
// rest to the next one.
void CGameMode::ProcessPackets() {
  constexpr std::uint32_t kZonePatience = 15000;
  if (!m_loopCond) return;
  CQrvConnection& connection = CQrvConnection::GetInstance();
  CReplayMgr& replay = CReplayMgr::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (!g_isReplayPlayback) {
    ShowPlayTime();
    if (m_hasPacketBacklog) {
      connection.OnSend();
    } else if (!connection.Poll()) {
      m_zoneChangeTime.reset();
      SendMsg(MM_CONNECTION_LOST);
    }
    if (m_zoneChangeTime && ElapsedMs(*m_zoneChangeTime) > kZonePatience) GiveUpZoneChange();
  }
  const int state = replay.GetState();
  if (state == CReplayMgr::kPlaying) {
    windows.Tell(kWndReplayControl, UM_REFRESH);
  } else if (state == CReplayMgr::kRecording) {
    replay.WriteFileHeader(CReplayMgr::kRunningHeader);
    windows.Tell(kWndReplayRECControl, UM_RECORDTICK);
  }
  if (g_isReplayPlayback) {
    for (Bytes record; m_loopCond && replay.ReadNextRecord(record);) DispatchPacket(Packet(record));
  } else {
    ReceivePackets(state == CReplayMgr::kRecording);
  }
  replay.ApplySeek();
}

// When the handlers have held a frame up for long, the rest waits for the next, and nothing more is fetched meanwhile.
void CGameMode::ReceivePackets(bool isRecorded) {
  constexpr std::uint32_t kLongestHalt = 200;
  const std::uint32_t start = NowMs();
  std::array<std::uint8_t, CQrvConnection::kMaxPacket> buffer;
  std::uint16_t length = 0;
  m_hasPacketBacklog = false;
  while (m_loopCond && !m_hasPacketBacklog && CQrvConnection::GetInstance().RecvPacket(buffer.data(), &length)) {
    const ByteSpan bytes(buffer.data(), length);
    if (isRecorded) CReplayMgr::GetInstance().AppendReplayRecord(bytes, CReplayMgr::kStamped);
    DispatchPacket(Packet(bytes));
    m_hasPacketBacklog = ElapsedMs(start) > kLongestHalt;
  }
}

void CGameMode::ShowPlayTime() {
  constexpr std::uint32_t kHour = 3600000;
  static std::uint32_t announced = 0;
  const std::uint32_t hours = ElapsedMs(CClientContext::GetInstance().m_loginTime) / kHour;
  if (std::exchange(announced, hours) == hours || hours == 0) return;
  m_noticeTime = NowMs();
  UITransBalloonText& notice = OpenNotice(m_noticeBalloon);
  notice.SetText(FormatToString(HomeText("%d 시간이 경과했습니다.", "Hours played: %d."), hours), 72);
  notice.AddLine(HomeText("과도한 게임이용은 정상적인 일상생활에 지장을 줄 수 있습니다.",
                          "Playing for too long can get in the way of daily life."));
  CenterNotice(notice, 51);
  notice.m_textColor = ColorRef(kChatAmber);
  notice.m_shadowColor = ColorRef();
}
