// Effects that are their animation, with a sound here and there.
#include <utility>

#include "data/client_context.h"
#include "effects/scripts/fx.h"

namespace fx {
namespace {

struct Cue {
  int id, frame;
  const char* wave;
  float height = 0;
};
constexpr Cue kCues[] = {
    {30, 0, "effect\\magician_thunderstorm.wav"},
    {41, 0, "effect\\EF_Angelus.wav"},
    {65, 0, "effect\\thief_invenom.wav"},
    {66, 0, "effect\\Acolyte_cure.wav"},
    {67, 5, "effect\\swordman_provoke.wav"},
    {67, 30, "effect\\swordman_provoke.wav"},
    {68, 0, "effect\\st_mvp.wav"},
    {69, 0, "effect\\hunter_skidtrap.wav"},
    {75, 0, "effect\\priest_gloria.wav", 1},
    {76, 0, "effect\\priest_magnificat.wav"},
    {77, 0, "effect\\priest_resurrection.wav"},
    {78, 0, "effect\\priest_recovery.wav"},
    {83, 0, "effect\\priest_sanctuary.wav"},
    {84, 60, "effect\\priest_impositio.wav"},
    {85, 15, "effect\\priest_lexaeterna.wav"},
    {87, 0, "effect\\priest_lexdivina.wav"},
    {87, 20, "effect\\priest_lexdivina.wav"},
    {87, 35, "effect\\priest_lexdivina.wav"},
    {87, 60, "effect\\priest_lexdivina.wav"},
    {87, 70, "effect\\priest_lexdivina.wav"},
    {88, 0, "effect\\priest_suffragium.wav"},
    {90, 0, "effect\\wizard_meteo.wav"},
    {90, 0, "effect\\hunter_blastmine.wav"},
    {90, 10, "effect\\hunter_blastmine.wav"},
    {90, 20, "effect\\wizard_meteo.wav"},
    {90, 50, "effect\\wizard_meteo.wav"},
    {90, 80, "effect\\wizard_meteo.wav"},
    {90, 100, "effect\\wizard_meteo.wav"},
    {90, 130, "effect\\wizard_meteo.wav"},
    {90, 140, "effect\\wizard_meteo.wav"},
    {90, 180, "effect\\wizard_meteo.wav"},
    {90, 200, "effect\\wizard_meteo.wav"},
    {91, 0, "effect\\priest_benedictio.wav"},
    {92, 0, "effect\\wizard_meteor.wav"},
    {95, 0, "effect\\wizard_quagmire.wav", -100},
    {96, 75, "effect\\wizard_fire_pillar_a.wav"},
    {97, 0, "effect\\wizard_fire_pillar_b.wav"},
    {101, 20, "effect\\black_weapon_repair_a.wav"},
    {101, 55, "effect\\black_weapon_repair_a.wav"},
    {102, 30, "effect\\wizard_fire_pillar_b.wav"},
    {103, 0, "effect\\black_weapon_perfection.wav"},
    {104, 0, "effect\\black_maximize_power_circle.wav"},
    {104, 40, "effect\\black_maximize_power_sword.wav"},
    {104, 47, "effect\\black_maximize_power_sword.wav"},
    {104, 65, "effect\\black_maximize_power_sword_bic.wav"},
    {106, 20, "effect\\hunter_blastmine.wav"},
    {107, 0, "effect\\hunter_claymoretrap.wav"},
    {108, 0, "effect\\hunter_freezingtrap.wav"},
    {111, 0, "effect\\hunter_springtrap.wav"},
    {112, 0, "effect\\priest_kyrie_eleison_b.wav"},
    {112, 15, "effect\\priest_kyrie_eleison_a.wav"},
    {113, 0, "effect\\priest_magnus.wav", 1},
    {124, 0, "effect\\assasin_poisonreact.wav"},
    {127, 0, "effect\\assasin_poisonreact.wav"},
    {129, 10, "effect\\assasin_venomsplasher.wav"},
    {130, 0, "effect\\knight_twohandquicken.wav"},
    {131, 0, "effect\\knight_autocounter.wav"},
    {153, 0, "effect\\ac_concentration.wav"},
    {154, 15, "effect\\bs_refinesuccess.wav"},
    {155, 5, "effect\\bs_refinefailed.wav"},
    {250, 0, "effect\\knight_twohandquicken.wav"},
    {750, 0, "effect\\ac_concentration.wav"},
    {795, 30, "effect\\wizard_fire_pillar_b.wav"},
};

bool Animation(Fx& f) {
  for (const Cue& cue : std::ranges::equal_range(kCues, f.id, {}, &Cue::id)) {
    if (f.At(cue.frame)) f.Wave(cue.wave, cue.height);
  }
  return f.Str();
}

template <int... kFrames>
bool ShakingAnimation(Fx& f) {
  if (f.At({kFrames...})) f.Shake();
  return Animation(f);
}

void LastingAnimation(Fx& f) { f.Str(); }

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
    {23, Animation}, {25, Animation}, {29, Animation}, {30, Animation}, {41, Animation}, {52, Animation},
    {64, Animation}, {65, Animation}, {66, Animation}, {67, Animation}, {68, Animation}, {69, Animation},
    {70, Animation}, {75, Animation}, {76, Animation}, {77, Animation}, {78, Animation}, {83, Animation},
    {84, Animation}, {85, Animation}, {87, Animation}, {88, Animation}, {91, Animation}, {95, Animation},
    {96, Animation}, {97, Animation}, {101, Animation}, {103, Animation}, {104, Animation}, {106, Animation},
    {107, Animation}, {108, Animation}, {109, Animation}, {110, Animation}, {111, Animation}, {112, Animation},
    {113, Animation}, {124, Animation}, {126, Animation}, {127, Animation}, {129, Animation}, {131, Animation},
    {133, Animation}, {134, Animation}, {135, Animation}, {139, Animation}, {141, Animation}, {143, Animation},
    {144, Animation}, {146, Animation}, {147, Animation}, {148, Animation}, {149, Animation}, {150, Animation},
    {151, Animation}, {152, Animation}, {153, Animation}, {154, Animation}, {155, Animation}, {156, Animation},
    {157, Animation}, {158, Animation}, {167, Animation}, {168, Animation}, {169, Animation}, {181, Animation},
    {182, Animation}, {186, Animation}, {187, Animation}, {188, Animation}, {189, Animation}, {190, Animation},
    {191, Animation}, {192, Animation}, {193, Animation}, {194, Animation}, {195, Animation}, {197, Animation},
    {199, Animation}, {213, Animation}, {214, Animation}, {235, Animation}, {268, Animation}, {750, Animation},
    // clang-format on
    {49, FireHitAnimation},
    {90, ShakingAnimation<50, 100, 150, 200, 250>},
    {92, ShakingAnimation<40>},
    {102, ShakingAnimation<35>},
    {795, ShakingAnimation<35>},
    {130, QuickenAnimation},
    {250, QuickenAnimation},
    {136, LastingAnimation},
    {391, LastingAnimation},
    {406, LastingAnimation},
    {407, LastingAnimation},
    {145, LoopedAnimation},
    {926, LoopedAnimation},
    {185, AnimationAtLaunchPoint},
};

}  // namespace

Scripts GetAnimationScripts() { return kAnimationScripts; }

}  // namespace fx
