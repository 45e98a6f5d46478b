// What each status looks like: when the server changes it, and when the player's actor is made anew.
#include <algorithm>
#include <vector>

#include "actors/actor/actor_scene.h"
#include "data/client_context.h"
#include "data/id_list.h"
#include "data/jobs/job_rules.h"
#include "effects/effect_id.h"
#include "effects/qrv_effect.h"
#include "particles/effect_mgr.h"
#include "render/renderer.h"
#include "res/wave.h"
#include "ui/signs/gage.h"
#include "world/env_effect.h"
#include "world/view.h"

namespace {

struct StatusChange {
  CGameActor& actor;
  int id, on, value;
};
using StatusStep = void (*)(const StatusChange&);

// ---- The steps of irregular rows ----

void ShowTwitchingGlow(const StatusChange& status) {
  if (CQrvEffect* glow = status.on ? status.actor.LaunchEffect(kEffectAfterImages) : nullptr)
    glow->SetValue(CQrvEffect::kMarked, CQrvEffect::kRedCopies);
}

void LieStill(const StatusChange& status) {
  CGameActor& actor = status.actor;
  if (actor.m_stateId == kStateDead) return;
  actor.m_isStateLocked = status.on != 0;
  if (status.on) {
    actor.SetAction(actor.GetJobOverride() > 0 ? 32 : 64, 4, 1);
  } else {
    actor.m_stateId = kStateStand;
    actor.m_isLieOnGround = 0;
    actor.m_isPickable = 1;
    actor.SetState(kStateStand);
  }
  actor.m_isMotionFreezed = status.on != 0;
}

void TurnWorldOver(const StatusChange& status) {
  if (!status.actor.IsPlayer()) return;
  g_screenWaveCount = status.on ? 10000 : 0;
  if (status.on) g_screenWaveMode = 2;
  const CGameMode* mode = GetPlayedMode();
  if (mode && mode->m_view) mode->m_view->m_up = {0, status.on ? -1.f : 1.f, 0};
}

void WaveScreenOnce(const StatusChange& status) {
  if (status.actor.IsPlayer()) {
    g_screenWaveCount = 1;
    g_screenWaveMode = 1;
  }
}

bool DarkensWorld(const std::pair<int, int>& status) { return status.first == 149 || status.first == 160; }

void DarkenWorld(const StatusChange& status) {
  CEnvEffectMgr& weather = CEnvEffectMgr::GetInstance();
  if (status.actor.IsPlayer()) {
    if (status.on || std::ranges::any_of(status.actor.m_statuses, DarkensWorld)) {
      weather.SetDarkening();
    } else {
      weather.ClearDarkening();
    }
  }
}

template <int kEffect>
void DarkenWorldDuring(const StatusChange& status) {
  DarkenWorld(status);
  if (!status.on) status.actor.RemoveEffect(kEffect);
}

void ShowUntilItBursts(const StatusChange& status) {
  CGameActor& actor = status.actor;
  if (status.on && !actor.HasEffect(kEffectGreenDoubles)) actor.LaunchEffect(kEffectGreenDoubles);
  while (!status.on && actor.HasEffect(kEffectGreenDoubles)) {
    actor.StopEffect(kEffectGreenDoubles);
    actor.LaunchEffect(kEffectFadingGreenDoubles);
  }
}

void EndRun(const StatusChange& status) {
  if (status.actor.HasEffect(kEffectFootprints)) status.actor.LaunchEffect(kEffectEndOfRun);
  status.actor.StopEffect(kEffectFootprints);
}

void RunIntoWall(const StatusChange& status) {
  status.actor.PlayWaveHere("effect\\T_벽튕김.wav");
  status.actor.LaunchEffect(kEffectJitter);
  status.actor.StopEffect(kEffectFootprints);
}

// False: the player hasn't the skill, or it is shown already.
bool NarrowSight(CGameActor& actor) {
  const int level = CClientContext::GetInstance().GetSkillBySkillId(441).m_level;
  const int effect = kEffectDarkness + level - 1;
  if (level < 1 || level > 10 || actor.HasEffect(effect)) return false;
  actor.LaunchEffect(effect);
  actor.LaunchEffect(kEffectBlackRings);
  return true;
}

void BeginNarrowSight(const StatusChange& status) {
  if (status.actor.IsPlayer() && NarrowSight(status.actor)) PlayWave("effect\\_blind.wav", 0, -100, 0);
}

void NarrowSightAgain(const StatusChange& status) { NarrowSight(status.actor); }

void AnnounceBonus(const StatusChange& status) {
  constexpr const char* kBonuses[] = {"FLEE UP!", "ATK UP!", "HP UP!", "SP UP!", "DEX UP!"};
  status.actor.SendMsg(nullptr, AM_SAY, ToMsgArg(kBonuses[status.id - 277]));
  status.actor.LaunchEffect(kEffectRisingSparks);
}

void ShowCounter(const StatusChange& status) {
  if (status.on == 1 && (status.value < 1 || status.value > CGameActor::kHighestCount)) return;
  for (int count = 1; count <= CGameActor::kHighestCount; ++count)
    status.actor.StopEffect(kEffectSpinCounter + count - 1);
  if (status.on == 1) status.actor.LaunchEffect(kEffectSpinCounter + status.value - 1);
}

void ShowCounterAgain(const StatusChange& status) {
  if (status.value >= 0 && status.value < 10) status.actor.LaunchEffect(kEffectSpinCounter + status.value - 1);
}

void ShowAsPair(const StatusChange& status) {
  if (CQrvEffect* pair = status.on ? status.actor.LaunchEffect(kEffectThunderOrbs) : nullptr) pair->SetPoint({2, 0, 0});
}

void SwitchMonsterGauge(const StatusChange& status) {
  if (status.actor.m_monsterGage) status.actor.m_monsterGage->m_isDisplayOn = !status.on;
}

void ShowOrb(const StatusChange& status) {
  status.actor.SetOrbEffect(status.id - CGameActor::kFirstOrbStatus, status.on, status.value);
}

void ShowOrbAgain(const StatusChange& status) {
  if (status.value < 0 || status.value > 3) return;
  ShowOrb({status.actor, status.id, 1, status.value | 4});  // the list has only the kind's lower bits
}

void RenewBlackCloak(const StatusChange& status) {
  while (status.actor.HasEffect(kEffectBlackCloaking)) {
    status.actor.StopEffect(kEffectBlackCloaking);
    status.actor.StopEffect(kEffectDarkBeam);
  }
  if (status.on) status.actor.LaunchEffect(kEffectBlackCloaking);
}

template <int kEffect>
void ShowOnce(const StatusChange& status) {
  if (status.on && !status.actor.HasEffect(kEffect)) status.actor.LaunchEffect(kEffect);
}

void TurnToStone(const StatusChange& status) {
  status.actor.SetHold(status.id == 416 ? CGameActor::kHeldByStatus416 : CGameActor::kHeldByStatus417, status.on);
}

void FallIntoHole(const StatusChange& status) {
  if (!status.on) return;
  status.actor.PlayWaveHere("effect\\manhole.wav");
  if (!CClientContext::IsMonsterActor(&status.actor)) status.actor.LaunchEffect(kEffectTilt);
}

void FallIntoHoleAgain(const StatusChange& /*status*/) { PlayWave("effect\\manhole.wav"); }

template <int kEffect>
void StopOne(const StatusChange& status) {
  status.actor.StopEffect(kEffect);
}

template <int kEffect>
void RenewOne(const StatusChange& status) {
  status.actor.StopEffect(kEffect);
  if (status.on) status.actor.LaunchEffect(kEffect);
}

// These heed only a flag of exactly 1.
template <int kEffect>
void RenewOneIf1(const StatusChange& status) {
  if (status.on == 1) RenewOne<kEffect>(status);
}

template <int kEffect>
void RenewIf1ElseStop(const StatusChange& status) {
  if (status.on == 1) {
    RenewOne<kEffect>(status);
  } else {
    StopOne<kEffect>(status);
  }
}

void ShowSleep(const StatusChange& status) {
  status.actor.SendMsg(nullptr, status.on == 1 ? AM_SHOW_SLEEP : AM_HIDE_SLEEP);
}

template <int kEffect>
void ShowOnPeople(const StatusChange& status) {
  if (!CGameActor::IsPcJob(status.actor.GetEffectiveJob())) return;
  status.actor.RemoveEffect(kEffect);
  if (CQrvEffect* effect = status.on ? status.actor.LaunchEffect(kEffect) : nullptr)
    effect->SetValue(CQrvEffect::kColored, kEffect);
}

void ShowLightningAura(const StatusChange& status) {
  if (CEffectMgr* particles = CEffectMgr::GetInstance())
    particles->ShowLevelAura(&status.actor, status.on, status.value);
}

void RideAgain(const StatusChange& status) {
  status.actor.m_isRiding = 1;
  status.actor.SetJobLook(status.actor.GetEffectiveJob());
}

void Ride(const StatusChange& status) {
  CGameActor& actor = status.actor;
  if (status.on) {
    RideAgain(status);
    actor.SetBodyPalette(actor.m_isPalette);  // of a character it holds the palette's number
  } else {
    actor.m_isRiding = 0;
    const int job = actor.GetEffectiveJob(), onFoot = GetJobOfRider(job);
    if (onFoot != job) actor.m_job = onFoot;
    actor.SetJobLook(actor.GetEffectiveJob());
    actor.SendMsg(nullptr, AM_REFRESH_JOB_LOOK);  // he takes his arms again
  }
  actor.SetLookValue41(0, 1);
}

void Transform(const StatusChange& status) {
  CGameActor& actor = status.actor;
  actor.SetJobOverride(status.on ? status.value : -1, CGameActor::GetJobOverrideKind(status.id));
  if (!status.on && actor.m_stateId == kStateDead) actor.SetAction(actor.GetStateAction(kStateDead), 4, 1);
}

template <int kEffect, int kOrbs = 0>
void RenewParticles(const StatusChange& status) {
  CEffectMgr* particles = CEffectMgr::GetInstance();
  if (!particles) return;
  particles->RemoveEffect(status.actor.m_gid, kEffect);
  if (!status.on || !particles->IsRegistered(kEffect)) return;
  CEffect* effect = particles->SpawnEffect(status.actor.m_gid, kEffect, status.actor.m_pos);
  if (effect && kOrbs) effect->SetOrbCount(kOrbs);
}

template <int kEffect>
void SwitchParticles(const StatusChange& status) {
  CEffectMgr* particles = CEffectMgr::GetInstance();
  if (!particles) return;
  if (!status.on) return particles->RemoveEffect(status.actor.m_gid, kEffect);
  particles->SpawnEffect(status.actor.m_gid, kEffect, status.actor.m_pos);
}

void ShowTintedYellow(const StatusChange& status) {
  if (CQrvEffect* effect = status.on ? status.actor.LaunchEffect(kEffectFieryIvy) : nullptr)
    effect->SetColorOverride(180, 180, -1);
}

void NoteStatus672(const StatusChange& status) { status.actor.m_isStatus672 = status.on != 0; }

void ChangeCart(const StatusChange& status) {
  CGameActor& actor = status.actor;
  if (status.on && status.value == actor.m_cartType) return;
  actor.m_cartType = status.on ? status.value : 0;
  if (status.on && actor.IsConcealed()) return;
  actor.SendMsg(nullptr, AM_DETACH_CART);
  if (status.on) actor.SendMsg(nullptr, AM_ATTACH_CART);
}

void TellAgain(const StatusChange& status) { status.actor.SendMsg(nullptr, AM_SET_STATUS, status.id, 1, status.value); }

void TellAgainBare(const StatusChange& status) { TellAgain({status.actor, status.id, 1, 0}); }

void TellCartAgain(const StatusChange& status) {
  TellAgain({status.actor, status.id, 1, CClientContext::GetInstance().m_cartState});
}

// ---- The table ----

struct StatusLook {
  constexpr StatusLook In(int color) const { return {removed, added, color, step}; }
  constexpr StatusLook Then(StatusStep more) const { return {removed, added, copyColor, more}; }

