// A target's side of a blow: hits wait until they are due, are shown, and the last one may be his death.
#include <algorithm>
#include <climits>
#include <string>

#include "actors/actor/actor_scene.h"
#include "actors/objects/msg_effect.h"
#include "app/messages.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "effects/effect_id.h"
#include "effects/qrv_effect.h"
#include "game/notices.h"
#include "ui/window_id.h"

namespace {

constexpr std::uint32_t kWhiteNumber = 0xFFFFFFFF, kRedNumber = 0xFFFF0000, kYellowNumber = 0xFFFFFF00,
                        kBlueNumber = 0xFF1E90FF, kGreenNumber = 0xFF00FF00;

bool IsTintedDamage(int message) { return message == AM_DAMAGE_TINTED || message == AM_DAMAGE_TINTED_2; }

void WriteBattleLog(const CGameActor& actor, const DamageInfo& hit) {
  constexpr int kPlayerHit = 1605, kMemberHit = 1606, kPlayerHits = 1607, kMemberHits = 1608;
  constexpr std::uint32_t kOwnColor = kChatYellow, kMemberColor = kChatPink;
  const CGameMode* mode = GetPlayedMode();
  if (!mode || hit.damage <= 0) return;
  const auto name = [&](std::uint32_t id) {
    const std::string known = mode->GetCachedName(id);
    return known.empty() ? GetMsgString(kTextSomebody) : known;
  };
  const auto write = [](const std::string& line, std::uint32_t color, int category) {
    if (!line.empty()) Chat(line, color, category);
  };
  const CClientContext& context = CClientContext::GetInstance();
  const bool isTaken = CGameActor::IsPcJob(actor.GetEffectiveJob());
  const std::uint32_t ours = isTaken ? hit.targetGid : hit.attackerGid,
                      other = isTaken ? hit.attackerGid : hit.targetGid;
  if (context.IsMyActorId(ours)) {
    write(FormatMsg(isTaken ? kPlayerHit : kPlayerHits, name(other), hit.damage), kOwnColor, kChatBattle);
  } else if (context.IsPartyMember(ours, true)) {
    write(FormatMsg(isTaken ? kMemberHit : kMemberHits, name(ours), name(other), hit.damage), kMemberColor,
          kChatPartyBattle);
  }
}

void ShowMiss(CGameActor& actor, CGameActor& attacker) {
  const CClientContext& context = CClientContext::GetInstance();
  const bool isByBeast = IsNpcOrMonsterJob(attacker.GetEffectiveJob());
  if (isByBeast && actor.IsPlayer() && (context.HasActiveStatus(19) || context.HasActiveStatus(104))) {
    actor.SendMsg(nullptr, AM_SHOW_GUARD_RING);  // his barrier has taken it
  } else {
    attacker.SendMsg(nullptr, AM_SHOW_MISS_MARK, isByBeast ? kWhiteNumber : kRedNumber);
  }
}

std::string GetHitWave(const CGameActor& actor, const CGameActor* attacker, int message) {
  const CClientContext& context = CClientContext::GetInstance();
  const int job = actor.GetEffectiveJob();
  if (IsTintedDamage(message)) return context.GetWeaponHitWaveName(-1);
  if (CGameActor::IsPcJob(job)) return context.GetBodyHitWaveName(job);
  int weapon = attacker ? attacker->GetWeapon() : -1;
  // The second one stands in the word's upper half.
  if (attacker && HoldsTwoWeapons(attacker->GetEffectiveJob())) weapon &= 0xFFFF;
  return context.GetWeaponHitWaveName(weapon > 1000 ? CClientContext::GetItemViewId(weapon) : weapon);
}

void ShowHitEffects(CGameActor& actor, const CGameActor* attacker, const DamageInfo& hit) {
  if (CQrvEffect* effect = actor.LaunchEffect(hit.hitEffect)) effect->SetValue(1);
  if (hit.extraEffect == DamageInfo::kTurnsTarget) {
    actor.m_roty += 90;
    if (actor.m_roty > 360) actor.m_roty -= 360;
  } else if (CQrvEffect* effect = actor.LaunchEffect(hit.extraEffect)) {
    effect->SetValue(1);
    if (attacker && (hit.extraEffect == kEffectRedSparkFan || hit.extraEffect == kEffectBlueSparkFan))
      effect->SetPoint(attacker->m_pos);
  }
}

void ShowHitNumber(CGameActor& actor, int message, const DamageInfo& hit, bool isHeal) {
  const auto show = [&](int number, std::uint32_t argb, MsgKind kind) {
    actor.SendMsg(nullptr, AM_SHOW_NUMBER, number, hit.isCritical ? kBlueNumber : argb, kind);
  };
  if (isHeal) return show(-std::max(hit.damage, -INT_MAX), kGreenNumber, kMsgRisingDigit);
  if (message == AM_DAMAGE_CRITICAL) {
    show(hit.damage, kYellowNumber, kMsgCloseDigit);
    actor.SendMsg(nullptr, AM_SHOW_MSG12);
    return;
  }
  if (!IsNpcOrMonsterJob(actor.GetEffectiveJob())) return show(hit.damage, kRedNumber, kMsgDamageDigit);
  switch (message) {
    case AM_DAMAGE_TOTAL:
      show(hit.damage, kWhiteNumber, kMsgHitDigit);
      return show(hit.total, kYellowNumber, kMsgTotalDigit);
    case AM_DAMAGE_TOTAL2:
      show(hit.total, kWhiteNumber, kMsgTotalDigit);
      actor.SendMsg(nullptr, AM_SHOW_BLUE_MSG);
      return;
    case AM_DAMAGE_TOTAL3:
      return show(hit.total, kWhiteNumber, kMsgTotalDigit);
    default:
      return show(hit.damage, kWhiteNumber, kMsgDamageDigit);
  }
}

void Flinch(CGameActor& actor, float motionFactor) {
  const bool isSwinging = actor.m_stateId == kStateAttack && CGameActor::IsPcJob(actor.GetEffectiveJob());
  if (actor.m_stateId == kStateDead || isSwinging) return;
  actor.SetState(kStatePushed);
  if (motionFactor > 1) {
    actor.m_loopCountOfAction = motionFactor;
  } else {
    actor.ChangeMotionSpeed(motionFactor * actor.m_motionSpeed);
  }
}

void ShowHit(CGameActor& actor, const CGameActor* attacker, int message, const DamageInfo& hit) {
  constexpr int kUnfelt = -2;
  const bool isHeal = hit.damage < 0 && hit.damage != DamageInfo::kHidden;
  if (attacker && attacker->IsPlayer()) {
    actor.m_lastPlayerDamage = isHeal ? -std::max(hit.damage, -INT_MAX) : hit.damage;
  } else {
    actor.m_missMarkCount = 0;
  }
  actor.m_createTick = NowMs();  // the flash is timed from it
  actor.m_isOverrideArgb = hit.extraEffect != kUnfelt;
  if (hit.extraEffect != kUnfelt) actor.PlayWaveHere(GetHitWave(actor, attacker, message));
  ShowHitEffects(actor, attacker, hit);
  ShowHitNumber(actor, message, hit, isHeal);
  if (!isHeal && message != AM_DAMAGE_ENDURE) Flinch(actor, hit.motionFactor);
}

// The message that is being delivered still stands in the list.
void DieIfLastHit(CGameActor& actor) {
  if (actor.m_isDeathPending && actor.m_delayedMsgs.size() <= 1) actor.SendMsg(nullptr, AM_SET_DEAD);
}

void TakeDamage(CGameActor& actor, int message, const DamageInfo& hit) {
  if (IsTintedDamage(message)) {
    actor.m_overrideArgb = hit.extraEffect == 198   ? 0xFF042BA4
                           : hit.extraEffect == 184 ? 0xFF505050
                                                    : CRenderObject::kNoOverride;
  }
  const CGameMode* mode = GetPlayedMode();
  const bool isPushed = mode && hit.pushX != -1 && hit.pushY != -1;
  if (isPushed || !actor.IsCarried()) {
    const Vec3 end = isPushed ? mode->GetWorldPos(hit.pushX, hit.pushY) : actor.m_pos;
    actor.m_slideToX = end.x;
    actor.m_slideToZ = end.z;
  }
  if (isPushed) {
    actor.m_moveDestX = hit.pushX;
    actor.m_moveDestY = hit.pushY;
  }
  CGameActor* attacker = FindActorInSight(hit.attackerGid);
  if (message == AM_DAMAGE_LUCKY) {
    actor.SendMsg(nullptr, AM_SHOW_MSG13);
  } else if (hit.damage != 0) {
    ShowHit(actor, attacker, message, hit);
  } else if (attacker) {
    ShowMiss(actor, *attacker);
  }
  // Who swings, poses or endures it isn't thrown: he is there at once.
  const bool isMoving = actor.IsCarried() || actor.m_stateId == kStateWalk;
  if (isPushed && !isMoving) actor.SetPlace(mode->GetWorldPos(hit.pushX, hit.pushY));
  DieIfLastHit(actor);
}

void QueueDamage(CGameActor& actor, DamageInfo hit, MsgArg total, int totalMessage) {
  if (total != 0) {
    hit.total = static_cast<int>(total);
    hit.msg = totalMessage;
  }
  actor.m_delayedMsgs.push_back(hit);
}

void StrikeAttackPose(CGameActor& actor) {
  actor.SetState(kStateAttack);
  actor.m_attackMotion = static_cast<float>(actor.FindAttackAction());
  actor.ReportPosition();
  actor.m_stateStartTick = NowMs();
  actor.m_curMotion = 4;
  actor.ChangeMotionSpeed(1);
  actor.UpdateCurAction();
  DieIfLastHit(actor);
}

void Die(CGameActor& actor) {
  CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const int id = static_cast<int>(actor.m_gid), job = actor.GetEffectiveJob();
  if (context.IsHomunId(id)) {
    windows.DeleteWindow(kWndHomunInfo);
    windows.DeleteWindow(kWndSkillListHomun);
    context.ClearHomunInfo();
    context.m_homunKnown = 0;
  }
  if (context.IsMerId(id)) {
    windows.DeleteWindow(kWndMerInfo);
    windows.DeleteWindow(kWndSkillListMer);
    context.ClearMerInfo();
    context.m_merKnown = 0;
    return;
  }
  // The server may give his id to another while he is still falling. The cell that he held under it is free.
  if (IsPreyJob(job) || actor.m_objectType == kTypeMercenary || CClientContext::IsHomunJob(job)) {
    actor.ReportRemoval();
    actor.SetGid(100000 - actor.m_gid);
    actor.m_hasFreedId = true;
  }
  if (actor.m_delayedMsgs.empty() || CGameActor::IsPcJob(job)) return actor.SetState(kStateDead);
  actor.m_isDeathPending = 1;
}

}  // namespace

