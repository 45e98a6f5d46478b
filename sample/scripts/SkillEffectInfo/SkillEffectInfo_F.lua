local function Get(skill, field)
  return SkillEffectInfoList[skill][field]
end

function HaveSkillEffectInfo(skill)
  return SkillEffectInfoList[skill] ~= nil
end

function GetBeginEffectID(skill) return Get(skill, "begin") end
function GetBeginMotionType(skill) return Get(skill, "motion") end
function GetEffectWaveFileName(skill) return Get(skill, "wave") end
function GetEffectNum(skill) return #Get(skill, "effects") end
function GetEffectID(skill, n) return Get(skill, "effects")[n] or -1 end
function IsOnTarget(skill) return Get(skill, "onTarget") end
function GetTargetEffectWaveFileName(skill) return Get(skill, "targetWave") end
function GetTargetEffectNum(skill) return #Get(skill, "targetEffects") end
function GetTargetEffectID(skill, n) return Get(skill, "targetEffects")[n] or -1 end
function GetGroundEffectNum(skill) return #Get(skill, "groundEffects") end
function GetGroundEffectID(skill, n) return Get(skill, "groundEffects")[n] or -1 end