  std::array<int, 2> removed{};  // every one of these, whether the status comes or goes
  std::array<int, 2> added{};    // when it comes
  int copyColor = 0;             // of the added one, as CQrvEffect counts them
  StatusStep step = nullptr;
};
constexpr StatusLook Removes(int effect) { return {.removed = {effect}}; }
constexpr StatusLook Adds(int effect, int second = 0) { return {.added = {effect, second}}; }
constexpr StatusLook Renews(int effect, int second = 0) { return {{effect, second}, {effect, second}}; }
constexpr StatusLook Does(StatusStep step) { return {.step = step}; }

struct StatusRow {
  std::string_view statuses;
  StatusLook changed;
  StatusLook again{};
};
constexpr StatusRow LeavesAfterImages(std::string_view statuses, CQrvEffect::CopyColor color) {
  return {statuses, Renews(kEffectAfterImages).In(color), Adds(kEffectAfterImages).In(color)};
}
constexpr StatusRow Shows(std::string_view statuses, int effect, int second = 0) {
  return {statuses, Renews(effect, second), Adds(effect, second)};
}
constexpr StatusRow kStatusRows[] = {
    LeavesAfterImages("2, 161", CQrvEffect::kYellowCopies),
    LeavesAfterImages("25, 188", CQrvEffect::kRedCopies),
    {"29", Does(LieStill)},
    LeavesAfterImages("31", CQrvEffect::kBlueCopies),
    {"34", Does(TurnWorldOver)},
    LeavesAfterImages("68", CQrvEffect::kOtherYellowCopies),
    {"86", {{kEffectSparkles, kEffectAfterImages}, {kEffectSparkles}, 0, ShowTwitchingGlow}, Adds(kEffectSparkles)},
    Shows("87, 235", kEffectManySparkles),
    {"95", Removes(kEffectStopSign)},
    {"97", Does(ShowUntilItBursts), Adds(kEffectGreenDoubles)},
    {"103", Renews(kEffectLowSpellRings, kEffectBlueDoubles), Adds(kEffectBlueDoubles)},
    {"105", Does(RenewOne<kEffectPaleYellowGlow>), Adds(kEffectPaleYellowGlow)},
    Shows("107, 464", kEffectRedGlow),
    {"110, 473", Removes(kEffectBrightOutline), Adds(kEffectBrightOutline)},
    Shows("113", kEffectFlickeringWeapon),
    {"121", Renews(kEffectPinkGlow).Then(StopOne<kEffectThickBeam>)},
    {"122", Renews(kEffectPinkGlow)},
    Shows("123", kEffectFieryIvy),
    {"133", Does(EndRun)},
    {"134", Does(RunIntoWall)},
    {"149", Does(DarkenWorldDuring<kEffectSlowBlueDoubles>), Adds(kEffectSlowBlueDoubles).Then(DarkenWorld)},
    {"152", Does(BeginNarrowSight), Does(NarrowSightAgain)},
    Shows("153", kEffectTrail),
    {"159", Adds(kEffectPoppingBlueSparks)},
    {"160", Does(DarkenWorld), Does(DarkenWorld)},
    Shows("165 to 167, 232", kEffectRedSparkles, kEffectRedPulse),
    {"198", Renews(kEffectFaintCirclingFlame)},
    {"200, 201", Renews(kEffectHeldFast)},
    Shows("207", kEffectBlueAfterImages),
    Shows("263", 586),  // a sprite over him
    {"264", Does(WaveScreenOnce)},
    {"266", Removes(kEffectBlueVeil), Adds(kEffectBlueVeil)},
    {"277 to 281", Does(AnnounceBonus)},
    Shows("328", kEffectSignOfPoison),
    Shows("330", kEffectTurningSign),
    {"334", Renews(kEffectHallucinations).In(kEffectHallucinations),
     Renews(kEffectHallucinations).In(kEffectHallucinations)},
    {"339", Does(ShowCounter), Does(ShowCounterAgain)},
    {"350", Removes(kEffectThunderOrbs).Then(ShowAsPair), Removes(kEffectThunderOrbs).Then(ShowAsPair)},
    Shows("351", kEffectSignOfFrost),
    {"358", Renews(kEffectPaleAfterImages)},
    {"360", Renews(kEffectCloaking).Then(SwitchMonsterGauge), Adds(kEffectCloaking)},
    {"363 to 367", Does(ShowOrb), Does(ShowOrbAgain)},
    Shows("379", kEffectCloaking),
    {"394", Does(RenewBlackCloak), Adds(kEffectBlackCloaking)},
    {"405", Does(ShowOnce<kEffectConvergingRedStreaks>)},
    {"416, 417", Does(TurnToStone)},
    {"422", Removes(kEffectTilt).Then(FallIntoHole), Adds(kEffectTilt).Then(FallIntoHoleAgain)},
    {"433", Renews(kEffectStopSign)},
    {"434", Does(RenewIf1ElseStop<kEffectKiss>)},
    {"435", Does(ShowSleep)},
    Shows("437", kEffectIceCrystal),
    {"439", Does(RenewOneIf1<kEffectBlueFrost>)},
    {"441", Does(RenewOneIf1<kEffectYellowFrost>)},
    {"445", Does(ShowOnPeople<kEffectQuickHallucinations>),
     Renews(kEffectQuickHallucinations).In(kEffectQuickHallucinations)},
    {"451", Does(RenewOneIf1<kEffectRedFrost>)},
    {"452", Does(RenewOneIf1<kEffectMagentaFrost>)},
    {"453", Does(RenewOneIf1<kEffectCyanFrost>)},
    {"571", Does(ShowLightningAura), Does(TellAgain)},
    {"606, 655", Renews(kEffectGreyTint)},
    {"613", Does(Ride), Does(RideAgain)},
    {"621, 651, 665", Does(Transform)},
    {"645", Does(RenewParticles<kEffectRedCross>)},
    {"646", Removes(kEffectFieryIvy).Then(ShowTintedYellow)},
    {"648, 649", {}, Does(TellAgainBare)},
    {"656", Renews(kEffectShadowBehind)},
    {"657", Renews(kEffectHeldBluePulse)},
    {"659", Renews(kEffectGreyTint).Then(RenewParticles<kEffectFogRing, 10>)},
    {"660", Renews(kEffectRedPulse)},
    {"672", Does(NoteStatus672)},
    {"673", Does(ChangeCart), Does(TellCartAgain)},
    {"675", Does(SwitchParticles<kEffectCherryBlossoms>)},
    {"676", Renews(kEffectGuardian)},
};

const StatusRow* FindStatusRow(int id) {
  const auto* row =
      std::ranges::find_if(kStatusRows, [=](const StatusRow& each) { return IsListed(each.statuses, id); });
  return row == std::end(kStatusRows) ? nullptr : row;
}

void ShowStatus(const StatusChange& status, StatusLook StatusRow::*column) {
  const StatusRow* row = FindStatusRow(status.id);
  if (!row) return;
  const StatusLook& look = row->*column;
  for (const int id : look.removed) {
    if (id) status.actor.RemoveEffect(id);
  }
  for (const int id : look.added) {
    CQrvEffect* effect = id && status.on ? status.actor.LaunchEffect(id) : nullptr;
    if (effect && look.copyColor) effect->SetValue(CQrvEffect::kColored, look.copyColor);
  }
  if (look.step) look.step(status);
}

// The end of one then takes an effect of the other.
bool ShareEffect(int ended, int other) {
  const StatusRow *endedRow = FindStatusRow(ended), *otherRow = FindStatusRow(other);
  return endedRow && otherRow && std::ranges::any_of(otherRow->changed.removed, [&](int effect) {
           return effect && std::ranges::count(endedRow->changed.removed, effect);
         });
}

}  // namespace

