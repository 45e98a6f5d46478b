// Those in sight walk, leave and tell their names.
#include <numeric>

#include "actors/pc/player.h"
#include "app/client_info.h"
#include "app/messages.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "effects/effect_id.h"
#include "game/notices.h"
#include "net/packed_pos.h"
#include "packets/pet_remark.h"
#include "packets/routes.h"
#include "ui/control_id.h"
#include "ui/window_mgr.h"
#include "world/world.h"

namespace {

enum VanishReason { kOutOfSight, kDied, kLoggedOut, kTeleported };

void SendWalk(CGameActor* actor, std::uint32_t startTime, ByteReader packedMove) {
  CClientContext::GetInstance().AdjustServerTime(startTime);
  const MovePos move = DecodeMovePos(packedMove);
  const MoveInfo info{startTime, move.srcX, move.srcY, move.subX, move.subY, move.dstX, move.dstY};
  if (actor) actor->SendMsg(nullptr, AM_MOVE, ToMsgArg(&info));
}

void ShowDeath(CGameMode& mode, CGameActor& actor) {
  const std::uint32_t id = actor.m_gid;
  const int job = actor.GetEffectiveJob();
  const bool freesCell = IsPreyJob(job) || actor.m_objectType == kTypeMercenary || CClientContext::IsHomunJob(job) ||
                         job == kFightingNpcJob;
  CPlayer& player = mode.GetPlayer();
  if (player.m_proceedTargetGid == id) player.m_proceedTargetGid = 0;
  actor.SendMsg(nullptr, AM_DIE);
  if (freesCell) mode.SendMsg(MM_CLEAR_ACTOR_CELL, id);
}

void ShowOwnDeath(CGameMode& mode) {
  constexpr int kOwnerDies = 3;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  mode.GetPlayer().SendMsg(nullptr, AM_ORDER_CANCEL);
  mode.GetPlayer().SendMsg(nullptr, AM_DIE);
  for (const int id :
       {kWndQuit, kWndSayDialog, kWndChoose, kWndChooseSellBuy, kWndItemShop, kWndItemPurchase, kWndItemSell}) {
    windows.DeleteWindow(id);
  }
  mode.m_npcInteraction = mode.m_playerDead = 1;
  g_following = {};
  LetPetRemark(mode, kOwnerDies);
  if (g_serviceType == kServiceTaiwan) {
    NoticeBox(GetMsgString(kTextYouHaveFallen));
  } else {
    windows.DeleteWindow(kWndEscOption);  // it would have the choices of the living
    windows.MakeWindow(kWndEscOption);
  }
}

void CloseStallOf(CGameMode& mode, std::uint32_t ownerId) {
  if (!UIWindowMgr::GetInstance().GetWindow(kWndMerchantItemShop) || mode.m_stallOwnerId != ownerId) return;
  mode.SendMsg(MM_CLOSE_STORE_WINDOWS);
  CClientContext::GetInstance().ClearMerchantLists();
}

// He may be gone for good; if not, the packet that shows him again brings this back.
void LoseSightOfFighter(std::uint32_t id) {
  CClientContext& context = CClientContext::GetInstance();
  if (context.IsHomunId(static_cast<int>(id))) {
    context.ClearHomunInfo();
    context.m_homunKnown = 0;
  }
  if (context.IsMerId(static_cast<int>(id))) {
    context.ClearMerInfo();
    context.m_merKnown = 0;
  }
}

void StoreNameRecord(CGameMode& mode, std::uint32_t id, const std::string& name) {
  mode.m_actorNames[id] = mode.m_nameRecords[id].name = name;
  mode.ForgetNameRecordRequest(id);
}

void OnActorName(CGameMode& mode, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  const std::string name = packet.Text(6, kNameField);
  StoreNameRecord(mode, packet.U32(2), name);
  if (!context.IsPetId(packet.I32(2))) return;
  context.m_petName = name;
  UIWindowMgr::GetInstance().Tell(kWndPetInfo, UM_REFRESHTEXT);
}

void OnActorNameRecord(CGameMode& mode, Packet packet) {
  StoreNameRecord(mode, packet.U32(2), packet.Text(6, kNameField));
  NameRecord& record = mode.m_nameRecords[packet.U32(2)];
  record.partyName = packet.Text(30, kNameField);
  record.guildName = packet.Text(54, kNameField);
  record.positionName = packet.Text(78, kNameField);
}

void OnCharacterName(CGameMode& mode, Packet packet) {
  const std::uint32_t charId = packet.U32(2);
  const std::string name = packet.Text(6, kNameField);
  mode.m_charNames[charId] = name;
  mode.ForgetNameRequest(charId);
  if (const auto notice = mode.m_pendingMemberNotices.extract(charId)) {
    mode.SendMsg(MM_GUILD_MEMBER_NOTICE, ToMsgArg(name.c_str()), notice.mapped());
  }
}

constexpr Route kMovementRoutes[] = {
    {0x007F, ModeHandler<&CGameMode::OnServerTime>},
    {0x0080, ModeHandler<&CGameMode::OnActorVanish>},
    {0x0086, ModeHandler<&CGameMode::OnActorMove>},
    {0x0087, ModeHandler<&CGameMode::OnPlayerMove>},
    {0x0095, OnActorName},
    {0x0194, OnCharacterName},
    {0x0195, OnActorNameRecord},
};

}  // namespace

