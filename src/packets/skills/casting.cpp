// Somebody begins to cast a skill, on an actor or on a cell.
#include <memory>
#include <string>

#include "actors/objects/ground_scope.h"
#include "app/messages.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "effects/effect_id.h"
#include "game/notices.h"
#include "packets/skills/stage.h"
#include "particles/effect_mgr.h"
#include "res/wave.h"
#include "world/world.h"

namespace stage {
namespace {

struct Casting {
  std::uint32_t sourceId, targetId;  // the second is 0 for a cell
  int x, y, skillId, element;
  std::uint32_t time;

  int GetTicks() const { return static_cast<int>(time / 16); }
};

// The player is told of his own casts and those of his party.
void TellOfCasting(const CGameMode& mode, const Casting& cast) {
  const CClientContext& context = CClientContext::GetInstance();
  const bool isOwn = cast.sourceId == context.m_accountId;
  if (!isOwn && !context.IsPartyMember(cast.sourceId, true)) return;
  const auto getName = [&](std::uint32_t id) {
    const std::string name = mode.GetCachedName(id);
    return name.empty() ? std::string(GetMsgString(kTextSomebody)) : name;
  };
  std::string text = isOwn ? "" : FormatMsg(kTextCaster, getName(cast.sourceId));
  if (mode.FindActorOrPlayer(cast.targetId)) text += FormatMsg(kTextCastTarget, getName(cast.targetId));
  text += FormatMsg(kTextSkillIsUsed, GetSkillName(cast.skillId));
  Chat(text, kChatYellow, isOwn ? kChatBattle : kChatPartyBattle);
}

void ShowCastEffects(CGameActor& source, const Casting& cast, int effectId) {
  CEffectMgr& particles = *CEffectMgr::GetInstance();
  if (particles.IsRegistered(effectId)) {
    particles.SpawnEffect(source.m_gid, effectId, source.m_pos);
  } else {
    source.SendMsg(nullptr, AM_START_SLOT_EFFECT_A, effectId, cast.GetTicks());
  }
  source.SendMsg(nullptr, AM_SHOW_CAST_GAUGE, cast.time);
  if (cast.skillId == 2032) Launch(&source, kEffectMagentaFlicker);
  if (cast.skillId == 2206) Launch(&source, kEffectSkillIcons);
  if (cast.skillId == 2464) {
    PlayWave("_heal_effect.wav");
    LaunchAt(&source, kEffectRedSparkFan, source.m_pos);
  }
}

// A monster's table may open a box.
void BeginCasting(CGameMode& mode, CGameActor& source, const Casting& cast) {
  int effectId = 0, state = 0;
  CClientContext::GetInstance().GetSkillCastEffect(cast.skillId, effectId, state, cast.element,
                                                   source.GetEffectiveJob());
  source.SetState(state);
  if (cast.skillId == 57 || cast.skillId == 62) {  // he only holds his weapon raised
    source.m_isMotionFreezed = 1;
    source.m_freezeEndTick = NowMs() + cast.time;
    return;
  }
  ShowCastEffects(source, cast, effectId);
  if (!CClientContext::IsMonsterActor(&source)) {
    return Shout(mode, cast.skillId, &source, IsPartnerSkill(cast.skillId) ? cast.targetId : 0);
  }
  PlayMonsterAction(source, cast.skillId);
  CGameActor* monster = mode.FindActorOrPlayer(cast.sourceId);
  if (monster && cast.skillId == 193) monster->ChangeMotionSpeed(static_cast<float>(cast.time / 300));
}

// Helping a mercenary makes no enemy of him, except where players fight.
bool IsHelpForMercenary(const CWorld& world, const CGameActor& target, int skillId) {
  const bool isMercenary = CClientContext::IsMerJob(target.GetEffectiveJob()) || target.m_objectType == kTypeMercenary;
  return isMercenary && IsShiftTargetSkill(skillId) && !world.m_mapFlags[CWorld::kRankingMap] &&
         !world.m_mapFlags[CWorld::kPvpMap];
}

void AimAtActor(const CGameMode& mode, CGameActor& source, const Casting& cast) {
  CGameActor* target = mode.FindActorOrPlayer(cast.targetId);
  if (!target || target == &source) return;
  if (!IsHelpForMercenary(*mode.m_world, *target, cast.skillId)) source.SendMsg(nullptr, AM_SET_TARGET, cast.targetId);
  source.TurnTo(target->m_pos.x, target->m_pos.z);
  target->SendMsg(nullptr, AM_START_SLOT_EFFECT_B, kEffectLockOnMark, cast.GetTicks());
  if (cast.skillId == 490) LaunchSkillEffect(kEffectFireAndAcidBottles, &source, target);
  if (cast.skillId == 2259) LaunchAt(&source, kEffectRedTorch, target->m_pos);
}

void AimAtCell(CGameMode& mode, CGameActor& source, const Casting& cast) {
  const Vec3 place = mode.GetWorldPos(cast.x, cast.y);
  source.TurnTo(place.x, place.z);
  auto scope = std::make_unique<CGroundScope>();
  scope->SendMsg(nullptr, AM_SET_KIND, source.m_gid);
  scope->SendMsg(nullptr, AM_INIT, cast.x, cast.y);
  scope->SendMsg(nullptr, AM_SET_END_TIME, NowMs() + cast.time);
  scope->SendMsg(nullptr, AM_SET_CONTENT, cast.skillId);
  mode.AddWorldObject(std::move(scope));
}

void TakeCastingPose(CGameActor& source, const Casting& cast) {
  if (cast.skillId == 261 || cast.skillId == 401 || cast.skillId == 1015) {
    source.SetMotionRange(96, 0, 0, 96, 0, false, 0, false);
  }
  if (cast.skillId == 401) Launch(&source, kEffectDispersingClouds);
  if (cast.skillId == 268) Pose(source, 96, 0, 0, static_cast<int>(cast.time + 1000));
}

}  // namespace
}  // namespace stage

void CGameMode::OnSkillCasting(Packet packet) {
  const stage::Casting cast{.sourceId = packet.U32(2),
                            .targetId = packet.U32(6),
                            .x = packet.I16(10),
                            .y = packet.I16(12),
                            .skillId = packet.U16(14),
                            .element = packet.I32(16),
                            .time = packet.U32(20)};
  const bool isQuiet = packet.U8(24) != 0;  // the older packet ends before it
  CGameActor* source = FindActorOrPlayer(cast.sourceId);
  if (!source) return;
  if (!isQuiet) stage::TellOfCasting(*this, cast);
  if (cast.time == 0) return;
  stage::BeginCasting(*this, *source, cast);
  source = FindActorOrPlayer(cast.sourceId);
  if (!source) return;
  if (cast.skillId == 2217) {
    for (const int orb : {kEffectFireOrb, kEffectWaterOrb, kEffectLightningOrb, kEffectStoneOrb})
      source->SendMsg(nullptr, AM_FORWARD_TO_EFFECT, orb, 1);
  }
  if (cast.targetId != 0) {
    stage::AimAtActor(*this, *source, cast);
  } else {
    stage::AimAtCell(*this, *source, cast);
  }
  stage::TakeCastingPose(*source, cast);
}