void CGameActor::OnStatusMessage(int status, int on, int value) {
  std::erase_if(m_statuses, [=](const auto& kept) { return kept.first == status; });
  ShowStatus({*this, status, on, value}, &StatusRow::changed);
  if (on) {
    m_statuses.emplace_back(status, value);
    return;
  }
  for (const auto& [other, otherValue] : std::vector(m_statuses)) {
    if (ShareEffect(status, other)) ShowStatus({*this, other, 1, otherValue}, &StatusRow::changed);
  }
}

void CGameActor::ReapplyStatuses() {
  const CClientContext& context = CClientContext::GetInstance();
  bool hadOrbs = false;
  for (int orb = kEffectFireOrb; orb <= kEffectStoneOrb; ++orb) hadOrbs = hadOrbs || HasEffect(orb);
  m_statuses.clear();
  for (const ActiveStatus& status : context.m_statusIconList) m_statuses.emplace_back(status.id, status.value);
  for (const ActiveStatus& status : std::vector(context.m_statusIconList)) {
    if (hadOrbs && IsOrbStatus(status.id)) break;
    ShowStatus({*this, status.id, 1, status.value}, &StatusRow::again);
  }
  const int job = GetEffectiveJob();
  const bool hasHighLevels = CClientContext::IsThirdJob(job) || CClientContext::IsExSuperNoviceJob(job) ||
                             CClientContext::IsHakuzenKasenJob(job);
  if (context.m_baseLevel == (hasHighLevels ? 150 : 99)) SendMsg(nullptr, AM_SHOW_LEVEL_AURA);
}
