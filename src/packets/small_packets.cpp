// Packets that set one value, are passed on as they are, or mean nothing to the client.
#include "base/clock.h"
#include "base/errors.h"
#include "data/client_context.h"
#include "data/guild_info.h"
#include "packets/routes.h"
#include "quest/entry_queue_mgr.h"
#include "render/renderer.h"

namespace {

void OnOrdersAllowed(CGameMode& mode, Packet) { mode.m_warpPending = 0; }

void OnOwnAttackRange(CGameMode&, Packet packet) { CClientContext::GetInstance().m_attackRange = packet.I16(2); }

void OnGuildPageMask(CGameMode&, Packet packet) { CGuildInfo::GetInstance().m_guildState = packet.I32(2); }

void OnNoEncryption(CGameMode&, Packet) { ShowErrorMessage("No Packet Encryption !!!"); }

void OnBattleScores(CGameMode&, Packet packet) {
  g_battleScoreA = packet.I16(2);
  g_battleScoreB = packet.I16(4);
}

void OnFoundStallPlace(CGameMode&, Packet packet) {
  CClientContext::StoreSearch& search = CClientContext::GetInstance().m_storeSearch;
  search.x = packet.I16(2);
  search.y = packet.I16(4);
}

template <void (CEntryQueueMgr::*kHandler)(Packet)>
void ToEntryQueue(CGameMode&, Packet packet) {
  (CEntryQueueMgr::GetInstance()->*kHandler)(packet);
}

constexpr Route kSmallRoutes[] = {
    {0x0093, OnOrdersAllowed},
    {0x013A, OnOwnAttackRange},
    {0x014E, OnGuildPageMask},
    {0x01C7, OnNoEncryption},
    {0x02DE, OnBattleScores},
    {0x083D, OnFoundStallPlace},

    {0x08D8, ToEntryQueue<&CEntryQueueMgr::OnApplyResult>},
    {0x08D9, ToEntryQueue<&CEntryQueueMgr::OnQueuePosition>},
    {0x08DB, ToEntryQueue<&CEntryQueueMgr::OnCancelResult>},
    {0x08DC, ToEntryQueue<&CEntryQueueMgr::OnQueueNotice>},
    {0x08DE, ToEntryQueue<&CEntryQueueMgr::OnRequestResult>},
    {0x08DF, ToEntryQueue<&CEntryQueueMgr::OnEntryCall>},
    {0x08E1, ToEntryQueue<&CEntryQueueMgr::OnAnswerResult>},
    {0x090E, ToEntryQueue<&CEntryQueueMgr::OnReset>},

    // clang-format off
    {0x0075, IgnorePacket}, {0x0076, IgnorePacket}, {0x0077, IgnorePacket}, {0x007A, IgnorePacket},
    {0x0083, IgnorePacket}, {0x0084, IgnorePacket}, {0x0164, IgnorePacket}, {0x0187, IgnorePacket},
    {0x01CC, IgnorePacket}, {0x01E0, IgnorePacket}, {0x0227, IgnorePacket}, {0x0283, IgnorePacket},
    {0x0845, IgnorePacket}, {0x0849, IgnorePacket}, {0x0851, IgnorePacket}, {0x0853, IgnorePacket},
    {0x0855, IgnorePacket}, {0x090D, IgnorePacket}, {0x0975, IgnorePacket}, {0x0976, IgnorePacket},
    // clang-format on
};

constexpr Route kCompassRoutes[] = {{0x0144, ModeHandler<&CGameMode::OnCompass>}};

}  // namespace

// Somebody points the player to a place on the minimap.
void CGameMode::OnCompass(Packet packet) {
  constexpr int kRemove = 2;
  const int kind = packet.I32(6), number = packet.U8(18);
  if (kind == kRemove) return RemoveCompassMark(number);
  m_compassMarks[number] = {{packet.I32(10), packet.I32(14)}, kind, Argb(packet.U32(19) | 0xFF000000), NowMs()};
}

Routes GetSmallRoutes() { return kSmallRoutes; }

Routes GetCompassRoutes() { return kCompassRoutes; }
