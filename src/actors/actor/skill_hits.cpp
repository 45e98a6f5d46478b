// A caster's side of a skill that strikes an actor.
#include <algorithm>

#include "actors/actor/actor_scene.h"
#include "actors/objects/msg_effect.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "data/id_list.h"
#include "data/skills/skill_effects.h"
#include "effects/effect_id.h"
#include "effects/qrv_effect.h"
#include "res/wave.h"

namespace {

// A later row holds over an earlier one. Other skills have effect 0.
struct SkillSpark {
  std::string_view skills;
  int effect;
};
constexpr SkillSpark kSkillSparks[] = {
    {"411 to 472, 493 to 65535", -1},
    {"7, 17, 19", 49},
    {"14, 15", 51},
    {"20", 52},
    {"90, 91", 147},
    {"190", 180},
    {"467, 468", 549},
    {"136, 2022", 0},
    {"56 to 59, 129, 184 to 189, 347, 397, 654", -1},
};

// Their totals stand on a blue sign.
constexpr IdRange kSignedSkills[] = {413, 415, 417, 419, 421, 2332, 2336, 2342};
// Even a single hit counts as a total.
constexpr IdRange kComboSkills[] = {273, 371, {2218, 2221}, {2328, 2330}};

int GetSkillLateness(int skill) {
  if (skill == 415 || skill == 417) return 300;
  if (skill == 77 || skill == 2219) return 500;
  return skill == 2220 ? 1000 : skill == 2221 ? 1500 : 0;
}

struct ShownEffect {
  enum Place { kOnCaster, kOnTarget, kAtTarget };  // the last: from the caster to the target
  int id = 0;
  Place place = kOnCaster;
};
constexpr ShownEffect OnTarget(int id) { return {id, ShownEffect::kOnTarget}; }
constexpr ShownEffect AtTarget(int id) { return {id, ShownEffect::kAtTarget}; }

constexpr int kUntilDelayEnds = -1;  // the delay that the server has told for the caster
struct SkillVisual {
  int skill;
  int stepTicks = 0;  // 0: as they are
  struct {
    int action = 0, first = 0, last = 0, duration = kUntilDelayEnds;
  } range{};
  bool isShaking = false;
  std::string_view wave{};
  std::array<ShownEffect, 3> effects{};
};
constexpr SkillVisual kSkillVisuals[] = {
    {263, 4, {88, 0, 7}},
    {266, 10, {96, 3, 4, 1100}},
    {267, 10, {96, 3, 4, 1100}},
    {271, 4, {88, 0, 7, 3500}},
    {272, 0, {96, 5, 5}, false, {}, {OnTarget(262), {263}, OnTarget(273)}},
    {273, 6, {96, 1, 2}, true, "effect\\mon_맹룡과강.wav", {{{263}, {330}}}},
    {370, 0, {96, 3, 4, 1}, true, "effect\\맹호경파산.wav", {OnTarget(376)}},
    {371, 6, {96, 4, 4}, true, {}, {{{377}, {263}}}},
    {372, 0, {}, false, {}, {{{263}, AtTarget(512)}}},
    {2326, 6, {96, 4, 4}},
    {2327, 6, {96, 5, 5}},
    {2328, 6, {96, 1, 2}, true, "effect\\SR_EARTHSHAKER.wav", {{{886}, {kEffectBriefElectricBolts}}}},
    {2329, 6, {96, 3, 3}, true, "effect\\SR_FALLENEMPIRE.wav", {{{886}, {887}}}},
    {2330, 6, {96, 5, 5}},
    {2332, 0, {}, false, {}, {OnTarget(549), OnTarget(550), AtTarget(891)}},
    {2518, 10, {96, 3, 4, 1100}},
};

void ShowSkillVisual(CGameActor& caster, CGameActor& target, int skill) {
  const auto* visual = std::ranges::find(kSkillVisuals, skill, &SkillVisual::skill);
  if (visual == std::end(kSkillVisuals)) return;
  if (visual->stepTicks) caster.SetSeqStepTicks(visual->stepTicks);
  if (auto [action, first, last, duration] = visual->range; action) {
    if (duration == kUntilDelayEnds) duration = CClientContext::GetInstance().GetActorDelay(caster.m_gid);
    caster.SetMotionRange(action, first, last, action, last, true, duration, false);
  }
  if (skill == 271) caster.m_isPoseMove = 1;
  if (skill == 2328 && caster.HasEffect(kEffectBriefElectricBolts)) return;  // once for all whom it strikes
  if (skill == 2332 && &target == &caster) return;
  if (visual->isShaking) TellPlayedMode(MM_SHAKE_VIEW);
  if (!visual->wave.empty()) PlayWave(visual->wave);
  for (const auto [id, place] : visual->effects) {
    CQrvEffect* effect = id ? (place == ShownEffect::kOnTarget ? target : caster).LaunchEffect(id) : nullptr;
    if (effect && place == ShownEffect::kAtTarget) effect->SetPoint(target.m_pos);
  }
}

void SendAnimal(CGameActor& caster, int skill, const Vec3& prey) {
  CMsgEffect* animal = nullptr;
  if (skill == 129 || skill == 381) animal = caster.m_attached[CGameActor::kFalcon];
  if (skill == 2243 || skill == 2244) animal = caster.m_attached[CGameActor::kCart];
  if (animal) animal->SendMsg(&caster, AM_REQUEST_ATTACK, ToMsgArg(&prey));
}

void BeginSkill(CGameActor& caster, const SkillHitInfo& info, int level, int hits) {
  constexpr int kUnseenLevel = -2;
  int beginEffect = -1, state = -1;
  CClientContext::GetInstance().GetSkillBeginEffect(info.skillId, beginEffect, state);
  caster.SetMotionSpeed(info.attackMotionTime);
  if (!IsSpecialMotionSkill(info.skillId)) caster.SetState(state);
  if (!IsBeginEffectSkill(info.skillId) || level == kUnseenLevel) return;
  if (CQrvEffect* effect = caster.LaunchEffect(beginEffect)) effect->SetValue(hits);
}

void ChooseHitEffects(DamageInfo& hit, int skill, int level) {
  hit.hitEffect = 0;
  for (const SkillSpark& spark : kSkillSparks) {
    if (IsListed(spark.skills, skill)) hit.hitEffect = spark.effect;
  }
  hit.extraEffect = CClientContext::GetInstance().GetSkillHitEffect(skill);
  if (hit.extraEffect == 186 && level >= 2 && level <= 5) hit.extraEffect += level - 1;
  if (skill == 54 && hit.damage != 0) {
    hit.hitEffect = kEffectHolyHit;
    hit.extraEffect = -1;
  }
}

bool IsSkillAction(int action) {
  return (action >= kActEnduredBlow && action <= kActSkill) || IsMultiHitAction(action);
}

int GetSkillDamageMessage(int action) {
  if (action == kActEnduredBlow || action == kActEnduredBlows) return AM_DAMAGE_ENDURE;
  return action == kActSkill ? AM_DAMAGE_TINTED_2 : action == kActCriticalBlow ? AM_DAMAGE_CRITICAL : AM_DAMAGE_TINTED;
}

void QueueFurtherHits(CGameActor& caster, CGameActor& target, DamageInfo hit, int skill, int hits) {
  const bool isFlurry = skill == 136 || skill == 2022;
  hit.extraEffect = isFlurry || skill == 272 ? DamageInfo::kTurnsTarget : -1;
  for (int k = 2; k <= hits; ++k) {
    hit.dueTime += kHitInterval + (skill == 56 ? 80 : 0);
    if (isFlurry && k >= 8) hit.hitEffect = kEffectFlareStreaks;
    if (isFlurry || skill == 372 || skill == 394) {
      const DamageInfo pose{.msg = AM_ATTACK_POSE, .dueTime = hit.dueTime};
      caster.SendMsg(&caster, AM_QUEUE_DAMAGE, ToMsgArg(&pose));
    }
    target.SendMsg(&caster, IsListed(kSignedSkills, skill) ? AM_QUEUE_DAMAGE3 : AM_QUEUE_DAMAGE, ToMsgArg(&hit),
                   k * hit.damage);
  }
}

}  // namespace

