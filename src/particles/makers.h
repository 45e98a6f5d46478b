#pragma once

#include <memory>

#include "particles/effect.h"

// The classes of particle effects. Each is private to the source of its theme.
namespace fx {

using EffectPtr = std::unique_ptr<CEffect>;

EffectPtr MakeLevel99Effect();
EffectPtr MakeLevel150Effect();
EffectPtr MakeLevel150SubEffect();
EffectPtr MakeLevel99Orb1Effect();
EffectPtr MakeLevel99Orb2Effect();
EffectPtr MakeCherryBlossomEffect();
EffectPtr MakeEnergyOrbEffect();
EffectPtr MakeEmitterEffect();
EffectPtr MakeEZ2STREffect();
EffectPtr MakeThrowItemEffect();
EffectPtr MakeRotateItemEffect();
EffectPtr MakeRotateLineEffect();
EffectPtr MakeSquareRangeEffect();
EffectPtr MakeCellRangeEffect();
EffectPtr MakeSpriteEffect();
EffectPtr MakeSmokeEffect();
EffectPtr MakeScatterEffect();

// The client doesn't use these four: no effect id leads to them.
EffectPtr MakeMappillarEffect();
EffectPtr MakeRotateBgEffect();
EffectPtr MakeStarEffect();
EffectPtr MakeStormGustEffect();

}  // namespace fx
