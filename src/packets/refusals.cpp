// The server ends the connection, or just tells something about it.
#include <algorithm>
#include <string>

#include "app/client_info.h"
#include "app/messages.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "login/login_messages.h"
#include "login/reply.h"
#include "login/server_line.h"
#include "net/connection.h"
#include "packets/routes.h"
#include "quest/navi_mgr.h"
#include "quest/player_quests.h"

namespace {

std::string GetDismissalText(int reason) {
  constexpr CodeMessage kReasons[] = {{0, 3},   {1, 4},    {2, 5},    {3, 241},    {4, 264},    {5, 305},
                                      {9, 529}, {10, 530}, {15, 579}, {110, 1589}, {113, 2021}, {115, 2347}};
  constexpr int kByOperator = 15, kOtherReason = 3;
  if (reason == kByOperator && g_serviceType != kServiceTaiwan) return GetMsgString(kTextRefusedWithoutReason);
  return GetMsgString(FindMessage(kReasons, reason, kOtherReason)) + ('(' + std::to_string(reason) + ')');
}

void OnDismissed(CGameMode& mode, Packet packet) {
  CQrvConnection::GetInstance().Disconnect();
  mode.m_zoneChangeTime.reset();
  LastNoticeBox(GetDismissalText(packet.U8(2)));
  mode.SendMsg(MM_QUIT);
}

void OnRestartAnswer(CGameMode& mode, Packet packet) {
  constexpr int kToCharacters = 1;
  if (packet.U8(2) != kToCharacters) return;
  CNaviMgr::GetInstance().ClearRoute();
  mode.ReturnToLogin(kStateCharServer);
}

void OnKickAnswer(CGameMode&, Packet packet) {
  ChatRaised(GetMsgString(packet.U8(2) == 0 ? kTextWasNotDisconnected : kTextWasDisconnected), kDisconnectionColor);
}

void OnUserCount(CGameMode&, Packet packet) {
  const bool isVague = g_serviceType == kServiceChina && !IsAdminAccount(CClientContext::GetInstance().m_accountId);
  ChatRaised(isVague ? GetUserCountText(packet.I32(2)) : FormatMsg(kTextPlayersOnline, packet.I32(2)), kChatYellow);
}

void OnQuestRemoved(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  const auto quest = std::ranges::find(context.m_questList, packet.U32(2), &PlayerQuest::id);
  if (quest != context.m_questList.end()) {
    context.m_questList.erase(quest);
    Chat(FormatMsg(kTextQuestRemoved, FindQuestTitle(packet.I32(2))), kChatYellow, kChatQuest);
  }
  context.RefreshQuestWnds();
}

constexpr Route kRefusalRoutes[] = {
    {0x0081, OnDismissed},  {0x00B3, OnRestartAnswer}, {0x00C2, OnUserCount},
    {0x00CD, OnKickAnswer}, {0x02B4, OnQuestRemoved},
};

}  // namespace

Routes GetRefusalRoutes() { return kRefusalRoutes; }