bool CGameActor::OnFightMessage(int message, MsgArg a, MsgArg b, MsgArg c) {
  const CClientContext& context = CClientContext::GetInstance();
  switch (message) {
    case AM_ATTACK_ACTION:
      OnAttackAction(*this, *FromMsgArg<const AttackInfo>(a));
      return true;
    case AM_SKILL_HIT:
      OnSkillHit(*FromMsgArg<const SkillHitInfo>(a));
      return true;
    case AM_GROUND_SKILL:
      OnGroundSkill(*FromMsgArg<const GroundSkillInfo>(a));
      return true;
    case AM_SET_TARGET:
      m_targetGid = static_cast<std::uint32_t>(a);
      return true;
    case AM_ATTACK_POSE:
      StrikeAttackPose(*this);
      return true;
    case AM_QUEUE_DAMAGE:
      QueueDamage(*this, *FromMsgArg<const DamageInfo>(a), b, AM_DAMAGE_TOTAL);
      return true;
    case AM_QUEUE_DAMAGE2:
      QueueDamage(*this, *FromMsgArg<const DamageInfo>(a), b, AM_DAMAGE_TOTAL2);
      return true;
    case AM_QUEUE_DAMAGE3:
      QueueDamage(*this, *FromMsgArg<const DamageInfo>(a), b, AM_DAMAGE_TOTAL3);
      return true;
    case AM_DAMAGE:
    case AM_DAMAGE_ENDURE:
    case AM_DAMAGE_CRITICAL:
    case AM_DAMAGE_LUCKY:
    case AM_DAMAGE_TINTED:
    case AM_DAMAGE_TINTED_2:
    case AM_DAMAGE_TOTAL:
    case AM_DAMAGE_TOTAL2:
    case AM_DAMAGE_TOTAL3:
      TakeDamage(*this, message, *FromMsgArg<const DamageInfo>(a));
      return true;
    case AM_DIE:
      Die(*this);
      return true;
    case AM_SET_DEAD:
      if (m_stateId != kStateDead) SetState(kStateDead);
      return true;
    case AM_SHOW_NUMBER: {
      const bool isSecret = (context.IsPvpMap() || context.IsBattlefieldMap()) &&
                            !context.IsSpecialAccount(CClientContext::kAdministrator);
      if (isSecret || a == DamageInfo::kHidden) return true;
      ShowNumber(static_cast<int>(a), static_cast<std::uint32_t>(b), static_cast<int>(c));
      return true;
    }
  }
  return false;
}

// A delivery may add to the list or empty it.
void CGameActor::ProcessDelayedMsgs() {
  const std::uint32_t now = NowMs();
  for (std::size_t i = 0; i < m_delayedMsgs.size();) {
    if (static_cast<std::int32_t>(m_delayedMsgs[i].dueTime - now) > 0) {
      ++i;
      continue;
    }
    const DamageInfo hit = m_delayedMsgs[i];
    WriteBattleLog(*this, hit);
    SendMsg(nullptr, hit.msg, ToMsgArg(&hit));
    if (i < m_delayedMsgs.size()) m_delayedMsgs.erase(m_delayedMsgs.begin() + static_cast<std::ptrdiff_t>(i));
  }
}
