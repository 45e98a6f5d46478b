#pragma once

#include <functional>

#include "base/math3d.h"

class CGameActor;
class CQrvEffect;

// Whether an actor shows its begin effect when it uses the skill.
bool IsBeginEffectSkill(int skillId);

// What skills put into the world beside effects on actors. The game mode's room sets these at start-up.
struct SkillScene {
  std::function<void(const Vec3& from, const Vec3& to, float delay)> createArrow = [](auto&&...) {};
  std::function<void(const Vec3& position, int effectId, int lifetime)> spawnEffectLauncher = [](auto&&...) {};
  std::function<void(int effectId, CGameActor* source, CGameActor* target, int parameter)> launchSkillEffect =
      [](auto&&...) {};
};
inline SkillScene g_skillScene;
