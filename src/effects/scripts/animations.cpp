// Effects that are their animation.
#include <utility>

#include "data/client_context.h"
#include "effects/scripts/fx.h"

namespace fx {
namespace {

bool Animation(Fx& f) { return f.Str(); }

template <int... kFrames>
bool ShakingAnimation(Fx& f) {
  if (f.At({kFrames...})) f.Shake();
  return Animation(f);
}

void LastingAnimation(Fx& f) { f.Str(); }

void FollowingAnimation(Fx& f) { f.Follow().Str(); }

void QuickenAnimation(Fx& f) {
  if (f.At(0)) f.effect.m_duration = 9999;
  Animation(f);
}

void LoopedAnimation(Fx& f) {
  if (!f.Str()) f.effect.RestartStr();
}

bool FireHitAnimation(Fx& f) {
  constexpr int kFire = 3;
  if (f.At(0)) f.Wave(CClientContext::GetInstance().GetEnemyHitWaveName(kFire));
  return f.Str();
}

bool AnimationAtLaunchPoint(Fx& f) {
  f.effect.m_launchArg2 = std::exchange(f.owner.m_pos, f.effect.m_launchArg);
  const bool isRunning = f.Str();
  f.owner.m_pos = f.effect.m_launchArg2;
  return isRunning;
}

constexpr Script kAnimationScripts[] = {
    // clang-format off
    {kEffectTurningToStone, Animation}, {25, Animation}, {29, Animation}, {30, Animation},
    {41, Animation}, {52, Animation}, {64, Animation}, {65, Animation}, {66, Animation}, {67, Animation},
    {kEffectTriumph, Animation}, {69, Animation}, {70, Animation}, {75, Animation}, {76, Animation},
    {kEffectResurrection, Animation}, {78, Animation}, {83, Animation}, {84, Animation}, {85, Animation},
    {87, Animation}, {88, Animation}, {91, Animation}, {95, Animation}, {96, Animation}, {97, Animation},
    {101, Animation}, {103, Animation}, {104, Animation}, {106, Animation}, {107, Animation}, {108, Animation},
    {109, Animation}, {110, Animation}, {kEffectSpringingTrap, Animation}, {112, Animation}, {113, Animation},
    {124, Animation}, {126, Animation}, {kEffectPoisonReaction, Animation}, {kEffectVenomSplash, Animation},
    {kEffectStrikingBack, Animation}, {133, Animation}, {134, Animation}, {kEffectIceCrash, Animation},
    {139, Animation}, {141, Animation}, {143, Animation}, {144, Animation}, {kEffectShockWaveHit, Animation},
    {147, Animation}, {148, Animation}, {149, Animation}, {150, Animation}, {151, Animation},
    {kEffectHolyHit, Animation}, {153, Animation}, {kEffectRefiningDone, Animation}, {kEffectRefiningFailed, Animation},
    {156, Animation}, {157, Animation}, {kEffectJobLevelUp, Animation}, {167, Animation}, {168, Animation},
    {169, Animation}, {181, Animation}, {182, Animation}, {186, Animation}, {187, Animation}, {188, Animation},
    {189, Animation}, {190, Animation}, {191, Animation}, {192, Animation}, {193, Animation}, {194, Animation},
    {195, Animation}, {197, Animation}, {199, Animation}, {213, Animation}, {214, Animation}, {235, Animation},
    {kEffectStolenCoin, Animation}, {204, Animation}, {205, Animation}, {206, Animation}, {207, Animation},
    {208, Animation}, {209, Animation}, {210, Animation}, {211, Animation}, {234, Animation}, {245, Animation},
    {255, Animation}, {256, Animation}, {257, Animation}, {258, Animation}, {269, Animation}, {270, Animation},
    {271, Animation}, {272, Animation}, {273, Animation}, {kEffectBrewed, Animation}, {kEffectBrewSpoilt, Animation},
    {311, Animation}, {kEffectAngel, Animation}, {kEffectDevil, Animation}, {491, Animation}, {492, Animation},
    {507, Animation}, {508, Animation}, {565, Animation}, {566, Animation}, {567, Animation}, {568, Animation},
    {kEffectShield, Animation}, {593, Animation}, {594, Animation}, {595, Animation}, {596, Animation},
    {597, Animation}, {598, Animation}, {603, Animation}, {608, Animation}, {609, Animation}, {635, Animation},
    {636, Animation}, {646, Animation}, {649, Animation}, {670, Animation}, {677, Animation}, {699, Animation},
    {704, Animation}, {705, Animation}, {706, Animation}, {kEffectPlainStormGust, Animation}, {709, Animation},
    {717, Animation}, {721, Animation}, {kEffectDragonsRoar, Animation}, {959, Animation}, {960, Animation},
    {964, Animation}, {965, Animation}, {966, Animation}, {967, Animation}, {975, Animation}, {987, Animation},
    {988, Animation}, {1006, Animation}, {kEffectGuardian, Animation}, {727, FollowingAnimation},
    {728, FollowingAnimation}, {734, FollowingAnimation}, {745, FollowingAnimation}, {746, FollowingAnimation},
    {747, FollowingAnimation}, {748, FollowingAnimation}, {749, FollowingAnimation},
    // clang-format on
    {251, [](Fx& f) { return f.effect.StepStr(0, -20, 0); }},
    {668, ShakingAnimation<1>},
    {390, LastingAnimation},
    {440, LastingAnimation},
    {kEffectFireHit, FireHitAnimation},
    {90, ShakingAnimation<50, 100, 150, 200, 250>},
    {kEffectMeteors, ShakingAnimation<40>},
    {102, ShakingAnimation<35>},
    {795, ShakingAnimation<35>},
    {130, QuickenAnimation},
    {250, QuickenAnimation},
    {kEffectSlowedPoison, LastingAnimation},
    {391, LastingAnimation},
    {406, LastingAnimation},
    {407, LastingAnimation},
    {kEffectShockWave, LoopedAnimation},
    {926, LoopedAnimation},
    {kEffectSelfDestruction, AnimationAtLaunchPoint},
};

}  // namespace

Scripts GetAnimationScripts() { return kAnimationScripts; }

}  // namespace fx
