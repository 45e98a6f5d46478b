-- Skills whose effects are data. Waves and effects that are missing are not played.
SkillEffectInfoList = {
  [143] = {begin = -1, motion = -1, wave = "", effects = {}, onTarget = false, targetWave = "", targetEffects = {},
           groundEffects = {}},
}
