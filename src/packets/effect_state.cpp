// The lasting effects that the server announces with an actor, a bit each.
#include "actors/game_actor.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "effects/effect_id.h"
#include "effects/qrv_effect.h"
#include "game/game_mode.h"
#include "world/world.h"

namespace {

struct FlagEffect {
  std::uint32_t flag;
  int effect;
  int second = -1;  // of players: starts with the first; of the others: shown when the first ends
};

constexpr FlagEffect kPlayerFlagEffects[] = {
    {0x8, kEffectSparkles},         {0x10, kEffectManySparkles},      {0x1000, kEffectRedSparkles, kEffectRedPulse},
    {0x2000, kEffectTrail},         {0x8000, kEffectSlowBlueDoubles}, {0x20000, 586},
    {0x10000, kEffectGreenDoubles}, {0x40, kEffectBlueDoubles},       {0x100, kEffectFlickeringWeapon},
    {0x80, kEffectRedGlow},         {0x200, kEffectFieryIvy},         {0x400, kEffectPinkGlow},
};
constexpr FlagEffect kCreatureFlagEffects[] = {
    {0x2, kEffectShrinking, kEffectGrowingBack},
    {0x4, kEffectGrowingCopies},
    {0x10, kEffectManySparkles},
    {0x10000, kEffectGreenDoubles, kEffectFadingGreenDoubles},
    {0x8000, kEffectFadingInBlueDoubles},
};
constexpr std::uint32_t kHeldFlag = 0x20;  // locked in a grip

bool EnsureEffect(CGameActor& actor, int effectId) {
  if (actor.HasEffect(effectId)) return false;
  actor.LaunchEffect(effectId);
  return true;
}

void ShowHeld(CGameActor& actor, bool hasPose) {
  if (hasPose) actor.SetMotionRange(96, 4, 4, 96, 4, true, 99999999, false);
  actor.SetHold(hasPose ? CGameActor::kCatchesBlade : CGameActor::kBladeIsCaught, true);
}

// A bit that is cleared takes nothing away here: the end of its status does.
void ShowPlayerFlags(CGameActor& actor, std::uint32_t flags) {
  const auto color = flags & 0x1   ? CQrvEffect::kYellowCopies
                     : flags & 0x2 ? CQrvEffect::kRedCopies
                                   : CQrvEffect::kBlueCopies;
  if (!(flags & 0x7)) {
    if (flags & 0x4000) EnsureEffect(actor, kEffectBlueAfterImages);
  } else if (!actor.HasEffect(kEffectAfterImages)) {
    if (CQrvEffect* effect = actor.LaunchEffect(kEffectAfterImages)) effect->SetValue(CQrvEffect::kColored, color);
  }
  for (const FlagEffect& row : kPlayerFlagEffects) {
    if ((flags & row.flag) && EnsureEffect(actor, row.effect) && row.second >= 0) actor.LaunchEffect(row.second);
  }
  if (flags & kHeldFlag) ShowHeld(actor, IsPosingJob(actor.GetEffectiveJob()));
  if (flags & 0x800) EnsureEffect(actor, kEffectBrightOutline);
}

void ShowCreatureFlags(CGameActor& actor, std::uint32_t flags) {
  if (flags & kHeldFlag) ShowHeld(actor, false);
  for (const FlagEffect& row : kCreatureFlagEffects) {
    if (flags & row.flag) {
      EnsureEffect(actor, row.effect);
      continue;
    }
    while (actor.HasEffect(row.effect)) {
      actor.StopEffect(row.effect);
      if (row.second >= 0) actor.LaunchEffect(row.second);
    }
  }
}

}  // namespace

void CGameMode::ApplyEffectState(std::uint32_t actorId, std::uint32_t option, int level, std::uint32_t flags) {
  CGameActor* actor = m_world->FindActorById(actorId);
  if (!actor) return;
  const int job = actor->GetEffectiveJob();
  const bool goesOn = CClientContext::IsThirdJob(job) || CClientContext::IsExSuperNoviceJob(job);
  if (((level == 99 && !goesOn) || level == 150) && !IsBodyOptionBit6(option))
    actor->SendMsg(nullptr, AM_SHOW_LEVEL_AURA);

  constexpr int kGrip = CGameActor::kCatchesBlade | CGameActor::kBladeIsCaught;
  if (!(flags & kHeldFlag) && actor->m_holds & kGrip) {
    if (actor->m_holds & CGameActor::kCatchesBlade) actor->SetSeqEndDelay(0);
    actor->SetHold(kGrip, false);
  }
  const bool isPlayer = CGameActor::IsPcJob(job);
  if (IsBodyOptionBit1(actor->m_effectState) || IsBodyOptionBit2(actor->m_effectState)) {
    for (const int effectId : {kEffectSparkles, kEffectManySparkles, kEffectRedSparkles}) actor->RemoveEffect(effectId);
    if (isPlayer) actor->RemoveEffect(586);
  } else if (isPlayer) {
    ShowPlayerFlags(*actor, flags);
  } else {
    ShowCreatureFlags(*actor, flags);
  }
}