bool IsFullSequenceSkill(int skillId) {
  return IsListed({11, 47, 273, 413, 2258, 2284, 2328, 2329, 2332, 2337, 2476, 3006, 3007}, skillId);
}

bool IsSpecialMotionSkill(int skillId) { return IsListed({143, 263, {271, 273}, 371, 2326, 2328, 2329}, skillId); }

void CGameActor::OnSkillHit(const SkillHitInfo& info) {
  CClientContext& context = CClientContext::GetInstance();
  const int skill = info.skillId, count = GetHitCount(info.count);
  const int level = skill == 56 ? count : info.level, each = info.damage / count;
  const int hits = IsMultiHitAction(info.action) ? count : 1;
  m_targetGid = info.targetGid;
  const BlowTarget target(*this);
  if (target.actor && !target.isUnit) SendAnimal(*this, skill, target.aim);
  if (!IsSkillAction(info.action)) return;
  if (info.action == kActPlainSkill &&
      QueuePlainSkillDamage(target.actor, skill, info.hitMotionTime, each, info.pushX, info.pushY, level)) {
    return;
  }

  BeginSkill(*this, info, level, hits);
  context.PlaySkillHitEffects(skill, hits, this, target.actor);
  if (!target.actor) return;
  if (target.actor != this) TurnTo(target.aim.x, target.aim.z);
  if (CQrvEffect* effect = LaunchEffect(context.GetSkillActEffect(skill))) {
    effect->SetValue(hits);
    effect->SetPoint(target.aim);
  }

  const int job = GetEffectiveJob(), flightTime = GetArrowTime(job);
  const int action = skill == 170 ? kActCriticalBlow : info.action;
  DamageInfo hit{.targetGid = m_targetGid,
                 .msg = GetSkillDamageMessage(action),
                 .damage = each,
                 .dueTime = NowMs() + GetBlowDelay(*this) + flightTime + GetSkillLateness(skill),
                 .attackerGid = m_gid,
                 .pushX = info.pushX,
                 .pushY = info.pushY,
                 .total = level,
                 .motionFactor = GetHitMotionFactor(info.hitMotionTime)};
  ChooseHitEffects(hit, skill, level);
  const bool isSigned = IsListed(kSignedSkills, skill);
  const bool isTotal = hits > 1 || isSigned || IsListed(kComboSkills, skill);
  target.actor->SendMsg(this, isSigned ? AM_QUEUE_DAMAGE2 : AM_QUEUE_DAMAGE, ToMsgArg(&hit), isTotal ? each : 0);
  ShowSkillVisual(*this, *target.actor, skill);
  if (IsMultiHitAction(action)) QueueFurtherHits(*this, *target.actor, hit, skill, hits);
}

bool CGameActor::QueuePlainSkillDamage(CGameActor* target, int skillId, int hitMotionTime, int damage, int pushX,
                                       int pushY, int level) {
  if (!target) return skillId == 2450;
  if (IsFullSequenceSkill(skillId)) return false;
  const DamageInfo hit{.targetGid = m_targetGid,
                       .msg = AM_DAMAGE_TINTED,
                       .damage = damage,
                       .dueTime = NowMs() + GetBlowDelay(*this),
                       .attackerGid = m_gid,
                       .pushX = pushX,
                       .pushY = pushY,
                       .total = level,
                       .motionFactor = GetHitMotionFactor(hitMotionTime)};
  target->SendMsg(this, AM_QUEUE_DAMAGE, ToMsgArg(&hit));
  return true;
}
