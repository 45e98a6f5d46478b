// What the three words of an actor's condition make him look and sound like.
#include <utility>

#include "actors/actor/actor_scene.h"
#include "actors/pc/player.h"
#include "app/modes/frame_timer.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "effects/effect_duration.h"
#include "effects/effect_id.h"
#include "effects/qrv_effect.h"
#include "ui/signs/actor_mark_wnd.h"
#include "world/env_effect.h"

namespace {

enum HealthBit : std::uint32_t {
  kPoisoned = 0x01,
  kCursed = 0x02,
  kSilenced = 0x04,
  kConfused = 0x08,
  kBlinded = 0x10,
  kTicking = 0x20,
  kDeadlyPoisoned = 0x80,
};
constexpr int kHidingBit = 1, kCloakingBit = 2, kFalconBit = 4, kInvisibleBit = 6, kWargBit = 20;
constexpr int kMountBits[] = {19, 23, 24, 25, 26, 21, 22, 5, 15};

// While their bit is set these go on and on.
struct SightEffect {
  int bit, effect;
};
constexpr SightEffect kSightEffects[] = {{0, kEffectCirclingFlame}, {13, kEffectSlowCirclingLight}};

int g_isPlayerPoisoned = 0;

// One call of SetOption.
class OptionChange {
 public:
  OptionChange(CGameActor& actor, bool isLive) : actor_(actor), isLive_(isLive) {}

  void ChangeOption(std::uint32_t before) {
    const auto isChanged = [&](int bit) { return HasOptionBit(before ^ actor_.m_effectState, bit); };
    for (const SightEffect& sight : kSightEffects) {
      if (isChanged(sight.bit) && IsSet(sight.bit)) Play("effect\\EF_Sight.wav");
    }
    if (isChanged(kHidingBit)) ChangeHiding();
    if (isChanged(kCloakingBit)) ChangeConcealment(kCloakingBit);
    if (isChanged(kFalconBit)) Tell(IsSet(kFalconBit) && !actor_.IsConcealed() ? AM_ATTACH_FALCON : AM_DETACH_FALCON);
    if (isChanged(kWargBit)) Tell(IsSet(kWargBit) && !actor_.IsConcealed() ? AM_ATTACH_WARG : AM_DETACH_WARG);
    for (const int bit : kMountBits) {
      if (isChanged(bit)) Tell(IsSet(bit) ? AM_CHANGE_JOB : AM_REFRESH_JOB_LOOK);
    }
    if (isChanged(kInvisibleBit)) ChangeConcealment(kInvisibleBit);
  }

  void LeaveBodyState(int state) {
    switch (state) {
      case kBodyStone:
        Play("_stone_explosion.wav");
        return AllowItemUse();
      case kBodyFrozen:
        Tell(AM_HIDE_FREEZE);
        Tell(AM_SHOW_FREEZE_BREAK);
        Play("_frozen_explosion.wav");
        actor_.m_isMotionFreezed = 0;
        actor_.m_isMotionFinished = 1;
        return AllowItemUse();
      case kBodyStunned:
        Tell(AM_HIDE_STUN);
        return AllowItemUse();
      case kBodyAsleep:
        Tell(AM_HIDE_SLEEP);
        return AllowItemUse();
      case kBodyBurning:
        return Tell(AM_HIDE_SIGN_OF_FIRE);
    }
  }

  void EnterBodyState(int state) {
    switch (state) {
      case kBodyStone:
        actor_.m_isMotionFreezed = actor_.m_isMotionFinished = 1;
        break;
      case kBodyFrozen:
        Tell(AM_SHOW_FREEZE);
        actor_.m_isMotionFreezed = actor_.m_isMotionFinished = 1;
        return PlayLive("_stonecurse.wav");
      case kBodyStunned:
        Tell(AM_SHOW_STUN);
        return PlayLive("_stun.wav");
      case kBodyAsleep:
        return Tell(AM_SHOW_SLEEP);
      case kBodyBurning:
        return Tell(AM_SHOW_SIGN_OF_FIRE);
    }
  }

