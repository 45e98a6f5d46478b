// An attacker's side of a blow: he swings, and leaves the hits with his target for the moment when they land.
#include <algorithm>
#include <climits>

#include "actors/actor/actor_scene.h"
#include "actors/objects/skill.h"
#include "base/clock.h"
#include "data/jobs/job_rules.h"
#include "effects/effect_id.h"

namespace {

// Their missiles are long on their way.
int GetFlightTime(int job) {
  if (job == 1285 || job == 1830) return 912;
  return job == 1286 || job == 1829 || job == 1287 ? 408 : GetArrowTime(job);
}

int GetAttackMessage(int action) {
  if (action == kActEnduredBlow || action == kActEnduredBlows) return AM_DAMAGE_ENDURE;
  return action == kActCriticalBlow ? AM_DAMAGE_CRITICAL : action == kActLuckyDodge ? AM_DAMAGE_LUCKY : AM_DAMAGE;
}

void Strike(CGameActor& attacker, const AttackInfo& attack) {
  constexpr int kSilentHit = -2;
  const BlowTarget target(attacker);
  const bool isAtHimself = attack.targetGid == attacker.m_gid;
  if (attacker.m_isCastPoseSet) attacker.LaunchEffect(kEffectStrikingBack);
  attacker.m_isCastPoseSet = 0;
  attacker.SetMotionSpeed(attack.attackMotionTime);
  if (!isAtHimself) attacker.SetState(kStateAttack);
  attacker.TurnTo(target.aim.x, target.aim.z);
  if (!target.actor) return;

  const int job = attacker.GetEffectiveJob();
  const int hits = IsMultiHitAction(attack.action) ? GetHitCount(attack.count) : 1, each = attack.damage / hits;
  const std::uint32_t firstTime = NowMs() + GetBlowDelay(attacker) + GetFlightTime(job);
  DamageInfo hit{.targetGid = attack.targetGid,
                 .msg = GetAttackMessage(attack.action),
                 .damage = each,
                 .attackerGid = attacker.m_gid,
                 .pushX = attack.pushX,
                 .pushY = attack.pushY,
                 .hitEffect = attack.action == kActCriticalBlow ? kEffectFlareStreaks : -1,
                 .extraEffect = isAtHimself        ? kSilentHit
                                : IsKickerJob(job) ? kEffectBlueStreaks
                                                   : 0,
                 .total = 1,
                 .motionFactor = GetHitMotionFactor(attack.hitMotionTime),
                 .isCritical = attack.isCritical};
  const auto queue = [&](int delay, std::int64_t total) {
    hit.dueTime = firstTime + delay;
    const MsgArg shown = hits == 1 ? 0 : std::clamp<std::int64_t>(total, INT_MIN, INT_MAX);
    target.actor->SendMsg(&attacker, AM_QUEUE_DAMAGE, ToMsgArg(&hit), shown);
  };
  queue(0, each);
  const bool hasSecondHand = attack.damage2 != 0 && (job < 1000 || job > 4000);
  for (int k = 2; k <= hits; ++k) queue(hasSecondHand ? kHitInterval / 2 : (k - 1) * kHitInterval, k * each);
  if (!hasSecondHand) return;
  hit.damage = attack.damage2;
  queue(kHitInterval * 7 / 4, std::int64_t{hits} * each + attack.damage2);
}

}  // namespace

BlowTarget::BlowTarget(const CGameActor& attacker) : actor(FindActorInSight(attacker.m_targetGid)) {
  if (const CWorld* world = CWorld::GetInstance(); world && !actor) {
    actor = world->FindSkillById(attacker.m_targetGid);
    isUnit = actor != nullptr;
  }
  if (actor) {
    aim = actor->m_pos;
  } else {
    attacker.GetTargetPos(attacker.m_targetGid, aim);
  }
}

void OnAttackAction(CGameActor& attacker, const AttackInfo& attack) {
  attacker.m_targetGid = attack.targetGid;
  switch (attack.action) {
    case kActPickUp:
      return attacker.SetState(kStatePickUp);
    case kActSit:
      return attacker.SetState(kStateSit);
    case kActStand:
      return attacker.SetState(kStateStand);
    case kActBlow:
    case kActEnduredBlow:
    case kActBlows:
    case kActEnduredBlows:
    case kActCriticalBlow:
    case kActLuckyDodge:
      return Strike(attacker, attack);
  }
}
