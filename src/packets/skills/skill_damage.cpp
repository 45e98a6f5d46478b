// A skill has hit somebody. The blow itself is shown by who dealt it: an actor, or a trap on the ground.
#include "actors/objects/skill.h"
#include "data/client_context.h"
#include "effects/effect_id.h"
#include "packets/skills/stage.h"
#include "res/wave.h"
#include "world/world.h"

namespace stage {
namespace {

constexpr const char* kBlastWave = "effect\\폭염룡.wav";

// The three packets differ up to the level.
SkillHitInfo ReadSkillHit(Packet packet, int damage, std::size_t levelOffset) {
  return {.skillId = packet.U16(2),
          .damage = damage,
          .action = packet.U8(levelOffset + 4),
          .targetGid = packet.U32(8),
          .startTime = packet.U32(12),
          .level = packet.I16(levelOffset),
          .count = packet.I16(levelOffset + 2),
          .attackMotionTime = packet.I32(16),
          .hitMotionTime = packet.I32(20)};
}

// Gives the actor who dealt it; null also when a unit did.
CGameActor* DealSkillHit(const CGameMode& mode, std::uint32_t sourceId, const SkillHitInfo& hit) {
  CGameActor* source = mode.FindActorOrPlayer(sourceId);
  CGameActor* dealer = source ? source : mode.m_world->FindSkillById(sourceId);
  if (dealer) dealer->SendMsg(nullptr, AM_SKILL_HIT, ToMsgArg(&hit));
  return source;
}

void ShoutOrAct(CGameMode& mode, CGameActor* source, const SkillHitInfo& hit) {
  if (!CClientContext::IsMonsterActor(source)) return Shout(mode, hit.skillId, source, hit.level);
  // The player may look like a monster, but acts as himself.
  if (source->IsPlayer()) {
    CheckMonsterAction(*source, hit.skillId);
  } else {
    PlayMonsterAction(*source, hit.skillId);
  }
}

void ShowHitBetween(CGameActor& source, CGameActor& target, const SkillHitInfo& hit) {
  switch (hit.skillId) {
    case 141:
      if (hit.level == -1) Launch(&target, kEffectVenomSplash);
      break;
    case 662:
      if (&source != &target) Launch(&target, kEffectDevil);
      break;
    case 2003:
      source.SetState(kStateAttack);
      Launch(&target, kEffectQuakeAndFlare);
      break;
    case 2259:
      Launch(&target, {kEffectFireHitSprite, kEffectFireHit});
      return PlayWave(kBlastWave);
    case 2261:
      Launch(&target, 585);
      return PlayWave(kBlastWave);
    case 2304:
      Launch(&target, kEffectQuakeAndFlare);
      break;
    case 2454:
      Launch(&source, kEffectBlueRings);
      return Launch(&target, {kEffectBlueRings, kEffectBlueExplosion, kEffectFallingWeapons});
    case 2481:
      PlayWave(kBlastWave);
      Launch(&target, kEffectRingOfRedStars);
      break;
  }
}

void ShowHitBy(CGameActor& source, CGameActor* target, int skillId) {
  switch (skillId) {
    case 2008:
      Launch(target, 587);
      return PlayWave(kBlastWave);
    case 2203:
      if (source.HasEffect(kEffectFrozenDisc)) break;
      Launch(&source, kEffectFrozenDisc);
      return source.SetState(kStateSkill);
    case 2213:
      Launch(target, kEffectMeteors);
      return source.SetState(kStateSkill);
    case 2239:
      Launch(target, 585);
      return PlayWave("effect\\hunter_landmine.wav");
    case 2253:
      Launch(target, kEffectFireHitSprite);
      return PlayWave(kBlastWave);
    case 2254:
      Launch(target, kEffectIceCrash);
      return PlayWave("effect\\ef_frostdiver.wav");
  }
}

}  // namespace
}  // namespace stage

void CGameMode::OnSkillDamage(Packet packet) {
  const SkillHitInfo hit = stage::ReadSkillHit(packet, packet.I16(24), 26);
  stage::ShoutOrAct(*this, stage::DealSkillHit(*this, packet.U32(4), hit), hit);
}

void CGameMode::OnSkillDamagePos(Packet packet) {
  SkillHitInfo hit = stage::ReadSkillHit(packet, packet.I16(28), 30);
  hit.pushX = packet.I16(24);
  hit.pushY = packet.I16(26);
  const CGameActor* source = stage::DealSkillHit(*this, packet.U32(4), hit);
  if (!CClientContext::IsMonsterActor(source)) return stage::Shout(*this, hit.skillId, source, hit.level);
  stage::CheckMonsterAction(*source, hit.skillId);
}

void CGameMode::OnSkillDamage2(Packet packet) {
  const SkillHitInfo hit = stage::ReadSkillHit(packet, packet.I32(24), 28);
  if (hit.skillId == 2242 && hit.targetGid == CClientContext::GetInstance().m_accountId) return;
  CGameActor* source = stage::DealSkillHit(*this, packet.U32(4), hit);
  CGameActor* target = FindActorOrPlayer(hit.targetGid);
  if (source && target) stage::ShowHitBetween(*source, *target, hit);
  if (source) stage::ShowHitBy(*source, target, hit.skillId);
  if (hit.skillId == 2238) {
    PlayWave("effect\\hunter_shockwavetrap.wav");
    stage::Launch(target, kEffectShockWaveHit);
  }
  stage::ShoutOrAct(*this, source, hit);
}