  void ShowHealth() {
    const std::uint32_t health = actor_.m_healthState;
    if (health & (kPoisoned | kDeadlyPoisoned)) PlayLive("_poison.wav");
    MarkPlayer(g_isPlayerPoisoned, health & (kPoisoned | kDeadlyPoisoned), kEffectPoisonVeil);
    Tell(health & kCursed ? AM_SHOW_CURSE : AM_HIDE_CURSE);
    if (health & kCursed) PlayLive("_curse.wav");
    if (health & kSilenced) PlayLive("_silence.wav");
    Tell(health & kSilenced ? AM_SHOW_MARK9 : AM_HIDE_MARK9);
    Tell(health & kTicking ? AM_SHOW_MSG10 : AM_HIDE_MSG10);
    if (health & kConfused) PlayLive("_confusion.wav");
    if (health & kBlinded) PlayLive("_blind.wav");
    MarkPlayer(g_isPlayerBlind, health & kBlinded, kEffectDeepDarkness);
  }

 private:
  bool IsSet(int bit) const { return HasOptionBit(actor_.m_effectState, bit); }
  void Tell(int message) { actor_.SendMsg(nullptr, message); }
  void Play(std::string_view wave) const {
    const CWorld* world = CWorld::GetInstance();
    if (world && world->m_player) actor_.PlayWaveHere(wave);
  }
  void PlayLive(std::string_view wave) const {
    if (isLive_) Play(wave);
  }

  void MarkPlayer(int& isMarked, bool isAiling, int effect) {
    if (!actor_.IsPlayer()) return;
    if (isAiling && !actor_.HasEffect(effect)) actor_.LaunchEffect(effect);
    if (!isAiling && isMarked) actor_.StopEffect(effect);
    isMarked = isAiling;
  }

  void ChangeHiding() {
    constexpr int kSmokeOnlyJob = 25;
    if (isLive_) {
      Tell(AM_SHOW_SMOKE);
      if (!IsSet(kHidingBit)) {
        AllowItemUse();
      } else if (actor_.GetEffectiveJob() != kSmokeOnlyJob) {
        actor_.LaunchEffect(kEffectBashFlash);
      }
    }
    ChangeConcealment(kHidingBit);
  }

  // He may be hidden in more than one way.
  void ChangeConcealment(int bit) {
    const CClientContext& context = CClientContext::GetInstance();
    const bool hasBody = !IsSet(kHidingBit) && !IsSet(kCloakingBit), isInvisible = IsSet(kInvisibleBit);
    const bool isMissed = !hasBody && !actor_.IsPlayer() && !context.IsSpecialAccount(CClientContext::kAdministrator);
    actor_.StopStatusEffects();
    actor_.m_isVisibleBody = hasBody;
    actor_.m_isVisible =
        !IsSet(kCloakingBit) && (!isInvisible || context.IsSpecialAccount(CClientContext::kSeesInvisible));
    actor_.m_hasShadow = !isInvisible && !isMissed;
    if (isMissed || (isInvisible && !actor_.m_isVisible)) actor_.StopEffect(kEffectRankMark);
    if (IsSet(bit)) {
      Conceal();
    } else if (!actor_.IsConcealed()) {
      Reveal();
    }
  }

  void Conceal() {
    if (actor_.m_cartType > 0) Tell(AM_DETACH_CART);
    if (IsSet(kFalconBit)) Tell(AM_DETACH_FALCON);
    if (IsSet(kWargBit)) Tell(AM_DETACH_WARG);
    if (CClientContext::GetInstance().IsPvpMap()) CloseActorWindow(actor_.m_emblemWnd);
    CloseActorWindow(actor_.m_wordDisplayWnd);
  }

  void Reveal() {
    if (actor_.m_cartType > 0) Tell(AM_ATTACH_CART);
    if (IsSet(kFalconBit)) Tell(AM_ATTACH_FALCON);
    if (IsSet(kWargBit)) Tell(AM_ATTACH_WARG);
    actor_.AttachEmblem();
    const CClientContext& context = CClientContext::GetInstance();
    const int side = actor_.m_battleSide;  // monsters have none, nor has the player's own actor
    if (context.IsBattlefieldMap() && side != 0 && side != context.m_battleSide)
      GetGameMode()->AttachWordDisplayWnd(actor_);
    if (actor_.m_hasLevelAura) Tell(AM_SHOW_LEVEL_AURA);
  }

