-- Skills whose effects are data; the numbers are those of skill_catalog.h. Waves and effects that are missing are not
-- played.
SkillEffectInfoList = {
  [904] = {begin = -1, motion = 2, wave = "", effects = {}, onTarget = false, targetWave = "", targetEffects = {1},
           groundEffects = {}}, -- Twin Shot: the motion of a blow
  [905] = {begin = -1, motion = 5, wave = "", effects = {}, onTarget = false, targetWave = "", targetEffects = {},
           groundEffects = {}}, -- Snare: the motion of picking up
}
