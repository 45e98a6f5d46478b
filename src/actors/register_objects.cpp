#include "actors/register_objects.h"

#include "actors/objects/effect_maker.h"
#include "actors/objects/sound_maker.h"
#include "actors/pc/player.h"
#include "world/object_makers.h"

void RegisterWorldObjects() {
  g_objectMakers.player = [] { return std::make_unique<CPlayer>(); };
  g_objectMakers.effectMaker = [] { return std::make_unique<CEffectMaker>(); };
  g_objectMakers.soundMaker = [] { return std::make_unique<CSoundMaker>(); };
}
