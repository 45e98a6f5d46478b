-- "SkillInfoList" is written from the catalog that the server shares: sample/texts/skill_catalog.h.

function GetSkillIdName(skill)
  return SkillInfoList[skill] and SkillInfoList[skill].id
end

function GetSkillName(skill)
  return SkillInfoList[skill] and SkillInfoList[skill].name
end

function IsLevelUseSkill(skill)
  return SkillInfoList[skill] and SkillInfoList[skill].spPerLevel > 0
end

function GetLevelUseSpAmount(skill, level)
  local info = SkillInfoList[skill]
  if not info then
    return level
  end
  return info.firstSp + info.spPerLevel * (math.max(1, math.min(level, info.maxLevel)) - 1)
end

-- At the level asked for, and at the character's own.
function GetSkillAttackRange(skill, level, ownLevel)
  local info = SkillInfoList[skill]
  if not info then
    return 1, 0
  end
  return info.range, info.range
end

function GetSkillDescript(job, skill, isShort)
  local info = SkillInfoList[skill]
  if not info then
    return ""
  end
  if isShort == 1 then
    return info.text
  end
  local sp = {}
  for level = 1, info.spPerLevel > 0 and info.maxLevel or 1 do
    sp[level] = GetLevelUseSpAmount(skill, level)
  end
  local cost = info.firstSp > 0 and "\r\nSP : " .. table.concat(sp, " ") or ""
  return "^0000ff" .. info.name .. "^000000\r\n" .. info.text .. cost
end