Routes GetMovementRoutes() { return kMovementRoutes; }

void CGameMode::OnActorMove(Packet packet) {
  SendWalk(m_world->FindActorById(packet.U32(2)), packet.U32(12), packet.ReadAt(6));
}

void CGameMode::OnPlayerMove(Packet packet) { SendWalk(&GetPlayer(), packet.U32(2), packet.ReadAt(6)); }

void CGameMode::OnServerTime(Packet packet) {
  constexpr std::size_t kKeptTimes = 3;
  CClientContext& context = CClientContext::GetInstance();
  if (m_timeReplyCount++ == 0) {
    context.SetServerTime(packet.U32(2));
  } else {
    context.AdjustServerTime(packet.U32(2));
  }
  m_isTimeReplyReceived = true;
  m_responseTimes.push_back(ElapsedMs(m_timeRequestTime));
  if (m_responseTimes.size() > kKeptTimes) m_responseTimes.pop_front();
  const std::uint64_t sum = std::accumulate(m_responseTimes.begin(), m_responseTimes.end(), std::uint64_t{0});
  s_averageResponseTime = static_cast<std::uint32_t>(sum / m_responseTimes.size());
}

void CGameMode::OnActorVanish(Packet packet) {
  const std::uint32_t id = packet.U32(2);
  const int reason = packet.U8(6);
  m_nameRecords.erase(id);
  CGameActor* actor = m_world->FindActorById(id);
  if (reason == kDied) {  // the body stays
    if (actor) ShowDeath(*this, *actor);
    if (id == CClientContext::GetInstance().m_accountId) ShowOwnDeath(*this);
    return;
  }
  if (actor) {
    if (reason == kOutOfSight) {
      actor->SendMsg(nullptr, AM_VANISH);  // he gives up his id, and is left to fade
    } else if (reason == kLoggedOut) {
      SpawnDummyEffectLauncher(actor->m_pos, kEffectTeleportCircle, 600);
      CloseStallOf(*this, id);
    } else if (reason == kTeleported && !IsBodyOptionBit6(actor->m_effectState)) {
      SpawnDummyEffectLauncher(actor->m_pos, kEffectVioletTeleport, 300);
    }
    m_world->RemoveActor(id);
    SendMsg(MM_CLEAR_ACTOR_CELL, id);
    LoseSightOfFighter(id);
  }
  if (reason == kOutOfSight || reason == kTeleported) {
    UIWindowMgr::GetInstance().Tell(kWndMessengerGroup, UM_COMMAND, kCmdMemberHp, id);
  }
}
