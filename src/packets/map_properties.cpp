// What kind of map the player is on, and how he stands in its ranking.
#include <algorithm>

#include "actors/actor/actor_scene.h"
#include "actors/pc/player.h"
#include "app/client_info.h"
#include "app/messages.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "effects/effect_id.h"
#include "effects/qrv_effect.h"
#include "game/notices.h"
#include "net/packet_builder.h"
#include "packets/routes.h"
#include "res/wave.h"
#include "ui/signs/actor_mark_wnd.h"
#include "world/world.h"

namespace {

constexpr int kTopRanks = 10;

void TakeMapSwitches(CClientContext& context) {
  context.m_isPickingLimited = context.GetMapPropertyWord16() != 0;
  context.m_isPvpRankOn = context.GetMapPropertyWord17() != 0;
  context.m_isPartyForbidden = context.GetMapPropertyWord18() != 0;
}

// The map is always so, not only in a siege.
void Allow(CWorld& world, CWorld::MapFlag flag) { world.m_mapFlags[flag] = world.m_ownMapFlags[flag] = 1; }

bool HasRanking(const CGameMode& mode) {
  return CClientContext::GetInstance().m_isPvpRankOn || mode.m_world->m_mapFlags[CWorld::kRankingMap];
}

// Those in sight came when the map had another kind.
void ShowSides(CGameMode& mode) {
  const bool isRanked = HasRanking(mode), isPvp = CClientContext::GetInstance().IsPvpMap();
  const auto makePeace = [=](CGameActor& actor) {
    if (!isRanked) actor.StopEffect(kEffectRankMark);
    if (!isPvp) CloseActorWindow(actor.m_emblemWnd);
  };
  makePeace(mode.GetPlayer());
  for (CGameActor* actor : mode.m_world->m_actors) {
    makePeace(*actor);
    actor->ShowPartyAura(actor->m_gid);
    if (actor->m_isPc || CClientContext::IsJobIn1285To1287(actor->GetEffectiveJob())) actor->AttachEmblem();
  }
}

void OnMapType(CGameMode& mode, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  int* flags = mode.m_world->m_mapFlags;
  const int type = packet.I16(2);
  context.m_mapEffectFlag = context.m_isMinEffectOn;
  if (type == 0) {  // peace again, as far as the map has any
    std::ranges::copy(mode.m_world->m_ownMapFlags, flags);
    if (flags[CWorld::kPvpMap]) context.m_mapEffectFlag = 1;
  }
  if (type == 1 || type == 5) flags[CWorld::kRankingMap] = 1;
  if (type == 2) flags[CWorld::kFourthMapFlag] = 1;
  if (type == 3) flags[CWorld::kPvpMap] = context.m_mapEffectFlag = 1;
  if (type == 4) Chat(GetMsgString(kTextPlayersCanAttackHere), kChatRose);
  if (context.GetMapPropertyFlag15()) context.m_mapEffectFlag = 1;
  if (g_serviceType != kServiceKorea) context.m_mapProperty = {};
  ShowSides(mode);
}

// The type is also the row of the table of properties.
void OnMapTypeOfTable(CGameMode& mode, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  CWorld& world = *mode.m_world;
  const int type = packet.I16(2);
  context.SetMapPropertyIndex(type);
  TakeMapSwitches(context);
  context.m_mapEffectFlag = context.m_isMinEffectOn;
  if (type == 5 || type == 6) {
    Allow(world, CWorld::kRankingMap);
  } else if (type != 11 && type != 12) {
    if (context.GetMapPropertyWord9() || type == 8 || type == 18) {
      Allow(world, CWorld::kPvpMap);
      context.m_mapEffectFlag = 1;
    } else if (type == 19) {
      Allow(world, CWorld::kBattlefieldMap);
      Allow(world, CWorld::kRankingMap);
    }
  }
  if (context.GetMapPropertyFlag15()) context.m_mapEffectFlag = 1;
  if (context.m_statusRestartCount <= CClientContext::kStatusesKnown) {
    mode.GetPlayer().ApplyStatusEffects();
    ++context.m_statusRestartCount;
  }
  ShowSides(mode);
}

void OnMapPropertyRow(CGameMode& mode, Packet packet) {
  constexpr int kHidesCostumes = 20;  // word
  CClientContext& context = CClientContext::GetInstance();
  context.SetMapProperty(packet.I16(4), packet.Slice(6).Data());
  context.m_mapEffectFlag = context.GetMapPropertyFlag15() != 0;
  TakeMapSwitches(context);
  if (context.GetMapPropertyWord9()) Allow(*mode.m_world, CWorld::kPvpMap);
  if (context.GetMapPropertyFlag19()) Allow(*mode.m_world, CWorld::kBattlefieldMap);
  if (context.GetMapPropertyWord(kHidesCostumes)) Chat(GetMsgString(kTextCostumesNotShown), kChatPaleCyan);
  ShowSides(mode);
  PacketBuilder(PACKET_CZ_MAP_PROPERTY_TAKEN).Send();
}

void TakeOwnRank(CPlayer& player, int rank, int players) {
  CClientContext& context = CClientContext::GetInstance();
  const int before = player.m_counter;
  if (rank != 1) {
    context.m_firstPlaceTime = 0;
  } else if (before != 1) {
    context.m_firstPlaceTime = NowMs();
    CGameMode::s_timeAttackFrame = 0;
  }
  if ((before <= kTopRanks) != (rank <= kTopRanks)) {
    Chat(FormatMsg(rank <= kTopRanks ? kTextRankRisen : kTextRankFallen, context.GetCharName(), rank), kChatYellow);
  }
  if (before != rank) PlayWave("effect\\number_change.wav");
  player.m_counterKind = players;
  player.m_counter = rank;
}

void OnPvpRank(CGameMode& mode, Packet packet) {
  const CClientContext& context = CClientContext::GetInstance();
  const std::uint32_t id = packet.U32(2);
  const int rank = packet.I32(6), players = packet.I32(10);
  CGameActor* actor = mode.FindActorOrPlayer(id);
  if (!actor || !HasRanking(mode)) return;
  const auto option = static_cast<std::uint32_t>(actor->m_effectState);
  if (id == context.m_accountId) {
    TakeOwnRank(mode.GetPlayer(), rank, players);
  } else if (IsBodyOptionBit2(option) || IsBodyOptionBit1(option) || IsBodyOptionBit6(option)) {
    return;  // the number would give a hidden player away
  }
  if (IsAdminAccount(id) && !context.IsSpecialAccount(CClientContext::kAdministrator)) return;
  actor->SendMsg(nullptr, AM_SET_COUNTER, players, rank);
  actor->SendMsg(nullptr, AM_STOP_EFFECT, kEffectRankMark);
  if (rank > kTopRanks) return;
  if (CQrvEffect* digit = actor->LaunchEffect(kEffectRankMark)) digit->SetValue(rank);
}

void OnCellType(CGameMode& mode, Packet packet) {
  mode.m_world->SetCellType(packet.I16(6), packet.I16(2), packet.I16(4));
}

void OnPvpRecord(CGameMode&, Packet packet) {
  ChatRaised(FormatMsg(kTextPvpRecord, packet.I32(10), packet.I32(14), packet.I32(18)), kChatCyan);
}

constexpr Route kMapPropertyRoutes[] = {
    {0x0192, OnCellType},       {0x0199, OnMapType},   {0x019A, OnPvpRank},
    {0x01D6, OnMapTypeOfTable}, {0x0210, OnPvpRecord}, {0x02E7, OnMapPropertyRow},
};

}  // namespace

Routes GetMapPropertyRoutes() { return kMapPropertyRoutes; }
