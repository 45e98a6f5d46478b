#pragma once

// Whether an actor shows its begin effect when it uses the skill.
bool IsBeginEffectSkill(int skillId);