  CGameActor& actor_;
  bool isLive_;  // it happens in sight; else he comes into sight like this
};

}  // namespace

void CGameActor::SetOption(int bodyState, int option, std::uint32_t healthState, bool isLive) {
  const int oldBodyState = std::exchange(m_bodyState, bodyState), oldOption = std::exchange(m_effectState, option);
  m_healthState = healthState;
  OptionChange change(*this, isLive);
  change.ChangeOption(oldOption);
  if (bodyState != oldBodyState) {
    change.LeaveBodyState(oldBodyState);
    change.EnterBodyState(bodyState);
  }
  change.ShowHealth();
  if (bodyState == 0) m_isMotionFreezed = (m_holds & kHeldStill) != 0;
  SetArgb(-1, 255, 255, 255);
  ShowTint();

  int& restarts = CClientContext::GetInstance().m_statusRestartCount;
  if (!IsPlayer() || restarts > CClientContext::kStatusesKnown) return;
  const CWorld* world = CWorld::GetInstance();
  if (restarts++ == CClientContext::kStatusesKnown && world && world->m_player) world->m_player->ApplyStatusEffects();
}

void CGameActor::SetHold(int hold, bool isOn) {
  m_holds = isOn ? m_holds | hold : m_holds & ~hold;
  m_isMotionFreezed = (m_holds & kHeldStill) != 0;
  FreezeIfPetrified();
  SetArgb(-1, 255, 255, 255);
  ShowTint();
}

// Of all that has befallen him one shows.
void CGameActor::ShowTint() {
  const auto tint = [this](int red, int green, int blue) {
    m_isStatusTinted = 1;
    SetArgb(-1, red, green, blue);
  };
  if (m_healthState & kCursed) return tint(200, 50, 50);
  if (m_healthState & kDeadlyPoisoned) return tint(255, 50, 255);
  if (m_healthState & kPoisoned) return tint(255, 128, 255);
  if (m_holds || m_bodyState == kBodyStone) return tint(64, 64, 64);
  if (m_bodyState == kBodyFrozen) return tint(0, 128, 255);
  if (m_bodyState == kBodyStiffening) return tint(128, 128, 128);
  m_isStatusTinted = 0;
}

void CGameActor::RecoverColor() {
  constexpr std::uint32_t kFlashTime = 100;
  if (m_isOverrideArgb && ElapsedMs(m_createTick) > kFlashTime) {
    m_overrideArgb = kNoOverride;
    m_isOverrideArgb = 0;
  }
  if (!m_isStatusTinted) return AddArgb(8, 8, 8, 8);
  if (m_savedArgb != 0 || g_worldTickCount == 0) return;  // the effect holds it, or waits for a tick
  SetAlpha(static_cast<float>(Argb(m_argb).A() + 8));
  ShowTint();
}

bool CGameActor::IsConcealed() const {
  return m_effectState & (1 << kHidingBit | 1 << kCloakingBit | 1 << kInvisibleBit);
}

bool CGameActor::IsUnseen() const { return !m_hasShadow && !(m_isVisible && m_isVisibleBody) && !IsPlayer(); }

void CGameActor::FreezeIfPetrified() {
  if (m_bodyState == kBodyStone || m_bodyState == kBodyFrozen) m_isMotionFreezed = 1;
}

void CGameActor::ProcessStatusTimers() {
  constexpr int kLongAgo = 36000;
  if (g_worldTickCount > 0 && m_isDrawn) {
    m_renderFlags = 0;
    m_isDrawn = 0;
  }
  if (m_effectState == 0) {
    m_statusFxTimer = kLongAgo;
    return;
  }
  for (const SightEffect& sight : kSightEffects) {
    if (!HasOptionBit(m_effectState, sight.bit) || m_statusFxTimer < GetEffectDuration(sight.effect)) continue;
    m_statusFxTimer = 0;
    if (CQrvEffect* effect = LaunchEffect(sight.effect)) effect->SetValue(static_cast<int>(NowMs() / 16 % 10 + 1));
  }
  if (m_statusFxTimer < kLongAgo) ++m_statusFxTimer;
}
