local function ByLevel(values, level)
  return values[math.max(1, math.min(level, #values))]
end

function GetSkillIdName(skill)
  return SkillInfoList[skill] and SkillInfoList[skill].id
end

function GetSkillName(skill)
  return SkillInfoList[skill] and Say(SkillInfoList[skill].korean, SkillInfoList[skill].english)
end

function IsLevelUseSkill(skill)
  return SkillInfoList[skill] and SkillInfoList[skill].chosen
end

function GetLevelUseSpAmount(skill, level)
  return SkillInfoList[skill] and ByLevel(SkillInfoList[skill].sp, level) or level
end

-- At the level asked for, and at the character's own.
function GetSkillAttackRange(skill, level, ownLevel)
  local info = SkillInfoList[skill]
  if not info then
    return 1, 0
  end
  return ByLevel(info.range, level), ByLevel(info.range, ownLevel)
end

function GetSkillDescript(job, skill, isShort)
  local info = SkillInfoList[skill]
  if not info then
    return ""
  end
  local text = Say(unpack(SkillDescriptList[info.id]))
  if isShort == 1 then
    return text
  end
  local sp = {}
  for level, amount in ipairs(info.sp) do
    sp[level] = tostring(amount)
  end
  return "^0000ff" .. GetSkillName(skill) .. "^000000\n" .. text .. "\nSP : " .. table.concat(sp, " ")
end
