#include "actors/game_actor.h"

#include <utility>

#include "actors/actor/actor_scene.h"
#include "actors/npc/mercenary_ai.h"
#include "actors/objects/msg_effect.h"
#include "actors/pc/player.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "game/input/targets.h"
#include "ui/signs/actor_mark_wnd.h"
#include "ui/signs/balloon_text.h"
#include "ui/signs/chat_room_title.h"
#include "ui/signs/gage.h"
#include "ui/signs/merchant_shop_title.h"
#include "world/actor_pick.h"

namespace {

bool IsInPlayersGuild(const CGameActor& actor) {
  const CWorld* world = CWorld::GetInstance();
  return actor.GetLookId1() != 0 && world && world->m_player && actor.GetLookId1() == world->m_player->GetLookId1();
}

// The mouse prefers whom the player would attack; turned round, whom he would help.
float GetPickPriority(const CGameActor& actor, int job) {
  const bool isTurned = (g_isPickShiftHeld != 0) != (g_isShiftTargeting != 0);
  if (CClientContext::IsPlayerJob(job)) {
    const bool isFoe = CClientContext::GetInstance().IsPvpMap() && !IsInPlayersGuild(actor);
    return isFoe != isTurned ? 400 : 100;
  }
  if (IsNpcJob(job)) return isTurned ? 100 : 200;
  if (IsMonsterJob(job)) return actor.m_clevel == CGameActor::kPetLevel ? 50 : isTurned ? 200 : 400;
  return CClientContext::IsHomunJob(job) ? 200 : 0;
}

PickKind GetPickKind(const CGameActor& actor, int job) {
  if (IsMonsterJob(job) && actor.m_clevel == CGameActor::kPetLevel) return kPickPet;
  const bool isHired = actor.m_objectType == kTypeMercenary || actor.m_objectType == kTypeElemental;
  return isHired || CClientContext::IsHomunJob(job) ? kPickCompanion : kPickActor;
}

}  // namespace

CGameActor::CGameActor()
    : m_castEndTick(NowMs() - 5000),
      m_castStartTick(NowMs() - 10000),
      m_lastProcessTick(NowMs()),
      m_lastServerTime(CClientContext::GetInstance().GetServerTime()) {
  m_hasShadow = m_isPickable = 1;
  m_stateStartTick = NowMs();
}

CGameActor::~CGameActor() {
  if (HasHomunAI()) m_homunAI->CloseState();
  if (HasMercAI()) m_mercAI->CloseState();
  CloseActorWindow(m_balloon);
  CloseActorWindow(m_chatTitle);
  CloseActorWindow(m_shopTitle);
  CloseActorWindow(m_castGage);
  CloseActorWindow(m_buyingShopTitle);
  CloseActorWindow(m_monsterGage);
  for (CMsgEffect* object : std::exchange(m_attachedObjects, {})) object->SendMsg(this, AM_OWNER_GONE);
  CloseActorWindow(m_emblemWnd);
  CloseActorWindow(m_wordDisplayWnd);
}

MsgArg CGameActor::SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  if (message == AM_SET_STATUS) {
    OnStatusMessage(static_cast<int>(a), static_cast<int>(b), static_cast<int>(c));
    return 0;
  }
  const bool isTaken = OnPlaceMessage(message, a, b, c, d) || OnFightMessage(message, a, b, c) ||
                       OnAttachMessage(sender, message, a, b, c) || OnWindowMessage(message, a, b, c);
  return isTaken ? 0 : CAbleToMakeEffect::SendMsg(sender, message, a, b, c, d);
}

void CGameActor::SetGid(std::uint32_t id) {
  m_gid = id;
  if (CWorld* world = CWorld::GetInstance()) world->IndexActor(*this);
}

bool CGameActor::IsPlayer() const { return CClientContext::GetInstance().IsMyActorId(m_gid); }

bool CGameActor::HasHomunAI() const { return m_homunAI && m_homunAI->IsOpen(); }

bool CGameActor::HasMercAI() const { return m_mercAI && m_mercAI->IsOpen(); }

// People who stand, walk or sit have been drawn from eight sides; everything else from four, which lie in between.
int CGameActor::Get8Dir(float rotation) const {
  const int job = GetEffectiveJob();
  const bool isCalm = m_baseAction == 0 || m_baseAction == 8 || m_baseAction == 16;
  const bool isHuman = CClientContext::IsPlayerJob(job) || CClientContext::IsMerJob(job);
  return Get8DirEx(rotation, isHuman ? isCalm : IsTalkerJob(job) && m_baseAction == 0);
}

void CGameActor::AddPickRect(const PickRect& rect, float x, float y) {
  constexpr int kLeastSize = 40;
  if (m_isPickable) {
    const int job = GetEffectiveJob();
    PickEntry entry = rect.MakeEntry(GetPickPriority(*this, job), kLeastSize);
    entry.id = static_cast<int>(m_gid);
    entry.code = job;
    entry.kind = GetPickKind(*this, job);
    entry.extra = m_petActKind;
    g_actorPickRoot.Insert(entry);
  }
  SetTlvert(x, y);
}

void CGameActor::SetLookIds(int guildId, int emblemVersion) {
  if (guildId < 1) return;
  m_lookId1 = guildId;
  const int job = GetEffectiveJob();
  const bool isMember = CClientContext::IsPlayerJob(job) || CClientContext::IsJobIn1285To1287(job);
  if (job != kGuildFlagJob && (emblemVersion < 1 || !isMember)) return;
  m_lookId2 = emblemVersion;
  if (m_emblemWnd) m_emblemWnd->SendMsg(nullptr, UM_SETINFO, m_gid, guildId, emblemVersion);
  const std::string emblem = CClientContext::GetInstance().GetEmblemFileName(guildId, emblemVersion);
  if (CResourceCache::GetInstance().IsExist(emblem)) return;
  if (CGameMode* mode = GetGameMode()) mode->SendMsg(MM_WANT_EMBLEM, guildId);
}

int CGameActor::GetNpcLocationRadius() {
  CLuaHost* scripts = CClientContext::GetInstance().m_luaHost;
  int radius = 0;
  if (scripts) scripts->CallFunc("GetNpcLocationRadius", "d>d", GetEffectiveJob(), &radius);
  return radius;
}

void CGameActor::SetNameHeight(int value) {
  if (value <= 0 || value > m_nameHeight) m_nameHeight = value;
}
